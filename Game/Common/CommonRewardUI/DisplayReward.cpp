/*
 * Completes a reward row while it is being built, working out from the display type what the
 * reward turns into or how much the player held. Both constructors with arguments end in the same
 * check, which may overwrite the amounts or target passed in. The item getters look their id up on
 * each call and store nothing.
 */
#include "Game/Common/CommonRewardUI/DisplayReward.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/PetHome/PetProfile.h"

namespace Game {

DisplayReward::DisplayReward(int rewardId, int rewardAmount, RewardDisplayType displayType, int oldAmount)
    : DisplayReward(rewardId, rewardAmount, displayType, oldAmount, rewardId, rewardAmount) {}

DisplayReward::DisplayReward(int rewardId, int rewardAmount, RewardDisplayType displayType, int oldAmount, int targetId,
                             int targetAmount)
    : RewardId(rewardId),
      RewardAmount(rewardAmount),
      DisplayType(displayType),
      OldAmount(oldAmount),
      TargetId(targetId),
      TargetAmount(targetAmount) {
    CheckDisplayReward();
}

void DisplayReward::CheckDisplayReward() {
    if (DisplayType == RewardDisplayType::PetFragmentToCurrency) {
        // The reward id only yields a quality here; the first pet fragment entry of that quality
        // then sets the exchange, whatever target was passed in.
        int quality = Config<ConsumablesConfig>().GetEffectParam(RewardId);
        Reward currency = RewardHelper::FragmentToCurrency(
            Config<FragmentConfig>().QueryFirstEntryByTypeAndQuality(FragmentType::Pet, quality), RewardAmount);
        TargetId = currency.Id;
        TargetAmount = currency.Amount;
        return;
    }
    const FragmentEntry* fragment = Config<FragmentConfig>().QueryById(RewardId);
    // A reward without a fragment entry keeps the values from the constructor.
    if (!fragment) return;
    if (DisplayType == RewardDisplayType::ConsumableFragment)
        TargetAmount = Profile<ConsumablesProfile>()->GetFragmentAmount(fragment->ConsumablesId);
    if (DisplayType == RewardDisplayType::PetFragment) {
        // The profile already includes the grant, so it is taken off again: 12 fragments now, 5 of
        // them new, means 7 before. Without a profile entry the old amount is 0.
        PetRef pet = Profile<PetProfile>()->QueryPetItemById(fragment->ConsumablesId);
        OldAmount = pet ? pet->FragmentCount - RewardAmount : 0;
    }
}

const ItemEntry* DisplayReward::RewardEntry() const {
    return PersistentObjectLocator::Get<GameConfig>().QueryById<ItemEntry>(RewardId);
}
const ItemEntry* DisplayReward::TargetEntry() const {
    return PersistentObjectLocator::Get<GameConfig>().QueryById<ItemEntry>(TargetId);
}
std::string DisplayReward::RewardUrl() const {
    const ItemEntry* item = RewardEntry();
    return item ? item->IconUrl() : "";
}
std::string DisplayReward::TargetUrl() const {
    const ItemEntry* item = TargetEntry();
    return item ? item->IconUrl() : "";
}

}  // namespace Game
