/*
 * Keeps the state of the race: whether it is open, how far each boat has come, who is ahead and
 * what is won. A race goes from WaitJoin to Active in BeginRace, to WaitClaim once it is decided
 * or the player has arrived, and back to WaitJoin when the prize is taken. Won levels move the
 * player's boat and elapsed time moves the rivals', both within EventParameters. Boats that have
 * arrived keep the rank Finish gave them, while the rank of the others is worked out from the
 * scores when asked for.
 */
#include "Game/Activity/Sailing/SailingProfile.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Random.h"
#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/Sailing/SailingMessages.h"
#include "Game/Activity/Sailing/SailingWake.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Download/DownloadMessages.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/PlayerProfile.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

REGISTER_CLASS(SailingProfile);

static constexpr int RacePoint = 1102200;  // the item that stands for a won level

// A first pace for a player without a race behind him. Pace is the number of minutes a rival needs
// for a level, so a smaller number means a faster rival.
static int RandomFloor() {
    return Random::Shared().Range(4, 16);
}

// When there is a race

ActivityStatus SailingProfile::GetStatus() const {
    if (EndTime.empty() || !CanJoinIn() || GetStartRemainTime() > 0) return ActivityStatus::Unavailable;
    // After the end the event lives on just as long as a prize is owed. Once that is taken it
    // becomes unavailable, and RefreshEntry removes the entry.
    if (GetEndRemainTime() <= 0)
        return IsPrizeOwed() ? ActivityStatus::SettledAndWaitReceiveRewards : ActivityStatus::Unavailable;
    return CheckUnlocked() ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}

// Whoever sails already may come to the end of the town's levels.
bool SailingProfile::CheckUnlocked() const {
    if (Profile<RestaurantProfile>()->MaxPassCityId() == -1) return false;
    // Extra levels matter only before joining; a race under way stays open without this test.
    if (State() == SailingState::WaitJoin && NeedsExtraLevels() && !HasExtraLevels()) return false;
    return Config<SystemUnlockConfig>().CheckUnlock(SystemId);
}

int SailingProfile::NewLevelsAhead() const {
    constexpr int LastRaceLevel = 21025060;
    const auto& levels = Config<LevelConfig>();
    const int last = levels.GetMaxLevelIdByCityId(Profile<RestaurantProfile>()->MaxPassCityId());
    // A last level beyond LastRaceLevel is cut back to it, so whatever lies behind isn't counted
    // as still ahead.
    return levels.GetTotalLvById(std::min(last, LastRaceLevel)) - MaxPassLvl();
}

bool SailingProfile::HasExtraLevels() const {
    // Needs both a finished region and a first extra level in it; an id of 0 or less counts as
    // none.
    const int finished = Profile<RestaurantProfile>()->GetMaxPassedRegion();
    return finished > 0 && Config<ExtraLevelConfig>().GetFirstLevelByRegion(finished) > 0;
}

int SailingProfile::GetLevelRequired() const {
    return Config<LevelConfig>().GetTotalLvById(Config<SystemUnlockConfig>().GetUnlockLevelUId(SystemId));
}

void SailingProfile::UpdateLocalData(const InGameEvent& event) {
    auto config = std::make_shared<SailConfig>(event.ConvertConfig<SailConfig>());
    ServerActivity::UpdateLocalData(event);
    EventConfig = std::move(config);
    SaveToCache();
}

void SailingProfile::ClearProfileData() {
    ServerActivity::ClearProfileData();
    EventParameters = {};
    // Both floors get the same new value, so the difficulty and the prizes can be worked out
    // before a first race has been sailed.
    EventParameters.ScoreGrowthRateFloor = EventParameters.LastTurnScoreGrowthRateFloor = RandomFloor();
    ShowPreviewWindow = IsNewTurn = _canAddScore = false;
    // Lets the town invite the player to the new event by itself.
    AutoShowActivityPanel = true;
}

// The start

Task<bool> SailingProfile::Join() {
    GetRacePlayersRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.NumberOfPlayers = Rivals;
    auto answer = co_await ServerHttpApi::GetRacePlayers(request);
    // Without an answer BeginRace isn't called, so a failed request leaves the state untouched and
    // the player can try again.
    co_return answer&& BeginRace(answer->RacePlayers);
}

