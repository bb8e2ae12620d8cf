// Who finds a fault can be asked for the seed and the touches: the play comes out the same.
#include <gtest/gtest.h>

#include <sstream>

#include "Engine/Assets/AssetPackage.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

// A minute of a level with everything that chance decides: guests, orders, special ones, thieves.
std::string Course(uint64_t seed) {
    ScriptedPlayer player;
    // What a frame loads must not depend on how fast the computer is just now.
    AssetPackage::Default().SetFrameBudget(std::numeric_limits<double>::infinity());
    Random::Shared().Seed(seed);
    player.Enter(21002007);
    std::ostringstream told;
    for (int second = 0; second < 60; ++second) {
        player.PlayOn(0.99);  // ends between two frames, so that no rounding decides which is the last
        const LevelStatistics& level = *Level()->LevelStatistics;
        told << second << " s: " << level.CurDishCount << " dishes, " << level.CurGolds << " coins";
        for (const auto& guest : Level()->CustomerManager->ActivatedCustomers()) {
            told << "; " << guest->Id << " at " << guest->SeatIndex() << " with " << guest->Mood << " wants";
            for (const OrderRef& order : guest->Menu->Orders) told << ' ' << order->Id;
        }
        told << '\n';
    }
    return told.str();
}

TEST(Seed, TheSameTouchesGiveTheSamePlay) {
    std::string first = Course(5);
    EXPECT_EQ(Course(5), first);
    EXPECT_NE(Course(6), first);
}

}  // namespace
}  // namespace Game
