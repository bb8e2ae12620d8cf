/*
 * Checks the functions that open windows, choose levels and jump to scenes, with their conditions:
 * unlocked buildings, downloaded content, a network and a reached level. The fixture fills small
 * config tables and notes the last scene jump; the tests then compare LevelInfo, the shown windows
 * and that jump. Since a refusal mostly shows as something that stays unchanged, many tests make a
 * call twice, before and after its condition is met. Content has to be published and written to
 * the catalog before Boot.
 */
#include "Game/Common/UI/UIWindowHelper.h"

#include "Engine/Stage/Scene.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/UI/BusynessWindow.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/Restaurant/Manager/RestaurantSceneController.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Tests/Game/HotUpdate/DownloadWorld.h"

namespace Game {
namespace {

using namespace UIWindowHelper;

// A town of two restaurants with two levels each, and one restaurant that the game doesn't offer.
class Openers : public DownloadWorld {
protected:
    Openers() {
        AddContent("CommonWindowPackage");
        // LevelInfo is where a chosen level ends up, so it has to be registered before a test asks
        // for one.
        PersistentObjectLocator::Register(std::make_shared<LevelInfo>());
        // A level belongs to the restaurant with the same Region: 21001030 has region 2 and so
        // needs restaurant 35002.
        Fill<RestaurantConfig>({Restaurant(1), Restaurant(2), Restaurant(26)});
        Fill<LevelConfig>(
            {Level(21001001, 1), Level(21001002, 1), Level(21001030, 2), Level(21001031, 2), Level(21026001, 26)});
        // Destination stays empty until a jump is asked for, which lets a test prove that none
        // was.
        OnGoToScene(Life, [this](const std::string& scene) { Destination = scene; });
    }

    // Puts a table with just these rows into the game's config, so a test knows every row that can
    // be found.
    template <class Table>
    static void Fill(std::vector<typename Table::Entry> rows) {
        auto table = std::make_shared<Table>();
        table->SetEntries(std::move(rows));
        PersistentObjectLocator::Get<GameConfig>().SetTable(table);
    }
    static RestaurantDataEntry Restaurant(int region) {
        RestaurantDataEntry row;
        row.Id = 35000 + region;
        row.Region = region;
        row.CityId = 34001;
        return row;
    }
    static LevelEntry Level(int id, int region) {
        LevelEntry row;
        row.Id = id;
        row.Region = region;
        row.CityId = 34001;
        return row;
    }
    // The building's file is found by the restaurant's Id, such as 35002, not by its region.
    static void OpenBuilding(int restaurant) {
        Profile<BuildingProfile>()->FindOrCreateFileById(restaurant)->Unlocked = true;
    }
    // Is 0 as long as no level has been chosen.
    int ChosenLevel() { return PersistentObjectLocator::Get<LevelInfo>().LevelId(); }
    template <class T>
    static bool IsShown() {
        return Windows().IsShowingWindow(T::ClassViewName);
    }

