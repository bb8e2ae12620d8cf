/*
 * Draws one pet of the list and reports clicks on it by pet id. SetData keeps the controller and
 * the pet's row and then draws; RefreshUI and RefreshCarryState reuse both, so they need SetData
 * first.
 */
#include "Game/PetHome/PetHomePetItem.h"

#include "Engine/Toolkit/UILoader.h"
#include "Game/PetHome/PetFragmentBar.h"
#include "Game/PetHome/PetInfoController.h"

namespace Game {

UI_CLASS(PetHomePetItem);

void PetHomePetItem::Constructed() {
    UIButton::Constructed();
    OnClick.Add(this, [this] {
        if (_onClickAction) _onClickAction(PetId());
    });
}
int PetHomePetItem::PetId() const {
    // 0 stands for a cell that has no pet yet.
    return _petEntry ? _petEntry->Id : 0;
}

void PetHomePetItem::SetData(std::shared_ptr<PetInfoController> infoController, const PetEntry& entry) {
    _infoController = std::move(infoController);
    // Only the address is kept, so the row must outlive the cell.
    _petEntry = &entry;
    RefreshUI();
}
void PetHomePetItem::RefreshUI() {
    const bool isUnlocked = _infoController->QueryIsUnLockById(PetId());
    auto icon = Need<UILoader>("LoaderPetIcon");
    ShowPetPicture(PetId(), icon).Detach();
    // A locked pet keeps its picture but is darkened.
    icon->SetTint(isUnlocked ? White : Color{0.35f, 0.3f, 0.3f, 1});
    Need("LoaderPetLockIcon")->SetVisible(!isUnlocked);
    Need<PetFragmentBar>("CompPetItemProBar")->SetData(_infoController->QueryPetItemById(PetId()), isUnlocked);
    RefreshCarryState();
}
void PetHomePetItem::RefreshCarryState() {
    Need("ImageSelectedState")->SetVisible(_infoController->CarriedPetId() == PetId());
}
void PetHomePetItem::PlayFragmentIncreaseAnimation() {
    Need<PetFragmentBar>("CompPetItemProBar")->PlayFragmentIncreaseAnimation().Detach();
}

}  // namespace Game
