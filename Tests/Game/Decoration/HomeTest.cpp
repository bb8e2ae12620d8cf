// The home as a player finds it, with the game's own rooms.
#include <set>
#include <thread>

#include "Engine/Animation/Skeleton.h"
#include "Engine/Assets/AssetCatalog.h"
#include "Engine/Data/KeyValueFile.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueMessages.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Dialogue/DialogueWindowMessages.h"
#include "Game/Common/Download/DownloadMessages.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/Timeline/TimelineDirector.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Decoration/ChangeDecorateWindow.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/DecorationItemBase.h"
#include "Game/Decoration/DecorationMainWindow.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Decoration/HomeController.h"
#include "Game/Decoration/HomeNpc.h"
#include "Game/Decoration/RoomController.h"
#include "Game/Decoration/YardController.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/HomeBuilding.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

// What the next start would find if the game ended now.
struct OnDisk {
    // Reads the save file itself instead of the live profiles, so a change that is only in memory
    // does not show here. Each profile is a JSON text under its own key. All three keys have to be
    // in the file, because what Find returns is dereferenced unchecked.
    OnDisk() {
        KeyValueFile file(DataSaver::CacheOf("Save").Path(), "secret");
        EXPECT_EQ(file.Load(), KeyValueFile::Result::Done);
        FromJsonText(*file.Find("DecorationTaskProfile"), Tasks);
        FromJsonText(*file.Find("DecorationProfile"), Home);
        FromJsonText(*file.Find("CurrencyProfile"), Money);
    }
    DecorationTaskProfile Tasks;
    DecorationProfile Home;
    CurrencyProfile Money;
};

// The same whenever it has changed.
class KilledAtAnyTime {
public:
    // The stars are everything the player was given before the watching began. Only one watcher
    // can be active: a second one would take the place of the first, and the destructor of either
    // clears the pointer.
    explicit KilledAtAnyTime(int stars) : _stars(stars) { _only = this; }
    ~KilledAtAnyTime() { _only = nullptr; }
    // Counts the saves that were really compared. The test checks it at the end, because a watcher
    // that never found a new save would otherwise pass without having looked at anything.
    int Times = 0;

private:
    // The hook outlives any single test, so this runs in the input phase of other tests too and
    // does nothing there while no watcher is alive.
    static void Look() {
        if (_only) _only->Compare();
    }
    // Checks one rule on each new save: the coins left plus the stars paid for progress equal the
    // stars given, and whatever was paid for is in the saved home. With 10 given and a task of 2
    // stars at progress 3, the file must hold 4 coins and the three pieces.
    void Compare() {
        const std::string path = DataSaver::CacheOf("Save").Path();
        const auto written = std::filesystem::last_write_time(path);
        // The exchange stores the new time and hands back the old one, so a save is read once and
        // not again in each frame. The first call compares with a default time and so goes on to
        // read the file.
        if (written == std::exchange(_written, written)) return;
        const OnDisk disk;
        const auto& [tasks, home, money] = disk;
        // A save from before the first task has no city entry, and the lines below take entry 0
        // unchecked.
        if (tasks.CityDecorationTasks.empty()) return;
        ++Times;
        int paid = 0;
        auto look = [&](const TaskRef& task) {
            const DecorationTaskEntry& entry = *task->Entry();
            // Progress counts paid steps, so it multiplies the price. A task of 1 star with
            // ProgressMax 0 and progress 1 adds 1 here, though the loop below finds no step of it
            // to check.
            paid += entry.Stars * task->Progress;
            // The cap keeps TargetAt within the steps the task has, should the progress be larger
            // than ProgressMax. A removed piece must be recorded as cleared, and for other types
            // the piece must have an entry in the saved home.
            for (int step = 0; step < std::min(task->Progress, entry.ProgressMax()); ++step)
                EXPECT_TRUE(entry.Type == TaskType::Remove
                                ? home.CheckHasClearDecorationById(entry.TargetAt(step))
                                : home.GetDecorationItemById(entry.TargetAt(step)) != nullptr)
                    << "task " << task->Id << ", step " << step;
            if (entry.Type == TaskType::UnlockRoom) EXPECT_TRUE(home.CheckRoomUnlock(entry.RoomId));
        };
        for (const TaskRef& task : tasks.CityDecorationTasks[0]->FinishedTasks) look(task);
        // A task with several steps can be saved half done, so its paid steps count as well. Tasks
        // without progress are left out: nothing is paid for them, and a room they are to unlock
        // is rightly still locked.
        for (const TaskRef& task : tasks.CityDecorationTasks[0]->ActivatedTasks)
            if (task->Progress > 0) look(task);
        EXPECT_EQ(FindById(money.Currencies, CurrencyConfig::DecorateCoin)->Amount + paid, _stars);
    }

    static inline KilledAtAnyTime* _only = nullptr;
    // Installed once for the whole program. It takes a plain function, which is why Look is static
    // and reaches the watcher through the pointer.
    static inline const PhaseHook _hook{Phase::Input, Look};
    const int _stars;
    std::filesystem::file_time_type _written;
};

// The fixture for all tests here. It offers a player with some levels behind him, ways to touch
// and hold pieces, and ways to arrange which content is on the phone and which is still on the
// server.
class Home : public GameWindows, public testing::Test {
protected:
    static constexpr int Sofa = 150101004, Wall = 150101001;

