// Everything about the player's guild, on pages that join by themselves (GuildPage.h). While it is open, so is the line
// of the guild's chat. Its pages and the windows above it reach it by the messages of GuildMessages.h.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
class CommonEnergyHudComponent;
class Granted;
class GuildPage;
struct CommonRewardWindowData;

ENUM(GuildCenterPage, GuildCenterPage, GuildTaskPage, GuildChatPage, GuildShopPage, GuildEventsPage, GuildActivityPage)

struct GuildCenterWindowParameter {
    GuildCenterPage DefaultPage = GuildCenterPage::GuildCenterPage;
};

class GuildCenterWindow : public Window<GuildCenterWindowParameter>, public IClosableWindow {
public:
    Task<> Initialize(GuildCenterWindowParameter data) override;
    void CloseWindow() override;

    void SwitchPage(GuildCenterPage page);  // nothing when it hasn't joined
    GuildCenterPage CurrentPage() const { return _current; }
    WINDOW(GuildCenterWindow)

protected:
    void OnShown() override;
    void DoShowAnimation() override;
    void OnDispose() override;

private:
    struct Tab {
        GuildCenterPage Page;
        Handle<UIComponent> Button;
        Handle<GuildPage> View;
    };
    void Listen();
    void ShowColours();  // the kitchen's are the guild's own
    void AddPages();
    void AddBadges();
    const Tab* TabOf(GuildCenterPage page) const;
    Handle<GuildPage> CurrentView() const;
    void ShowLoading(int by);
    void CheckGuides();
    void LeaveGuild();  // what ends with the window, however it goes

    void LookForNews();
    Task<> RePullGuildInfo();
    void BecomeLeader();
    void ShowRewards(Granted rewards, bool rePullData, std::shared_ptr<CommonRewardWindowData> look);
    Task<> ClaimHeartHelp(int msgId, int hearts, Handle<UIObject> from);

    std::vector<Tab> _tabs;
    GuildCenterPage _current{};
    Handle<CommonCurrencyHudComponent> _purse;
    Handle<CommonEnergyHudComponent> _hearts;
    int _waiting = 0;  // questions to the server that cover the page
    bool _hasLeft = false;
};

}  // namespace Game
