// The end of a race. The first three get a medal and the prize of their place; for everyone else the whole quay waves,
// since the last pan gets the loudest cheer.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Engine.h"

namespace Game {

class HarbourScene;
class SailingProfile;

class SailingClaimPanel : public UIComponent {
public:
    Task<> Show(Handle<HarbourScene> harbour);  // until the player has seen enough

protected:
    void Constructed() override;

private:
    Task<> ShowWinner(int rank);
    Task<> ShowBunting();
    void ShowFireworks();
    Task<> ShowLoser();

    Handle<SailingProfile> _race;
};

}  // namespace Game
