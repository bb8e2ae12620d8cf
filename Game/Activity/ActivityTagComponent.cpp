#include "Game/Activity/ActivityTagComponent.h"

#include "Engine/Toolkit/UIPackage.h"

namespace Game {

UI_CLASS(ActivityTagComponent);

Task<> ActivityTagComponent::Initialize() {
    InitPos = Position();
    SetVisible(false);
    return {};
}

}  // namespace Game
