// The cities, restaurants and levels that code asks for. A restaurant is counted through all cities; its number is
// called region.
#pragma once

namespace Game {

namespace Cities {
inline constexpr int First = 34001, Second = 34002;
}

namespace Restaurants {
constexpr int Numbered(int region) {
    return 35000 + region;
}
inline constexpr int First = Numbered(1), Second = Numbered(2);
}  // namespace Restaurants

namespace Levels {
constexpr int Numbered(int region, int number) {
    return 21000000 + region * 1000 + number;
}
inline constexpr int First = Numbered(1, 1);
}  // namespace Levels

// What the first restaurant's kitchen begins with.
namespace FirstKitchen {
inline constexpr int Griddle = 22000101, BurgerBoard = 22000102;  // devices
inline constexpr int Bun = 23000101, Coffee = 23000106;           // ingredients
}  // namespace FirstKitchen

}  // namespace Game
