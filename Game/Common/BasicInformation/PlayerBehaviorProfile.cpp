/*
 * Keeps what is known of the player: login times, counts per level and the wins that lead to a
 * question for a rating. Messages from the levels and the Play button drive it, and a handler for
 * a level changes that level's entry in place, found or made by QueryMissionById. The time since
 * the first login matters twice, for the message about returning players and for the weekly count
 * of wins. Handlers for lost and abandoned levels change memory only, while the small setters call
 * SaveToCache themselves.
 */
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"

#include <algorithm>

#include "Engine/Platform/Device.h"
#include "Game/Activity/ReturnTask/ReturnTaskMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/GameStart/GameStartMessages.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Manager/LevelController.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/Places.h"

namespace Game {

REGISTER_CLASS(PlayerBehaviorProfile);
REGISTER(UncountedProfile{PlayerBehaviorProfile::SimpleName});

namespace {

// In seconds, the unit in which the difference of two times is compared: 7 * Day is 604800.
constexpr double Day = 86400;
constexpr int SecondMapRegion = 5;
constexpr int ThirdMapRegion = 11;

int GoalReached() {
    LevelManager* manager = Level().Get();
    // Without a level manager the result is 0, which can't raise a maximum that starts at 0.
    return manager ? manager->LevelGoalReached() : 0;
}

std::string NowText() {
    return DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
}

}  // namespace

REGISTER(TownVisit{TownVisit::Arrived, []() -> Task<> {
                       Profile<PlayerBehaviorProfile>()->NoteDay();
                       return {};
                   }});

void PlayerBehaviorProfile::RegisterMessages() {
    using Self = PlayerBehaviorProfile;
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, this, &Self::OnGameCompleted);
    Messages().RegisterMessage(MessageKey::LevelManager_GameFailed, this, &Self::OnGameFailed);
    Messages().RegisterMessage(MessageKey::LevelManager_GameFailTriggered, this, &Self::OnGameFailTriggered);
    Messages().RegisterMessage(MessageKey::LevelManager_GameAbandoned, this, &Self::OnGameAbandoned);
    Messages().RegisterMessage(MessageKey::LevelManager_UsePropInLevel, this, &Self::OnUsePropInLevel);
    Messages().RegisterMessage(MessageKey::GameStartWindow_PlayButtonTapped, this, &Self::OnGameStart);
    // What a level costs is paid for good: leaving the game by force gives no heart and no booster back.
    Messages().RegisterMessage(MessageKey::LevelManager_LevelStart, LifeId(*this), StoreAtFrameEnd);
}
void PlayerBehaviorProfile::RemoveMessages() {
    // Removal goes by receiver and not by key, so a further handler registered for this object
    // needs no line of its own here.
    Messages().RemoveMessage(this);
}

// The pointer is shared with the list, so what a caller changes through it changes the saved
// entry.
PlayerBehaviorProfile::Mission PlayerBehaviorProfile::GetMissionData(int levelId) const {
    auto found = std::ranges::find(Missions, levelId, [](const Mission& mission) { return mission->LevelId; });
    return found == Missions.end() ? nullptr : *found;
}
// Even a mere question such as GetFailedCount comes through here and leaves an empty entry for a
// level never played. GetMissionData looks without adding one.
PlayerBehaviorProfile::Mission PlayerBehaviorProfile::QueryMissionById(int levelId) {
    if (Mission mission = GetMissionData(levelId)) return mission;
    Missions.push_back(std::make_shared<MissionEntry>());
    Missions.back()->LevelId = levelId;
    return Missions.back();
}

int PlayerBehaviorProfile::WonLevels() const {
    int won = 0;
    for (const Mission& mission : Missions) won += mission->MissionCompletedCount;
    return won;
}

