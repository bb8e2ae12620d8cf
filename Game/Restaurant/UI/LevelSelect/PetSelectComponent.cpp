#include "Game/Restaurant/UI/LevelSelect/PetSelectComponent.h"

#include "Engine/Toolkit/UIPackage.h"

namespace Game {

UI_CLASS(PetSelectComponent);

Task<> PetSelectComponent::Initialize() {
    InitPos = Position();
    return {};
}
void PetSelectComponent::SetShowingStatus(bool) {}
void PetSelectComponent::CheckReplenishEnergyGuide() {}
void PetSelectComponent::CheckPlayPetUnlockEffect() {}
void PetSelectComponent::UpdateProp() {}
void PetSelectComponent::OnTouchBegin() {}
bool PetSelectComponent::CheckSelectPet() {
    return true;
}
void PetSelectComponent::RemoveMessage() {}

}  // namespace Game
