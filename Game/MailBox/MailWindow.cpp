#include "Game/MailBox/MailWindow.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MailBox/MailContent.h"
#include "Game/MailBox/MailManager.h"
#include "Game/Server/NetOffLineWindow.h"

namespace Game {

UI_CLASS(MailWindow);
UI_CLASS(MailListItem);

static const Letters& Mails() {
    return MailManager::Instance().Mails();
}
static std::vector<int> IdsOfAll(bool (*isMeant)(const Letter& mail)) {
    std::vector<int> ids;
    for (const auto& mail : Mails())
        if (isMeant(*mail)) ids.push_back(mail->MailId);
    return ids;
}

// A letter in the list

void MailListItem::Init(std::shared_ptr<Letter> mail) {
    constexpr double Day = 24 * 60 * 60;
    _mail = std::move(mail);
    const int days = static_cast<int>((TimeKit::GetServerTimeUtc().Date() - _mail->SendTime.Date()) / Day);
    Need("text_time")->SetText(days < 1 ? StringUtils::GetLocalizedString("MAIL_TODAY")
                                        : StringUtils::GetLocalizedString("MAIL_DAYS_AGO", days));
    Need("text_title")->SetText(_mail->Subject);
    Need("text_body")->SetText(_mail->Body);
    RefreshStatus();
}

void MailListItem::RefreshStatus() {
    const bool wantsSomething = _mail->NeedsAttention(), hasPresents = _mail->HoldsPresents();
    SelectPage("attachment_status", hasPresents ? (_mail->IsRead ? "unclaimed" : "unread_and_unclaimed")
                                                : (_mail->IsRead ? "clean" : "unread"));
    SelectPage("mail_status", wantsSomething ? "normal" : "clean");
    SelectPage("mail_icon_status", wantsSomething ? "close" : "open");
}

void MailListItem::SetSelected(bool selected) {
    RefreshStatus();
    if (selected) SelectPage("mail_status", _mail->HoldsPresents() ? "selected" : "selected_clean");
}

// The window

Task<> MailWindow::Initialize() {
    _root = Content()->Need<UIComponent>("root_node");
    _listMails = _root->Need<UIList>("list_mails");
    _mailContent = _root->Need<MailContent>("mail_content");
    _buttonClaimAll = _root->Need<UIButton>("button_claim_all");
    _buttonDeleteAllRead = _root->Need<UIButton>("button_delete_all_read");
    CloseWith(_root->Need<UIButton>("button_close"));
    _buttonClaimAll->OnClick.Add(*this, [this] { ClaimAllMail().Detach(); });
    _buttonDeleteAllRead->OnClick.Add(*this, [this] { DeleteAllReadMail().Detach(); });
    _mailContent->Need("button_claim")->OnClick.Add(*this, [this] { ClaimMail().Detach(); });
    _listMails->SetRenderer([this](int index, Handle<UIObject> row) {
        auto item = row.As<MailListItem>();
        item->Init(Mails()[static_cast<size_t>(index)]);
        item->SetSelected(Mails()[static_cast<size_t>(index)] == SelectedMail());
        item->OnClick.Set(*this, [this, index] { OnMailItemClick(index); });
    });
    _listMails->MakeVirtual();
    _root->SelectPage("mail_status", "loading");
    _arriving = MailManager::Instance().GetMails();
    return {};
}

// Also after another window has covered it.
void MailWindow::OnShown() {
    Window::OnShown();
    if (!std::exchange(_hasBeenShown, true)) ShowMails().Detach();
}

Task<> MailWindow::ShowMails() {
    const bool isThere = co_await _arriving;
    if (IsClosing()) co_return;
    if (!isThere) {
        auto leave = [window = Handle<MailWindow>(this)] {
            if (window) window->Close();  // nothing will come into it any more
        };
        System().Open<NetOffLineWindow>({.CloseCallBack = leave}).Detach();
        co_return;
    }
    _root->SelectPage("mail_status", "normal");
    OnMailItemClick(Mails().empty() ? -1 : 0);
}

std::shared_ptr<Letter> MailWindow::SelectedMail() const {
    auto found = std::ranges::find(Mails(), _selectedId, [](const auto& mail) { return mail->MailId; });
    return found == Mails().end() ? nullptr : *found;
}

// It is read for the player at once, whatever the server says.
void MailWindow::OnMailItemClick(int index) {
    _selectedId = -1;
    if (index >= 0) {
        const std::shared_ptr<Letter>& mail = Mails()[static_cast<size_t>(index)];
        _selectedId = mail->MailId;
        mail->IsRead = true;
        MailManager::Instance().ReadMail({mail->MailId}).Detach();
        _mailContent->Transition("Open").Play();
    }
    Refresh().Detach();
}

static void Enable(const Handle<UIButton>& button, bool isEnabled) {
    button->SetVisible(true);
    button->SelectPage("grayed_status", isEnabled ? "normal" : "grayed");
    button->SetTouchable(isEnabled);
}

Task<> MailWindow::Refresh() {
    _root->Need("text_mail_count")
        ->SetText(StringUtils::GetLocalizedString("MAIL_MAIL_NUMBER") + std::to_string(Mails().size()));
    _listMails->SetCount(static_cast<int>(Mails().size()));
    co_await _mailContent->Init(SelectedMail());
    Enable(_buttonClaimAll, std::ranges::any_of(Mails(), [](const auto& mail) { return mail->NeedsAttention(); }));
    Enable(_buttonDeleteAllRead, std::ranges::any_of(Mails(), [](const auto& mail) { return mail->IsFinished(); }));
}

// The player waits behind the busy window, which goes however the question ends.
Task<std::optional<Granted>> MailWindow::Claim(std::vector<int> ids, std::vector<int> unread) {
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    AtScopeEnd answered([] { UIWindowHelper::DisplayBusynessWindow(false).Detach(); });
    Task<bool> reading = unread.empty() ? Task<bool>() : MailManager::Instance().ReadMail(std::move(unread));
    std::optional<Granted> presents = co_await MailManager::Instance().ClaimMail(std::move(ids));
    co_await reading;
    co_return presents;
}

Task<> MailWindow::ClaimMail() {
    TouchHold hold;
    std::optional<Granted> presents = co_await Claim({_selectedId}, {});
    Refresh().Detach();
    if (presents && !presents->IsEmpty()) co_await RewardHelper::Show(*presents);
    if (presents) co_return;
    hold.Release();
    System().Open<NetOffLineWindow>().Detach();
}

Task<> MailWindow::ClaimAllMail() {
    TouchHold hold;
    std::optional<Granted> presents = co_await Claim(IdsOfAll([](const Letter& mail) { return mail.HoldsPresents(); }),
                                                     IdsOfAll([](const Letter& mail) { return !mail.IsRead; }));
    Refresh().Detach();
    if (presents && !presents->IsEmpty()) co_await RewardHelper::Show(*presents);
    if (!presents) UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_NETWORK_DISCONNECTED_5"));
}

Task<bool> MailWindow::Delete(std::vector<int> ids) {
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    AtScopeEnd answered([] { UIWindowHelper::DisplayBusynessWindow(false).Detach(); });
    co_return co_await MailManager::Instance().DeleteMail(std::move(ids));
}

Task<> MailWindow::DeleteAllReadMail() {
    TouchHold hold;
    if (co_await Delete(IdsOfAll([](const Letter& mail) { return mail.IsFinished(); })))
        OnMailItemClick(Mails().empty() ? -1 : 0);
    else
        co_await System().Open<NetOffLineWindow>();
}

}  // namespace Game
