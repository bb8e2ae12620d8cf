// The shop: what is offered now, boosters, things for pets, membership cards. Each is a tab of its own.
//
//     UIWindowHelper::OpenShopWindow({.OpenIndex = 1});
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
class CommonEnergyHudComponent;
class CommonBubbleTipsComponent;
class Granted;
class ShopTab;
struct CommonRewardWindowData;

struct ShopWindowParameter {
    int OpenIndex = 0;  // of the tab; 1: boosters, 2: pets
};

class ShopWindow : public Window<ShopWindowParameter>, public IClosableWindow {
public:
    Task<> Initialize(ShopWindowParameter data) override;
    void CloseWindow() override;

    // What the player has just got, in the shop if it is still open. Nothing is granted here.
    static Task<> ShowGoods(Granted goods, std::shared_ptr<CommonRewardWindowData> look = nullptr);
    // Asks the store, tells the player how it went and shows what he got. The icon is that of the goods.
    static Task<> BuyInStore(std::string productId, std::string icon);

protected:
    void OnShown() override;
    void OnHide() override;

private:
    void InitSwitch(int openIndex);
    void OnSelectChange(int index);

    std::vector<Handle<ShopTab>> _tabs;  // those that are open
    Handle<ShopTab> _current;
    Handle<CommonCurrencyHudComponent> _currencyHud;
    Handle<CommonEnergyHudComponent> _energyHud;
    Handle<CommonBubbleTipsComponent> _toolTips;
    bool _isConsumed = false;  // something was bought
    bool _wasShown = false;

    WINDOW(ShopWindow)
};

}  // namespace Game
