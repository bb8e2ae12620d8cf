#include "Game/Common/Prop/RewardHelper.h"

#include <algorithm>
#include <array>
#include <map>
#include <utility>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/DrawnRewards.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/Guild/EmojiConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/EarnedCurrencyMessages.h"

namespace Game {

static constexpr int DisplayBaseSort[] = {CurrencyConfig::Gem};  // shown before all others
namespace {

template <class T>
const T* Row(int id) {
    return PersistentObjectLocator::Get<GameConfig>().QueryById<T>(id);
}

// One reward for each id, in the order in which the ids came.
template <class T>
class Merged {
public:
    T& Of(int id, const Json& param) {
        auto found = std::ranges::find(_rewards, id, &T::Id);
        if (found != _rewards.end()) return *found;
        _rewards.emplace_back();
        _rewards.back().Id = id;
        _rewards.back().Param = param;
        return _rewards.back();
    }
    void Add(int id, int amount, const Json& param = {}) {
        if (amount > 0) Of(id, param).Amount += amount;
    }
    std::vector<T> Take() { return std::move(_rewards); }

private:
    std::vector<T> _rewards;
};

// What the player gets of a list of rewards, and what is shown of it.
class Resolution {
public:
    explicit Resolution(int petGiftId) : _petGiftId(petGiftId) {}

    Merged<Reward> Actual, Shown;

    void Add(const Reward& reward, const std::vector<Reward>& all) {
        if (const auto* consumable = Row<ConsumablesEntry>(reward.Id)) {
            if (consumable->Effect == EffectType::RandomPropFragment) return DrawBoosterFragments(reward.Amount);
            if (consumable->Effect == EffectType::PetFragment) return OpenPetFragments(*consumable, reward.Amount);
        } else if (const auto* fragment = Row<FragmentEntry>(reward.Id);
                   fragment && fragment->Type == FragmentType::Pet) {
            return AddPetFragments(*fragment, reward.Amount);
        }
        if (!Row<ItemEntry>(reward.Id))
            return Log::Error(Format("{0} of {1} can't be granted: it is no item", reward.Amount, reward.Id));
        if (reward.Id == CurrencyConfig::Gold)
            return AddToBoth(Config<CurrencyConfig>().MaxUnlockedCityCoin(), reward.Amount, reward.Param);
        if (const Reward other = RewardHelper::InsteadOfOwned(reward.Id); other.Amount > 0)
            return AddToBoth(other.Id, other.Amount);
        Actual.Add(reward.Id, reward.Amount, reward.Param);
        if (!ComesWithItsColor(reward.Id, all)) Shown.Add(reward.Id, reward.Amount, reward.Param);
    }

private:
    void AddToBoth(int id, int amount, const Json& param = {}) {
        Actual.Add(id, amount, param);
        Shown.Add(id, amount, param);
    }

    void DrawBoosterFragments(int amount) {
        FragmentConfig::Rows candidates = Config<FragmentConfig>().QueryCanRandomPropFragment();
        if (candidates.empty()) return Log::Error("No booster fragment can be drawn; the random ones are lost");
        int total = 0;
        for (const FragmentEntry* candidate : candidates) total += candidate->Probability;
        for (; amount > 0; --amount) {
            int drawn = Random::Shared().Range(1, total + 1);
            auto chosen = std::ranges::find_if(candidates, [&](const FragmentEntry* candidate) {
                drawn -= candidate->Probability;
                return drawn <= 0;
            });
            AddToBoth((chosen == candidates.end() ? candidates.front() : *chosen)->Id, 1);
        }
    }

    // Pieces that a pet can still use, less those that this grant gives it already.
    int& NeedOf(const FragmentEntry& fragment) {
        auto [need, isNew] = _needs.try_emplace(fragment.ConsumablesId);
        if (isNew)
            need->second =
                std::max(0, Profile<PetProfile>()->QueryPetToMaxLevelFragmentConsume(fragment.ConsumablesId));
        return need->second;
    }

