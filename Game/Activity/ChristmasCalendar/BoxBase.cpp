/*
 * Draws one box of the calendar and plays its opening. Init has to come first, since it sets the
 * day, the profile and the fly targets that the rest relies on; SetStatus then shows what the day
 * allows. A tap runs OpenBox, which takes the present from the profile, plays the light, lets the
 * icons fly to the targets, reports through Opened and finally shows the rewards. The sparks are
 * two coroutines that run for as long as _isTailing is set.
 */
#include "Game/Activity/ChristmasCalendar/BoxBase.h"

#include <algorithm>
#include <cstdlib>

#include "Engine/Core/Frame.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarWindow.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

static std::string PrefabOf(const std::string& name) {
    return "Assets/Game/ChristmasCalendar/Prefab/" + name + ".prefab";
}

// The shapes differ in the light around them on their own day.
#define CALENDAR_BOX(Shape, Border)                                                               \
    class Shape##Box : public BoxBase {                                                           \
        BoxType Type() const override { return BoxType::Shape; }                                  \
        std::string BorderPath() const override { return PrefabOf("effect_UI_shengdan" Border); } \
    };                                                                                            \
    UI_CLASS(Shape##Box)
CALENDAR_BOX(LeftSquare, "172X151");
CALENDAR_BOX(LeftVertical, "172X314");
CALENDAR_BOX(RightSquare, "209X173");
CALENDAR_BOX(RightVertical, "209X357");
CALENDAR_BOX(RightHorizontal, "429X173");

void BoxBase::Init(bool isLeft, FlyTargets flyTargets) {
    _calendar = Profile<ChristmasCalendarProfile>();
    _isLeft = isLeft;
    _flyTargets = std::move(flyTargets);
    // The day is the number written in the box's own data text; text that doesn't start with a
    // number gives 0.
    _day = std::atoi(DataText.c_str());
    Need("Bg")->SetIcon(CalendarBox::GetBgUrl(Type()));
    Need("BoxTop/TxtDay")->SetText(std::to_string(_day));
    Need("BtnOpen")->OnClick.Set(this, [this] { OpenBox().Detach(); });
    Transition("BtnScale").Play({}, -1);
}

void BoxBase::SetStatus(BoxStatus status) {
    const bool isOpened = status == BoxStatus::Opened, isToday = status == BoxStatus::SameDay;
    SelectPage("Lit", isOpened ? "yes" : "no");
    Need("BoxTop")->SetVisible(!isOpened);
    Need("GraphBorderEffect")->SetVisible(isToday);
    for (const char* part : {"ClaimedIcon", "CompShowRewardRewardIcon"}) Need(part)->SetVisible(isOpened);
    Need("BtnOpen")->SetVisible(isToday || status == BoxStatus::CanOpen);
    Need<UIComponent>("BtnOpen")->SelectPage("SameDay", isToday ? "True" : "False");
    // An opened box is done here: its sparks end and the first reward of its day stays as its
    // icon. The animation of the current day is not touched on this path; OpenBox stops it
    // beforehand.
    if (isOpened) {
        EndTailing();
        const std::vector<Reward> rewards = _calendar->GetReward(_day, _isLeft);
        if (!rewards.empty())
            Need<CommonRewardIconItem>("CompShowRewardRewardIcon")->SetData(rewards.front().Id).Detach();
        return;
    }
    if (!isToday) {
        Transition("SameDay").Stop();
    } else if (!Transition("SameDay").IsPlaying()) {
        // The border effect is made for the authored size, so it is stretched by the ratio to the
        // drawn one. A LeftSquare of 178 by 157 that the layout draws at 356 by 314 gets a scale
        // of 2 in both directions.
        const Vec2 authored = CalendarBox::GetSizeOfBoxType(Type());
        UIHolder::Put(BorderPath(), Need("GraphBorderEffect"), {Width() / authored.X, Height() / authored.Y, 1})
            .Detach();
        Transition("SameDay").Play({}, -1);
    }
    if (status != BoxStatus::Locked) StartTailing();
}

void BoxBase::Sing(bool isWholeStreet) {
    SelectPage("Lit", isWholeStreet ? "all" : "yes");
    if (!Transition("Sing").IsPlaying()) Transition("Sing").Play({}, -1);
}

// Two sparks run around the window, half a lap apart

void BoxBase::StartTailing() {
    // A second call while the sparks run changes nothing, so there is no second pair of loops
    // moving the same two objects.
    if (std::exchange(_isTailing, true)) return;
    RunTail("Tail1", 0).Detach();
    RunTail("Tail2", 2).Detach();
}

void BoxBase::EndTailing() {
    // The flag goes down before the tweens are killed, so that a loop that resumes finds it
    // cleared and leaves instead of starting on the next side.
    _isTailing = false;
    for (const char* name : {"Tail1", "Tail2"}) Tween::KillAllOf(Need(name).Life());
}

Task<> BoxBase::RunTail(const char* name, size_t corner) {
    constexpr float Speed = 200;
    Handle<UIGraph> tail = Need<UIGraph>(name);
    const Handle<UIObject> around = Need("Bg");
    const Vec2 start = around->Position(), size = around->Size();
    // Clockwise from the top left, in the coordinates of Bg. Corners 0 and 2 lie opposite each
    // other, which keeps the two sparks half a lap apart.
    const Vec2 corners[] = {start, start + Vec2{size.X, 0}, start + size, start + Vec2{0, size.Y}};
    tail->SetPosition(corners[corner]);
    if (!tail->Content()) co_await UIHolder::Put(PrefabOf("TailPos1"), tail);
    // The sparks may have been ended while the prefab was loading; then the tail stays hidden and
    // the loop isn't entered.
    tail->SetVisible(_isTailing);
    while (_isTailing) {
        corner = (corner + 1) % std::size(corners);
        const Vec2 from = tail->Position(), to = corners[corner];
        // Time is distance over speed, so long and short sides are passed equally fast: a side of
        // 178 takes 0.89 seconds. After corner 3 comes corner 0 again.
        co_await Tween::FromTo<Vec2>(tail.Life(), from, to, (to - from).Length() / Speed,
                                     [tail](Vec2 place) { tail->SetPosition(place); })
            .SetEase(Ease::Linear)
            .WaitForEnd();
    }
    tail->SetVisible(false);
}

// Opening

Task<> BoxBase::OpenBox() {
    // The profile decides whether the box may be opened; with nothing granted, the box stays as it
    // is.
    Granted present = _calendar->Open(_day, _isLeft, ChristmasCalendarWindow::ClassViewName);
    if (present.IsEmpty()) co_return;
    {
        // Lives until the end of this block, so it is gone before the reward window is shown
        // below.
        TouchHold hold;
        // The boxes of a page share these targets, so what an earlier present left there is hidden
        // first.
        for (const auto& target : _flyTargets) target->SetVisible(false);
        EndTailing();
        Transition("SameDay").Stop();
        SetScale(1);
        Need("BtnOpen")->SetVisible(false);
        Need<UIGraph>("GraphBorderEffect")->SetContent(nullptr);
        co_await UIHolder::Put(PrefabOf("Light"), Need("GraphRewardEffect"));
        Need("GraphRewardEffect")->SetVisible(true);
        SelectPage("Lit", "yes");
        co_await Transition("Open").PlayToEnd();
        co_await ShowRewards(present.Items());
        co_await Seconds(0.1);
        Need("GraphRewardEffect")->SetVisible(false);
        // Has to come before Opened: the page's refresh may switch Lit to "all" through Sing, and
        // SetStatus would set it back to "yes".
        SetStatus(BoxStatus::Opened);
        if (Opened) Opened();
    }
    auto look = std::make_shared<CommonRewardWindowData>();
    // Keeps its own copy of the handles instead of the box, and tests each one, as the targets may
    // be gone when the display ends.
    look->RewardDisplayEndCallBack = [targets = _flyTargets] {
        for (const auto& target : targets)
            if (target) target->SetVisible(false);
    };
    co_await RewardHelper::Show(std::move(present), look);
}

// Out of the window and to the middle of the street, gems first.
Task<> BoxBase::ShowRewards(std::vector<Reward> rewards) {
    // Moves the gems to the front and keeps the order of the others: A, gems, B becomes gems, A,
    // B.
    if (auto gems = std::ranges::find(rewards, CurrencyConfig::Gem, &Reward::Id); gems != rewards.end())
        std::rotate(rewards.begin(), gems, gems + 1);
    // At most two rewards fly; the full present is still passed to RewardHelper::Show by OpenBox.
    const size_t shown = std::min<size_t>(rewards.size(), 2);
    std::vector<Handle<CommonRewardIconItem>> icons, targets;
    SelectPage("Rewards", static_cast<int>(shown) - 1);
    for (size_t i = 0; i < shown; ++i) {
        icons.push_back(Need<CommonRewardIconItem>(Format("CompRewardIcon/CompRewardIcon_{0}", i + 1)));
        // Target 0 is for a single reward, 1 and 2 are for a pair. The list therefore needs three
        // entries, or at() throws on a pair.
        targets.push_back(_flyTargets.at(shown == 1 ? 0 : i + 1));
        co_await icons[i]->SetData(rewards[i].Id);
        co_await targets[i]->SetData(rewards[i].Id);
        icons[i]->SetVisible(true);
    }
    co_await Transition("ShowReward").PlayToEnd();
    // Shared with the callbacks of the flights, which count themselves in. The wait below ends
    // once as many have landed as were started.
    auto landed = std::make_shared<size_t>(0);
    for (size_t i = 0; i < shown; ++i) {
        icons[i]->SetVisible(false);
        IconFlyHelper::PlayIconFlyingAnim(
            icons[i], targets[i], {.IsTweenToTargetSize = true, .LastFlightEndCallBack = [landed, target = targets[i]] {
                                       if (target) target->SetVisible(true);
                                       ++*landed;
                                   }});
    }
    co_await While([landed, shown] { return *landed < shown; });
}

}  // namespace Game