    Object Life;
    std::string Destination;  // of the last jump
};

TEST_F(Openers, ALevelIsChosenOnceItsRestaurantIsOpenAndOffered) {
    OpenLevelSelectWindow(21001030);
    EXPECT_EQ(ChosenLevel(), 0) << "its building is locked";
    OpenBuilding(35002);
    OpenLevelSelectWindow(21001030);
    EXPECT_EQ(ChosenLevel(), 21001030);
    OpenLevelSelectWindow(21001002);
    EXPECT_EQ(ChosenLevel(), 21001002) << "the first restaurant is always open";
    // An unlocked building isn't enough for this restaurant. The earlier choice, 21001002, has to
    // survive the refusal.
    OpenBuilding(35026);
    OpenLevelSelectWindow(21026001);
    EXPECT_EQ(ChosenLevel(), 21001002);
    EXPECT_TRUE(Log.Has("餐厅锁"));
    // A refused call must not leave touch locked or an opening pending, or the player could do
    // nothing more.
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_FALSE(Windows().IsOpening());
}

TEST_F(Openers, LaterLevelsWaitForTheExtendedContent) {
    Publish("Label_Extend", "more");
    // Publish changes the catalog in memory; Boot comes after it has been written to the content
    // folder.
    WriteFile(Phone.ContentFolder + "/catalog.json", Catalog.ToText());
    Boot();
    OpenBuilding(35002);
    OpenLevelSelectWindow(21001030);
    EXPECT_EQ(ChosenLevel(), 21001030);
    // Same restaurant and the very next level, but this one needs Label_Extend. Until that is on
    // the phone the choice stays at 21001030, and the same call works afterwards.
    OpenLevelSelectWindow(21001031);
    EXPECT_EQ(ChosenLevel(), 21001030);
    WaitForEnd();
    Wait([this] { return Updates.IsExistsAsset("Label_Extend"); });
    OpenLevelSelectWindow(21001031);
    EXPECT_EQ(ChosenLevel(), 21001031);
}

TEST_F(Openers, TheGuildOpensOnceItsContentIsThereBehindABusyWindow) {
    // Without its content the first call leads to a download instead of the busy window.
    OpenGuildWindow();
    EXPECT_TRUE(Updates.CheckAssetIsUpdating("Label_Guild"));
    EXPECT_FALSE(IsShown<BusynessWindow>());
    Wait([this] { return Updates.IsExistsAsset("Label_Guild"); });
    // Clears whatever the first call has left on the screen, so that the busy window found below
    // belongs to the second.
    Windows().DestroyAllWindows();
    Pass(0.1);
    OpenGuildWindow();
    WaitFor<BusynessWindow>();
    // Both must end: the busy window has to go and its lock on touch with it.
    Wait([] { return !Windows().FindUIView<BusynessWindow>() && UITouchController::IsEnabled(); });
}

TEST_F(Openers, WithoutANetworkAnEventSaysSo) {
    // The flag says whether the offline window is expected for the event. Names are compared with
    // their case, so "Welcome_Pack" isn't "welcome_pack".
    const std::pair<const char*, bool> cases[] = {{"campaign_weekly", true},
                                                  {"campaign_guild_gift", true},
                                                  {"campaign_new_year", true},
                                                  {"general_advent_calendar", true},
                                                  {"ads_times_reward", true},
                                                  {"ads_gem_pack", true},
                                                  {"campaign_black_friday", true},
                                                  {"welcome_pack", true},
                                                  {"campaign_mystery_merchant", true},
                                                  {"general_sailing", true},
                                                  {"general_jigsaw_quest", true},
                                                  {"food_festival", true},
                                                  {"piggy_bank", true},
                                                  {"Welcome_Pack", false},
                                                  {"", false},
                                                  {"voraz_diving", false},
                                                  {"season_pass", false},
                                                  {"coins_exchange", false}};
    Phone.NetworkNow = NetworkKind::None;
    for (auto [event, isTold] : cases) {
        OpenActivityWindow(event).Detach();
        Pass(0.5);
        EXPECT_EQ(IsShown<NetOffLineWindow>(), isTold) << event;
        // The next case must start without a window, or it would find the one shown for this
        // event.
        Windows().DestroyAllWindows();
        Pass(0.1);
    }
    // A network alone isn't enough for this event: while SailingProfile has no EventConfig the
    // player is told the same as without one.
    Phone.NetworkNow = NetworkKind::Local;
    OpenActivityWindow("general_sailing").Detach();
    Pass(0.5);
    EXPECT_TRUE(IsShown<NetOffLineWindow>()) << "its data hasn't come";
    Windows().DestroyAllWindows();
    Profile<SailingProfile>()->EventConfig = std::make_shared<SailConfig>();
    OpenActivityWindow("general_sailing").Detach();
    Pass(0.5);
    EXPECT_FALSE(IsShown<NetOffLineWindow>());
}

TEST_F(Openers, ATipStaysForItsTimeInTheMiddle) {
    int count = Root.ChildCount();
    // Text of nothing but white space puts no tip on the root.
    ShowTips(" \n");
    EXPECT_EQ(Root.ChildCount(), count);
    ShowTips("Not enough coins");
    ASSERT_EQ(Root.ChildCount(), count + 1);
    // The newest child stands last, so its index is the number of children before the call.
    Handle<UIObject> tip = Root.ChildAt(count);
    EXPECT_EQ(tip->Position(), (Root.Size() - tip->Size()) / 2);
    EXPECT_FALSE(tip->IsTouchable()) << "it may lie over what it asks the player to tap";
    // The tip lives for about 2 seconds: it is there at 1.9 and gone at 2.1, when the handle turns
    // false.
    Pass(1.9);
    EXPECT_TRUE(tip);
    Pass(0.2);
    EXPECT_FALSE(tip);
}

TEST_F(Openers, TheBackKeyWaitsForTheCameraInALevelOnly) {
    Scene& before = Scene::Active();
    Scene::SetActive(*Scene::Create("GameScene"));
    // In GameScene a camera that is missing counts like one that is still moving.
    EXPECT_FALSE(CanEscape()) << "there is no camera yet";
    Handle<SceneObject> eye = SceneObject::Create("Main Camera");
    eye->Add<CameraRig>()->Targets = {SceneObject::Create("Target")};
    auto camera = eye->Add<CameraController>();
    camera->Init();
    EXPECT_TRUE(CanEscape());
    // The move takes a second and no time is passed, so the camera is still on its way in the
    // checks that follow.
    camera->MoveToTarget(Vec3{3, 0}, 1);
    EXPECT_FALSE(CanEscape());
    // The same moving camera no longer matters once another scene is active.
    Scene::SetActive(*Scene::Create("MainTown"));
    EXPECT_TRUE(CanEscape());
    // The former scene becomes active again before the two made here are unloaded, as later code
    // needs an active scene.
    Scene::SetActive(before);
    for (const char* scene : {"GameScene", "MainTown"}) Scene::Unload(scene);
    Pass(0.1);
}

TEST_F(Openers, TheNewestLevelIsChosen) {
    Publish("Kitchen", "stove");
    // The entry just published is the last one. It gets the address of the first restaurant's
    // scene, so that this scene counts as present.
    Catalog.Entries.back().Address = RestaurantSceneController::AddressOf(35001);
    WriteFile(Phone.ContentFolder + "/catalog.json", Catalog.ToText());
    Boot();
    // Chooses the level without a jump to another scene.
    GoToManager::OpenCurMaxLevel();
    EXPECT_EQ(Destination, "");
    EXPECT_EQ(ChosenLevel(), 21001001);
}

TEST_F(Openers, ALockedFeatureLeadsNowhere) {
    SystemUnlockEntry wardrobe;
    wardrobe.Id = 401023;
    // The feature opens with this level. Reaching it is enough, as the second half shows by
    // setting LevelId to the same number.
    wardrobe.Level = 21001002;
    Fill<SystemUnlockConfig>({wardrobe});
    GoToManager::GotoChangeDressing();
    GoToManager::GotoGuild(GuildCenterPage::GuildTaskPage);
    EXPECT_EQ(Destination, "");
    // A locked guild must not start the download of its content either.
    EXPECT_FALSE(Updates.IsHaveAssetDownloading());
    Profile<RestaurantProfile>()->LevelId = wardrobe.Level;
    GoToManager::GotoChangeDressing();
    EXPECT_EQ(Destination, "DressUp");
}

}  // namespace
}  // namespace Game
