// Where the view rests after a win, the town's buttons leave the restaurant's sign to the player.
#include <gtest/gtest.h>

#include <deque>

#include "Engine/Canvas/CanvasRect.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Game/MainTown/TownController.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/MainHud/TestEvent.h"
#include "Tests/Game/MainHud/TownWithDisplay.h"
#include "Tests/Game/WorldMap/FetchTown.h"

namespace Game {
namespace {

class HouseSigns : public testing::Test, protected TownWithDisplay {
protected:
    // The player comes home from the last of these restaurants.
    void ComeHome(const CityEntry& city, int last) {
        // The old windows go first, or the wait for MainMapWindow below could end at once with the
        // one from the round before.
        Windows().DestroyAllWindows();
        Profile<CityProfile>()->OpenCity(city.Id);
        // Coming home from restaurant 3 means one star in all levels of the regions below 3 and in
        // those of region 3 with RegionLvl under 5. Levels with Flag -1 are left out.
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (level.Flag != -1 && (level.Region < last || (level.Region == last && level.RegionLvl < 5)))
                Profile<RestaurantProfile>()->UpdatePassedLevel(level.Id, 1, 100, 0);
        for (int house : {Systems::ClothingShop, Systems::Pets}) Profile<BuildingProfile>()->DebugUnlock(house);
        for (int region : city.Restaurant)
            if (region <= last) Profile<BuildingProfile>()->DebugUnlock(Restaurants::Numbered(region));
        Profile<RestaurantProfile>()->SetCurCityId(city.Id);
        Scene::Load("MainTown", false);
        // Display is set by the loop's own condition, which ends the wait with the first frame
        // that has the window, or after 600 frames without it.
        for (int i = 0; i < 600 && !(Display = Windows().FindUIView<MainMapWindow>()); ++i) Frame::Step(Step);
        ASSERT_TRUE(Display);
        Pass(0.6);
        // Buttons are made visible whether or not the player has unlocked them, so the signs are
        // checked against the fullest display.
        for (const char* group : {"CompLeft", "CompLeft/LeftBottomListBtn", "CompTopRight/ListBtn", "CompBottomRight"})
            for (const auto& button : Part(group)->ChildrenOf<UIButton>()) button->SetVisible(true);
    }
    // What lies over that place of the town.
    static std::string Over(const Handle<UIComponent>& part, Rect place) {
        // Goes down through the visible parts and returns the name of the first button found over
        // the place. An empty string means that the place is free.
        for (const Handle<UIObject>& child : part->Children()) {
            auto component = child.As<UIComponent>();
            if (!component || !child->IsVisible() || child->Name() == "CompLeftListButton") continue;
            if (child.As<UIButton>()) {
                // An overlap of up to 8 units in width or height is forgiven: 8 by 50 passes, 9 by
                // 9 is reported.
                Rect box = child->ToRoot(Rect{0, 0, child->Width(), child->Height()}).Intersect(place);
                if (box.Width > 8 && box.Height > 8) return child->Name();
            } else if (std::string found = Over(component, place); !found.empty()) {
                return found;
            }
        }
        return {};
    }
    // Heights run the other way in the scene than on the root, so box.Bottom() gives the upper
    // edge here and box.Y the lower one. Swapped, the height would come out negative.
    Rect OnRoot(const Handle<TownBuilding>& house, const char* sign) {
        const Rect box = house->GetObject().Find(sign)->Get<CanvasRect>()->WorldBox();
        const Vec2 from = Root.FromScene({box.X, box.Bottom()}), to = Root.FromScene({box.Right(), box.Y});
        return {from.X, from.Y, to.X - from.X, to.Y - from.Y};
    }
};

TEST_F(HouseSigns, LieUnderNoButton) {
    Phone.NetworkNow = NetworkKind::Local;
    AssetPackage::Default().Start(HotUpdaterConfigHelper::PackageSettings()).Detach();
    Pass(0.2);
    // A deque leaves its elements where they are when it grows at the end. TestEvent::Running()
    // holds their addresses, which a growing vector would make stale.
    std::deque<TestEvent> events;
    for (const char* name : {"a", "b", "c", "d"}) events.emplace_back(name, MenuType::Right);
    for (const char* name : {"e", "f", "g", "h"}) events.emplace_back(name, MenuType::Down);
    for (const CityEntry& city : Config<CityConfig>().AllEntries()) {
        FetchTown(city.Id);
        for (int region : city.Restaurant) {
            // The same height at 4:3, 16:9 and 20:9, as the buttons' distance from the signs
            // depends on the width.
            for (Vec2 screen : {Vec2{1440, 1080}, {1920, 1080}, {2400, 1080}}) {
                ShowOn(screen);
                ComeHome(city, region);
                Handle<TownController> town = SceneObject::FindComponent<MainTownSceneController>()->Town();
                const std::string where = "home from " + std::to_string(region) + " on " +
                                          std::to_string(static_cast<int>(screen.X)) + " x 1080";
                for (const char* sign : {"Panel/Play", "Panel/Upgrade"})
                    EXPECT_EQ(
                        Over(Display->Content(), OnRoot(town->QueryBuildingById(Restaurants::Numbered(region)), sign)),
                        "")
                        << sign << ", " << where;
                // After the last restaurant there may be no next one, and the handle is then
                // empty.
                if (Handle<TownBuilding> next = town->GetNextUnlockRestaurantBuilding()) {
                    const Vec2 middle = OnRoot(next, "Panel/Bubble").Center();
                    // Only the middle of the bubble has to be free: around 500, 300 that is the
                    // square from 480, 280 to 520, 320.
                    EXPECT_EQ(Over(Display->Content(), {middle.X - 20, middle.Y - 20, 40, 40}), "")
                        << "what the next one waits for, " << where;
                }
            }
        }
    }
}

}  // namespace
}  // namespace Game
