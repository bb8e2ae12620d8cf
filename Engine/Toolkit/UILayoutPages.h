// The pages of a component: its controllers, and what "when" and "tie" lines change with them.
#pragma once

#include "Engine/Toolkit/UIBlock.h"
#include "Engine/Toolkit/UILayoutSource.h"

namespace Engine {

void WritePages(UIBlock& block, const UILayoutNode& component);

}  // namespace Engine
