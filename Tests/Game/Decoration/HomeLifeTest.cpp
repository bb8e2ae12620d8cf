// How people live in a finished home: where they sit, and how they celebrate.
#include "Engine/Animation/Skeleton.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Decoration/ChangeDecorateWindow.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Decoration/HomeNpc.h"
#include "Game/Decoration/HomeNpcController.h"
#include "Game/Decoration/RoomController.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/Ads/ScriptedNetwork.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

// The parameter is the id of a city. The constructor brings that city to its end before a scene is
// loaded, and each test then opens the rooms or windows it needs.
class HomeLife : public GameWindows, public testing::TestWithParam<int> {
protected:
    HomeLife() {
        Profile<RestaurantProfile>()->SetCurCityId(GetParam());
        Profile<PlayerProfile>()->SetHomePetId(Pets::First);
        // The highest task id of the city, whatever the order of the rows. It stays 0 for a city
        // without tasks.
        int last = 0;
        for (const DecorationTaskEntry& task : Config<DecorationTaskConfig>().AllEntries())
            if (task.CityId == GetParam()) last = std::max(last, task.Id);
        Profile<DecorationTaskProfile>()->DebugFinishedTask(GetParam(), 0, last);
        // Gifts are taken for the rooms of all cities here, not just for the one under test.
        for (const StageRewardEntry& room : Config<DecorationTaskStageRewardConfig>().AllEntries())
            for (const Stage& gift : room.Stages)
                Profile<DecorationTaskProfile>()->GetGift(room.Id, gift.RewardBundleId);
    }
    // The room is selected before the scene loads, so that the home is built with it as the chosen
    // one. The three seconds let people and furniture settle before anything is measured.
    void Come(int room) {
        Profile<DecorationProfile>()->SetSelectRoom(room);
        Windows().DestroyAllWindows();
        Scene::Load("Home", false);
        Pass(3);
    }
    // Keeps the order of the config rows; callers take front() and back() as the first and last
    // room, so a city needs at least one row. It can be static because GetParam() is static as
    // well.
    static std::vector<int> Rooms() {
        std::vector<int> rooms;
        for (const StageRewardEntry& room : Config<DecorationTaskStageRewardConfig>().AllEntries())
            if (room.CityId == GetParam()) rooms.push_back(room.Id);
        return rooms;
    }
};
// Every TEST_P below runs once for each city, which makes 20 runs from four tests.
INSTANTIATE_TEST_SUITE_P(Of, HomeLife, testing::Values(34001, 34002, 34003, 34004, 34005));

TEST_P(HomeLife, HasSeatsFromWhichPeopleRiseAgain) {
    // The upper edge of the figure and not its size: with Y = -0.5 and Height = 5 this gives 4.5.
    // Sitting down lowers that edge.
    auto height = [](const Handle<HomeNpc>& person) {
        const Rect figure = person->GetObject().GetInChildren<Skeleton>()->LocalBounds();
        return figure.Y + figure.Height;
    };
    // Counted over all rooms together, so a single room may be without a seat as long as the city
    // has one.
    int seats = 0;
    for (int room : Rooms()) {
        Come(room);
        for (const auto& shown : SceneObject::FindComponents<RoomController>())
            if (shown->Id == room) CameraController::Instance()->MoveToPos(shown->RoomCenter()->Position());
        auto people = SceneObject::FindComponents<HomeNpc>();
        // The pet is a HomeNpc too, but it is not to be put on a chair.
        std::erase_if(people, [](const auto& person) { return person->Name() == "Pet"; });
        std::vector<std::pair<Handle<HomeNpc>, float>> sitting;  // and how tall they are
        for (const auto& spot : SceneObject::FindComponents<HomeSpot>()) {
            // The number of people already seated is also the index of the next free one. With two
            // people and three seats, the third seat is skipped.
            if (!spot->IsSeat() || sitting.size() == people.size()) continue;
            Handle<HomeNpc> person = people[sitting.size()];
            // Waving is done standing, so the height taken a moment later is the one to compare
            // with. The same clip is played again after sitting.
            person->Play("Wave");
            Pass(0.1);
            sitting.emplace_back(person, height(person));
            person->PlayTimelineClip(spot->Name());
            ++seats;
        }
        Pass(14);
        Photograph("Home_Seats" + std::to_string(room));
        for (const auto& [person, tall] : sitting) {
            // A seated figure must be at least 1 lower, and after rising it must come back to
            // within 0.3 of its first height.
            EXPECT_LT(height(person), tall - 1) << person->Name();
            person->Play("Wave");
            Pass(0.1);
            EXPECT_NEAR(height(person), tall, 0.3f) << person->Name();
        }
    }
    EXPECT_GT(seats, 0);
}

TEST_P(HomeLife, ANewLookCostsWhatItsRowSays) {
    // The provider gets its scripted network before the first window opens, so that no real
    // advertisement is involved when the ShowAds page is checked.
    AdsProvider::Instance().Initialize(std::make_shared<ScriptedNetwork>());
    for (const DecorationEntry& piece : Config<DecorationConfig>().AllEntries()) {
        if (piece.CityId != GetParam() || !piece.AllowPress) continue;
        auto window = Open<ChangeDecorateWindow>(ChangeDecorateWindowData{.Piece = piece.Id, .SkinIndex = 0});
        Pass(0.3);
        // Starts at 1 because the window is opened with skin 0 already chosen.
        for (int skin = 1; skin < piece.SkinCount(); ++skin) {
            window->Content()->Need<UIList>("BaseNode/Skins")->ItemAt(skin)->FireClick();
            auto cost = window->Content()->Need<UIComponent>("BaseNode/CostPanel");
            const int price = piece.Skins[static_cast<size_t>(skin)];
            // A free skin hides the panel, yet its text must still read 0. With a price of 10 the
            // panel is visible and reads 10.
            EXPECT_EQ(cost->IsVisible(), price > 0) << piece.Id;
            EXPECT_EQ(cost->Need("TextPrice")->Text(), std::to_string(price)) << piece.Id;
            EXPECT_EQ(cost->Page("ShowAds"), "no") << piece.Id;
        }
        window->CloseWindow();
        Pass(0.5);
    }
}

