/*
 * Looks up size and background of a box shape in one table and computes from the square shapes
 * where a cell of a page lies. An undefined shape or page gives zeros or an empty text.
 */
#include "Game/Activity/ChristmasCalendar/CalendarGrid.h"

#include <algorithm>
#include <iterator>

namespace Game {

namespace {

struct Shape {
    BoxType Type = BoxType::Undefined;
    Vec2 Size;
    const char* Background = nullptr;
};
// The long shapes cover two squares and the gap of 4 between them: 2 * 157 + 4 = 318, 2 * 179 + 4
// = 362, 2 * 215 + 4 = 434. A changed square or Gap needs these changed too.
constexpr Shape Shapes[] = {{BoxType::LeftSquare, {178, 157}, "left_square"},
                            {BoxType::LeftVertical, {178, 318}, "left_vertical"},
                            {BoxType::RightSquare, {215, 179}, "right_square"},
                            {BoxType::RightHorizontal, {434, 179}, "right_horizontal"},
                            {BoxType::RightVertical, {215, 362}, "right_vertical"}};

Shape ShapeOf(BoxType type) {
    const auto* shape = std::ranges::find(Shapes, type, &Shape::Type);
    return shape == std::end(Shapes) ? Shape() : *shape;
}

}  // namespace

Vec2 CalendarBox::GetSizeOfBoxType(BoxType type) {
    return ShapeOf(type).Size;
}

std::string CalendarBox::GetBgUrl(BoxType type) {
    const char* background = ShapeOf(type).Background;
    return background ? std::string("ui://ChristmasCalendarPackage/bg_") + background : "";
}

Vec2 CalenderContainerBase::GetPositionForIndex(ContainerType page, int row, int column) {
    constexpr float Gap = 4;
    if (page == ContainerType::Undefined) return {};
    const Vec2 cell =
        CalendarBox::GetSizeOfBoxType(page == ContainerType::Left ? BoxType::LeftSquare : BoxType::RightSquare);
    // On the left page, row 1 and column 2 give x = (178 + 4) * 2 = 364 and y = (157 + 4) * 1 =
    // 161.
    return {(cell.X + Gap) * static_cast<float>(column), (cell.Y + Gap) * static_cast<float>(row)};
}

}  // namespace Game
