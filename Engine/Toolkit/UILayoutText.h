// How the texts of a layout look: the styles by name, each on top of the one that it is like, and what the line says
// itself.
#pragma once

#include "Engine/Text/TextLayout.h"
#include "Engine/Toolkit/UIBlock.h"
#include "Engine/Toolkit/UILayoutSource.h"

namespace Engine {

TextStyle ReadTextStyle(const UILayoutNode& text);
void WriteTextStyle(UIBlock& block, const TextStyle& style);

// The title of a window, by its name. It has a style of its own.
bool IsTitle(const UILayoutNode& text);

}  // namespace Engine
