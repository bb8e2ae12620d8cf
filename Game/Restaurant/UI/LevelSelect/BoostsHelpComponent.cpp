#include "Game/Restaurant/UI/LevelSelect/BoostsHelpComponent.h"

#include "Engine/Toolkit/UIPackage.h"

namespace Game {

UI_CLASS(BoostsHelpComponent);

Task<> BoostsHelpComponent::Initialize() {
    return {};
}

}  // namespace Game
