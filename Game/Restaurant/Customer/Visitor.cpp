/*
 * Moves a visitor between door and seat, and plays its animations and its speech bubble.
 * BeginVisit sets the seat, the exit and the speed; GoToSeat or GoToExit then picks the target,
 * and Walk brings it nearer frame by frame until it reports arrival. The visit number rises at
 * both ends of a visit, so a task that waits can tell that its visit is over.
 */
#include "Game/Restaurant/Customer/Visitor.h"

#include <cmath>

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Core/Frame.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Customer/OrderEntity.h"

namespace Game {

void Visitor::OnCreate() {
    // Only the skeleton's time scale stops and starts here; the current animation goes on from
    // where it stood.
    OnLevelPause(this, [this](bool stands) { stands ? PauseAnimation() : ReplayAnimation(); });
}

void Visitor::BeginVisit(Handle<CustomerSeat> seat, Vec2 from, Vec2 exit, float speed) {
    ++_visit;
    SeatInfo = seat;
    SeatInfo->IsNoCustomer = false;
    _leavePos = exit;
    _speed = speed;
    _emotionStatus = EmotionStatus::Standby;
    TrySetActive(SkeletonAni, true);
    GetObject().SetLocalPosition(Vec3(from));
}

void Visitor::EndVisit() {
    ++_visit;
    TrySetActive(TalkNodeTrans, false);
    _emotionStatus = EmotionStatus::Standby;
    _moveStatus = MoveStatus::None;
}

// Walking.

void Visitor::GoToSeat() {
    TurnTo(SeatInfo->Pos.X);
}
void Visitor::GoToExit() {
    ChangeDepth(false);
    TurnTo(_leavePos.X);
}

void Visitor::TurnTo(float x) {
    _targetPosX = x;
    bool isForward = x > GetObject().LocalPosition().X;
    // The sign of the speed is the direction. Taking the absolute value first keeps a hurried pace
    // when the visitor turns round.
    _speed = isForward ? std::abs(_speed) : -std::abs(_speed);
    if (SkeletonAni) SkeletonAni->GetObject().SetLocalScale(Vec3{isForward ? -1.0f : 1.0f, 1, 1});
}

bool Visitor::Walk() {
    Vec3 place = GetObject().LocalPosition();
    place.X += static_cast<float>(Clock::DeltaTime()) * _speed;
    // A bob of 0.1 units around the seat's height, about one and a half times a second.
    place.Y = SeatInfo->Pos.Y + 0.1f * static_cast<float>(std::sin((Clock::Time() + 0.05) * 10));
    GetObject().SetLocalPosition(place);
    // A frame may step past the target, so arrival means reached or crossed, seen in the direction
    // of walking.
    return _speed > 0 ? place.X >= _targetPosX : place.X <= _targetPosX;
}

void Visitor::ChangeDepth(bool isSeated) {
    Vec2 place = GetObject().LocalPosition().XY();
    // Seat 2 gives a depth of -2 when seated and 2 when walking.
    GetObject().SetLocalPosition(Vec3(place, static_cast<float>(isSeated ? -SeatIndex() : SeatIndex())));
}

// A word.

Task<> Visitor::Say(std::string text) {
    Handle<SceneObject> bubble = TalkNodeTrans ? TalkNodeTrans->Find("Root") : nullptr;
    if (!bubble) co_return;
    bubble->SetLocalScale(Vec3{1, 0, 1});
    if (auto words = bubble->Need<CanvasText>("Text")) words->Text = std::move(text);
    TalkNodeTrans->SetActive(true);

    struct Step {
        float Height, Seconds, Wait;
    };
    int visit = _visit;
    // The bubble springs up from height 0, overshoots to 1.05, settles at 1 for 1.5 seconds and
    // folds up again, 1.75 seconds in all.
    for (Step step :
         {Step{0.93f, 0.05f, 0.05f}, {1.05f, 0.05f, 0.05f}, {0.98f, 0.05f, 0.05f}, {1, 0.05f, 1.5f}, {0, 0.1f, 0.1f}}) {
        ScaleHeight(bubble, step.Height, step.Seconds);
        co_await Seconds(step.Wait);
        // EndVisit has already hidden the bubble, and a new visit may be using it, so it is left
        // alone.
        if (visit != _visit) co_return;
    }
    TalkNodeTrans->SetActive(false);
}

// The face.

// The next animation forgets what was to follow the last one, a forced emotion's end too.
void Visitor::PlayStandby() {
    _isForceEmotion = false;
    _emotionStatus = EmotionStatus::Standby;
    if (SkeletonAni) SkeletonAni->PlaySkeletonAnim(AnimationOf(EmotionStatus::Standby), true);
}

void Visitor::Greet() {
    PlayStandby();
    // Not every skeleton has this animation; without it the standby started above simply goes on.
    if (SkeletonAni && SkeletonAni->IsExistAnimation("wave"))
        SkeletonAni->PlaySkeletonAnim("wave", false, AnimationOf(EmotionStatus::Standby), true);
}

void Visitor::PlayEmotion(EmotionStatus status) {
    Callback end = [this] { _isForceEmotion = false; };
    // A result of 0 or less is taken as nothing playing. The end is then called at once, or a
    // forced emotion would never be let go.
    if (!SkeletonAni || SkeletonAni->PlaySkeletonAnim(AnimationOf(status), true, end) <= 0) end();
}

void Visitor::PauseAnimation() {
    if (SkeletonAni) SkeletonAni->SetTimeScale(0);
}
void Visitor::ReplayAnimation() {
    if (SkeletonAni) SkeletonAni->SetTimeScale(1);
}

}  // namespace Game
