// A thing in the event store. So many can be bought in a period; then it cools down, and the next period begins.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Engine.h"

namespace Game {

class CommonCurrencyHudComponent;
struct ExchangeEntry;
enum class CurrencyType : int;

ENUM(CommodityState, Normal, NoChance, NoCurrency, Cooling)

class CompCommodity : public UIComponent {
public:
    void Initialize(const ExchangeEntry& entry, Handle<CommonCurrencyHudComponent> purse);
    void RefreshCommodity();

    static CommodityState CheckCommodityState(const ExchangeEntry& entry);
    // Pays, counts and hands over in one step. False, and nothing changes, unless it can be bought.
    static bool Exchange(const ExchangeEntry& entry);

private:
    static double CoolingSeconds(const ExchangeEntry& entry);
    void ShowLimit(CommodityState state);
    void ShowCountdown();
    void OnCurrencyChange(CurrencyType type, int amount, bool refreshHud);
    void OnPurchaseButtonClick();
    Task<> Buy();

    const ExchangeEntry* _entry = nullptr;
    Handle<CommonCurrencyHudComponent> _purse;
    TimerRef _timer;
};

}  // namespace Game
