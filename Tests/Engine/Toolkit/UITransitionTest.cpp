/*
 * Checks transitions: when they complete, whom they tell and where they leave their target. The
 * fixture makes a window with an icon resting at (50, 50), and With builds a transition on it from
 * lines that move the icon by offsets. Completions and waiting coroutines write to the story, so a
 * test sees which of them ran and in what order. Time passes only through the frames a test steps.
 */
#include "Engine/Toolkit/UITransition.h"

#include "Engine/Toolkit/UIRelations.h"
#include "Tests/Engine/Toolkit/UIStageTest.h"

namespace Engine {
namespace {

class UITransitionTest : public UIStageTest {
protected:
    UITransitionTest()
        : window(Make<UIComponent>(root, "Window", {0, 0, 400, 300})), icon(Make(*window, "Icon", {50, 50, 20, 20})) {}

    // The caller owns the transition, not the window, so a test can destroy either one first.
    std::unique_ptr<UITransition> With(std::vector<UITransition::Line> lines) {
        return std::make_unique<UITransition>(window, "Test", std::move(lines));
    }
    // Offsets use the first two of the four values. Linear easing makes places in mid-flight easy
    // to work out.
    static UITransition::Line Move(float start, float seconds, Vec2 from, Vec2 to) {
        return {.What = UITransition::Kind::Offset,
                .Target = "Icon",
                .Start = start,
                .Duration = seconds,
                .From = {from.X, from.Y, 0, 0},
                .To = {to.X, to.Y, 0, 0},
                .Way = Ease::Linear};
    }
    // Detached by the tests, so it goes on by itself as soon as the transition ends, is stopped or
    // is destroyed.
    Task<> Await(UITransition& transition) {
        co_await transition.WaitForEnd();
        story += "waited ";
    }

    UIComponent* window;
    UIObject* icon;
};

// Act runs 0.1 seconds into a flight of 0.4, when a quarter of the 100 units is done and the icon
// stands at 75. Stop's first argument chooses between jumping to the end at 150 and staying there;
// the second decides whether the completion runs.
TEST_F(UITransitionTest, ACompletionRunsOnceOrIsDroppedByRuleAndWaitersAlwaysGoOn) {
    struct Case {
        const char* Name;
        std::function<void(UITransition&)> Act;
        const char* Story;
        float X;
    };
    const Case cases[] = {
        {"plays to its end", [](UITransition&) { Pass(0.6); }, "done waited ", 150},
        {"stopped at the end", [](UITransition& t) { t.Stop(); }, "waited ", 150},
        {"stopped with its completion", [](UITransition& t) { t.Stop(true, true); }, "done waited ", 150},
        {"stopped where it is", [](UITransition& t) { t.Stop(false); }, "waited ", 75},
        {"played anew",
         [](UITransition& t) {
             // Playing anew drops the first completion but still lets its waiter go on.
             t.Play();
             Pass(0.6);
         },
         "waited ", 150},
        {"stopped twice",
         [](UITransition& t) {
             t.Stop(true, true);
             // The second stop finds nothing playing, so the completion does not run again.
             t.Stop(true, true);
             Pass(0.6);
         },
         "done waited ", 150},
    };
    for (const Case& each : cases) {
        story.clear();
        // The icon is shared by all cases and would otherwise start where the last one left it.
        icon->SetPosition({50, 50});
        auto transition = With({Move(0, 0.4f, {0, 0}, {100, 0})});
        transition->Play([this] { story += "done "; });
        Await(*transition).Detach();
        for (int i = 0; i < 2; ++i) Frame::Step(0.05);
        each.Act(*transition);
        EXPECT_EQ(story, each.Story) << each.Name;
        EXPECT_NEAR(icon->X(), each.X, 0.5) << each.Name;
        EXPECT_FALSE(transition->IsPlaying()) << each.Name;
    }
}

TEST_F(UITransitionTest, AMissingOneIsCompleteAtOnce) {
    // An unknown name gives a transition with nothing to play. Its completion runs inside Play, so
    // code that waits for it does not hang.
    auto& none = window->Transition("Nothing");
    none.Play(Note("done"));
    EXPECT_EQ(story, "done ");
    EXPECT_FALSE(none.IsPlaying());
    EXPECT_TRUE(none.WaitForEnd().IsDone());
}

TEST_F(UITransitionTest, ADisposedComponentDropsEverything) {
    auto transition = With({Move(0, 0.4f, {0, 0}, {100, 0})});
    transition->Play(Note("done"));
    Await(*transition).Detach();
    // Destroyed while playing: the waiter is released, the completion is dropped.
    transition.reset();
    window->Dispose();
    Pass(1);
    EXPECT_EQ(story, "waited ");
}

TEST_F(UITransitionTest, PlacesAreOffsetsFromWhereTheObjectRestsNow) {
    auto hide = With({Move(0, 0.1f, {0, 0}, {0, 500})});
    hide->Play();
    Pass(0.3);
    EXPECT_EQ(icon->Y(), 550);
    // A place set after a transition becomes the new resting place, without the 500 units that
    // hide left behind.
    icon->SetPosition({70, 80});  // placed anew while it was away
    auto shake = With({Move(0, 0.1f, {0, -500}, {0, 0})});
    shake->Play();
    // The first offset applies within Play, before any frame: 80 - 500 = -420. Otherwise the icon
    // would flash at its resting place.
    EXPECT_EQ(icon->Y(), -420);
    Pass(0.3);
    EXPECT_EQ(icon->Position(), (Vec2{70, 80}));
}

TEST_F(UITransitionTest, AScreenThatTurnsMeanwhileDoesNotLeaveThingsAstray) {
    icon->Relations().Add(window, "center-center");
    auto show = With({Move(0, 0.4f, {0, -500}, {0, 0})});
    show->Play();
    Pass(0.1);
    // The window grows by 200, so its centre and the icon related to it move by 100 in mid-flight.
    // The resting place must take up that shift: from 50 to 150, while the offset still runs out
    // to zero.
    window->SetSize({600, 300});
    Pass(0.5);
    EXPECT_EQ(icon->Position(), (Vec2{150, 50}));
}

TEST_F(UITransitionTest, LabelsRoundsAndReverse) {
    // The line starts at 0.1 and lasts 0.1, so a round takes 0.2 and the label is reached once in
    // each of the two rounds, not at Play.
    auto line = Move(0.1f, 0.1f, {0, 0}, {100, 0});
    line.Label = "fly";
    auto transition = With({line});
    transition->OnLabel("fly", Note("label"));
    EXPECT_FLOAT_EQ(transition->TimeOf("fly"), 0.1f);
    EXPECT_EQ(transition->TimeOf("walk"), -1);
    transition->Play(Note("done"), 2);
    EXPECT_EQ(story, "");
    Pass(0.6);
    EXPECT_EQ(story, "label label done ");
    // Replaces the value the line ends on: 50 + 30 = 80. Played in reverse it ends on its start
    // value again, at 50.
    transition->SetValue("fly", {30, 0, 0, 0});
    transition->Play();
    Pass(0.4);
    EXPECT_EQ(icon->X(), 80);
    transition->PlayReverse();
    Pass(0.4);
    EXPECT_EQ(icon->X(), 50);
}

TEST_F(UITransitionTest, ACompletionMayDisposeItsOwner) {
    window->Transition("x");
    // With no duration the completion runs inside Play, so the window is disposed while Play is
    // still on the stack.
    auto transition = With({Move(0, 0, {0, 0}, {100, 0})});
    transition->Play([this] { window->Dispose(); });
    EXPECT_TRUE(window->IsDisposed());
}

}  // namespace
}  // namespace Engine
