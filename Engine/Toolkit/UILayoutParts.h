// What stands behind the lines of a layout: the component that a word such as "button" means, what is in it, and how
// large it likes to be.
#pragma once

#include <optional>
#include <string_view>

#include "Engine/Toolkit/UILayoutPlacer.h"
#include "Engine/Toolkit/UILayoutSource.h"

namespace Engine {

struct UILayoutPart {
    UILayoutSource::Found From;
    UILayoutNode Whole;
};
// The component behind a kind that is none of the plain ones: "button" with style=green is the part "button.green".
std::optional<UILayoutPart> PartOf(const UILayoutNode& node);

// Also deeper ones, and those of the parts: "Panel/title".
std::optional<UILayoutNode> ChildAt(const UILayoutNode& node, std::string_view path);

Vec2 SizeOfComponent(const UILayoutNode& component);
UILayoutShape ShapeOf(const UILayoutNode& node);

}  // namespace Engine
