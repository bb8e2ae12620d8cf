#include "Game/Restaurant/Manager/DynamicDifficulty.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

DynamicDifficulty::DynamicDifficulty() = default;

float DynamicDifficulty::ControlPoint() const {
    NotBuilt("DynamicDifficulty::ControlPoint");
    return 0;
}

bool DynamicDifficulty::CheckIfNeedSimpleMode(const LevelEntry&, LevelType) const {
    NotBuilt("DynamicDifficulty::CheckIfNeedSimpleMode");
    return false;
}

}  // namespace Game
