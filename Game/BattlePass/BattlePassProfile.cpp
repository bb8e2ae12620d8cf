/*
 * Keeps the player's season pass: whether the season runs, the points won, and which rewards of
 * the three tracks were taken. Level messages drive the points: a start notes whether the level is
 * new, a win goes through AddScore, and a loss ends the streak and may open a double period. A
 * reward can be received once Score has reached its stage and the stage isn't in the track's
 * received list; taking it adds the stage to that list. LastDisplayScore trails behind Score until
 * the main window has shown the new points.
 */
#include "Game/BattlePass/BattlePassProfile.h"

#include <algorithm>
#include <cmath>

#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/LeftPresents.h"
#include "Game/BattlePass/BattlePassCustomizeConfig.h"
#include "Game/BattlePass/BattlePassDoubleScoreProfile.h"
#include "Game/BattlePass/SeasonPassMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

REGISTER_CLASS(BattlePassProfile);
REGISTER(GameActivity{[] { return Profile<BattlePassProfile>(); }});

static constexpr BattlePassRewardType Tracks[] = {BattlePassRewardType::Free, BattlePassRewardType::Silver,
                                                  BattlePassRewardType::Golden};

// The season

ActivityStatus BattlePassProfile::GetStatusWithConfigDataStatus(bool checkConfigData) const {
    // With checkConfigData false, a season that has its times but no stages can still be waiting
    // or active. With true, it is unavailable.
    if (StartTime.empty() || EndTime.empty() || !CanShow() || (checkConfigData && Season().Stages.empty()))
        return ActivityStatus::Unavailable;
    if (GetStartRemainTime() > 0) return ActivityStatus::WaitingActive;
    return GetEndRemainTime() > 0 ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}
bool BattlePassProfile::CheckIsActiveStatus(bool checkConfigData) const {
    return GetStatusWithConfigDataStatus(checkConfigData) == ActivityStatus::IsActive;
}

void BattlePassProfile::UpdateLocalData(const InGameEvent& event) {
    auto season = event.ConvertConfig<SeasonPassConfig>();
    season.Requirement = LevelAskedOfPlayer(season.Requirement);
    ServerActivity::UpdateLocalData(event);
    // Set after the base update because ClearProfileData empties LastSeason: a reset during that
    // update would otherwise wipe out the new season.
    LastSeason = std::move(season);
    EventName = event.EventName;
    RequirementToShow = RequirementToJoin = LastSeason.Requirement;
    SaveToCache();
}

void BattlePassProfile::ClearTempData() {
    ServerActivity::ClearTempData();
    _isFirstEntryTheLevel = _previewWindowIsShowed = false;
    _newAddScore = _scoreInGame = 0;
}
void BattlePassProfile::ClearProfileData() {
    ServerActivity::ClearProfileData();
    for (BattlePassRewardType track : Tracks) ReceivedStages(track).clear();
    EnteredLevelIdList.clear();
    LastLevelIsWin = false;
    LastDisplayScore = 0;
    LastSeason = {};
    // The double periods are counted by season, so their profile is cleared along with this one.
    Profile<BattlePassDoubleScoreProfile>()->ClearData();
    for (int guide : {Lessons::SeasonPass, Lessons::SeasonPassOpen})
        Guides().ResetAGuide(guide);  // each season is explained
}

