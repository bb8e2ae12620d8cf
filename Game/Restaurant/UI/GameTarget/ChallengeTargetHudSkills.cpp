// What the skills of a run do on its display. Each gained one is a light from the middle to the part that it concerns.
#include <algorithm>

#include "Game/Activity/AmusementPark/ChallengePowerMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Manager/ExclusivePropManager.h"
#include "Game/Restaurant/Manager/LevelKitchen.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/Model/NoBurntPan.h"
#include "Game/Restaurant/UI/GameTarget/ChallengeTargetHud.h"

namespace Game {

constexpr Vec3 Middle{};

void ChallengeTargetHud::ShowSkillActiveEffect(int skillId) {
    const AmusementParkSkillEntry* skill = Config<AmusementParkSkillConfig>().QueryById(skillId);
    if (!skill) return;
    // The item has to be asked for before the switch, because ShowBuffItem only looks for one that
    // is already in the bar.
    CheckCreateBuffItem(*skill);
    auto showHp = [this] { UpdateGoalValue(); };
    // A case that returns has a target of its own and is finished. A case that breaks, and any
    // type not listed, also sends a light to the pause button.
    switch (BuffType type = skill->BuffType) {
        case BuffType::None:
        case BuffType::ChangePet: return;
        case BuffType::IncreaseMaxHp:
            // The run holds both new values by now. The hit points are shown first, then the
            // maximum.
            return FlyToHp(Middle, [this] {
                UpdateGoalValue();
                ChangeMaxHp(_runTimeData->MaxHp);
            });
        case BuffType::EnergyDrink:
        case BuffType::LoseHalfOfEnergy: return FlyToHp(Middle, showHp);
        case BuffType::Shield:
            return ShowRayLightEffect(Middle, false, ChallengeHp->ShieldEffectIcon->Owner(),
                                      [this] { UpdateShieldValue(); });
        case BuffType::ImportantCustomers:
            return ShowRayLightEffect(Middle, false, DamageIncreasedTrans, [this] { RefreshDamageState(); });
        // This skill touches two parts: the hit points get a light here, and the fall through
        // lights its item in the bar.
        case BuffType::Excited: ShowExcitedHpEffect(); [[fallthrough]];
        case BuffType::ServeWrongDish:
        case BuffType::NoThrowAway:
        case BuffType::NoBurnt:
        case BuffType::MusicalPerformance:
        case BuffType::FlashPot:
        case BuffType::KindCustomers: return ShowBuffItem(type);
        case BuffType::DoNotLostAnyCustomer:
        case BuffType::DoNotBurnAnything:
        case BuffType::DoNotServeWrong:
        case BuffType::DoNotThrowFood:
            if (Handle<LimitItem> limit = LimitOf(type))
                ShowRayLightEffect(Middle, true, limit->Owner(), [limit] {
                    // The limit is shown as in force only when the light lands, and the icon may
                    // have gone by then.
                    if (limit) limit->ChangeState(true);
                });
            return;
        case BuffType::SuperDiningCar:
        case BuffType::EnergyHormones:
        case BuffType::PeaceOfMind:
            // The choice is announced on landing and not before, so whatever listens to the
            // message reacts together with the light.
            return ShowRayLightEffect(Middle, false, ExclusivePropManager->IconNode, [skillId] {
                Messages().DispatchMessage(MessageKey::Challenge_ChooseExclusiveProps, skillId);
            });
        // Three kinds of targets get a light: the flash pots, the hit points and, after the break,
        // the pause button.
        case BuffType::Maintainer:
            ShowFlashPotActivityEffect(Middle);
            ShowMaintainerHpEffect();
            break;
        case BuffType::LastResort: ShowFlashPotActivityEffect(Middle); break;
        default: break;
    }
    ShowRayLightEffect(Middle, false, PauseBtn->Owner(), {});  // where the player can read about it
}

void ChallengeTargetHud::CheckCreateBuffItem(const AmusementParkSkillEntry& skill) {
    // Only temporary skills have uses to count down. The energy drink is left out, as its case
    // above merely lights the hit points. An item that exists already is reused, and a new one
    // stays hidden until its light lands in ShowBuffItem.
    if (skill.Group == SkillGroup::Temporary && skill.BuffType != BuffType::EnergyDrink)
        BuffCountBar->GetOrCreateBuffItem(skill.BuffType);
}

void ChallengeTargetHud::ShowBuffItem(BuffType type) {
    Handle<ParkBuffItem> item = BuffCountBar->GetBuffItem(type);
    if (!item) return;
    ShowRayLightEffect(Middle, true, item->Owner(), [this, item, type] {
        if (!item) return;  // used up already
        item->ChangeDisplayState(true);
        // The item is made visible before its count is refreshed, and only then do further lights
        // start from its place.
        item->RefreshCount(false);
        if (type == BuffType::NoBurnt) ShowNoBurntActivityEffect(item->Pos());
        if (type == BuffType::FlashPot) ShowFlashPotActivityEffect(item->Pos());
        if (type != BuffType::MusicalPerformance) CheckShowRefreshLimit(type, item->Pos());
    });
}

// Either skill is enough to show the sign. The state is worked out afresh from the run, so losing
// one of the two leaves the sign on while the other still holds.
void ChallengeTargetHud::RefreshDamageState() {
    TrySetActive(DamageIncreasedTrans,
                 _runTimeData->CheckBuff(BuffType::Excited) || _runTimeData->CheckBuff(BuffType::ImportantCustomers));
}
void ChallengeTargetHud::ShowExcitedHpEffect() {
    FlyToHp(Middle, [this] {
        UpdateGoalValue();
        // The sign for costlier faults waits for the landing, so it appears together with the new
        // hit points.
        RefreshDamageState();
    });
}
void ChallengeTargetHud::ShowMaintainerHpEffect() {
    FlyToHp(Middle, [this] {
        UpdateGoalValue();
        ChangeMaxHp(_runTimeData->MaxHp);
    });
}

// The source is the middle for a lasting skill and the item in the bar for a temporary one. Each
// container gets its own light.
void ChallengeTargetHud::ShowFlashPotActivityEffect(Vec3 source) {
    for (const Handle<ProductContainer>& place : Level()->Kitchen().GetAllFlashPotContainer())
        ShowRayLightEffect(source, false, place->EffectHitTrans, {});
}
void ChallengeTargetHud::ShowNoBurntActivityEffect(Vec3 source) {
    for (const Handle<NoBurntPan>& pan : Level()->Kitchen().GetAllNoBurntPan())
        ShowRayLightEffect(source, false, pan->Owner(), [pan] {
            // A pan can disappear while the light is under way, for example when the restaurant
            // changes.
            if (pan) pan->ShowEffect();
        });
}
void ChallengeTargetHud::CheckShowNoBurntEffect() {
    // An item in the bar means that the skill was gained in this run and may still apply. Without
    // one the new pans get no light.
    if (Handle<ParkBuffItem> item = BuffCountBar->GetBuffItem(BuffType::NoBurnt))
        ShowNoBurntActivityEffect(item->Pos());
}

// Without an item for the type there is no light, and the callback isn't called either.
void ChallengeTargetHud::CheckShowBuffEffect(BuffType type, Handle<SceneObject> target, Callback callback) {
    if (Handle<ParkBuffItem> item = BuffCountBar->GetBuffItem(type))
        ShowRayLightEffect(item->Pos(), false, target, std::move(callback));
}

Task<> ChallengeTargetHud::ShowKindCustomersEffect(Handle<SceneObject> customer) {
    if (!customer) co_return;
    // The place is copied before the loading, because the customer may have left by the time the
    // effect is there. The handle isn't used after this.
    Vec3 place = customer->Position();
    Handle<SceneObject> effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effect/RestaurantEffect/prefab/ParkEffect/Effect_UI_KindCustomers");
    if (!effect) co_return;
    effect->SetPosition(place);
    effect->DestroyAfter(1);
}

void ChallengeTargetHud::ShowExclusivePropsRayLightEffect(bool setParent, Handle<SceneObject> target,
                                                          Callback callback) {
    GameTargetHud::ShowRayLightEffect(setParent, target, std::move(callback));
}

// Limits.

void ChallengeTargetHud::InitLimit() {
    // A limit icon shows as in force if the run already has that limit when the display is set up.
    for (const Handle<LimitItem>& limit : Limits) limit->ChangeState(_runTimeData->CheckBuff(limit->LimitType));
}

// Maps a skill to the limit it concerns. A limit gives itself with state true, while a temporary
// skill gives the limit that it suspends with state false: NoBurnt yields DoNotBurnAnything and
// false. Other types yield None.
BuffType ChallengeTargetHud::GetLimitType(BuffType type, bool& state) {
    // The test relies on the order of the enum: the four limits must stay next to each other, with
    // DoNotLostAnyCustomer first and DoNotThrowFood last.
    state = type >= BuffType::DoNotLostAnyCustomer && type <= BuffType::DoNotThrowFood;
    switch (type) {
        case BuffType::ServeWrongDish: return BuffType::DoNotServeWrong;
        case BuffType::NoThrowAway: return BuffType::DoNotThrowFood;
        case BuffType::NoBurnt: return BuffType::DoNotBurnAnything;
        case BuffType::KindCustomers: return BuffType::DoNotLostAnyCustomer;
        default: return state ? type : BuffType::None;
    }
}

Handle<LimitItem> ChallengeTargetHud::LimitOf(BuffType limit) const {
    // The search compares the LimitType of each icon and takes the first match. A limit without an
    // icon gives null, which the callers check.
    auto found = std::ranges::find(Limits, limit, [](const Handle<LimitItem>& item) { return item->LimitType; });
    return found == Limits.end() ? nullptr : *found;
}

void ChallengeTargetHud::CheckShowRefreshLimit(BuffType type, Vec3 source) {
    bool state = false;
    BuffType limit = GetLimitType(type, state);
    Handle<LimitItem> item = LimitOf(limit);
    if (!item) return;
    ShowRayLightEffect(source, false, item->DisableTrans, [this, type, limit, state] {
        // If the last use went while the light was flying, LostBuff has already restored the
        // limit, and this must not put it out again.
        if (_runTimeData->CheckBuff(type)) RefreshLimitDisable(limit, state);  // it may be used up already
    });
}

void ChallengeTargetHud::RefreshLimitDisable(BuffType limit, bool state) {
    if (Handle<LimitItem> item = LimitOf(limit)) item->ChangeState(state);
}

// The limit is in force again, if the run has it at all.
void ChallengeTargetHud::LostBuff(BuffType type, int left) {
    // With uses left the skill still holds its limit out of force, so nothing changes.
    if (left > 0) return;
    bool state = false;
    BuffType limit = GetLimitType(type, state);
    // The state from GetLimitType is ignored here, as the run decides. When NoBurnt runs out, the
    // icon of DoNotBurnAnything lights up only if the run has that limit.
    RefreshLimitDisable(limit, _runTimeData->CheckBuff(limit));
    // The skill that ran out may have been Excited, which also raised the cost of faults.
    RefreshDamageState();
}

}  // namespace Game
