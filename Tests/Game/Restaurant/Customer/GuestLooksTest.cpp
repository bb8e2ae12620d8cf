// Crowds as players see them: the game's own restaurants with their own guests. To look at the people of each town:
//
//     SAVE_PICTURES=/tmp TestGame --gtest_filter=GuestLooks.Sheets
#include <set>

#include "Engine/Animation/SkeletonPlayer.h"
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Graphics/DrawList.h"
#include "Game/Restaurant/Customer/GuestLooks.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelController.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

// A level that never ends, in which somebody comes in every moment and goes at once.
class Crowd : public RunningGame {
public:
    struct Guest {
        std::string Look, Person;  // all of it; skin and hair, whatever is worn
        bool IsKnown;              // the two brothers look like brothers
    };

    // Plays a level and returns guests in order of arrival. The list is shorter than asked, or
    // empty, if the level does not start or too few guests come, so callers have to check its
    // size.
    std::vector<Guest> Watch(int level, size_t count) {
        // Ids above 21900000 are played as activities: 21901001 is one, while 21017010 is a normal
        // level.
        Enter(level, level > 21900000 ? LevelType::Activity : LevelType::Normal);
        // Some levels are announced first.
        for (int i = 0; i < 20 && Level() && !Level()->IsRunning(); ++i) Tap(Phone.ScreenSize / 2), Pass(0.5);
        Handle<CustomerManager> room = Level() ? Level()->CustomerManager : nullptr;
        if (!room) return {};
        LevelInfo& info = *Level()->LevelInfo();
        // About a million guests, no delay between them and a huge extra time limit keep the level
        // from ending before enough have been seen.
        info.CustomerNum = 1 << 20;
        info.LevelController->Spawn = 0;
        Level()->LevelStatistics->ExtraLimitTimer = 1e6f;

        std::vector<Guest> guests;
        // Customer objects are used again for later guests, so the pointer alone does not tell one
        // guest from another; the visit number does.
        std::map<std::pair<const CustomerEntity*, int>, std::string> visits;
        for (int frames = 0; guests.size() < count && frames < 20000; ++frames) {
            Frame::Step(1);
            for (const auto& each : room->ActivatedCustomers()) {
                Guest guest = Describe(*each);
                // emplace leaves an existing entry alone, so a guest seen in several frames is
                // compared with the look it came with and is added to the list once.
                auto [visit, isNew] = visits.emplace(std::pair(each.Get(), each->Visit()), guest.Look);
                EXPECT_EQ(visit->second, guest.Look) << "somebody has become another";
                if (isNew) guests.push_back(std::move(guest));
            }
            // Sends everybody off after they have been noted, which frees the seats for the next
            // arrivals.
            room->WalkOffAllCustomer();
        }
        return guests;
    }

private:
    // The look is the skeleton's whole text, and the person is picked out of its character line. A
    // missing trait counts as empty text.
    static Guest Describe(const CustomerEntity& guest) {
        const std::string& text = guest.SkeletonAni->SkeletonAnimation()->Data->Text;
        TextTree tree = TextTree::Parse(text, "guest");
        const TextLine& character = *tree.Lines().at(0).Child("character");
        std::string person;
        for (const char* trait : {"skin", "hairColor", "hair"}) person += character[trait].AsText("") + " ";
        return {text, person, character["keeps"].AsText("") == "all"};
    }
};

TEST(Guests, WaveOnArrivalAndLeapForJoyWhenTheyHardlyHadToWait) {
    RunningGame game;
    game.Enter(21001010);
    ASSERT_TRUE(game.Level());
    Handle<CustomerManager> room = game.Level()->CustomerManager;
    // Waits a limited number of steps for the first guest who has sat down, as the greeting starts
    // there.
    for (int i = 0; i < 900 && !room->HaveWaitingCustomer(); ++i) game.Pass(RunningGame::Step);
    Handle<CustomerEntity> guest = room->GetWaitingCustomer();
    ASSERT_TRUE(guest);
    EXPECT_EQ(guest->SkeletonAni->PlayingAnimation(), "wave");
    game.Pass(3);
    EXPECT_EQ(guest->SkeletonAni->PlayingAnimation(), "Standby");
    // Three seconds cost little patience, so finishing the orders now has to end in a leap and not
    // in a lesser reaction.
    for (const OrderRef& order : guest->GetAllCanCompleteOrders()) guest->ForceCompleteOrder(order);
    EXPECT_EQ(guest->SkeletonAni->PlayingAnimation(), "jump");
}

