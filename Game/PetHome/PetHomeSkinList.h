// What the pet on show can wear. A tap tries it on, and what it wears can be bought.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
}

namespace Game {

class CommonCurrencyHudComponent;
class DressUpPetClothingListController;
class PetDressUpController;
class PetInfoController;
struct SkinEntry;

// One piece of clothing. It draws itself from three things: the entry, whether the pet is
// unlocked, and whether the piece is selected.
class PetHomeSkinItem : public UIButton {
public:
    using ClickAction = std::function<void(const SkinEntry& entry, bool isPutOn)>;
    void Init(const SkinEntry& entry, bool isPetUnlocked, Handle<CommonCurrencyHudComponent> purse,
              ClickAction onClick);
    // Redraws the whole cell, so Init must have run.
    void SetSelectedState(bool isSelected);
    int SkinId() const;

protected:
    void Constructed() override;

private:
    void RefreshUI();
    Task<> OnBuyButtonClick();

    const SkinEntry* _entry = nullptr;
    // Where the flying money goes after a purchase.
    Handle<CommonCurrencyHudComponent> _purse;
    ClickAction _onClickAction;
    // _isSelected means worn at present, as told by the list, and is not flipped by the cell's own
    // click.
    bool _isSelected = false, _petIsUnlock = false;
};

// Owns the controller for the pet on show and passes taps from the cells to it.
class PetHomeSkinList : public UIComponent {
public:
    void Init(std::shared_ptr<PetInfoController> infoController, Handle<CommonCurrencyHudComponent> purse,
              Callback onSkinClicked);
    // Without a figure they are only listed.
    Task<> SetData(int petId, std::shared_ptr<PetDressUpController> figure);

private:
    Task<> RefreshSkinListUI();
    // Takes a pointer, not a reference, so that the coroutine holds its own copy across its waits.
    Task<> OnSkinItemClicked(const SkinEntry* entry, bool isPutOn);
    void RefreshSkinItemSelectStatus();

    std::shared_ptr<PetInfoController> _infoController;
    // Replaced by SetData and null before it.
    std::shared_ptr<DressUpPetClothingListController> _dressUpListController;
    // Matches the cells now in the list; emptied together with it on each rebuild.
    std::vector<Handle<PetHomeSkinItem>> _skinItemList;
    Handle<CommonCurrencyHudComponent> _purse;
    Callback _clickSkinButtonHandler;
    int _petId = 0;
};

}  // namespace Game
