// The ways to donate to the guild. Each pays, grants and counts in one step, and tells the window what to show.
#pragma once

#include <functional>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Engine.h"
#include "Game/Guild/GuildInformationProfile.h"

namespace Game {

struct ConsumablesEntry;
struct Sale;

// Gems or coins.
class CompCurrencyDonate : public UIComponent {
public:
    using Paid = std::function<void(int currencyId, Granted rewards, Handle<UIObject> price)>;
    void Initialize(GuildDonateType type, Paid paid);

private:
    Sale Offer() const;
    void Donate();
    void Refresh();

    GuildDonateType _type{};
    Paid _paid;
};

// Two boosters of a kind, of which one may have too many.
class CompPropsDonate : public UIComponent {
public:
    struct Gains {  // where they stand
        Handle<UIObject> Coins, Experience;
    };
    using Given = std::function<void(int itemId, Granted rewards, Handle<UIObject> item, Gains gains)>;
    void Initialize(Given given);

private:
    void LoadPropsList();
    void OnSelectProps(const ConsumablesEntry& item, const Handle<UIComponent>& button);
    void UpdateDonateLimitText();
    void ShowCount(const ConsumablesEntry& item, const Handle<UIComponent>& button);
    void DonateSelection();

    const ConsumablesEntry* _selected = nullptr;
    Handle<UIComponent> _button;  // the selected one's
    Given _given;
};

}  // namespace Game
