/*
 * Feeds hand-made raw touches through engine steps and checks what colliders, fingers, pointer
 * targets and the camera rig make of them. Touches are queued in RawInput, and Next runs one step
 * and then empties the queue, so whatever is queued between two calls of Next belongs to the same
 * frame. Finger and pointer callbacks append words to a string, which the tests compare to pin
 * down both the events and their order. Rig takes over this fixture and adds a CameraRig to its
 * camera. Input state outlives a single test, so the fixture cleans it up at the end.
 */
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Input.h"
#include "Engine/Stage/CameraRig.h"
#include "Engine/Stage/Collider.h"
#include "Engine/Stage/Finger.h"
#include "Engine/Stage/PointerTarget.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Tests/Engine/Stage/StageTest.h"

namespace Engine {
namespace {

// A screen of 2000 x 1000 pixels that shows 20 x 10 units of the world around its origin.
class Touches : public StageTest {
protected:
    Touches() {
        Device::Current().ScreenSize = {2000, 1000};
        Eye = SceneObject::Create("Eye")->Add<Camera>();
    }
    // Touches still queued are dropped first, or the last step would play them as well. Every
    // finger left is cancelled, and a whole second passes so that the next test's first tap does
    // not count as a repeat.
    ~Touches() override {
        RawInput::OfFrame().Clear();
        for (const auto& finger : Fingers::All()) Touch(TouchPhase::Cancelled, {}, finger->Id());
        Next(1);
        Device::Current().ScreenSize = {3326, 1536};
    }

