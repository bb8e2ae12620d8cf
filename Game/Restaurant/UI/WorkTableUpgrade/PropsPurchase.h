// The page of the upgrade window on which boosters are bought. A booster that is still locked says when it comes.
#pragma once

#include <functional>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIButton;
class UIList;
class UILoader;
class UIText;
}  // namespace Engine

namespace Game {

struct ShopEntry;
class CommonCurrencyHudComponent;
class CommonRewardIconItem;
class PropLockTips;

using BoosterAction = std::function<void(Handle<UIObject> at, int id)>;

class PropsPurchaseComponent : public UIComponent {
public:
    void Initialize(Handle<CommonCurrencyHudComponent> commonHud, const BoosterAction& showInfo);
    void RefreshUI();
    void OnTouchBegin();  // anywhere on the window: hides the tip of a locked booster

protected:
    void Constructed() override;

private:
    void RefreshItems();
    Task<> Buy(Handle<UIObject> costIcon, int shopRowId);

    Handle<CommonCurrencyHudComponent> _commonHud;
    Handle<PropLockTips> _propLockTips;
    Handle<UIList> _propsGList;
};

class CompPropPurchaseItem : public UIComponent {
public:
    void Initialize(const ShopEntry& row);
    // Buying hears where the price stands and the row's id, the others the item and the booster's id.
    void SetAction(BoosterAction purchase, BoosterAction showInfo, BoosterAction showLocked);
    void RefreshUI();

protected:
    void Constructed() override;

private:
    const ShopEntry* _shopEntry = nullptr;
    Handle<UIButton> _infoBtn, _purchaseBtn;
    Handle<UIText> _costNumText, _propsAmount;
    Handle<UIObject> _costCurrency, _propsName, _propsHold;
    Handle<CommonRewardIconItem> _iconItem;
};

}  // namespace Game
