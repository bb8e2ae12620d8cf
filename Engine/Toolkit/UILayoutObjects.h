// The objects of a component: where they stand, what they are and what is in them.
#pragma once

#include "Engine/Toolkit/UIBlock.h"
#include "Engine/Toolkit/UILayoutSource.h"

namespace Engine {

// With its pages and transitions. `depth` counts the components around it.
void WriteComponent(UIBlock& block, const UILayoutNode& component, Vec2 size, int depth = 0);

}  // namespace Engine
