/*
 * Answers questions about consumable rows and hands rewards on to whoever keeps them. The row
 * methods make texts, icons and lock states from their own fields, and go back to
 * ConsumablesConfig where one row refers to another, as a pass does to its booster. The collection
 * walks Entries in table order and returns pointers into it, so these last only as long as the
 * table stays as it was loaded. Held amounts live elsewhere: OnRewarded passes them to a profile
 * or manager, and TakeEffect only sends a message once ConsumablesProfile has spent a piece. Check
 * tests the relations between rows that the lookups rely on.
 */
#include "Game/Common/Prop/ConsumablesConfig.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Core/Log.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ChallengeTokenMessages.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/LevelExtensionMessages.h"
#include "Game/Common/Prop/OneMoreTimeMessages.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/GuildManager.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(ConsumablesConfig);

using StringUtils::GetLocalizedString;
using StringUtils::GetLocalizedText;

// Level ids are compared as plain numbers, so a later level must have a higher id. The next level
// counts here, which makes this true one level earlier than CheckPropIsUnlocked.
bool ConsumablesEntry::IsUnlocked() const {
    return Profile<RestaurantProfile>()->GetNextLevelId(true) >= MinLevel;
}
// The test for a duration above 0 keeps out the -1 of single deliveries, and lets Check divide by
// the duration of a row that passes.
bool ConsumablesEntry::IsTimeEffectProp() const {
    return (Type == ConsumableType::TimeEffect || Type == ConsumableType::InstantDelivery) && DurationTime > 0;
}

bool ConsumablesEntry::IsKept() const {
    // Guild experience is told by its id, whatever its effect. A new effect counts as kept unless
    // it is listed here.
    switch (Effect) {
        case EffectType::PetFragment:
        case EffectType::RandomPropFragment:
        case EffectType::InfiniteEnergy:
        case EffectType::InstantDelivery:
        case EffectType::TimeLimitProp: return false;
        default: return Id != Boosters::GuildExperience;
    }
}

namespace {

template <class Number>
std::string WithNumber(const std::string& descriptionId, const Number& number) {
    // A row without a description gives an empty text instead of a lookup with an empty key.
    return descriptionId.empty() ? "" : GetLocalizedString(descriptionId, number);
}

}  // namespace

std::string ConsumablesEntry::Describe() const {
    // EffectParam is the number to show except for two effects. Pet fragments store a rarity
    // there, which PetConfig turns into a count. Endless energy shows its duration, in minutes
    // below an hour and otherwise in whole hours: 45 stays 45, 120 becomes 2.
    int number = EffectParam;
    if (Effect == EffectType::PetFragment) number = Config<PetConfig>().GetFragmentCountByRarity(EffectParam);
    if (Effect == EffectType::InfiniteEnergy) number = DurationTime < 60 ? DurationTime : DurationTime / 60;
    return WithNumber(DescriptionId, number);
}

std::string ConsumablesEntry::GetDescribe(int count) const {
    // A pass names its booster in EffectParam, so the number shown is the strength of that
    // booster, and the count plays no part. Endless energy adds up instead: 3 pieces of 30 minutes
    // are described as 90 minutes, split up by DurationText.
    switch (Effect) {
        case EffectType::TimeLimitProp:
            return WithNumber(DescriptionId, Config<ConsumablesConfig>().GetEffectParam(EffectParam));
        case EffectType::InfiniteEnergy: return WithNumber(DescriptionId, DurationText(count * DurationTime));
        default: return Describe();
    }
}

std::string ConsumablesEntry::DurationText(int minutes) {
    if (minutes < 1) {
        Log::Info(Format("[Consumables] no text for {0} minutes", minutes));
        return "";
    }
    // Parts that are zero are left out, so 1440 minutes show days alone. 1530 minutes give 1 day,
    // then 90 left over make 1 hour, and 1530 % 60 gives 30 minutes; the last step may skip the
    // days because a day is a whole number of hours.
    int days = minutes / 1440, hours = minutes % 1440 / 60, rest = minutes % 60;
    std::string text;
    if (days > 0) text += GetLocalizedString("TIME_TIPS_D", days);
    if (hours > 0) text += GetLocalizedString("TIME_TIPS_HOUR", hours);
    if (rest > 0) text += GetLocalizedString("TIME_TIPS_MINUTE", rest);
    return text;
}

std::string ConsumablesEntry::GetEffectParamShow() const {
    std::string number = std::to_string(EffectParam);
    // Effects that count something show the bare number and added time gets its unit. Whatever
    // isn't listed is shown as a percentage, so a new effect that counts pieces needs a case here.
    switch (Effect) {
        case EffectType::NoBurnt:
        case EffectType::NoThrowAway:
        case EffectType::AddCustomer:
        case EffectType::TimeFreezer: return number;
        case EffectType::AddTime: return number + GetLocalizedText("BOOSTER_UPGRADE_UNIT");
        default: return number + "%";
    }
}

