// Gems, coins or boosters for the guild, a few times a day: they go into the pot in its kitchen, and bring it
// experience and the player guild coins. Everything has changed hands before anything moves.
#pragma once

#include "Game/Common/Prop/Granted.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/Guild/Sign/CompDonate.h"

namespace Game {

class CommonCurrencyHudComponent;
class GuildPropBubbleTip;

class GuildDonateWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(GuildDonateWindow)

protected:
    void OnShown() override;

private:
    void ShowGuild();
    void Explain();
    void ShowWeeklyGift();
    Task<> ThrowIn(Handle<UIObject> from, Value picture);
    Task<> ShowPaid(int currencyId, Granted rewards, Handle<UIObject> price);
    Task<> ShowGiven(int itemId, Granted rewards, Handle<UIObject> from, CompPropsDonate::Gains gains);
    void CloseLid();
    void GrowExperience(const Granted& rewards);

    Handle<CommonCurrencyHudComponent> _purse;
    Handle<GuildPropBubbleTip> _bubble, _weeklyGift;
};

}  // namespace Game
