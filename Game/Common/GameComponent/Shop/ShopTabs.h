// The tabs of the shop. Each time that one is chosen its cells are listed anew and appear one after another.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
}

namespace Game {

class AbstractShopItemBase;

class ShopTab : public UIComponent {
public:
    virtual ShopEnum ShopType() const = 0;  // also its place among the others
    virtual bool IsShopOpen() const { return true; }
    virtual void RefreshView() { Relist(); }  // it was chosen
    void HideList();
    void OnGetReward();  // something was bought

protected:
    virtual void Fill() = 0;
    virtual void Appeared() {}
    void Relist();
    Handle<AbstractShopItemBase> Add(const char* item);
    void Add(const char* item, const ShopConfig::Rows& rows);
    void AddEdge();  // of a list that scrolls sideways
    void Remove(const Handle<AbstractShopItemBase>& cell);

private:
    Task<> Appear(int listing);
    Task<> Twinkle(int listing);
    std::vector<Handle<AbstractShopItemBase>> _cells;
    int _listing = 0;
};

class HotSaleShop : public ShopTab {
public:
    ShopEnum ShopType() const override { return ShopEnum::HotSaleShop; }
    void RefreshView() override;

protected:
    void Fill() override;

private:
    bool _isUnfolded = false;  // all offers, not only the first few
};

class BoostShop : public ShopTab {
public:
    ShopEnum ShopType() const override { return ShopEnum::BoostShop; }

protected:
    void Fill() override;
    void Appeared() override;
};

class PetShop : public ShopTab {
public:
    ShopEnum ShopType() const override { return ShopEnum::PetShop; }

protected:
    void Fill() override;
};

class MembershipCardShop : public ShopTab {
public:
    ShopEnum ShopType() const override { return ShopEnum::MembershipShop; }
    bool IsShopOpen() const override;

protected:
    void Fill() override;

private:
    Task<> AskServer();
    TimerRef _timer;
};

}  // namespace Game
