/*
 * Hands taps on a kitchen object to the ITapResponder parts beside it, as far as the level's
 * status allows, and shrinks the object while a finger is down. A tap during PreStart is only
 * remembered, and the message that the game runs replays it as an ordinary single tap.
 */
#include "Game/Restaurant/Touch/ContainerTapResponder.h"

#include "Game/Common/Message/LevelPauseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"

namespace Game {

REGISTER_CLASS(ContainerTapResponder);
REGISTER_CLASS(CustomClick);

namespace {

bool LevelIsRunning() {
    Handle<LevelManager> level = Level();
    return level && level->IsRunning();
}
bool LevelIsOpening() {
    Handle<LevelManager> level = Level();
    return level && level->Status() == LevelStatus::PreStart;
}

}  // namespace

void ContainerTapResponder::OnCreate() {
    // Taken once at rest. Each squash is computed from it, so repeated presses don't shrink the
    // part further.
    _normalScale = SquashedPart()->LocalScale();
    Messages().RegisterMessage(MessageKey::LevelManager_GameRunning, this, &ContainerTapResponder::CatchUp);
}

void ContainerTapResponder::CatchUp() {
    // Cleared before the replay, so several early taps still give just one.
    if (std::exchange(_isTappedEarly, false)) OnSingleTapped();
}

Handle<SceneObject> ContainerTapResponder::SquashedPart() const {
    return OtherElasticTrans ? OtherElasticTrans : Owner();
}

bool ContainerTapResponder::OnSingleTapped() {
    // Reported as handled, so TapDetector doesn't keep it as the first half of a double tap.
    if (LevelIsOpening()) return _isTappedEarly = true;
    if (!LevelIsRunning()) return false;
    bool didSomething = false;
    // The loop doesn't stop at the first success; one receiver that acted is enough for true.
    for (const auto& receiver : GetObject().GetAll<ITapResponder>())
        if (receiver && receiver->OnSingleTapped()) didSomething = true;
    return didSomething;
}

bool ContainerTapResponder::OnDoubleTapped() {
    if (!LevelIsRunning()) return false;
    auto receiver = GetObject().Get<ITapResponder>();
    return receiver && receiver->OnDoubleTapped();
}

void ContainerTapResponder::OnFingerDown() {
    if (BlockElastic || !(LevelIsRunning() || LevelIsOpening())) return;
    _isPressed = true;
    Scale(_normalScale * 0.9f);
}
// Also when the level stopped while the finger was down.
void ContainerTapResponder::OnFingerUp() {
    if (std::exchange(_isPressed, false)) Scale(_normalScale);
}

void ContainerTapResponder::Scale(Vec3 scale) {
    SquashedPart()->SetLocalScale(scale);
    for (const auto& part : AdditionalTrans)
        if (part) part->SetLocalScale(scale);
}

bool CustomClick::OnSingleTapped() {
    SingleTapEvent.Raise();
    return SingleTapEvent.IsBound();
}
bool CustomClick::OnDoubleTapped() {
    DoubleTaoEvent.Raise();
    return DoubleTaoEvent.IsBound();
}

}  // namespace Game
