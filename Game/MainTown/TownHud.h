// The player's hearts and money over the town, as long as no other display has registered (TownDisplay.h).
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"
#include "Game/MainTown/TownDisplay.h"

namespace Game {

class TownHud : public UIComponent, public ITownDisplay {
public:
    static Task<Handle<ITownDisplay>> Open();
    void HideByDialogue() override { SetVisible(false); }
    void ShowAfterDialogue() override { SetVisible(true); }

protected:
    void Constructed() override;
};

}  // namespace Game
