/*
 * Checks coroutine tasks: how they start, wait, resume, fail and end together with their owners. A
 * task runs inside the call up to its first real wait and is then resumed by Frame::Step, or by a
 * TaskSource at the moment it is answered. Results and errors pass to the awaiter, or to the log
 * if the task was detached. The fixture compares the numbers of waiting tasks and living plates
 * before and after each test, so a leak or a double destruction shows. The first tests go through
 * the places where an await can stand in an expression.
 */
#include "Engine/Core/Task.h"

#include <gtest/gtest.h>

#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "Engine/Core/Answered.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Value.h"

namespace Engine {
namespace {

// Counts its copies, so that one that is destroyed twice or never is noticed.
struct Plate {
    // Assignments leave it alone, since they neither create nor end a Plate. A plate that was
    // moved from still counts until it is destroyed.
    static inline int Count = 0;
    std::string Food;
    Plate(std::string food = "") : Food(std::move(food)) { ++Count; }
    Plate(const Plate& other) : Food(other.Food) { ++Count; }
    Plate(Plate&& other) noexcept : Food(std::move(other.Food)) { ++Count; }
    Plate& operator=(const Plate&) = default;
    Plate& operator=(Plate&&) noexcept = default;
    ~Plate() { --Count; }
};

struct Order {
    Plate Dish;
    std::vector<std::string> Extras;
    std::shared_ptr<int> Price;
    std::function<void()> Served;
    int Table = 0;
};

// The order is taken by value and so lives in the coroutine across the wait, even when the caller
// passed a braced temporary. Soup with salt and bread becomes "soup+salt+bread".
Task<std::string> Cook(Order order) {
    co_await NextFrame();
    for (const std::string& extra : order.Extras) order.Dish.Food += "+" + extra;
    co_return order.Dish.Food;
}
// With slowly false the task has ended before anyone awaits it, so the await goes on without a
// frame.
Task<int> Count(int n, bool slowly = true) {
    if (slowly) co_await NextFrame();
    co_return n;
}
Task<> Fail(std::string text) {
    // Is alive when the error is thrown, so unwinding has to destroy it exactly once.
    Plate plate("a plate on the way");
    co_await NextFrame();
    throw std::runtime_error(text);
}

class TaskTest : public testing::Test {
protected:
    TaskTest() : _waiting(WaitingTaskCount()), _plates(Plate::Count) {}
    // Runs after the test body, when its local tasks and plates are gone. A test therefore has to
    // let its detached tasks end, or the counts differ.
    ~TaskTest() override {
        EXPECT_EQ(WaitingTaskCount(), _waiting);
        EXPECT_EQ(Plate::Count, _plates);
        Clock::SetScale(1);
    }
    // Lets frames pass until the task has ended and gives its result.
    template <class T>
    static T Finish(Task<T> task) {
        // The limit makes a task that never ends a failed test instead of an endless loop. It
        // allows 1000 frames of 0.02, or 20 seconds of unscaled time.
        for (int i = 0; i < 1000 && !task.IsDone(); ++i) Frame::Step(0.02);
        EXPECT_TRUE(task.IsDone());
        // Gives the result, or throws the error with which the task ended.
        return task.await_resume();
    }
    static void Pass(int frames) {
        for (int i = 0; i < frames; ++i) Frame::Step(0.1);
    }
    std::string story;

private:
    size_t _waiting;
    int _plates;
};

// The ordinary ways to write an await. Compilers get some of them wrong, at run time and in optimised code only.

TEST_F(TaskTest, AwaitsWithBracedRecords) {
    auto eat = []() -> Task<std::string> {
        std::string first = co_await Cook({{"soup"}, {"salt", "bread"}, std::make_shared<int>(5), [] {}, 3});
        std::string second = co_await Cook({.Dish = {"rice"}, .Extras = {"egg"}});
        // Nobody takes this result, yet the order and the string still have to be destroyed.
        co_await Cook({{"nobody's"}, {"salt"}});
        co_return first + " " + second + " " + co_await Cook({});
    };
    // The last order is empty and adds nothing, which leaves the space at the end.
    EXPECT_EQ(Finish(eat()), "soup+salt+bread rice+egg ");
}

TEST_F(TaskTest, AwaitsInInitialiserLists) {
    auto add = []() -> Task<int> {
        std::vector<int> numbers{co_await Count(1), co_await Count(2, false), co_await Count(3)};
        std::map<std::string, int> named{{"four", co_await Count(4)}};
        Order order{{co_await Cook({{"tea"}})}, {}, nullptr, {}, co_await Count(10)};
        int sum = named["four"] + order.Table + static_cast<int>(order.Dish.Food.size());
        for (int n : numbers) sum += n;
        co_return sum;
    };
    // 1 + 2 + 3 from the list, 4 from the map, 10 from the table and 3 letters of "tea" make 23.
    EXPECT_EQ(Finish(add()), 23);
}

TEST_F(TaskTest, AwaitsInConditionsTernariesAndLoops) {
    auto play = [](bool win) -> Task<std::string> {
        std::string result;
        if (co_await Count(1) && !co_await Count(0)) result += "if ";
        result += win ? co_await Cook({{"cake"}}) : "nothing";
        int rounds = 0;
        while (co_await Count(rounds) < 3) ++rounds;
        // The condition awaits anew on every turn; with i at 0 and 1 it holds, which gives " for"
        // twice.
        for (int i = co_await Count(0); i < co_await Count(2); ++i) result += " for";
        // The loop runs over an awaited temporary, which has to live until the loop ends.
        for (char letter : co_await Cook({{"ab"}})) result += letter;
        switch (co_await Count(rounds)) {
            case 3: result += " three"; break;
            default: result += " other";
        }
        // "pie" is not empty, so the second await is reached as well; its 0 lets the task go on to
        // the real result.
        if (auto dish = co_await Cook({{"pie"}}); dish.empty() || co_await Count(0)) co_return "wrong";
        co_return result;
    };
    EXPECT_EQ(Finish(play(true)), "if cake for forab three");
    EXPECT_EQ(Finish(play(false)), "if nothing for forab three");
}

TEST_F(TaskTest, AwaitsInArgumentsAndInsideOneAnother) {
    auto join = [](const std::string& a, std::string b, int c) { return a + b + std::to_string(c); };
    auto nest = [join]() -> std::string {
        // A coroutine lambda reads its captures from the closure and not from its own frame. This
        // closure is a temporary, so StartTask has to keep it until the task has ended.
        return Finish(StartTask([join](KeepCaptures) -> Task<std::string> {
            std::string text = join(co_await Cook({{"a"}}), co_await Cook({{co_await Cook({{"b"}, {"c"}})}, {"d"}}),
                                    co_await Count(co_await Count(7)));
            co_return text + std::to_string((co_await Cook({{"four"}})).size());
        }));
    };
    // The innermost order gives "b+c", the one around it "b+c+d". Joined with "a" and 7 that is
    // "ab+c+d7", and the length of "four" adds the last 4.
    EXPECT_EQ(nest(), "ab+c+d74");
}

TEST_F(TaskTest, AwaitsWithReferencesAndOptionals) {
    // glass and plate are references used after the wait, so the caller has to keep both alive
    // until the task ends. The optional is a copy of its own.
    auto fill = [](std::string& glass, const Plate& plate, std::optional<Plate> spare) -> Task<const std::string*> {
        co_await NextFrame();
        glass += plate.Food + (spare ? spare->Food : "-");
        co_return &glass;
    };
    auto drink = [fill]() {
        return StartTask([fill](KeepCaptures) -> Task<std::string> {
            std::string glass = "water ";
            const std::string* same = co_await fill(glass, Plate("ice "), Plate("lemon"));  // temporaries last so long
            EXPECT_EQ(same, &glass);
            co_await fill(glass, {" straw"}, std::nullopt);
            co_return glass;
        });
    };
    EXPECT_EQ(Finish(drink()), "water ice lemon straw-");
}

TEST_F(TaskTest, ErrorsClimbThroughSeveralLevels) {
    auto middle = [](std::string text) -> Task<int> {
        Plate plate;
        // The error passes through here, so this level's plate has to be destroyed too and the
        // return is not reached.
        co_await Fail(text);
        co_return 1;
    };
    auto outer = [middle]() {
        return StartTask([middle](KeepCaptures) -> Task<std::string> {
            std::string caught;
            for (int i = 0; i < 2; ++i) {
                try {
                    Plate plate("held");
                    co_await middle("error " + std::to_string(i));
                    caught = "none";
                } catch (const std::runtime_error& error) {
                    caught += std::string(error.what()) + ", ";
                }
                co_await NextFrame();  // the compiler forbids it inside the handler
            }
            co_return caught;
        });
    };
    EXPECT_EQ(Finish(outer()), "error 0, error 1, ");
    EXPECT_THROW(Finish(middle("last")), std::runtime_error);
}

TEST_F(TaskTest, ATaskRunsUpToItsFirstRealWaitInsideTheCall) {
    auto flow = [](std::string& told) -> Task<> {
        told += "a";
        co_await Count(1, false);  // ended already: no wait
        told += "b";
        // Even a wait of no time lasts until the next frame, and a step of 0 seconds is enough to
        // end it.
        co_await Seconds(0);
        told += "c";
    };
    Task<> task = flow(story);
    EXPECT_EQ(story, "ab");
    EXPECT_FALSE(task.IsDone());
    Frame::Step(0);
    EXPECT_EQ(story, "abc");
    EXPECT_TRUE(task.IsDone());
}

TEST_F(TaskTest, ADroppedTaskGoesOnAndItsErrorIsLogged) {
    LogCapture log;
    {
        auto flow = [](std::string& told) -> Task<> {
            co_await Frames(2);
            told = "went on";
        };
        flow(story).Detach();
        // Nobody can catch this error, so it is written to the log when the task fails in the
        // first frame. The other task needs one frame more.
        Fail("nobody caught this").Detach();
    }
    Pass(1);
    EXPECT_EQ(story, "");
    EXPECT_TRUE(log.Has("nobody caught this"));
    Pass(1);
    EXPECT_EQ(story, "went on");
    EXPECT_EQ(log.Count(LogLevel::Error), 1u);
}

struct Window : Object {
    std::string* Story;
    explicit Window(std::string& story) : Story(&story) {}
    Task<int> Open(Plate plate) {
        // Copies the pointer out of the object, because the Window may already be destroyed when
        // this runs. The text it points to has to outlive both.
        AtScopeEnd atEnd([story = Story] { *story += "closed "; });
        *Story += "open ";
        co_await NextFrame();
        *Story += plate.Food + " ";
        co_return 5;
    }
};

TEST_F(TaskTest, AMemberTaskEndsWithItsObjectAndItsAwaiterGoesOn) {
    auto window = std::make_unique<Window>(story);
    auto caller = [](Handle<Window> opened, std::string& told) -> Task<> {
        // If the window goes away first, the awaiter still resumes but gets 0, the default int,
        // instead of 5.
        int result = co_await opened->Open({"fish"});
        told += opened ? "still there " : "gone ";
        told += std::to_string(result);
    };
    Task<> task = caller(window.get(), story);
    window.reset();
    // Destroying the window does not unwind its task on the spot: "closed" comes only with the
    // next frame.
    EXPECT_EQ(story, "open ");
    Pass(1);
    EXPECT_EQ(story, "open closed gone 0");
    EXPECT_TRUE(task.IsDone());
}

TEST_F(TaskTest, TheRestOfATaskCanBeTiedToAnOwner) {
    auto owner = std::make_unique<Window>(story);
    auto flow = [](Handle<Window> tied, std::string& told) -> Task<> {
        // From here on the task ends with its owner. It is a free lambda, so without this line
        // nothing would tie it to the Window.
        co_await EndsWith(tied);
        AtScopeEnd atEnd([&told] { told += "left"; });
        co_await Seconds(5);
        told += "never";
    };
    Task<> task = flow(owner.get(), story);
    Pass(2);
    owner.reset();
    Pass(1);
    // The owner went after two frames, long before the five seconds were over. The scope end has
    // run, but the line after the wait has not.
    EXPECT_EQ(story, "left");
    EXPECT_TRUE(task.IsDone());
}

TEST_F(TaskTest, AnOwnerMayDieByTheTaskThatIsResumedBeforeIt) {
    auto owner = std::make_unique<Window>(story);
    auto killer = [](std::unique_ptr<Window>& victim) -> Task<> {
        co_await NextFrame();
        victim.reset();
    };
    // Has to start before Open: tasks resume in the order in which they began to wait, so the
    // owner dies in the very frame in which Open was due. "late" must not be written then.
    killer(owner).Detach();
    owner->Open({"late"}).Detach();
    Pass(1);
    EXPECT_EQ(story, "open closed ");
}

TEST_F(TaskTest, StartTaskKeepsTheCaptures) {
    {
        Plate plate("kept");
        // The local plate is gone before the first frame. The task reads the copy in its closure,
        // which StartTask keeps for the three frames.
        StartTask([plate, this](KeepCaptures) -> Task<> {
            co_await Frames(3);
            story = plate.Food;
        }).Detach();
    }
    Pass(3);
    EXPECT_EQ(story, "kept");
}

TEST_F(TaskTest, AllWaitsForTheLastThenRaisesTheFirstFailure) {
    auto late = [](std::string& told) -> Task<> {
        co_await Frames(4);
        told = "late";
    };
    auto all = [late](std::string& told) {
        std::vector<Task<>> tasks;
        // An empty task in the list must not hold up the others.
        tasks.push_back(Task<>());
        tasks.push_back(Fail("first"));
        tasks.push_back(late(told));
        tasks.push_back(Fail("second"));
        return All(std::move(tasks));
    };
    Task<> task = all(story);
    Pass(3);
    // Both failures happened in the first frame, but All still waits for the task that takes four.
    EXPECT_FALSE(task.IsDone());
    Pass(1);
    EXPECT_EQ(story, "late");
    try {
        task.await_resume();
        ADD_FAILURE() << "no error";
    } catch (const std::runtime_error& error) {
        EXPECT_STREQ(error.what(), "first");
    }
    // With nothing to wait for, All ends instead of hanging.
    Finish(All({}));
}

TEST_F(TaskTest, ASourceTurnsACallbackIntoATask) {
    auto wait = [](Task<std::string> task, std::string& told) -> Task<> { told += co_await task + ";"; };
    TaskSource<std::string> answered;
    wait(answered.GetTask(), story).Detach();
    wait(answered.GetTask(), story).Detach();
    // Resumes both waiting tasks inside the call, with no frame between. The second answer is
    // ignored, and whoever asks later gets the first one at once.
    answered.Set("yes");
    answered.Set("too late");
    EXPECT_EQ(story, "yes;yes;");
    wait(answered.GetTask(), story).Detach();
    EXPECT_EQ(story, "yes;yes;yes;");

    {
        TaskSource<std::string> forgotten;
        wait(forgotten.GetTask(), story).Detach();
        // Copies share one answer, so the waiting task goes on only when the last copy is
        // destroyed. It then gets an empty string and adds just ";".
        auto copy = std::make_unique<TaskSource<std::string>>(forgotten);
    }
    EXPECT_EQ(story, "yes;yes;yes;;");  // nobody can answer any more

    TaskSource<std::string> asked;
    auto ask = [](TaskSource<std::string>& asked, std::string& told) -> Task<> {
        told +=
            co_await Answered<std::string>([&](TaskSource<std::string> source) { asked = std::move(source); }) + ".";
    };
    story.clear();
    ask(asked, story).Detach();
    asked.Set("well");
    EXPECT_EQ(story, "well.");
    ask(asked, story).Detach();
    asked = {};  // whoever was asked is gone
    EXPECT_EQ(story, "well..");
    std::function<void()> button;
    auto waitForTap = [](std::function<void()>& button, std::string& told) -> Task<> {
        TaskSource<> tapped;
        // The button holds a copy of the source, so the task can wait as long as the button may
        // still be tapped.
        button = [tapped] { tapped.Set(); };
        // The move matters: a source left in the coroutine's own frame would stay alive as long as
        // the task waits, and clearing the button could not end the wait.
        co_await std::move(tapped).GetTask();
        told += "gone";
    };
    waitForTap(button, story).Detach();
    button = {};
    EXPECT_EQ(story, "well..gone");

    TaskSource<> failed;
    failed.Fail(std::make_exception_ptr(std::runtime_error("no")));
    EXPECT_THROW(failed.GetTask().await_resume(), std::runtime_error);
}

TEST_F(TaskTest, TasksResumeInTheOrderInWhichTheyBeganToWait) {
    auto walk = [](std::string name, std::string& told) -> Task<> {
        for (int i = 0; i < 2; ++i) {
            co_await NextFrame();
            told += name;
        }
        co_await FrameEnd();
        told += name + "!";
    };
    auto twoFrames = [](std::string& told) -> Task<> {
        co_await Frames(2);
        told += "x";
    };
    walk("a", story).Detach();
    twoFrames(story).Detach();
    walk("b", story).Detach();
    Pass(1);
    EXPECT_EQ(story, "ab");
    Pass(1);
    // In the second frame "x" comes first, because its wait of two frames began before a and b
    // started their second waits. The marks follow at the end of that same frame.
    EXPECT_EQ(story, "abxaba!b!");
}

TEST_F(TaskTest, TimedWaitsFollowTheirClock) {
    auto wait = [](FrameWait pause, std::string word, std::string& told) -> Task<> {
        co_await pause;
        told += word + " ";
    };
    wait(Milliseconds(300), "scaled", story).Detach();
    wait(UnscaledSeconds(0.3), "real", story).Detach();
    // Set after both waits have begun and still counts for the scaled one. A frame of 0.1 moves it
    // by 0.05, so 0.3 seconds take six frames there and three on the real clock. The fixture puts
    // the scale back.
    Clock::SetScale(0.5);
    Pass(2);
    EXPECT_EQ(story, "");
    Pass(1);
    EXPECT_EQ(story, "real ");
    Pass(3);
    EXPECT_EQ(story, "real scaled ");
}

TEST_F(TaskTest, ConditionsAreTestedOnceAFrameFromTheNextOneOn) {
    int tests = 0;
    // Starting the wait does not ask the condition. One test in each frame makes it true in the
    // third.
    auto wait = [](int& asked) -> Task<> { co_await Until([&asked] { return ++asked >= 3; }); };
    Task<> task = wait(tests);
    EXPECT_EQ(tests, 0);
    Pass(2);
    EXPECT_FALSE(task.IsDone());
    Pass(1);
    EXPECT_TRUE(task.IsDone());

    // An error thrown by the condition reaches the task that waits on it.
    auto broken = []() -> Task<> { co_await While([]() -> bool { throw std::runtime_error("cannot tell"); }); };
    EXPECT_THROW(Finish(broken()), std::runtime_error);
}

TEST_F(TaskTest, CancellingReachesLinkedSources) {
    CancelSource scene, window;
    CancelSource both = CancelSource::LinkedTo(scene, window), copy = both;
    EXPECT_FALSE(copy.IsCancelled());
    // Goes from a source to those linked to it and to their copies, but not across to scene, the
    // other source.
    window.Cancel();
    EXPECT_TRUE(copy.IsCancelled());
    EXPECT_FALSE(scene.IsCancelled());
    // Linking to a source that is already cancelled gives a cancelled one at once.
    EXPECT_TRUE(CancelSource::LinkedTo(copy, scene).IsCancelled());
}

}  // namespace
}  // namespace Engine
