// Sells season points in packs, for real money.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct SeasonPassScoreSale;

struct BattlePassScoreSaleWindowData {
    // May be empty; the points are then shown without a target to fly to.
    Handle<UIObject> ScoreFlyTarget;
    // Runs when the reward window closes, not this one, so it isn't called when nothing was
    // bought.
    Callback ScoreFlyEndHandler;
};

class BattlePassScoreSaleWindow : public Window<BattlePassScoreSaleWindowData>, public IClosableWindow {
public:
    Task<> Initialize(BattlePassScoreSaleWindowData data) override;
    // Leaving this way buys nothing and doesn't call ScoreFlyEndHandler.
    void CloseWindow() override { Close(); }
    WINDOW(BattlePassScoreSaleWindow)

private:
    void ShowPack(UIComponent& item, int index, const SeasonPassScoreSale& pack);
    Task<> Purchase(SeasonPassScoreSale pack);

    BattlePassScoreSaleWindowData _windowData;
};

}  // namespace Game
