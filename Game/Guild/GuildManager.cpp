/*
 * Carries the player's guild between the game server and the windows. A request is awaited, and
 * what its answer changes goes into the shared GuildMainCache or the saved
 * GuildInformationProfile. GetPlayerGuildData fills the cache, later answers alter it in place,
 * and some of them also set GuildInfoNeedRefresh. Until the lobby has answered, TeamId falls back
 * on the saved number, while the other questions about the guild answer as if there were none.
 * Experience is saved first and sent afterwards, one claim at a time.
 */
#include "Game/Guild/GuildManager.h"

#include <algorithm>
#include <functional>

#include "Engine/Core/Guard.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildCheckInController.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildDonateWindow.h"
#include "Game/Guild/GuildGiftsController.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildServer.h"
#include "Game/Guild/GuildWebSocketHandle.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

using GuildServer::Ask;
using GuildServer::AskFor;

// The lobby

Task<bool> GuildManager::GetPlayerGuildData() {
    co_await Claims::Look();
    auto lobby =
        co_await Ask(ServerHttpApi::GetTeamLobby, {.LeagueEventId = Profile<GuildTournamentProfile>()->EventId});
    // A failure leaves the former cache and the saved team id as they were.
    if (!lobby) co_return false;
    GuildMainCache = std::make_shared<GuildDataCache>(*lobby);
    Profile<GuildInformationProfile>()->SetTeamId(GuildMainCache->TeamID());
    if (PlayerHasGuild()) {
        // Brings what an earlier try left in ExperienceToBring. It is detached, so the lobby's
        // answer doesn't wait for it.
        SendExperience().Detach();
        Profile<GuildChestsProfile>()->TryGetNewEvent();  // for who has just joined it is another one
    }
    if (!EventController) EventController = std::make_shared<GuildEventController>();
    co_await EventController->InitEventData();  // whatever it answers, the guild is there
    co_return true;
}

// Who holds a copy of the pointers keeps the old data alive. CacheTeamId stays too, so TeamId
// still names the guild until SetTeamId changes it.
void GuildManager::ReleaseCache() {
    GuildMainCache = nullptr;
    GuildChatCache = nullptr;
}

int GuildManager::TeamId() const {
    return GuildMainCache ? GuildMainCache->TeamID() : Profile<GuildInformationProfile>()->CacheTeamId;
}
int GuildManager::MemberNum() const {
    return GuildMainCache ? static_cast<int>(GuildMainCache->TeamMembers.size()) : 0;
}
bool GuildManager::PlayerHasGuild() const {
    // The lobby also answers a player without a guild: then the cache exists, but MyTeamInfo is
    // null. Code that reads MyTeamInfo needs both tests.
    return GuildMainCache && GuildMainCache->MyTeamInfo;
}
bool GuildManager::IsLeaderInGuild() const {
    if (!PlayerHasGuild()) return false;
    const std::string& owner = GuildMainCache->MyTeamInfo->OwnerId;
    // Without the test for empty, a missing owner would match a backend id that is empty as well.
    return !owner.empty() && owner == LoginUtils::GetBackendId();
}

std::shared_ptr<TeamMemberProfile> GuildManager::GetMemberById(const std::string& userId) const {
    return GuildMainCache ? GuildMainCache->GetTeamMember(userId) : nullptr;
}
std::string GuildManager::GetPlayerName(const std::string& userId) const {
    if (userId.empty()) return Profile<PlayerProfile>()->PlayerName;
    auto member = GetMemberById(userId);
    return member && !member->DisplayName.empty() ? member->DisplayName : ";cv;";
}

std::shared_ptr<UserProfile> GuildManager::GetTempUserProfile(const std::string& userId) {
    // try_emplace puts a null under the id and reports true the first time only, so repeated
    // calls, say from a list that is redrawn, send one request. Callers must reckon with null.
    if (_dicTempUserProfile.try_emplace(userId).second) FetchProfile(userId).Detach();
    return _dicTempUserProfile[userId];
}
// Takes the id by value, because the detached task outlives the reference that GetTempUserProfile
// was given.
Task<> GuildManager::FetchProfile(std::string userId) {
    auto found = co_await GuildServer::AskAbout(
        userId, ServerHttpApi::GetUserProfile,
        {.ProfileConstraints = {.ShowDisplayName = true, .ShowAvatarFrame = true, .ShowAvatarUrl = true}});
    if (!found) co_return;
    // Stored before the message goes out, so that listeners who ask again find the profile instead
    // of null.
    _dicTempUserProfile[found->UserProfile.UserId] = std::make_shared<UserProfile>(found->UserProfile);
    Messages().DispatchMessage(MessageKey::GuildSystem_ReceivedMsg, false);  // his lines have a face now
}

