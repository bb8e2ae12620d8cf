/*
 * Finds the windows of the game by their layouts and opens them one at a time to see whether a
 * player gets out again. All joins cases written by hand and registered by features with what lies
 * under Content/UI, so a new layout is tested without an entry here. For a single case the
 * constructor prepares the player's data, OpenIt goes to the right place and opens the window, and
 * GetsOut presses back until the way is free. The constructor has to run first, since some windows
 * get their content from it.
 */
#include "Tests/Game/EveryWindow.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <iterator>
#include <map>
#include <set>
#include <thread>

#include "Engine/Data/Http.h"
#include "Engine/Data/TextTree.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Avatar/NewAvatarWindow.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Login/ChooseIdentityWindow.h"
#include "Game/Common/Login/ConnectToThirdPlatformWindow.h"
#include "Game/Common/Prop/PropsIntroduceWindow.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/SuitDisplayWindow/SuitDisplayWindow.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/Decoration/ChangeDecorateWindow.h"
#include "Game/DialogueRecaps/DialogueRecapsNavigationWindow.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/DressUpTask/UI/DressUpTaskWardrobeWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/PetHome/PetPropPurchaseWindow.h"
#include "Game/PetHome/PetPurchaseWindow.h"
#include "Game/PetHome/PetUpgradeLevelWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/AmusementPark/ChallengeWindows.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/LevelSelect/ConsumableBagWindow.h"
#include "Game/Restaurant/UI/LevelSelect/PetEnergyNotEnoughTipsWindow.h"
#include "Game/Restaurant/UI/LevelSelect/PetEnergySupplementWindow.h"
#include "Game/Restaurant/UI/RestaurantComplate/RestaurantComplateWindow.h"
#include "Game/Restaurant/UI/ShortcutTool/SimplePropPurchaseWindow.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradeTipWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"
#include "Tests/Game/BattlePass/SeasonEvents.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/WindowCase.h"

