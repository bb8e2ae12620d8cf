/*
 * Lets the player fill in a guild's name, motto, badge, level limit and way of joining, and sends
 * them to the server. _controller holds the profile being edited and whether the player already
 * has a guild, which decides the titles, the check of the price and what follows success. Texts,
 * limit and joining stay in the controls and fields until Submit copies them into the profile,
 * while a new badge goes in as soon as its message comes. Initialize gets the profile and the
 * highest limit before ShowGuild reads them, and binds the buttons last.
 */
#include "Game/Guild/Find/GuildEditWindow.h"

#include <algorithm>

#include "Engine/Data/Utf8.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIInput.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/BWF/BWFObjectManager.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Find/CompGuildBadge.h"
#include "Game/Guild/Find/GuildBadgeEditWindow.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/CurrencyMessages.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(GuildEditWindow);

using StringUtils::GetLocalizedText;

constexpr int LevelStep = 5;

Task<> GuildEditWindow::Initialize() {
    Listen();
    _base = Content()->Need<UIComponent>("BaseNode");
    _name = _base->Need<UIInput>("GuildNameInput");
    _motto = _base->Need<UIInput>("GuildDescInput");
    _badge = _base->Need<CompGuildBadge>("Badge");
    _controller.GetGuildDataFromCache();
    // ShowGuild needs this through SetLevelLimit, which compares the limit with it to switch the
    // right button.
    _levelLimitMax = GuildEditController::GetPlayerMaxStars();
    // Messages may arrive during this wait, so the handles they use are set above it. The buttons
    // are bound after it, so no text is submitted before.
    co_await BWFObjectManager::Instance().CreateBWFObject();
    ShowGuild();
    BindButtons();
}

void GuildEditWindow::Listen() {
    MessageManager& messages = Messages();
    messages.RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &GuildEditWindow::CloseWindow);
    messages.RegisterMessage(MessageKey::GuildSystem_SubmitGuildBadgeData, this,
                             [this](const std::shared_ptr<TeamEmblem>& emblem) { SetBadge(*emblem); });
    messages.RegisterMessage(MessageKey::UserResources_ChangeNum, this, [this](CurrencyType) { SetSpendText(); });
}

void GuildEditWindow::CloseWindow() {
    // The close button and the message may both ask; the second call ends here.
    if (IsClosing()) return;
    Messages().RemoveMessage(this);
    Close();
}

void GuildEditWindow::ShowGuild() {
    const TeamProfile& guild = *_controller.EditGuild;
    _base->SelectPage("EditType", _controller.HasGuild ? 1 : 0);
    _base->Need("BG/Title")
        ->SetText(GetLocalizedText(_controller.HasGuild ? "GUILD_TITLE_EDIT" : "GUILD_TITLE_CREATE_GUILD"));
    for (const auto& [input, prompt] :
         {std::pair(_name, "GUILD_INTERFACE_TIPS_6"), {_motto, "GUILD_INTERFACE_TIPS_21"}})
        input->SetPrompt("[color=#CD9480]" + GetLocalizedText(prompt) + "[/color]");
    _badge->Initialize(guild.Emblem);
    _name->SetText(guild.Name);
    _motto->SetText(guild.Description);
    SetSpendText();
    // OnChanged isn't bound yet, so the loaded name is cleaned, and the create button set, by
    // hand.
    ChangeName(_name->Text());
    SetLevelLimit(guild.Requirement);
    // A profile with an empty Type counts as open.
    SetJoinType(Joining::IsOpen(guild) || guild.Type.empty() ? GuildInfoLimitType::Open : GuildInfoLimitType::Close);
}

void GuildEditWindow::BindButtons() {
    CloseWith(_base->Need<UIButton>("CloseBtn"));
    auto bind = [this](const char* button, Callback act) { _base->Need(button)->OnClick.Set(this, std::move(act)); };
    bind("RandomNameBtn", [this] { ChangeName(GuildEditController::RandomGuildName()); });
    // The editor starts from the badge shown now. Its result comes back through the message
    // registered in Listen, not from this call.
    bind("ReplaceBtn", [this] { System().Open<GuildBadgeEditWindow>({_badge->TeamEmblem()}).Detach(); });
    for (const char* button : {"GuildCreateBtn", "GuildEditBtn"}) bind(button, [this] { Submit().Detach(); });
    // There are two ways of joining, so left and right both switch to the other one.
    for (const char* button : {"ApplyLeftBtn", "ApplyRightBtn"})
        bind(button, [this] {
            SetJoinType(_joinType == GuildInfoLimitType::Open ? GuildInfoLimitType::Close : GuildInfoLimitType::Open);
        });
    BindSteps("LimitLeftBtn", -LevelStep);
    BindSteps("LimitRightBtn", LevelStep);
    _name->OnChanged.Add(this, [this] { ChangeName(_name->Text()); });
    // The text is selected a little later, so that this comes after the touch that gave the focus.
    // input is copied, as the loop is long over by then.
    for (const auto& input : {_name, _motto})
        input->OnFocusIn.Add(this, [this, input] {
            constexpr float AfterTheTouch = 0.1f;
            Tween::Delay(
                AfterTheTouch, [input] { input->SelectAll(); }, *this);
        });
}

// Name and badge

std::string GuildEditWindow::CleanName(const std::string& typed) {
    std::string clean;
    // Starting as if after a blank drops blanks at the front.
    char32_t last = U' ';
    for (char32_t character : Characters(typed)) {
        const bool isBlank = character == U' ' || character == U'\t' || character == U'\n';
        // A blank right after another is dropped, and tabs and line breaks become spaces: "
        // Red\t\tFox" gives "Red Fox". Looking at clean too keeps the front free of blanks after a
        // dropped mark, so "! Fox" gives "Fox". One blank at the end stays, since the player may
        // be about to type the next word.
        const bool isKept = isBlank ? !clean.empty() && last != U' ' : IsLetterOrDigit(character);
        if (isKept) AppendUtf8(clean, isBlank ? U' ' : character);
        last = isBlank ? U' ' : character;
    }
    return clean;
}

