// The attributes of a layout's lines, as the package keeps them.
#pragma once

#include "Engine/Toolkit/UIBlock.h"
#include "Engine/Toolkit/UILayoutSource.h"

namespace Engine {

// All that the line of an object says about it, except its place.
void WriteAttributes(UIBlock& block, const UILayoutNode& node);

// The parts of it for lines that change an object which is described elsewhere.
void WriteCommonAttributes(UIBlock& block, const UILayoutNode& node);
void WritePictureAttributes(UIBlock& block, const UILayoutNode& node);

}  // namespace Engine
