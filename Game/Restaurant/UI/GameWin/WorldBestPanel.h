// Celebrates a record that nobody had reached before.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class WorldBestPanel : public UIComponent {};

}  // namespace Game
