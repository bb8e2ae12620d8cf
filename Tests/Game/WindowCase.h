// How tests open a window that needs a record, or another place than the town. All others it finds by itself.
//
//     REGISTER(WindowCase{"SoupWindow", SoupWindowData{3}});
//
// A window that looks quite different with other records may have several cases, each with a Page of its own.
#pragma once

#include <memory>
#include <ostream>
#include <string>

#include "Engine/Core/Value.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

enum class Place { Town, Level, WorldMap, Wardrobe, Home, Challenge, HolidayMap };
struct WindowCase {
    std::string Name;
    Value Record;
    Place Where = Place::Town;
    std::shared_ptr<void> (*World)() = nullptr;  // what else must be there, until the test ends
    std::string Page;
};
inline void PrintTo(const WindowCase& one, std::ostream* out) {
    *out << one.Name << one.Page;
}

}  // namespace Game
