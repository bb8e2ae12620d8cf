// What the display shows of a run. What the run's skills do on it stands in ChallengeTargetHudSkills.cpp.
#include "Game/Restaurant/UI/GameTarget/ChallengeTargetHud.h"

#include <algorithm>

#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Activity/AmusementPark/ChallengeHpMessages.h"
#include "Game/Activity/AmusementPark/ChallengePowerMessages.h"
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ChallengeTokenMessages.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ButtonExtensions.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/AutoServedOrderMessages.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/Manager/ExclusivePropManager.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/Restaurant/RestaurantEntity/BurntFoodMessages.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/ServingMessages.h"
#include "Game/Restaurant/ThrownFoodMessages.h"
#include "Game/Restaurant/UI/AmusementPark/AmusementParkPauseWindow.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffectMessages.h"

namespace Game {

REGISTER_CLASS(ChallengeTargetHud);

namespace {

const std::vector<int> AllowedBoosters = {Boosters::Chocolate, Boosters::Cake};
constexpr float SwellSeconds = 0.25f, ShrinkSeconds = 0.1f;  // of a loss's sign, before its number
constexpr float RiseBy = 48;

Handle<AmusementParkManager> Run() {
    return Level().As<AmusementParkManager>();
}

// The wrong dish shares its picture with any value that the switch doesn't name, so a result is
// always returned.
const char* PictureOf(LostHpReason reason) {
    switch (reason) {
        case LostHpReason::LostCustomer: return "Rule_Lost";
        case LostHpReason::ProductBurnt: return "Rule_Burnt";
        case LostHpReason::ProductThrowAway: return "Rule_Thrown";
        case LostHpReason::ServeWrongDish: break;
    }
    return "Rule_Wrong";
}

Task<> ShowPauseWindow(Handle<AmusementParkManager> run) {
    auto window = co_await TryOpen<AmusementParkPauseWindow>();
    // The level was paused before the window was asked for. If none opens, nobody could resume
    // from it, so the level goes on at once. The manager is checked too, as it may have gone
    // during the wait.
    if (!window && run) run->ChangeStatus(LevelStatus::Running);
}

// Half of a loss's sign: its icon beats, then the number appears, and both rise and fade.
Tween ShowShare(const Handle<SceneObject>& half, const Handle<SceneObject>& icon, float delay, std::string number,
                Callback counted) {
    half->SetActive(true);
    Handle<SceneObject> hp = half->Find("Hp");
    hp->Need<CanvasText>("Damage")->Text = std::move(number);
    Vec3 size = icon->LocalScale(), place = half->LocalPosition();
    // The helpers may capture by reference because they are called only while the sequence is
    // being built. The inner functions, which the tweens keep, hold their own copies of the
    // handles.
    auto scale = [&](Vec3 from, Vec3 to, float seconds) {
        return Tween::FromTo<Vec3>(half.Life(), from, to, seconds, [icon](Vec3 now) { icon->SetLocalScale(now); });
    };
    auto fade = [&](const Handle<SceneObject>& what, float from, float to) {
        return Tween::FromTo<float>(half.Life(), from, to, 0.1f,
                                    [group = what->Get<CanvasGroup>()](float alpha) { group->Alpha = alpha; });
    };
    // Without a delay, the beat ends at 0.35 seconds and the callback runs there. The number is
    // visible at 0.45, the half rises from 0.55 to 0.75, and it has faded at 1.15. A delay moves
    // all of this back by its own length.
    return Sequence(half.Life())
        .Wait(delay)
        .Append(scale(size, size * 2, SwellSeconds))
        .Append(scale(size * 2, size, ShrinkSeconds))
        .Call(std::move(counted))
        .Append(fade(hp, 0, 1))
        .Wait(0.1f)
        .Append(Tween::FromTo<Vec3>(half.Life(), place, place + Vec3{0, RiseBy}, 0.2f,
                                    [half](Vec3 now) { half->SetLocalPosition(now); }))
        .Wait(0.3f)
        .Append(fade(half, 1, 0))
        .Start();
}

}  // namespace

void ChallengeTargetHud::Initialize(const std::shared_ptr<ChallengeRunTimeData>& run) {
    // A second call ends here, since it would register every listener again.
    if (Initialized) return;
    CheckScreenAdaptation();
    // The run is stored early because InitLimit, RefreshDamageState and UpdateWave below all read
    // it through the field.
    _runTimeData = run;
    _maxWaveNum = Config<AmusementParkConfig>().GetWaveNumber(run->EventId);
    // The hit points take the place of the goal item that the base class works with.
    _curGoalItem = ChallengeHp;
    PetManager->Initialize();
    ComboBrand->Initialize();
    ExclusivePropManager->Initialize(run->EventId);
    ToolBar->Initialize(AllowedBoosters);
    InitLimit();
    BuffCountBar->Initialize();
    ChallengeHp->Initialize(run->CurHp(), run->MaxHp, false);
    ButtonExtensions::AddListener(
        PauseBtn->OnClick, *this, [this] { PauseBtnOnClick(); }, SoundEffect::ClickButton);
    RefreshDamageState();
    UpdateWave();
    RestWillClosed();
    // Listening begins when the parts have been set up and the first values shown, so no message
    // meets a display without its run.
    RegisterMessages();
    Initialized = true;
}

// The goals of other levels mean nothing here, so none of their listeners is wanted.
void ChallengeTargetHud::RegisterMessages() {
    using namespace MessageKey;
    using Self = ChallengeTargetHud;
    Messages().RegisterMessage(Challenge_LostHpByLostCustomer, this, &Self::LostCustomer);
    Messages().RegisterMessage(BaseProductEntity_Burnt, this, &Self::ProductBurnt);
    Messages().RegisterMessage(LevelManager_OnDoubleTouch, this, &Self::ProductThrowAway);
    Messages().RegisterMessage(LevelManager_ServeWrongDish, this, &Self::ServeWrongDish);
    // A restored challenge and an ordinary change both bring the new hit points as their value, so
    // they share one handler.
    Messages().RegisterMessage(Challenge_RestoreChallenge, this, &Self::ChangeHp);
    Messages().RegisterMessage(Challenge_ChangeMaxHp, this, &Self::ChangeMaxHp);
    Messages().RegisterMessage(Challenge_PlayNextWave, this, &Self::UpdateWave);
    // The kitchen may have other pans after a change of restaurant, so those get their lights
    // anew.
    Messages().RegisterMessage(Challenge_ChangeRestaurantDone, this, &Self::CheckShowNoBurntEffect);
    Messages().RegisterMessage(Challenge_ChangeHp, this, &Self::ChangeHp);
    Messages().RegisterMessage(Challenge_GetSkill, this, &Self::ShowSkillActiveEffect);
    Messages().RegisterMessage(ConsumablesData_ChallengeToken, this, &Self::ShowRevive);
    Messages().RegisterMessage(Challenge_CostBuff, this, &Self::LostBuff);
    Messages().RegisterMessage(CustomerEntity_CheckBuffEffect, this, &Self::CheckShowBuffEffect);
    using FromPet = void (GameTargetHud::*)(bool, Handle<SceneObject>, Callback);
    // ShowRayLightEffect is overloaded, and the cast picks the version whose parameters fit this
    // message.
    Messages().RegisterMessage(PetSkill_ShowPetSkillEffect, this,
                               static_cast<FromPet>(&GameTargetHud::ShowRayLightEffect));
    Messages().RegisterMessage(LevelManager_AutoServeOrder, this, &Self::CheckShowAutoServe);
    // The handler is a coroutine, so a lambda starts it and detaches its task. LifeId ties the
    // lambda to this display, as a lambda has no object of its own.
    Messages().RegisterMessage(Challenge_KindCustomersTriggered, LifeId(this),
                               [this](Handle<SceneObject> customer) { ShowKindCustomersEffect(customer).Detach(); });
    Messages().RegisterMessage(Challenge_CustomerEncouragement, this, &Self::CustomerEncouragement);
    Messages().RegisterMessage(Challenge_ShowExclusivePropsEffect, this, &Self::ShowExclusivePropsRayLightEffect);
    Messages().RegisterMessage(ComboBrand_FlyGold, this, &GameTargetHud::FlyComboCoin);
    Messages().RegisterMessage(Challenge_AddHpByEnergyHormones, this, &Self::AddHpByEnergyHormones);
}

void ChallengeTargetHud::UpdateWave() {
    // CurWave counts from 0, so the first of 10 waves passes 1 and 10 to the text.
    TextWave->Text = StringUtils::GetLocalizedString("CHALLENGE_WAVE", _runTimeData->CurWave + 1, _maxWaveNum);
}

void ChallengeTargetHud::ShowWillClosed() {
    // An earlier blink is ended first, or two tweens would write the same alpha.
    RestWillClosed();
    ImgClose->GetObject().SetActive(true);
    // The blink has no end of its own. It goes on until RestWillClosed kills it.
    Tween::FromTo<float>(ImgClose.Life(), 1, 0.3f, 1, [sign = ImgClose](float alpha) {
        sign->Tint.A = alpha;
    }).SetLoops(-1, true);
}
void ChallengeTargetHud::RestWillClosed() {
    // The tween goes before the colour is restored, because it would write its own alpha over it.
    // It may stop anywhere between 1 and 0.3, which is why the tint is set back to white.
    Tween::KillAllOf(ImgClose.Life());
    ImgClose->Tint = White;
    ImgClose->GetObject().SetActive(false);
}

void ChallengeTargetHud::PauseBtnOnClick() {
    // Only a running level can be paused. This also turns away a second click while the window is
    // still loading, since the status changes before the window is asked for.
    if (!Run()->IsRunning()) return;
    Run()->ChangeStatus(LevelStatus::Paused);
    ShowPauseWindow(Run()).Detach();
}

// Hit points.

void ChallengeTargetHud::UpdateGoalValue() {
    // The value is read at the moment of the call, not when the cause occurred. Several lights or
    // signs in flight therefore all end on the latest hit points, whatever order they land in.
    ChangeHp(_runTimeData->CurHp());
}
void ChallengeTargetHud::ChangeHp(int value) {
    // A loss can be larger than what is left, so a value of -2 is shown as 0.
    ChallengeHp->UpdateValue(std::max(value, 0)).Detach();
}
void ChallengeTargetHud::ChangeMaxHp(int value) {
    ChallengeHp->UpdateMaxValue(value);
}
void ChallengeTargetHud::UpdateShieldValue() {
    ChallengeHp->UpdateShieldValue();
}

// The landed callback belongs to the end of the flight. Callers put the change of the number
// there, so that it moves when the light arrives.
void ChallengeTargetHud::FlyToHp(Vec3 source, Callback landed) {
    ShowRayLightEffect(source, false, ChallengeHp->HpTrans, std::move(landed));
}
// The ratio isn't needed, as the new value is read from the run on landing. AddHpByEnergyHormones
// ignores its amount for the same reason, but takes its two arguments in the opposite order.
void ChallengeTargetHud::CustomerEncouragement(Vec3 source, float) {
    FlyToHp(source, [this] { UpdateGoalValue(); });
}
void ChallengeTargetHud::AddHpByEnergyHormones(float, Vec3 source) {
    FlyToHp(source, [this] { UpdateGoalValue(); });
}

void ChallengeTargetHud::ShowRevive() {
    ShowRally({});
}
void ChallengeTargetHud::ShowRally(Callback callback) {
    FlyToHp({}, [this, callback] {
        // The callback runs first, so that hit points it gives are included in the update after
        // it. Only then does a level that stands still go on.
        if (callback) callback();
        UpdateGoalValue();
        if (!Run()->IsRunning()) Run()->ChangeStatus(LevelStatus::Running);
    });
}

// Losses. The run has its own listeners for them, which may come after these.

void ChallengeTargetHud::LostCustomer(int customerId, int, Handle<SceneObject> source) {
    // Without this limit in the run a lost customer costs nothing, so there is no sign either.
    if (!_runTimeData->CheckBuff(BuffType::DoNotLostAnyCustomer)) return;
    int shieldHp = 0;
    // The run is asked for the amounts, because its hit points may not have dropped yet and can't
    // be compared. The share of the shield comes back through the second argument.
    int lostHp = Run()->GetCustomerDeductedPointAndShieldHp(customerId, shieldHp);
    ShowFlyLostHpReason(LostHpReason::LostCustomer, lostHp, shieldHp, source).Detach();
}
// This handler and the next two differ only in the reason and in the limit that makes the fault
// count. The int of the message goes unused, since ShowLostDish asks the run for the amounts.
void ChallengeTargetHud::ProductBurnt(Handle<ProductHolder> plate, int, Handle<SceneObject> source) {
    ShowLostDish(LostHpReason::ProductBurnt, BuffType::DoNotBurnAnything, plate, source);
}
void ChallengeTargetHud::ProductThrowAway(Handle<ProductHolder> plate, int, Handle<SceneObject> source) {
    ShowLostDish(LostHpReason::ProductThrowAway, BuffType::DoNotThrowFood, plate, source);
}
void ChallengeTargetHud::ServeWrongDish(Handle<ProductHolder> plate, int, Handle<SceneObject> source) {
    ShowLostDish(LostHpReason::ServeWrongDish, BuffType::DoNotServeWrong, plate, source);
}

// A plate has one sign, but each wrong serving shows another one.
void ChallengeTargetHud::ShowLostDish(LostHpReason reason, BuffType limit, const Handle<ProductHolder>& plate,
                                      Handle<SceneObject> source) {
    if (!plate || !_runTimeData->CheckBuff(limit)) return;
    // Clearing the source drops the sign but not the loss: ShowFlyLostHpReason then only updates
    // the number. A dish that burns and is thrown away afterwards shows one sign, and both losses
    // count.
    if (plate->HaveShowDeductedPoint && reason != LostHpReason::ServeWrongDish) source = nullptr;
    int shieldHp = 0;
    int lostHp = Run()->GetDishDeductedPointAndShieldHp(plate, limit, shieldHp);
    ShowFlyLostHpReason(reason, lostHp, shieldHp, source).Detach();
    // The mark is set for wrong servings too, so throwing the same plate away later brings no
    // second sign.
    plate->HaveShowDeductedPoint = true;
}

Task<> ChallengeTargetHud::ShowFlyLostHpReason(LostHpReason reason, int lostHp, int shieldHp,
                                               Handle<SceneObject> source) {
    Handle<SceneObject> sign;
    if (source)
        sign = co_await AssetsManager::Instance().LoadAndInstanceAsync(
            "Assets/Game/Restaurants/Common/Prefabs/Target/LostHpReason.txt", Owner());
    // This covers a call without a source, a sign that failed to load, and a source that vanished
    // during the loading. A sign that did load has no place to stand then and is destroyed.
    if (!sign || !source) {  // the loss counts all the same
        if (sign) sign->Destroy();
        // The wait is as long as the beat of a sign, 0.35 seconds, so the number changes at the
        // same pace with or without one.
        co_await Seconds(SwellSeconds + ShrinkSeconds);
        // Another message may have brought the number up to date during the wait, and then it
        // isn't animated again.
        if (_runTimeData->CurHp() != ChallengeHp->OriginValue) UpdateGoalValue();
        co_return;
    }
    Handle<CanvasImage> icon = sign->Need<CanvasImage>("Reason/ReasonIcon");
    // If the atlas has no such picture, the icon keeps the one from the prefab.
    if (auto picture = HudParts::PictureIn(TargetSA, PictureOf(reason))) icon->Sprite = std::move(picture);
    sign->SetPosition(source->Position());
    sign->SetActive(true);
    // The hit points are updated when the beat ends, just as the number of the loss begins to
    // appear.
    Tween last =
        ShowShare(sign->Find("Reason"), icon->Owner(), 0, "-" + std::to_string(lostHp), [this] { UpdateGoalValue(); });
    // The shield's half starts 0.25 seconds after the first and takes as long, so it ends last, at
    // about 1.4 seconds against 1.15. It replaces the tween in last, so the sign is destroyed only
    // when both halves are done.
    if (ChallengeHp->ActivityShield)
        last = ShowShare(sign->Find("Shield"), sign->Find("Shield/ShieldIcon"), SwellSeconds,
                         "+" + std::to_string(shieldHp), {});
    last.OnComplete([sign] { sign->Destroy(); });
}

}  // namespace Game
