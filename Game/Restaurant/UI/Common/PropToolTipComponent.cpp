#include "Game/Restaurant/UI/Common/PropToolTipComponent.h"

#include "Engine/Toolkit/UIPackage.h"

namespace Game {

UI_CLASS(PropToolTipComponent);

void PropToolTipComponent::ShowTips(std::string, Handle<UIObject>, Vec2) {}
void PropToolTipComponent::ShowTips(std::string) {}
void PropToolTipComponent::HideTips() {}

}  // namespace Game
