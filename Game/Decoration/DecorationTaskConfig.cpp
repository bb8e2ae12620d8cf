#include "Game/Decoration/DecorationTaskConfig.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(DecorationTaskConfig);

TaskType DecorationTaskEntry::TargetType() const {
    NotBuilt("DecorationTaskEntry::TargetType");
    return {};
}

int DecorationTaskConfig::GetCostStarsById(int) const {
    NotBuilt("DecorationTaskConfig::GetCostStarsById");
    return 0;
}

}  // namespace Game