// Checks everything before it changes anything: on false the old state still stands.
bool SailingProfile::BeginRace(const std::vector<RacePlayer>& rivals) {
    // The state is looked at here, after the request, because a race may have begun while the
    // answer was on its way.
    if (State() != SailingState::WaitJoin || rivals.empty()) return false;
    const auto& levels = Config<LevelConfig>();
    const int start = levels.GetCityLvlByTotalLvl(MaxPassLvl()),
              last =
                  levels.GetCityLvlById(levels.GetMaxLevelIdByCityId(Profile<CityProfile>()->GetMaxUnlockedCityId()));
    // With enough levels left in the city the race counts normal ones. With too few it can still
    // be sailed if there are extra levels, and CountsExtraLevels then lets these score too.
    const bool hasNewLevels = last - start >= NumberOfLevels;
    if (!hasNewLevels && !HasExtraLevels()) return false;

    // Read before EventParameters is replaced below. A floor of 10 gives paces from 10 to 30
    // minutes a level.
    const int floor = EventParameters.ScoreGrowthRateFloor, ceiling = floor + 20;
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    EventParameters = {.SailingState = SailingState::Active,
                       .StartLevel = start,
                       .TargetLevel = start + NumberOfLevels,
                       .ScoreGrowthRateFloor = floor,
                       .LastTurnScoreGrowthRateFloor = EventParameters.LastTurnScoreGrowthRateFloor,
                       .TurnTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc()),
                       .StartLevelId = progress->LevelId,
                       .CountsExtraLevels = !hasNewLevels};
    auto& boats = EventParameters.PlayerDatas;
    for (const RacePlayer& rival : rivals) {
        // The first rival gets the fastest pace and the last the slowest, with chance in between,
        // so the whole span is in the race. With four rivals and a floor of 10 the first has 10,
        // the fourth 30 and the two others something from that range.
        const int pace = boats.empty()                       ? floor
                         : boats.size() + 1 == rivals.size() ? ceiling
                                                             : Random::Shared().Range(floor, ceiling);
        boats.push_back({.Name = rival.DisplayName.empty() ? "Rud" : rival.DisplayName,
                         .Id = rival.UserId,
                         .AvatarUrl = rival.AvatarUrl,
                         .LastShowScore = start,
                         .CurrentScore = start,
                         .ScoreGrowthRate = pace});
    }
    // Shuffled so that the lane doesn't give away the pace. The player goes in afterwards and so
    // has the first place in the list, which also puts him ahead of rivals with an equal score.
    Random::Shared().Shuffle(boats);
    Handle<PlayerProfile> player = Profile<PlayerProfile>();
    boats.insert(boats.begin(), {.Name = player->GetPlayerName(),
                                 .Id = LoginUtils::GetBackendId(),
                                 .AvatarUrl = player->CustomAvatarUrl,
                                 .LastShowScore = start,
                                 .CurrentScore = start,
                                 .IsSelf = true});
    _currentLevelId = progress->LevelId;  // what was won before doesn't count when it is played again
    _canAddScore = ShowPreviewWindow = AutoShowActivityPanel = false;
    // Makes the panel reveal the lanes once; SetIsNewTurn takes it back afterwards.
    IsNewTurn = true;
    SaveToCache();
    StoreAtFrameEnd();
    return true;
}

void SailingProfile::SetIsNewTurn(bool isNew) {
    IsNewTurn = isNew;
    SaveToCache();
}

// The rivals

static bool HasArrived(const SailingPlayerData& boat, const SailingInfo& race) {
    return boat.CurrentScore >= race.TargetLevel;
}

// The race is decided when as many boats have arrived as there are prizes, the player's own among
// them.
bool SailingProfile::IsDecided() const {
    const auto& boats = EventParameters.PlayerDatas;
    return std::ranges::count_if(boats, [this](const auto& boat) { return HasArrived(boat, EventParameters); }) >=
           Prizes;
}

void SailingProfile::Finish(SailingPlayerData& boat) {
    // Counts those already in before this boat is marked, or it would count itself: with two
    // complete it becomes third. It has to run once for a boat, since a second call would give a
    // worse rank.
    boat.Rank =
        1 + static_cast<int>(std::ranges::count_if(EventParameters.PlayerDatas, &SailingPlayerData::IsComplete));
    boat.IsComplete = true;
}

