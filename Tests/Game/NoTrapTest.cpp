// No window may hold the player: whatever is touched, during its animations
// too, a way out remains and touch works.
#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Tests/Game/EveryWindow.h"

namespace Game {
namespace {

class NoTrap : public EveryWindow {
protected:
    // Walks the tree depth first. A hidden child is skipped with all that lies beneath it, so a
    // button inside a hidden panel is not listed. A button that is itself a component is listed
    // and then searched as well.
    static void Collect(const Handle<UIComponent>& parent, std::vector<Handle<UIObject>>& buttons) {
        for (const Handle<UIObject>& child : parent->Children()) {
            if (!child->IsShown()) continue;
            if (child.As<UIButton>() && child->IsTouchable()) buttons.push_back(child);
            if (auto inner = child.As<UIComponent>()) Collect(inner, buttons);
        }
    }
    std::vector<Handle<UIObject>> Buttons(const Handle<UIWindowView>& window) {
        std::vector<Handle<UIObject>> buttons;
        if (window) Collect(window->Content(), buttons);
        return buttons;
    }
};

TEST_P(NoTrap, WhateverIsTouched) {
    auto first = OpenIt();
    ASSERT_TRUE(first) << "it must open";
    Pass(2);
    // Counted once in the settled window and capped at 24, so that a long list keeps the test
    // short. The loops below run one index further.
    size_t count = std::min<size_t>(Buttons(first).size(), 24);
    EXPECT_TRUE(GetsOut());
    for (double moment : {0.05, 2.0}) {
        // The window is opened anew for each round. An index with no button at that moment stands
        // for the back key, which also happens when fewer buttons are there at 0.05 s than at 2 s.
        for (size_t i = 0; i <= count; ++i) {
            Handle<UIWindowView> window = OpenIt();
            Pass(moment);
            std::vector<Handle<UIObject>> buttons = Buttons(window);
            std::string touched = i < buttons.size() ? buttons[i]->Name() : "the back key";
            SCOPED_TRACE(touched + " after " + std::to_string(moment) + " s");
            for (int times = 0; times < 3; ++times) {
                if (i >= buttons.size())
                    PressBack();
                else if (buttons[i])
                    Tap(buttons[i]);
            }
            EXPECT_TRUE(GetsOut());
            if (HasFailure()) return;
        }
    }
}

// What counts down to the end of a day, week or month meets it.
TEST_P(NoTrap, WhileANewMonthBegins) {
    // Looks for a month that starts on a Monday, so that day, week and month end at the same
    // instant. The clock is set two seconds before it and four seconds pass, which carries the
    // open window across.
    DateTime monday = TimeKit::GetFirstDayOfNextMonth();
    while (monday.DayOfWeek() != 1) monday = monday.AddMonths(1);
    ASSERT_TRUE(OpenIt());
    Pass(1);
    TimeKit::SetServerTimeUtc(monday.AddSeconds(-2));
    Pass(4);
    EXPECT_TRUE(GetsOut());
}

INSTANTIATE_TEST_SUITE_P(All, NoTrap, testing::ValuesIn(EveryWindow::All()), EveryWindow::NameOf);

}  // namespace
}  // namespace Game
