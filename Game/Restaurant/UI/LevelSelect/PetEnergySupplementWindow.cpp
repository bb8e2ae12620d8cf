/*
 * Feeds one pet and announces it by message. A tap on a food goes to PetInfoController; if that
 * accepts it, the counts are redrawn, a message goes out on which PetEnergyNotEnoughTipsWindow
 * closes, and this window closes as well. A purchase made while it is open just refreshes the
 * counts, through a message registered in Initialize and removed in OnClose.
 */
#include "Game/Restaurant/UI/LevelSelect/PetEnergySupplementWindow.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/PetHome/PetHomeFeedPropItem.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetMessages.h"
#include "Game/PetHome/PetPurchaseMessages.h"

namespace Game {

UI_CLASS(PetEnergySupplementWindow);

Task<> PetEnergySupplementWindow::Initialize(PetEnergySupplementWindowData data) {
    _petId = data.PetId;
    _petInfoController = std::make_shared<PetInfoController>();
    Messages().RegisterMessage(MessageKey::PetPropPurchase_PurchaseProp, this, &PetEnergySupplementWindow::UpdateProp);

    Handle<UIComponent> base = Content()->Need<UIComponent>("BaseNode");
    CloseWith(base->Need<UIButton>("BtnClose"));
    for (size_t i = 0; i < _feedPropItems.size(); ++i)
        _feedPropItems[i] = base->Need<PetHomeFeedPropItem>("BtnProp" + std::to_string(i + 1));
    PetHomeFeedPropItem::SetFoods(_feedPropItems, _petInfoController->PetFeedProps,
                                  [this](PetHomeFeedPropItem& food) { OnItemButtonClick(food); });
    return {};
}

void PetEnergySupplementWindow::UpdateProp() {
    PetHomeFeedPropItem::UpdateCounts(_feedPropItems);
}

void PetEnergySupplementWindow::OnItemButtonClick(const PetHomeFeedPropItem& food) {
    // A refused food changes nothing here: no message goes out and the window stays open for
    // another try.
    if (IsClosing() || !_petInfoController->UseFeedProp(_petId, food.PropId)) return;
    UpdateProp();
    Messages().DispatchMessage(MessageKey::PetEnergySupplement_UseFeedProp);
    OnClose();
}

void PetEnergySupplementWindow::OnClose() {
    Messages().RemoveMessage(MessageKey::PetPropPurchase_PurchaseProp, this, &PetEnergySupplementWindow::UpdateProp);
    Close();
}

}  // namespace Game