// Nobody is shown as if he had never set sail.
void SailingProfile::StartStalledRivals() {
    // Touches just the rivals still at the start. Their made-up score stays below the target, so
    // it brings nobody in and changes no finished rank.
    const int start = EventParameters.StartLevel;
    for (SailingPlayerData& boat : EventParameters.PlayerDatas)
        if (!boat.IsSelf && boat.CurrentScore == start)
            boat.CurrentScore = Random::Shared().Range(start + 5, EventParameters.TargetLevel - 3);
}

// Moves the rivals to where the time puts them. True means that they were still sailing, not that
// one of them has moved.
bool SailingProfile::RefreshRivals() {
    if (State() == SailingState::WaitJoin) return false;
    // A rank above 0 means that the player has finished. From then on the clock no longer moves
    // the rivals.
    if (const SailingPlayerData* self = OwnBoat(); self && self->Rank > 0) {
        StartStalledRivals();
        return false;
    }
    if (IsDecided() || !CheckIsActive()) return false;

    // The span to a past time is negative, hence the sign. It is counted from the start of the
    // race and not from the last call, so it doesn't matter how often or how rarely this runs.
    const double minutes = -TimeKit::GetTimeSpanByDate(DateTimeUtils::Convert2DateTime(EventParameters.TurnTime)) / 60;
    // Holds pointers into PlayerDatas, so no boat may be added or removed before the loop is
    // through.
    std::vector<SailingPlayerData*> order;  // who of several arrives first is up to chance
    for (SailingPlayerData& boat : EventParameters.PlayerDatas)
        if (!boat.IsSelf && !boat.IsComplete) order.push_back(&boat);
    Random::Shared().Shuffle(order);
    bool hasChanged = false;
    for (SailingPlayerData* boat : order) {
        // With a start of 20, a pace of 10 and 47 minutes gone, 4.7 rounds to 5 and the boat is at
        // 25. The lower bound of 1 keeps a pace of 0 from dividing by zero.
        const int reached =
            EventParameters.StartLevel + static_cast<int>(std::nearbyint(minutes / std::max(1, boat->ScoreGrowthRate)));
        // A score never falls here, even if the time yields less than the boat already has, and it
        // stops at the target.
        if (reached > boat->CurrentScore) {
            boat->CurrentScore = std::min(reached, EventParameters.TargetLevel);
            hasChanged = true;
        }
        if (!HasArrived(*boat, EventParameters)) continue;
        Finish(*boat);
        // With the last prize gone the others stay where they are, apart from those that never
        // left the start.
        if (!IsDecided()) continue;
        StartStalledRivals();
        break;
    }
    if (!hasChanged) return true;
    // Set before the messages go out, so that whoever listens finds the race already waiting for
    // the claim.
    if (IsDecided()) EventParameters.SailingState = SailingState::WaitClaim;
    UpdatePlayersGrowthRate(GetSelfRank());
    SaveToCache();
    Messages().DispatchMessage(MessageKey::Sailing_PlayerScoreChange);
    Messages().DispatchMessage(MessageKey::Sailing_RefreshEntry);
    if (State() == SailingState::WaitClaim) Messages().DispatchMessage(MessageKey::Sailing_PlayerWin);
    return true;
}

// Who wins meets faster rivals next time, and who comes in last much slower ones.
void SailingProfile::UpdatePlayersGrowthRate(int rank) {
    constexpr int Fastest = 2, Slowest = 35;
    // From a floor of 10, first place leads to 6 and fourth to 25; second and third leave it as it
    // is. The limits catch the rest: 4 would drop to 0 and becomes 2, 30 would rise to 45 and
    // becomes 35.
    const int change = rank == 1 ? -4 : rank == 4 || rank == 5 ? 15 : 0;
    int& floor = EventParameters.ScoreGrowthRateFloor;
    // The value before the change is kept, because TakeUncollected reports it with the finished
    // race.
    EventParameters.LastTurnScoreGrowthRateFloor = floor;
    floor = std::clamp(floor + change, Fastest, Slowest);
}

// The player

const SailingPlayerData* SailingProfile::OwnBoat() const {
    // The pointer leads into PlayerDatas and holds until that list is changed or replaced.
    auto self = std::ranges::find_if(EventParameters.PlayerDatas, &SailingPlayerData::IsSelf);
    return self == EventParameters.PlayerDatas.end() ? nullptr : &*self;
}