bool PlayerBehaviorProfile::CheckHasAutoOpenedByLevel(int levelId) const {
    return std::ranges::find(AutoShowUpgradeWindowList, levelId) != AutoShowUpgradeWindowList.end();
}
void PlayerBehaviorProfile::SetAutoOpenedLevel(int levelId) {
    // A level set twice stands in the list twice, which makes no difference to
    // CheckHasAutoOpenedByLevel.
    AutoShowUpgradeWindowList.push_back(levelId);
    SaveToCache();
}
void PlayerBehaviorProfile::CollectCustomerHeart(int hearts) {
    CollectCustomerHearts += hearts;
    SaveToCache();
}
void PlayerBehaviorProfile::SetAdsExemptionsState(bool exempt) {
    if (AdsExemptions) return;
    AdsExemptions = exempt;
    SaveToCache();
}

void PlayerBehaviorProfile::SetFirstLoginTime() {
    // White space alone and "0" count as no date. Any other text is kept, so the first login is
    // set once.
    if (FirstLoginTime.find_first_not_of(" \t\r\n") != std::string::npos && FirstLoginTime != "0") return;
    FirstLoginTime = NowText();
    // Saving is left to the caller; OnGameStart gets it from NoteDay, which follows.
    UpdateVersionOfTheLastUpdateRewardreceived(false);
}
DateTime PlayerBehaviorProfile::GetFirstLoginTime() const {
    return DateTimeUtils::Convert2DateTime(FirstLoginTime);
}
bool PlayerBehaviorProfile::TryGetLastLoginDateTime(DateTime& time) const {
    std::optional<DateTime> read = DateTime::Read(LastLoginTime);
    // The caller's time is overwritten even on failure, then with a default date.
    time = read.value_or(DateTime());
    return read.has_value();
}
// Not const, because it fills in a missing date. The player then seems to have been here today
// already, so NoteDay finds no new day on the very first login.
DateTime PlayerBehaviorProfile::GetLastLoginDateTime() {
    DateTime time;
    if (TryGetLastLoginDateTime(time)) return time;
    LastLoginTime = NowText();
    return TimeKit::GetServerTimeUtc();
}
void PlayerBehaviorProfile::UpdateVersionOfTheLastUpdateRewardreceived(bool save) {
    VersionOfTheLastUpdateRewardreceived = Device::Current().Version;
    if (save) SaveToCache();
}

void PlayerBehaviorProfile::OnGameStart() {
    // Must come before NoteDay, which measures from the first login and also saves what is set
    // here.
    SetFirstLoginTime();
    NoteDay();
}
void PlayerBehaviorProfile::NoteDay() {
    DateTime now = TimeKit::GetServerTimeUtc();
    // The last login has to be read before it is overwritten below. New days go by the calendar,
    // so 23:50 and 00:10 are two days, but the week is counted in full hours: from 18:00 on day 1
    // to 9:00 on day 8 are 6 days and 15 hours, too few for the message.
    bool isNewDay = now.Date() > GetLastLoginDateTime().Date();
    if (isNewDay && now - GetFirstLoginTime() >= 7 * Day)
        Messages().DispatchMessage(MessageKey::PlayerReturnedOnDay7AndAbove);
    LastLoginTime = NowText();
    SaveToCache();
}

void PlayerBehaviorProfile::OnGameCompleted(const std::shared_ptr<LevelStatistics>&,
                                            const std::shared_ptr<LevelInfo>& level) {
    int levelId = level->LevelId();
    ++QueryMissionById(levelId)->MissionCompletedCount;
    // Counted apart from the occasions below, so one win can add to two of them. SetWinTimes
    // saves; a win that fits no occasion stays in memory until something else saves.
    if (TimeKit::GetServerTimeUtc() - GetFirstLoginTime() >= 7 * Day) SetWinTimes(RateType::Weekly);
    const LevelEntry* townLevel = Config<LevelConfig>().QueryById(levelId);  // extra and event levels have no region
    int region = townLevel ? townLevel->Region : -1;
    // At most one of these three gets the win, and the region is asked before the level's number.
    // A level without a town entry has region -1 and can match by number only.
    if (region == ThirdMapRegion)
        SetWinTimes(RateType::ThirdMap);
    else if (region == SecondMapRegion)
        SetWinTimes(RateType::SecondMap);
    else if (levelId == Levels::Numbered(1, 12))
        SetWinTimes(RateType::TwelfthLevel);
}

