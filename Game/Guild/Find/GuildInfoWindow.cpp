/*
 * Fetches a guild by its id, hands the details to the panel, and carries out what the panel's
 * buttons and rows ask for by message. The window stays hidden until the first answer, and a Pull
 * without one closes it. Requests run while the Loading node is visible; afterwards the panel
 * turns its page, the details are pulled again, or the guild is shown anew. A leader's bubble
 * remembers its member in _memberId, while _isBubbleMoving and _bubbleTurn keep its animations and
 * timers from getting in each other's way.
 */
#include "Game/Guild/Find/GuildInfoWindow.h"

#include <utility>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/StoryCook.h"
#include "Game/Guild/Find/GuildInfoPanel.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Server/DataModels/Team.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(GuildInfoWindow);
UI_CLASS(CompOperateMember);

using StringUtils::GetLocalizedString;
using StringUtils::GetLocalizedText;

constexpr float ReopensAfter = 0.3f;  // seconds, in which this window goes

Task<> GuildInfoWindow::Initialize(GuildInfoWindowParameter data) {
    _data = std::move(data);
    Listen();
    _base = Content()->Need<UIComponent>("BaseNode");
    _panel = _base->Need<CompInfoPanel>("Content/TeamInfo");
    _bubble = _base->Need<CompOperateMember>("Bubble");
    // A scale of zero means hidden, and HideBubble goes by it.
    _bubble->SetScale(0);
    // Also tells DoShowAnimation that the guild hasn't been shown yet.
    _base->SetVisible(false);
    CloseWith(_base->Need<UIButton>("CloseBtn"));
    // A touch on the bubble itself must leave it open, or its buttons would go before the click.
    OnTouchBegin.Add(this, [this] {
        if (!ToolkitUtils::CheckTouchTarget(_bubble)) HideBubble();
    });
    return {};
}

void GuildInfoWindow::Listen() {
    MessageManager& messages = Messages();
    using Guild = std::shared_ptr<TeamProfile>;
    messages.RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &GuildInfoWindow::CloseWindow);
    // The guild in the message isn't needed, since the request to leave takes none.
    messages.RegisterMessage(MessageKey::GuildInfoWnd_QuitGuild, this,
                             [this](const Guild&) { AskToLeave(); });
    messages.RegisterMessage(MessageKey::GuildInfoWnd_JoinGuild, this,
                             [this](const Guild& guild) { Join(guild).Detach(); });
    messages.RegisterMessage(MessageKey::GuildInfoWnd_ApplyGuild, this,
                             [this](const Guild& guild) { Apply(guild).Detach(); });
    messages.RegisterMessage(MessageKey::GuildInfoWnd_CancelApplyGuild, this,
                             [this](const Guild& guild) { CancelApply(guild).Detach(); });
    messages.RegisterMessage(
        MessageKey::GuildInfoWnd_TouchMember, this,
        [this](const std::string& userId, const Handle<UIObject>& row) { ShowBubble(userId, row); });
    messages.RegisterMessage(MessageKey::GuildInfoWnd_OperateMember, this, &GuildInfoWindow::Operate);
}

void GuildInfoWindow::CloseWindow() {
    if (IsClosing()) return;
    Messages().RemoveMessage(this);
    Close();
    // The callback is taken out before it runs, so it can't be called twice.
    if (Callback closed = std::exchange(_data.CloseCallback, {})) closed();
}

void GuildInfoWindow::ShowLoading(bool isLoading) {
    Content()->Need("Loading")->SetVisible(isLoading);
}

// It shows itself when it knows the guild. Who comes back from a window above it finds what that may have changed.

void GuildInfoWindow::DoShowAnimation() {
    if (!_base->IsVisible()) {
        ShowFirst().Detach();
        return;
    }
    Window::DoShowAnimation();
    // While Loading is visible a request is under way, and no second one is started on top of it.
    if (!Content()->Need("Loading")->IsVisible()) Pull().Detach();
}

Task<> GuildInfoWindow::ShowFirst() {
    ShowLoading(true);
    const bool isKnown = co_await Pull();
    ShowLoading(false);
    // Pull has already closed the window.
    if (!isKnown) co_return;
    _base->SetVisible(true);
    // Calls the base directly: the override would find _base visible by now and pull a second
    // time.
    Window::DoShowAnimation();
}

Task<bool> GuildInfoWindow::Pull() {
    // With -1 nothing is asked, and the window closes as it does after a failed request.
    auto details = _data.GuildId == -1 ? nullptr : co_await GuildManager::Instance().GuildQueryRequest(_data.GuildId);
    if (details)
        _panel->Initialize(*details);
    else
        CloseWindow();
    co_return details != nullptr;
}

// Coming and going

Task<> GuildInfoWindow::Apply(std::shared_ptr<TeamProfile> guild) {
    if (!Joining::MayJoin(*guild)) co_return;
    ShowLoading(true);
    // Turning the page is enough here, as the rest of the card stays true. After a failure the old
    // button remains.
    if (co_await Joining::Ask(guild->TeamId)) _panel->ChangePanelType(PanelShowType::CancelApply);
    ShowLoading(false);
}
Task<> GuildInfoWindow::CancelApply(std::shared_ptr<TeamProfile> guild) {
    ShowLoading(true);
    if (co_await Joining::TakeBack(guild->TeamId)) _panel->ChangePanelType(PanelShowType::ApplyJoin);
    ShowLoading(false);
}
Task<> GuildInfoWindow::Join(std::shared_ptr<TeamProfile> guild) {
    if (!Joining::MayJoin(*guild)) co_return;
    ShowLoading(true);
    const bool isIn = co_await Joining::Join(guild->TeamId);
    ShowLoading(false);
    if (isIn) Joining::ShowGuildAnew(ReopensAfter);
}