TEST_P(HomeLife, NobodyStandsInAnothersChair) {
    Come(Rooms().front());
    // Twenty looks, six seconds apart, follow the people through two minutes of changing places.
    for (int i = 0; i < 20; ++i) {
        Pass(6);
        std::vector<float> taken;
        for (const auto& spot : SceneObject::FindComponents<HomeSpot>())
            if (spot->Guest) taken.push_back(spot->GetObject().Position().X);
        std::ranges::sort(taken);
        EXPECT_GE(taken.size(), 3u) << "she, a friend and the pet";
        // After sorting, the closest pair is always a pair of neighbours, so comparing these is
        // enough. With fewer than two places the loop does nothing.
        for (size_t k = 1; k < taken.size(); ++k) EXPECT_GT(taken[k] - taken[k - 1], 1);
    }
}

TEST_P(HomeLife, EndsInAFeastWithAChairForEverybody) {
    Come(Rooms().back());
    Windows().DestroyAllWindows();
    auto people = SceneObject::FindComponents<HomeNpcController>().front();
    Vec3 middle;
    for (const auto& room : SceneObject::FindComponents<RoomController>())
        if (room->Id == Rooms().back()) middle = room->RoomCenter()->Position();
    CameraController::Instance()->MoveToPos(middle);
    auto feast = people->Celebrate(middle);
    Pass(2.8);
    // The feast is photographed on a wide screen of about 2.17:1 and on one of 4:3, as the visible
    // part of the room differs.
    for (auto [shape, screen] : {std::pair{"", Vec2{3326, 1536}}, std::pair{"_4x3", Vec2{2048, 1536}}}) {
        ShowOn(screen);
        Photograph("Home_Feast" + std::to_string(GetParam()) + shape);
    }
    std::vector<float> guests, chairs;
    for (const auto& person : SceneObject::FindComponents<HomeNpc>())
        if (person->NeedsChair()) guests.push_back(person->GetObject().Position().X);
    // The bracket limits this to names such as Chair(Clone), so a picture merely called Chair is
    // not counted.
    for (const auto& picture : SceneObject::FindComponents<SpriteRenderer>())
        if (picture->Name().starts_with("Chair(")) chairs.push_back(picture->GetObject().Position().X);
    EXPECT_GE(guests.size(), 5u);
    EXPECT_EQ(chairs.size(), guests.size() + 1) << "one stays free";
    // Only the horizontal position is compared: a guest at 3.0 is served by a chair at 3.05 but
    // not by one at 3.2.
    for (float guest : guests)
        EXPECT_TRUE(std::ranges::any_of(chairs, [guest](float chair) { return std::abs(chair - guest) < 0.1f; }));
    Pass(6);
    people->EndFeast();
    Pass(1);
    EXPECT_FALSE(people->GetObject().Find("Feast(Clone)"));
}

// Kept apart from HomeLife because it has no city parameter and must start with a room that is not
// finished.
class FinishedRoom : public GameWindows, public testing::Test {};

TEST_F(FinishedRoom, IsCheeredWithoutAButtonOverIt) {
    constexpr int Cosy = 19010051;  // the last task of the living room
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    // Stops one id before the last task, which is then added by hand and stays open.
    tasks->DebugFinishedTask(34001, 0, Cosy - 1);
    tasks->AddTask(*Config<DecorationTaskConfig>().QueryById(Cosy));
    Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::DecorateCoin, 9);
    Scene::Load("Home", false);
    Pass(3);
    // Looks the figure up on each call. Both the standing and the sitting form of celebration
    // count, whatever follows these beginnings in the animation's name.
    auto rejoices = [] {
        auto figure = SceneObject::FindActive("Root/Home/People/Rud")->GetInChildren<SkeletalAnimation>();
        return figure->PlayingAnimation().starts_with("Celebrate") ||
               figure->PlayingAnimation().starts_with("SitToast");
    };
    // The task takes three steps, and the task window returns before each. Nobody may celebrate
    // until the third is confirmed.
    for (int step = 0; step < 3; ++step) {
        Find("DecorationTaskWindow", "BaseNode/BtnClose");
        EXPECT_FALSE(rejoices());
        Tap(Find("DecorationTaskWindow", "BaseNode/TaskList")
                .As<UIList>()
                ->ItemAt(0)
                .As<UIComponent>()
                ->Need("Btn_Confirm"));
        TouchIn("ChangeDecorateWindow", "BaseNode/Btn_Ok");
    }
    // The celebration may take up to ten seconds to begin.
    for (int i = 0; i < 100 && !rejoices(); ++i) Pass(0.1);
    EXPECT_TRUE(rejoices());
    Pass(1);
    Photograph("Home_Cheer");
    // Once the close button can be found again the cheering must be over, so the two never
    // overlap.
    Find("DecorationTaskWindow", "BaseNode/BtnClose");
    EXPECT_FALSE(rejoices());
}

}  // namespace
}  // namespace Game
