// A thing in the event store. So many can be bought in a period; then it cools down, and the next period begins.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Engine.h"

namespace Game {

class CommonCurrencyHudComponent;
struct ExchangeEntry;
struct Sale;
enum class CurrencyType : int;

ENUM(CommodityState, Normal, NoChance, NoCurrency, Cooling)

class CompCommodity : public UIComponent {
public:
    void Initialize(const ExchangeEntry& entry, Handle<CommonCurrencyHudComponent> purse);
    void RefreshCommodity();

    static CommodityState CheckCommodityState(const ExchangeEntry& entry);
    static Sale SaleOf(const ExchangeEntry& entry);

private:
    static double CoolingSeconds(const ExchangeEntry& entry);
    void ShowLimit();
    void ShowCountdown();
    void OnCurrencyChange(CurrencyType type, int amount, bool refreshHud);
    void OnPurchaseButtonClick();

    const ExchangeEntry* _entry = nullptr;
    Handle<CommonCurrencyHudComponent> _purse;
    TimerRef _timer;
};

}  // namespace Game
