// A thing in a pack. A tap tells what it is for.
#pragma once

#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

struct Reward;

class PackThing : public UIButton {
public:
    void Initialize(const Reward& reward);
};

}  // namespace Game