    void OpenPetFragments(const ConsumablesEntry& box, int amount) {
        const auto& table = Config<FragmentConfig>();
        auto isGrown = [this](const FragmentEntry* pet) { return NeedOf(*pet) < 1; };
        FragmentConfig::Rows pets = table.QueryPetFragmentByQuality(box.EffectParam, _petGiftId);
        for (; amount > 0; --amount) {
            std::erase_if(pets, isGrown);
            if (pets.empty()) {  // those that a gift box has drawn are grown, others may not be
                pets = table.QueryPetFragmentByQuality(box.EffectParam);
                std::erase_if(pets, isGrown);
            }
            if (pets.empty()) break;
            const FragmentEntry& pet = *Random::Shared().Pick(pets);
            --NeedOf(pet);
            AddToBoth(pet.Id, 1);
        }
        if (amount < 1) return;
        const auto* fragment =
            Config<FragmentConfig>().QueryFirstEntryByTypeAndQuality(FragmentType::Pet, box.EffectParam);
        Reward currency = RewardHelper::FragmentToCurrency(fragment, amount);
        Did(Deed::GotPetPieces, {.Count = amount});
        if (currency.Amount < 1) return;
        Actual.Add(currency.Id, currency.Amount);
        Shown.Add(box.Id, amount);
    }

    void AddPetFragments(const FragmentEntry& fragment, int amount) {
        int& need = NeedOf(fragment);
        int used = std::min(need, amount);
        need -= used;
        AddToBoth(fragment.Id, used);
        int surplus = amount - used;
        Reward currency = RewardHelper::FragmentToCurrency(&fragment, surplus);
        if (currency.Amount < 1) return;
        Actual.Add(currency.Id, currency.Amount);
        const ConsumablesEntry* box =
            Config<ConsumablesConfig>().GetFirstEntryByEffectAndEffectParam(EffectType::PetFragment, fragment.Quality);
        if (box) Shown.Add(box->Id, surplus);
    }

    static bool ComesWithItsColor(int id, const std::vector<Reward>& all) {
        if (!Row<CustomizationEntry>(id)) return false;
        return std::ranges::any_of(all, [id](const Reward& reward) {
            const auto* color = Row<CustomizationColorEntry>(reward.Id);
            return color && std::ranges::find(color->Target, id) != color->Target.end();
        });
    }

