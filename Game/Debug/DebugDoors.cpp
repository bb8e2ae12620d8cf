// How developers come in. --setting Debug=yes lays a small button over every scene, which F1 presses too: it leads to
// the window, and where a level is chosen or played to that level's numbers. Without any window:
//
//     ./play --scene GameScene --setting Level=21001001     or Challenge=DeliveryChallenge; Pet=26001001
//     ./play --setting Result=CustomerOverWin               or Burned, LostCustomer …: ends a level at once
//     ./play --scene MainTown --setting City=34002          or LevelSelect=21001004 (LevelType=Extra), LevelList=1
//     ./play --setting Progress=21003005                    everything before that level is won
#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/Input.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/SceneChange.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Debug/DebugPart.h"
#include "Game/Debug/Developers.h"
#include "Game/Debug/LevelDebugDialog.h"
#include "Game/Debug/NewDebugWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/FirstProfile.h"

namespace Game {
namespace {

// The button and the key both end here, and a second press closes the window that the first one
// opened. That check comes before the one for a level, so an open window is closed wherever the
// player is. In a level or over level selection the level dialog opens instead, and while it is
// open a press does nothing. The key can come before the windows are initialized, hence the first
// test.
void OpenTools() {
    if (!Windows().IsInitialized() || LevelDebugDialog::IsOpen()) return;
    if (Windows().IsShowingWindow(NewDebugWindow::ClassViewName)) return DebugPart::CloseWindow();
    if (Level() || Windows().IsShowingWindow(LevelSelectWindow::ClassViewName))
        LevelDebugDialog::Open(true).Detach();
    else
        Windows().Open<NewDebugWindow>().Detach();
}

// One button serves all scenes: ShowButton leaves at once while this is set, and the session's end
// disposes of it.
Handle<UIButton> g_button;

Task<> ShowButton() {
    if (g_button || Settings::Get("Debug").empty()) co_return;
    co_await Windows().Initialize();
    // The package has to be there before a component can be created from it.
    co_await ToolkitUtils::AddPackage("UI/", "DebugWindowPackage");
    g_button = UIPackage::Create<UIButton>("ui://DebugWindowPackage/BtnDebug");
    if (!g_button) co_return;
    constexpr int OverAllWindows = 100;
    g_button->SetSortingOrder(OverAllWindows);
    UIRoot::Get().Add(g_button);
    // At x 0 and 0.36 of the root's height: with a height of 1000, y is 360.
    g_button->SetPosition({0, UIRoot::Get().Height() * 0.36f});
    g_button->OnClick.Set(*g_button, OpenTools);
}

// The player's next level, or the highest one before it when its restaurant is still to be built.
int NextLevelWithKitchen() {
    // Walks the levels from the back and stops at the first whose id isn't above the next one and
    // whose restaurant has a kitchen. This is the highest such level only as long as the table is
    // in ascending order of id. If no level fits, the next one is returned as it is, kitchen or
    // not.
    const int next = Profile<RestaurantProfile>()->GetNextLevelId(false);
    const auto& levels = Config<LevelConfig>().AllEntries();
    auto found = std::find_if(levels.rbegin(), levels.rend(), [next](const LevelEntry& level) {
        return level.Id <= next &&
               RestaurantDoors::HasKitchen(Config<RestaurantConfig>().GetIdByRegionId(level.Region));
    });
    return found == levels.rend() ? next : found->Id;
}

// Shows at once what a run can hold.
Task<> GiveSampleSkills() {
    // The skills are sent as messages, so a running level has to be there to hear them. Level() is
    // asked again before each one, because the level may be gone after the one before.
    co_await Until([] { return Level() && Level()->IsRunning(); });
    for (int skill : {44001003, 44002003, 44002004, 44003003})
        if (Level()) Messages().DispatchMessage(MessageKey::Challenge_GetSkill, skill);
}

void ChooseLevelIfNone() {
    // A level or challenge that was chosen in the game stays. Otherwise Challenge goes before
    // Level, and a Challenge that names no LevelType is passed over as if it weren't set.
    if (ChosenLevel().LevelEntry() || ChosenLevel().Rules().HasWaves) return;
    if (auto challenge = EnumValue<LevelType>(Settings::Get("Challenge"))) {
        ChosenLevel().LevelType = *challenge;
        GiveSampleSkills().Detach();
        return;
    }
    const int id = static_cast<int>(Settings::GetNumber("Level", NextLevelWithKitchen()));
    const auto& eventLevels = Config<ActivityLevelConfig>();
    // The event table answers -1 for a level it doesn't have. Such a level keeps the type that is
    // already chosen, while an event level brings its own.
    const bool isOfEvent = eventLevels.GetRegionByLevelId(id) != -1;
    Developers::ChooseLevel(id, isOfEvent ? eventLevels.GetDeepCopy(id)->LevelType : ChosenLevel().LevelType);
    ChosenLevel().PetId = static_cast<int>(Settings::GetNumber("Pet", ChosenLevel().PetId));
    // Comes after ChooseLevel, because the region is that of the level just chosen. A negative
    // number lowers the kitchen, as the page's downgrade button does with -1.
    if (const double steps = Settings::GetNumber("Upgrades", 0))
        Developers::RaiseKitchen(ChosenLevel().Region(), static_cast<int>(steps));
}

// A player would have downloaded it on his way there.
Task<> Fetch(AssetTags needed) {
    AssetUpdateHelper& downloads = AssetUpdateHelper::Instance();
    // With nothing lacking or no connection the scene goes on with what the device has. Otherwise
    // it is held until no download is under way.
    if (!downloads.IsAssetLack(needed) || !NetworkHelper::CheckConnections()) co_return;
    co_await downloads.CheckUpdateAsset(needed);
    co_await Until([&downloads] { return !downloads.IsHaveAssetDownloading(); });
}

// Once: what is played then counts.
void FollowProgress() {
    const int level = static_cast<int>(Settings::GetNumber("Progress", 0));
    if (level == 0) return;
    // Emptied before the level is looked up, so an unknown one is reported once and not again at
    // the next scene.
    Settings::Set("Progress", "");
    if (const LevelEntry* row = Config<LevelConfig>().QueryById(level)) {
        Developers::JumpToLevel(level);
        Developers::LiveIn(row->CityId);
        Guides().Reset();  // he has learnt on the way
        Profile<FirstProfile>()->SetFirstFinishedStatus(FirstType::FirstEnterGame);
    } else {
        Log::Error("There is no level " + std::to_string(level) + " to come to");
    }
}

// Only leaves a function for the town's controller, since this runs while the scene is still
// starting. The numbers are captured by value because they are gone when the function is called.
// LevelSelect goes before LevelList, and an unknown LevelType counts as Normal.
void PlanErrand() {
    const int level = static_cast<int>(Settings::GetNumber("LevelSelect", 0));
    const int region = static_cast<int>(Settings::GetNumber("LevelList", 0));
    if (level > 0)
        MainTownSceneController::Errand = [level] {
            UIWindowHelper::OpenLevelSelectWindow(
                level, EnumValue<LevelType>(Settings::Get("LevelType")).value_or(LevelType::Normal));
        };
    else if (region > 0)
        MainTownSceneController::Errand = [region] { Windows().Open<LevelScoreWindow>({region}).Detach(); };
}

// The order matters. Progress comes first, because the level chosen without a setting is read from
// it. The level comes before its download, whose label ends in the id of that level's restaurant.
// City comes after Progress and so overrules the city that Progress moved to, and the town's
// assets are asked for only when the city is settled.
Task<> FollowSettings() {
    const std::string scene = Scene::Active().Name();
    FollowProgress();
    if (scene == SharedConsts::SceneNameGameScene) {
        ChooseLevelIfNone();
        const int restaurant = Config<RestaurantConfig>().GetIdByRegionId(ChosenLevel().Region());
        co_await Fetch(HotUpdaterConfigHelper::RestaurantLabel + std::to_string(restaurant));
    }
    if (scene == SharedConsts::SceneNameMainTown) {
        if (const double city = Settings::GetNumber("City", 0)) Developers::LiveIn(static_cast<int>(city));
        PlanErrand();
        co_await Fetch(HotUpdaterConfigHelper::GetCityAssetKeys(Profile<RestaurantProfile>()->CurCityId(), false));
    }
    co_await ShowButton();
}
REGISTER(SceneChange{SceneChange::Start, FollowSettings});
// The level dialog must not stay open over the next scene, while the button is kept.
REGISTER(SceneChange{SceneChange::Leaving, []() -> Task<> {
                         LevelDebugDialog::CloseNow();
                         return {};
                     }});
REGISTER(SessionEnd{[] {
    LevelDebugDialog::CloseNow();
    if (g_button) g_button->Dispose();
}});

const PhaseHook g_everyFrame(Phase::Start, [] {
    if (RawInput::OfFrame().IsPressed(Key::DeveloperPanel) && !Settings::Get("Debug").empty()) OpenTools();
    // A level is ended only once it runs and its IntervalTime has reached 1, so Result can be set
    // long before there is a level.
    if (!Level() || !Level()->IsRunning() || Level()->IntervalTime() < 1) return;
    const std::string result = Settings::Get("Result");
    if (result.empty()) return;
    // Emptied before the level ends, or the next frame would end it again, and later levels too. A
    // name that isn't a LevelResult ends the level as Normal.
    Settings::Set("Result", "");
    Developers::EndLevel(EnumValue<LevelResult>(result).value_or(LevelResult::Normal));
});

}  // namespace
}  // namespace Game
