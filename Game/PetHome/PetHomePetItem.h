// A pet in the list of the pets' home.
#pragma once

#include <functional>
#include <memory>

#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

class PetInfoController;
struct PetEntry;

class PetHomePetItem : public UIButton {
public:
    // The handler is looked up at the click, so it may be set before or after SetData.
    void SetHandler(std::function<void(int petId)> onClick) { _onClickAction = std::move(onClick); }
    void SetData(std::shared_ptr<PetInfoController> infoController, const PetEntry& entry);
    void RefreshUI();
    // Cheaper than RefreshUI: it touches just the mark of the carried pet.
    void RefreshCarryState();
    void PlayFragmentIncreaseAnimation();
    int PetId() const;

protected:
    void Constructed() override;

private:
    std::shared_ptr<PetInfoController> _infoController;
    // Not owned; it points into the row given to SetData.
    const PetEntry* _petEntry = nullptr;
    std::function<void(int petId)> _onClickAction;
};

}  // namespace Game
