// The one way by which features grant rewards. It opens bundles, draws random contents, turns what the player can't use
// into currency, hands everything over and shows it in the reward window:
//
//     mail.IsClaimed = true;
//     co_await RewardHelper::OnRewarded(mail.Rewards, nullptr, "MailWindow");
//
// All is granted inside the call, before its first wait, and reaches the disk together with everything else that
// changed in the same frame: the payment, the claim. Where the game must know it is there, as before a purchase in the
// store is finished, call GameSave::StoreCacheFile(true) afterwards. Whoever first shows something of his own calls
// Grant at once and Show later. What costs money is sold through Sale.h.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Engine.h"

namespace Game {

struct CommonRewardWindowData;
struct ConsumablesEntry;
struct FragmentEntry;

namespace RewardHelper {

using WindowData = std::shared_ptr<CommonRewardWindowData>;

// The channel, mostly a window's name, is where currencies are said to come from.
Granted Grant(const std::vector<Reward>& rewards, const std::string& channel, int petGiftId = -1);
// Ends when the window is shown; its close callback tells when it closes.
Task<> Show(Granted granted, WindowData windowData = nullptr);

// Both.
Task<> OnRewarded(std::vector<Reward> rewards, WindowData windowData, std::string channel, int petGiftId = -1);
Task<> OnRewarded(Reward reward, WindowData windowData, std::string channel);
Task<> OnRewarded(int rewardId, WindowData windowData, std::string channel);

// One reward for each item, with bundles opened and passes counted in the shortest one of their kind.
std::vector<Reward> CheckRewards(const std::vector<Reward>& sourceRewards);
std::vector<RangedReward> CheckRewards(const std::vector<RangedReward>& sourceRewards);

void CheckConvertTimeEffectPropReward(int& id, int& amount);
void CheckConvertTimeEffectPropReward(int& id, int& minAmount, int& maxAmount);
const ConsumablesEntry* QueryTimeEffectProp_BaseType(const ConsumablesEntry* consumablesEntry);
std::vector<const ConsumablesEntry*> QuerySameTimeEffectProp(const ConsumablesEntry& consumablesEntry);

Reward FragmentToCurrency(int fragmentId, int amount);
Reward FragmentToCurrency(const FragmentEntry* fragment, int amount);

// What the player is given in place of clothes, a portrait or a chat picture that he has already: what it costs. An
// amount of 0: the item itself. Grant asks for everything it gives.
Reward InsteadOfOwned(int itemId);

// Whether anything of it does more for the player than to become money: not clothes that he has, nor pieces of grown
// pets. What isn't, is sold to nobody. Of a bundle every piece of a pet must still find use.
bool IsOfUse(int itemId);
// How many the player has; nothing for what is opened or used as soon as it comes.
std::optional<int64_t> HeldAmount(int itemId);

int GetDisplayAmount(const Reward& reward);  // 1 for what the player can have only once
bool IsOnlyOneCanBeObtained(int itemId);
bool IsOnlyOneCanBeObtained(const ItemEntry* item);
inline bool IsOnlyOneCanBeObtained(const Reward& reward) {
    return IsOnlyOneCanBeObtained(reward.Id);
}

}  // namespace RewardHelper
}  // namespace Game
