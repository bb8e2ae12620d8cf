/*
 * Turns the state of one activity into a menu entry: caption, countdown, rank, bubble, badge and
 * the flight of collected score. Initialize binds the activity and registers for messages; after
 * that RefreshUI redraws the entry when its data changes or a countdown ends. Optional parts
 * depend on which side menu interfaces the activity also implements, so an activity without one
 * simply lacks that part. The bubble and the score share _playBubbleTextGrow: GrowText waits for
 * it, and PlayScore sets it once the flight has ended. An unavailable activity announces that its
 * entry is closed instead of being drawn.
 */
#include "Game/MainHud/ActivityButton.h"

#include <algorithm>

#include "Engine/Core/Answered.h"
#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/TownDisplayMessages.h"
#include "Game/MainTown/TownWindowMessages.h"
#include "Game/Store/PackSale.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(ActivityButton);

// Into place

void ActivityButton::Constructed() {
    SideMenuButton::Constructed();
    _textStatus = _baseNode->Need("TextStatus");
    _imageStatusBg = _baseNode->Need("StatusBg");
    _tipBubble = _baseNode->Need<UIComponent>("TipBubble");
    _tipsBubbleText = _tipBubble->Need<UIText>("Text");
}

Task<> ActivityButton::Initialize(Handle<IActivity> activity) {
    // Everything below asks the activity through _data, GetActivityName() included, so it is set
    // first.
    _data = activity;
    MenuType menu = _data->GetMenuType();
    SetName(GetActivityName());  // lessons find it by that
    _baseNode->SelectPage("Type", EnumName(menu));
    _tipBubble->SelectPage("Type", menu == MenuType::Right ? "right" : "left");
    // The layout holds two score items, and the menu's side decides which one this entry uses from
    // now on.
    _getScoreItem = _baseNode->Need<UIComponent>(menu == MenuType::Right ? "GetScoreItem" : "GetScoreItemVertical");
    if (auto scored = _data.As<ISideMenuScore>())
        _getScoreItem->Need("ScoreIcon")->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", scored->ScoreId()));
    ShowDiscount();
    OnClick.Set(this, [this] { _data->OnClick(this); });
    _redPoint =
        RedPointEventSystem::Instance().Init(_data->GetRedPointEventType(), this, RedPointType::Normal, -93, -10);
    // Listening begins before the icon is awaited, so a change announced while it loads is not
    // missed.
    ListenToMessages();
    co_await InitUI(co_await IconNameOf(_data));
}

// The activity's own icon name counts only if an asset exists at its address; otherwise the
// activity's name is used. An empty name skips the asset check altogether.
Task<std::string> ActivityButton::IconNameOf(Handle<IActivity> activity) {
    std::string own = activity->GetMenuIconName();
    bool hasOwn = !own.empty() && co_await AssetsManager::Instance().CheckAssetExist(IconAddress(own));
    co_return hasOwn ? own : activity->GetActivityName();
}

void ActivityButton::ListenToMessages() {
    Messages().RegisterMessage(MessageKey::MainTown_StartCheckActivityGuide, this, &ActivityButton::CheckGuide);
    Messages().RegisterMessage(MessageKey::MainMapWindow_ShowEnd, this, &ActivityButton::CheckShowGetScore);
    Messages().RegisterMessage(MessageKey::MainMapWindow_CheckShowGetScoreAndKey, this,
                               &ActivityButton::CheckShowGetScore);
    Messages().RegisterMessage(MessageKey::ServerActivity_RefreshData, this, &ActivityButton::RefreshData);
}

void ActivityButton::RefreshData(const std::string& activityName) {
    // The message reaches the entries of other activities too, so each compares the name with its
    // own.
    if (activityName == GetActivityName()) RefreshUI();
}