void PlayerBehaviorProfile::OnGameFailed(const std::shared_ptr<LevelStatistics>& statistics,
                                         const std::shared_ptr<LevelInfo>& level) {
    Mission mission = QueryMissionById(level->LevelId());
    ++mission->MissionFailedCount;
    mission->LastDateTimeMissionFailed = DateTime::UtcNow();
    // The count has just been raised, so 1 means the first loss, and both times are then equal.
    // Later losses move only the last one.
    if (mission->MissionFailedCount == 1) mission->FirstDateTimeMissionFailed = mission->LastDateTimeMissionFailed;

    const LevelController* played = level->LevelController.get();
    // A run continued with a prop says little about the level itself, so it is counted as such and
    // leaves GoalReachedMax alone. Simple mode leaves it alone, too; without a controller the run
    // counts as a normal one.
    if (statistics->IsUsePropResume)
        ++mission->ContinueBoostUsedCount;
    else if (!played || !played->SimpleMode)
        mission->GoalReachedMax = std::max(mission->GoalReachedMax, GoalReached());
    // Without a controller the settings of an earlier loss stay in the entry.
    if (!played) return;
    mission->Combo = played->TargetCombo;
    mission->WaitTime = played->WaitTime;
    mission->Spawn = played->Spawn;
    mission->Density = played->TargetDensity;
    mission->Complexity = played->Complexity();
    mission->TipsRate = played->TipsRate;
    mission->OrderNum = played->OrderNum();
    mission->DishNum = played->DishNum();
    mission->ComboPerDish = played->TargetComboPerDish;
    mission->ControlPoint = played->ControlPoint();
}

void PlayerBehaviorProfile::OnGameFailTriggered(const std::shared_ptr<LevelStatistics>&,
                                                const std::shared_ptr<LevelInfo>& level) {
    ++QueryMissionById(level->LevelId())->MissionFailTriggeredCount;
}

void PlayerBehaviorProfile::OnGameAbandoned(const std::shared_ptr<LevelStatistics>& statistics,
                                            const std::shared_ptr<LevelInfo>& level) {
    Mission mission = QueryMissionById(level->LevelId());
    ++mission->MissionAbandonedCount;
    // Both maxima only grow. This is the one handler that touches ComboPerDishMax; a lost level
    // writes ComboPerDish instead.
    mission->ComboPerDishMax = std::max(mission->ComboPerDishMax, statistics->ComboPerDish());
    mission->GoalReachedMax = std::max(mission->GoalReachedMax, GoalReached());
}

void PlayerBehaviorProfile::OnUsePropInLevel(int levelId, int) {
    ++QueryMissionById(levelId)->PropUsedCount;
    // Stored with this frame and not just with the next save, for the same reason as the cost of a
    // level in RegisterMessages.
    StoreAtFrameEnd();
}

void PlayerBehaviorProfile::SetCanAutoRateUs() {
    RateUsData.SetRateUs(true);
    // The flag alone already stops CheckAutoOpenRateUs. The tags make GetOpenRateUsTag answer for
    // each occasion as if it had been asked.
    for (RateType kind : EnumValues<RateType>()) RateUsData.SetOpenRateUsTag(kind);
    SaveToCache();
}
void PlayerBehaviorProfile::SetOpenRateUsTag(RateType kind) {
    RateUsData.SetOpenRateUsTag(kind);
    SaveToCache();
}
void PlayerBehaviorProfile::SetNotPromptAgainRateUs() {
    RateUsData.NotPromptAgain = true;
    SaveToCache();
}
void PlayerBehaviorProfile::SetReceivedRateUsReward() {
    RateUsData.IsReceivedReward = true;
    SaveToCache();
}
// Adds one win to the occasion; it doesn't set a number.
void PlayerBehaviorProfile::SetWinTimes(RateType kind) {
    RateUsData.SetWinTimes(kind);
    SaveToCache();
}
void PlayerBehaviorProfile::ClearRateUsWinTimes() {
    RateUsData.ClearWinTimes();
    SaveToCache();
}

}  // namespace Game