    // Levels up to and including 21001006 are passed with full stars, and two systems are unlocked
    // by hand. Tests that need 21001007 and 21001008 as well pass them on their own.
    Home() {
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (level.Id <= 21001006) Profile<RestaurantProfile>()->UpdatePassedLevel(level.Id, 3, 100, 0);
        for (int system : {401012, 401017}) Profile<SystemProfile>()->Unlock(system);
    }
    // Enters the home afresh, with no window left over. Tests call it again after changing a
    // profile, so that the scene is built from the new state, and let three seconds go by for it
    // to settle.
    void Come() {
        Windows().DestroyAllWindows();
        Scene::Load("Home", false);
        Pass(3);
    }
    static int64_t Held(int currency) { return Profile<CurrencyProfile>()->GetCurrencyNumById(currency); }
    static void Give(int currency, int amount) { Profile<CurrencyProfile>()->AddCurrencyNumById(currency, amount); }
    // Looks through the scene at each call, so the answer fits the scene that is loaded now. It is
    // null when no such piece exists, which some tests rely on; Hold dereferences it and needs the
    // piece to be there.
    static Handle<DecorationItemBase> Piece(int id) {
        for (const auto& piece : SceneObject::FindComponents<DecorationItemBase>())
            if (piece->Id == id) return piece;
        return nullptr;
    }
    // The touch is there for exactly one frame. It is cleared afterwards, or the following frames
    // would read the same press again. A tap therefore takes two calls, one for Down and one for
    // Up.
    void Touch(TouchPhase phase, Vec2 finger) {
        RawInput::OfFrame().Touches = {{.Phase = phase, .Position = finger, .Time = Clock::UnscaledTime()}};
        Frame::Step(Step);
        RawInput::OfFrame().Clear();
    }
    // A long touch: 0.8 seconds lie between Down and Up, then 1.5 more for what it opens. The
    // finger is worked out once from where the camera looks now, so the piece has to be on the
    // screen already; the yard test moves the camera first.
    void Hold(int piece) {
        const Vec3 place = Piece(piece)->GetObject().Position();
        const Vec2 finger = Camera::Main()->ToScreen({place.X, place.Y});
        Touch(TouchPhase::Down, finger);
        Pass(0.8);
        Touch(TouchPhase::Up, finger);
        Pass(1.5);
    }
    // As if the game had come with this content, but for one download that waits on the server.
    void Deliver(const AssetCatalog& catalog, const std::string& later = {}) {
        // Both paths are taken before ContentFolder is changed at the end, because the links must
        // point to the folder the content was delivered in.
        const std::filesystem::path delivered = Phone.ContentFolder, phone = Phone.PersistentFolder + "/Phone";
        std::set<std::string> absent;
        // A bundle that carries the tag is linked into ContentServer instead of Content. The
        // catalog still lists it, so the game knows of it but has to fetch it.
        for (const auto& bundle : catalog.Bundles)
            if (std::ranges::find(bundle.Tags, later) != bundle.Tags.end()) absent.insert(bundle.Name);
        for (const char* folder : {"Content", "ContentServer"}) std::filesystem::create_directories(phone / folder);
        for (const auto& file : std::filesystem::directory_iterator(delivered)) {
            const std::string name = file.path().filename();
            // The catalog is not linked, because the caller may have changed it. It is written
            // below as a file of its own, where writing through a link could alter the delivered
            // one.
            if (name != "catalog.json")
                std::filesystem::create_symlink(file.path(),
                                                phone / (absent.contains(name) ? "ContentServer" : "Content") / name);
        }
        WriteFile(phone / "Content/catalog.json", catalog.ToText());
        Phone.ContentFolder = phone / "Content";
        LookForContent();
    }
    // Towns wait on the server until somebody travels there.
    void TravelTo(int city) {
        // Puts the bundles of a town where finished downloads lie, named by their digest and not
        // by their name. Bundles that are already in the content folder are left alone.
        const std::filesystem::path content = Phone.ContentFolder, downloads = Phone.PersistentFolder + "/Downloads";
        for (const auto& bundle : AssetCatalog::Read(*ReadFile(content / "catalog.json")).Bundles)
            if (bundle.Name.starts_with("Label_City_" + std::to_string(city)) &&
                !std::filesystem::exists(content / bundle.Name))
                std::filesystem::create_symlink(content.parent_path() / "ContentServer" / bundle.Name,
                                                downloads / bundle.Digest);
        // The assets are set up again before the city changes, so that the town's bundles are
        // known by the time a scene asks for them.
        LookForContent();
        Profile<RestaurantProfile>()->SetCurCityId(city);
    }
    // Starts the assets manager anew and steps frames until it is done, since the task needs the
    // game to go on running. The loop has no limit of its own.
    void LookForContent() {
        Task<bool> start = AssetsManager::Instance().Init(HotUpdaterConfigHelper::PackageSettings());
        while (!start.IsDone()) Pass(Step);
    }
    // Plays a dialogue to its end: it takes the first option when a filled list is shown, and
    // otherwise taps the middle of the screen to go on. While the window is not there yet, options
    // is null and the tap goes to the middle too. Without a dialogue only the last two seconds
    // pass.
    void Listen() {
        while (DialogueManager::Instance()->InDialogue()) {
            Handle<UIWindowView> stage = Windows().FindUIView("DialogueWindow");
            auto options = stage ? stage->Content()->Find("CompListOptions/ListOptions").As<UIList>() : nullptr;
            if (options && options->IsShown() && options->ChildCount() > 0)
                Tap(options->ItemAt(0));
            else
                RunningGame::Tap(Phone.ScreenSize / 2);
            Pass(0.2);
        }
        Pass(2);
    }
    // The first task of the list, chosen and done.
    void DoNext(int skin) {
        auto tasks = Find("DecorationTaskWindow", "BaseNode/TaskList").As<UIList>();
        Tap(tasks->ItemAt(0).As<UIComponent>()->Need("Btn_Confirm"));
        Pass(5);
        // The window may come back for the next step of the same task, so this goes on until it
        // stays away. If it does not open at all, as when stars are lacking, the loop is skipped
        // and the caller deals with the window that came instead.
        while (Windows().IsShowingWindow("ChangeDecorateWindow")) {
            Find("ChangeDecorateWindow", "BaseNode/Btn_Ok");
            auto skins = Windows().FindUIView("ChangeDecorateWindow")->Content()->Need<UIList>("BaseNode/Skins");
            Tap(skins->ItemAt(skin));
            Pass(0.3);
            TouchIn("ChangeDecorateWindow", "BaseNode/Btn_Ok");
            Pass(2.5);
        }
    }
};

