#include "Game/Restaurant/UI/GameFail/GameFailReasonWindow.h"

#include "Game/Achievement/AchievementsManager.h"
#include "Game/Common/BaseInfo/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

void GameFailReasonWindow::GiveUp() {
    Handle<LevelManager> manager = LevelManager::Instance();
    const std::shared_ptr<LevelInfo>& level = manager->LevelInfo();
    level->LevelBuffs.Reset();
    EnergyManager::Instance().ExitRestaurant(true);
    Profile<PlayerBehaviorProfile>()->ClearRateUsWinTimes();
    level->GameResult = GameResult::Failed;
    AchievementsManager::Instance().RecordNum(AchievementType::TheLostPeople, 1);
    if (level->LevelType == LevelType::Extra) {
        Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
        if (Config<ExtraLevelConfig>().GetDiffControl(level->LevelId()) ==
            progress->GetRestaurantEntryByRegionId(level->Region())->CurDiffLimit)
            progress->OnExtraLevelFail(level->Region());
    }
    MessageManager::Instance().DispatchMessage<MessageKey::LevelManager_GameFailed>(manager->LevelStatistics, level);
}

}  // namespace Game
