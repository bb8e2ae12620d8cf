/*
 * Extends the level's display with a bar of boosters and a decoration, and chooses where the
 * lights for boosters start. Messages and new boosters lead here, the bar is asked for the
 * booster's item, and the base class then flies the light and runs the callback. The base versions
 * of Initialize and RegisterMessages run first, before the additions made here.
 */
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Restaurant/AutoServeMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/BuffMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffect.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"

namespace Game {

REGISTER_CLASS(NormalTargetHud);

void NormalTargetHud::Initialize() {
    // Calling this again is harmless once Initialized is set: the booster bar isn't built twice.
    if (Initialized) return;
    GameTargetHud::Initialize();
    BuffCountBar->Initialize().Detach();
    TrySetActive(Decoration, CheckDecorationIsActive());
}

bool NormalTargetHud::CheckDecorationIsActive() const {
    Handle<MiniMapProfile> map = Profile<MiniMapProfile>();
    return map->GetStatus() == ActivityStatus::IsActive && map->CheckIsNeedShowDecoration();
}

void NormalTargetHud::RegisterMessages() {
    GameTargetHud::RegisterMessages();
    Messages().RegisterMessage(MessageKey::RestaurantPause_AddBuff, this, &NormalTargetHud::OnAddBuff);
    Messages().RegisterMessage(MessageKey::PetSkill_AddOrganicFoodEffectiveness, this,
                               &NormalTargetHud::CheckOrganicFoodEffectiveness);
    Messages().RegisterMessage(MessageKey::LevelManager_CheckAutoPickUp, this, &NormalTargetHud::CheckShowAutoPickUp);
}

Task<> NormalTargetHud::AddBuff(std::shared_ptr<LevelBuffEntry> data) {
    // Waits for the item to exist, since the check below looks it up in the bar and does nothing
    // without it.
    co_await BuffCountBar->CreateBuffItem(data, true);
    if (data->EffectType == EffectType::OrganicFood &&
        Level()->CheckReservePetSkill(PetSkillType::AddOrganicFoodEffectiveness))
        CheckOrganicFoodEffectiveness();
}

void NormalTargetHud::CheckOrganicFoodEffectiveness() {
    Handle<CountBuffItem> item = BuffCountBar->GetBuffItem(EffectType::OrganicFood);
    if (!item) return;
    // The item may be gone by the time the effect arrives, hence the second check inside.
    Callback strengthen = [item] {
        if (item) item->ShowPetEffect();
    };
    ShowPetSkillEffect(item->Owner(), strengthen);
}

// An item may still be on its way, or have no picture: then it comes from the pet.
Vec3 NormalTargetHud::SourceOf(EffectType booster) const {
    Handle<CountBuffItem> item = BuffCountBar->GetBuffItem(booster);
    return item ? item->GetObject().Position() : PetManager->PetRoot->Position();
}

void NormalTargetHud::CheckShowAutoServe(Handle<SceneObject> from, Callback callback) {
    if (!Level()->LevelStatistics->IsAutoServer()) return;
    // Auto serve can come from a booster or from the pet, and the light starts at whichever gave
    // it.
    bool isBooster = Level()->LevelStatistics->IsAutoServerByProp();
    ShowRayLightEffect(isBooster ? SourceOf(EffectType::AutoServer) : PetManager->PetRoot->Position(), false, from,
                       std::move(callback));
}

void NormalTargetHud::CheckShowAutoPickUp(Handle<SceneObject> payment, const Callback& callback) {
    // The light ends 0.6 above the payment. It isn't made a child of it, so the offset counts in
    // world units.
    ShowRayLightEffect(SourceOf(EffectType::AutoPickup), false, payment, callback, {0, 0.6f, 0});
}

}  // namespace Game
