/*
 * Runs the audience's bubbles from creation to pay-out. InitUI turns the configured entries into
 * bubbles with a fixed worth, and Show lets them out one by one, each flying until it fades or is
 * tapped. A tap sends a message that the panel itself receives once RegisterMessage was called; it
 * shows the worth and passes the entry to that side's combo, which sends its bonus as another
 * message. Buttons, score signs and combo items are used again, so their state flags decide when
 * they may be taken.
 */
#include "Game/DressUpTask/UI/DUTaskLikes.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/DressUpTask/DressUpTaskHelper.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/StylingMessages.h"
#include "Game/DressUpTask/UI/DUTaskScoreItems.h"

namespace Game {

UI_CLASS(DUTaskLikesButton);
UI_CLASS(DUTaskLikesOnceExtendScoreItem);
UI_CLASS(DUTaskLikesTotalExtendScoreItem);
UI_CLASS(DUTaskLikesComboItem);
UI_CLASS(DUTaskLikesComboContent);
UI_CLASS(DUTaskLikesPanel);

static int Nearest(float value) {
    return static_cast<int>(std::nearbyint(value));
}
std::string ExtendScoreText(int score) {
    return (score >= 0 ? "+" : "") + std::to_string(score);
}

// The entry's value is a percentage of the goal: 2 with a goal of 500 is worth 10. What would
// round to nothing still counts 1 or -1, so 0.05 gives 0.25 and then 1; exactly 0 stays 0. It is
// drawn once here, so the worth no longer changes while the bubble waits or flies.
DUTaskLikesDataItem::DUTaskLikesDataItem(const DUTaskLikesEntry& entry, int minGoalScore) : LikesEntry(entry) {
    const float score = entry.RandomValue() * static_cast<float>(minGoalScore) * 0.01f;
    if (score > 0) ExtendScore = std::max(Nearest(score), 1);
    if (score < 0) ExtendScore = std::min(Nearest(score), -1);
}

// A bubble

void DUTaskLikesButton::Constructed() {
    UIButton::Constructed();
    // Show clears this, so a touch that began on the button's former bubble doesn't burst its new
    // one.
    OnTouchBegin.Add(*this, [this] { _isTouchSelected = true; });
    OnClick.Add(*this, [this] {
        if (!_isTouchSelected || !_data) return;
        // First of all: it rules out a second tap, and Fly reads it to know that the bubble is
        // bursting. The data stays until Explode is over, as the receivers of the message read it.
        SetTouchable(false);
        Messages().DispatchMessage(MessageKey::DressUpTask_LikesButtonClick, Handle<DUTaskLikesButton>(this));
        Explode().Detach();
    });
}

void DUTaskLikesButton::Show(bool isSelf, const DUTaskLikesDataItem& data, bool isPk) {
    _isSelf = isSelf;
    _data = data;
    _isPk = isPk;
    _isTouchSelected = false;
    const bool isLike = data.LikesEntry.Type == DUTaskLikesType::Like;
    Need("LoaderIcon")
        ->SetIcon(Format(isLike ? "ui://DressUpTaskScorePackage/Likes_{0}" : "ui://DressUpTaskScorePackage/Dislike_{0}",
                         data.LikesEntry.IconIndex));
    Data = std::string(isLike ? "ClickButton" : "DUTaskBomb");
    SetVisible(true);
    SetTouchable(true);
    Fly().Detach();
}

Task<> DUTaskLikesButton::Fly() {
    const float seconds = LikesEntry().FlyTime, size = LikesEntry().ButtonScale;
    Need("LoaderIcon")->SetAlpha(1);
    Need("LoaderIcon")->SetScale(1);
    Need("Bubble")->SetAlpha(1);
    SetAlpha(0);
    auto fade = [this](float from, float to, Ease way) {
        return Tween::FromTo<float>(*this, from, to, 0.3f, [this](float alpha) { SetAlpha(alpha); }).SetEase(way);
    };
    fade(0, 1, Ease::SineOut);
    fade(1, 0, Ease::SineIn).SetDelay(std::max(0.0f, seconds - 0.3f));
    Tween::FromTo<float>(*this, 0.8f * size, size, seconds / 2, [this](float scale) { SetScale(scale); })
        .SetEase(Ease::Linear)
        .SetLoops(2, true);

    // Short flights go less far. The way is bent, each time by something else.
    const Vec2 start = Position(), end = GetFlyEndPos(1 - 0.2f * std::clamp(2.5f - seconds, 0.0f, 1.0f));
    Vec2 middle = (start + end) / 2;
    const auto bend = static_cast<float>(Random::Shared().Range(-200, 200));
    (std::abs(end.Y - start.Y) > std::abs(end.X - start.X) ? middle.X : middle.Y) += bend;
    // However it is bent, the middle stays at least 50 inwards of the start and no more than 50
    // below it.
    middle.X = _isSelf ? std::max(middle.X, start.X + 50) : std::min(middle.X, start.X - 50);
    middle.Y = std::min(middle.Y, start.Y + 50);
    // At t = 0.5 the curve takes a quarter each of start and end and half of pull. On one axis,
    // start 0, end 100 and middle 80 give a pull of 110, and 0 + 55 + 25 is 80 again.
    const Vec2 pull = middle * 2 - (start + end) / 2;  // so that the curve runs through the middle
    co_await Tween::FromTo<float>(
        *this, 0, 1, seconds,
        [=, this](float t) { SetPosition(start * ((1 - t) * (1 - t)) + pull * (2 * t * (1 - t)) + end * (t * t)); })
        .SetEase(Ease::Linear)
        .WaitForEnd();
    if (IsTouchable()) UseEnd();  // else it bursts just now
}

// Picks a distance inwards and derives the height from it: near goals lie high, far ones low. Y
// grows downwards, so the height is subtracted at the end.
Vec2 DUTaskLikesButton::GetFlyEndPos(float share) const {
    const float width = UIRoot::Get().Width();
    float low = 200, high = 1200;
    if (_isPk) {  // not across the line between the two
        // With a width of 2000 and an own bubble at X 100, high is the lesser of 800 and 600, and
        // low stays 200. Low keeps at least 50 below high, or the division for part could be by
        // zero.
        high = std::min(1000.0f, 0.4f * width);
        high = std::min(high, _isSelf ? width / 2 - X() - 300 : X() - width / 2 - 100);
        low = std::min(200.0f, high - 50);
    }
    const float distance = Random::Shared().Range(low, high), part = (distance - low) / (high - low);
    const float least = std::min(100.0f, Y() - 350);
    // Rise falls from near to far. The second term matters where a contest narrows the range: with
    // 200 to 300, a distance of 300 has part 1 but still a rise of 0.25.
    const float rise = distance < 400 ? std::max(1 - part, 1 - distance / 400) : 1 - part;
    const float height = least + (Y() - 300 - least) * rise;
    // The middle of the range is stretched most, by 1.3 at part 0.5 and not at all at either end.
    const float further = (1 + 0.3f * (1 - std::abs(2 * part - 1))) * share;
    return {X() + (_isSelf ? distance : -distance) * further, Y() - further * height};
}

Task<> DUTaskLikesButton::Explode() {
    // The flight and both fades would otherwise go on moving and dimming the bubble while it
    // bursts.
    Tween::KillAllOf(*this);
    SetAlpha(1);
    Transition(LikesEntry().Type == DUTaskLikesType::Like ? "Likes" : "Dislike").Play();
    Transition("Explode").Play();
    co_await Milliseconds(1000);
    UseEnd();
}
void DUTaskLikesButton::UseEnd() {
    SetVisible(false);
    // An empty _data is what marks the button as free for TakeFree.
    _data.reset();
}

// Its worth

Task<> DUTaskLikesOnceExtendScoreItem::Show(DUTaskLikesType type, int score) {
    auto base = Need<UIComponent>("CompBase");
    base->Need("TextExtendScore")->SetText(ExtendScoreText(score));
    base->SelectPage("Type", EnumName(type));
    SetVisible(true);
    _isShowing = true;
    co_await Transition("Show").PlayToEnd();
    _isShowing = false;
    SetVisible(false);
}

void DUTaskLikesTotalExtendScoreItem::Constructed() {
    UIComponent::Constructed();
    Need("TextExtendScore")->SetText(ExtendScoreText(0));
}
void DUTaskLikesTotalExtendScoreItem::AddScore(int score) {
    // The sum counts at once, while the text climbs from what it shows now: 10, then 5 more while
    // it says 6, makes it count from 6 to 15.
    _extendScore += score;
    auto text = Need("TextExtendScore");
    CountUp(text, _shownScore, _extendScore, 0.3f, [this, text](int shown) {
        _shownScore = shown;
        text->SetText(std::to_string(shown));
    }).Detach();
    Transition(score >= 0 ? "Add" : "Reduce").Play();
}

// Combos

void DUTaskLikesComboItem::Begin(const DUTaskLikesEntry& likes, int minGoalScore) {
    _likes = likes;
    _minGoalScore = minGoalScore;
    _comboCount = _extendScore = 0;
    Need("CompComboValue/LoaderIcon")
        ->SetIcon(Format("ui://DressUpTaskScorePackage/Likes_Combo_{0}", _likes.IconIndex));
    Need("CompComboScore/TextExtendScore")->SetText("");
    SetVisible(false);
    // Taken from now on, though still invisible: one bubble alone isn't a combo yet.
    _isShow = true;
}
void DUTaskLikesComboItem::SetCombo() {
    const int before = _comboCount++;
    if (!IsCombo()) return;
    // Each bubble after the first adds the same share, and the bonus is worked out anew rather
    // than summed. With an addition of 2 and a goal of 500, the third has before = 2 and makes it
    // 20.
    _extendScore = std::max(
        Nearest(_likes.ComboAddition * static_cast<float>(before) * 0.01f * static_cast<float>(_minGoalScore)), 1);
    for (const char* name : {"CompComboValue/TextCombo", "CompComboValue/TextComboShadow"}) {
        auto text = Need(name);
        text->SetText(Format("[size=36]x[/size]{0}", _comboCount));
        // A quick next tap can come while the last swelling still runs; it is ended and undone
        // first.
        Tween::KillAllOf(text.Life());
        text->SetScale(1);
        if (_comboCount > 2)
            Tween::FromTo<float>(text.Life(), 1, 1.4f, 0.1f, [text](float scale) {
                text->SetScale(scale);
            }).SetLoops(2, true);
    }
    if (_comboCount > 2) return;
    Transition("Show").Play();
    SetVisible(true);
}
Task<> DUTaskLikesComboItem::ShowExtendScore() {
    Need("CompComboScore/TextExtendScore")->SetText(ExtendScoreText(_extendScore));
    co_await Transition("ToScore").PlayToEnd();
    UseEnd();
}
void DUTaskLikesComboItem::UseEnd() {
    SetVisible(false);
    _isShow = false;
}

void DUTaskLikesComboContent::InitData(int minGoalScore, bool isSelf) {
    _minGoalScore = minGoalScore;
    _isSelf = isSelf;
}
void DUTaskLikesComboContent::OnClickLikesButtonHandler(const DUTaskLikesEntry& likes) {
    if (likes.Type == DUTaskLikesType::Dislike) return ComboEnd();
    if (!_current || _current->IconIndex() != likes.IconIndex) {
        // Before the search, since the item of a single bubble is freed at once and can be taken
        // again.
        ComboEnd();
        auto free = std::ranges::find_if(_items, [](const auto& item) { return !item->IsShow(); });
        if (free == _items.end()) {
            auto item = UIPackage::Create<DUTaskLikesComboItem>("ui://DressUpTaskScorePackage/CompLikesComboItem");
            if (!item) return;
            free = _items.insert(_items.end(), item);
        }
        _current = *free;
        Insert(_current, 0);  // below those that still turn into score
        _current->SetPosition({});
        _current->Begin(likes, _minGoalScore);
    }
    _current->SetCombo();
}
void DUTaskLikesComboContent::ComboEnd() {
    // _current is emptied first, so a second call finds nothing and a combo pays once.
    Handle<DUTaskLikesComboItem> ended = std::exchange(_current, nullptr);
    if (!ended) return;
    if (ended->IsCombo())
        PlayComboToScoreAnimation(ended).Detach();
    else
        ended->UseEnd();
}
Task<> DUTaskLikesComboContent::PlayComboToScoreAnimation(Handle<DUTaskLikesComboItem> item) {
    ++_playing;
    // Score and side are copied, so the message doesn't depend on the item, which is free for
    // another combo once its transition ends.
    Common::DelayCallLinkObj(*this, 0.5f, [score = item->ExtendScore(), isSelf = _isSelf] {
        Messages().DispatchMessage(MessageKey::DressUpTask_ComboToExtendScore, score, isSelf);
    });
    co_await item->ShowExtendScore();
    --_playing;
}

// The stage

int DUTaskLikesPanel::GetMinGoalScore(const DressUpTaskData& task) {
    // The daily goal goes first, then in a contest the score of the rival's clothing, then the
    // entry's first goal; 500 stands in when there is none.
    if (const DressUpDailyTaskData* daily = task.AsDressUpDailyTaskData()) return daily->GoalValue;
    const DressUpTaskEntry* entry = task.TaskEntry();
    if (entry && task.IsSystemPKTask())
        return DressUpTaskHelper::QueryScore(entry->NpcClothing, ScoreExhibitionPartType::All, entry->StyleRequirements,
                                             entry->LabelRequirements);
    return entry && !entry->GoalValue.empty() ? entry->GoalValue.front() : 500;
}

Handle<DUTaskLikesComboContent> DUTaskLikesPanel::Combo(bool isSelf) const {
    return Need<DUTaskLikesComboContent>(isSelf ? "CompLeftCombo" : "CompRightCombo");
}

void DUTaskLikesPanel::InitUI(std::shared_ptr<DressUpTaskData> task) {
    _task = std::move(task);
    const int minGoalScore = GetMinGoalScore(*_task);
    for (bool isSelf : {true, false}) {
        Combo(isSelf)->InitData(minGoalScore, isSelf);
        _bubbles[isSelf].clear();
        if (!isSelf && !_task->IsPKTask()) continue;
        for (const DUTaskLikesEntry& entry : Config<DressUpTaskCustomizeConfig>().QueryLikesBubbleData(isSelf))
            _bubbles[isSelf].emplace_back(entry, minGoalScore);
    }
}
void DUTaskLikesPanel::RegisterMessage() {
    // The registration hangs on an object of its own, so it can end while the panel lives on; a
    // second call replaces the old one.
    _listener = std::make_unique<Listener>();
    Messages().RegisterMessage(MessageKey::DressUpTask_LikesButtonClick, *_listener,
                               [this](const Handle<DUTaskLikesButton>& button) {
                                   ShowOneExtendScoreItem(button).Detach();
                                   Combo(button->IsSelf())->OnClickLikesButtonHandler(button->LikesEntry());
                               });
}
void DUTaskLikesPanel::UnregisterMessage() {
    _listener = nullptr;
}

Task<> DUTaskLikesPanel::Show() {
    co_await Milliseconds(200);
    auto hint = Need("TapHint");
    hint->SetVisible(!Profile<DressUpTaskProfile>()->IsCanShowDailyTask);  // until she has seen one to its end
    // The three run side by side, so the waits below take as long as the slowest of them.
    Task<> countdown = ShowCountdown(), own = ShowLikesBubble(true), rival = ShowLikesBubble(false);
    co_await countdown;
    co_await own;
    co_await rival;
    hint->SetVisible(false);
    // Only now, as the last bubble can still lengthen a combo.
    co_await ComboToExtendScore();
}
void DUTaskLikesPanel::Hide() {
    Tween::FromTo<float>(*this, Alpha(), 0, 0.2f, [this](float alpha) { SetAlpha(alpha); }).OnComplete([this] {
        SetVisible(false);
    });
}

Task<> DUTaskLikesPanel::ComboToExtendScore() {
    for (bool isSelf : {true, false}) Combo(isSelf)->ComboEnd();
    auto isPlaying = [this] {
        return Combo(true)->IsPlayingComboToScoreAnim() || Combo(false)->IsPlayingComboToScoreAnim();
    };
    if (!isPlaying()) co_return;
    co_await While(isPlaying);
    co_await Milliseconds(1000);
}

Task<> DUTaskLikesPanel::ShowCountdown() {
    const auto& config = Config<DressUpTaskCustomizeConfig>();
    // As long as the bubbles keep coming: 10 of them 1.5 seconds apart make 15.
    float left = config.LikesBubbleCreateInterval * static_cast<float>(config.LikesBubbleMaxAmount);
    auto clock = Need<UIComponent>("CompLikesCD");
    auto text = clock->Need("CompBase/TextCD");
    clock->SetVisible(true);
    auto& change = clock->Transition("Change");
    change.OnLabel("ChangeText", [&left, text, clock] {
        const int seconds = Nearest(left);
        text->SetText(seconds < 1 ? "" : std::to_string(seconds));
        clock->Need("ImageBg")->SetVisible(seconds >= 1);
    });
    for (; left > 0; left -= 1) {
        change.Play();
        // A broken rest is waited out too: 2.5 takes 1, 1 and 0.5 seconds.
        co_await Seconds(std::min(1.0f, left));
    }
    co_await change.PlayToEnd();
    // The handler holds a reference to left, which goes with this function, so it is replaced
    // before the end.
    change.OnLabel("ChangeText", [] {});
    clock->SetVisible(false);
}

bool DUTaskLikesPanel::IsAnyShowing() const {
    return std::ranges::any_of(_buttons, [](const auto& button) { return button->IsShowing(); }) ||
           std::ranges::any_of(_scores, [](const auto& score) { return score->IsShowing(); });
}

Task<> DUTaskLikesPanel::ShowLikesBubble(bool isSelf) {
    if (!isSelf && !_task->IsPKTask()) co_return;
    const auto& config = Config<DressUpTaskCustomizeConfig>();
    for (int i = 0; i < config.LikesBubbleMaxAmount; ++i) {
        ShowOneLikesButton(isSelf);
        co_await Seconds(config.LikesBubbleCreateInterval);
    }
    // Buttons and scores are shared by both sides, so each side waits for the other's too.
    co_await While([this] { return IsAnyShowing(); });
}

// One that is free, or a new one.
template <class Item>
static Handle<Item> TakeFree(std::vector<Handle<Item>>& items, UIComponent& parent, const char* component) {
    auto free = std::ranges::find_if(items, [](const auto& item) { return !item->IsShowing(); });
    if (free == items.end()) {
        auto item = UIPackage::Create<Item>(std::string("ui://DressUpTaskScorePackage/") + component);
        if (!item) return nullptr;
        parent.Add(item);
        free = items.insert(items.end(), item);
    }
    (*free)->SetVisible(false);
    // A reused one would otherwise lie below those added after it.
    parent.MoveToTop(**free);
    return *free;
}

void DUTaskLikesPanel::ShowOneLikesButton(bool isSelf) {
    auto& waiting = _bubbles[isSelf];
    if (waiting.empty()) return;
    auto button = TakeFree(_buttons, *this, "BtnLikes");
    if (!button) return;
    Random& random = Random::Shared();
    Vec2 place = Need(isSelf ? "GraphLeftNode" : "GraphRightNode")->Position() - Vec2{100, 100};
    if (random.Range(0, 100) < 50)
        place.Y += static_cast<float>(random.Range(-600, 0));
    else
        place.X += static_cast<float>(isSelf ? random.Range(0, 600) : random.Range(-600, 0));
    button->SetPosition(place);
    const auto next = waiting.begin() + random.Range(0, static_cast<int>(waiting.size()));
    button->Show(isSelf, *next, _task->IsPKTask());
    // After Show, which keeps a copy: next points into waiting and is invalid from here on. Taking
    // it out keeps the same bubble from coming twice.
    waiting.erase(next);
}

Task<> DUTaskLikesPanel::ShowOneExtendScoreItem(Handle<DUTaskLikesButton> button) {
    const DUTaskLikesType type = button->LikesEntry().Type;
    const int score = button->ExtendScore();
    co_await Milliseconds(200);
    auto item = TakeFree(_scores, *this, "CompOnceExtendScoreItem");
    if (!item) co_return;
    item->SetTouchable(false);
    const float half = (button->Width() - item->Width()) / 2;
    item->SetPosition(button->Position() + Vec2{half, half + 50});
    co_await item->Show(type, score);
}

}  // namespace Game
