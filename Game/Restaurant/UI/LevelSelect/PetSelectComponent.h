// The player's pets in a row; the one in the middle comes along into the level.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class PetSelectComponent : public UIComponent {
public:
    Vec2 InitPos;  // where its layout has put it

    Task<> Initialize();
    void SetShowingStatus(bool isShowing);
    virtual void CheckReplenishEnergyGuide();
    void CheckPlayPetUnlockEffect();  // after another window: a pet may have been unlocked there
    void UpdateProp();                // the player's pet food has changed
    void OnTouchBegin();              // anywhere in the window but on the button that starts the level
    // Takes the pet into the level, or none. False: another window or the pet's food has opened instead.
    virtual bool CheckSelectPet();
    void RemoveMessage();
};

}  // namespace Game
