#pragma once

namespace N_saveData {
struct DuskbannerSaveData;
}

namespace N_game {

// The save before one that is damaged.

// If `step` can load the older save, puts it in the damaged one's place. Otherwise returns false
// and changes nothing.
bool restoreOlderSave(int slot, void (*step)(const N_saveData::DuskbannerSaveData&));

bool tellOlderSave();  // true once after an older save was taken

}  // namespace N_game
