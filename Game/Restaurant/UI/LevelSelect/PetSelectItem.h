// One pet of those that the player looks through: its living figure, or its shape in the dark while it is locked.
#pragma once

#include <functional>
#include <memory>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"
#include "Game/PetHome/PetProfile.h"

namespace Engine {
class UIGraph;
class UILoader;
}  // namespace Engine

namespace Game {

class PetDressUpController;

class PetSelectItem : public UIComponent {
public:
    static constexpr int Placeholder = -1;  // the id of the empty places at both ends

    const PetRef& PetItem() const { return _pet; }
    bool IsPet() const { return _pet && _pet->Id != Placeholder; }
    bool UnlockStatus() const { return _isUnlocked; }  // as it was when the data came

    void SetData(PetRef pet);
    void SetHandler(std::function<void(int petId)> depressedSound) { _depressedSound = std::move(depressedSound); }
    void RefreshPetUnlockStatus(PetRef pet);  // it may have been unlocked meanwhile

    void SetItemEffect(float scale, float color);
    void SetPetActiveStatus(bool isActive);  // in reach of the middle: it shows, and is built if it was not yet
    Task<> CheckBuildPet();                  // once
    void PlayInteractAnim();
    void PlayFeedAnim();
    void Draw(DrawList& list, const UIDrawState& state) override;

protected:
    virtual float PetObjScale() const { return 100; }
    virtual float PetObjPosY() const { return 30; }
    void Constructed() override;

private:
    void CheckLockStatus();
    void SetPetColor(float color, bool isForce);
    PetRef _pet;
    Handle<UILoader> _loaderLockIcon;
    Handle<UIObject> _imageLock;
    Handle<UIGraph> _petPlace;
    std::shared_ptr<PetDressUpController> _petDressUpController;
    std::function<void(int)> _depressedSound;
    bool _isUnlocked = false, _isBuildPet = false;
    float _currentPetColor = 1;
};

// Where they stand side by side. The larger a pet is drawn, the nearer it is: it hides its neighbours.
class PetSelectRow : public UIComponent {
public:
    void Draw(DrawList& list, const UIDrawState& state) override;
};

}  // namespace Game
