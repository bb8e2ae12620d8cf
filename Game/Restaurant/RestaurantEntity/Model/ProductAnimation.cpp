#include "Game/Restaurant/RestaurantEntity/Model/ProductAnimation.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductStepMachines.h"

namespace Game {

REGISTER_CLASS(ProductAnimation);
REGISTER_CLASS(ProductAnimationSkeleton);
REGISTER_CLASS(ProductAnimationSkeletonSpecialParameters);
REGISTER_CLASS(ProductAnimationSkeletonWithIndex);
REGISTER_CLASS(AppendProductAnimationSkeleton);
REGISTER_CLASS(ProductAnimationSprite);
REGISTER_CLASS(ProductAnimationEffect);
REGISTER_CLASS(ProductAnimationProductGroup);

void ProductAnimation::OnCreate() {
    OnLevelPause(this, [this](bool stands) { stands ? OnGamePaused() : OnGameRunning(); });
}

void ProductAnimation::FindProduct() {
    if (!CookerProduct) CookerProduct = GetObject().GetInParents<AbstractProductCooking>();
    Handle<LevelManager> level = Level();
    if (IngredientId && !IngredientLevel) IngredientLevel = level->GetEntityLevel(IngredientId);
    if (DeviceId && !DeviceLevel) DeviceLevel = level->GetEntityLevel(DeviceId);
}

ProductAnimation::Look ProductAnimation::CurrentLook(Look whileWaiting) {
    FindProduct();
    if (!CookerProduct) return Look::None;
    switch (CookerProduct->CurrentState()) {
        case ProductState::Cooking: return Look::Work;
        case ProductState::WaitNext: return whileWaiting;
        case ProductState::Cooked:
        case ProductState::Burning: return Look::Done;
        case ProductState::Burnt: return Look::Burnt;
        default: return Look::None;
    }
}

float ProductAnimation::CookingTimeScale() const {
    return IsCookedInLesson(DeviceId) ? 3.5f : TimeScale() / Level()->DeviceSpeedRate();
}

std::string ProductAnimation::LevelSuffix(AnimationType type, int ingredientLevel, int deviceLevel) {
    switch (type) {
        case AnimationType::CtrByIngredientAndDevice: return Format("{0}_{1}", ingredientLevel, deviceLevel);
        case AnimationType::CtrByIngredient: return std::to_string(ingredientLevel);
        case AnimationType::CtrByDevice: return std::to_string(deviceLevel);
    }
    Logger::Error(Format("SkeletonProductEntity AniType -> {0} Error!!", type));
    return {};
}

void ProductAnimationSkeleton::Play(const std::string& name, bool isLoop, float timeScale) const {
    for (const auto& skeleton : Shown())
        if (skeleton) skeleton->PlaySkeletonAnim(name, isLoop, timeScale);
}
void ProductAnimationSkeleton::SetTimeScale(float scale) const {
    for (const auto& skeleton : Shown())
        if (skeleton) skeleton->SetTimeScale(scale);
}

void ProductAnimationSkeleton::OnProductStateChanged() {
    auto named = [this](const char* name, AnimationType type, bool ignoreLevel) {
        return ignoreLevel ? name : name + GetAnimationNameSuffix(type);
    };
    switch (CurrentLook()) {
        case Look::Work:
            if (!IsIgnoreWorkAni)
                Play(named(AniNameWork, CookingAniType, IsIgnoreWorkLevel), false,
                     _aniStoping ? 0 : CookingTimeScale());
            break;
        case Look::Done:
            if (!IsIgnoreDoneAni)
                Play(named(AniNameDone, DoneAniType, IsIgnoreDoneLevel), IsDoneLoop, NormalTimeScale());
            break;
        case Look::Burnt:
            if (!IsIgnoreBurntAni)
                Play(named(AniNameBurnt, BurntAniType, IsIgnoreBurntLevel), IsBurnLoop, NormalTimeScale());
            break;
        case Look::None: break;
    }
    TrySetActive(UpgradableEntity, false);
}

void ProductAnimationSkeleton::SetAnimRunningState(bool isStop) {
    _aniStoping = isStop;
    FindProduct();
    UpgradeTimeScale();
}

std::string ProductAnimationSkeleton::GetAnimationNameSuffix(AnimationType type) {
    return LevelSuffix(type, IngredientLevel, DeviceLevel);
}

std::string ProductAnimationSkeletonSpecialParameters::GetAnimationNameSuffix(AnimationType type) {
    if (SpecialParameters) IngredientLevel = Level()->GetEntityLevel(SpecialParameters);
    return ProductAnimationSkeleton::GetAnimationNameSuffix(type);
}

std::vector<Handle<SkeletalAnimation>> AppendProductAnimationSkeleton::Shown() const {
    std::vector<Handle<SkeletalAnimation>> shown;
    for (const SkeletonAnimModular& part : SkeletonAnimList)
        if (part.SkeletalAnimation && part.SkeletalAnimation->GetObject().IsActive())
            shown.push_back(part.SkeletalAnimation);
    return shown;
}

void AppendProductAnimationSkeleton::OnTransition() {
    int last = IngredientId;
    if (auto machine = GetObject().Get<BurningAppendProductStateMachine>()) {
        if (machine->ingredients.empty()) machine->ingredients.push_back(IngredientId);
        last = machine->ingredients.back();
    }
    for (const SkeletonAnimModular& part : SkeletonAnimList)
        TrySetActive(part.SkeletalAnimation, part.ProductLinkId == last);
    OnProductStateChanged();  // the one that is seen now has not played anything yet
}

void ProductAnimationSprite::OnProductStateChanged() {
    switch (CurrentLook()) {
        case Look::Work: return Show(CookingSprites, CookingAniType);
        case Look::Done: return Show(CookedSprites, DoneAniType);
        case Look::Burnt: return Show(BurntSprites, BurntAniType);
        case Look::None: break;
    }
}

void ProductAnimationSprite::Show(const std::vector<std::shared_ptr<Sprite>>& sprites, AnimationType type) const {
    if (!Render) return;
    switch (type) {
        case AnimationType::CtrByDevice: Render->Sprite = AtLevel(sprites, DeviceLevel); break;
        case AnimationType::CtrByIngredient: Render->Sprite = AtLevel(sprites, IngredientLevel); break;
        case AnimationType::CtrByIngredientAndDevice:
            Render->Sprite = AtLevels(sprites, IngredientLevel, DeviceLevel);
            break;
        default: Render->Sprite = AtLevel(sprites, 1);
    }
}

// The first of its three switches serves for all, as does the type for finished food.
int ProductAnimationEffect::GetEffectIndex() const {
    if (IgnoreWorkLevel) return 0;
    switch (DoneAniType) {
        case AnimationType::CtrByDevice: return DeviceLevel - 1;
        case AnimationType::CtrByIngredient: return IngredientLevel - 1;
        case AnimationType::CtrByIngredientAndDevice: return DeviceLevel + IngredientLevel - 1;
    }
    return -1;
}

const std::vector<Handle<ParticleSystem>>& ProductAnimationEffect::CurrentEffects() {
    static const std::vector<Handle<ParticleSystem>> none;
    switch (ShownLook()) {
        case Look::Work: return WorkEffects;
        case Look::Done: return DoneEffects;
        case Look::Burnt: return BurnEffects;
        case Look::None: break;
    }
    return none;
}

Handle<ParticleSystem> ProductAnimationEffect::CurrentEffect() {
    const auto& effects = CurrentEffects();  // first: it looks the levels up
    int index = GetEffectIndex();
    return index >= 0 ? AtLevel(effects, index + 1) : nullptr;
}

void ProductAnimationEffect::OnProductStateChanged() {
    if (auto effect = CurrentEffect()) effect->Play();
}
void ProductAnimationEffect::OnGamePaused() {
    auto effect = CurrentEffect();
    if (effect && effect->IsPlaying()) effect->Pause();
}
void ProductAnimationEffect::OnGameRunning() {
    auto effect = CurrentEffect();
    if (effect && effect->IsPaused()) effect->Play();
}

void ProductAnimationProductGroup::OnProductStateChanged() {
    FindProduct();
    auto plate = GetObject().GetInParents<ProductHolder>();
    std::vector<int> ids = plate ? plate->Ingredients : std::vector<int>{};
    if (ids.empty()) ids.push_back(IngredientId);
    for (const auto& member : ProductGroup) {
        if (!member || !std::ranges::count(ids, member->IngredientId)) continue;
        TrySetActive(member, true);
        member->SetCookerProduct(CookerProduct);
        member->OnProductStateChanged();
    }
}

}  // namespace Game
