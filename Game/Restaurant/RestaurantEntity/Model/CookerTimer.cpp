/*
 * Counts cooking and burning time and draws it as a ring. StartCounting clears the previous state,
 * shows the node of its type and lets OnUpdate add time until the maximum, where the completion is
 * called. MultistageCookerTimer has a second mode, begun by StartStage: time runs up to a target
 * that each further stage moves on by one portion. Both modes share _curTime, the load bar and the
 * icons, and both wait while the level isn't running.
 */
#include "Game/Restaurant/RestaurantEntity/Model/CookerTimer.h"

#include "Engine/Core/Frame.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

REGISTER_CLASS(CookerTimer);
REGISTER_CLASS(MultistageCookerTimer);

namespace {

constexpr Color BurningRed{1, 21 / 255.0f, 0, 1};

bool HasFlashPot() {
    return PersistentObjectLocator::Get<LevelInfo>().LevelBuffs.CheckBuffEnable(EffectType::FlashPot);
}

bool LevelRuns() {
    Handle<LevelManager> level = Level();
    return level && level->IsRunning();
}

// Both go on until the icon's tweens are killed.
Tween PulseScale(const Handle<CanvasImage>& icon, Vec3 to, float seconds, Handle<SceneObject> part) {
    // Bound to the icon's life, not the part's, so that killing the icon's tweens also ends the
    // scaling of a different object, as with BurnBg and BurntNode.
    return Tween::FromTo<Vec3>(icon.Life(), part->LocalScale(), to, seconds,
                               [part](Vec3 scale) { part->SetLocalScale(scale); })
        .SetLoops(-1, true);
}
Tween PulseTint(const Handle<CanvasImage>& icon, float seconds) {
    return Tween::FromTo<Color>(icon.Life(), icon->Tint, White, seconds, [icon](Color tint) { icon->Tint = tint; })
        .SetLoops(-1, true);
}
void Pulse(const Handle<CanvasImage>& icon) {
    if (!icon) return;
    // Without this a second call would leave two endless tweens working on the same icon.
    Tween::KillAllOf(icon.Life());
    PulseTint(icon, 0.5f);
    PulseScale(icon, {0.9f, 0.9f, 0.9f}, 0.7f, icon->Owner());
}
void Rest(const Handle<CanvasImage>& icon, float scale) {
    if (!icon) return;
    Tween::KillAllOf(icon.Life());
    icon->GetObject().SetLocalScale(scale);
}

}  // namespace

void CookerTimer::StartCounting(Type type, float maxTime, Callback onComplete) {
    // Comes first because it sets the type to None and FlowRate to 1. A caller that wants another
    // rate has to set it after this call.
    Reset();
    SetCountDownState(type);
    _onComplete = std::move(onComplete);
    _maxTime = maxTime;
    _curTime = 0;
    _isJumpCount = false;
    // WaitNext doesn't count, so a completion passed with it isn't called.
    _isCounting = type != Type::WaitNext;
    ShowIcon();
}

void CookerTimer::SetCountDownState(Type type) {
    _type = type;
    TrySetActive(WorkNode, type == Type::Working);
    TrySetActive(BurntNode, type == Type::Burning);
    TrySetActive(ChangeSideNode, type == Type::WaitNext && !HideWaitNextTip);
    if (type != Type::WaitNext) _loadBar = type == Type::Working ? WorkingLoadBar : BurningLoadBar;
}

void CookerTimer::ShowIcon() {
    if (_type == Type::Burning) return Pulse(BurningIcon);
    if (_type == Type::WaitNext) {
        if (ChangeSideIcon) PulseScale(ChangeSideIcon, {0.9f, 0.9f, 0.9f}, 0.7f, ChangeSideIcon->Owner());
        return;
    }
    RefreshWorkIcon();
    Handle<LevelManager> level = Level();
    CheckPetSpeedUpEffect(level && level->CheckReservePetSkill(PetSkillType::AllDevicesSpeedUp), 0);
}

void CookerTimer::RefreshWorkIcon() {
    float percentage = 0;
    Handle<LevelManager> level = Level();
    bool isFaster = HasFlashPot() || (level && level->CheckBaseDevicesSpeedUp(percentage));
    TrySetActive(NormalIcon, !isFaster);
    TrySetActive(SpeedIcon, isFaster);
    if (!SpeedIcon) return;
    Rest(SpeedIcon, 0.8f);
    SpeedIcon->Tint = White.WithAlpha(0);
    if (isFaster) Pulse(SpeedIcon);
}

void CookerTimer::CheckPetSpeedUpEffect(bool state, int index) {
    // Reset asks for indexes 0 and 1 whatever the list holds, so an index outside it is simply
    // ignored. The sign shows only in the Working type.
    if (index >= 0 && index < static_cast<int>(PetSpeedUps.size()))
        TrySetActive(PetSpeedUps[static_cast<size_t>(index)], state && IsWorking());
}

void CookerTimer::OnUpdate() {
    if (!_isCounting || !LevelRuns()) return;
    // A jump, or a maximum that is already reached, skips this block and completes at once, even
    // while StopWorking is set. A maximum of 0 therefore completes on the first update in a
    // running level and never divides by zero.
    if (!_isJumpCount && _curTime < _maxTime) {
        if (StopWorking) return;
        _curTime += static_cast<float>(Clock::DeltaTime()) * FlowRate;
        float progress = _curTime / _maxTime;
        ShowProgress(progress, {0, 0, progress * -360});
        if (_curTime < _maxTime) return;
    }
    _isCounting = false;
    // Taken out of the member before the call, because a completion that starts the next count
    // assigns _onComplete anew while it is still running.
    Callback onComplete = std::exchange(_onComplete, nullptr);
    Reset();  // first: the completion may start the next count
    if (onComplete) onComplete();
}