void ActivityButton::CheckGuide() {
    ActivityStatus status = _data->GetStatus();
    // The comparison relies on the order in which ActivityStatus declares its values: whatever
    // lies from NoQualifyJoin to IsActive passes. The list is then asked to open whether or not a
    // guide was triggered.
    if (status < ActivityStatus::NoQualifyJoin || status > ActivityStatus::IsActive) return;
    Guides().CheckGuideTrigger<TriggerGuideType::ShowEntry>({GetActivityName()});
    Messages().DispatchMessage(MessageKey::MainMapWindow_OpenList);
}

// What the event says

void ActivityButton::RefreshUI() {
    // Both are hidden first, because some captions show no text at all and would otherwise leave
    // the previous one standing.
    _textStatus->SetVisible(false);
    _imageStatusBg->SetVisible(false);
    if (_data->GetStatus() == ActivityStatus::Unavailable) {  // the menu may take this entry away in this call
        Messages().DispatchMessage(MessageKey::ActivityEntryClosed, GetActivityName());
        return;
    }
    ShowCaption();
    ShowRank();
    ShowTipsBubble();
    PlayIcon(_data->GetMenuIconAnimation());
    if (_redPoint) _redPoint->Notify();
}

// The activity's own choice of caption comes first, and only Usual goes on to the status. The old
// countdown is stopped before that, since just some of the branches start a new one. An activity
// without ISideMenuTime has a default DateTime as its end.
void ActivityButton::ShowCaption() {
    auto timed = _data.As<ISideMenuTime>();
    DateTime end = timed ? timed->EndDateTime() : DateTime();
    StopCountDown();
    switch (_data->GetMenuCaption()) {
        case MenuCaption::Description: return ShowDescription();
        case MenuCaption::TimeLeft: SetEndTime(end); return ShowCountDown();
        case MenuCaption::NoTime: return ShowText(NoTimeLeft());
        case MenuCaption::Play: return ShowText(StringUtils::GetLocalizedString("BUTTON_PLAY"));
        case MenuCaption::Usual: break;
    }
    switch (_data->GetStatus()) {
        // Before the opening the countdown runs to the start, not to the end as in the cases
        // below.
        case ActivityStatus::WaitingActive: return ShowTimeUntil(timed ? timed->StartDateTime() : end, "ICON_TIPS_OPENS_IN");
        case ActivityStatus::NoQualifyJoin:
        case ActivityStatus::IsWaitJoin:
        case ActivityStatus::IsActive:
        case ActivityStatus::SettledButNoReward: return ShowTimeUntil(end);
        case ActivityStatus::InSettle:
        case ActivityStatus::SettledAndWaitReceiveRewards:
        case ActivityStatus::IsJustShow: return ShowResults();
        case ActivityStatus::Unavailable:
        // RefreshUI has hidden the text already, so returning here leaves the caption empty.
        case ActivityStatus::IsMissedThisEvent: return;
    }
}

// A list of the best is counted first, which takes its time.
void ActivityButton::ShowResults() {
    auto timed = _data.As<ISideMenuTime>();
    std::optional<DateTime> counted = timed ? timed->GetSettleDateTime() : std::nullopt;
    // Counting needs three things: the status InSettle, a settle date, and time left until it.
    // Once that time is over, TimeEndAction refreshes the entry, the last condition fails, and the
    // results text takes the countdown's place.
    bool isCounting =
        _data->GetStatus() == ActivityStatus::InSettle && counted && TimeKit::GetTimeSpanByDate(*counted) > 0;
    if (!isCounting) return ShowText(StringUtils::GetLocalizedString("ICON_TIPS_RESULTS"));
    ShowTimeUntil(*counted, "GUILD_TITLE_COUNTING");
}

void ActivityButton::ShowTimeUntil(DateTime end, const char* meaning) {
    // A description in the configuration takes precedence over words and countdown alike, whatever
    // the caller passed as meaning.
    if (!Config<ActivityConfig>().GetDesTextIdByActivityName(GetActivityName()).empty()) return ShowDescription();
    // Without a meaning, the configured name stands above the countdown. If that is empty too,
    // text and background stay hidden and the countdown stands alone.
    const std::string words = meaning ? meaning : Config<ActivityConfig>().GetNameIdByActivityName(GetActivityName());
    if (!words.empty()) _textStatus->SetText(StringUtils::GetLocalizedString(words));
    _textStatus->SetVisible(!words.empty());
    _imageStatusBg->SetVisible(!words.empty());
    SetEndTime(end);
    ShowCountDown();
}