// Runs each of its tests once for every one of the five cities, with the city's id as the
// parameter.
class EveryHome : public Home, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Of, EveryHome, testing::Values(34001, 34002, 34003, 34004, 34005));

TEST_P(EveryHome, BecomesBeautifulTaskByTask) {
    const int city = GetParam();
    Profile<RestaurantProfile>()->SetCurCityId(city);
    int stars = 0, count = 0, done = 0;
    // A task costs its stars once for each step, and at least once. With 2 stars and 3 steps that
    // is 6; with 1 star and ProgressMax 0 it is still 1.
    for (const DecorationTaskEntry& task : Config<DecorationTaskConfig>().AllEntries())
        if (task.CityId == city) stars += task.Stars * std::max(task.ProgressMax(), 1), ++count;
    int won = 0;
    // A level gives at most 3 stars, so 40 levels would pay for 120. The home must not ask for
    // more than its own city can give.
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
        if (Config<LevelConfig>().GetCityId(level.Id) == city) won += 3;
    EXPECT_LE(stars, won);
    // Exactly the sum of the prices is given, so that the coins reach 0 only if each step took
    // what the config says.
    Give(CurrencyConfig::DecorateCoin, stars);
    Come();
    Photograph("Home_Begin");
    Save("Home_Tasks");
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    // Created after the stars were given and the home was entered, and alive until the test ends,
    // so that the saves made while the tasks are done are compared against the full sum.
    KilledAtAnyTime killed(stars);
    // Ends when no task is open any more, or after 60, so that a task that never finishes cannot
    // hold the test forever. The skins go 0, 1, 2 and round again.
    for (; !tasks->CurDecTaskEntry().GetActivatedTasks().empty() && done < 60; ++done) {
        DoNext(done % 3);
        if (done % 4 == 0) Photograph("Home_" + std::to_string(done));
        Find("DecorationTaskWindow", "BaseNode/BtnClose");
        Pass(2.5);
    }
    // More saves than tasks must have been compared, which shows that the watcher was at work all
    // along.
    EXPECT_GT(killed.Times, done);
    EXPECT_EQ(Held(CurrencyConfig::DecorateCoin), 0);
    EXPECT_EQ(tasks->GetFinishedTaskCountOnCity(), count);
    // After the last task a piece either has its entry in the profile or is one the config marks
    // as broken from the start.
    for (const auto& piece : SceneObject::FindComponents<DecorationItemBase>())
        EXPECT_TRUE(piece->Entry()->DefBroken || Profile<DecorationProfile>()->GetDecorationItemById(piece->Id))
            << piece->Id;
    // Only a home that has this piece is checked here; for the others Piece gives null.
    if (auto cat = Piece(150102008))
        EXPECT_TRUE(cat->GetObject().GetInChildren<SkeletalAnimation>()->PlayingAnimation().ends_with("_2"))
            << "she has been given a hat";
    const std::string hint = Windows().FindUIView("DecorationTaskWindow")->Content()->Need("BaseNode/TipsText")->Text();
    // One comparison covers both directions: city 34001 must name the town in its hint, and the
    // other cities must not.
    EXPECT_EQ(hint.find("Meadow Town") != std::string::npos, city == 34001) << hint;
    Save("Home_AllDone");
    TouchIn("DecorationTaskWindow", "BaseNode/BtnClose");
    Pass(1);
    Photograph("Home_End" + std::to_string(city));
    Save("Home_Display");
}

TEST_P(EveryHome, HasAHouseInItsTown) {
    const int city = GetParam();
    for (int level : {21001007, 21001008}) Profile<RestaurantProfile>()->UpdatePassedLevel(level, 3, 100, 0);
    TravelTo(city);
    Windows().DestroyAllWindows();
    Scene::Load("MainTown", false);
    for (int i = 0; i < 10; ++i) {
        Pass(1);
        if (!Windows().GetTopWindow().As<MainMapWindow>()) PressBack();  // presents and offers come first
    }
    // The world position is read first, but it is turned into a screen point only after the camera
    // has moved, since the tap has to hit the house where it is then drawn.
    const Vec3 house = SceneObject::FindComponents<HomeBuilding>().front()->Center()->Position();
    CameraController::Instance()->MoveToPos(house);
    Pass(0.5);
    Photograph("Home_Street" + std::to_string(city));
    RunningGame::Tap(Camera::Main()->ToScreen({house.X, house.Y}));
    Pass(8);
    // An ASSERT, because the steps below look for rooms and windows that exist only in the home.
    ASSERT_EQ(Scene::Active().Name(), "Home");
    const auto rooms = SceneObject::FindComponents<RoomController>();
    EXPECT_TRUE(std::ranges::count(rooms, Config<DecorationConfig>().GetFirstRoomOnCity(city), &RoomController::Id));
    // The task list may have opened by itself on arrival and is closed first, so that the button
    // under it can be reached.
    if (Windows().IsShowingWindow("DecorationTaskWindow")) TouchIn("DecorationTaskWindow", "BaseNode/BtnClose");
    TouchIn("DecorationMainWindow", "CompLeft/BtnMainTown");
    Pass(8);
    EXPECT_EQ(Scene::Active().Name(), "MainTown");
    EXPECT_EQ(Profile<RestaurantProfile>()->CurCityId(), city);
}