void GuildInfoWindow::AskToLeave() {
    // There is one question for a member, one for a leader with other people in the guild, and one
    // for a leader who is alone or has just cooks.
    const char* question = _panel->ShowType() != PanelShowType::AsLeader ? "GUILD_INTERFACE_TIPS_3"
                           : _panel->HasOtherPeople()                    ? "GUILD_INTERFACE_TIPS_61"
                                                                         : "GUILD_INTERFACE_TIPS_2";
    System()
        .Open<CommonTipsWindow>({.Title = GetLocalizedText("GUILD_TITLE_LEAVE_GUILD"),
                                 .Tips = GetLocalizedText(question),
                                 .ConfirmCallback =
                                     [window = Handle<GuildInfoWindow>(this)] {
                                         // The question may still be open when this window is
                                         // gone, hence the handle and the test instead of a plain
                                         // this.
                                         if (window) window->Leave().Detach();
                                     },
                                 .ShowQuitButton = true})
        .Detach();
}
static void TellWhyNot() {
    // When offline the player has been told already, so the second tip is left out.
    if (!NetworkHelper::TellIfOffline()) UIWindowHelper::ShowTips(GetLocalizedText("GUILD_NO_ANSWER"));
}
Task<> GuildInfoWindow::Leave() {
    ShowLoading(true);
    const bool hasLeft = co_await GuildManager::Instance().GuildLeaveRequest();
    ShowLoading(false);
    hasLeft ? Joining::ShowGuildAnew(ReopensAfter) : TellWhyNot();
}

// What a leader does with members

void CompOperateMember::Constructed() {
    // The buttons say what to do but not to whom; the window adds the member from _memberId.
    for (const auto& [button, type] :
         {std::pair("TransferBtn", OperateType::Transfer), {"KitoutBtn", OperateType::KitOut}})
        Need(button)->OnClick.Set(this,
                                  [type] { Messages().DispatchMessage(MessageKey::GuildInfoWnd_OperateMember, type); });
}

void GuildInfoWindow::ShowBubble(const std::string& userId, const Handle<UIObject>& row) {
    // A touch during an animation is ignored before anything is stored, so _memberId keeps
    // matching the name in the bubble.
    if (_isBubbleMoving) return;
    constexpr Vec2 FromRow{500, -284};
    constexpr float Seconds = 3;
    _memberId = userId;
    _bubble->SelectPage("Who", IsTownCook(userId) ? "TownCook" : "Person");
    _bubble->Need("Name")->SetText(_panel->NameOf(userId));
    _bubble->SetScale(0);
    // The offset is added in root coordinates, and the sum is then turned into those of _base,
    // where the bubble is placed.
    _bubble->SetPosition(_base->FromRoot(row->ToRoot(Vec2{}) + FromRow));
    _isBubbleMoving = true;
    // The three seconds start when the animation ends. If this bubble is turn 1 and is hidden
    // early, the turn becomes 2; its timer still holds 1 and leaves a later bubble alone.
    _base->Transition("Show").Play([this, turn = ++_bubbleTurn] {
        _isBubbleMoving = false;
        Tween::Delay(
            Seconds,
            [this, turn] {
                if (turn == _bubbleTurn) HideBubble();
            },
            *this);
    });
}
void GuildInfoWindow::HideBubble() {
    // Called for any touch outside the bubble, so it must do nothing when there is none or one is
    // still moving.
    if (_isBubbleMoving || _bubble->Scale() == Vec2{}) return;
    ++_bubbleTurn;
    _isBubbleMoving = true;
    _base->Transition("Show").PlayReverse([this] { _isBubbleMoving = false; });
}

void GuildInfoWindow::Operate(OperateType type) {
    HideBubble();
    // _memberId outlasts the bubble and can be used after hiding it. Removal starts at once, while
    // a transfer asks first.
    type == OperateType::KitOut ? KitOut(_memberId).Detach() : AskToTransfer(_memberId);
}

void GuildInfoWindow::AskToTransfer(const std::string& userId) {
    System()
        .Open<CommonTipsWindow>({.Title = GetLocalizedText("GUILD_TRANSFER_OWNER"),
                                 .Tips = GetLocalizedString("GUILD_TRANSFER_OWNER_TIPS", _panel->NameOf(userId)),
                                 .ConfirmCallback =
                                     [window = Handle<GuildInfoWindow>(this), userId] {
                                         // userId is a copy because a row touched later changes
                                         // _memberId, while the answer must hold for the member
                                         // named in the question.
                                         if (window) window->Transfer(userId).Detach();
                                     },
                                 .ShowQuitButton = true,
                                 .QuitButtonTitle = GetLocalizedText("GUILD_TRANSFER_OWNER_THINK_AGAIN")})
        .Detach();
}
// The id comes by value, since a reference might not outlive the wait.
Task<> GuildInfoWindow::Transfer(std::string userId) {
    ShowLoading(true);
    const bool isDone = co_await GuildManager::Instance().GuildTransferLeader(userId);
    ShowLoading(false);
    // Pulling again works out the panel's type afresh, so a leader who has handed over sees the
    // page of a member.
    isDone ? void(co_await Pull()) : TellWhyNot();
}
Task<> GuildInfoWindow::KitOut(std::string userId) {
    ShowLoading(true);
    const bool isDone = co_await GuildManager::Instance().GuildKitOutMember(userId);
    ShowLoading(false);
    // The list and its ranks are built again from the new details.
    isDone ? void(co_await Pull()) : TellWhyNot();
}

}  // namespace Game