void ActivityButton::ShowDescription() {
    ShowText(StringUtils::GetLocalizedString(Config<ActivityConfig>().GetDesTextIdByActivityName(GetActivityName())));
}

// Without a rank, both text and background are hidden. A rank of 3 gives the text "#3" and the
// icon "rank3".
void ActivityButton::ShowRank() {
    auto ranked = _data.As<ISideMenuRank>();
    std::optional<int> rank = ranked ? ranked->ShownRank() : std::nullopt;
    Handle<UIObject> text = _baseNode->Need("TextRank"), back = _baseNode->Need("RankBg");
    text->SetVisible(rank.has_value());
    back->SetVisible(rank.has_value());
    if (!rank) return;
    text->SetText(Format("#{0}", *rank));
    back->SetIcon(Format("ui://MainMapPackage/rank{0}", *rank));
}

// Called once from Initialize and not from RefreshUI, because each call adds another sign to the
// node. A discount of zero or less gets no sign.
void ActivityButton::ShowDiscount() {
    auto offer = _data.As<ISideMenuDiscount>();
    if (!offer || offer->ShownDiscount() <= 0) return;
    auto sign = UIPackage::Create<UIComponent>("ui://MainMapPackage/WeekendGIftDiscount");
    if (!sign) return;
    sign->SetPosition({7, 21});
    sign->Need("DiscountText")->SetText(DiscountText(offer->ShownDiscount()));
    _baseNode->Add(sign);
}

// The bubble

void ActivityButton::ShowTipsBubble() {
    auto source = _data.As<ISideMenuBubble>();
    bool isShown = source && source->BubbleEnabled();
    _tipBubble->SetVisible(isShown);
    if (!isShown) return;
    std::string icon = source->ShowBubbleIconUrl(), text = source->ShowBubbleText();
    if (!icon.empty()) _tipBubble->Need("ImageIcon")->SetIcon(icon);
    // Page 1 is the bubble without an icon, page 0 the one with it. The page is chosen before the
    // check for text, so it is right for a bubble that shows only an icon.
    _tipBubble->SelectPage("TextCtr", icon.empty() ? 1 : 0);
    if (text.empty()) return;
    // A number that should grow clears the flag, so GrowText waits for the score to land. Any
    // other text sets it and is shown at once, which also releases a GrowText that is still
    // waiting.
    _playBubbleTextGrow = !source->BubbleNumberGrowEnabled();
    if (_playBubbleTextGrow)
        ShowBubbleText(text);
    else
        GrowText().Detach();
}

void ActivityButton::ShowBubbleText(const std::string& text) {
    constexpr float Widest = 130;
    // The text is first given its natural size, both to measure it and to undo the fixed width a
    // longer text may have left. One 90 wide stays as it is; one 200 wide is set to 130 and shrunk
    // to fit.
    _tipsBubbleText->SetSizing(TextSizing::Both);
    _tipsBubbleText->SetText(_data.As<ISideMenuBubble>()->GetBubbleStyle(text));
    if (_tipsBubbleText->Width() <= Widest) return;
    _tipsBubbleText->SetSizing(TextSizing::Shrink);
    _tipsBubbleText->SetWidth(Widest);
}

