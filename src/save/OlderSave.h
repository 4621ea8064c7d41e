#pragma once

namespace N_saveData {
struct DuskbannerSaveData;
}

namespace N_game {

// The save before one that is damaged.

// Takes its place, when the step can do with it. False, and nothing has changed, when it can't.
bool restoreOlderSave(int slot, void (*step)(const N_saveData::DuskbannerSaveData&));

bool tellOlderSave();  // true once after one was taken

}  // namespace N_game
