/*
 * Keeps the player's tournament between sessions, derives its phase from the clock and the claims,
 * and decides when a newer event may replace it. UpdateLocalData is the way in for news from the
 * server: it refreshes the same event, lets MakeRoom settle an unclaimed one first, or takes over
 * the new one. What an overtaken event still owes goes into Owed, which FetchOwedPrize pays out
 * later. Changes to claims are saved before the red points are told.
 */
#include "Game/Guild/Event/GuildTournamentProfile.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Game/Claims/Claims.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/SceneManagement/SceneJumpMessages.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildServer.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

REGISTER_CLASS(GuildTournamentProfile);

static void Notify(SubjectType news) {
    RedPointEventSystem::Instance().NotifySubject(news);
}

// Whoever has scored plays on, even if members leave.
ActivityStatus GuildTournamentProfile::GetStatus() const {
    using enum ActivityStatus;
    // The order of the checks makes the phases, as each one relies on those before it. With a
    // SettleDuration of 600, an end 200 seconds ago leaves 400 and gives InSettle; from 600
    // seconds on the prize can be fetched, until it is claimed.
    if (EndTime.empty() || !CanJoinIn()) return Unavailable;
    if (GetStartRemainTime() > 0) return WaitingActive;
    if (GetEndRemainTime() > 0)
        return Score == 0 && GuildManager::Instance().MemberNum() < EventConfig.MemberNumRequirement ? NoQualifyJoin
                                                                                                     : IsActive;
    if (GetSettleLeftSeconds() > 0) return InSettle;
    return LeaderBoardRewardHasClaimed ? Unavailable : SettledAndWaitReceiveRewards;
}

// The next one waits for the prize of the last. Whoever hasn't fetched it by then gets it in the town, so that he doesn't
// cook for nothing.
static Task<> MakeRoom(Handle<GuildTournamentProfile> event) {
    auto& controller = GuildManager::Instance().EventController;
    if (!controller) controller = std::make_shared<GuildEventController>();
    // An own share keeps the controller alive across the waits, even if the manager gets another
    // one.
    const std::shared_ptr<GuildEventController> tournament = controller;
    const int error = co_await tournament->InitEventData();
    // During the wait the profile may have gone or the prize may have been taken elsewhere.
    if (!event || event->GetStatus() != ActivityStatus::SettledAndWaitReceiveRewards) co_return;
    // An event that the server doesn't know is an answer too: there is nothing to fetch, so it is
    // only marked as claimed. Other errors change nothing, and the old event stays.
    const bool wasThere = error != static_cast<int>(ServerErrorCodes::TeamEventDataNotFound);
    if (error && wasThere) co_return;
    if (!wasThere || !tournament->IsJoined())
        event->ClaimLeaderBoardReward();
    else if (auto prize = co_await tournament->ClaimLeaderBoardReward())
        Claims::ShowLater(*prize);
    // Only a noted claim opens the way; otherwise the old event would hold off the next one again.
    if (event && event->LeaderBoardRewardHasClaimed) co_await event->GetNewEvent();
}

// A guild that took part keeps its event until the prize is taken, though the next one may have begun.
void GuildTournamentProfile::UpdateLocalData(const InGameEvent& event) {
    if (event.EventId == EventId) return UpgradeDateTime(event);
    // Only the direct successor waits. If event 7 is unclaimed, 8 goes through MakeRoom, while 9
    // replaces 7 and leaves it in Owed.
    if (event.EventId == EventId + 1 && (GroupLeague > 0 || Score > 0) && !LeaderBoardRewardHasClaimed)
        return MakeRoom(this).Detach();
    auto config = event.ConvertConfig<TeamTournamentConfig>();
    const int opens = Config<SystemUnlockConfig>().GetUnlockLevelUId(Systems::GuildLeague);
    // It was once open to each guild, and stays so to whoever has been there.
    const bool isOldGuest =
        EventId != -1 && RequirementToJoin == 0 && Profile<GuildInformationProfile>()->CacheTeamId != -1;
    const int requirement = isOldGuest ? 0 : Config<LevelConfig>().GetTotalLvById(opens);
    // This and isOwed describe the old event, so they are worked out before the base class takes
    // over the new one.
    const int last = EventId;
    const bool isOwed =
        last > 0 && event.EventId > last && (GroupLeague > 0 || Score > 0) && !LeaderBoardRewardHasClaimed;
    ServerActivity::UpdateLocalData(event);
    if (isOwed) Owed = {last, TeamId, ClaimedStages};  // with those that were kept just now
    RequirementToJoin = requirement;
    EventConfig = std::move(config);
    // The same event coming a second time keeps its claims, so its prizes can't be taken again.
    if (event.EventId != ClaimedIn) {
        ClaimedStages.clear();
        LeaderBoardRewardHasClaimed = false;
        ClaimedIn = event.EventId;
    }
    TotalScore = GroupLeague = 0;
    CurrentDisplayScore = CurrentDisplayRank = -1;
    SaveToCache();
    FetchOwedPrize().Detach();
}