// Events

DateTime GuildManager::GetMinDateTimeInGame() {
    // The default date stands for "none yet" and has to be tested for, since no end is earlier
    // than it. If the tournament ends on the 10th and the chests on the 8th, first becomes the
    // 10th, then the 8th.
    DateTime first;
    auto look = [&first](const BaseActivity& event) {
        bool isRunning = event.LeftLevel() <= 0 && TimeKit::CheckDateExceededUtcTime(event.StartDateTime()) &&
                         !TimeKit::CheckDateExceededUtcTime(event.EndDateTime());
        if (isRunning && (first == DateTime() || event.EndDateTime() < first)) first = event.EndDateTime();
    };
    look(*Profile<GuildTournamentProfile>());
    look(*Profile<GuildChestsProfile>());
    return first;
}

void GuildManager::SettleGameScore(const std::shared_ptr<LevelStatistics>& statistics,
                                   const std::shared_ptr<LevelInfo>& level) {
    // A level can be finished before the lobby was asked, so the controller may have to be made
    // here; GetPlayerGuildData then keeps this one.
    if (!EventController) EventController = std::make_shared<GuildEventController>();
    EventController->UploadScore(*level, *statistics);
}

// What waits for the player

void GuildManager::ToDoTask(DailyTaskType type) {
    using enum DailyTaskType;
    // Tasks done on a page of the guild's centre keep the window and switch the page. Those done
    // elsewhere call leave first, so that the window is told to close before the next place opens.
    auto leave = [] { Messages().DispatchMessage(MessageKey::GuildSystem_CloseActiveWindow); };
    auto turnTo = [](GuildCenterPage page) { Messages().DispatchMessage(MessageKey::GuildSystem_SwitchPage, page); };
    switch (type) {
        case ETT_Invalid: return;
        case GTT_BuyOnGuildShop: return turnTo(GuildCenterPage::GuildShopPage);
        case GTT_Donate: return OpenWindow<GuildDonateWindow>();
        case GTT_Help:
        case GTT_RequestHeart:
        case GTT_ThumbUp: return turnTo(GuildCenterPage::GuildChatPage);
        case ETT_Pay: return leave(), GoToManager::GotoShop();
        case ETT_PurchaseClothes:
        case GTT_TryOnClothes: return leave(), GoToManager::GotoClothShop();
        case ETT_UseProps:
        case GTT_WinsWithNoBurn:
        case GTT_WinsWithNoThrow:
        case GTT_WinsWithNoAngry:
        case GTT_Win:
        case GTT_ServeCustomerWithNoAngry:
        case GTT_ServeSpecialCustomer:
        case GTT_TriggerPetSkill:
        case GTT_UsePropsPassLevel: return leave(), GoToManager::OpenCurMaxLevel();
        case GTT_ServeSmilingCustomer: {
            leave();
            Handle<SmileyRankProfile> smiles = Profile<SmileyRankProfile>();
            // Outside the event's time there is nothing to open, and the task just closes the
            // window.
            if (smiles->GetStatus() == ActivityStatus::IsActive)
                UIWindowHelper::OpenActivityWindow(smiles->ActivityName).Detach();
            return;
        }
        default: return leave();
    }
}

// Each message of the chat asks for it. One question at a time is enough, and a last one for what came meanwhile.
void GuildManager::CheckGuildShowRedPoint() {
    // Asks the saved id and not the cache, so it also works before the lobby has answered.
    if (Profile<GuildInformationProfile>()->CacheTeamId == -1 || !NetworkHelper::CheckConnections()) return;
    if (_news.Status() == DataLoadingStatus::Loading)
        _news.SetSuccessAction([this] { CheckGuildShowRedPoint(); }, "again");
    else if (_news.OnLoading())
        LookForNews().Detach();
}
Task<> GuildManager::LookForNews() {
    auto gifts = GuildGiftsController::CheckRedPoint(), checkIn = GuildCheckInController::CheckRedPoint();
    co_await gifts;
    co_await checkIn;
    _news.OnSuccess();
}

