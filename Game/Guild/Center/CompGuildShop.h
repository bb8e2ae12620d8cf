// The guild's own shop: what it has for this week and for this month, each so many times.
#pragma once

#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Guild/GuildPage.h"

namespace Engine {
class UIList;
}

namespace Game {

struct ExchangeEntry;
struct Sale;

class CompGuildShopItem : public UIComponent {
public:
    void Initialize(const ExchangeEntry& entry, Handle<CommonCurrencyHudComponent> purse, Callback bought);
    void RefreshItemStatus();

    static int CountLeft(const ExchangeEntry& entry);
    static Sale SaleOf(const ExchangeEntry& entry);

private:
    const ExchangeEntry* _entry = nullptr;
};

class CompGuildShop : public GuildPage {
public:
    void Initialize() override;
    void Open() override { Build(); }

private:
    struct Shelf {
        int Group;
        Handle<UIComponent> View;
        DateTime End;  // of its goods' period
    };
    void Build();
    void Fill(const Handle<UIComponent>& shelf, int group);
    void CountDown();
    void RefreshCost();

    std::vector<Shelf> _shelves;
    std::vector<Handle<CompGuildShopItem>> _items;
};

}  // namespace Game