void SailingProfile::OnLevelWin(const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>& level) {
    const bool isExtra = level->LevelType == LevelType::Extra && EventParameters.CountsExtraLevels;
    // The time is tested as well, since a race can still be marked Active after the event has
    // ended.
    const bool isRunning = State() == SailingState::Active && GetEndRemainTime() > 0;
    if ((level->LevelType != LevelType::Normal && !isExtra) || !isRunning) {
        _canAddScore = false;
        return;
    }
    // Only a normal level beyond the furthest one so far scores, so playing an old one again
    // brings nothing. Extra levels aren't measured against that id.
    if (!isExtra && level->LevelId() <= _currentLevelId) return;
    if (!isExtra) _currentLevelId = level->LevelId();
    auto& boats = EventParameters.PlayerDatas;
    auto self = std::ranges::find_if(boats, &SailingPlayerData::IsSelf);
    if (self == boats.end()) return;
    // One flag lets the window of the won level show the point, the other has the race open by
    // itself in the town.
    _canAddScore = AutoShowActivityPanel = true;
    ++self->CurrentScore;
    if (HasArrived(*self, EventParameters)) Finish(*self);
    UpdatePlayersGrowthRate(self->Rank);
    CheckIsWin();
    SaveToCache();
}

void SailingProfile::OnGameFail(const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>&) {
    _canAddScore = false;
}

// The player's arrival ends the race for him even if there are prizes left. Any state but Active
// is left alone, so a second call does no harm.
void SailingProfile::CheckIsWin() {
    const SailingPlayerData* self = OwnBoat();
    if (State() == SailingState::Active && (IsDecided() || (self && self->IsComplete)))
        EventParameters.SailingState = SailingState::WaitClaim;
}

// Gives -1 for an unknown id. Finished boats answer with their stored rank, because equal scores
// at the target no longer tell who came first.
int SailingProfile::GetRank(const std::string& playerId) const {
    const auto& boats = EventParameters.PlayerDatas;
    auto boat = std::ranges::find(boats, playerId, &SailingPlayerData::Id);
    if (boat == boats.end()) return -1;
    if (boat->IsComplete) return boat->Rank;
    // Of equal ones the first in the list is ahead.
    auto isAhead = [&](const SailingPlayerData& other) {
        // Both boats lie in the same vector, so comparing addresses compares their places in it.
        // For the scores 12, 15 and 12 the third boat has two ahead and is third.
        return other.CurrentScore > boat->CurrentScore || (other.CurrentScore == boat->CurrentScore && &other < &*boat);
    };
    return 1 + static_cast<int>(std::ranges::count_if(boats, isAhead));
}

int SailingProfile::GetSelfRank() const {
    const SailingPlayerData* self = OwnBoat();
    return self ? GetRank(self->Id) : -1;
}

// Changes the value in memory without saving it; the panel saves once its boats have come to rest.
void SailingProfile::SetLastShowScore(const std::string& playerId, int score) {
    auto& boats = EventParameters.PlayerDatas;
    auto boat = std::ranges::find(boats, playerId, &SailingPlayerData::Id);
    if (boat != boats.end()) boat->LastShowScore = score;
}

// Prizes

SailingDifficulty SailingProfile::GetDifficulty() const {
    // The faster the rivals, the harder the race: a floor up to 5 is Difficult, 6 to 15 Normal and
    // anything above Easy.
    const int floor = EventParameters.ScoreGrowthRateFloor;
    return floor <= 5    ? SailingDifficulty::Difficult
           : floor <= 15 ? SailingDifficulty::Normal
                         : SailingDifficulty::Easy;
}

std::vector<Reward> SailingProfile::GetRewards(SailingDifficulty difficulty, int rank) const {
    // Indexed by the number of the difficulty, so the names must stay in the order of that enum.
    static constexpr const char* Names[] = {"easy", "normal", "difficult"};
    if (!EventConfig) return {};
    const auto& tables = EventConfig->SailStageRewards;
    auto table =
        std::ranges::find(tables, Names[static_cast<size_t>(difficulty)], &SailStageRewards::GradeOfDifficulty);
    // A missing config, grade or rank gives an empty list, which the callers take as no prize.
    if (table == tables.end()) return {};
    auto prize = std::ranges::find(table->RankRewards, rank, &SailRankRewards::Rank);
    return prize == table->RankRewards.end() ? std::vector<Reward>() : prize->Rewards;
}

std::vector<Reward> SailingProfile::GetSelfReward() const {
    const int rank = GetSelfRank();
    return rank >= 1 && rank <= Prizes ? GetRewards(GetDifficulty(), rank) : std::vector<Reward>();
}

