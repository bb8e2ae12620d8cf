#include "Game/Activity/ActivityTagComponent.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

UI_CLASS(ActivityTagComponent);

Task<> ActivityTagComponent::Initialize() {
    NotBuilt("ActivityTagComponent::Initialize");
    InitPos = Position();
    SetVisible(false);
    return {};
}

}  // namespace Game