    // One unit is 100 pixels and Y turns round, so {1, 0} becomes {1100, 500} and {0, 1} becomes
    // {1000, 400}. The mapping is fixed: once a test has moved the camera, these are places on the
    // screen and no longer in the world.
    static Vec2 Pixel(Vec2 world) { return {1000 + world.X * 100, 500 - world.Y * 100}; }
    static void Touch(TouchPhase phase, Vec2 world, int id = 0) {
        RawInput::OfFrame().Touches.push_back({id, phase, Pixel(world), 0});
    }
    static void Next(double seconds = 0.02) {
        Step(seconds);
        RawInput::OfFrame().Clear();
    }
    // Both phases fall into one frame, so a tap made this way tells of no "set" between down and
    // up.
    static void TapAt(Vec2 world) {
        Touch(TouchPhase::Down, world);
        Touch(TouchPhase::Up, world);
        Next();
    }
    static Handle<SceneObject> AddBox(const char* name, Vec2 place, Handle<SceneObject> parent = nullptr) {
        auto object = SceneObject::Create(name, parent);
        object->SetPosition(Vec3(place));
        object->Add<BoxCollider>();
        return object;
    }
    static std::string Names(const std::vector<Handle<Collider>>& hits) {
        std::string names;
        for (const auto& hit : hits) names += hit->Name() + " ";
        return names;
    }
    Handle<Camera> Eye;
};

TEST_F(Touches, EveryColliderAnswersForItsShape) {
    auto object = SceneObject::Create("Shape");
    object->SetLocalPosition({5, 0});
    object->SetLocalScale(2);
    auto box = object->Add<BoxCollider>();
    box->Offset = {1, 0};
    // The offset is scaled too: the centre lies at 5 + 2 * 1 = 7 and the box reaches from 6 to 8.
    EXPECT_TRUE(box->Contains({7.9f, 0.9f}));
    EXPECT_FALSE(box->Contains({5.9f, 0}));
    auto circle = object->Add<CircleCollider>();
    // 0.7 both ways is a distance of 0.99 from the centre, just inside the scaled radius of 1,
    // while 0.8 both ways is 1.13.
    EXPECT_TRUE(circle->Contains({5.7f, 0.7f}));
    EXPECT_FALSE(circle->Contains({5.8f, 0.8f}));
    auto hook = object->Add<PolygonCollider>();
    EXPECT_FALSE(hook->Contains({5, 0})) << "no points yet";
    // In the world these are {5, 0}, {9, 0}, {9, 4}, {7, 2} and {5, 4}, so {7, 3.5} lies in the
    // notch above {7, 2}.
    hook->Points = {{0, 0}, {2, 0}, {2, 2}, {1, 1}, {0, 2}};
    EXPECT_TRUE(hook->Contains({6, 1}));
    EXPECT_FALSE(hook->Contains({7, 3.5f})) << "the dent is outside";
    object->SetLocalScale({0, 0, 0});
    EXPECT_FALSE(box->Contains({5, 0})) << "what is scaled away can't be hit";
}

TEST_F(Touches, PicksBeginWithWhatThePlayerSeesOnTop) {
    auto table = AddBox("table", {}), plate = AddBox("plate", {}), steak = AddBox("steak", {}, plate);
    table->Add<SpriteRenderer>()->SortingOrder = 2;
    plate->Add<SpriteRenderer>()->SortingOrder = 3;
    steak->Add<SpriteRenderer>()->SortingOrder = 3;
    auto slot = AddBox("slot", {});
    SceneObject::Create("Picture", slot)->Add<SpriteRenderer>()->SortingOrder = 9;
    AddBox("ground", {});
    AddBox("elsewhere", {3, 3});
    // slot draws nothing itself but ranks by the 9 of its child. steak and plate share 3, where
    // the child comes before its parent, and ground, without any sprite, comes last.
    EXPECT_EQ(Names(Collider::PickAll({})), "slot steak plate table ground ");
    // Switching off plate's collider leaves its child steak in reach, whereas an inactive slot is
    // out altogether and table falls to the layer mask.
    plate->Get<BoxCollider>()->SetEnabled(false);
    slot->SetActive(false);
    table->SetLayer(Layers::Number("UI"));
    EXPECT_EQ(Names(Collider::PickAll({}, LayerMask::Of({"Default"}))), "steak ground ");
}

TEST_F(Touches, FingersAreCountedTimedAndTold) {
    std::string story;
    auto owner = SceneObject::Create("Owner");
    Fingers::Down().Add(*owner, [&](Finger&) { story += "down "; });
    Fingers::Set().Add(*owner, [&](Finger&) { story += "set "; });
    Fingers::Up().Add(*owner, [&](Finger&) { story += "up "; });
    Fingers::Tap().Add(*owner, [&](Finger& finger) { story += "tap" + std::to_string(finger.TapCount()) + " "; });

    Touch(TouchPhase::Down, {1, 0});
    Next();
    EXPECT_TRUE(Fingers::PressBegan());
    ASSERT_EQ(Fingers::Count(), 1);
    Handle<Finger> finger = Fingers::All()[0];
    Touch(TouchPhase::Moved, {1.1f, 0});
    Next();
    // 0.1 units are 10 pixels, and 1536 design units on 1000 pixels make that 15.36.
    EXPECT_NEAR(finger->Move().X, 10 * 1.536f, 0.01f) << "in design units, whatever the screen";
    EXPECT_NEAR(finger->Age(), 0.02f, 0.001f);
    Touch(TouchPhase::Up, {1.1f, 0});
    Next();
    EXPECT_EQ(std::exchange(story, {}), "down set set up tap1 ");
    // The finger still exists in the frame that lifts it and is gone one step later, which empties
    // the handle.
    Next();
    EXPECT_FALSE(finger);

    // This is already the second tap, since the one at {1.1, 0} was near and only just before. {5,
    // 0} is too far away to continue the row, and after a second's pause even the same place
    // starts again at 1.
    TapAt({1, 0});
    TapAt({1, 0});
    TapAt({5, 0});
    Next(1);
    TapAt({5, 0});
    EXPECT_EQ(std::exchange(story, {}), "down up tap2 down up tap3 down up tap1 down up tap1 ");

    // A second down with the same id ends the first finger before another begins, so two pairs are
    // told.
    Touch(TouchPhase::Down, {});
    Touch(TouchPhase::Down, {});  // its end was lost on the way
    Touch(TouchPhase::Cancelled, {});
    Next();
    EXPECT_EQ(std::exchange(story, {}), "down up down up ");
    Touch(TouchPhase::Down, {});
    Next();
    // The finger is lifted where it went down, so it is the way in between that rules out a tap.
    Touch(TouchPhase::Moved, {3, 0});
    Touch(TouchPhase::Up, {});
    Next();
    Touch(TouchPhase::Down, {});
    Next();
    for (int i = 0; i < 3; ++i) Next(0.2);
    Touch(TouchPhase::Up, {});
    Next();
    EXPECT_EQ(story.find("tap"), std::string::npos) << "cancelled, far or slow touches are no taps: " << story;
}

TEST_F(Touches, AHoldIsToldOncePerTouchThatRests) {
    HoldDetector detector(0.1f, 35);
    int held = 0;
    detector.Held.Add(detector, [&](Finger&) { ++held; });
    Touch(TouchPhase::Down, {}, 0);
    Touch(TouchPhase::Down, {}, 1);
    Next(0.05);
    // Finger 1 moves 100 pixels and drops out. Finger 0 has rested 0.09 seconds after the next
    // step, just short of 0.1; the five steps after that pass the limit and must tell it only
    // once.
    Touch(TouchPhase::Moved, {1, 0}, 1);
    Next(0.04);
    EXPECT_EQ(held, 0);
    for (int i = 0; i < 5; ++i) Next(0.05);
    EXPECT_EQ(held, 1);
    Touch(TouchPhase::Up, {}, 0);
    Touch(TouchPhase::Up, {}, 1);
    Next();
}

std::string g_pointers;
void Watch(Handle<SceneObject> object) {
    auto target = object->Add<PointerTarget>();
    // The returned callback holds its own copy of the name but only the pointer to the word, which
    // is enough because literals are passed.
    auto tell = [name = object->Name()](const char* what) {
        return [=](const Pointer&) { g_pointers += name + "." + what + " "; };
    };
    target->Down.Add(*target, tell("down"));
    target->Up.Add(*target, tell("up"));
    target->Click.Add(*target, tell("click"));
    target->Enter.Add(*target, tell("enter"));
    target->Exit.Add(*target, tell("exit"));
}
// Empties the record as it hands it over, so each check sees only the events since the previous
// one.
std::string Pointers() {
    return std::exchange(g_pointers, {});
}

TEST_F(Touches, ObjectsHearWhatAFingerDoesToThem) {
    // coin has no collider of its own; hits on its child picture reach the target on the parent.
    auto coin = SceneObject::Create("coin");
    AddBox("picture", {}, coin);
    Watch(coin);
    auto other = AddBox("other", {3, 0});
    Watch(other);
    TapAt({});
    EXPECT_EQ(Pointers(), "coin.enter coin.down coin.up coin.click coin.exit ");

    Touch(TouchPhase::Down, {-5, 0});
    Next();
    Touch(TouchPhase::Moved, {});
    Next();
    Touch(TouchPhase::Moved, {3, 0});
    Next();
    Touch(TouchPhase::Up, {3, 0});
    Next();
    EXPECT_EQ(Pointers(), "coin.enter coin.exit other.enter other.exit ") << "sliding over things clicks none";

    // The object that was pressed gets the up wherever the finger has gone, but no click unless
    // the finger is still over it.
    Touch(TouchPhase::Down, {});
    Next();
    Touch(TouchPhase::Up, {3, 0});
    Next();
    EXPECT_EQ(Pointers(), "coin.enter coin.down coin.exit other.enter coin.up other.exit ");

    AddBox("cover", {})->Add<SpriteRenderer>()->SortingOrder = 9;
    TapAt({});
    EXPECT_EQ(Pointers(), "") << "a cover without a target covers all the same";
}

TEST_F(Touches, WindowsAndTheInputSwitchKeepTouchesFromTheScene) {
    Watch(AddBox("coin", {}));
    // {6, 0} is pixel 1600 and so counts as covered, while coin at pixel 1000 stays in reach.
    Fingers::SetOverUI([](Vec2 screen) { return screen.X > 1500; });
    Watch(AddBox("hidden", {6, 0}));
    TapAt({6, 0});
    EXPECT_EQ(Pointers(), "");

    Touch(TouchPhase::Down, {});
    Next();
    EXPECT_EQ(Pointers(), "coin.enter coin.down ");
    Fingers::SetSceneInput(false);
    Touch(TouchPhase::Down, {}, 1);
    Next();
    EXPECT_TRUE(Fingers::All()[1]->StartedOverUI());
    Touch(TouchPhase::Up, {});
    Touch(TouchPhase::Up, {}, 1);
    Next();
    EXPECT_EQ(Pointers(), "coin.exit coin.up ") << "a press is always undone, but clicks no more";
    // Both settings are static and would reach into later tests, so they are put back here.
    Fingers::SetSceneInput(true);
    Fingers::SetOverUI({});
    TapAt({});
    EXPECT_NE(Pointers().find("click"), std::string::npos);
    Eye->SendsPointers = false;
    TapAt({});
    EXPECT_EQ(Pointers(), "");
}

class Rig : public Touches {
protected:
    Rig() {
        Target = SceneObject::Create("Target");
        Follower = Eye->GetObject().Add<CameraRig>();
        Follower->Targets = {Target};
    }
    Vec2 Center() const { return Eye->Center(); }
    Handle<SceneObject> Target;
    Handle<CameraRig> Follower;
};

TEST_F(Rig, TheCameraComesAfterItsTargetAndStaysWithinBounds) {
    Target->SetPosition({4, 0});
    Next();
    EXPECT_GT(Center().X, 0);
    EXPECT_LT(Center().X, 4);
    EXPECT_TRUE(Follower->IsMoving());
    for (int i = 0; i < 100; ++i) Next();
    EXPECT_NEAR(Center().X, 4, 0.01f);
    EXPECT_FALSE(Follower->IsMoving());

    Follower->HasBounds = true;
    Follower->Bounds = {-12, 12, 4, -4};
    Target->SetPosition({50, 50});
    Follower->CenterOnTargets();
    // The view is 20 wide, so its centre can go no further than 12 - 10 = 2. It is 10 high against
    // bounds of 8, which leaves the middle, 0.
    EXPECT_EQ(Center(), Vec2(2, 0)) << "the picture is higher than the bounds, so it stays in their middle";
}

TEST_F(Rig, SizesChangeSmoothlyAndTellWhenTheyHave) {
    float told = 0;
    // The added 100 shows which callback ran: this one would leave a number above 100, the next
    // one the plain size.
    Follower->SetSize(3, 0.1f, [&](float size) { told = size + 100; });
    Next(0.05);
    EXPECT_LT(Follower->Size(), 5);
    Follower->ZoomBy(1, 0.1f, [&](float size) { told = size; });
    // ZoomBy counts from the size reached so far, not from the 3 that was asked for. No step has
    // run since, so Size still gives that start.
    float goal = Follower->Size() + 1;
    for (int i = 0; i < 5; ++i) Next(0.05);
    EXPECT_FLOAT_EQ(Follower->Size(), goal);
    EXPECT_FLOAT_EQ(told, goal) << "the first request's callback was replaced";
    Follower->ResetSize();
    EXPECT_EQ(Follower->Size(), 5);
}

TEST_F(Rig, AFingerDragsTheWorldAndTwoStretchIt) {
    int started = 0, finished = 0;
    Follower->PanStarted.Add(*Target, [&] { ++started; });
    Follower->PanFinished.Add(*Target, [&] { ++finished; });
    Touch(TouchPhase::Down, {});
    Next();
    Touch(TouchPhase::Moved, {1, 0});
    Next();
    EXPECT_NEAR(Center().X, -1, 0.001f) << "the world sticks to the finger";
    Next();
    Touch(TouchPhase::Up, {1, 0});
    Next();
    EXPECT_EQ(started, 1);
    EXPECT_EQ(finished, 1);

    for (int i = 0; i < 60; ++i) Next();  // it glides on for a moment
    EXPECT_LT(Center().X, -1);

    Follower->CanPan = false;
    Vec2 before = Center();
    Touch(TouchPhase::Down, {});
    Next();
    Touch(TouchPhase::Moved, {4, 0});
    Next();
    EXPECT_EQ(started, 1);
    EXPECT_NEAR(Center().X, before.X, 0.1f);
    // The fingers close in from 8 units apart to 4, so the size becomes 5 * 8 / 4 = 10, even with
    // panning switched off.
    Touch(TouchPhase::Down, {-4, 0}, 1);
    Next();
    Touch(TouchPhase::Moved, {2, 0}, 0);
    Touch(TouchPhase::Moved, {-2, 0}, 1);
    Next();
    EXPECT_NEAR(Follower->Size(), 10, 0.01f) << "half the distance shows twice as much";
}

}  // namespace
}  // namespace Engine
