/*
 * Puts made-up touches into the raw input of a frame and checks what a kitchen makes of them:
 * single and double taps, the scale of pressed objects, and which of two colliders is enabled.
 * Touch only queues an event; Next runs a frame over the queue and then empties it, so nothing
 * happens between the two. Two bells to the left and right of the middle write down the taps they
 * hear. Fingers, raw input and the question of covering windows are shared by the whole process,
 * so the fixture sets them back at its end.
 */
#include "Engine/Platform/Input.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Collider.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Restaurant/Touch/ContainerTapResponder.h"
#include "Game/Restaurant/Touch/TouchCompanions.h"
#include "Tests/Game/Restaurant/RestaurantEntity/KitchenWorld.h"

namespace Game {
namespace {

// Fingers on a kitchen: 100 pixels are a unit of the world, whose origin is in the middle of the screen.
class KitchenTouchTest : public KitchenWorld {
protected:
    class Bell : public Component, public ITapResponder {
    public:
        std::string Story;
        // The answer to a single tap: true means that it had an effect, and then a quick second
        // tap is not taken as a double one.
        bool Rings = false;
        bool OnSingleTapped() override {
            Story += "1";
            return Rings;
        }
        bool OnDoubleTapped() override {
            Story += "2";
            return true;
        }
    };

    KitchenTouchTest() {
        SetCovered(false);
        Phone.ScreenSize = {2000, 1000};
        SceneObject::Create("Eye")->Add<Camera>();
        Root->Add<TapDetector>();
        Left = AddBell({-5, 0});
        Right = AddBell({5, 0});
    }
    ~KitchenTouchTest() override {
        Fingers::SetOverUI([](Vec2 pixel) { return UIRoot::Get().IsOverToolkit(pixel); });
        // Old events go first, then each finger still down is cancelled, so that a test which left
        // one pressed does not pass it on. The frame at the end delivers the cancellations.
        RawInput::OfFrame().Clear();
        for (const auto& finger : Fingers::All()) Touch(TouchPhase::Cancelled, {}, finger->Id());
        Next(1);
    }
    // Whether windows lie over everything; elsewhere the toolkit says it, from its first use on.
    static void SetCovered(bool isCovered) {
        // The toolkit sets its own answer at its first use. That has to happen before ours is set,
        // or it would replace ours later.
        UIRoot::Get();
        Fingers::SetOverUI([isCovered](Vec2) { return isCovered; });
    }
    static Handle<Bell> AddBell(Vec2 place) {
        auto object = SceneObject::Create("Bell");
        object->SetPosition(Vec3(place));
        object->Add<BoxCollider>();
        object->Add<ContainerTapResponder>();
        return object->Add<Bell>();
    }
    static void Touch(TouchPhase phase, Vec2 world, int id = 0) {
        // Pixels count downwards, the world upwards: (-5, 0) becomes pixel (500, 500) and (0, 3)
        // becomes (1000, 200).
        RawInput::OfFrame().Touches.push_back({id, phase, {1000 + world.X * 100, 500 - world.Y * 100}, 0});
    }
    static void Next(double seconds = 0.02) {
        Frame::Step(seconds);
        RawInput::OfFrame().Clear();
    }
    static void TapAt(Vec2 world) {
        Touch(TouchPhase::Down, world);
        Touch(TouchPhase::Up, world);
        Next();
    }
    // Empties the story as it reads it, so each check sees only the taps since the last one.
    static std::string Told(const Handle<Bell>& bell) { return std::exchange(bell->Story, ""); }

    Handle<Bell> Left, Right;
};

TEST_F(KitchenTouchTest, OnlyTwoQuickTapsWithoutEffectAreADoubleTap) {
    // The first tap writes 1, the second 1 and 2, the third only 1.
    for (int i = 0; i < 3; ++i) TapAt({-5, 0});
    EXPECT_EQ(Told(Left), "1121") << "the third one begins a new pair";
    // A second of rest keeps the next tap from pairing with the last one.
    Next(1);
    Left->Rings = true;
    for (int i = 0; i < 2; ++i) TapAt({-5, 0});
    EXPECT_EQ(Told(Left), "11");
    Next(1);
    Left->Rings = false;
    // Quick taps at different places make no pair: each bell hears a single one, and the last tap
    // hits neither.
    TapAt({-5, 0});
    TapAt({5, 0});
    TapAt({0, 3});
    EXPECT_EQ(Told(Left) + Told(Right), "11");
}

TEST_F(KitchenTouchTest, NothingIsFeltThroughWindowsAndWhileTheLevelRests) {
    SetCovered(true);
    TapAt({-5, 0});
    SetCovered(false);
    Next(1);
    EXPECT_EQ(Told(Left), "");
    Level->ChangeStatus(LevelStatus::Paused, true);
    Touch(TouchPhase::Down, {-5, 0});
    Next();
    // A pressed object shrinks to 0.9, so a scale of 1 shows that the press was not felt at all.
    EXPECT_EQ(Left->GetObject().LocalScale().X, 1);
    Touch(TouchPhase::Up, {-5, 0});
    Next();
    EXPECT_EQ(Told(Left), "");
}

TEST_F(KitchenTouchTest, EachPressedObjectSpringsBack) {
    auto scales = [&] { return std::pair(Left->GetObject().LocalScale().X, Right->GetObject().LocalScale().X); };
    Touch(TouchPhase::Down, {-5, 0}, 0);
    Touch(TouchPhase::Down, {5, 0}, 1);
    Next();
    EXPECT_EQ(scales(), std::pair(0.9f, 0.9f));
    // This finger slides off its bell and is lifted elsewhere; the bell must spring back while the
    // other stays pressed.
    Touch(TouchPhase::Moved, {0, 3}, 0);
    Next();
    Touch(TouchPhase::Up, {0, 3}, 0);
    Next();
    EXPECT_EQ(scales(), std::pair(1.0f, 0.9f));
    // A pause between press and release must not leave the object small.
    Level->ChangeStatus(LevelStatus::Paused, true);
    Touch(TouchPhase::Up, {5, 0}, 1);
    Next();
    EXPECT_EQ(scales(), std::pair(1.0f, 1.0f));
}

TEST_F(KitchenTouchTest, AllHearASingleTapAndTheFirstADoubleOne) {
    // Two listeners on one object: both get the two single taps, but only the one added first gets
    // the double tap.
    auto second = Left->GetObject().Add<Bell>();
    TapAt({-5, 0});
    TapAt({-5, 0});
    EXPECT_EQ(Told(Left), "112");
    EXPECT_EQ(Told(second), "11");
}

TEST_F(KitchenTouchTest, AnEmptyDeviceGivesTheFingerBackToItsSource) {
    auto colliders = Root->Add<TouchColiderVisableCtr>();
    auto source = Left->GetObject().Get<BoxCollider>(), target = Right->GetObject().Get<BoxCollider>();
    colliders->SourceColliders = {source};
    colliders->TargetColliders = {target};
    colliders->ContainerGroup = Device("Counter");
    Put("Counter/Place1", {Bun});
    colliders->HideSourceCollider();
    EXPECT_TRUE(!source->IsEnabled() && target->IsEnabled());
    // Changes nothing as long as a bun lies on the counter; once it is removed, the same call
    // swaps the colliders back.
    colliders->HideTargetCollider();
    EXPECT_TRUE(target->IsEnabled());
    At("Counter/Place1")->RemoveProduct();
    colliders->HideTargetCollider();
    EXPECT_TRUE(source->IsEnabled() && !target->IsEnabled());
}

}  // namespace
}  // namespace Game