// Who belongs to it

Task<std::optional<std::vector<std::shared_ptr<TeamRequest>>>> GuildManager::GetGuildRequestJoinList(int teamId) {
    auto answer = co_await Ask(ServerHttpApi::GetTeamRequests, {.TeamId = teamId});
    // Nothing means that the request failed; an empty list means that nobody asks to join.
    if (!answer) co_return std::nullopt;
    std::vector<std::shared_ptr<TeamRequest>> requests = Shared(answer->TeamRequests);
    // Higher ids come first: 3, 9, 5 becomes 9, 5, 3.
    std::ranges::sort(requests, std::greater(), &TeamRequest::RequestId);
    co_return requests;
}

Task<bool> GuildManager::GuildAcceptJoinRequest(std::string fromUser) {
    auto answer = co_await Ask(ServerHttpApi::ApproveRequest, {.ApprovedUserId = fromUser, .TeamId = TeamId()});
    // Looked at before the general failure below, which returns false without telling the player
    // why.
    if (answer.Says(ServerErrorCodes::UserAlreadyInAnotherTeam))
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedText("GUILD_PLAY_HAS_JOINED_ANOTHER_GUILD"));
    if (!answer) co_return false;
    // Tested after the wait, because ReleaseCache may have run meanwhile.
    if (GuildMainCache) GuildMainCache->UserJoinTeam(answer->ApprovedUser);
    GuildInfoNeedRefresh = true;
    co_return true;
}

Task<bool> GuildManager::GuildDenyJoinRequest(std::string fromUser) {
    // Here the applicant goes out as UserId, while accepting sends the player's own id there and
    // the applicant as ApprovedUserId.
    co_return bool(co_await GuildServer::AskAbout(fromUser, ServerHttpApi::RejectRequest, {.TeamId = TeamId()}));
}

Task<std::shared_ptr<GetTeamDetailsResult>> GuildManager::GuildQueryRequest(int guildId) {
    auto answer = co_await Ask(ServerHttpApi::GetTeamDetails, {.TeamId = guildId});
    co_return answer ? std::make_shared<GetTeamDetailsResult>(*answer) : nullptr;
}

Task<bool> GuildManager::GuildJoinRequest(int guildId) {
    co_return bool(co_await Ask(ServerHttpApi::JoinTeam, {.TeamId = guildId}));
}
Task<bool> GuildManager::GuildRequestJoinRequest(std::vector<int> teams) {
    if (NetworkHelper::TellIfOffline()) co_return false;
    co_return bool(co_await Ask(ServerHttpApi::RequestTeams, {.Teams = teams}));
}
Task<bool> GuildManager::GuildCancelJoinRequest(int guildId) {
    co_return bool(co_await Ask(ServerHttpApi::CancelRequest, {.TeamId = guildId}));
}

Task<bool> GuildManager::GuildLeaveRequest() {
    GuildWebSocketHandle::Instance().SocketClose();  // or it would tell of the player's own leaving
    if (!co_await Ask(ServerHttpApi::LeaveTeam, {.TeamId = TeamId()})) {
        // The player is still a member, so the line closed above is opened again.
        GuildWebSocketHandle::Instance().SocketInit(LoginUtils::GetBackendId());
        co_return false;
    }
    ReleaseCache();
    // Both steps are needed: with the cache gone TeamId reads the saved id, which would still name
    // the old guild.
    Profile<GuildInformationProfile>()->SetTeamId(-1);
    co_return true;
}

Task<bool> GuildManager::GuildKitOutMember(std::string member) {
    // The same operation as the player's own leaving, but with the member's id as UserId.
    if (!co_await GuildServer::AskAbout(member, ServerHttpApi::LeaveTeam, {.TeamId = TeamId()})) co_return false;
    if (GuildMainCache) GuildMainCache->KitOutUser(member);
    GuildInfoNeedRefresh = true;
    co_return true;
}

