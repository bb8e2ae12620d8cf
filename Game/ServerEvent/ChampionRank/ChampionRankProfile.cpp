/*
 * Makes the levels of the event one at a time and counts the wins. GetLevelPool gathers the
 * candidates, Choose picks one by its place in the round, GetNextLevel loosens the conditions
 * until something is found, and NextLevel writes the result to _levelSetting and saves it.
 * GetLevelEntry turns that setting into a level to play. A completed champions' level comes back
 * as a message to SettleGameScore, which counts it and has the next one made.
 */
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/ServerEvent/ChampionRank/ChampionGuestConfig.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankMessages.h"

namespace Game {

REGISTER_CLASS(ChampionRankProfile);

// The generator. Rates are the share of players who fail at a level.

using Levels = std::vector<const LevelEntry*>;

static constexpr float EasiestRate = 0.35f, HardRate = 0.45f, FinalRate = 0.55f, HighestRate = 0.6f;

// FailureRate is in percent: 45 becomes 0.45, to be compared with the rates above.
static float RateOf(const LevelEntry& level) {
    return static_cast<float>(level.FailureRate) / 100;
}
// Special guests come to a fifth level, so its goal must have some in ChampionGuestConfig.
static bool CanBeFinal(const LevelEntry& level) {
    return !Config<ChampionGuestConfig>().GuestsFor(level.LevelGoal()).empty();
}

// Each step of leniency also gives up what the steps before it did, because the conditions compare
// by order. SameRestaurant, for one, lets in region 1 as well as the region of the last offer.
Levels ChampionRankProfile::GetLevelPool(Leniency leniency) const {
    const int firstRegion = leniency >= Leniency::FirstRestaurant ? 1 : 2;
    const int lastRegion = Profile<RestaurantProfile>()->MaxPassRegionId();
    Levels pool;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
        if (level.Flag == -1 || level.Region < firstRegion || level.Region > lastRegion) continue;
        if (RateOf(level) < EasiestRate) continue;
        if (level.Region == _previousRestaurantId && leniency < Leniency::SameRestaurant) continue;
        // NextLevel notes an id when it offers the level, not when it is won.
        if (std::ranges::count(_passedLevelIds, level.Id) && leniency < Leniency::SameLevel) continue;
        pool.push_back(&level);
    }
    // Choose relies on this order: the front is the easiest, the back the hardest, and the first
    // hit of a search the easiest that will do.
    std::ranges::stable_sort(pool, {}, &LevelEntry::FailureRate);
    return pool;
}

// For the first level of a round, _previousRoundFailureRate still belongs to the round before,
// since NextLevel sets it after the choice. For the other four it is the rate this round began
// with.
const LevelEntry* ChampionRankProfile::Choose(const Levels& pool) const {
    // After four wins 4 % 5 is 4, so the fifth level is due; after nine it is the same again.
    const bool isFinal = _passedLevelCount % LevelsInRound == LevelsInRound - 1;
    Levels fitting = pool;
    if (isFinal) std::erase_if(fitting, [](const LevelEntry* level) { return !CanBeFinal(*level); });
    // Once a round has begun at 45 % or more, chance decides: between 45 and 60 % for the first
    // four levels, between 55 and 60 % for the fifth. Null sends GetNextLevel on to the next
    // leniency.
    if (_previousRoundFailureRate >= HardRate) {
        std::erase_if(fitting, [least = isFinal ? FinalRate : HardRate](const LevelEntry* level) {
            return RateOf(*level) < least || RateOf(*level) > HighestRate;
        });
        return fitting.empty() ? nullptr : Random::Shared().Pick(fitting);
    }
    if (fitting.empty()) return nullptr;
    if (!isFinal) return fitting.front();
    // If the round began with 38 %, the fifth level is the easiest one above 48 %, or the hardest
    // in the pool if none lies above.
    auto harder = std::ranges::find_if(
        fitting, [least = _previousRoundFailureRate + 0.1f](const LevelEntry* level) { return RateOf(*level) > least; });
    return harder == fitting.end() ? fitting.back() : *harder;
}

const LevelEntry* ChampionRankProfile::GetNextLevel() const {
    using enum Leniency;
    // The order counts: a rule is given up only when nothing was found with it, so repeating a
    // level comes last.
    for (Leniency leniency : {None, FirstRestaurant, SameRestaurant, SameLevel})
        if (const LevelEntry* level = Choose(GetLevelPool(leniency))) return level;
    // The hardest level stands in, whatever its rate. In the fifth place it may be one without
    // special guests.
    const Levels all = GetLevelPool(SameLevel);  // none is as hard as it should be
    return all.empty() ? nullptr : all.back();
}

// One more rule than the level has, until there are as many.
static void SetLimit(LevelEntrySetting& setting, int count) {
    std::vector<bool LevelEntrySetting::*> missing;
    for (auto limit : {&LevelEntrySetting::NoBurn, &LevelEntrySetting::NoTrash, &LevelEntrySetting::NoAwayVistors})
        if (!(setting.*limit)) missing.push_back(limit);
    // For two limits, one of the missing is left out by chance: a level with none gets two of the
    // three, one with NoBurn gets one more, one with two gets nothing. For three, all the missing
    // are set.
    if (count == 2 && !missing.empty())
        missing.erase(missing.begin() + Random::Shared().Range(0, static_cast<int>(missing.size())));
    for (auto limit : missing) setting.*limit = true;
}