void CookerTimer::ShowProgress(float progress, Vec3 turn) {
    if (_loadBar) {
        _loadBar->FillAmount = progress;
        _loadBar->GetObject().SetLocalRotation(turn);
    }
    // The warning begins halfway through burning, at 5 seconds of 10. The saved scale also serves
    // as a flag that keeps the sound and the tweens from starting again on every update.
    if (_type != Type::Burning || progress < 0.5f || _burntNodeScale || !BurntNode || !BurnBg) return;
    PlaySound(SoundEffect::Escaping);
    _burntNodeScale = BurntNode->LocalScale();
    PulseScale(BurnBg, *_burntNodeScale * 1.2f, 0.25f, BurntNode).SetEase(Ease::SineInOut);
    BurnBg->Tint = {0.7f, 1, 1, 1};
    PulseTint(BurnBg, 0.25f).SetEase(Ease::SineInOut);
}

void CookerTimer::EndPulses() {
    for (const auto& icon : {BurningIcon, SpeedIcon, ChangeSideIcon, BurnBg})
        if (icon) Tween::KillAllOf(icon.Life());
    // Killing a tween leaves the node at whatever size it had just then, so the saved size is put
    // back. Otherwise the next warning would take a swollen node as its normal size.
    if (_burntNodeScale && BurntNode) BurntNode->SetLocalScale(*_burntNodeScale);
    _burntNodeScale.reset();
}

void CookerTimer::Reset() {
    // Clears the looks and the type but not _isCounting, _curTime or _onComplete. Ending a running
    // count is left to Dispose.
    EndPulses();
    for (const auto& node : {WorkNode, BurntNode, ChangeSideNode}) TrySetActive(node, false);
    for (const auto& bar : {WorkingLoadBar, BurningLoadBar}) {
        if (!bar) continue;
        bar->FillAmount = 0;
        bar->GetObject().SetLocalRotation({});
    }
    Rest(BurningIcon, 0.8f);
    if (BurningIcon) BurningIcon->Tint = BurningRed;
    Rest(SpeedIcon, 0.8f);
    if (SpeedIcon) SpeedIcon->Tint = White.WithAlpha(0);
    Rest(ChangeSideIcon, 1);
    FlowRate = 1;
    _type = Type::None;
    CheckPetSpeedUpEffect(false, 0);
    CheckPetSpeedUpEffect(false, 1);
}

void CookerTimer::RelieveLimit() {
    // With a maximum of 10 seconds, 6 counted become 4, and 1 becomes 0 rather than negative. A
    // warning that has begun goes on.
    if (_type == Type::Burning) _curTime = std::max(0.0f, _curTime - 0.2f * _maxTime);
}

void MultistageCookerTimer::OnStart() {
    if (SpriteOfLoadingBar.empty() || !WorkingLoadBar) return;
    WorkingLoadBar->Sprite = AtLevel(SpriteOfLoadingBar, Level()->GetEntityLevel(_linkedId));
}

void MultistageCookerTimer::StartStage(Type type, int timeLinkId, int numLinkId, float fixWorkTime,
                                       bool isNeedRefresh) {
    const DeviceConfig& devices = Config<DeviceConfig>();
    Handle<LevelManager> level = Level();
    // The number of portions and the seconds of one portion may come from two different devices. A
    // fixWorkTime of -1 means that the configured cook time is used.
    _makeNumber = AtLevel(devices.GetPortions(numLinkId), level->GetEntityLevel(numLinkId));
    _makeTimes = fixWorkTime == -1 ? devices.GetCookTime(timeLinkId, level->GetEntityLevel(timeLinkId)) : fixWorkTime;
    // Without a refresh the old target stays and grows by one portion: at 3 seconds each it goes
    // 3, 6, 9. With one it begins at a single portion again.
    if (isNeedRefresh) Reset();
    SetStageTarget();
    SetCountDownState(type);
    // A stage added to a running count only moves the target; the time counted so far must stay.
    if (_isWorking) return;
    ShowIcon();
    _curTime = 0;
    _isFlashWork = HasFlashPot();
    _isWorking = type != Type::WaitNext;
}

void MultistageCookerTimer::OnUpdate() {
    // Outside its stages this timer still works as a plain one through StartCounting.
    if (!_isWorking) return CookerTimer::OnUpdate();
    constexpr float Rounding = 0.001f;  // the sum of the portions may miss their product by a hair
    float total = _makeTimes * static_cast<float>(_makeNumber);
    // Tested before time is added, so a count that reaches the total shows a full ring in one
    // update and is cleared in the next.
    if (_curTime >= total - Rounding) return Reset();
    if (!LevelRuns()) return;
    if (_isFlashWork) {
        _curTime = _stageTarget;
        _isWorking = false;  // the next portion begins again and jumps further
    } else {
        // Time halts at the target until another StartStage moves it on.
        if (StopWorking || _curTime >= _stageTarget) return;
        _curTime = std::min(_curTime + static_cast<float>(Clock::DeltaTime()) * FlowRate, _stageTarget);
    }
    // The share is of all portions: after the first of three the ring is a third full.
    ShowProgress(_curTime / total, {0, -180, 0});
}

void MultistageCookerTimer::Reset() {
    CookerTimer::Reset();
    _stageTarget = 0;
    _isWorking = false;
}

}  // namespace Game
