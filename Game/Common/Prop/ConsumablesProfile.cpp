/*
 * Keeps one record for each consumable id in Entries and changes it when pieces are won, put
 * together from fragments, given or spent. What a piece is and does is looked up in
 * ConsumablesConfig each time, so the records hold only amounts, times and a flag. A change of a
 * count is made in memory first, then saved to the cache, then announced through OnChangeCount;
 * spending also calls StoreAtFrameEnd. Passes take another path: they lengthen the unlimited use
 * of their booster and leave its count alone.
 */
#include "Game/Common/Prop/ConsumablesProfile.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Prop/ConsumableMessages.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/LevelStatisticsMessages.h"

namespace Game {

REGISTER_CLASS(ConsumablesProfile);
REGISTER(UncountedProfile{ConsumablesProfile::SimpleName});

const ConsumablesEntry* ConsumablesItem::Entry() const {
    return Config<ConsumablesConfig>().QueryById(Id);
}
ConsumableType ConsumablesItem::ConsumableType() const {
    return Config<ConsumablesConfig>().GetType(Id);
}
EffectType ConsumablesItem::EffectType() const {
    return Config<ConsumablesConfig>().GetEffectType(Id);
}
int ConsumablesItem::Level() const {
    return Config<ConsumablesConfig>().GetLv(Id);
}

// An empty time means that unlimited use was never given; now stands in for it, so no time is
// left.
DateTime ConsumablesItem::UnlimitedUseEndDateTime() const {
    if (UnlimitedUseEndTime.empty()) return TimeKit::GetServerTimeUtc();
    return DateTimeUtils::Convert2DateTime(UnlimitedUseEndTime);
}
// Both ends are in server time, so changing the clock of the device doesn't lengthen unlimited
// use.
int64_t ConsumablesItem::GetUnlimitedUseRemainTime() const {
    return static_cast<int64_t>(UnlimitedUseEndDateTime() - TimeKit::GetServerTimeUtc());
}
void ConsumablesItem::AddUnlimitedUseTime(int64_t addSeconds) {
    // Time that still runs is extended, time that is over starts again from now. With 600 seconds
    // left, 1800 more make 2400; a day after the end they make 1800.
    DateTime start = IsUnlimitedUse() ? UnlimitedUseEndDateTime() : TimeKit::GetServerTimeUtc();
    UnlimitedUseEndTime = DateTimeUtils::ToUnifiedString(start.AddSeconds(static_cast<double>(addSeconds)));
    Messages().DispatchMessage(MessageKey::ConsumablesData_AddUnlimitedUseTime, EffectType());
}

ConsumablesProfile::Item ConsumablesProfile::GetEntry(int id) const {
    auto found = std::ranges::find(Entries, id, [](const Item& item) { return item->Id; });
    return found == Entries.end() ? nullptr : *found;
}
// A missing record is made by adding 0 pieces, which also saves the profile and sends the change
// message, so even a reader can set these off.
ConsumablesProfile::Item ConsumablesProfile::GetOrCreateEntry(int id) {
    Item item = GetEntry(id);
    return item ? item : AddConsumable(id, 0);
}
// Only makes the record: saving and announcing are left to the caller. The list may move its
// pointers when it grows, but the records they share stay where they are.
ConsumablesProfile::Item ConsumablesProfile::FindOrAppend(int id) {
    if (Item item = GetEntry(id)) return item;
    Entries.push_back(std::make_shared<ConsumablesItem>());
    Entries.back()->Id = id;
    return Entries.back();
}

int ConsumablesProfile::GetCount(int id) const {
    Item item = GetEntry(id);
    return item ? item->Count : 0;
}
int ConsumablesProfile::GetFragmentAmount(int id) const {
    Item item = GetEntry(id);
    return item ? item->FragmentAmount : 0;
}
EffectType ConsumablesProfile::GetEffectType(int id) const {
    Item item = GetEntry(id);
    return item ? item->EffectType() : EffectType::None;
}

std::vector<ConsumablesProfile::Item> ConsumablesProfile::GetItemsByTypes(ConsumableType type) const {
    std::vector<Item> items;
    for (const Item& item : Entries)
        if (item->Count > 0 && item->ConsumableType() == type) items.push_back(item);
    return items;
}
std::vector<ConsumablesProfile::Item> ConsumablesProfile::GetItemsByEffectTypes(Game::EffectType effect,
                                                                                bool includeCount) const {
    // The effect comes from the table, so a record whose row is gone counts as EffectType::None
    // and isn't found under its former effect.
    std::vector<Item> items;
    for (const Item& item : Entries)
        if ((item->Count > 0 || !includeCount) && item->EffectType() == effect) items.push_back(item);
    return items;
}
int ConsumablesProfile::GetLowestAndCountGreaterThanZero(int id, Game::EffectType effect) const {
    std::vector<Item> items = GetItemsByEffectTypes(effect, true);
    if (items.empty()) return id;
    // The lowest id stands for the lowest level; the levels themselves aren't compared.
    return (*std::ranges::min_element(items, {}, [](const Item& item) { return item->Id; }))->Id;
}
ConsumablesProfile::Item ConsumablesProfile::GetTheLowestItemId(Game::EffectType effect) {
    return GetOrCreateEntry(Config<ConsumablesConfig>().GetTheLowestItemId(effect));
}

ConsumablesProfile::Item ConsumablesProfile::AddConsumable(int id, int count) {
    // Runs before passes branch off, so daily tasks hear of them too.
    Profile<DailyTaskProfile>()->OnObtainConsumables(count);
    const ConsumablesEntry* entry = Config<ConsumablesConfig>().QueryById(id);
    // A pass gets no record of its own. The one returned belongs to its booster and has another id
    // than the one asked for.
    if (entry && entry->Effect == EffectType::TimeLimitProp) return AddTimeLimitConsumable(entry, count);
    Item item = FindOrAppend(id);
    // A new level of a booster isn't introduced again.
    std::vector<Item> sameEffect = GetItemsByEffectTypes(item->EffectType());
    // The record is already in the list here, so its own flag is among those looked at and a true
    // one stays true. Records with a count of 0 are included as well: having used up level 1 still
    // spares level 2 the introduction.
    item->PlayedUnlockAnim = std::ranges::any_of(sameEffect, &ConsumablesItem::PlayedUnlockAnim);
    item->Count += count;
    SaveToCache();
    OnChangeCount(id);
    return item;
}

ConsumablesProfile::Item ConsumablesProfile::AddTimeLimitConsumable(const ConsumablesEntry* entry, int count) {
    if (!entry || entry->Effect != EffectType::TimeLimitProp) return nullptr;
    Item item = FindOrAppend(entry->EffectParam);
    // Minutes become seconds: 2 passes of 30 minutes add 3600. The count is widened first so that
    // the product is worked out in 64 bits. The message goes out from within this call, before the
    // profile is saved.
    item->AddUnlimitedUseTime(int64_t{count} * entry->DurationTime * 60);
    SaveToCache();
    return item;
}

void ConsumablesProfile::AddConsumablesFragmentAmount(const FragmentEntry& fragment, int amount) {
    Item item = GetOrCreateEntry(fragment.ConsumablesId);
    // The division needs a quantity above 0, which the check of FragmentConfig demands. With 10 to
    // a piece, 7 held and 8 added make 15: one more piece, and 5 fragments remain.
    int whole = fragment.QueryDefaultQuantity();
    int total = item->FragmentAmount + amount;
    item->Count += total / whole;
    item->FragmentAmount = total % whole;
    SaveToCache();
    OnChangeCount(item->Id);
}

void ConsumablesProfile::UnlockEntry(Game::EffectType effect) {
    int id = Config<ConsumablesConfig>().GetTheLowestItemId(effect);
    if (id == -1) return;
    // The record must exist before the loop below, or a new booster would miss its flag. The loop
    // marks all levels held, so none is introduced again.
    FindOrAppend(id)->Count += SharedConsts::FreeGivePropCount;
    for (const Item& item : GetItemsByEffectTypes(effect)) item->PlayedUnlockAnim = true;
    SaveToCache();
    OnChangeCount(id);
}

void ConsumablesProfile::OnChangeCount(int id) {
    Messages().DispatchMessage(MessageKey::ConsumablesProfile_ConsumableChangeCount, id);
}
void ConsumablesProfile::ReduceConsumable(int id, int num) {
    Item item = GetEntry(id);
    if (!item) return;
    item->Count -= num;
    SaveToCache();
    StoreAtFrameEnd();
    OnChangeCount(id);
}

namespace {

bool CountsInLevel(ConsumableType type) {
    // Endless hearts, pet food and passes stay out of the level's statistics.
    return type == ConsumableType::ShortcutTool || type == ConsumableType::RestaurantTool ||
           type == ConsumableType::OneMoreChance;
}

}  // namespace

bool ConsumablesProfile::UseConsumable(int id, BoosterUsedLocation useLocation) {
    Item item = GetEntry(id);
    if (!item) return false;
    // While unlimited use runs the count is neither asked for nor lowered, so a booster with a
    // count of 0 can be used. Otherwise an empty one stops here, before anything has happened.
    if (!item->IsUnlimitedUse()) {
        if (item->Count < 1) return false;
        --item->Count;
    }
    // The piece is gone from the count by now, so whoever answers the message and asks for the
    // count gets the new one.
    Config<ConsumablesConfig>().TakeEffect(id);

    Did(useLocation == BoosterUsedLocation::None ? Deed::UsedBooster : Deed::UsedBoosterInLevel, {.Which = id});
    if (CountsInLevel(item->ConsumableType())) Messages().DispatchMessage(MessageKey::LevelStatistics_AddUseProp, 1);

    SaveToCache();
    StoreAtFrameEnd();
    Messages().DispatchMessage(MessageKey::LevelManager_BoosterUsed, id, useLocation);
    OnChangeCount(id);
    return true;
}

// Levels of boosters that are no longer offered turn into the first one. Not saved here: this may be the copy of a save
// from the cloud.
void ConsumablesProfile::FixErrorData() {
    // Walks a copy of the list, because FindOrAppend may add to Entries and would invalidate the
    // loop.
    for (const Item& item : std::vector<Item>(Entries)) {
        const ConsumablesEntry* entry = item->Entry();
        if (!entry || entry->IsEnabled() || entry->Lv == 1 || item->Count == 0) continue;
        if (entry->Type != ConsumableType::RestaurantTool && entry->Type != ConsumableType::OneMoreChance) continue;
        ConsumablesConfig::Rows rows = Config<ConsumablesConfig>().GetItemsByTypes(entry->Effect);
        // Only enabled rows are searched. Without a first level among them the pieces stay as they
        // are.
        auto first = std::ranges::find(rows, 1, &ConsumablesEntry::Lv);
        if (first == rows.end()) continue;
        Log::Info(Format("[Consumables] {0} of {1} become {2}", item->Count, item->Id, (*first)->Id));
        // Pieces are exchanged one for one: 4 of level 3 beside 2 of level 1 make 6 of level 1.
        // Emptying the old record keeps a second run from adding them again.
        FindOrAppend((*first)->Id)->Count += item->Count;
        item->Count = 0;
    }
}

}  // namespace Game
