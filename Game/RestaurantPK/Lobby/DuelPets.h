#pragma once

#include "Game/Restaurant/UI/LevelSelect/PetSelectComponent.h"

namespace Game {

class ResPKPetSelectPanel : public PetSelectComponent {
public:
    void CheckReplenishEnergyGuide() override {}
    bool CheckSelectPet() override;
    void TakeWhoIsReady();  // asks nothing: a pet that is hungry or not there yet stays at home

protected:
    int ItemWidth() const override { return 350; }
    float EffectScaleCoefficient() const override { return 0.7f; }
    int GetDefaultSelectedPetId() const override;
};

}  // namespace Game