void GuildEditWindow::ChangeName(std::string name) {
    name = CleanName(name);
    // A clean name isn't set again, so no loop arises should SetText raise OnChanged.
    if (name != _name->Text()) _name->SetText(name);
    _base->Need("GuildCreateBtn")->SetEnabled(!name.empty());
}

void GuildEditWindow::SetBadge(const TeamEmblem& emblem) {
    // Submit doesn't copy the badge, so it has to go into the profile here as well as into the
    // picture.
    _controller.EditGuild->Emblem = emblem;
    _badge->Initialize(emblem);
}

void GuildEditWindow::SetSpendText() {
    TextFieldUitls::SetEnoughStyleText(_base->Need<UIText>("GuildCreateBtn/SpendTxt"),
                                       Config<GuildConfig>().GuildCreateSpend);
}

// Who may join

void GuildEditWindow::SetLevelLimit(int limit) {
    // Takes the number as it is: the steps clamp before they call, while ShowGuild passes on what
    // the profile holds.
    _levelLimit = limit;
    _base->Need("LimitText")->SetText(std::to_string(limit));
    _base->Need("LimitLeftBtn")->SetEnabled(limit > 0);
    _base->Need("LimitRightBtn")->SetEnabled(limit < _levelLimitMax);
}

void GuildEditWindow::BindSteps(const char* button, int step) {
    auto object = _base->Need(button);
    // Near an end a step gets shorter: with a maximum of 12, 10 goes up to 12, and from there down
    // to 7. The maximum must not be below 0, or std::clamp has no valid range.
    object->OnClick.Set(this, [this, step] { SetLevelLimit(std::clamp(_levelLimit + step, 0, _levelLimitMax)); });
    object->OnTouchBegin.Add(this, [this, step] { Repeat(step).Detach(); });
    object->OnTouchEnd.Add(this, [this] { ++_hold; });
}

// While a finger rests there; a tap is over before.
Task<> GuildEditWindow::Repeat(int step) {
    // Each touch takes a new number and each release raises it again. If a touch makes it 1, the
    // release makes it 2, and the loop that remembers 1 stops at its next look. A later touch gets
    // 3, so an old loop can't take it for its own.
    const int hold = ++_hold;
    // The first step comes after 0.4 seconds and the others 0.1 apart: holding for 0.65 seconds
    // gives three steps.
    for (double wait = 0.4;; wait = 0.1) {
        co_await Seconds(wait);
        if (hold != _hold) co_return;
        SetLevelLimit(std::clamp(_levelLimit + step, 0, _levelLimitMax));
    }
}

void GuildEditWindow::SetJoinType(GuildInfoLimitType type) {
    _joinType = type;
    _base->Need("ApplyText")
        ->SetText(GetLocalizedText(type == GuildInfoLimitType::Open ? "GUILD_TITLE_PUBLIC" : "GUILD_TITLE_PRIVATE"));
}

// To the server

bool GuildEditWindow::CheckInputInvalid(const std::string& text, bool isName) const {
    // An empty name is refused without a tip. An empty motto passes, and Submit puts a standard
    // text in its place.
    if (text.empty()) return isName;
    const TeamProfile& guild = *_controller.EditGuild;
    // What the guild is already called, or already says, passes without a further check.
    if (_controller.HasGuild && text == (isName ? guild.Name : guild.Description)) return false;
    // A motto is a sentence, but none with marks for colours and pictures.
    const bool hasMarks = isName ? BWFObjectManager::HasPunctuation(text) : text.find_first_of("[]{}<>") != text.npos;
    if (!hasMarks && !BWFObjectManager::Instance().HasBadWord(text)) return false;
    UIWindowHelper::ShowTips(GetLocalizedText(isName ? "GUILD_INTERFACE_TIPS_45" : "GUILD_INTERFACE_TIPS_46"));
    return true;
}

Task<> GuildEditWindow::Submit() {
    const int price = Config<GuildConfig>().GuildCreateSpend;
    if (!_controller.HasGuild && !Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::Gem, price, true))
        co_return;
    if (NetworkHelper::TellIfOffline()) co_return;
    // Has to come before the profile is written, since the check compares with the name and motto
    // still in it. A refused name ends it, so there is one tip at most.
    if (CheckInputInvalid(_name->Text(), true) || CheckInputInvalid(_motto->Text(), false)) co_return;
    TeamProfile& guild = *_controller.EditGuild;
    guild.Name = _name->Text();
    guild.Description = _motto->Text().empty() ? GetLocalizedText("GUILD_INTERFACE_TIPS_54") : _motto->Text();
    guild.Requirement = _levelLimit;
    guild.Type = EnumName(_joinType);
    Content()->Need("Loading")->SetVisible(true);
    const bool isDone = co_await _controller.SubmitGuildEditData();
    Content()->Need("Loading")->SetVisible(false);
    const char* sorry = "GUILD_INTERFACE_GUILD_PACK_25";
    const bool isNew = !_controller.HasGuild;
    // A failed founding is left to Joining to explain, a failed change gets a plain tip. Success
    // closes the window, and a new guild is then shown with applause.
    if (!isDone && isNew) co_return co_await Joining::Explain(sorry);
    if (!isDone) co_return UIWindowHelper::ShowTips(GetLocalizedText(sorry));
    CloseWindow();
    if (!isNew) co_return;
    PlaySound(SoundEffect::Applaud);
    Joining::ShowGuildAnew();
}

}  // namespace Game
