// The heroine on an outfit's card: in all of it, before the light of its rarity. A single piece she tries on over what
// she wears.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Engine {
class UIGraph;
}

namespace Game {

struct ClothingEntry;

namespace OutfitFigure {

// A figure of its own, with its feet at the graph's origin, once she is dressed. False when she can't come.
Task<bool> Show(Handle<UIGraph> place, const ClothingEntry& outfit);
Task<> ShowLight(Handle<UIGraph> place, const ClothingEntry& outfit);

}  // namespace OutfitFigure
}  // namespace Game
