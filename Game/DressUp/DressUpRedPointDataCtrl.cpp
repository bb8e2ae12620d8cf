#include "Game/DressUp/DressUpRedPointDataCtrl.h"

#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventType.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/DressUp/Model/ClosetProfile.h"

namespace Game {

bool DressUpRedPointDataCtrl::QueryRedPointStatusByRedPointEventType(RedPointEventType eventType) const {
    if (Profile<ClosetProfile>()->NewClothes.empty()) return false;
    if (EnumName(eventType).find("Group_") == std::string::npos) return true;
    NotBuilt("DressUpRedPointDataCtrl::QueryRedPointStatusByTypeAndGroup");
    return false;
}

}  // namespace Game
