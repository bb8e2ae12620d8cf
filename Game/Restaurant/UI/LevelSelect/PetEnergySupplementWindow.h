// Feeds a pet with one of the three foods.
#pragma once

#include <array>
#include <memory>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class PetHomeFeedPropItem;
class PetInfoController;

struct PetEnergySupplementWindowData {
    int PetId = 0;
};

class PetEnergySupplementWindow : public Window<PetEnergySupplementWindowData>, public IClosableWindow {
public:
    Task<> Initialize(PetEnergySupplementWindowData data) override;
    // Shares OnClose with the path after feeding, so both drop the purchase message before
    // closing.
    void CloseWindow() override { OnClose(); }
    WINDOW(PetEnergySupplementWindow)

private:
    void OnItemButtonClick(const PetHomeFeedPropItem& food);
    void UpdateProp();
    void OnClose();
    // The size sets how many children Initialize looks up: BtnProp1 to BtnProp3. Changing it needs
    // matching children in the layout.
    std::array<Handle<PetHomeFeedPropItem>, 3> _feedPropItems;
    std::shared_ptr<PetInfoController> _petInfoController;
    int _petId = 0;
};

}  // namespace Game
