// For developers, where ResPKDebugPlayerController::IsAllowed(): duels without a match, and many players at once.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class ResPKDebugPanel : public UIComponent {
public:
    void Show();

protected:
    void Constructed() override;

private:
    void ShowSkillTrigger();
    void OpenResult();
    void SettleGameScore();
    void TakeLocalRegion();
    void Tell(std::string text) { Need("TextResult")->SetText(std::move(text)); }

    int _results = 0;  // opened since it was shown
};

}  // namespace Game