std::string ConsumablesEntry::UrlOfEffect() const {
    // First levels and kinds without levels have their own icon. Higher ones borrow that of the
    // lowest enabled id with the same effect, and fall back to their own when all rows of the
    // effect are disabled.
    if (Lv == 1 || Lv == -1) return IconUrl();
    int lowest = Config<ConsumablesConfig>().GetTheLowestItemId(Effect);
    return lowest == -1 ? IconUrl() : IconUrlOf(lowest);
}

void ConsumablesEntry::OnRewarded(int amount, const Json&) const {
    // Guild experience is asked for first and by id, so its effect can't send it elsewhere. Energy
    // and deliveries begin at once and never become a count in the profile. Passes do go to
    // AddConsumable, which turns them into time for their booster.
    if (Id == Boosters::GuildExperience) {
        GuildManager::Instance().AddGuildExperience(amount);
        GuildManager::Instance().GuildInfoNeedRefresh = true;
    } else if (Effect == EffectType::InfiniteEnergy) {
        EnergyManager::Instance().AddEnergyById(Id, amount);
    } else if (Effect == EffectType::InstantDelivery) {
        Profile<RestaurantProfile>()->UseInstantDeliveryProp(Id, amount);
    } else {
        Profile<ConsumablesProfile>()->AddConsumable(Id, amount);
    }
}

namespace {

template <class Fits>
ConsumablesConfig::Rows EnabledRows(const std::vector<ConsumablesEntry>& entries, Fits fits) {
    // The pointers lead into the table itself, so the caller must pass the table's own vector and
    // not a temporary copy.
    ConsumablesConfig::Rows rows;
    for (const ConsumablesEntry& entry : entries)
        if (entry.IsEnabled() && fits(entry)) rows.push_back(&entry);
    return rows;
}

}  // namespace

ConsumablesConfig::Rows ConsumablesConfig::GetItemsByTypes(ConsumableType type) const {
    return EnabledRows(Entries, [type](const ConsumablesEntry& entry) { return entry.Type == type; });
}
ConsumablesConfig::Rows ConsumablesConfig::GetItemsByTypes(EffectType effect) const {
    return EnabledRows(Entries, [effect](const ConsumablesEntry& entry) { return entry.Effect == effect; });
}
ConsumablesConfig::Rows ConsumablesConfig::GetUnlockedAndDonatable() const {
    // Flag isn't asked here, unlike in GetItemsByTypes: a disabled row is listed too if the guild
    // takes it.
    Rows rows;
    for (const ConsumablesEntry& entry : Entries)
        if (entry.DonateForGuilldCoins > 0 && entry.IsUnlocked()) rows.push_back(&entry);
    return rows;
}

const ConsumablesEntry* ConsumablesConfig::GetFirstEntryByEffectAndEffectParam(EffectType effect, int param) const {
    for (const ConsumablesEntry& entry : Entries)
        if (entry.Effect == effect && entry.EffectParam == param) return &entry;
    return nullptr;
}

EffectType ConsumablesConfig::GetEffectType(int id) const {
    const ConsumablesEntry* entry = QueryById(id);
    return entry ? entry->Effect : EffectType::None;
}
ConsumableType ConsumablesConfig::GetType(int id) const {
    const ConsumablesEntry* entry = QueryById(id);
    return entry ? entry->Type : ConsumableType::None;
}
// The -1 for an unknown id is also the level of kinds without levels, so it doesn't show whether
// the row exists.
int ConsumablesConfig::GetLv(int id) const {
    const ConsumablesEntry* entry = QueryById(id);
    return entry ? entry->Lv : -1;
}
int ConsumablesConfig::GetEffectParam(int id) const {
    const ConsumablesEntry* entry = QueryById(id);
    return entry ? entry->EffectParam : -1;
}
int ConsumablesConfig::GetPropPrice(int id) const {
    if (const ConsumablesEntry* entry = QueryById(id)) return entry->Price;
    throw std::out_of_range("There is no consumable " + std::to_string(id) + " to buy");
}
std::string ConsumablesConfig::GetPropDescribe(int id) const {
    const ConsumablesEntry* entry = QueryById(id);
    return entry ? entry->Describe() : "";
}
std::string ConsumablesConfig::GetPropDescribe(int id, int amount) const {
    const ConsumablesEntry* entry = QueryById(id);
    return entry ? entry->GetDescribe(amount) : "";
}

bool ConsumablesConfig::GetEntityIsMaxLevel(int id) const {
    const ConsumablesEntry* entry = QueryById(id);
    if (!entry) return false;
    // Only enabled rows set the highest level. With levels 1 and 2 enabled and 3 disabled, 2 is
    // the highest, and a piece of level 3 gets false because 3 isn't 2. Kinds without levels get
    // true, since -1 equals the starting value.
    int highest = -1;
    for (const ConsumablesEntry* each : GetItemsByTypes(entry->Effect)) highest = std::max(highest, each->Lv);
    return entry->Lv == highest;
}

