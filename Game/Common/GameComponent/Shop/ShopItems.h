// The cells of the shop. They pop in one after another; a tap on their button buys what they show, for the game's own
// money or through the store.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Engine.h"

namespace Engine {
class UIButton;
}

namespace Game {

struct ShopEntry;
enum class RedPointEventType : int;

class AbstractShopItemBase : public UIComponent {
public:
    void Show();
    void Hide();
    virtual void RefreshDisplay() {}  // something was bought, here or elsewhere

protected:
    virtual void ShowEnd() {}
    // A badge on a button, lit while there is something for nothing. The cell may have had it before.
    static Handle<UIObject> Mark(const Handle<UIComponent>& button, RedPointEventType event);
};

// Leads from the first few offers to all of them.
class UnFoldedItem : public AbstractShopItemBase {};

ENUM(GoodsStatus, Locked, Normal, Cooling)

class CommonShopItem : public AbstractShopItemBase {
public:
    void Init(const ShopEntry& entry);
    const ShopEntry& Entry() const { return *_entry; }
    void RefreshDisplay() override;

protected:
    virtual void InitUI() = 0;
    bool IsLocked() const { return _status == GoodsStatus::Locked; }
    Handle<UIButton> PurchaseBtn() const;
    std::string RewardText(int amount) const;

private:
    void OnPurchase();
    void CheckCooling();
    void ShowTimeLeft();

    const ShopEntry* _entry = nullptr;
    GoodsStatus _status = GoodsStatus::Normal;
    TimerRef _timer;
};

// A pack of gems
class DiamondItem : public CommonShopItem {
public:
    void RefreshDisplay() override;
    virtual void ShowTwinkle();

protected:
    void InitUI() override;
    virtual void InitUnaidedDisplay();
};

// Gems and other things together
class BundleItem : public DiamondItem {
protected:
    void InitUnaidedDisplay() override;
};

// A booster, or food for a pet
class BoostItem : public CommonShopItem {
public:
    void RefreshDisplay() override;

protected:
    void InitUI() override;
};

}  // namespace Game