void ChampionRankProfile::NextLevel() {
    constexpr int SpecialGuests = 65;  // percent
    const LevelEntry* level = GetNextLevel();
    if (!level) return Log::Error("No level of the town is hard enough for champions");
    const int position = _passedLevelCount % LevelsInRound + 1;
    // This rate steers the rest of the round and the first choice of the next.
    if (position == 1) _previousRoundFailureRate = RateOf(*level);
    // In rounds that begin above 45 % ids are no longer noted, so their levels can come again
    // later.
    if (_previousRoundFailureRate <= HardRate) _passedLevelIds.push_back(level->Id);
    _previousRestaurantId = level->Region;

    // Goals of 10, 15 and 20 give 20, the last, and GetLevelEntry then makes them 20, 20 and 20.
    const std::vector<int> goals = level->LevelGoalValue();
    _levelSetting = {.LevelId = level->Id,
                     .GoalValue = goals.empty() ? 0 : goals.back(),
                     .NoAwayVistors = level->Limits.NoAwayVistors,
                     .NoBurn = level->Limits.NoBurn,
                     .NoTrash = level->Limits.NoTrash};
    if (position == 3) SetLimit(_levelSetting, 2);
    if (position == 4) SetLimit(_levelSetting, 3);
    if (position == LevelsInRound) {
        _levelSetting.SpecialCusWeight = Config<ChampionGuestConfig>().GuestsFor(level->LevelGoal());
        _levelSetting.SpecialCusProbability = SpecialGuests;
        _levelSetting.SpecificMissionType = SpecificMissionType::Common;
    }
    // The choice can depend on chance, so the offer has to be kept: made again, it could be
    // another level.
    SaveToCache();
}

int ChampionRankProfile::GetLevelId() {
    // A saved level that the table no longer has is replaced by a new one.
    if (_passedLevelIds.empty() || !Config<LevelConfig>().QueryById(_levelSetting.LevelId)) NextLevel();
    return _levelSetting.LevelId;
}

std::shared_ptr<LevelEntry> ChampionRankProfile::GetLevelEntry() const {
    if (!Config<LevelConfig>().QueryById(_levelSetting.LevelId)) return nullptr;
    // The changes below belong to the event alone, so they go into a deep copy and the table keeps
    // the town's values.
    std::shared_ptr<LevelEntry> level = Config<LevelConfig>().GetDeepCopy(_levelSetting.LevelId);
    level->SetLevelGoalValue(std::vector(3, _levelSetting.GoalValue));
    level->Limits.NoAwayVistors = _levelSetting.NoAwayVistors;
    level->Limits.NoBurn = _levelSetting.NoBurn;
    level->Limits.NoTrash = _levelSetting.NoTrash;
    level->SpecialCusWeight = _levelSetting.SpecialCusWeight;
    level->SpecialCusProbability = _levelSetting.SpecialCusProbability;
    level->SpecificMissionType = _levelSetting.SpecificMissionType;
    level->LevelType = LevelType::ChampionRank;
    return level;
}

// Its life

void ChampionRankProfile::ClearProfileData() {
    LeaderBoardActivity::ClearProfileData();
    _levelSetting = {};
    _passedLevelCount = 0;
    // No region is -1, and as a rate it lies below 45 %, so a new event begins with the easiest
    // level allowed.
    _previousRestaurantId = -1;
    _previousRoundFailureRate = -1;
    _passedLevelIds.clear();
}

void ChampionRankProfile::SettleGameScore(const std::shared_ptr<LevelStatistics>&,
                                          const std::shared_ptr<LevelInfo>& level) {
    // The message comes for other kinds of level too, and these must not count here.
    if (level->LevelType != LevelType::ChampionRank) return;
    // The count rises first, because NextLevel takes the place in the round from it: after the
    // fourth win 4 % 5 + 1 is 5, and the special guests are set.
    ++_passedLevelCount;
    AddLevelScore(1);
    NextLevel();
    EndLevel();
}

void ChampionRankProfile::RegisterMessages() {
    using namespace MessageKey;
    Messages().RegisterMessage(LevelManager_LevelStart, this, &ChampionRankProfile::BeginLevel);
    Messages().RegisterMessage(LevelManager_LevelComplete, this, &ChampionRankProfile::SettleGameScore);
    Messages().RegisterMessage(
        LevelManager_GameStart, this,
        [this](const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>& level) {
            // Each start sets this anew, so a level of another kind turns it off again and the
            // main window no longer opens by itself.
            _isReturnFromLevel = level->LevelType == LevelType::ChampionRank;
        });
    Messages().RegisterMessage(ChampionRank_GetRankReward, this, &ChampionRankProfile::ClaimRankReward);
    Messages().RegisterMessage(ChampionRank_GetJoinReward, this, &ChampionRankProfile::GetJoinReward);
    Messages().RegisterMessage(ChampionRank_ShowTopWindow, this, &ChampionRankProfile::ShowTopWindow);
}
void ChampionRankProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

}  // namespace Game
