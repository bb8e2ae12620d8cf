// Transitions of layouts: ready ones by one word, others as values at moments.
#pragma once

#include <string>

#include "Engine/Data/TextTree.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIBlock.h"
#include "Engine/Toolkit/UILayoutSource.h"

namespace Engine {

Ease ReadEase(const TextItem& item);  // a full name such as BackOut, or: linear, in, out, inout, back, bounce, elastic

// The ready ones are pop, fade, slideup, slidedown, slideleft, slideright, drop, grow, pulse, spin, swing, shake, blink
// and float. One whose name begins with "Hide" or "Close" goes the other way.
void WriteTransitions(UIBlock& block, const UILayoutNode& component);

// The ready transition by which a component comes, or nothing.
std::string WayToShow(const UILayoutNode& component);

}  // namespace Engine
