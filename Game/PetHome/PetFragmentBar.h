// How far a pet is: its pieces towards the next step, and its level; a locked one has a frame in the colour of its
// rarity instead. Pieces that came since the pets' home was last looked at fill the bar before the player's eyes.
#pragma once

#include <functional>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"
#include "Game/PetHome/PetProfile.h"

namespace Engine {
class UIProgressBar;
}

namespace Game {

class PetFragmentBar : public UIComponent {
public:
    std::function<void(int level)> OnLevelShown;

    void SetData(PetRef pet, bool isUnlocked);
    void RefreshPetLevelAndFragment(bool isLatest);
    Task<> PlayFragmentIncreaseAnimation();
    void PlayLevelUpEffect();

    void ShowFragments(int fragmentCount);  // as if the pet had so many
    Handle<UIProgressBar> ProBarFragment() const { return _proBarFragment; }

protected:
    void Constructed() override;

private:
    Handle<UIProgressBar> _proBarFragment;
    PetRef _petItem;
    bool _petUnlock = false;
    int _level = 0;
};

}  // namespace Game
