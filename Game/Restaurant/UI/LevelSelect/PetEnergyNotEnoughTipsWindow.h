// Offers to feed a pet that is too hungry for the level, or to go without it.
#pragma once

#include <functional>
#include <memory>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class PetDressUpController;

struct PetEnergyNotEnoughTipsWindowData {
    int PetId = 0;
    std::function<void(int petId)> EnterLevel;  // 0: without a pet
};

class PetEnergyNotEnoughTipsWindow : public Window<PetEnergyNotEnoughTipsWindowData>, public IClosableWindow {
public:
    Task<> Initialize(PetEnergyNotEnoughTipsWindowData data) override;
    void CloseWindow() override;
    WINDOW(PetEnergyNotEnoughTipsWindow)

protected:
    void OnShown() override;

private:
    Task<> BuildPet();
    void OnFeedPetButtonClick();
    void OnEnterLevelButtonClick();
    PetEnergyNotEnoughTipsWindowData _data;
    std::shared_ptr<PetDressUpController> _pet;
};

}  // namespace Game
