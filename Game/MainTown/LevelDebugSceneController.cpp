/*
 * Shows a level's data and the numbers worked out from it for this player. The scene sets up the
 * UI and then lets the dialog fill its three texts. For that the dialog first settles which level
 * is meant and stores it in ChosenLevel, whose LevelController gives the numbers.
 */
#include "Game/MainTown/LevelDebugSceneController.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Data/Records.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Restaurant/Manager/LevelController.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(LevelDebugDialog);
SCENE_CONTROLLER(LevelDebugSceneController, "LevelDebug");

Task<> LevelDebugSceneController::BuildScene() {
    co_await UISystem().Initialize();
    if (DebugPanel) DebugPanel->Initialize();
}

static std::string Lines(std::string text) {
    // Every comma becomes a line break, also those inside the JSON: "[3,5]" takes two lines. The
    // double comma before "Orders" below makes an empty line.
    std::ranges::replace(text, ',', '\n');
    return text;
}

void LevelDebugDialog::Initialize() {
    LevelInfo& level = ChosenLevel();
    // The setting goes first, then the level already chosen. If that leaves zero or less, the
    // player's next level is taken.
    int asked = static_cast<int>(Settings::GetNumber("Level", level.LevelId()));
    level.SetLevelId(asked > 0 ? asked : Profile<RestaurantProfile>()->GetNextLevelId(false));
    // An id without a row in the configuration leaves the texts as they are.
    if (!level.LevelEntry()) return;
    const LevelEntry& row = *level.LevelEntry();
    Title->Text = Format("Level {0}: {1} {2}", row.Id, EnumName(level.LevelGoal()), ToJsonText(level.LevelGoalValue()));
    Asked->Text = Lines("Limits " + ToJsonText(row.Limits) + ",,Orders " + ToJsonText(row.Orders));

    // Read only after SetLevelId, so that the numbers belong to the level shown.
    const LevelController& numbers = *level.LevelController;
    auto played = Profile<PlayerBehaviorProfile>()->QueryMissionById(row.Id);
    WorkedOut->Text = Format(
        "Guests wait {0} s, one comes each {1} s\nOrders {2}, dishes {3}, complexity {4}\nTips {5}, control point "
        "{6}\nTime {7} s\nWon {8}, lost {9}, left {10} times",
        numbers.WaitTime, numbers.Spawn, numbers.OrderNum(), numbers.DishNum(), numbers.Complexity(), numbers.TipsRate,
        numbers.ControlPoint(), numbers.Timer(), played->MissionCompletedCount, played->MissionFailedCount,
        played->MissionAbandonedCount);
}

}  // namespace Game