const ConsumablesEntry* ConsumablesConfig::GetNextLvEntity(int id) const {
    const ConsumablesEntry* entry = QueryById(id);
    // Without this test a kind without levels would go on to search for level 0.
    if (!entry || entry->Lv == -1) return nullptr;
    // A disabled next level ends the search with null, and no level is skipped: from 1, with 2
    // disabled and 3 enabled, there is no next one.
    for (const ConsumablesEntry& each : Entries)
        if (each.Effect == entry->Effect && each.Lv == entry->Lv + 1) return each.IsEnabled() ? &each : nullptr;
    return nullptr;
}

int ConsumablesConfig::GetTheLowestItemId(EffectType effect) const {
    // Ids are compared, not Lv or the place in the table, and disabled rows don't take part.
    int lowest = -1;
    for (const ConsumablesEntry* entry : GetItemsByTypes(effect))
        if (lowest == -1 || entry->Id < lowest) lowest = entry->Id;
    return lowest;
}

bool ConsumablesConfig::CheckPropIsUnlocked(int id) const {
    const ConsumablesEntry* entry = QueryById(id);
    return entry && Profile<RestaurantProfile>()->MaxPassLevelId() >= entry->MinLevel;
}
int ConsumablesConfig::GetUnlockLevel(int id) const {
    const ConsumablesEntry* entry = QueryById(id);
    return entry ? Config<LevelConfig>().GetCityLvlById(entry->MinLevel) : -1;
}

// Works only through messages and neither looks at nor changes the count; UseConsumable spends the
// piece before calling this. Unknown ids and effects without a case do nothing.
void ConsumablesConfig::TakeEffect(int id) const {
    const ConsumablesEntry* entry = QueryById(id);
    if (!entry) return;
    switch (entry->Effect) {
        case EffectType::AddTime:
            return Messages().DispatchMessage(MessageKey::ConsumablesData_AddTime,
                                              static_cast<float>(entry->EffectParam));
        case EffectType::AddCustomer:
            return Messages().DispatchMessage(MessageKey::ConsumablesData_AddCustomer, entry->EffectParam);
        case EffectType::OneMoreTime: return Messages().DispatchMessage(MessageKey::ConsumablesData_OneMoreTime);
        case EffectType::ChallengeToken: return Messages().DispatchMessage(MessageKey::ConsumablesData_ChallengeToken);
        default: return;
    }
}

// These do all of it or nothing, whatever EffectParam says.
static bool IsAlwaysWhole(EffectType effect) {
    // Check accepts 0, 1 or 100 as the strength of these and reports values such as 50.
    switch (effect) {
        case EffectType::RecoverCustomer:
        case EffectType::RecoverAllCustomer:
        case EffectType::RecoverOrder:
        case EffectType::UniversalFood:
        case EffectType::OneMoreTime:
        case EffectType::AutoPickup:
        case EffectType::AutoServer: return true;
        default: return false;
    }
}

void ConsumablesConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("12");
    // Every row is tested, disabled ones too, but it is compared with enabled rows only. Of two
    // rows with the same effect and level the one with the higher id is reported, so a pair shows
    // up once and no row is compared with itself. Levels below 1 may repeat.
    for (const ConsumablesEntry& entry : Entries) {
        check.At(entry);
        if (entry.MinLevel > 0) check.Needs<LevelConfig>("MinLevel", entry.MinLevel);
        const int strength = entry.EffectParam;
        check.That(!IsAlwaysWhole(entry.Effect) || strength == 0 || strength == 1 || strength == 100,
                   Format("has EffectParam={0}, but this effect knows no strength", strength));
        if (entry.Effect == EffectType::TimeLimitProp) check.Needs<ConsumablesConfig>("EffectParam", entry.EffectParam);
        // Boosters are found by their effect and its level.
        for (const ConsumablesEntry* other : GetItemsByTypes(entry.Effect))
            check.That(
                other->Id >= entry.Id || entry.Lv < 1 || other->Lv != entry.Lv || !entry.IsEnabled(),
                Format("has the same Effect={0} and Lv={1} as {2}", EnumName(entry.Effect), entry.Lv, other->Id));
        // Both durations are above 0 from here on, so the remainder can be taken. Beside a row of
        // 60 minutes with the same EffectParam, 180 passes and 90 is reported, as 30 would be
        // left.
        if (!entry.IsTimeEffectProp()) continue;
        // They are counted in pieces of the shortest one.
        for (const ConsumablesEntry* other : GetItemsByTypes(entry.Effect))
            if (other->EffectParam == entry.EffectParam && other->IsTimeEffectProp() &&
                other->DurationTime < entry.DurationTime)
                check.That(entry.DurationTime % other->DurationTime == 0,
                           Format("lasts {0} minutes, which must be a multiple of the {1} of {2}", entry.DurationTime,
                                  other->DurationTime, other->Id));
    }
}

}  // namespace Game