std::string BattlePassProfile::QueryAssetSuffix() const {
    if (Season().IsReusable) return "Reusable";
    // The first two events use their number, later ones the end of their name:
    // "season_pass_spring" gives "spring". In a name without an underscore, rfind returns npos,
    // adding 1 wraps to 0, and the whole name is used. QueryPackageName and the window's music and
    // chest are built on this suffix.
    return EventId <= 2 ? std::to_string(EventId) : EventName.substr(EventName.rfind('_') + 1);
}
std::string BattlePassProfile::QueryPackageName(bool isCommon) const {
    return isCommon ? "BattlePassCommonPackage" : "BattlePass_" + QueryAssetSuffix() + "Package";
}
std::string BattlePassProfile::GetActivityNameLanguageText() const {
    if (Season().IsReusable) return StringUtils::GetLocalizedString("SEASON_PASS_BONUS_PASS");
    switch (EventId) {
        case 1: return StringUtils::GetLocalizedString("HALLOWEEN_PASS_PREVIEW_WINDOW_TITLE");
        case 2: return StringUtils::GetLocalizedString("SEASON_PASS_HOLIDAY_PASS");
        default: return EventName.empty() ? "" : StringUtils::GetLocalizedString(ToUpper(EventName));
    }
}
int BattlePassProfile::QueryCurrentEventAvatarFrameId() const {
    constexpr int ReusableAvatarFrameId = 9999999;
    if (Season().IsReusable) return ReusableAvatarFrameId;
    // A season that names no frame uses its event number as the frame's id.
    return Season().AvatarFrameId != 0 ? Season().AvatarFrameId : EventId;
}

// Points of levels

bool BattlePassProfile::CheckIsCanGetScore(const LevelInfo& level, bool inGame) const {
    // These three conditions hold for all kinds of levels. Extra, activity and rank levels then
    // bring points each time, while normal ones must also be new.
    if (!IsAssetExists() || !CheckIsActiveStatus(true) || ScoreIsFull()) return false;
    switch (level.LevelType) {
        case LevelType::Extra:
        case LevelType::Activity:
        case LevelType::ChampionRank: return true;
        case LevelType::Normal: break;
        default: return false;
    }
    Handle<LevelManager> running = inGame ? LevelManager::Instance() : nullptr;
    // In a running level, new means that it has no earlier score. Elsewhere, or without a running
    // LevelManager, the level must lie beyond the one the player has reached.
    return running ? running->HistoryLevelScore == 0 : level.LevelId() > Profile<RestaurantProfile>()->LevelId;
}

bool BattlePassProfile::CheckIsCanOpenTripleScore() const {
    const std::vector<SeasonPassStage>& stages = Season().Stages;
    // The setting is used as an index: 5 asks for the points of stages[5]. A value past the end,
    // or a negative one that turns huge in the cast, keeps the triple score closed.
    const auto unlocking = static_cast<size_t>(Config<BattlePassCustomizeConfig>().UnlockTripleScoreMinStage);
    return CheckIsActiveStatus(true) && unlocking < stages.size() && Score >= stages[unlocking].Score;
}
bool BattlePassProfile::CheckIsTripleScore() const {
    return LastLevelIsWin && CheckIsCanOpenTripleScore();
}
bool BattlePassProfile::CheckIsDoubleScore() const {
    return Profile<BattlePassDoubleScoreProfile>()->GetStatus() == ActivityStatus::IsActive;
}

int BattlePassProfile::QueryCurrentLevelWinScore(const LevelInfo& level, bool inGame) const {
    if (!CheckIsCanGetScore(level, inGame)) return 0;
    // In a running level the flag set by OnLevelStarted is used, because the level's id is already
    // in the list by then and a search would call every try a repeated one.
    const bool isFirstTry = inGame ? _isFirstEntryTheLevel
                                   : std::ranges::find(EnteredLevelIdList, level.LevelId()) == EnteredLevelIdList.end();
    // Triple takes precedence over double; the two aren't multiplied together.
    const int multiplier = CheckIsTripleScore() ? 3 : CheckIsDoubleScore() ? 2 : 1;
    const int bonus = level.Diff() == 2 ? 3 : level.Diff() == 1 ? 2 : 0;
    // The bonus for difficulty isn't multiplied. A first try at triple score with Diff 2 brings 3
    // * 2 + 3 = 9, a repeated one at double score with Diff 1 brings 2 * 1 + 2 = 4, and a plain
    // repeated level 1.
    return multiplier * (isFirstTry ? 2 : 1) + bonus;
}

void BattlePassProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::LevelManager_GameStart, this, &BattlePassProfile::OnLevelStarted);
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, this, &BattlePassProfile::OnLevelWon);
    Messages().RegisterMessage(MessageKey::LevelManager_GameFailed, this, &BattlePassProfile::OnLevelFailed);
}
void BattlePassProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

void BattlePassProfile::OnLevelStarted(const StatisticsRef&, const LevelRef& level) {
    // Reset before the early return, so a level that brings no points doesn't show those of the
    // one before.
    _newAddScore = _scoreInGame = 0;
    if (!CheckIsCanGetScore(*level, true)) return;
    // The search has to come before the id is added. Ids are noted only for levels that can bring
    // points, so a try before the season begins doesn't use up the first-try bonus.
    _isFirstEntryTheLevel = std::ranges::find(EnteredLevelIdList, level->LevelId()) == EnteredLevelIdList.end();
    if (_isFirstEntryTheLevel) EnteredLevelIdList.push_back(level->LevelId());
    SaveToCache();
}

// What the level brings depends on how the one before has ended.
void BattlePassProfile::OnLevelWon(const StatisticsRef&, const LevelRef& level) {
    // Worked out before LastLevelIsWin is set. The other way round, the first win after a loss
    // would already count triple.
    const int points = level->GameResult == GameResult::Win ? QueryCurrentLevelWinScore(*level, true) : 0;
    if (points == 0) return;
    LastLevelIsWin = true;
    AddScore(points, true);
    // Once the triple score is open, a running double period is ended; OnLevelFailed, for its
    // part, opens none from then on.
    if (CheckIsCanOpenTripleScore() && CheckIsDoubleScore()) Profile<BattlePassDoubleScoreProfile>()->ClearData();
}

void BattlePassProfile::OnLevelFailed(const StatisticsRef&, const LevelRef& level) {
    // Losing a level that couldn't bring points doesn't break the streak.
    if (!CheckIsCanGetScore(*level, true)) return;
    LastLevelIsWin = false;
    SaveToCache();
    if (!CheckIsCanOpenTripleScore()) Profile<BattlePassDoubleScoreProfile>()->CheckOpenDoubleScore();
}

// All points

bool BattlePassProfile::ScoreIsFull() const {
    const std::optional<int> most = Stages().MaxScore();
    // A season without a maximum is never full.
    return most && Score >= *most;
}
StageData BattlePassProfile::QueryNewestStageData(bool useLastDisplayScore) const {
    StageData data = Stages().At(useLastDisplayScore ? LastDisplayScore : Score);
    // Judged by the real score, even if the rest of the data describes the points shown so far.
    data.ScoreIsFull = ScoreIsFull();
    return data;
}
void BattlePassProfile::UpdateLastDisplayScore() {
    LastDisplayScore = Score;
    SaveToCache();
}

int BattlePassProfile::PriceOfStage() const {
    const float pointsForAGem = Season().DiamondExchangeScoreRatio;
    const StageData stage = QueryNewestStageData(false);
    if (pointsForAGem <= 0 || stage.ScoreIsFull) return 0;
    return static_cast<int>(
        std::ceil(static_cast<float>(stage.MaxStageScore - stage.CurrentStageScore) / pointsForAGem));
}

void BattlePassProfile::AddScore(int score, bool inGame, bool isForce) {
    // isForce lets points in even when the season isn't active.
    if (!isForce && !CheckIsActiveStatus(true)) return;
    const int old = Score;
    const int64_t most = Stages().MaxScore().value_or(std::numeric_limits<int>::max());
    // Added in 64 bits so that a large sum can't overflow before it is capped. The outer maximum
    // keeps the score from falling if it already lies above the cap or if the amount is negative.
    Score = std::max(old, static_cast<int>(std::min(int64_t{old} + score, most)));
    if (inGame) {
        // The two can differ at the cap: at 95 of 100, a win of 10 points gives a _newAddScore of
        // 5 and a _scoreInGame of 10.
        _newAddScore = Score - old;
        _scoreInGame = score;
    }
    SaveToCache();
    const int reached = Stages().ReachedBy(Score);
    // Listeners hear of a change only when a stage is completed. A jump over several stages sends
    // just the highest one, once for each of the two tracks.
    if (reached <= Stages().ReachedBy(old)) return;
    for (BattlePassRewardType track : {BattlePassRewardType::Silver, BattlePassRewardType::Golden})
        Messages().DispatchMessage(MessageKey::BattlePass_StageChange, EventId, reached, static_cast<int>(track));
}

