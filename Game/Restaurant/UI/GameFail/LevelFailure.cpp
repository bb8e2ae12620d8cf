/*
 * Looks up how a level was lost by its result. Both functions read the one constant table, so a
 * result without a row there counts as no failure for either.
 */
#include "Game/Restaurant/UI/GameFail/LevelFailure.h"

#include <algorithm>

#include "Game/Common/Prop/ConsumableType.h"
#include "Game/Restaurant/Manager/LevelStatus.h"

namespace Game {

static constexpr LevelFailure Failures[] = {
    {LevelResult::TimeOverFail, nullptr, "FAILED_TIPS_TIME", EffectType::AddTime},
    {LevelResult::CustomerOverFail, nullptr, "FAILED_TIPS_MORE_CASSEROLE", EffectType::AddCustomer},
    {LevelResult::ThrowAway, "Limit_NoTrash", "FAILED_TIPS_THROW", EffectType::OneMoreTime},
    {LevelResult::Burned, "Limit_NoBurn", "FAILED_TIPS_CASSEROLE", EffectType::OneMoreTime},
    {LevelResult::LostCustomer, "Limit_NoAwayVistors", "FAILED_TIPS_ANGRY", EffectType::OneMoreTime},
};

const LevelFailure* FindFailure(LevelResult result) {
    // Compares only the Result member and takes the first match, so each result needs a single
    // row; a second one would never be found.
    auto found = std::ranges::find(Failures, result, &LevelFailure::Result);
    return found == std::end(Failures) ? nullptr : found;
}

const char* BrokenLimit(LevelResult result) {
    const LevelFailure* failure = FindFailure(result);
    return failure ? failure->Limit : nullptr;
}

}  // namespace Game
