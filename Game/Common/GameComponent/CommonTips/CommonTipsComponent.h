// The floating tip: a line in the middle of the screen that floats away after a while. UIWindowHelper::ShowTips
// shows one.
#pragma once

#include <string>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CommonTipsComponent : public UIComponent {
public:
    void Init(std::string tips, float delaySeconds);  // shows it at once; it begins to float after the delay

protected:
    void Constructed() override;
};

}  // namespace Game
