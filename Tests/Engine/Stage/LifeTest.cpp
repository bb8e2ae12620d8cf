/*
 * Checks when component hooks run, how objects are found and destroyed, and how places follow
 * their parents. A test builds a small tree, moves time on with Step() and compares what the
 * Witness components wrote with Story(), which also empties the record, so a comparison covers
 * only what happened since the last one. On an active object create and enable run at once, while
 * start waits for the next step. Destroy() waits for the end of the frame, DestroyNow() does not
 * wait.
 */
#include "Tests/Engine/Stage/StageTest.h"

namespace Engine {
namespace {

// Template text finds a component class by its registered name, and TemplateTest.cpp names Witness
// without registering it. Adding by type needs no registration: Blinker, Parrot and Crow go
// without.
REGISTER_CLASS(Witness);

class Life : public StageTest {};

TEST_F(Life, HooksComeInOrderFromCreationToDestruction) {
    auto object = SceneObject::Create("House");
    auto witness = object->Add<Witness>();
    EXPECT_EQ(Story(), "W.create W.enable ");
    Step();
    EXPECT_EQ(Story(), "W.start W.update W.late ");
    // The step spent disabled writes nothing, and enabling again does not bring a second start.
    witness->SetEnabled(false);
    Step();
    witness->SetEnabled(true);
    Step();
    EXPECT_EQ(Story(), "W.disable W.enable W.update W.late ");
    // Two calls still give one disable and one destroy, after the update and late of that last
    // frame.
    object->Destroy();
    object->Destroy();
    EXPECT_TRUE(witness) << "it works until the end of the frame";
    Step();
    EXPECT_EQ(Story(), "W.update W.late W.disable W.destroy ");
    EXPECT_FALSE(witness);
    EXPECT_FALSE(object);
}

TEST_F(Life, InAnInactiveTreeEverythingWaitsForTheFirstActivation) {
    auto root = SceneObject::Create("Root");
    root->SetActive(false);
    auto child = SceneObject::Create("Child", root);
    auto witness = child->Add<Witness>();
    auto never = SceneObject::Create("Never", root)->Add<Witness>();
    // Its own object is off too, so activating the root reaches only the other witness. Both write
    // as W, so a single W.create shows that this one stayed asleep.
    never->GetObject().SetActive(false);
    Step();
    EXPECT_EQ(Story(), "");
    root->SetActive(true);
    EXPECT_EQ(Story(), "W.create W.enable ");
    EXPECT_TRUE(child->IsActive());
    root->SetActive(false);
    EXPECT_TRUE(child->IsActiveSelf());
    EXPECT_FALSE(witness->IsActiveAndEnabled());
    EXPECT_EQ(Story(), "W.disable ");
    root->DestroyNow();
    EXPECT_EQ(Story(), "W.destroy ") << "one that was never created is never told that it is destroyed";
}

TEST_F(Life, WhatAHookChangesWhileOthersRunIsRespected) {
    auto first = AddWitness(SceneObject::Create("First"), "A");
    auto second = AddWitness(SceneObject::Create("Second"), "B");
    Step();
    Story();
    Handle<Witness> third;
    first->During = [&](const std::string& what) {
        // The fixture clears the stage after this test's locals are gone, and the disable and
        // destroy hooks call this again. Returning first for everything but update keeps it from
        // touching dead references.
        if (what != "update") return;
        if (second) second->GetObject().DestroyNow();
        if (!third) third = AddWitness(SceneObject::Create("Third"), "C");
    };
    Step();
    // B dies before its turn and gets no update. C is created and enabled inside A's update, but
    // its start, update and late wait for the next frame.
    EXPECT_EQ(Story(), "A.update B.disable B.destroy C.create C.enable A.late ");
    Step();
    EXPECT_EQ(Story(), "C.start A.update C.update A.late C.late ");
    third->During = [&](const std::string& what) {
        if (what == "update") third->GetObject().DestroyNow();
    };
    Step();
    EXPECT_FALSE(third) << "an object may end itself in its own hook";
}

TEST_F(Life, AnErrorEndsOneHookAndNothingElse) {
    LogCapture log;
    auto broken = AddWitness(SceneObject::Create("Broken"), "A");
    AddWitness(SceneObject::Create("Sound"), "B");
    // Tell() writes before it calls During, so A.update is in the story although the hook throws.
    // A.late shows that the component goes on running.
    broken->During = [](const std::string& what) {
        if (what == "update") throw std::runtime_error("no steak");
    };
    Step();
    EXPECT_EQ(Story(), "A.create A.enable B.create B.enable A.start B.start A.update B.update A.late B.late ");
    ASSERT_EQ(log.Count(LogLevel::Error), 1u);
    EXPECT_TRUE(log.Has("OnUpdate of Witness on Broken")) << log.Lines()[0].Text;
    EXPECT_TRUE(log.Has("no steak"));
}

TEST_F(Life, DestructionReachesEverythingBelowOnceAndLater) {
    auto root = SceneObject::Create("Root");
    auto child = SceneObject::Create("Child", root);
    auto low = AddWitness(SceneObject::Create("Low", child), "L");
    auto late = SceneObject::Create("Late");
    // A step lasts 0.02 seconds: after two steps 0.04 have passed and the object lives, after the
    // third 0.06 and it is gone.
    late->DestroyAfter(0.05f);
    Story();
    low->During = [&](const std::string& what) {
        if (what == "destroy") {
            EXPECT_TRUE(root) << "the tree is whole while it goes";
            // A child made while its parent is being destroyed must go with the tree and not be
            // left behind on the stage.
            SceneObject::Create("Leaf", child);
        }
    };
    // The child is already waiting for the end of the frame when the root takes it down at once.
    // The later steps must not run its hooks a second time.
    child->Destroy();
    root->DestroyNow();
    EXPECT_EQ(Story(), "L.disable L.destroy ");
    Step();
    Step();
    EXPECT_EQ(Story(), "");
    EXPECT_FALSE(SceneObject::FindActive("Leaf"));
    EXPECT_TRUE(late);
    Step();
    EXPECT_FALSE(late);

    auto parent = SceneObject::Create("Parent");
    auto component = parent->Add<Witness>();
    SceneObject::Create("A", parent);
    SceneObject::Create("B", parent);
    component->Destroy();
    parent->DestroyChildren();
    Step();
    EXPECT_EQ(parent->ChildCount(), 0);
    EXPECT_FALSE(component);
    EXPECT_TRUE(parent->Components().empty());
}

class Blinker : public Component {
public:
    int Count = 0;
    // The loop has no exit and the coroutine works on its component's Count, so the routine has to
    // end no later than the component.
    Task<> Blink() {
        while (true) {
            ++Count;
            co_await NextFrame();
        }
    }
    CLASS(Blinker, Component)
};

TEST_F(Life, RoutinesEndWhenStoppedOrWithTheirComponent) {
    size_t before = WaitingTaskCount();
    auto blinker = SceneObject::Create("Lamp")->Add<Blinker>();
    // A routine runs up to its first wait inside StartRoutine, so two of them make Count 2 before
    // any step. Each step then adds one per living routine: 4, and 5 once the first is stopped.
    int first = blinker->StartRoutine([&] { return blinker->Blink(); });
    blinker->StartRoutine([&] { return blinker->Blink(); });
    EXPECT_EQ(blinker->Count, 2);
    Step();
    EXPECT_EQ(blinker->Count, 4);
    blinker->StopRoutine(first);
    Step();
    EXPECT_EQ(blinker->Count, 5);
    EXPECT_EQ(WaitingTaskCount(), before + 1);
    blinker->GetObject().DestroyNow();
    Step();
    EXPECT_EQ(WaitingTaskCount(), before);
}

class Speaker {
public:
    virtual ~Speaker() = default;
    virtual int Speak() = 0;
};
class Parrot : public Component, public Speaker {
public:
    int Speak() override { return 7; }
    CLASS(Parrot, Component)
};

// With Speaker as the first base, the Component part does not come first in the object. A pointer
// taken from one to the other without a proper cast would miss OnUpdate.
class Crow : public Speaker, public Component {
public:
    int Speak() override { return Updates; }
    int Updates = 0;

protected:
    void OnUpdate() override { ++Updates; }
    CLASS(Crow, Component)
};

TEST_F(Life, HooksReachAComponentWhoseInterfaceComesFirst) {
    auto crow = SceneObject::Create("Crow")->Add<Crow>();
    Step();
    // Updates is not listed in CLASS, so the clone starts at 0 although the original has counted
    // 1.
    EXPECT_EQ(crow->GetObject().Clone()->Get<Speaker>()->Speak(), 0);
    Step();
    EXPECT_EQ(crow->Speak(), 2);
}

TEST_F(Life, ObjectsAndComponentsAreFoundByNamePathClassAndInterface) {
    auto town = SceneObject::Create("TownRoot");
    auto house = SceneObject::Create("Town_34001", town);
    auto door = SceneObject::Create("Door", house);
    door->Add<Parrot>();
    EXPECT_EQ(town->Find("Town_34001/Door"), door);
    // A path starts at the direct children, so a grandchild's bare name is not enough.
    EXPECT_FALSE(town->Find("Door"));
    EXPECT_EQ(SceneObject::FindActive("TownRoot/Town_34001"), house);
    EXPECT_EQ(town->GetInChildren<Speaker>()->Speak(), 7);
    // The search upwards begins at the object itself: the Parrot sits on the door.
    EXPECT_EQ(door->GetInParents<Parrot>(), door->Get<Component>().As<Parrot>());
    EXPECT_TRUE(SceneObject::FindComponent<Speaker>());
    house->SetActive(false);
    EXPECT_EQ(town->Find("Town_34001/Door"), door) << "children are found while inactive";
    EXPECT_FALSE(SceneObject::FindActive("Door"));
    EXPECT_FALSE(SceneObject::FindComponent<Speaker>());
    EXPECT_FALSE(town->GetInChildren<Parrot>());
    EXPECT_TRUE(town->GetInChildren<Parrot>(true));
}

TEST_F(Life, TheEndDestroysEverythingAndNothingNewIsMade) {
    auto kept = SceneObject::Create("Kept");
    kept->KeepAlive();
    auto witness = AddWitness(kept, "K");
    bool wasEnding = false;
    witness->During = [&](const std::string& what) { wasEnding |= what == "destroy" && Stage::IsEnding(); };
    EXPECT_FALSE(Stage::IsEnding());
    // The destroy hook has to see IsEnding() while Clear() is still running, and KeepAlive() does
    // not spare an object from it.
    Stage::Clear();
    EXPECT_TRUE(wasEnding);
    EXPECT_FALSE(kept);
}

// Places

void ExpectNear(Vec3 a, Vec3 b) {
    EXPECT_NEAR(a.X, b.X, 1e-4f);
    EXPECT_NEAR(a.Y, b.Y, 1e-4f);
    EXPECT_NEAR(a.Z, b.Z, 1e-4f);
}

TEST_F(Life, PlacesFollowTheParentsAndSurviveAnotherParent) {
    auto parent = SceneObject::Create("Parent");
    auto child = SceneObject::Create("Child", parent);
    child->SetLocalPosition({1, 0, 2});
    EXPECT_EQ(child->Position(), Vec3(1, 0, 2));
    parent->SetLocalPosition({10, 5, 1});
    parent->SetLocalRotation({0, 0, 90});
    parent->SetLocalScale(2);
    // Scale, then rotation, then position: (1, 0, 2) doubled is (2, 0, 4), turned by 90 degrees
    // about z it is (0, 2, 4), and with (10, 5, 1) added it is (10, 7, 5).
    ExpectNear(child->Position(), {10, 7, 5});
    ExpectNear(child->ToLocal(child->ToWorld({3, 4, 5})), {3, 4, 5});

    struct {
        Vec3 Rotation, Scale;
    } others[] = {{{0, 0, 0}, {3, 3, 1}}, {{0, 0, 30}, {-1, 1, 1}}, {{0, 180, 0}, {1, 1, 1}}, {{0, 0, 45}, {2, 2, 2}}};
    for (const auto& other : others) {
        auto next = SceneObject::Create("Next");
        next->SetLocalPosition({-3, 2, 1});
        next->SetLocalRotation(other.Rotation);
        next->SetLocalScale(other.Scale);
        // The tip is a second point, which would show a wrong rotation, scale or mirroring that
        // the position alone hides. The child moves on from the previous parent each time, so
        // errors would add up.
        Vec3 place = child->Position(), tip = child->ToWorld({1, 2});
        child->SetParent(next, KeepPlace::World);
        ExpectNear(child->Position(), place);
        ExpectNear({child->ToWorld({1, 2}).XY()}, {tip.XY()});
    }
    Vec3 local = child->LocalPosition();
    child->SetParent(nullptr, KeepPlace::Local);
    EXPECT_EQ(child->Position(), local);
}

TEST_F(Life, AMirroredObjectKeepsTheSignsThatTheGameHasSet) {
    auto customer = SceneObject::Create("Customer");
    customer->SetLocalScale({-1, 1, 1});
    auto seat = SceneObject::Create("Seat");
    seat->SetLocalScale({2, 2, 2});
    customer->SetParent(seat, KeepPlace::World);
    // The same mirrored shape can also be written with other signs and a half turn. The signs must
    // stay as set: -1 under a parent of scale 2 becomes -0.5, and the rotation stays zero.
    EXPECT_EQ(customer->LocalScale(), Vec3(-0.5f, 0.5f, 0.5f));
    EXPECT_EQ(customer->LocalRotation(), Vec3());
    EXPECT_EQ(customer->LossyScale(), Vec3(-1, 1, 1));
    customer->SetLocalRotation({0, 180, 0});
    // The half turn about y undoes the mirroring: x goes from 1 to -0.5 by the scale, to 0.5 by
    // the turn and to 1 by the seat.
    ExpectNear(customer->ToWorld({1, 1}), {1, 1});
}

TEST_F(Life, AnObjectCannotBecomeItsOwnDescendant) {
    LogCapture log;
    auto parent = SceneObject::Create("Parent");
    auto child = SceneObject::Create("Child", parent);
    parent->SetParent(child, KeepPlace::World);
    EXPECT_EQ(child->Parent(), parent);
    EXPECT_EQ(log.Count(LogLevel::Error), 1u);
    for (const char* name : {"B", "C"}) SceneObject::Create(name, parent);
    // An index past the end means the last place, which is 2 among three children, and B moves up
    // to the front.
    child->SetSiblingIndex(99);
    EXPECT_EQ(child->SiblingIndex(), 2);
    EXPECT_EQ(parent->Child(0)->Name(), "B");
}

}  // namespace
}  // namespace Engine
