/*
 * Runs the two pages of the calendar. Init prepares the boxes, shows their status, loads the
 * page's figure and refreshes; later an opened box or a new day leads to another refresh. ShowDay
 * sets each box by the profile, while Refresh draws what depends on the claimed days: the
 * footprints, the singing and, on a complete page, the figure and the notes.
 */
#include "Game/Activity/ChristmasCalendar/CalendarPages.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarHelpWindow.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"

namespace Game {

UI_CLASS(LeftContainer);
UI_CLASS(RightContainer);

static Task<Handle<SkeletalAnimation>> PutFigure(const char* name, Handle<UIGraph> place, float scale) {
    Handle<SceneObject> figure = co_await ToolkitUtils::CreateObjectToGGraph(
        Format("Assets/Game/ChristmasCalendar/Prefab/{0}.prefab", name), place, scale);
    // Null when the object couldn't be created; the callers test for it before they play anything.
    co_return figure ? figure->GetInChildren<SkeletalAnimation>(true) : nullptr;
}

Task<> CalendarPage::Init(BoxBase::FlyTargets flyTargets) {
    _boxes = ChildrenOf<BoxBase>();
    Need("BtnHelp")->OnClick.Set(this, [] { Windows().Open<ChristmasCalendarHelpWindow>().Detach(); });
    for (const auto& box : _boxes) {
        box->Init(IsLeft(), flyTargets);
        // The page redraws itself before it tells its owner, so whoever listens to Changed finds
        // it up to date.
        box->Opened = [this] {
            Refresh();
            if (Changed) Changed();
        };
    }
    // Only after the loop, as SelfDay is 0 until a box has been through Init.
    std::ranges::sort(_boxes, {}, &BoxBase::SelfDay);
    ShowDay();
    // The refresh waits for the figure, which otherwise couldn't join in on a page that is already
    // complete.
    co_await InitFigure();
    Refresh();
}

void CalendarPage::ShowDay() {
    Handle<ChristmasCalendarProfile> calendar = Profile<ChristmasCalendarProfile>();
    _day = calendar->GetCurDayNum();
    for (const auto& box : _boxes) box->SetStatus(calendar->StatusOf(box->SelfDay(), IsLeft()));
}

void CalendarPage::CheckDay() {
    // Cheap to call often: nothing is redrawn while the day is the one last shown.
    if (_day == Profile<ChristmasCalendarProfile>()->GetCurDayNum()) return;
    ShowDay();
    // Needed after ShowDay, which puts opened boxes back to the plain lit look, even on a complete
    // page.
    Refresh();
}

int CalendarPage::LitWindows() const {
    return static_cast<int>(Profile<ChristmasCalendarProfile>()->ClaimedDays(IsLeft()).size());
}

// The postman leaves a footprint for each window at which he has rung.
void CalendarPage::Refresh() {
    const int lit = LitWindows();
    // Counts windows, not dates: with days 2, 5 and 9 claimed, Step1 to Step3 are visible.
    for (int step = 1; step <= Days; ++step) Need(Format("Step{0}", step))->SetVisible(step <= lit);
    for (const auto& box : _boxes)
        if (Profile<ChristmasCalendarProfile>()->StatusOf(box->SelfDay(), IsLeft()) == BoxStatus::Opened)
            box->Sing(IsComplete());
    if (!IsComplete()) return;
    SingAlong();
    Handle<UIGraph> notes = Need<UIGraph>("Notes");
    // Refresh may run again on a complete page; notes that are already there aren't created twice.
    if (!notes->Content())
        ToolkitUtils::CreateObjectToGGraph("Assets/Game/ChristmasCalendar/Prefab/Notes.prefab", notes, 100).Detach();
}

Task<> LeftContainer::InitFigure() {
    // A figure that is already there is kept, so a repeated Init doesn't load another.
    if (!_snowman) _snowman = co_await PutFigure("Snowman", Need<UIGraph>("Snowman"), 100);
}
void LeftContainer::SingAlong() {
    if (_snowman) _snowman->PlaySkeletonAnim("sing", true);
}

Task<> RightContainer::InitFigure() {
    if (!_fatherChristmas)
        _fatherChristmas = co_await PutFigure("FatherChristmas", Need<UIGraph>("FatherChristmas"), 56);
}
void RightContainer::SingAlong() {
    if (_fatherChristmas) _fatherChristmas->PlaySkeletonAnim("Celebrate", true);
}

}  // namespace Game