Task<> GuildTournamentProfile::FetchOwedPrize() {
    const OwedTournament owed = Owed;
    // The exchange lets one run through at a time; a call during the waits below returns here.
    // Without a debt the flag stays untouched.
    if (owed.EventId == -1 || std::exchange(_isFetchingOwed, true)) co_return;
    // Clears the flag on every way out, through a handle because the profile may be gone by then.
    AtScopeEnd over([event = Handle<GuildTournamentProfile>(this)] {
        if (event) event->_isFetchingOwed = false;
    });
    // No answer with a code of 0 or less means the debt is kept for another try. A positive code
    // counts as the server's decision, and the debt is cleared at the end.
    auto isUnreached = [](const auto& answer) { return !answer && answer.Error->ErrorCode <= 0; };
    const auto answer = co_await GuildServer::Ask(ServerHttpApi::GetTeamTournamentLeaderboard,
                                                  {.TeamId = owed.TeamId, .EventId = owed.EventId});
    if (isUnreached(answer)) co_return;  // it waits
    if (answer && answer->UserData.Score > 0) {
        std::vector<Reward> stages;
        for (const StageReward& stage : GuildEventController::StagesLeft(*answer, owed.TeamId, owed.ClaimedStages)) {
            // The stages are noted and saved before the prize is asked for. If that request then
            // fails, the next try doesn't grant them twice.
            Owed.ClaimedStages.push_back(stage.Stage);
            stages.insert(stages.end(), stage.RewardsList.begin(), stage.RewardsList.end());
        }
        Claims::ShowLater(RewardHelper::Grant(stages, GuildEventController::StageChannel));
        SaveToCache();
        const auto prize = co_await GuildServer::AskFor({.Brings = answer->UserData.LeaderboardRewardsToClaim,
                                                         .Channel = GuildEventController::PrizeChannel,
                                                         .Count = owed.EventId},
                                                        ServerHttpApi::ClaimTeamTournamentLeaderboardRewards,
                                                        {.EventId = owed.EventId, .TeamId = owed.TeamId});
        if (isUnreached(prize.Answer)) co_return;
        Claims::ShowLater(prize.Brought);
    }
    // Also reached when the guild's score was 0 or the server refused: then nothing is left to
    // wait for.
    Owed = {};
    SaveToCache();
}

std::vector<Reward> GuildTournamentProfile::TakeUncollected() {
    const auto& controller = GuildManager::Instance().EventController;
    return controller ? controller->TakeStageRewards() : std::vector<Reward>();
}
bool GuildTournamentProfile::PaysItself() const {
    const ActivityStatus status = GetStatus();
    return status == ActivityStatus::InSettle || status == ActivityStatus::SettledAndWaitReceiveRewards;
}

void GuildTournamentProfile::SetBasicData(int teamId, int groupLeague) {
    // What the page showed belonged to the other guild, so it starts anew.
    if (teamId != TeamId) CurrentDisplayScore = CurrentDisplayRank = -1;
    TeamId = teamId;
    GroupLeague = groupLeague;
    SaveToCache();
}

void GuildTournamentProfile::AfterUploadScore(int score, bool isTotal) {
    _scoreInGame = score;
    // From a Score of 30, a level's 12 makes 42, while a total of 50 replaces it. The amount shown
    // in the game is the given score in both cases.
    Score = isTotal ? score : Score + score;
    SaveToCache();
}

void GuildTournamentProfile::ClaimedStage(int stage) {
    // A stage is listed once, even if its claim is reported again.
    if (!std::ranges::count(ClaimedStages, stage)) ClaimedStages.push_back(stage);
    SaveToCache();
    Notify(SubjectType::ENET_GuildEventClaimReward);
}
void GuildTournamentProfile::ClaimLeaderBoardReward() {
    LeaderBoardRewardHasClaimed = true;
    SaveToCache();
    Notify(SubjectType::ENET_GuildEventClaimReward);
}
void GuildTournamentProfile::CheckedNewEvent() {
    // Repeated visits to the same event neither save nor notify.
    if (CheckedEventId == EventId) return;
    CheckedEventId = EventId;
    SaveToCache();
    Notify(SubjectType::ENET_GuildEventCheck);
}

bool GuildTournamentProfile::CanAutoOpenWindow() {
    return IsActive() && AutoOpenWindow && Guides().CheckGuideComplete(Lessons::GuildTournament);
}

void GuildTournamentProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::SceneController_JumpScene, this, &GuildTournamentProfile::OnJumpScene);
}
void GuildTournamentProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

// The town's badges and invitations need to know the guild.
void GuildTournamentProfile::OnJumpScene(const std::string& scene) {
    GuildManager& guild = GuildManager::Instance();
    // Asks only while no guild is cached and there is a connection; otherwise a later jump to the
    // town tries again.
    if (scene == "MainTown" && !guild.GuildMainCache && NetworkHelper::CheckConnections())
        guild.GetPlayerGuildData().Detach();
}

}  // namespace Game
