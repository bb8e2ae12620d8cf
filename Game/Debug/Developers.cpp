/*
 * Shortcuts that change the player's profile, the clock or the running level through the game's
 * own managers. Most act at once and keep no state here. The level functions work on two different
 * things: ChooseLevel prepares the chosen level, while EndLevel acts on the one being played.
 */
#include "Game/Debug/Developers.h"

#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Debug/DebugPart.h"
#include "Game/Debug/NewDebugWindow.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

void Developers::Give(int itemId, int amount) {
    RewardHelper::OnRewarded(Reward(itemId, amount), nullptr, NewDebugWindow::ClassViewName).Detach();
}

void Developers::JumpToLevel(int levelId) {
    Profile<RestaurantProfile>()->DebugChangePassedLevel(levelId);
}

// Applies the delta to each upgradable device and ingredient of the region, creating entries that
// the profile doesn't have yet. An invalid region is ignored.
void Developers::RaiseKitchen(int region, int delta) {
    if (!Config<RestaurantConfig>().CheckIsValidRegionId(region)) return;
    auto kitchen = Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(region);
    for (int id : Config<DeviceConfig>().GetCanUpgradeDeviceIdsByRegion(region, -1))
        kitchen->GetOrCreateDeviceEntity(id)->DebugUpdateEntity(delta);
    for (int id : Config<IngredientConfig>().GetCanUpgradeIngredientIdsByRegion(region, -1))
        kitchen->GetOrCreateIngredientEntity(id)->DebugUpdateEntity(delta);
}

void Developers::LiveIn(int cityId) {
    Profile<CityProfile>()->Unlock(cityId);
    Profile<RestaurantProfile>()->SetCurCityId(cityId);
}

void Developers::TravelTo(int cityId) {
    // Asked before the profile is touched, so a city that still needs a download leaves the player
    // where he was, with a tip on the screen.
    if (AssetsManager::Instance().CheckAssetNeedDownload(HotUpdaterConfigHelper::GetCityAssetKeys(cityId, false))) {
        Logger::Error("资源不足");
        return UIWindowHelper::ShowTips(DebugPart::Say("资源不足"));
    }
    LiveIn(cityId);
    GoToScene(SharedConsts::SceneNameMainTown);
}

void Developers::BeginAnew() {
    // The session starts again only if the save could create its file; otherwise the current one
    // goes on.
    if (PersistentObjectLocator::Get<GameSave>().TryCreateFile()) Session::BeginAnew();
}

void Developers::PassTime(int hours) {
    DebugProfile::IsClockAhead = true;
    // Counts from the game's present time, so calls add up: 5 hours and then 3 put it 8 ahead.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddHours(hours));
}

void Developers::ChooseLevel(int levelId, LevelType type) {
    LevelInfo& level = ChosenLevel();
    level.LevelType = type;
    level.LevelBuffs.Reset();
    level.SetLevelId(levelId);
}

void Developers::EndLevel(LevelResult result) {
    Handle<LevelManager> level = Level();
    if (!level) return;
    // A level with waves is stopped by message, and the result asked for plays no part.
    if (level->Rules().HasWaves) return Messages().DispatchMessage(MessageKey::Challenge_StopChallenge);
    // A win needs figures to match. The last goal value is added to the dish gold already earned,
    // so a goal of 500 adds 500, with 12 in tips and 7 for combos on top. The counts are
    // overwritten with the goal instead of added to. Other results leave the statistics as they
    // are.
    if (result == LevelResult::TimeOverWin || result == LevelResult::CustomerOverWin) {
        LevelStatistics& reached = *level->LevelStatistics;
        const int goal = level->LevelInfo()->LevelGoalValue().back();
        reached.AddDishGold(static_cast<float>(goal));
        reached.AddTipGolds(12);
        reached.AddComboGolds(7, 0);
        reached.CurLikeCount = reached.CurDishCount = reached.HeartCount = goal;
        level->IsCompleteGoal();
    }
    level->EndWith(result);
}

}  // namespace Game