    int _petGiftId;
    std::map<int, int> _needs;  // by pet
};

// The groups of the reward window, in their order.
enum Group { Currencies, Outfits, DressUp, Boosters, Passes, BoosterFragments, PetFragments, PetBoxes, Others, Count };
using Groups = std::array<std::vector<DisplayReward>, Group::Count>;

void AddBoosterFragments(Groups& groups, const FragmentEntry& fragment, int amount) {
    int held = Profile<ConsumablesProfile>()->GetFragmentAmount(fragment.ConsumablesId);
    if (held >= amount) {
        groups[BoosterFragments].emplace_back(fragment.Id, amount, RewardDisplayType::ConsumableFragment,
                                              held - amount);
        return;
    }
    // They have completed boosters.
    int whole = fragment.QueryDefaultQuantity();
    int old = held - amount % whole;
    if (old < 0) old += whole;
    groups[Boosters].emplace_back(fragment.Id, amount - held, RewardDisplayType::ConsumableFragmentToConsumable, old,
                                  fragment.ConsumablesId, (old + amount) / whole);
    if (held > 0) groups[BoosterFragments].emplace_back(fragment.Id, held, RewardDisplayType::ConsumableFragment);
}

void AddRow(Groups& groups, int id, int amount) {
    auto add = [&](Group group, RewardDisplayType type) { groups[group].emplace_back(id, amount, type); };
    const auto* item = Row<ItemEntry>(id);
    if (dynamic_cast<const CurrencyEntry*>(item)) return add(Currencies, RewardDisplayType::Currency);
    if (const auto* clothing = dynamic_cast<const ClothingEntry*>(item); clothing && clothing->IsOutfit())
        return add(Outfits, RewardDisplayType::DressUpOutfit);
    if (dynamic_cast<const SkinEntry*>(item) || dynamic_cast<const CustomizationColorEntry*>(item))
        return add(DressUp, RewardDisplayType::DressUp);
    if (const auto* consumable = dynamic_cast<const ConsumablesEntry*>(item)) {
        if (consumable->Effect == EffectType::PetFragment)
            return add(PetBoxes, RewardDisplayType::PetFragmentToCurrency);
        return add(consumable->IsTimeEffectProp() ? Passes : Boosters, RewardDisplayType::Consumable);
    }
    if (const auto* fragment = dynamic_cast<const FragmentEntry*>(item)) {
        if (fragment->Type == FragmentType::Pet) return add(PetFragments, RewardDisplayType::PetFragment);
        return AddBoosterFragments(groups, *fragment, amount);
    }
    if (dynamic_cast<const AvatarEntry*>(item)) return add(Others, RewardDisplayType::Avatar);
    if (dynamic_cast<const EmojiEntry*>(item)) return add(Others, RewardDisplayType::Emoji);
    add(Others, RewardDisplayType::Other);
}

// What they tell about pieces is true after the grant.
std::vector<DisplayReward> RowsOf(const std::vector<Reward>& shown) {
    Merged<Reward> merged;
    for (const Reward& reward : shown) merged.Of(reward.Id, {}).Amount += reward.Amount;
    Groups groups;
    for (const Reward& reward : merged.Take()) AddRow(groups, reward.Id, reward.Amount);
    std::ranges::stable_sort(groups[PetFragments], std::greater(),
                             [](const DisplayReward& row) { return Row<FragmentEntry>(row.RewardId)->Quality; });
    std::ranges::stable_sort(groups[PetBoxes], std::greater(),
                             [](const DisplayReward& row) { return Row<ConsumablesEntry>(row.RewardId)->EffectParam; });

    std::vector<DisplayReward> rows;
    for (auto& group : groups) std::ranges::move(group, std::back_inserter(rows));
    for (size_t i = std::size(DisplayBaseSort); i-- > 0;) {
        auto first = std::ranges::find(rows, DisplayBaseSort[i], &DisplayReward::RewardId);
        if (first != rows.end()) std::rotate(rows.begin(), first, first + 1);
    }
    return rows;
}

void GrantOne(const Reward& reward, const std::string& channel) {
    Log::Info(Format("[Reward] {0} x {1}", reward.Id, reward.Amount));
    reward.ItemEntry()->OnRewarded(reward.Amount, reward.Param);
    if (reward.IsCurrency())
        Messages().DispatchMessage(MessageKey::UserResources_GetCurrency, reward.Id, reward.Amount, channel);
}

}  // namespace

static Resolution Resolve(const std::vector<Reward>& rewards, int petGiftId = -1) {
    const std::vector<Reward> merged = RewardHelper::CheckRewards(rewards);
    Resolution resolution(petGiftId);
    for (const Reward& reward : merged) resolution.Add(reward, merged);
    return resolution;
}

std::vector<Reward> RewardHelper::CheckActualRewards(const std::vector<Reward>& rewards) {
    return Resolve(rewards).Actual.Take();
}

Granted RewardHelper::Grant(const std::vector<Reward>& rewards, const std::string& channel, int petGiftId) {
    Resolution resolution = Resolve(rewards, petGiftId);
    Granted granted;
    granted._items = resolution.Actual.Take();
    granted._shown = resolution.Shown.Take();
    for (const Reward& reward : granted._items)
        // One that fails doesn't cost the player the others.
        Guarded("granting a reward", [&] { GrantOne(reward, channel); });
    StoreAtFrameEnd();
    granted._rows = RowsOf(granted._shown);
    if (rewards.size() == 1 && Row<RewardBundleEntry>(rewards[0].Id)) granted._bundleId = rewards[0].Id;
    return granted;
}

int Granted::AmountOf(int itemId) const {
    auto found = std::ranges::find(_items, itemId, &Reward::Id);
    return found == _items.end() ? 0 : found->Amount;
}

void Granted::Add(const Granted& more) {
    if (more._items.empty()) return;
    _bundleId = _items.empty() ? more._bundleId : 0;
    auto join = [](std::vector<Reward>& to, const std::vector<Reward>& from) {
        Merged<Reward> merged;
        for (const auto* list : {&std::as_const(to), &from})
            for (const Reward& reward : *list) merged.Add(reward.Id, reward.Amount, reward.Param);
        to = merged.Take();
    };
    join(_items, more._items);
    join(_shown, more._shown);
    _rows = RowsOf(_shown);
}

Task<> RewardHelper::Show(Granted granted, WindowData windowData) {
    if (!windowData) windowData = std::make_shared<CommonRewardWindowData>();
    if (granted.BundleId() != 0) {
        windowData->RewardBundleId = granted.BundleId();
        windowData->IsShowGiftBox = true;
    }
    windowData->Rewards = std::move(granted);
    co_await Windows().Open<CommonRewardWindow>(windowData);
}

Task<> RewardHelper::OnRewarded(std::vector<Reward> rewards, WindowData windowData, std::string channel,
                                int petGiftId) {
    return Show(Grant(rewards, channel, petGiftId), std::move(windowData));
}
Task<> RewardHelper::OnRewarded(Reward reward, WindowData windowData, std::string channel) {
    return OnRewarded(std::vector{std::move(reward)}, std::move(windowData), std::move(channel));
}
Task<> RewardHelper::OnRewarded(int rewardId, WindowData windowData, std::string channel) {
    return OnRewarded(Reward(rewardId, 1), std::move(windowData), std::move(channel));
}

std::vector<Reward> RewardHelper::CheckRewards(const std::vector<Reward>& sourceRewards) {
    Merged<Reward> merged;
    auto add = [&merged](int id, int amount, const Json& param) {
        CheckConvertTimeEffectPropReward(id, amount);
        merged.Add(id, amount, param);
    };
    for (const Reward& reward : sourceRewards) {
        if (reward.Amount < 1) continue;
        if (const auto* bundle = Row<RewardBundleEntry>(reward.Id))
            for (const Reward& part : bundle->BundledRewards) add(part.Id, part.Amount * reward.Amount, part.Param);
        else
            add(reward.Id, reward.Amount, reward.Param);
    }
    return merged.Take();
}

std::vector<RangedReward> RewardHelper::CheckRewards(const std::vector<RangedReward>& sourceRewards) {
    Merged<RangedReward> merged;
    auto add = [&merged](int id, int minimum, int maximum, const Json& param) {
        if (maximum < 1) return;
        CheckConvertTimeEffectPropReward(id, minimum, maximum);
        RangedReward& reward = merged.Of(id, param);
        reward.AmountMin += minimum;
        reward.AmountMax += maximum;
    };
    for (const RangedReward& reward : sourceRewards) {
        if (const auto* bundle = Row<RewardBundleEntry>(reward.Id)) {
            Log::Info(Format("[Reward] bundle {0}: {1} to {2}", reward.Id, reward.AmountMin, reward.AmountMax));
            for (const Reward& part : bundle->BundledRewards)
                add(part.Id, part.Amount * reward.AmountMin, part.Amount * reward.AmountMax, part.Param);
        } else {
            add(reward.Id, reward.AmountMin, reward.AmountMax, reward.Param);
        }
    }
    return merged.Take();
}

void RewardHelper::CheckConvertTimeEffectPropReward(int& id, int& amount) {
    int same = amount;
    CheckConvertTimeEffectPropReward(id, amount, same);
}
void RewardHelper::CheckConvertTimeEffectPropReward(int& id, int& minAmount, int& maxAmount) {
    const auto* entry = Row<ConsumablesEntry>(id);
    const ConsumablesEntry* base = QueryTimeEffectProp_BaseType(entry);
    if (!base) return;
    int times = entry->DurationTime / base->DurationTime;
    id = base->Id;
    minAmount *= times;
    maxAmount *= times;
}

std::vector<const ConsumablesEntry*> RewardHelper::QuerySameTimeEffectProp(const ConsumablesEntry& consumablesEntry) {
    ConsumablesConfig::Rows rows = Config<ConsumablesConfig>().GetItemsByTypes(consumablesEntry.Effect);
    std::erase_if(rows, [&](const auto* row) { return row->EffectParam != consumablesEntry.EffectParam; });
    return rows;
}

const ConsumablesEntry* RewardHelper::QueryTimeEffectProp_BaseType(const ConsumablesEntry* consumablesEntry) {
    if (!consumablesEntry || !consumablesEntry->IsTimeEffectProp()) return nullptr;
    const ConsumablesEntry* shortest = nullptr;
    for (const ConsumablesEntry* row : QuerySameTimeEffectProp(*consumablesEntry))
        if (row->IsTimeEffectProp() && (!shortest || row->DurationTime <= shortest->DurationTime)) shortest = row;
    return shortest;
}

Reward RewardHelper::FragmentToCurrency(int fragmentId, int amount) {
    return FragmentToCurrency(Config<FragmentConfig>().QueryById(fragmentId), amount);
}
Reward RewardHelper::FragmentToCurrency(const FragmentEntry* fragment, int amount) {
    if (!fragment) return {};
    const CurrencyConfig& currencies = Config<CurrencyConfig>();
    int id = fragment->CurrencyType;
    if (currencies.GetCurrencyType(id) == CurrencyType::CityCoin) id = currencies.MaxUnlockedCityCoin();
    return {id, FloorToInt(fragment->Exchange * static_cast<float>(amount))};
}

bool RewardHelper::IsOnlyOneCanBeObtained(int itemId) {
    return IsOnlyOneCanBeObtained(Row<ItemEntry>(itemId));
}
bool RewardHelper::IsOnlyOneCanBeObtained(const ItemEntry* item) {
    if (const auto* consumable = dynamic_cast<const ConsumablesEntry*>(item)) {
        bool isUnlimitedDelivery =
            consumable->Type == ConsumableType::InstantDelivery && consumable->DurationTime == -1;
        return isUnlimitedDelivery || consumable->IsTimeEffectProp() || consumable->Effect == EffectType::NoAd;
    }
    return dynamic_cast<const SkinEntry*>(item) || dynamic_cast<const CustomizationColorEntry*>(item) ||
           dynamic_cast<const AvatarEntry*>(item) || dynamic_cast<const EmojiEntry*>(item);
}

Reward RewardHelper::InsteadOfOwned(int itemId) {
    constexpr int SmallPicture = 100;  // dress coins for a portrait or a picture of the chat
    const auto* item = Row<ItemEntry>(itemId);
    const auto* avatar = dynamic_cast<const AvatarEntry*>(item);
    const auto* emoji = dynamic_cast<const EmojiEntry*>(item);
    if ((avatar && Profile<AvatarProfile>()->HasItem(itemId)) ||
        (emoji && Profile<GuildChatEmojiProfile>()->CanSend(*emoji)))
        return {CurrencyConfig::DressCoin, SmallPicture};
    // Looks of her face and body have no price, and come again with each of their colours.
    const auto* skin = dynamic_cast<const SkinEntry*>(item);
    return skin && !skin->IsCustomization() && skin->CheckIsOwned() ? Reward(skin->CurrencyId, skin->Price) : Reward();
}

// How many pieces of that pet, or of pets of that kind, still find use. Nothing for other things.
static std::optional<int> NeededPetPieces(int itemId) {
    FragmentConfig::Rows pets;
    if (const auto* piece = Row<FragmentEntry>(itemId); piece && piece->Type == FragmentType::Pet)
        pets = {piece};
    else if (const auto* box = Row<ConsumablesEntry>(itemId); box && box->Effect == EffectType::PetFragment)
        pets = Config<FragmentConfig>().QueryPetFragmentByQuality(box->EffectParam);
    else
        return std::nullopt;
    int needed = 0;
    for (const FragmentEntry* pet : pets)
        needed += Profile<PetProfile>()->QueryPetToMaxLevelFragmentConsume(pet->ConsumablesId);
    return needed;
}

bool RewardHelper::IsOfUse(int itemId) {
    if (const auto* bundle = Row<RewardBundleEntry>(itemId)) {
        const auto isOfUse = [](const Reward& part) { return IsOfUse(part.Id); };
        const auto isWasted = [](const Reward& part) {
            return NeededPetPieces(part.Id).value_or(part.Amount) < part.Amount;
        };
        return std::ranges::any_of(bundle->BundledRewards, isOfUse) &&
               std::ranges::none_of(bundle->BundledRewards, isWasted);
    }
    if (const auto needed = NeededPetPieces(itemId)) return *needed > 0;
    if (const auto* skin = Row<SkinEntry>(itemId)) return !skin->CheckIsOwned();
    return InsteadOfOwned(itemId).Amount < 1;
}

std::optional<int64_t> RewardHelper::HeldAmount(int itemId) {
    if (Row<CurrencyEntry>(itemId)) return Profile<CurrencyProfile>()->GetCurrencyNumById(itemId);
    const auto* item = Row<ConsumablesEntry>(itemId);
    if (!item || !item->IsKept()) return std::nullopt;
    return Profile<ConsumablesProfile>()->GetCount(itemId);
}

int RewardHelper::GetDisplayAmount(const Reward& reward) {
    return reward.Amount > 1 && IsOnlyOneCanBeObtained(reward) ? 1 : reward.Amount;
}

}  // namespace Game
