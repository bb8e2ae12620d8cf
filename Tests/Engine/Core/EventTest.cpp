/*
 * Checks who hears an event and when: how listeners are compared, added and removed, and what
 * happens if a listener, its owner or the event itself goes away during a call. Waiter is an owner
 * that counts what reaches it, while a Lasting listener has no owner.
 */
#include "Engine/Core/Event.h"

#include <gtest/gtest.h>

#include <memory>
#include <stdexcept>
#include <string>

namespace Engine {
namespace {

struct Waiter : Object {
    int Total = 0, Rings = 0;
    void Serve(int plates) { Total += plates; }
    void Ring() { ++Rings; }
    virtual void Bow(int) { ++Rings; }
};

TEST(EventTest, AListenerIsItsReceiverWithTheOperation) {
    Waiter ann, bob;
    Event<int> served;
    served.Add(&ann, &Waiter::Serve);
    served.Add(&ann, &Waiter::Serve);
    // An equal listener is already there, so this adds nothing: ann gets 2 * 3 = 6, not 9.
    served.AddOnce({&ann, &Waiter::Serve});
    served.Add(&ann, &Waiter::Ring);
    served.Add(&bob, &Waiter::Serve);
    served.Add(&bob, &Waiter::Bow);
    served(3);
    EXPECT_EQ(ann.Total, 6);
    EXPECT_EQ(ann.Rings, 1);
    EXPECT_EQ(bob.Total, 3);
    EXPECT_EQ(bob.Rings, 1);

    EXPECT_TRUE(served.Remove({&ann, &Waiter::Serve}));
    // Each Remove takes away one entry, so ann's two need two calls.
    EXPECT_TRUE(served.Remove({&ann, &Waiter::Serve}));
    EXPECT_FALSE(served.Remove({&ann, &Waiter::Serve}));
    served(1);
    EXPECT_EQ(ann.Total, 6);
    EXPECT_EQ(bob.Total, 4);
}

TEST(EventTest, AFunctionEqualsOnlyItsCopies) {
    Waiter ann;
    int calls = 0;
    auto count = [&calls](int) { ++calls; };
    // Both wrap the same lambda, yet they are not equal. Set later leaves second as the only
    // listener.
    Listener<int> first(ann, count), second(ann, count);
    Event<int> served;
    served.Add(first);
    EXPECT_TRUE(served.Has(first));
    EXPECT_FALSE(served.Has(second));
    served.Set(second);
    served(0);
    EXPECT_EQ(calls, 1);
}

TEST(EventTest, ListenersFallSilentWithTheirOwner) {
    auto ann = std::make_unique<Waiter>();
    int calls = 0;
    Event<int> served;
    served.Add(ann.get(), &Waiter::Serve);
    served.Add(*ann, [&](int) { ++calls; });
    served.Add(Listener<int>::Lasting([&](int) { calls += 10; }));
    EXPECT_EQ(served.Count(), 3u);
    ann.reset();
    served(1);
    EXPECT_EQ(calls, 10);
    EXPECT_EQ(served.Count(), 1u);
}

TEST(EventTest, ACallReachesThoseThatStoodThereWhenItBegan) {
    Waiter ann;
    std::string story;
    Event<> bell;
    Listener<> last = Listener<>::Lasting([&] { story += "last "; });
    Listener<> added = Listener<>::Lasting([&] { story += "added "; });
    bell.Add(ann, [&] {
        story += "first ";
        // Both changes count from the next call on. The second call puts added in again, but only
        // the one already there is heard.
        bell.Remove(last);
        bell.Add(added);
    });
    bell.Add(last);
    bell();
    EXPECT_EQ(story, "first last ");
    bell();
    EXPECT_EQ(story, "first last first added ");
}

TEST(EventTest, AnEventMayGoAndAnOwnerMayDieWhileItCalls) {
    auto bell = std::make_unique<Event<>>();
    auto ann = std::make_unique<Waiter>();
    int calls = 0;
    bell->Add(Listener<>::Lasting([&] {
        ++calls;
        // The second listener falls silent with its owner, but the third is still called after the
        // event is gone: 2, not 102.
        ann.reset();
        bell.reset();
    }));
    bell->Add(*ann, [&] { calls += 100; });
    bell->Add(Listener<>::Lasting([&] { ++calls; }));
    (*bell)();
    EXPECT_EQ(calls, 2);
}

TEST(EventTest, AnErrorReachesTheCaller) {
    Event<> bell;
    bell.Add(Listener<>::Lasting([] { throw std::runtime_error("the bell broke"); }));
    EXPECT_THROW(bell(), std::runtime_error);
}

}  // namespace
}  // namespace Engine