// Rewards

std::vector<int>& BattlePassProfile::ReceivedStages(BattlePassRewardType type) {
    switch (type) {
        case BattlePassRewardType::Silver: return ReceivedSilverRewardStagexList;
        case BattlePassRewardType::Golden: return ReceivedGoldenRewardStageList;
        // Free is also the answer for a value that is none of the three tracks.
        default: return ReceivedFreeRewardStageList;
    }
}

bool BattlePassProfile::IsReceivedReward(BattlePassRewardType type, int stage) const {
    const std::vector<int>& received = ReceivedStages(type);
    return std::ranges::find(received, stage) != received.end();
}
bool BattlePassProfile::CanReceiveReward(BattlePassRewardType type, int stage) const {
    const SeasonPassStage* found = Stages().Find(stage);
    // A track with nothing at this stage can't be received, so empty cells don't keep the claim
    // button lit.
    return found && Score >= found->Score && !RewardOf(*found, type).Rewards.empty() && !IsReceivedReward(type, stage);
}
bool BattlePassProfile::CheckHaveRewardsWaitingToBeClaimed() const {
    return std::ranges::any_of(Season().Stages, [this](const SeasonPassStage& stage) {
        return std::ranges::any_of(Tracks, [&](auto track) { return CanReceiveReward(track, stage.Stage); });
    });
}

std::vector<int> BattlePassProfile::GetOutfitIdsByRewardType(BattlePassRewardType type) const {
    std::vector<int> pieces;
    for (const SeasonPassStage& stage : Season().Stages)
        for (const RangedReward& reward : RewardOf(stage, type).Rewards)
            if (Config<ClothingConfig>().CheckIsClothing(reward.Id)) pieces.push_back(reward.Id);
    // Single pieces are gathered over the whole track first, because the parts of an outfit may be
    // spread over several stages.
    return Config<ClothingConfig>().QueryIncludedOutfitIdsBySingleIds(pieces);
}

// Marks the stage and draws its rewards. The caller must have checked CanReceiveReward, since the
// stage is looked up without a test for null, and must save afterwards. What is returned still has
// to be granted.
std::vector<Reward> BattlePassProfile::Take(BattlePassRewardType type, int stage) {
    ReceivedStages(type).push_back(stage);
    std::vector<Reward> rewards = DrawRewards(RewardOf(*Stages().Find(stage), type).Rewards);
    std::erase_if(rewards, [this](const Reward& reward) {
        if (!IsSeasonSpecial(reward.Id)) return false;
        // The row needs no test for null here: IsSeasonSpecial is true only for items that have
        // one. An avatar frame is put on directly; the other specials are just taken out of the
        // list.
        if (Config<ConsumablesConfig>().QueryById(reward.Id)->Type == ConsumableType::SpecialAvatarFrame)
            Profile<PlayerProfile>()->SetAvatarFrame(QueryCurrentEventAvatarFrameId(), true);
        return true;
    });
    return rewards;
}

Granted BattlePassProfile::ReceivedReward(BattlePassRewardType type, int stage, const std::string& channel) {
    if (!CanReceiveReward(type, stage)) return {};
    std::vector<Reward> rewards = Take(type, stage);
    // The mark is saved before the grant, so an interruption between the two can't leave the
    // reward open to a second claim.
    SaveToCache();
    return RewardHelper::Grant(rewards, channel);
}

