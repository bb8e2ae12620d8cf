/*
 * Plays the change from an old look to a new one, and keeps nested nodes together while it runs.
 * Initialize marks a node as upgrading and sets its looks one level back; it has to run on all
 * upgrading nodes before any of them plays, since each one checks its parent's mark. A node whose
 * parent is upgrading too rides along and changes its look on the topmost node's event. The
 * topmost one runs the animation and raises both events, the refresh in the middle and the
 * completion at the end.
 */
#include "Game/Restaurant/RestaurantEntity/UpgradeAnimationEntity.h"

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Restaurant/Manager/LevelManager.h"

namespace Game {

REGISTER_CLASS(UpgradeAnimationEntity);

namespace {

Tween ScaleTo(const Handle<SceneObject>& part, Vec3 scale, float seconds, Ease ease) {
    return Tween::To<Vec3>(
               part.Life(), [part] { return part->LocalScale(); }, [part](Vec3 now) { part->SetLocalScale(now); },
               scale, seconds)
        .SetEase(ease);
}

// Skeletons fade on although the level may stand still.
void Fade(const Handle<SceneObject>& part, float from, float to, float seconds) {
    for (const auto& skeleton : part->GetAllInChildren<SkeletalAnimation>(true)) {
        // The starting alpha is set at once because the tween is given only its goal. Skeletons
        // are set to plain white here, while pictures below keep their tint.
        skeleton->SetColor(White.WithAlpha(from));
        skeleton->DoSkeletonAlpha(to, seconds).SetUnscaled();
    }
    for (const auto& picture : part->GetAllInChildren<SpriteRenderer>(true))
        Tween::FromTo<float>(picture.Life(), from, to, seconds, [picture](float alpha) {
            picture->Tint = picture->Tint.WithAlpha(alpha);
        }).SetEase(Ease::Linear);
}

}  // namespace

void UpgradeAnimationEntity::OnCreate() {
    _originParent = GetObject().Parent();
}

void UpgradeAnimationEntity::Initialize() {
    PlayUpgrade = true;
    for (const auto& look : _targetEntity)
        if (look) look->ResetGraphBeforeUpgrade();
}

// A node that rides along raises no events itself, so listeners are passed up to the one that
// does. If the parent upgrades but the grandparent doesn't, the parent is the answer.
Handle<UpgradeAnimationEntity> UpgradeAnimationEntity::TopmostPlaying() {
    Handle<UpgradeAnimationEntity> node = this;
    while (node->_parentNode && node->_parentNode->PlayUpgrade) node = node->_parentNode;
    return node;
}

void UpgradeAnimationEntity::AddRefreshGraphEvent(LifeId owner, Callback call) {
    TopmostPlaying()->OnRefreshGraph.Add(owner, [call = std::move(call)](const Value&) { call(); });
}

void UpgradeAnimationEntity::AddCompleteAnimEvent(LifeId owner, Callback call) {
    TopmostPlaying()->OnAnimComplete.Add(owner, [call = std::move(call)](const Value&) { call(); });
}

void UpgradeAnimationEntity::TravelWith(const Handle<UpgradeAnimationEntity>& carrier) {
    GetObject().SetParent(carrier->Owner(), KeepPlace::World);
    carrier->AddCompleteAnimEvent(this, [this] { ResetParent(); });
}

Task<> UpgradeAnimationEntity::PlayUpgradeAnimation() {
    if (_parentNode && _parentNode->PlayUpgrade) {
        TravelWith(_parentNode);
        AddRefreshGraphEvent(this, [this] { RefreshTargetGraph(); });
        co_return;
    }
    // Nodes that aren't upgrading are carried along and go home on completion. Upgrading ones are
    // left out because their own call decides how they move.
    if (_baseNode)
        for (const auto& passenger : _baseNode->GetAllInChildren<UpgradeAnimationEntity>(true))
            if (!passenger->PlayUpgrade && passenger.Get() != this) passenger->TravelWith(this);
    if (!_target) {
        Logger::Error(Format("The upgrade node {0} of {1} has no target to animate", Name(), LinkedId));
        // Completion is raised even without a target, so that the passengers just attached return
        // to their parents.
        OnAnimComplete.Raise();
        co_return;
    }

    // Read before the target is shrunk to 0, since the copy and the new look are both sized from
    // it.
    Vec3 normal = _target->LocalScale();
    co_await Seconds(0.6);
    if (!_target) co_return;

    // The old look goes as a copy, beside the target so that it has the same scale.
    Handle<SceneObject> old = _target->CloneLook(_target->Parent());
    old->SetPosition(_target->Position());
    _target->SetLocalScale(0);
    _target->SetActive(false);
    Fade(old, 1, 0, 0.4f);
    Handle<UpgradeAnimationEntity> self = this;
    Sequence(old.Life())
        .Append(ScaleTo(old, normal * 1.2f, 0.1f, Ease::CircIn))
        .Append(ScaleTo(old, {0.5f, 0.5f, 0.5f}, 0.15f, Ease::CircOut))
        .Start();
    // This is the length of the copy's two steps, 0.1 + 0.15 seconds; only then does the new look
    // appear.
    co_await Seconds(0.25);
    if (!_target) co_return;

    if (old) ScaleTo(old, {}, 0.15f, DefaultEase);
    // The target has to be active before the refresh, because Initialize passes over nested looks
    // that are inactive.
    _target->SetActive(true);
    RefreshTargetGraph();
    OnRefreshGraph.Raise();
    // A look that was set up while its object had no size would bounce back to nothing.
    for (const auto& look : _targetEntity)
        if (look && look->Owner() == _target) look->InitScale = normal;
    Fade(_target, 0, 1, 0.3f);
    Tween::Delay(
        0.2f,
        [self] {
            if (self) self->PlayUnLockAnimation().Detach();
        },
        this);
    ScaleTo(_target, normal * 1.2f, 0.3f, Ease::Linear);
    co_await Seconds(0.3);
    if (old) old->Destroy();
    if (!_target) co_return;
    ScaleTo(_target, normal, 0.1f, Ease::CircOut);
    co_await Seconds(0.1);
    PlaySound(SoundEffect::Unlock);
    // Raised after the last scaling, so whatever travels along stays attached until the motion is
    // over.
    OnAnimComplete.Raise();
}

Task<> UpgradeAnimationEntity::PlayUnLockAnimation() {
    return ShowEffectOver(Owner(), "Effect_UI_shebeijiesuo", 2);
}

void UpgradeAnimationEntity::RefreshTargetGraph() {
    if (!PlayUpgrade) return;
    int level = Level()->GetEntityLevel(LinkedId);
    for (const auto& look : _targetEntity)
        if (look) look->Initialize(level);
}

void UpgradeAnimationEntity::ResetParent() {
    Logger::Debug(
        Format("Upgrade node {0} returns to {1}", LinkedId, _originParent ? _originParent->Name() : "the top"));
    // A passenger that isn't upgrading and is already home needs no move and gets no sparkle.
    if (!PlayUpgrade && GetObject().Parent() == _originParent) return;
    GetObject().SetParent(_originParent, KeepPlace::World);
    if (!_targetEntity.empty()) PlayUnLockAnimation().Detach();
}

}  // namespace Game
