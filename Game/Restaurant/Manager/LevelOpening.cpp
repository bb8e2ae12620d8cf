/*
 * Runs the steps around a level's start: charging energy, showing the card for special guests,
 * showing the goal and offering lessons. Each step takes what it needs from the level and keeps no
 * state here. The two window steps are tasks that end at once if the level doesn't ask for the
 * window or it can't be opened; otherwise they hold up whoever awaits them.
 */
#include "Game/Restaurant/Manager/LevelOpening.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Random.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/LevelEntry/GameGoalWindow.h"

namespace Game {

static constexpr int PetGuide = 21;  // the tutorial's number for levels with a pet

// The first skill with this effect and a parameter decides by a single draw, and later ones aren't
// tried. The higher the parameter, the likelier the level is free.
static bool IsFreeByPet(const LevelInfo& level) {
    if (level.Diff() <= 0 || level.PetId <= 0) return false;
    for (const PetSkillEntry* skill : Config<PetConfig>().QueryActivePassiveSkillByPetId(level.PetId, false))
        if (skill->Effect == PetSkillType::RestoreEnergyWhenPlayAtDifficult && !skill->EffectParams.empty())
            return skill->EffectParams[0] >= static_cast<float>(Random::Shared().Range(0, 100));
    return false;
}

void LevelOpening::PayHeart(const LevelInfo& level) {
    auto& energy = EnergyManager::Instance();
    // The order matters: a pet's chance is drawn only after CheckCostEnergy has answered true.
    if (energy.CheckCostEnergy() && !IsFreeByPet(level)) energy.EnterRestaurant();
}

Task<> LevelOpening::ShowMissionCard(const LevelInfo& level) {
    if (!level.LevelEntry() || level.LevelEntry()->SpecialCusWeight.empty()) co_return;
    auto card = co_await TryOpen<SpecificMissionsLoadingWindow>();
    if (card) co_await While([card] { return card && card->IsShowing(); });
}

Task<> LevelOpening::ShowGoal(const LevelInfo& level) {
    if (!level.Rules().ShowsGoal) co_return;
    auto goal = co_await TryOpen<GameGoalWindow>();
    if (!goal) co_return;
    // Read before the wait, because the window may be gone when it ends.
    bool hasPet = goal->HasPet();
    co_await Until([goal] { return !goal || goal->StartFlyPet || !goal->IsShowing(); });
    if (hasPet) co_await Milliseconds(600);
}

void LevelOpening::OfferLessons(const LevelInfo& level) {
    using enum TriggerGuideType;
    auto& guides = GuideManager::Instance();
    guides.CheckGuideTrigger<EnterGameScene>();
    guides.CheckGuideTrigger<EnterGameScene>(static_cast<int>(level.LevelGoal()));
    if (int limit = level.FirstLimitType(); limit > 0) guides.CheckGuideTrigger<EnterGameScene>(limit);
    if (level.PetId > 0 && level.PetId != Pets::First) guides.CheckGuideTrigger<EnterGameScene>(PetGuide);
    // IsInGuide is asked before each booster, so once a lesson runs, the remaining boosters are
    // not offered.
    for (EffectType booster : level.LevelBuffs.GetEnableEffects()) {
        if (guides.IsInGuide()) return;
        guides.CheckGuideTrigger<CustomCondition>({"FirstUseTool", EnumName(booster)});
    }
}

}  // namespace Game
