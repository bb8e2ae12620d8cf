/*
 * Shows the five seats, sends invitations and plays the payment of a claimed seat. The window
 * opens at once and loads its list beside that; the seats are made only after the profile has
 * answered, since they read its list by index. A tap on a seat's claim button goes through the
 * profile, which grants the gems, and only then do the seat and the window's purse show it. The
 * help window is a plain text that closes on a tap.
 */
#include "Game/InviteFriend/InviteFriendWindow.h"

#include "Engine/Core/Answered.h"
#include "Engine/Core/Guard.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/RoleLoader.h"
#include "Game/InviteFriend/InviteFriendProfile.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(InviteFriendWindow);
UI_CLASS(InviteListItem);
UI_CLASS(InviteFriendHelpWindow);

static void Invite() {
    Profile<InviteFriendProfile>()->InviteFriend();
}

// A seat

void InviteListItem::Init(int place, Handle<InviteFriendWindow> window) {
    _place = place;
    _window = window;
    Need("BtnInvite")->OnClick.Set(*this, Invite);
    Need("BtnClaim")->OnClick.Set(*this, [this] { ClaimInviteReward().Detach(); });
    const std::string gems = std::to_string(InviteFriendProfile::GemsFor(place));
    for (const char* text : {"GemCount", "BtnClaim/GemCount"}) Need(text)->SetText(gems);
    // A copy, so the seat shows one state throughout; the list must hold five entries by now,
    // which the profile's update sees to.
    const InvitedFriendData invited = Profile<InviteFriendProfile>()->InstallPlayerData[static_cast<size_t>(place)];
    if (invited.UserId.empty()) return SelectPage("InviteState", "Empty");
    // Owed gems count as claimable too, so the player can tap again after a lost answer.
    SelectPage("InviteState", invited.IsClaimed ? "Claimed" : "Claimable");
    Need("PlayerName")->SetText(invited.DisplayName.empty() ? "Player" : invited.DisplayName);
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetParent(Need("AvatarGraph"));
    avatar->SetAvatar(invited.UserId, invited.AvatarUrl).Detach();
}

// Whoever answers quickly isn't waited for behind a window.
static Task<> WaitVisibly(std::shared_ptr<bool> isAnswered) {
    // An answer after one second shows no window at all; one after five seconds has it open from
    // the second to the fifth.
    co_await Seconds(2);
    if (*isAnswered) co_return;
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    // The answer may come while the window is still opening, when the closing in ClaimFor could be
    // too early. So it is closed once more.
    if (*isAnswered) co_await UIWindowHelper::DisplayBusynessWindow(false);
}

static Task<std::optional<Granted>> ClaimFor(std::string friendId) {
    // Shared, because WaitVisibly may still be in its two seconds when this task has ended.
    auto isAnswered = std::make_shared<bool>(false);
    // Runs however the claim ends, by an exception too. The flag is set before the window is
    // closed, so that a waiting WaitVisibly doesn't open it afterwards.
    AtScopeEnd answered([isAnswered] {
        *isAnswered = true;
        UIWindowHelper::DisplayBusynessWindow(false).Detach();
    });
    WaitVisibly(isAnswered).Detach();
    co_return co_await Profile<InviteFriendProfile>()->Claim(std::move(friendId));
}

Task<> InviteListItem::ClaimInviteReward() {
    // Lives until the task ends, so it covers the request and the animation as well.
    TouchHold hold;
    const auto& invited = Profile<InviteFriendProfile>()->InstallPlayerData[static_cast<size_t>(_place)];
    // The id is copied into the task here; the reference isn't used after the wait, and the seat
    // is looked up again below.
    std::optional<Granted> gems = co_await ClaimFor(invited.UserId);
    if (gems)
        co_await ClaimAnim(gems->AmountOf(CurrencyConfig::Gem));
    else if (Profile<InviteFriendProfile>()->InstallPlayerData[static_cast<size_t>(_place)].IsClaimed)
        SelectPage("InviteState", "Claimed");  // on another device
    else
        co_await Windows().Open<NetOffLineWindow>();
}