namespace Game {
namespace {

// Those that say something only with a record, or open elsewhere than in the town. A feature may also register its
// case in its own tests.
std::vector<WindowCase> SpecialWindows() {
    constexpr int challenge = 480001, chocolate = 12010011;
    // Held by a shared pointer because the rewards can't be granted yet: the cases are listed
    // before a world exists. The constructor of EveryWindow fills them in later through the same
    // pointer.
    auto reward = std::make_shared<CommonRewardWindowData>();
    return {
        {"AmusementParkPauseWindow", {}, Place::Level},
        {"AmusementParkReviveWindow", AmusementParkReviveWindowData(), Place::Level},
        {"AmusementParkWheelWindow", AmusementParkWheelWindowData{.IsFree = true, .EventId = challenge}},
        {"ChangeDecorateWindow", ChangeDecorateWindowData{.Piece = 150101004}},
        {"ChooseIdentityWindow", ChooseIdentityWindowData{{"Ann", "Ben"}, [](const std::string&) {}}},
        {"CommonRewardWindow", reward},
        {"CommonTipsWindow", CommonTipsWindowData{.Tips = "Hello"}},
        {"ConnectToThirdPlatformWindow", ConnectToThirdPlatformWindowData{.IsHaveReward = true}},
        {"ConsumableBagWindow", ConsumableBagParameter{.Effect = static_cast<int>(EffectType::OrganicFood)}},
        {"DecorationMainWindow", {}, Place::Home},
        {"DialogueRecapsNavigationWindow", DialogueRecapsNavigationWindowData{34001}},
        {"DressUpTaskWardrobeWindow", DressUpTaskWardrobeWindowData{std::make_shared<DressUpTaskData>(5900001)}},
        {"DressUpWindow", {}, Place::Wardrobe},
        {"GameFailReasonWindow", {}, Place::Level},
        {"GameFailWindow", {}, Place::Level},
        {"GameLeaveWindow", {}, Place::Level},
        {"GameLeaveWindowOld", {}, Place::Level},
        {"GameLevelFailWindow", {}, Place::Level},
        {"GameWinWindow", Granted(), Place::Level},
        {"LevelScoreWindow", LevelScoreWindowData{1}},
        {"NewAvatarWindow", NewAvatarWindowData{38000001}},
        {"NewModuleUnlockWindow", NewModuleUnlockWindowData{2, NewModuleType::Restaurant}},
        {"PetEnergyNotEnoughTipsWindow", PetEnergyNotEnoughTipsWindowData{26001001, [](int) {}}},
        {"PetEnergySupplementWindow", PetEnergySupplementWindowData{26001001}},
        {"PetPropPurchaseWindow", PetPropPurchaseWindowData{12050151}},
        {"PetPurchaseWindow", PetPurchaseWindowData{26002001, PetPurchaseWindowOpenSource::PetHomeWindow}},
        {"PetUpgradeLevelWindow", PetUpgradeLevelWindowData{.FragmentId = 18901001, .RewardFragmentAmount = 5}},
        {"PropsIntroduceWindow", PropsIntroduceWindowParamter{{chocolate, 1}}},
        {"RestaurantComplateWindow", RestaurantComplateParam{35001}},
        {"RestaurantPauseWindow", {}, Place::Level},
        {"RestaurantUnlockRewardWindow", RestaurantUnlockParam{35002}},
        {"SimplePropPurchaseWindow", SimplePropPurchaseWindowParameter{.PropId = chocolate}},
        {"SkillChooseWindow", {}, Place::Challenge},
        {"SuitDisplayWindow", SuitDisplayParamters{{13010104, 13010105, 13010106}}},
        {"UpgradeTipWindow", UpgradeTipParam{3, 50, 1100301}},
        {"WorkTableUpgradeWindow", WorkTableUpgradeWindowParameter{.RegionId = 1}},
        {"WorldMapWindow", {}, Place::WorldMap},
    };
}
// These go by themselves, or when what they tell of is over. DemoWindowView is
// only there to copy from.
const std::set<std::string> Passing = {"AchievementsTipWindow", "AlbumAwardWindow",
                                       "AmusementParkCompleteWindow", "AmusementParkLoadingWindow",
                                       "BeginCGWindow",         "BusynessWindow",
                                       "CommonSwitchWindow",    "DownloadWindow",
                                       "DemoWindowView",        "DialogueScoreWindow",
                                       "DialogueWindow",        "DressUpTaskDoubleScoreWindow",
                                       "DressUpTaskFailWindow", "DressUpTaskSingleScoreWindow",
                                       "DressUpTaskWinWindow",  "GameGoalWindow",
                                       "GuideDemoWindow",       "GuideView",
                                       "GuildChestsSplashWindow",
                                       "NetOffLineWindow",      "NoWifiDownloadWindow",
                                       "ProgressReplaceWindow", "SpecificMissionsLoadingWindow",
                                       "TryItDressUpWindow"};

}  // namespace

// A window is a component with a "window" entry in a .ui file. Names in Passing are dropped even
// if a case was written for them, and a special case whose name is in no layout is not used.
std::vector<WindowCase> EveryWindow::All() {
    std::vector<WindowCase> special = SpecialWindows(), all;
    special.insert(special.end(), Registered<WindowCase>::All().begin(), Registered<WindowCase>::All().end());
    // Starts at the test program and climbs until a folder contains Content/UI, so it doesn't
    // matter from where the tests are started. /proc/self/exe ties this to Linux. If no folder
    // fits, the loop stops at the root and the iterator below throws.
    std::filesystem::path project = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    while (!std::filesystem::exists(project / "Content/UI") && project.has_relative_path())
        project = project.parent_path();
    for (const auto& file : std::filesystem::recursive_directory_iterator(project / "Content/UI")) {
        if (file.path().extension() != ".ui") continue;
        TextTree layout = TextTree::Load(file.path());
        for (const TextLine& component : layout.Lines()) {
            if (!component.Child("window")) continue;
            // The class decides the name if one is given, otherwise the second word of the line
            // does.
            std::string name = component["class"].AsText(component.Word(1));
            if (Passing.contains(name)) continue;
            // The size shows whether a special case was copied. There may be several for one
            // window, and each is kept. Without one the window gets a plain case with just its
            // name.
            const size_t before = all.size();
            std::ranges::copy_if(special, std::back_inserter(all),
                                 [&](const WindowCase& known) { return known.Name == name; });
            if (all.size() == before) all.push_back({name});
        }
    }
    // The file system gives no fixed order, so sorting keeps the list alike from one machine to
    // the next. Cases with the same name may still change places among themselves.
    std::ranges::sort(all, {}, &WindowCase::Name);
    return all;
}

// Leaves out the one window that is meant for developers.
std::vector<WindowCase> EveryWindow::OfPlayers() {
    std::vector<WindowCase> windows = All();
    std::erase_if(windows, [](const WindowCase& one) { return one.Name == "NewDebugWindow"; });
    return windows;
}

EveryWindow::EveryWindow() {
    // A case may bring a world of its own. It is kept in a member so that it lives as long as the
    // test.
    if (GetParam().World) _world = GetParam().World();
    // Grants the rewards now that there are profiles to receive them. The parameter is const, but
    // the record it points to is shared and can be filled.
    if (GetParam().Name == "CommonRewardWindow")
        GetParam().Record.As<std::shared_ptr<CommonRewardWindowData>>()->get()->Rewards =
            RewardHelper::Grant({{1100100, 5}}, "Test");
    if (GetParam().Name == "DailyTasksWindow") {
        constexpr int Tasks = 401018;
        // Unlocking goes before the refresh, which is to find the system open when it picks the
        // tasks.
        Profile<SystemProfile>()->Unlock(Tasks);
        Profile<DailyTaskProfile>()->CheckRefreshTask();
    }
    // From here on everything is for the battle pass. Preparations for other windows belong above
    // this line.
    if (!GetParam().Name.starts_with("BattlePass")) return;
    Guides().Init();
    Profile<RestaurantProfile>()->LevelId = 21002003;
    InGameEvent season = DeliveredSeason(BuiltContent());
    // Hands over the season as if the server had just sent it. The level was set before, so the
    // profile meets a player who has come that far.
    Profile<BattlePassProfile>()->OnServerDataFetched(&season);
}

// Leads to a level, the world map or the town, and does nothing if the game is there already.
// Places whose scene opens the window by itself are dealt with in OpenIt and don't get here.
void EveryWindow::GoTo(Place place) {
    std::string scene = place == Place::WorldMap ? "WorldMap" : "MainTown";
    // For a level the name of the scene isn't enough, it must be running.
    bool isThere = place == Place::Level ? Level() && Level()->IsRunning() : Scene::Active().Name() == scene;
    if (isThere) return;
    if (place == Place::Level) return Enter(21001004);
    // Set before the scene loads, so that town and map come up with a chosen level.
    PersistentObjectLocator::Get<LevelInfo>().SetLevelId(21001004);
    if (place != Place::WorldMap) return ComeToCalmTown();
    Scene::Load(scene, false);
    Pass(1);
}

// Gives back an empty handle if the window hasn't appeared in the end, so the caller has to check
// it.
Handle<UIWindowView> EveryWindow::OpenIt() {
    static const std::map<Place, const char*> openedByScene = {
        {Place::Wardrobe, "DressUp"}, {Place::Home, "Home"}, {Place::Challenge, "GameScene"}, {Place::HolidayMap, "ChristmasMap"}};
    // In these places the window comes with the scene. Opening it by name as well would ask for it
    // twice, so this branch just loads the scene and waits for at most 300 steps.
    if (auto scene = openedByScene.find(GetParam().Where); scene != openedByScene.end()) {
        // Has to be set before the scene is loaded, which starts the level of the chosen type.
        if (scene->first == Place::Challenge) ChosenLevel().LevelType = LevelType::DeliveryChallenge;
        Scene::Load(scene->second, false);
        for (int i = 0; i < 300 && !Windows().FindUIView(GetParam().Name); ++i) Pass(Step);
        return Windows().FindUIView(GetParam().Name);
    }
    GoTo(GetParam().Where);
    // With all hearts, the window that sells them closes at once.
    if (EnergyManager::Instance().IsFull()) EnergyManager::Instance().UseEnergy();
    Task<> opening = Windows().Open(GetParam().Name, GetParam().Record);
    // A world's own server needs real time for its answers, more of it on a busy machine.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    for (int i = 0; i < 300 && !(opening.IsDone() && Http::IsQuiet()); ++i) {
        Pass(Step);
        // Waits in real time while the game's clock stands still: a frame of length 0 lets answers
        // be handled without moving animations or timers on. Once the limit is reached, the outer
        // loop just runs through its remaining steps.
        while (!Http::IsQuiet() && std::chrono::steady_clock::now() < end) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0);
        }
    }
    return Windows().FindUIView(GetParam().Name);
}

