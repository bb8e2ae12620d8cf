// What stands between the two cards: how long the search has taken, and then where they will cook.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class MatchmakingInfo : public UIComponent {
public:
    bool IsCanClickCancelButton() const { return Need("BtnCancel")->IsVisible(); }
    void SetCancelButtonVisibleStatus(bool isVisible) { Need("BtnCancel")->SetVisible(isVisible); }
    void ShowSearch();
    void HideSearch();
    void SetMatchmakingTime(int seconds);
    Task<> SetMatchmakingData(int regionId);  // ends when the player has seen it

protected:
    void Constructed() override;

private:
    Task<> ShowRestaurant(int regionId);
    Task<> ShowVS();
};

}  // namespace Game