TEST(GuestLooks, MistakesAreToldWithTheirLine) {
    const std::vector<std::string> mistakes = GuestLooks::Mistakes(R"(
part hat wears=crown
    drawing hat on=head
        ellipse at=0,200 size=90 $hut*

people 34001
    head hat helmet
    nose long)",
                                                                   "Crowd.people");
    std::string all;
    for (const std::string& mistake : mistakes) all += mistake + "\n";
    for (const char* told : {"Crowd.people:4: a character has no colour $hut", "nobody can wear \"crown\"",
                             "Crowd.people:7: there is no part \"helmet\"", "Crowd.people:8: people have no nose"})
        EXPECT_NE(all.find(told), std::string::npos) << told << " is missing in:\n" << all;
}

TEST(GuestLooks, Sheets) {
    if (!std::getenv("SAVE_PICTURES")) GTEST_SKIP() << "only for people who look";
    // Sixty guests for each town, on a sheet of 12 * 160 = 1920 by 5 * 215 = 1075 pixels.
    constexpr int Columns = 12, Rows = 5;
    constexpr float Units = 52, Width = 160, Height = 215;  // pixels
    RunningGame game;
    const std::string guests = "Assets/Game/Restaurants/Customer/";
    auto people = AssetPackage::Default().LoadNow<BytesAsset>(GuestLooks::Address);
    auto drawn = AssetPackage::Default().LoadNow<SkeletonData>(guests + "Student.skeleton");
    ASSERT_TRUE(people && drawn);
    for (int town = 34001; town <= 34005; ++town) {
        OffscreenDevice device(Columns * static_cast<int>(Width), Rows * static_cast<int>(Height));
        GuestLooks looks(people->Bytes, GuestLooks::Address, town);
        std::vector<SkeletonPlayer> players;
        DrawList list;
        for (int i = 0; i < Columns * Rows; ++i) {
            // The reference is good until the next emplace_back, which may move the players, so it
            // is used within this turn alone.
            SkeletonPlayer& guest = players.emplace_back(looks.Next(28001, *drawn));
            guest.Play("Standby", true);
            guest.Advance(0.1f);
            // Guest 13 falls in column 1 of row 1: its middle is at 160 * 1.5 = 240, and its cell
            // starts at 215.
            const Vec2 place{Width * (static_cast<float>(i % Columns) + 0.5f),
                             Height * static_cast<float>(i / Columns)};
            guest.Draw(list, Affine{Units, 0, 0, Units, place.X, place.Y + 12}, White);
        }
        const Vec2 size = Renderer::WindowSize();
        // The view is centred on the window's middle and has its size, so positions in the list
        // are pixels.
        Renderer::Draw(list, {size * 0.5f, size});
        OffscreenDevice::Save(Renderer::ReadWindow(), "Guests_" + std::to_string(town));
    }
}

class GuestsOf : public testing::TestWithParam<int> {};

TEST_P(GuestsOf, ALevelNeverLookAlikeWithinFive) {
    std::vector<Crowd::Guest> guests = Crowd().Watch(GetParam(), 1000);
    ASSERT_GE(guests.size(), 1000u);
    std::set<std::string> looks;
    for (size_t i = 0; i < guests.size(); ++i) {
        looks.insert(guests[i].Look);
        // Goes back over as many guests as GuestLooks remembers. Taking the smaller of i and
        // Memory keeps the unsigned subtraction from wrapping for the first few.
        for (size_t k = i - std::min<size_t>(i, GuestLooks::Memory); k < i; ++k) {
            EXPECT_NE(guests[i].Look, guests[k].Look) << "guests " << k << " and " << i;
            // Two known guests may share skin and hair, but their whole looks were compared just
            // before and still have to differ.
            if (guests[i].IsKnown && guests[k].IsKnown) continue;
            EXPECT_NE(guests[i].Person, guests[k].Person) << "guests " << k << " and " << i;
        }
    }
    // Neighbours could differ even if a handful of looks took turns, so more than 750 different
    // ones are asked for as well.
    EXPECT_GT(looks.size(), 750u);
}

// Couriers and hungry men in crowds, two feasts, and each restaurant.
std::vector<int> Levels() {
    std::vector<int> levels{21001011, 21002009, 21901001, 562908001};
    // Adds one level for each restaurant, from 21001010 to 21017010.
    for (int restaurant = 1; restaurant <= 17; ++restaurant) levels.push_back(21000010 + restaurant * 1000);
    return levels;
}
// The level id becomes the end of the test's name, so a single level can be picked with a filter.
INSTANTIATE_TEST_SUITE_P(Level, GuestsOf, testing::ValuesIn(Levels()), testing::PrintToStringParamName());

}  // namespace
}  // namespace Game
