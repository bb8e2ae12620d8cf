// Sells things for the coins of the city that the player has just left.
#pragma once

#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
}

namespace Game {

class CommonCurrencyHudComponent;
class CompExchangeItem;
struct ExchangeEntry;

class CityCoinsExchangeWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(CityCoinsExchangeWindow)

private:
    void ShowTimeLeft();
    void Exchange(const CompExchangeItem& item);

    Handle<CommonCurrencyHudComponent> _currencyHud;
    Handle<UIList> _shopItemList;
    TimerRef _timer;
};

// One thing with the number of it that the player would like.
class CompExchangeItem : public UIComponent {
public:
    void Initialize(const ExchangeEntry& row, std::function<void()> buy);
    void Refresh();
    const ExchangeEntry& Row() const { return *_exchangeEntry; }
    int SelectNum() const { return _selectNum; }
    Handle<UIObject> PriceIcon() const;

private:
    void Select(int count);
    const ExchangeEntry* _exchangeEntry = nullptr;
    int _selectNum = 1;
};

}  // namespace Game
