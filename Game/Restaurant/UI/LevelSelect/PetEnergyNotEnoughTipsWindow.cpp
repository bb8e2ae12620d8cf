/*
 * Shows the hungry pet in a dejected pose and lets the player choose between feeding it and
 * starting the level with pet id 0. Feeding happens in a second window; its message that food was
 * used closes this one too. Initialize registers for that message and CloseWindow deregisters, so
 * closing has to go through CloseWindow.
 */
#include "Game/Restaurant/UI/LevelSelect/PetEnergyNotEnoughTipsWindow.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetMessages.h"
#include "Game/Restaurant/UI/LevelSelect/PetEnergySupplementWindow.h"

namespace Game {

UI_CLASS(PetEnergyNotEnoughTipsWindow);

// Large pets are shown a little smaller.
static float ScaleOf(int petId) {
    const PetEntry* pet = Config<PetConfig>().QueryById(petId);
    // Each size step above 1 adds 5% to the divisor: size 1 gives 100, size 3 gives 100 / 1.1,
    // about 91. A pet without an entry gets 100.
    return 100 / (static_cast<float>(pet ? pet->Size - 1 : 0) * 0.05f + 1);
}

Task<> PetEnergyNotEnoughTipsWindow::Initialize(PetEnergyNotEnoughTipsWindowData data) {
    _data = data;
    Messages().RegisterMessage(MessageKey::PetEnergySupplement_UseFeedProp, this,
                               &PetEnergyNotEnoughTipsWindow::CloseWindow);
    Handle<UIComponent> base = Content()->Need<UIComponent>("BaseNode");
    base->Need("BtnClose")->OnClick.Add(this, &PetEnergyNotEnoughTipsWindow::CloseWindow);
    base->Need("BtnFeedPet")->OnClick.Add(this, &PetEnergyNotEnoughTipsWindow::OnFeedPetButtonClick);
    base->Need("BtnEnterLevel")->OnClick.Add(this, &PetEnergyNotEnoughTipsWindow::OnEnterLevelButtonClick);
    co_await BuildPet();
}

Task<> PetEnergyNotEnoughTipsWindow::BuildPet() {
    auto place = Content()->Need<UIGraph>("BaseNode/GraphPet");
    _pet = co_await PetDressUpController::Create(_data.PetId, place, ScaleOf(_data.PetId));
    if (_pet) _pet->PlayDepressedAnimation(true);
}

void PetEnergyNotEnoughTipsWindow::OnShown() {
    UIWindowView::OnShown();
    Content()->Need<UIComponent>("BaseNode/CompHungerTips/CompBase")->Transition("Jump").Play({}, -1);
}

void PetEnergyNotEnoughTipsWindow::CloseWindow() {
    Messages().RemoveMessage(MessageKey::PetEnergySupplement_UseFeedProp, this,
                             &PetEnergyNotEnoughTipsWindow::CloseWindow);
    Close();
}

void PetEnergyNotEnoughTipsWindow::OnFeedPetButtonClick() {
    if (IsClosing()) return;
    // This window stays open meanwhile: if the player backs out of feeding, the choice is still
    // there.
    System().Open<PetEnergySupplementWindow>(PetEnergySupplementWindowData{_data.PetId}).Detach();
}

void PetEnergyNotEnoughTipsWindow::OnEnterLevelButtonClick() {
    if (IsClosing()) return;
    CloseWindow();
    // Emptying the stored callback while taking it lets it run at most once; without one, the
    // window just closes.
    if (auto enterLevel = std::exchange(_data.EnterLevel, {})) enterLevel(0);
}

}  // namespace Game