Task<bool> GuildManager::GuildTransferLeader(std::string newLeader) {
    if (!co_await Ask(ServerHttpApi::AssignTeamOwner, {.TeamId = TeamId(), .NewOwnerId = newLeader})) co_return false;
    // OwnerId in the cache is still the old one, so IsLeaderInGuild doesn't change until the lobby
    // is asked again.
    GuildInfoNeedRefresh = true;
    co_return true;
}

void GuildManager::EditTeamInfo(const TeamProfile& info) {
    GuildInfoNeedRefresh = true;
    if (GuildMainCache) GuildMainCache->UpdateTeamInfo(info);
}

Task<ServerAnswer<Granted>> GuildManager::GuildClaimWeeklyReward() {
    Claim gift{.Channel = "GuildWeeklyRewards"};
    if (GuildMainCache && GuildMainCache->TeamWeeklyRewards) gift.Brings = GuildMainCache->TeamWeeklyRewards->Rewards;
    co_return (co_await AskFor(gift, ServerHttpApi::ClaimTeamWeeklyRewards, {.TeamId = TeamId()})).Paid();
}
// The deed is counted where the claim settles, so it doesn't depend on GuildClaimWeeklyReward
// running to its end.
REGISTER(ClaimSettled{"GuildWeeklyRewards", [](int) { Did(Deed::GotGuildWelfare); }});

void GuildManager::AddGuildExperience(int expValue) {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    // Saved before anything is sent, so the amount outlasts a failed request and goes out with a
    // later SendExperience.
    guild->ExperienceToBring += expValue;
    guild->SaveToCache();
    StoreAtFrameEnd();
    SendExperience().Detach();
}

// Nothing new goes out before it is known what became of the last, and whatever comes meanwhile follows.
Task<> GuildManager::SendExperience() {
    constexpr const char* Channel = "GuildExperience";
    // A second caller finds the flag set and leaves. Its amount is already in ExperienceToBring,
    // where the running loop finds it.
    if (std::exchange(_isSendingExperience, true)) co_return;
    // Clears the flag on every way out. It holds a Handle and not this, since the manager may be
    // gone by then.
    AtScopeEnd sent([manager = Handle<GuildManager>(this)] {
        if (manager) manager->_isSendingExperience = false;
    });
    co_await NextFrame();  // one tap may bring much
    // If the claim is still open after the look, the loop doesn't start and the amount stays
    // saved.
    if (Claims::IsOpen(Channel)) co_await Claims::Look();
    while (!Claims::IsOpen(Channel)) {
        // Read anew in each round. With 30 waiting and 10 more added during the request, the
        // settled claim takes off 30 and the next round sends 10. In the same way 5 and 10 added
        // within one frame go out as 15.
        const int amount = Profile<GuildInformationProfile>()->ExperienceToBring;
        if (amount <= 0) co_return;
        const int known = PlayerHasGuild() ? GuildMainCache->MyTeamInfo->Xp : 0;
        const auto [answer, _] = co_await AskFor({.Channel = Channel, .Count = amount}, ServerHttpApi::AddTeamXp,
                                                 {.TeamId = TeamId(), .Xp = known, .AddXp = amount});
        // NoNetwork is -1, so being offline keeps the amount for another try, while a code above 0
        // strikes it off.
        if (!answer) {
            // What the guild doesn't take now it won't take later.
            if (answer.Error->ErrorCode > 0) Profile<GuildInformationProfile>()->TakeExperience(amount);
            co_return;
        }
        // The cache may have been released or replaced during the wait, so it is tested and
        // fetched again before the new numbers are written.
        if (!PlayerHasGuild()) continue;
        MyTeamProfile& guild = *GuildMainCache->MyTeamInfo;
        guild.Xp = answer->Xp;
        guild.Lv = answer->Lv;
        guild.NextLvXp = answer->NextLvXp;
    }
}
// The one place that takes off an accepted amount. The loop above leaves that to it, or the amount
// would be taken twice.
REGISTER(ClaimSettled{"GuildExperience", [](int amount) {
                          Profile<GuildInformationProfile>()->TakeExperience(amount);
                          Did(Deed::GatheredGuildExperience, {.Count = amount});
                      }});

}  // namespace Game
