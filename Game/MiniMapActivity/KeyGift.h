// A box on the bar of keys: the component CompGiftItem. It opens by itself when its keys are there; a touch tells what
// is in it.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Engine.h"

namespace Game {

class KeyGift : public UIComponent {
public:
    // The gift's place in the event's list, and how many keys it takes.
    void SetData(int gift, int keys, Callback onTouched);
    int Gift() const { return _gift; }
    Task<> Claim();  // ends when the player has seen what was in it

private:
    void Refresh();
    int _gift = 0, _keys = 0;
};

}  // namespace Game
