// Ten seconds to save a run that has lost all its hit points: with a token, with gems or with an advert. What saves it
// is the token's effect, which the run and its display hear of; declining calls back.
#pragma once

#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
enum class AdLocation : int;
enum class AdPlacement : int;
enum class CurrencyType : int;

struct AmusementParkReviveWindowData {
    Callback CallBack;  // when the player declines
};

class AmusementParkReviveWindow : public Window<AmusementParkReviveWindowData>, public IClosableWindow {
public:
    static constexpr int PropId = Boosters::ChallengeToken;
    static constexpr float LeftTime = 10;

    Task<> Initialize(AmusementParkReviveWindowData data) override;
    void CloseWindow() override;  // gives up
    WINDOW(AmusementParkReviveWindow)

protected:
    void OnShown() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    void FindAdvert(int eventId);
    void RefreshUIType();
    void RefreshLeftTime(double seconds);
    void RefreshBuyPrice(CurrencyType type);
    void StartLeftTime();
    void WitchAd();
    void UseConsumables();
    void OnPurchaseButtonClick();
    Task<> Purchase();
    void OnClose();

    Handle<UIComponent> _base;
    Handle<CommonCurrencyHudComponent> _currencyHud;
    TimerRef _timer;
    Callback _cancelCallBack;
    AdPlacement _adPlacement{};
    AdLocation _adLocation{};
    int _price = 0, _lastSecond = 0;
    bool _isClosed = false, _isPaying = false;
};

}  // namespace Game
