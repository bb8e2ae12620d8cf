// What the season pass gives, and how it is filled: a page of pictures each. A tap closes it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class BattlePassHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;

protected:
    void DoShowAnimation() override;
    virtual const char* PanelName() const = 0;
    virtual void Fill(UIComponent& panel) = 0;

private:
    Handle<UIComponent> _panelBase;
};

class BattlePassRewardHelpWindow : public BattlePassHelpWindow {
    const char* PanelName() const override { return "RewardHelpPanel"; }
    void Fill(UIComponent& panel) override;
    WINDOW(BattlePassRewardHelpWindow)
};

class BattlePassScoreHelpWindow : public BattlePassHelpWindow {
    const char* PanelName() const override { return "ScoreHelpPanel"; }
    void Fill(UIComponent& panel) override;
    WINDOW(BattlePassScoreHelpWindow)
};

}  // namespace Game
