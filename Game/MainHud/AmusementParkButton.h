// The face of the button that leads to the wave challenges: until when the present ones run, or its name while it is
// locked.
#pragma once

#include "Game/MainHud/SideMenuButton.h"

namespace Game {

class AmusementParkButton : public SideMenuButton {
public:
    std::string GetActivityName() const override { return "amusement_park"; }
    void RefreshUI() override;

protected:
    void Constructed() override;
    void TimeEndAction() override { RefreshUI(); }

private:
    Task<> Start();
    void CheckGuide();
};

}  // namespace Game