Granted BattlePassProfile::ReceiveAll(const std::string& channel) {
    std::vector<Reward> rewards;
    for (const SeasonPassStage& stage : Season().Stages)
        for (BattlePassRewardType track : Tracks)
            if (CanReceiveReward(track, stage.Stage))
                for (Reward& reward : Take(track, stage.Stage)) rewards.push_back(std::move(reward));
    SaveToCache();
    return RewardHelper::Grant(rewards, channel);
}

// A present that was reached, perhaps with money, is the player's also after the season. What only a season brings has
// ended with it.
std::vector<Reward> BattlePassProfile::TakeUncollected() {
    std::vector<Reward> left;
    // The end of the season isn't tested, since this is meant to work after it. A season that
    // hasn't begun has nothing to give.
    if (StartTime.empty() || !CanShow() || GetStartRemainTime() > 0) return left;
    for (const SeasonPassStage& stage : Season().Stages)
        for (BattlePassRewardType track : Tracks) {
            if (!CanReceiveReward(track, stage.Stage)) continue;
            // Take isn't used here because it would put on the season's avatar frame. The mark
            // makes a second call return nothing.
            ReceivedStages(track).push_back(stage.Stage);
            for (Reward& reward : DrawRewards(RewardOf(stage, track).Rewards))
                if (!IsSeasonSpecial(reward.Id)) left.push_back(std::move(reward));
        }
    SaveToCache();
    return left;
}

bool IsSeasonSpecial(int itemId) {
    const ConsumablesEntry* item = Config<ConsumablesConfig>().QueryById(itemId);
    return item && (item->Type == ConsumableType::SpecialAvatarFrame || item->Type == ConsumableType::GuildGiftBox ||
                    item->Type == ConsumableType::EightEnergy);
}

// The town and the window of a won level

void BattlePassProfile::Initialize() {
    ServerActivity::Initialize();
    if (LeftRewards.empty()) return;
    // The exchange empties the list as it is handed over, and the save keeps it empty, so the same
    // presents aren't passed on again at the next start.
    Profile<LeftPresentsProfile>()->Keep(std::exchange(LeftRewards, {}));
    SaveToCache();
}

// Once for each new stage. Who leaves a present there knows of it.
bool BattlePassProfile::CanAutoOpenWindow() {
    // The comparison holds as long as the main window hasn't shown the new points.
    // UpdateLastDisplayScore makes both stages equal and so ends it.
    return QueryNewestStageData(true).Stage < QueryNewestStageData(false).Stage && BubbleEnabled() &&
           Guides().CheckGuideComplete(Lessons::SeasonPass);
}
bool BattlePassProfile::CheckAutoOpenPreviewWindow() const {
    return !_previewWindowIsShowed && GetStatus() == ActivityStatus::WaitingActive && IsAssetExists();
}
bool BattlePassProfile::BubbleEnabled() const {
    return CheckIsActiveStatus(true) && IsAssetExists() && CheckHaveRewardsWaitingToBeClaimed();
}
std::string BattlePassProfile::ShowBubbleText() const {
    return StringUtils::GetLocalizedString("BUTTON_CLAIM");
}

std::optional<int> BattlePassProfile::CheckShowGetScore() {
    // Reading the points also clears them: the first call after a win returns them, a second one
    // returns nothing.
    const int gained = std::exchange(_newAddScore, 0);
    return gained > 0 ? std::optional(gained) : std::nullopt;
}

bool BattlePassProfile::ShowInGameWinWindow() const {
    return CheckIsActiveStatus(true) && Config<ActivityConfig>().GetDisplayInGameWinWindowByActivityName(ActivityName);
}
std::vector<Reward> BattlePassProfile::InGameReward() const {
    // The full points of the level, even where the cap let fewer of them count.
    return {{BaseActivity::ScoreId(), _scoreInGame}};
}

}  // namespace Game
