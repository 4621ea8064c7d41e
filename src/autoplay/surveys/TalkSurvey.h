#pragma once

namespace N_game {

// The run's review and the wheel of woes wait for a talk at each of their moments. Tells which hero
// would hear nothing at one of them; false when there is any.
bool surveyTalks();

}  // namespace N_game