Task<> ActivityButton::GrowText() {
    auto source = _data.As<ISideMenuBubble>();
    int from = source->BubbleNumber();
    ShowBubbleText(std::to_string(from));
    // A run that is already waiting will do the growing, so a further call only renews the
    // starting number. The flag's clean-up is set up after this line; otherwise the early return
    // would clear the flag of the run still under way.
    if (std::exchange(_isGrowing, true)) co_return;
    // The entry may be gone by the time the coroutine ends, so the flag is reset through a handle
    // and not through this.
    AtScopeEnd done([entry = Handle<ActivityButton>(this)] {
        if (entry) entry->_isGrowing = false;
    });
    co_await Until([this] { return _playBubbleTextGrow; });
    // The target is read after the wait, so it is the value of that moment. Text that is not a
    // number is shown as it stands.
    std::string text = source->ShowBubbleText();
    if (!IsNumber(text)) co_return ShowBubbleText(text);
    // If no integer can be read from the text, the tween runs from the starting number to itself,
    // and the number stays put.
    _growth = Tween::FromTo<int>(*this, from, ReadInt(text).value_or(from), 0.6f, [this](int number) {
                  ShowBubbleText(std::to_string(number));
              }).SetEase(Ease::Linear);
    co_await _growth.WaitForEnd();
}

// Accepts one leading minus and at most one point, and the last character must be a digit. So
// "-12", "3.5" and ".5" pass, while "", "-", "5.", "+5" and "1.2.3" do not.
bool ActivityButton::IsNumber(std::string_view text) {
    if (text.starts_with('-')) text.remove_prefix(1);
    bool endsInDigit = !text.empty() && text.back() >= '0' && text.back() <= '9';
    return endsInDigit && text.find_first_not_of("0123456789.") == std::string_view::npos &&
           std::ranges::count(text, '.') <= 1;
}

// Collected score

void ActivityButton::CheckShowGetScore() {
    // During a dialogue the activity is not even asked for its score; a later message asks again.
    if (DialogueManager::Instance()->InDialogue()) return;
    auto scored = _data.As<ISideMenuScore>();
    std::optional<int> score = scored ? scored->CheckShowGetScore() : std::nullopt;
    if (score) PlayScore(scored, *score).Detach();
}

int ActivityButton::ScoreTurn() const {
    auto scored = _data.As<ISideMenuScore>();
    return scored ? scored->ScoreTurn() : 0;
}

Task<> ActivityButton::PlayScore(Handle<ISideMenuScore> scored, int score) {
    constexpr float EffectSize = 35;
    // The hold lives in the coroutine's frame, so it lasts through the flight and the shake and
    // ends on whichever way the coroutine is left.
    TouchHold hold;
    _isPlayingAnimation = true;
    AtScopeEnd done([entry = Handle<ActivityButton>(this)] {
        if (entry) entry->_isPlayingAnimation = false;
    });
    _getScoreItem->Need<UIText>("ScoreText")->SetVar("Des", Format("+{0}", score)).ApplyVars();
    UITransition& flight =
        _getScoreItem->Transition(_data->GetMenuType() == MenuType::Down ? "GetScoreDown" : "GetScoreRight");
    // The effect is created on the first flight and kept for later ones, switched on and off
    // around each. If creation yields nothing, the score flies without it, and the next flight
    // tries again.
    if (!_getScoreItemEffectObj) {
        const char* colour = scored->ScoreId() == CurrencyConfig::Gem ? "Blue" : "Yellow";
        _getScoreItemEffectObj = co_await ToolkitUtils::CreateObjectToGGraph(
            Format("Assets/Game/Effect/ActivityEntry/Effect_UI_ActivityEntryScore_{0}.prefab", colour),
            _getScoreItem->Need<UIGraph>("GraphEffect"), EffectSize);
    }
    if (_getScoreItemEffectObj) _getScoreItemEffectObj->SetActive(true);
    co_await flight.PlayToEnd();
    if (_getScoreItemEffectObj) _getScoreItemEffectObj->SetActive(false);
    // Only now may the bubble's number grow: GrowText has been waiting for this flag.
    _playBubbleTextGrow = true;
    // The shake reports its end through a callback, which is turned into something to await.
    // Without that, the touch hold and the playing flag would end while the node is still shaking.
    co_await Answered(
        [&](TaskSource<> shaken) { ToolkitUtils::DOShakeScale(_baseNode, 1.4f, 0.3f, [shaken] { shaken.Set(); }); });
}

}  // namespace Game