TEST_P(EveryHome, EndsInAStory) {
    const int city = GetParam();
    Profile<RestaurantProfile>()->SetCurCityId(city);
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    // This call takes no city, so the current city has to be set before it.
    const int last = Config<DecorationTaskConfig>().GetLastUnlockTaskId();
    // The last task is left out of the shortcut and added as an open one, so that DoNext does it
    // through the list as a player would and sets off what follows.
    tasks->DebugFinishedTask(city, 0, last - 1);
    tasks->AddTask(*Config<DecorationTaskConfig>().QueryById(last));
    for (const StageRewardEntry& room : Config<DecorationTaskStageRewardConfig>().AllEntries())
        for (const Stage& gift : room.Stages)
            if (room.CityId == city) tasks->GetGift(room.Id, gift.RewardBundleId);
    int story = 0;
    // Finds the dialogue that this one task triggers: the parameters must be just its id as text.
    // If several fit, the last one counts; if none does, story stays 0 and the check below
    // compares with that.
    for (const DialogueEntry& entry : Config<DialogueConfig>().AllEntries())
        if (entry.Trigger == TriggerDialogueType::DecorationTaskFinish &&
            entry.TriggerParams == std::vector{std::to_string(last)})
            story = entry.Id;
    // The story must count as not yet told, and the manager is reset after that and before the
    // home is entered.
    std::erase(Profile<DialogueProfile>()->CompletedDialogues, story);
    DialogueManager::Instance()->Reset();
    Come();
    DoNext(0);
    Photograph("Home_Party" + std::to_string(city));
    Pass(5);
    EXPECT_EQ(DialogueManager::Instance()->DialogueId(), story);
    Photograph("Home_LastStory" + std::to_string(city));
    Listen();
    Find("DecorationTaskWindow", "BaseNode/BtnClose");
    Pass(1);
    EXPECT_TRUE(tasks->CheckTaskFinished(last));
}

TEST_F(Home, InTheDesertIsInTwoPlaces) {
    constexpr int Courtyard = 20008, Roof = 20009;
    Profile<RestaurantProfile>()->SetCurCityId(34004);
    // The id of the first active room, or 0 when none is active.
    auto place = [] {
        for (const auto& room : SceneObject::FindComponents<RoomController>())
            if (room->GetObject().IsActive()) return room->Id;
        return 0;
    };
    auto takeStairs = [this] {
        const auto stairs = SceneObject::FindComponents<RoomDoor>();
        // Inside a lambda a failed ASSERT leaves only the lambda, not the test. It guards the
        // front() below.
        ASSERT_EQ(stairs.size(), 1u);
        const Vec3 at = stairs.front()->GetObject().Position();
        RunningGame::Tap(Camera::Main()->ToScreen({at.X, at.Y}));
        Pass(4);
    };
    Come();
    EXPECT_EQ(place(), Courtyard);
    EXPECT_TRUE(SceneObject::FindComponents<RoomDoor>().empty()) << "nobody knows yet where the stairs go";
    // With the second room open the home starts there, and the stairs appear. Each later visit
    // begins in the room he left, which is why the test comes in again between the two climbs.
    Profile<DecorationProfile>()->TryUnlockRoom(Roof);
    Come();
    EXPECT_EQ(place(), Roof);
    takeStairs();
    EXPECT_EQ(place(), Courtyard);
    Come();
    EXPECT_EQ(place(), Courtyard) << "where he was last";
    takeStairs();
    EXPECT_EQ(place(), Roof);
}

