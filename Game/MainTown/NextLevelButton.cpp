#include "Game/MainTown/NextLevelButton.h"

#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(NextLevelButton);

void NextLevelButton::Play() {
    if (!EnergyManager::Instance().IsCanEnterRestaurant()) {
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("FAILED_TIPS_HEARTS"));
        return;
    }
    auto& level = PersistentObjectLocator::Get<LevelInfo>();
    level.LevelType = LevelType::Normal;
    level.LevelBuffs.Reset();
    level.SetLevelId(Profile<RestaurantProfile>()->GetNextLevelId(false));
    MessageManager::Instance().DispatchMessage<MessageKey::SceneController_JumpScene>(
        std::string(SharedConsts::SceneNameGameScene));
}

}  // namespace Game
