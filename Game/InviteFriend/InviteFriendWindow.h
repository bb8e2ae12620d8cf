// Invites friends and pays for those who came: five seats at a table, each with its gems.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
class InviteFriendWindow;

class InviteListItem : public UIComponent {
public:
    void Init(int place, Handle<InviteFriendWindow> window);

private:
    Task<> ClaimInviteReward();
    Task<> ClaimAnim(int gems);

    int _place = 0;
    Handle<InviteFriendWindow> _window;
};

class InviteFriendWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

    const Handle<CommonCurrencyHudComponent>& Purse() const { return _currencyHud; }
    Task<> ShowPurse(bool shows);
    WINDOW(InviteFriendWindow)

private:
    Task<> LoadInviteList();

    Handle<UIComponent> _root;
    Handle<CommonCurrencyHudComponent> _currencyHud;
};

class InviteFriendHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // not before it stands
    WINDOW(InviteFriendHelpWindow)

protected:
    void OnShown() override;

private:
    bool _touchEnabled = false;
};

}  // namespace Game