testing::AssertionResult EveryWindow::GetsOut() {
    // Free means that no window but the main map is on top, none is about to open, touches are
    // accepted and the loading scene is gone. A window that closes but leaves touch switched off
    // still counts as holding the player.
    auto isFree = [] {
        Handle<UIWindowView> top = Windows().GetTopWindow();
        return (!top || top.As<MainMapWindow>()) && !Windows().IsOpening() && UITouchController::IsEnabled() &&
               !Scene::FindLoaded("Loading");
    };
    // Sixty rounds of half a second of game time. Each looks first and presses back afterwards, so
    // a window that goes by itself isn't disturbed. Every fourth round adds a tap near the corner.
    // The last forty rounds also sleep, 0.8 seconds of real time together.
    for (int i = 0; i < 60; ++i) {
        Pass(0.5);
        if (isFree()) return testing::AssertionSuccess();
        PressBack();
        if (i % 4 == 3) RunningGame::Tap(Vec2{20, 20});  // some want a tap instead
        if (i >= 20) std::this_thread::sleep_for(std::chrono::milliseconds(20));  // a busy computer still loads
    }
    // Names what is on top and the state of touch, because a player can be stuck with no window
    // open at all.
    Handle<UIWindowView> top = Windows().GetTopWindow();
    return testing::AssertionFailure() << "held by " << (top ? top->ViewName() : "nobody") << ", touch "
                                       << (UITouchController::IsEnabled() ? "on" : "off");
}

}  // namespace Game
