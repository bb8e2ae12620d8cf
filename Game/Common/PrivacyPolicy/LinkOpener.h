// Opens what the links of the text on the same object name.
#pragma once

#include "Engine/Stage/PointerTarget.h"
#include "Game/Engine.h"

namespace Game {

class LinkOpener : public Component {
public:
    void OnPointerClick(const Pointer& pointer);
    CLASS(LinkOpener, Component)

protected:
    void OnCreate() override;
};

}  // namespace Game
