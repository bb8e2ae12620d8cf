// The shapes of the calendar's windows, and where the cells of its two pages lie, in units of their own: layouts may
// draw them larger.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Math.h"
#include "Game/Engine.h"

namespace Game {

ENUM(BoxType, Undefined, LeftSquare, LeftVertical, RightSquare, RightVertical, RightHorizontal)
ENUM(ContainerType, Undefined, Left, Right)

namespace CalendarBox {
Vec2 GetSizeOfBoxType(BoxType type);
std::string GetBgUrl(BoxType type);
}  // namespace CalendarBox

namespace CalenderContainerBase {
Vec2 GetPositionForIndex(ContainerType page, int row, int column);
}  // namespace CalenderContainerBase

}  // namespace Game