TEST_F(Home, ARoomThatIsStillOnTheServerComesWhenItIsTouched) {
    constexpr int Kitchen = 20002, KitchenWall = 150102001;
    Deliver(AssetCatalog::Read(*ReadFile(Phone.ContentFolder + "/catalog.json")), "Label_Home_34001_Add");
    Phone.NetworkNow = NetworkKind::Local;
    Profile<DecorationProfile>()->TryUnlockRoom(Kitchen);
    Come();
    EXPECT_FALSE(Piece(KitchenWall));
    Photograph("Home_KitchenMissing");
    RunningGame::Tap(Phone.ScreenSize / 2);
    // Each round lets both game time and a millisecond of real time pass, because the download
    // does not depend on frames alone. It stops as soon as the wall exists, or after 2000 rounds,
    // and then the count below fails.
    for (int i = 0; i < 2000 && !Piece(KitchenWall); ++i) {
        Pass(Step);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // The end of a foreign download must not build the kitchen a second time, so the wall is
    // expected exactly once.
    Messages().DispatchMessage(MessageKey::DownLoad_EndDownload);  // of something else
    Pass(1);
    const auto pieces = SceneObject::FindComponents<DecorationItemBase>();
    EXPECT_EQ(std::ranges::count(pieces, KitchenWall, &DecorationItemBase::Id), 1);
}

TEST_F(Home, ItsTasksAreOpenWhenTheyAreDue) {
    for (int level : {21001007, 21001008}) Profile<RestaurantProfile>()->UpdatePassedLevel(level, 3, 100, 0);
    // Takes back what the fixture unlocked. The passed levels alone must now make the home open
    // its tasks, and the last check sees that the system was unlocked on the way.
    Profile<SystemProfile>()->Systems.clear();  // nobody has celebrated anything
    Come();
    Find("DecorationMainWindow", "CompBottomRight/BtnTask");
    EXPECT_TRUE(Profile<SystemProfile>()->QuerySystemIsUnlockById(401012));
}

TEST_F(Home, WhoFindsNoneIsBackInTheTown) {
    AssetCatalog catalog = AssetCatalog::Read(*ReadFile(Phone.ContentFolder + "/catalog.json"));
    // erase_if returns how many entries went. Exactly one must go, or the home would still be
    // found and the test would prove nothing.
    EXPECT_EQ(
        std::erase_if(catalog.Entries, [](const auto& entry) { return entry.Address.ends_with("/Home_34001.prefab"); }),
        1u);
    Deliver(catalog);
    Come();
    Pass(3);
    EXPECT_EQ(Scene::Active().Name(), "MainTown");
    Pass(3);  // what has opened there is celebrated
    // Touches must work again after the failed visit; a block left over from the change of scenes
    // would lock the player out.
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST_F(Home, WhatComesNextLooksOutBeforeTheListIsBack) {
    // One star pays for a step of the first task, so the list gives way to the home and comes back
    // afterwards.
    Give(CurrencyConfig::DecorateCoin, 1);
    Come();
    Find("DecorationTaskWindow", "BaseNode/BtnClose");
    Tap(Find("DecorationTaskWindow", "BaseNode/TaskList")
            .As<UIList>()
            ->ItemAt(0)
            .As<UIComponent>()
            ->Need("Btn_Confirm"));
    auto display = Windows().FindUIView("DecorationMainWindow");
    double seen = 0;
    // Adds up the time in which the tip is really to be seen, that is, with its window showing.
    // The photograph is taken in a narrow band just after 0.6 seconds, since a sum of steps can't
    // be trusted to hit 0.6 exactly.
    for (double time = 0; time < 6; time += Step) {
        Pass(Step);
        if (display->IsShowing() && display->Content()->Need("CompNewTaskTip")->IsVisible()) seen += Step;
        if (seen > 0.6 && seen < 0.6 + 1.5 * Step) Photograph("Home_Next");
    }
    EXPECT_GT(seen, 0.8);
    EXPECT_TRUE(Windows().IsShowingWindow("DecorationTaskWindow"));
}

TEST_F(Home, WithoutStarsTheNextLevelIsNear) {
    // No stars are given, so DoNext ends at the notice that they are lacking, and confirming it
    // leads to the level selection in the town.
    Come();
    TouchIn("DecorationMainWindow", "CompBottomRight/BtnTask");
    Find("DecorationTaskWindow", "BaseNode/BtnClose");
    DoNext(0);
    TouchIn("StarLackTipsWindow", "BaseNode/BtnConfirm");
    Find("LevelSelectWindow", "CompLevelSelect/BtnPlay");
    EXPECT_EQ(Scene::Active().Name(), "MainTown");
}

TEST_F(Home, WhoHasWonEveryLevelFindsTheOnesThatStillHaveStars) {
    // Passes all levels of city 34001 with the given stars and then asks for more. With 1 each
    // there are levels left to improve and their list opens; with 3 each the city has nothing more
    // to give and the way leads to the world map.
    auto askForMore = [&](int won) {
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (Config<LevelConfig>().GetCityId(level.Id) == 34001)
                Profile<RestaurantProfile>()->UpdatePassedLevel(level.Id, won, 100, 0);
        Come();
        TouchIn("DecorationMainWindow", "CompBottomRight/BtnTask");
        Find("DecorationTaskWindow", "BaseNode/BtnClose");
        DoNext(0);
        TouchIn("StarLackTipsWindow", "BaseNode/BtnConfirm");
    };
    askForMore(1);
    Find("LevelScoreWindow", "Root/Levels");
    askForMore(3);
    Pass(10);
    EXPECT_EQ(Scene::Active().Name(), "WorldMap") << "the next town has more";
    Photograph("Home_Stars");
}

TEST_F(Home, ALongTouchChangesAThingForGems) {
    Handle<DecorationProfile> home = Profile<DecorationProfile>();
    home->UpdateDecorationItem(Sofa, 0, true);
    // Gives the difference, so that exactly 15 gems are held whatever there was before: with 20
    // held, -5 is given.
    Give(CurrencyConfig::Gem, 15 - static_cast<int>(Held(CurrencyConfig::Gem)));
    Come();
    Hold(Wall);
    EXPECT_FALSE(Windows().IsShowingWindow("ChangeDecorateWindow")) << "it is still to be papered";

    auto choose = [&](int skin, const char* button) {
        Hold(Sofa);
        Find("ChangeDecorateWindow", "BaseNode/Btn_Ok");
        Tap(Windows().FindUIView("ChangeDecorateWindow")->Content()->Need<UIList>("BaseNode/Skins")->ItemAt(skin));
        Pass(0.5);
        Photograph(std::string("Home_Choose") + button);
        TouchIn("ChangeDecorateWindow", std::string("BaseNode/") + button);
        Pass(2);
    };
    // Leaving by the exit must undo the skin that was tried on and cost nothing.
    choose(1, "Btn_Exit");
    EXPECT_EQ(home->GetDecorationItemById(Sofa)->SkinIndex, 0);
    EXPECT_EQ(Held(CurrencyConfig::Gem), 15);
    Hold(Sofa);
    Find("ChangeDecorateWindow", "BaseNode/Btn_Ok");
    Tap(Windows().FindUIView("ChangeDecorateWindow")->Content()->Need<UIList>("BaseNode/Skins")->ItemAt(1));
    Tap(Find("ChangeDecorateWindow", "BaseNode/Btn_Ok"));
    // Read right after the tap, with no time passed for the animation. The payment and the skin
    // must both be in the save by now, or a kill at this moment would cost him one of them.
    const OnDisk killed;
    EXPECT_EQ(FindById(killed.Money.Currencies, CurrencyConfig::Gem)->Amount, 0);
    EXPECT_TRUE(killed.Home.CheckHasSkin(Sofa, 1)) << "he has paid for it";
    Pass(2.5);
    EXPECT_EQ(home->GetDecorationItemById(Sofa)->SkinIndex, 1);
    EXPECT_EQ(Held(CurrencyConfig::Gem), 0);
    // No gems are left at this point, so this change works only if a skin he already owns is free.
    choose(0, "Btn_Ok");
    EXPECT_EQ(home->GetDecorationItemById(Sofa)->SkinIndex, 0) << "what it has worn costs nothing";

    Hold(Sofa);
    Come();  // while he still chooses
    EXPECT_EQ(home->GetDecorationItemById(Sofa)->SkinIndex, 0);
}

TEST_F(Home, WildFingersFindTheWayBack) {
    // These stories count as untold again, so the random touches run into dialogues as well.
    std::erase_if(Profile<DialogueProfile>()->CompletedDialogues, [](int id) { return id >= 3700071; });
    DialogueManager::Instance()->Reset();
    Give(CurrencyConfig::DecorateCoin, 100);
    Give(CurrencyConfig::Gem, 100);
    Come();
    Random& luck = Random::Shared();
    for (int i = 0; i < 3000; ++i) {
        const Vec2 finger{luck.Ratio() * Phone.ScreenSize.X, luck.Ratio() * Phone.ScreenSize.Y};
        Touch(TouchPhase::Down, finger);
        // Now and then the finger stays down as long as in Hold, so that the change of pieces is
        // reached too.
        if (luck.Range(0, 8) == 0) Pass(0.8);
        Touch(TouchPhase::Up, finger);
        if (luck.Range(0, 40) == 0) PressBack();
        Pass(luck.Ratio() * 0.2);
        // A touch may lead to the town. The test then goes home again, but only if touches are
        // enabled, so as not to cut into a change that is under way.
        if (Scene::Active().Name() != "MainTown") continue;
        Pass(3);
        if (UITouchController::IsEnabled()) GoToScene("Home");
        Pass(3);
    }
    // From wherever the touches ended, finishing dialogues and pressing back must lead to the town
    // within 60 rounds.
    for (int i = 0; i < 60 && Scene::Active().Name() != "MainTown"; ++i) {
        Listen();
        PressBack();
        Pass(1);
    }
    EXPECT_EQ(Scene::Active().Name(), "MainTown");
}

TEST_P(EveryHome, GoesOnInTheYard) {
    const int city = GetParam();
    TravelTo(city);
    Windows().DestroyAllWindows();
    for (const DecorationTaskEntry& task : Config<DecorationTaskConfig>().AllEntries())
        if (task.CityId == city) Profile<DecorationTaskProfile>()->DebugFinishedTask(city, 0, task.Id);
    // The second coin belongs to the current city, so TravelTo has to come before this line.
    for (int coin : {CurrencyConfig::DecorateCoin, Config<CurrencyConfig>().CurrentCityCoin()}) Give(coin, 2000);
    Scene::Load("MainTown", false);
    for (int i = 0; i < 10; ++i) {
        Pass(1);
        if (!Windows().GetTopWindow().As<MainMapWindow>()) PressBack();  // presents and offers come first
    }
    const std::vector<Handle<YardController>> yards = SceneObject::FindComponents<YardController>();
    ASSERT_EQ(yards.size(), 1u);
    const auto pieces = yards.front()->GetObject().GetAllInChildren<DecorationItemBase>(true);
    EXPECT_GE(pieces.size(), 3u);
    CameraController::Instance()->MoveToPos(SceneObject::FindComponents<HomeBuilding>().front()->Center()->Position());
    Pass(0.5);
    Photograph("Yard_Old" + std::to_string(city));
    // Each piece is bought with its own kind of coin, so the balance is noted per piece before the
    // purchase. The first skin is confirmed without a choice, so a price of 300 must turn 2000
    // into 1700.
    for (const Handle<DecorationItemBase>& piece : pieces) {
        const int id = piece->Id, coin = piece->Entry()->PaidIn();
        const int64_t held = Held(coin);
        CameraController::Instance()->MoveToPos(piece->GetObject().Position());
        Pass(0.5);
        Hold(id);
        Photograph("Yard_Choice" + std::to_string(id));
        TouchIn("ChangeDecorateWindow", "BaseNode/Btn_Ok");
        Pass(2.5);
        EXPECT_EQ(Profile<DecorationProfile>()->GetDecorationItemById(id)->SkinIndex, 0) << id;
        EXPECT_EQ(Held(coin), held - Config<DecorationConfig>().QueryById(id)->Skins[0]) << id;
    }
    CameraController::Instance()->MoveToPos(SceneObject::FindComponents<HomeBuilding>().front()->Center()->Position());
    Pass(0.5);
    Photograph("Yard_New" + std::to_string(city));
}

TEST_F(Home, ButtonsAreDressedUpForAFestival) {
    auto ornament = [this](const char* button) {
        return Find("DecorationMainWindow", button).As<UIComponent>()->Need<UILoader>("LoaderDecoration");
    };
    Come();
    EXPECT_TRUE(ornament("CompBottomRight/BtnTask")->ContentUrl().empty());
    Handle<MiniMapProfile> festival = Profile<MiniMapProfile>();
    festival->EventName = "Halloween";
    // The end is counted from the server's clock and stored as text, so the festival is still
    // running whenever the test is run.
    festival->EndTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddDays(3));
    Come();
    for (const char* button : {"CompTopLeft/BtnHead", "CompLeft/BtnMainTown", "CompBottomRight/BtnTask"})
        EXPECT_TRUE(ornament(button)->GetSprite()) << button;
    Save("Home_Festival");
    TouchIn("DecorationMainWindow", "CompBottomRight/BtnTask");
    Find("DecorationTaskWindow", "BaseNode/BtnClose");
    DoNext(0);
    TouchIn("StarLackTipsWindow", "BaseNode/BtnConfirm");
    auto corner =
        Find("LevelSelectWindow", "CompLevelSelect").As<UIComponent>()->Need<UILoader>("LoaderDecorationProspect1");
    EXPECT_TRUE(corner->GetSprite());
    Save("Level_Festival");
    Enter(21001004);
    Pass(2);
    EXPECT_TRUE(SceneObject::FindActive("Season"));
    Photograph("Display_Festival");
}

TEST_F(Home, FriendsDropInAndMakeRoom) {
    // Goes through the active root to the child, so the object is found even while it is inactive.
    // It is looked up anew at each call because the scene is loaded again in between.
    auto rosa = [] { return SceneObject::FindActive("Root")->Find("Home/People/Rosa"); };
    Come();
    EXPECT_TRUE(SceneObject::FindActive("Root/Home/People/Rud/Figure"));
    EXPECT_FALSE(rosa()->IsActive()) << "there is nothing to sit on";

    Profile<DecorationTaskProfile>()->DebugFinishedTask(34001, 0, 19010031);
    Profile<DecorationTaskProfile>()->GetGift(20001, 1700411);
    Profile<PlayerProfile>()->SetHomePetId(Pets::First);
    Come();
    EXPECT_TRUE(SceneObject::FindActive("Root/Home/People/Pet"));
    ASSERT_TRUE(rosa()->IsActive());
    auto figure = rosa()->GetInChildren<Skeleton>();
    EXPECT_EQ(figure->Tint.A, 1);
    Hold(Sofa);
    Find("ChangeDecorateWindow", "BaseNode/Btn_Ok");
    // While a skin is being chosen the figure turns fully transparent but stays active; leaving
    // the window brings it back.
    EXPECT_EQ(figure->Tint.A, 0) << "she would stand before it";
    TouchIn("ChangeDecorateWindow", "BaseNode/Btn_Exit");
    Pass(1);
    EXPECT_EQ(figure->Tint.A, 1);

    // The messages are sent by hand, without a real dialogue. After the closing one no time passes
    // before the check, so the figure has to return at once.
    Messages().DispatchMessage(MessageKey::Dialogue_Start, 3700001);
    Pass(0.5);
    EXPECT_FALSE(rosa()->IsActive());
    Messages().DispatchMessage(MessageKey::Dialogue_CompleteAndCloseDialogueWindowFinished, 3700001);
    EXPECT_TRUE(rosa()->IsActive());
    Pass(20);
    Photograph("Home_People");
}

TEST_F(Home, PeopleWalkRoundTheTable) {
    constexpr int KitchenTable = 150102005;
    Profile<DecorationTaskProfile>()->DebugFinishedTask(34001, 0, 19020061);
    Come();
    auto table = Piece(KitchenTable);
    auto heroine = SceneObject::FindActive("Root/Home/People/Rud")->Get<HomeNpc>();
    auto isBefore = [&] { return HighestSortingOrder(heroine->GetObject()) > table->GetOrderInLayer(); };
    // Sends her to a place and returns the X she has after 300 steps. On the way the drawing order
    // against the table may change only while she is beside it: with a table 4 wide, more than 2
    // from its centre.
    auto walk = [&](const char* place) {
        heroine->PlayTimelineClip(place);
        bool was = isBefore();
        for (int i = 0; i < 300; ++i) {
            Pass(Step);
            const float away = std::abs(heroine->GetObject().Position().X - table->GetObject().Position().X);
            if (isBefore() != std::exchange(was, isBefore()))
                EXPECT_GT(away, table->Size().X / 2) << "through it to " << place;
        }
        return heroine->GetObject().Position().X;
    };
    // The two initialisers run from left to right, so she goes to the corner first and from there
    // to the recipes.
    const float before = walk("Corner"), behind = walk("Recipes");
    EXPECT_LT(before, behind);
    EXPECT_EQ(walk("Corner"), before);
}

TEST_F(Home, TellsStoriesInWhichItsPeopleAct) {
    constexpr int OldHouse = 3700071, TheSofa = 3790002;
    std::erase_if(Profile<DialogueProfile>()->CompletedDialogues,
                  [](int id) { return id == OldHouse || id == TheSofa; });
    DialogueManager::Instance()->Reset();
    Give(CurrencyConfig::DecorateCoin, 100);
    Profile<DecorationTaskProfile>()->CurDecTaskEntry();
    Come();
    EXPECT_EQ(DialogueManager::Instance()->DialogueId(), OldHouse);
    Photograph("Home_Story");
    Listen();
    Find("DecorationTaskWindow", "BaseNode/BtnClose");

    Profile<DecorationTaskProfile>()->DebugFinishedTask(34001, 0, 19010022);
    Profile<DecorationTaskProfile>()->AddTask(*Config<DecorationTaskConfig>().QueryById(19010031));
    Come();
    DoNext(0);
    EXPECT_EQ(DialogueManager::Instance()->DialogueId(), TheSofa);
    Photograph("Home_CutScene");
    auto camera = CameraController::Instance()->Camera2D();
    EXPECT_TRUE(SceneObject::FindActive("Root/Home/People/Rosa"));
    // Going back in the middle of the scene must end the dialogue and stop the timeline, and give
    // the camera back as it was: free to pan and zoom, at the usual size of a room.
    DialogueManager::Instance()->OnBack();  // in the middle of it
    Pass(3);
    EXPECT_FALSE(DialogueManager::Instance()->InDialogue());
    EXPECT_FALSE(SceneObject::FindActive("TimeLineDirector")->Get<TimelineDirector>()->IsPlaying());
    EXPECT_TRUE(SceneObject::FindActive("Root/Home/People/Rosa")) << "she may stay now that there is a sofa";
    TouchIn("DecorationTaskWindow", "BaseNode/BtnClose");
    EXPECT_TRUE(camera->CanPan && camera->CanZoom);
    EXPECT_NEAR(camera->Size(), HomeController::RoomSize, 0.01f);
}

TEST_F(Home, TheStoryOfATaskIsToldAfterAKillToo) {
    constexpr int TheLines = 3790001, Paper = 19010021;
    std::erase(Profile<DialogueProfile>()->CompletedDialogues, TheLines);
    DialogueManager::Instance()->Reset();
    Profile<DecorationTaskProfile>()->DebugFinishedTask(34001, 0, Paper - 1);
    Profile<DecorationTaskProfile>()->AddTask(*Config<DecorationTaskConfig>().QueryById(Paper));
    // Completes the task without the story that belongs to it, which is the state a kill between
    // the two leaves behind. The next visit has to make up for the story, and only then is the
    // task finished.
    Profile<DecorationTaskProfile>()->CompletedTask(Paper);
    Come();
    EXPECT_TRUE(DialogueManager::Instance()->InDialogue());
    EXPECT_EQ(DialogueManager::Instance()->DialogueId(), TheLines);
    Listen();
    Find("DecorationTaskWindow", "BaseNode/BtnClose");
    Pass(1);
    EXPECT_TRUE(Profile<DecorationTaskProfile>()->CheckTaskFinished(Paper)) << "its reward comes after it";
}

TEST_F(Home, WhatAStoryBreaksHangsCrookedInItsLastColours) {
    Profile<DecorationProfile>()->UpdateDecorationItem(Sofa, 1, true);
    Come();
    Handle<DecorationItemBase> sofa;
    for (const auto& piece : SceneObject::FindComponents<DecorationItemBase>())
        if (piece->Id == Sofa) sofa = piece;
    const Handle<SceneObject> look = sofa->GetObject().Find("Look");
    // The picture of skin 1, kept for comparison. Broken by a story, the sofa keeps it and is
    // merely turned; set back to skin 1 it hangs straight again.
    const auto whole = look->Get<SpriteRenderer>()->Sprite;
    ASSERT_TRUE(whole);
    for (int skin : {SkinIndex::BrokenByStory, 1}) {
        Profile<DecorationProfile>()->UpdateDecorationItem(Sofa, skin, false);
        sofa->RefreshDisplay();
        Pass(0.1);
        EXPECT_EQ(look->Get<SpriteRenderer>()->Sprite, whole);
        EXPECT_EQ(look->LocalRotation().Z != 0, skin == SkinIndex::BrokenByStory);
    }
}

TEST_P(EveryHome, HasAPictureOfEveryPieceInEverySkin) {
    Profile<RestaurantProfile>()->SetCurCityId(GetParam());
    Handle<DecorationProfile> home = Profile<DecorationProfile>();
    // Clears the pieces and unlocks their rooms for all cities, so that each room below can be
    // entered and its pieces start without a skin.
    for (const DecorationEntry& piece : Config<DecorationConfig>().AllEntries()) {
        home->ClearDecoration(piece.Id);
        home->TryUnlockRoom(piece.RoomId);
    }
    for (const StageRewardEntry& room : Config<DecorationTaskStageRewardConfig>().AllEntries()) {
        if (room.CityId != GetParam()) continue;
        // The room has to be selected before the home is entered, as the visit opens the selected
        // one.
        home->SetSelectRoom(room.Id);
        Come();
        for (int skin = 0; skin < 3; ++skin) {
            for (const auto& piece : SceneObject::FindComponents<DecorationItemBase>()) {
                const auto look = piece->GetObject().Find("Look")->Get<SpriteRenderer>();
                // The picture before the change is kept, so that a skin which shows nothing, or
                // the same picture as the one before, is noticed.
                const auto before = look ? look->Sprite : nullptr;
                // Nobody waits for the task; detached, it goes on by itself, and the short pass
                // gives it time to set the picture.
                piece->ChangeSkin(skin).Detach();
                Pass(0.1);
                if (!look) continue;  // its animations are its skins
                EXPECT_TRUE(look->Sprite && look->Sprite != before) << piece->Id << " in skin " << skin;
            }
            for (const auto& shown : SceneObject::FindComponents<RoomController>())
                if (shown->Id == room.Id) CameraController::Instance()->MoveToPos(shown->RoomCenter()->Position());
            Pass(0.2);
            Photograph("Home_" + std::to_string(room.Id) + "_" + std::to_string(skin));
        }
    }
    // Pieces without a sprite are skipped above, so an error logged for them would show up only
    // here.
    EXPECT_EQ(Log.Count(LogLevel::Error), 0u);
}

}  // namespace
}  // namespace Game
