// Duels for the tests that look at every window.
#include "Tests/Game/RestaurantPK/Match/FinishedDuel.h"
#include "Tests/Game/WindowCase.h"

namespace Game {
namespace {

std::shared_ptr<void> Won() {
    FinishDuel({.Score = 2380, .Combo = 420, .Tips = 310, .PetAssist = 95, .Skill = 60},
               {.Score = 1990, .Combo = 260, .Tips = 280, .PetAssist = 110, .Skill = -40});
    return nullptr;
}
std::shared_ptr<void> Lost() {
    FinishDuel({.Score = 12}, {.Score = 12345, .Combo = 1234, .Tips = 2345, .PetAssist = 345, .Skill = 456});
    return nullptr;
}

REGISTER(WindowCase{"RestaurantPKCookWindow", {}, Place::Town, Won});
REGISTER(WindowCase{"RestaurantPKResultWindow", {}, Place::Town, Won, "Won"});
REGISTER(WindowCase{"RestaurantPKResultWindow", {}, Place::Town, Lost, "Lost"});

}  // namespace
}  // namespace Game
