/*
 * Chooses what multi-step food shows by joining its look (work, done or burnt) with the step and
 * ingredients held by the ProductStepMachine on the same object. Each class answers
 * OnProductStateChanged in its own way: an effect per step, one skeleton with a step in the
 * animation name, one skeleton per ingredient, or one skeleton named after the order or
 * combination of ingredients. The names built here must match those in the skeleton data. Without
 * a machine the step is 0.
 */
#include "Game/Restaurant/RestaurantEntity/Model/MultipleProductAnimations.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductStepMachines.h"

namespace Game {

REGISTER_CLASS(MultipleProductAnimationEffect);
REGISTER_CLASS(MultipleProductAnimationSkeleton);
REGISTER_CLASS(MultipleProductAnimationSkeletonDisorder);
REGISTER_CLASS(MultipleProductAnimationSkeletonFoodDrive);

namespace {

constexpr int NoStep = -1;

int StepOf(const Component& animation) {
    auto machine = animation.GetObject().Get<ProductStepMachine>();
    return machine ? machine->CurrentStep : 0;
}

// The first ingredient starts the food without a trigger, so the machine hears of it here.
std::vector<int> IngredientsOf(const ProductAnimation& animation) {
    auto machine = animation.GetObject().Get<ProductStepMachine>();
    if (!machine) return {animation.IngredientId};
    // This writes to the shared machine, so the other animations beside it see the ingredient as
    // well.
    if (machine->ingredients.empty()) machine->ingredients.push_back(animation.IngredientId);
    return machine->ingredients;
}

}  // namespace

int MultipleProductAnimationEffect::GetEffectIndex() const {
    // Steps count from 1 and effects from 0. Step 0 takes the first effect too, instead of index
    // -1.
    return std::max(0, StepOf(*this) - 1);
}

void MultipleProductAnimationEffect::OnProductStateChanged() {
    TrySetActive(DefaultGo, false);
    const auto& effects = CurrentEffects();
    size_t index = static_cast<size_t>(GetEffectIndex());
    // A step past the end of the list shows nothing at all; DefaultGo stands in only for an entry
    // that is there but empty.
    if (index >= effects.size()) return;
    if (effects[index])
        effects[index]->Play();
    else
        TrySetActive(DefaultGo, true);
}

std::string MultipleProductAnimationSkeleton::StepSuffix(AnimationType type) const {
    std::string levels = LevelSuffix(type, IngredientLevel, DeviceLevel);
    // No level suffix means a bare animation name, so the step is dropped with it. Levels 2_3 at
    // step 1 give 2_3_s1.
    return levels.empty() ? levels : Format("{0}_s{1}", levels, StepOf(*this));
}

void MultipleProductAnimationSkeleton::OnProductStateChanged() {
    switch (CurrentLook(Look::Done)) {
        case Look::Work: return Play(AniNameWork + StepSuffix(CookingAniType), false, TimeScale());
        case Look::Done: return Play(AniNameDone + StepSuffix(DoneAniType), true, NormalTimeScale());
        case Look::Burnt: return Play(AniNameBurnt + StepSuffix(BurntAniType), true, NormalTimeScale());
        case Look::None: break;
    }
}

bool MultipleProductAnimationSkeletonDisorder::CheckIsIgnoreLevel(AnimState state) const {
    switch (state) {
        case AnimState::Work: return IsIgnoreWorkLevel;
        case AnimState::Burn: return IsIgnoreBurntLevel;
        case AnimState::Done: return IsIgnoreDoneLevel;
    }
    return false;
}

std::string MultipleProductAnimationSkeletonDisorder::GetAnimationNameSuffix(AnimationType type, int step, int linkId,
                                                                             AnimState state) const {
    std::string levels;
    // An ignored level still leaves the step, as in _s2, while a level suffix that is wanted but
    // empty drops both.
    if (!CheckIsIgnoreLevel(state)) {
        levels = LevelSuffix(type, Level()->GetEntityLevel(linkId), DeviceLevel);
        if (levels.empty()) return levels;
    }
    return step == NoStep ? levels : Format("{0}_s{1}", levels, step);
}

void MultipleProductAnimationSkeletonDisorder::PlayExtra(const char* name, float timeScale) const {
    for (const auto& extra : ExtraAnimList) {
        if (!TrySetActive(extra, true)) continue;
        extra->PlaySkeletonAnim(name + std::to_string(DeviceLevel), true, timeScale);
    }
}

void MultipleProductAnimationSkeletonDisorder::OnProductStateChanged() {
    Look look = CurrentLook(Look::Done);
    int now = StepOf(*this);
    std::vector<int> ids = IngredientsOf(*this);
    // Records for each part the step at which its ingredient came. The loop that plays needs these
    // steps, so this one has to finish first. A step once set is kept, or older parts would look
    // new at every change.
    for (MultipleSkeletonAnimModular& part : MultipleSkeletonAnimList) {
        if (!std::ranges::count(ids, part.ProductLinkId)) continue;
        TrySetActive(part.SkeletalAnimation, true);
        if (part.step == 0) part.step = now;
    }

    if (look == Look::Work) PlayExtra("work", TimeScale());
    if (look == Look::Done) PlayExtra("idle", NormalTimeScale());
    // Say A came at step 1, B at 2 and C at 3. At step 2, B plays its work with _s1 and A with
    // _s2. At step 3, C plays _s1 and B _s3, while A gets no new animation and keeps the one it
    // has.
    for (const MultipleSkeletonAnimModular& part : MultipleSkeletonAnimList) {
        if (!part.SkeletalAnimation) continue;
        auto play = [&](const char* name, AnimationType type, int step, AnimState state) {
            std::string suffix = GetAnimationNameSuffix(type, step, part.ProductLinkId, state);
            bool isWork = state == AnimState::Work;
            part.SkeletalAnimation->PlaySkeletonAnim(name + suffix, !isWork, isWork ? TimeScale() : NormalTimeScale());
        };
        // A part that is active without its ingredient having come has step 0 and passes as well,
        // so it takes part in done and burnt but not in work.
        bool isThere = part.SkeletalAnimation->GetObject().IsActive() && part.step <= now;
        // What came with this step begins; what came with the one before goes on; the rest is done already.
        if (look == Look::Work && part.step != 0 && part.step == now)
            play("work", CookingAniType, 1, AnimState::Work);
        else if (look == Look::Work && part.step != 0 && part.step == now - 1)
            play("work", CookingAniType, now, AnimState::Work);
        else if (look == Look::Done && isThere)
            play("done", DoneAniType, now, AnimState::Done);
        else if (look == Look::Burnt && isThere)
            play("burn", BurntAniType, NoStep, AnimState::Burn);
    }
}

void MultipleProductAnimationSkeletonDisorder::SetTimeScale(float scale) const {
    for (const auto& extra : ExtraAnimList)
        if (extra && extra->GetObject().IsActive()) extra->SetTimeScale(scale);
    // Parts not yet shown are left alone; they get their scale when their animation is played.
    for (const MultipleSkeletonAnimModular& part : MultipleSkeletonAnimList)
        if (part.SkeletalAnimation && part.SkeletalAnimation->GetObject().IsActive())
            part.SkeletalAnimation->SetTimeScale(scale);
}

std::string MultipleProductAnimationSkeletonFoodDrive::GetAnimationNameSuffix(AnimationType type, int step,
                                                                              const std::vector<int>& ids) const {
    std::string levels = LevelSuffix(type, IngredientLevel, DeviceLevel);
    if (levels.empty()) return levels;
    // Without a step the name tells which ingredients are together, in whatever order: 20, 10
    // matches a list of 10, 20. Sizes must agree, so a part of a combination doesn't count. If
    // several match, the last wins; if none does, only the levels remain.
    if (step == NoStep) {
        int combination = -1;
        for (const CombinationModular& each : CombinationProductIdList)
            if (each.ProductIdList.size() == ids.size() && ListExtensions::IsContainsAll(ids, each.ProductIdList))
                combination = each.CombinationIndex;
        return combination == -1 ? levels : Format("{0}_{1}", levels, combination);
    }

    // Both numbers are places in the lists, counted from 1. If the second entry starts with 11 and
    // goes on with 20, 30, then ingredients 11, 30 give _2_s1 at step 1 and _2_s2_2 at step 2. An
    // ingredient that isn't listed puts -1 in the name.
    int first = -1, second = -1;
    for (size_t i = 0; i < MultipleProductIdList.size(); ++i) {
        const MultipleProductIdModular& known = MultipleProductIdList[i];
        if (ids.empty() || known.FristProductId != ids[0]) continue;
        first = static_cast<int>(i) + 1;
        // The size is checked first because ids[1] doesn't exist while only one ingredient has
        // come.
        auto found = ids.size() < 2 ? known.SecProductIds.end() : std::ranges::find(known.SecProductIds, ids[1]);
        second = found == known.SecProductIds.end() ? -1 : static_cast<int>(found - known.SecProductIds.begin()) + 1;
    }
    return step == 1 ? Format("{0}_{1}_s1", levels, first) : Format("{0}_{1}_s{2}_{3}", levels, first, step, second);
}

void MultipleProductAnimationSkeletonFoodDrive::OnProductStateChanged() {
    Look look = CurrentLook(Look::Done);
    int now = StepOf(*this);
    std::vector<int> ids = IngredientsOf(*this);
    // Each look has its own switch for leaving out the step; setting it changes the name from the
    // order of ingredients to their combination.
    auto play = [&](const char* name, AnimationType type, bool ignoreStep, bool isLoop, float timeScale) {
        std::string suffix = GetAnimationNameSuffix(type, ignoreStep ? NoStep : now, ids);
        Entity->PlaySkeletonAnim(name + suffix, isLoop, timeScale);
    };
    switch (look) {
        case Look::Work: return play("work", CookingAniType, IsIgnoreWorkSetp, false, TimeScale());
        case Look::Done: return play("done", DoneAniType, IsIgnoreDoneSetp, true, NormalTimeScale());
        case Look::Burnt: return play("burn", BurntAniType, IsIgnoreBurntSetp, true, NormalTimeScale());
        case Look::None: break;
    }
}

}  // namespace Game
