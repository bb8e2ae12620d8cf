// Sells the pieces that a locked pet still needs. Whoever opens it goes on when it says that it has closed.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;

ENUM(PetPurchaseWindowOpenSource, PetHomeWindow, LevelSelectWindowPetItem, LevelSelectWindowPlayButton,
     RestaurantPKMatchmakingButton)

struct PetPurchaseWindowData {
    int PetId = 0;
    PetPurchaseWindowOpenSource OpenSource{};
};

class PetPurchaseWindow : public Window<PetPurchaseWindowData>, public IClosableWindow {
public:
    // Where it can't open, it counts as closed at once.
    static Task<> Offer(int petId, PetPurchaseWindowOpenSource openSource);

    Task<> Initialize(PetPurchaseWindowData data) override;
    void CloseWindow() override;

protected:
    void DoShowAnimation() override;

private:
    void RefreshPrice();
    Task<> LeaveAtOnce();
    Task<> OnPurchaseButtonClick();
    Task<> ShowPet();
    void TellClosed();

    Handle<CommonCurrencyHudComponent> _currencyHud;
    Handle<UIComponent> _body;
    PetPurchaseWindowData _data;
    int _fragmentId = 0, _fragmentCost = 0, _price = 0;
    bool _hasTold = false;

    WINDOW(PetPurchaseWindow)
};

}  // namespace Game