bool SailingProfile::IsPrizeOwed() const {
    // A finished race without a prize isn't owed anything, so it doesn't keep the entry in the
    // town after the end.
    return State() == SailingState::WaitClaim && !GetSelfReward().empty();
}

Granted SailingProfile::Claim(const std::string& channel) {
    return RewardHelper::Grant(TakeUncollected(), channel);
}

std::vector<Reward> SailingProfile::TakeUncollected() {
    // Together with the change to WaitJoin below, this lets a race pay just once; a second call
    // gets an empty list.
    if (State() != SailingState::WaitClaim) return {};
    std::vector<Reward> prize = GetSelfReward();
    EventParameters.SailingState = SailingState::WaitJoin;
    AutoShowActivityPanel = false;
    SaveToCache();
    StoreAtFrameEnd();
    const int pace = EventParameters.LastTurnScoreGrowthRateFloor;
    // The rank can still be asked for, since the boats stay in the list until the next race begins
    // or the profile is cleared. With a pace of 10 the message carries 10 and 30.
    Messages().DispatchMessage(MessageKey::Sailing_TurnComplate, GetSelfRank(), EventParameters.StartLevelId, pace,
                               pace + 20);
    return prize;
}

// The town's entry, and the window of a won level

void SailingProfile::OnClick(Handle<SideMenuButton>) {
    // While assets are missing the click ends here, before a window that needs them is opened.
    if (UIWindowHelper::CheckAssetIsLackAndDownload(GetAssetLabels())) return;
    if (State() == SailingState::WaitJoin)
        UIWindowHelper::OpenActivityPreviewWindow(GetActivityName()).Detach();
    else
        UIWindowHelper::OpenActivityWindow(GetActivityName()).Detach();
}

bool SailingProfile::IsInviting() const {
    // Holds only before joining, whereas IsAutoShow holds only after it, so the two popups never
    // compete for the same flag.
    return State() == SailingState::WaitJoin && AutoShowActivityPanel && EventConfig && CheckIsActive();
}
void SailingProfile::SetInvited() {
    // The flag is spent only while it stands for an invitation; otherwise it belongs to the window
    // of the race.
    if (IsInviting()) SetShown();
}
bool SailingProfile::IsAutoShow() const {
    if (State() == SailingState::WaitJoin || !EventConfig || !CheckIsActive()) return false;
    // An unclaimed prize opens the window again even after the flag has been spent.
    return AutoShowActivityPanel || State() == SailingState::WaitClaim;
}
void SailingProfile::SetShown() {
    AutoShowActivityPanel = false;
    SaveToCache();
}

std::optional<int> SailingProfile::ShownRank() const {
    return State() != SailingState::WaitJoin && GetStatus() != ActivityStatus::Unavailable
               ? std::optional(GetSelfRank())
               : std::nullopt;
}

int SailingProfile::ScoreId() const {
    return RacePoint;
}
std::optional<int> SailingProfile::CheckShowGetScore() {
    // Reads the flag and clears it in one go, so a won level shows its point once.
    if (State() == SailingState::WaitJoin || !std::exchange(_canAddScore, false)) return std::nullopt;
    return 1;
}
std::vector<Reward> SailingProfile::InGameReward() const {
    return {{RacePoint, 1}};
}

void SailingProfile::Initialize() {
    // The baseline for OnLevelWin: levels up to this id count as won before.
    _currentLevelId = Profile<RestaurantProfile>()->LevelId;
}

void SailingProfile::RegisterMessages() {
    using namespace MessageKey;
    Messages().RegisterMessage(Sailing_RefreshEntry, this, &SailingProfile::RefreshEntry);
    Messages().RegisterMessage(Sailing_RefershBotScore, this, [this] { RefreshRivals(); });
    // The two names are easily confused: LevelComplete scores the win, while LevelCompleted
    // further down shows the wake.
    Messages().RegisterMessage(LevelManager_LevelComplete, this, &SailingProfile::OnLevelWin);
    Messages().RegisterMessage(LevelManager_GameFailed, this, &SailingProfile::OnGameFail);
    Messages().RegisterMessage(LevelManager_LevelCompleted, this, [this] {
        if (ShowInGameWinWindow()) SailingWake::Show().Detach();
    });
}
void SailingProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

// After the event its entry leaves the town.
void SailingProfile::RefreshEntry() {
    if (GetStatus() == ActivityStatus::Unavailable) return CloseEntry(*this);
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, GetActivityName());
}

}  // namespace Game
