// A speech bubble with a line of text that goes by itself.
#pragma once

#include <string>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class PropToolTipComponent : public UIComponent {
public:
    void ShowTips(std::string text, Handle<UIObject> target, Vec2 extraOffset = {});  // beside what was tapped
    void ShowTips(std::string text);                                                  // where it stands
    void HideTips();
};

}  // namespace Game
