// Transitions of layouts: ready ones by one word, others as values at moments.
#pragma once

#include <functional>
#include <string>

#include "Engine/Data/TextTree.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIBlock.h"
#include "Engine/Toolkit/UILayoutSource.h"

namespace Engine {

Ease ReadEase(const TextItem& item);  // a full name such as BackOut, or: linear, in, out, inout, back, bounce, elastic
void WriteTransition(UIBlock& component, const UILayoutNode& node,
                     const std::function<bool(const std::string&)>& hasChild);
// pop, fade, slideup, slidedown, slideleft, slideright, drop, grow, pulse, spin, swing, shake, blink, float. One whose
// name begins with "Hide" or "Close" goes the other way.
void WriteReadyTransition(UIBlock& component, const TextLine& line, const std::string& name, const std::string& ready,
                          const std::vector<std::string>& targets = {}, float seconds = 0);

}  // namespace Engine