// They are the player's already; only the purse shows them later.
Task<> InviteListItem::ClaimAnim(int gems) {
    Handle<CommonCurrencyHudComponent> purse = _window->Purse();
    // Must come before the purse is shown, or it would give away the new sum before the gems have
    // flown.
    purse->TemporarySetToValue(CurrencyConfig::Gem, gems, false, false);
    co_await _window->ShowPurse(true);
    Handle<UIObject> button = Need("BtnClaim");
    Task<> flight = Answered([&](TaskSource<> landed) {
        purse->ChangeDisplayById(CurrencyConfig::Gem, gems, Need("BtnClaim/GemIcon"), true, true,
                                 [landed] { landed.Set(); });
    });
    co_await Tween::FromTo<float>(*this, 1, 0, 0.125f, [button](float alpha) { button->SetAlpha(alpha); }).WaitForEnd();
    Handle<UIImage> mark = Need<UIImage>("ClaimedIcon");
    // Emptied before the page turns, so that the mark doesn't flash up whole before it fills.
    mark->SetFillAmount(0);
    SelectPage("InviteState", "Claimed");
    co_await Tween::FromTo<float>(*this, 0, 1, 0.3f, [mark](float share) { mark->SetFillAmount(share); }).WaitForEnd();
    // The flight may outlast both tweens; the purse mustn't hide before the gems have landed in
    // it.
    co_await flight;
    co_await _window->ShowPurse(false);
}

// The window

Task<> InviteFriendWindow::Initialize() {
    _root = Content()->Need<UIComponent>("RootNode");
    _currencyHud = _root->Need<CommonCurrencyHudComponent>("CurrencyHud");
    _currencyHud->SetData({CurrencyConfig::Gem}, true);
    _currencyHud->HideAddButton();
    CloseWith(_root->Need<UIButton>("InvitePanel/BtnClose"));
    _root->Need("InvitePanel/BtnHelp")->OnClick.Add(*this, OpenWindow<InviteFriendHelpWindow>);
    _root->Need("InvitePanel/BtnInvite")->OnClick.Add(*this, Invite);
    RudRoleLoaderData heroine;
    heroine.IsFlipX = true;
    heroine.Scale = 118;
    heroine.Parent = new UIHolder;
    // The holder is placed first, since the next line moves the heroine's data away.
    _root->Need<UIGraph>("SelfModel")->SetContent(heroine.Parent);
    RoleLoaderHelper::CreateSelfRud(std::move(heroine)).Detach();
    // Not awaited: the window stands with its loading page while the server is asked.
    LoadInviteList().Detach();
    return {};
}

Task<> InviteFriendWindow::ShowPurse(bool shows) {
    return _root->Transition(shows ? "HudShow" : "HudHide").PlayToEnd();
}

Task<> InviteFriendWindow::LoadInviteList() {
    auto panel = _root->Need<UIComponent>("InvitePanel");
    panel->SelectPage("PanelNetState", "Loading");
    // False shows the error page even if friends are known from an earlier look; true may also
    // mean that the stored list is still recent.
    if (!co_await Profile<InviteFriendProfile>()->UpdateInstallFriendInfo()) {
        panel->SelectPage("PanelNetState", "Error");
        co_return;
    }
    panel->SelectPage("PanelNetState", "Ok");
    auto list = panel->Need<UIList>("InstallItemList");
    list->ReturnAll();
    // Five seats whatever the number of friends; those nobody has taken show their empty page.
    for (int place = 0; place < InviteFriendProfile::MaxInviteCount; ++place)
        list->AddItem().As<InviteListItem>()->Init(place, this);
}

// How it works

Task<> InviteFriendHelpWindow::Initialize() {
    Content()->Need("RootNode/TextTitle")->SetText(StringUtils::GetLocalizedString("INVITE_FRIEND_HELP_TITLE"));
    Content()->Need("TouchPad")->OnClick.Add(*this, [this] { CloseWindow(); });
    return {};
}
void InviteFriendHelpWindow::OnShown() {
    Window::OnShown();
    // Taps before this moment do nothing, as the flag is still false.
    _touchEnabled = true;
}
void InviteFriendHelpWindow::CloseWindow() {
    // Taking the flag back while reading it lets only the first tap close the window.
    if (std::exchange(_touchEnabled, false)) Close();
}

}  // namespace Game
