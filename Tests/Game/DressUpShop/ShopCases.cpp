// The pages of Ann's shop whose cells differ from those of the first one.
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Tests/Game/WindowCase.h"

namespace Game {

REGISTER(WindowCase{"DressUpShopWindow", DressUpShopWindowData{}});
REGISTER(WindowCase{"DressUpShopWindow", DressUpShopWindowData{.DefaultDisplayGroup = "Outfit"}, Place::Town, nullptr,
                    "Outfits"});
REGISTER(WindowCase{"DressUpShopWindow", DressUpShopWindowData{.DefaultDisplayGroup = "Hair"}, Place::Town, nullptr,
                    "Hair"});

}  // namespace Game
