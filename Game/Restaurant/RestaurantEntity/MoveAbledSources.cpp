/*
 * Moves the parts of a source while it serves: cups that go to the filling place one after
 * another, or one tool that goes to the container. TransferTo starts the real serving through the
 * base class without waiting for it, then waits its turn and moves the part. ProductStateChange
 * brings parts home when food is ready. Both sides share _serveTargetCount, and a flash buff that
 * works at once skips the movement and puts everything back.
 */
#include "Game/Restaurant/RestaurantEntity/MoveAbledSources.h"

#include "Engine/Core/Frame.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/KitchenMessages.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductCooking.h"

namespace Game {

REGISTER_CLASS(MoveAbledContainer);
REGISTER_CLASS(MoveAbledIngredient);

namespace {

constexpr float MoveSeconds = 0.2f;

// No holder or no food counts as not ready here, unlike ProductHolder::IsReadyToServe.
bool IsFoodReady(const Handle<SceneObject>& holder) {
    auto food = holder ? holder->GetInChildren<AbstractProductCooking>() : nullptr;
    return food && food->IsReadyToServe();
}

Handle<SceneObject> ObjectOf(const Handle<IServeTarget>& target) {
    auto component = target.As<Component>();
    return component ? component->Owner() : nullptr;
}

}  // namespace

void MovingSource::OnCreate() {
    IngredientContainer::OnCreate();
    OnLevelPause(this, [this](bool stands) {
        _isPaused = stands;
        // Running moves are halted here, while Wait reads _isPaused by itself.
        for (auto& [part, move] : _moves) stands ? move.Pause() : move.Play();
        OnPause(stands);
    });
}

Task<> MovingSource::Wait(float seconds) {
    double passed = 0;
    // Waits at least one frame, even for 0 seconds. Paused frames add nothing, and the wait can't
    // end during a pause.
    do {
        co_await NextFrame();
        if (!_isPaused) passed += Clock::DeltaTime();
    } while (_isPaused || passed <= seconds);
}

void MovingSource::Move(Handle<SceneObject> part, Vec3 to, float seconds) {
    Tween& move = _moves[part.Life()];
    // One move per part: an older one would go on setting the position against the new one. The
    // new move begins where the part is now, so a change of direction doesn't make it jump.
    move.Kill();
    move = Tween::FromTo<Vec3>(this, part->Position(), to, seconds, [part](Vec3 now) {
        if (part) part->SetPosition(now);
    });
}

void MovingSource::PutAt(Handle<SceneObject> part, Vec3 localPosition) {
    // A move still running would overwrite the position. Unlike Move, which works in world space,
    // this takes a local position.
    _moves[part.Life()].Kill();
    part->SetLocalPosition(localPosition);
}

int MovingSource::MachineLevel() const {
    return Level()->GetEntityLevel(_linkId);
}

bool MovingSource::CheckFlashWork(float& timeScale) {
    bool isAtOnce = false;
    // Sets timeScale as well, by which callers shorten their waits.
    Level()->LevelInfo()->LevelBuffs.CheckFlashPotEnable(timeScale, isAtOnce);
    return isAtOnce;
}

// Cups.

void MoveAbledContainer::OnCreate() {
    MovingSource::OnCreate();
    RememberPlaces();
    Messages().RegisterMessage(MessageKey::LevelManager_InitWorkTable, this, &MoveAbledContainer::RememberPlaces);
}

// Once more after the level has spread the cups out.
void MoveAbledContainer::RememberPlaces() {
    _movedTransOriginalPosition.clear();
    for (const auto& cup : _movedTrans) _movedTransOriginalPosition.push_back(cup->LocalPosition());
}

int MoveAbledContainer::NumberOf(Handle<IServeTarget> target) const {
    auto found = std::find(_movedTrans.begin(), _movedTrans.end(), ObjectOf(target));
    // Counts from 1, so that 0 can mean the target is none of the cups.
    return found == _movedTrans.end() ? 0 : static_cast<int>(found - _movedTrans.begin()) + 1;
}

Task<> MoveAbledContainer::TransferTo(Handle<IServeTarget> target) {
    const int own = NumberOf(target);
    if (_firstServeCompleteTag) {
        CupReturn();
        if (own) _serveTargetCount = own;
    }
    int ahead = _firstServeCompleteTag ? 0 : _serveTargetCount;
    // Each cup takes an equal share of the cook time. With three cups and 3 seconds, the third
    // serve of the first round has two ahead of it and waits 3 * 2 / 3 = 2 seconds. Once that
    // round is complete nothing is ahead, and the wait is 0.
    float seconds = Config<DeviceConfig>().GetCookTime(_linkId, MachineLevel()) * static_cast<float>(ahead) /
                    static_cast<float>(_movedTrans.size());
    IngredientContainer::TransferTo(target).Detach();
    float timeScale = 1;
    if (CheckFlashWork(timeScale)) {
        ResetPos();
        co_return;
    }
    int number = _firstServeCompleteTag ? _serveTargetCount : ++_serveTargetCount;
    if (own) number = own;  // the cups before it may be full, and must stay where guests get them from
    co_await Wait(seconds / timeScale);
    // Asked again because the buff may have begun during the wait.
    if (CheckFlashWork(timeScale)) {
        ResetPos();
        co_return;
    }
    // Sends every cup home first, which clears the filling place. For the chosen cup, the Move
    // below replaces the way back just begun.
    CupReturn();
    const bool isStillFilled = !IsFoodReady(ObjectOf(target));  // what makes it quicker may have been quicker than this
    if (isStillFilled && number >= 1 && number <= static_cast<int>(_movedTrans.size()))
        Move(_movedTrans[static_cast<size_t>(number) - 1], _targetPos->Position() + _offset, MoveSeconds);
    if (isStillFilled) PlayWorkAni(number - 1);
    auto inUse = std::count_if(_movedTrans.begin(), _movedTrans.end(),
                               [](const Handle<SceneObject>& cup) { return cup->IsActive(); });
    // Only active cups make up the round: with two of three active, it is complete at number 2.
    // From then on serves no longer queue, and the target's own number picks the cup.
    if (number < inUse) co_return;
    _firstServeCompleteTag = true;
    _serveTargetCount = 0;
}

void MoveAbledContainer::PlayWorkAni(int tag) {
    _aniTag = tag;
    float timeScale = 1;
    CheckFlashWork(timeScale);
    const std::string name = "work" + (IgnoreWorkLevel ? "" : std::to_string(MachineLevel()));
    for (const auto& visual : WorkAni) visual->PlaySkeletonAnim(name, true, timeScale);
}

void MoveAbledContainer::PlayIdleAni(int tag) {
    // Only the cup the work animation was last started for may end it. A report for an earlier cup
    // leaves it running for the present one.
    if (tag != _aniTag) return;
    const std::string name = "idle" + (IgnoreIdleLevel ? "" : std::to_string(MachineLevel()));
    for (const auto& visual : WorkAni) visual->PlaySkeletonAnim(name, true);
}

void MoveAbledContainer::ReturnCup(size_t cup) {
    Handle<SceneObject> parent = _movedTrans[cup]->Parent();
    Vec3 place = _movedTransOriginalPosition[cup];
    // Places are stored relative to the parent, but Move needs world positions. Without a parent
    // the two are the same. The way back takes half the time of the way there.
    Move(_movedTrans[cup], parent ? parent->ToWorld(place) : place, MoveSeconds / 2);
}
void MoveAbledContainer::OneCupReturn(int cup) {
    PlayIdleAni(cup);
    if (cup >= 0 && cup < static_cast<int>(_movedTrans.size())) ReturnCup(static_cast<size_t>(cup));
}
void MoveAbledContainer::CupReturn() {
    for (size_t i = 0; i < _movedTrans.size(); ++i) ReturnCup(i);
}

// Food is ready in more than one of its states, so there may be more reports than cups on their way.
void MoveAbledContainer::ProductStateChange(Handle<SceneObject> holder) {
    // The count goes down only for ready food and never below 0, because the decrement comes after
    // both tests. The last one puts all cups back.
    if (_serveTargetCount > 0 && IsFoodReady(holder) && --_serveTargetCount == 0) ResetPos();
}

void MoveAbledContainer::ResetPos() {
    _serveTargetCount = 0;
    for (size_t i = 0; i < _movedTrans.size(); ++i) PutAt(_movedTrans[i], _movedTransOriginalPosition[i]);
}

void MoveAbledContainer::OnPause(bool isPaused) {
    for (const auto& visual : WorkAni) visual->SetTimeScale(isPaused ? 0 : 1);
}

// The tool.

void MoveAbledIngredient::OnCreate() {
    MovingSource::OnCreate();
    _restPosition = _movedTrans->LocalPosition();
}

std::string MoveAbledIngredient::LevelSuffix() const {
    return _ignoreLv ? "" : std::to_string(MachineLevel());
}

void MoveAbledIngredient::ShowSprite(bool isShown) {
    // Without a sprite the skeleton stays visible all the time.
    if (!_sprite) return;
    _sprite->SetActive(isShown);
    _skeletonAnim->GetObject().SetActive(!isShown);
}

Task<> MoveAbledIngredient::TransferTo(Handle<IServeTarget> target) {
    ShowSprite(false);
    // The first serve waits for the start animation, and later ones add to what is left. If that
    // animation takes 0.5 seconds, a second serve made at once waits 0.5 + 0.1 + 0.2 = 0.8, and a
    // third 0.8 + 0.2 + 0.2 = 1.2.
    if (_serveTargetCount == 0)
        _waitTime = _skeletonAnim->PlaySkeletonAnim("start" + LevelSuffix(), false);
    else
        _waitTime += static_cast<float>(_serveTargetCount) * 0.1f + 0.2f;
    ++_serveTargetCount;
    IngredientContainer::TransferTo(target).Detach();
    float timeScale = 1;
    if (CheckFlashWork(timeScale)) {
        Rest();
        co_return;
    }
    const float seconds = _waitTime / timeScale;
    co_await Wait(seconds);
    if (CheckFlashWork(timeScale)) {
        Rest();
        co_return;
    }
    // Takes off what this serve has waited, so the next one builds on the rest. Overlapping waits
    // are each taken off in full, hence the limit at 0.
    _waitTime = std::max(0.0f, _waitTime - seconds);
    if (_serveTargetCount == 0) co_return;  // the food was ready before the tool came
    Handle<SceneObject> place = ObjectOf(target);
    // For a target outside _containers the tool stays where it is, and only its animation changes.
    if (place && std::find(_containers.begin(), _containers.end(), place) != _containers.end())
        Move(_movedTrans, place->Position() + _offset, MoveSeconds);
    _skeletonAnim->PlaySkeletonAnim("loop" + LevelSuffix(), true);
}

void MoveAbledIngredient::ProductStateChange(Handle<SceneObject> holder) {
    if (!IsFoodReady(holder)) return;
    // Stops at 0, since one food may report ready in several states.
    _serveTargetCount = std::max(0, _serveTargetCount - 1);
    if (_serveTargetCount == 0) Rest();
}

void MoveAbledIngredient::Rest() {
    // Serves still waiting find this 0 after their wait and leave the tool at rest, unless a new
    // serve has raised it again.
    _serveTargetCount = 0;
    _waitTime = 0;
    PutAt(_movedTrans, _restPosition);
    _skeletonAnim->PlaySkeletonAnim("idle" + std::to_string(MachineLevel()), true);
    ShowSprite(true);
}

}  // namespace Game
