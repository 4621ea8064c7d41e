#pragma once

#include "app/Names.h"
#include "engine/data/Enum.h"

namespace N_application {

// Settings files keep these numbers.
ENGINE_ENUM(E_AppLanguage, int, UNKNOWN = -1, Chinese_Simplified, Chinese_Traditional, Dutch,
            English_American, English_Australian, English_British, French_Canada, French_France,
            German, Italian, Japanese, Korean, Portuguese, Russian, Spanish, Turkish, COUNT)

}  // namespace N_application
