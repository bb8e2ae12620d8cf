// The one way by which features grant rewards. It opens bundles, draws random contents, turns what the player can't use
// into currency, hands everything over and shows it in the reward window:
//
//     mail.IsClaimed = true;
//     co_await RewardHelper::OnRewarded(mail.Rewards, nullptr, "MailWindow");
//
// All is granted inside the call, before its first wait, and reaches the disk together with everything else that
// changed in the same frame: the payment, the claim. Where the game must know it is there, as before a purchase in the
// store is finished, call GameSave::StoreCacheFile(true) afterwards.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Engine.h"

namespace Game {

struct CommonRewardWindowData;
struct ConsumablesEntry;
struct DisplayReward;
struct FragmentEntry;

namespace RewardHelper {

using WindowData = std::shared_ptr<CommonRewardWindowData>;

// Ends when the window is shown; its close callback tells when it closes. The window's name is the channel that
// currencies are said to come from. With saveRewards false nothing is granted: the window only shows the rewards.
Task<> OnRewarded(std::vector<Reward> rewards, WindowData windowData, std::string windowName, bool saveRewards = true,
                  int petGiftId = -1);
Task<> OnRewarded(Reward reward, WindowData windowData, std::string windowName, bool saveRewards = true);
Task<> OnRewarded(int rewardId, WindowData windowData, std::string windowName, bool saveRewards = true);

// Only the grant, for those who first show something of their own. Afterwards they show what this answers with
// OnRewarded(…, false).
std::vector<Reward> Grant(const std::vector<Reward>& rewards, const std::string& windowName, int petGiftId = -1);
void GrantOne(const Reward& reward, const std::string& windowName);  // of those that CheckActualRewards has drawn

// One reward for each item, with bundles opened and passes counted in the shortest one of their kind.
std::vector<Reward> CheckRewards(const std::vector<Reward>& sourceRewards);
std::vector<RangedReward> CheckRewards(const std::vector<RangedReward>& sourceRewards);
// What the player really gets of these rewards, drawn anew by each call, and what to show of it.
std::vector<Reward> CheckActualRewards(const std::vector<Reward>& sourceRewards, std::vector<Reward>& displayRewards,
                                       int petGiftId = -1);
// The rows of the reward window, in their order. Ask after the grant.
std::vector<DisplayReward> ConvertDisplayRewards(const std::vector<Reward>& sourceRewards);

void CheckConvertTimeEffectPropReward(int& id, int& amount);
void CheckConvertTimeEffectPropReward(int& id, int& minAmount, int& maxAmount);
const ConsumablesEntry* QueryTimeEffectProp_BaseType(const ConsumablesEntry* consumablesEntry);
std::vector<const ConsumablesEntry*> QuerySameTimeEffectProp(const ConsumablesEntry& consumablesEntry);

Reward FragmentToCurrency(int fragmentId, int amount);
Reward FragmentToCurrency(const FragmentEntry* fragment, int amount);

int GetDisplayAmount(const Reward& reward);  // 1 for what the player can have only once
bool IsOnlyOneCanBeObtained(int itemId);
bool IsOnlyOneCanBeObtained(const ItemEntry* item);
inline bool IsOnlyOneCanBeObtained(const Reward& reward) {
    return IsOnlyOneCanBeObtained(reward.Id);
}

inline const std::vector<int> DisplayBaseSort = {1100100};  // shown before all others

}  // namespace RewardHelper
}  // namespace Game
