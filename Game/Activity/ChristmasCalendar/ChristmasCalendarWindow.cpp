/*
 * Runs the street's window: two pages that share three flying reward icons, a letter that tells
 * how far the player is, and an arrow between the sides. Initialize sets up the pages one after
 * the other; from then on a page's Changed callback, a timer and each change of side lead to
 * ShowWords, which reads the state anew for the side that _isLeft names. While touch is disabled,
 * neither the timer's check nor closing goes through.
 */
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Activity/ChristmasCalendar/CalendarMessages.h"
#include "Game/Activity/ChristmasCalendar/CalendarPages.h"
#include "Game/Activity/ChristmasCalendar/CalendarSong.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarHelpWindow.h"
#include "Game/Audio/MusicMessages.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(ChristmasCalendarWindow);

ChristmasCalendarWindow::ChristmasCalendarWindow() : _song(std::make_unique<CalendarSong>()) {}
// Defined here because the header only declares CalendarSong, and unique_ptr needs the whole type
// to delete it.
ChristmasCalendarWindow::~ChristmasCalendarWindow() = default;

Task<> ChristmasCalendarWindow::Initialize() {
    // Not awaited, since once the music is heard Play goes round without end and Initialize would
    // never finish.
    _song->Play().Detach();
    _calendar = Profile<ChristmasCalendarProfile>();
    Handle<UIComponent> root = Content()->Need<UIComponent>("RootNode");
    CloseWith(root->Need<UIButton>("BtnClose"));
    _left = root->Need<CalendarPage>("Street/Left");
    _right = root->Need<CalendarPage>("Street/Right");
    _arrow = root->Need("Street/BtnArrow");
    _arrow->OnClick.Add(this, [this] { ChangePage().Detach(); });
    ShowCountdown(root->Need("Time/TimerText"), _calendar->EndDateTime());
    ToolkitUtils::CreateObjectToGGraph("Assets/Game/ChristmasCalendar/Prefab/Snow.prefab", root->Need<UIGraph>("Snow"),
                                       100)
        .Detach();
    BoxBase::FlyTargets targets;
    for (int i = 1; i <= 3; ++i) targets.push_back(root->Need<CommonRewardIconItem>(Format("CompRewardIcon_{0}", i)));
    for (const auto& page : {_left, _right}) {
        // Set before Init, so a change the page reports while it is being set up already reaches
        // the letter.
        page->Changed = [this] { ShowWords(); };
        co_await page->Init(targets);
    }
    ShowWords();
    auto look = [this] {
        if (!UITouchController::IsEnabled()) return;  // a present is on its way
        for (const auto& page : {_left, _right}) page->CheckDay();
        ShowWords();
    };
    // A day can begin while the window is open, so both pages are asked every second.
    Timer::Register(1, look, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

void ChristmasCalendarWindow::OnShown() {
    UIWindowView::OnShown();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
    if (_calendar->IsJoined || _calendar->GetStatus() != ActivityStatus::IsActive) return;
    // Marked and saved at the first showing during the event, so the login message goes out and
    // the help opens just once.
    _calendar->IsJoined = true;
    _calendar->SaveToCache();
    Messages().DispatchMessage(MessageKey::ChristmasCalendar_Login, _calendar->GetActivityName(),
                               _calendar->GetCurDayNum());
    System().Open<ChristmasCalendarHelpWindow>().Detach();
}

void ChristmasCalendarWindow::ShowWords() {
    const Handle<CalendarPage> page = _isLeft ? _left : _right;
    const int lit = page->LitWindows();
    // The first match wins. Of 14 windows, 14 lit give WON and 13 give LAST, even if an earlier
    // day was missed; below that a missed day goes before HALF, which needs at least 7.
    const char* word = page->IsComplete()              ? "WON"
                       : lit == CalendarPage::Days - 1 ? "LAST"
                       : _calendar->HasMissed(_isLeft) ? "MISSED"
                       : lit >= CalendarPage::Days / 2 ? "HALF"
                                                       : "FIRST";
    Handle<UIComponent> root = Content()->Need<UIComponent>("RootNode");
    root->Need("Letter/Words")
        ->SetText(StringUtils::GetLocalizedString(Format("CHRISTMAS_ADVENT_CALENDAR_WORDS_{0}", word), lit));
    // The mark on the arrow speaks of the other side, the one the player would walk to.
    _arrow.As<UIComponent>()->Need("Waits")->SetVisible(_calendar->WaitingBoxes(!_isLeft) > 0);
}

// The left side is drawn in front of the other one and moves aside. The signpost stands where it can be seen on any
// screen.
Task<> ChristmasCalendarWindow::ChangePage() {
    constexpr float Front = 1655, Aside = -250, FrontSign = 2315;
    TouchHold hold;
    // Turned before the first wait, so whatever calls ShowWords during the slide already speaks of
    // the new side.
    _isLeft = !_isLeft;
    _arrow->SetScale({_isLeft ? 1.0f : -1.0f, 1});
    auto fade = [arrow = _arrow](float to) {
        Tween::FromTo<float>(arrow.Life(), arrow->Alpha(), to, 0.1f, [arrow](float alpha) { arrow->SetAlpha(alpha); });
    };
    fade(0);
    // Only the left page moves; the right one stays in place and is covered or uncovered by it.
    co_await Tween::FromTo<float>(_left.Life(), _left->X(), _isLeft ? Front : Aside, 0.3f, [page = _left](float x) {
        page->SetX(x);
    }).WaitForEnd();
    const Vec2 screen = UIRoot::Get().Size();
    // 0 for a screen ratio of 1.33 and 1 for 2.16. On the right side the arrow then stands at 700
    // or 410; at 16:9 the value is about 0.54, which puts it near 543.
    const float wide = (screen.X / screen.Y - 1.33f) / (2.16f - 1.33f);
    // The fade takes 0.1 seconds and the slide 0.3, so the arrow is out of sight when it jumps to
    // its new place.
    _arrow->SetX(_isLeft ? FrontSign : 410 + 290 * (1 - wide));
    fade(1);
    ShowWords();
}

void ChristmasCalendarWindow::CloseWindow() {
    if (UITouchController::IsEnabled()) Close();
}

void ChristmasCalendarWindow::OnDispose() {
    Window::OnDispose();
    Messages().DispatchMessage(MessageKey::BgMusic_RestoreNormal);
}

}  // namespace Game
