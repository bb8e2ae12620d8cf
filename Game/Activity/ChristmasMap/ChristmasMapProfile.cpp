#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(ChristmasMapProfile);

void ChristmasMapProfile::SetLevelPassed(int) {
    NotBuilt("ChristmasMapProfile::SetLevelPassed");
}

}  // namespace Game
