// Somebody who comes in by a door, walks to a seat and goes again, with a face and sometimes a word. The same one is
// used for the next visit of its kind, and what began in one visit must not act in the next: take Visit() before a wait
// and compare it afterwards.
#pragma once

#include <string>

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/Customer/CustomerSeat.h"

namespace Game {

ENUM(MoveStatus, None, Entering, Waiting, Leaving, WaitLeaving)
ENUM(EmotionStatus, Standby, Happy, Veryhappy, Unhappy, Angry)  // also the names of the animations

class Visitor : public Component {
public:
    static constexpr float NormalSpeed = 5.8f;

    Handle<Game::SkeletalAnimation> SkeletonAni;
    Handle<SceneObject> TalkNodeTrans;  // its child Root has a child Text

    Handle<CustomerSeat> SeatInfo;

    int Visit() const { return _visit; }
    int SeatIndex() const { return SeatInfo->Index; }
    MoveStatus GetMoveStatus() const { return _moveStatus; }
    bool IsWaiting() const { return _moveStatus == MoveStatus::Waiting; }
    bool IsWaitLeaving() const { return _moveStatus == MoveStatus::WaitLeaving; }
    EmotionStatus GetEmotion() const { return _emotionStatus; }

protected:
    void OnCreate() override;

    void BeginVisit(Handle<CustomerSeat> seat, Vec2 from, Vec2 exit, float speed);
    void EndVisit();
    void ForceChangeMoveStatus(MoveStatus status) { _moveStatus = status; }
    void GoToSeat();
    void GoToExit();
    void Hurry() { _speed *= 2.2f; }
    bool Walk();                      // one frame; true on arrival
    void ChangeDepth(bool isSeated);  // who sits is drawn in front of who passes by
    Task<> Say(std::string text);

    void PlayStandby();
    void Greet();  // once, and then the same
    void PlayEmotion(EmotionStatus status);
    virtual std::string AnimationOf(EmotionStatus status) const { return EnumName(status); }

    MoveStatus _moveStatus = MoveStatus::None;
    EmotionStatus _emotionStatus = EmotionStatus::Standby;
    bool _isForceEmotion = false;  // until its animation has played once

private:
    void PauseAnimation();
    void ReplayAnimation();
    void TurnTo(float x);

    int _visit = 0;
    float _speed = NormalSpeed;  // units a second, below 0 to the left
    float _targetPosX = 0;
    Vec2 _leavePos;
};

}  // namespace Game
