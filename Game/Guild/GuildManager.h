// The player's guild, and the one way by which windows reach it: what the lobby and the chat told last, and everything
// that the server can be asked for. Requests are awaited; an empty answer, or false, means that it didn't happen:
//
//     if (co_await GuildManager::Instance().GuildJoinRequest(guildId)) …
//
// What an answer changes is changed whether or not the window that asked is still open. That includes money and goods:
// an answer with something Granted has paid it already, and counted the deed, so that a window only shows it.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Data/DateTime.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"
#include "Game/Guild/DataLoadingAttribute.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

class GuildChatCache;
class GuildDataCache;
class GuildEventController;
enum class DailyTaskType : int;
enum class MsgTypes : int;
struct GetTeamDetailsResult;
struct LevelInfo;
struct LevelStatistics;
struct SendHeartHelpRequestResult;
struct TeamMemberProfile;
struct TeamMessage;
struct TeamProfile;
struct TeamRequest;
struct UserProfile;

class GuildManager : public Singleton<GuildManager>, public Object {
public:
    std::shared_ptr<GuildDataCache> GuildMainCache;         // none until the lobby has answered
    std::shared_ptr<Game::GuildChatCache> GuildChatCache;   // none until the chat was opened
    std::shared_ptr<GuildEventController> EventController;  // none until a guild event was looked at

    bool GuildInfoNeedRefresh = false;  // the server knows more than GuildMainCache

    // The guild

    Task<bool> GetPlayerGuildData();  // asks the lobby
    void ReleaseCache();              // forgets what it said

    int TeamId() const;  // -1: the player is in no guild
    int MemberNum() const;
    bool PlayerHasGuild() const;
    bool IsLeaderInGuild() const;
    std::shared_ptr<TeamMemberProfile> GetMemberById(const std::string& userId) const;
    std::string GetPlayerName(const std::string& userId = {}) const;  // the player's own without an id
    // Anybody, asked for at the first question: none until the server has answered.
    std::shared_ptr<UserProfile> GetTempUserProfile(const std::string& userId);

    static DateTime GetMinDateTimeInGame();  // when the first of the running events ends; the smallest date without one

    static void ToDoTask(DailyTaskType type);  // leads to where a guild's task is done
    void CheckGuildShowRedPoint();             // asks whether hearts, gifts or the check-in wait; the badges hear of it
    void SettleGameScore(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);

    // Who belongs to it

    Task<std::optional<std::vector<std::shared_ptr<TeamRequest>>>> GetGuildRequestJoinList(int teamId);  // newest first
    Task<bool> GuildAcceptJoinRequest(std::string fromUser);
    Task<bool> GuildDenyJoinRequest(std::string fromUser);
    Task<std::shared_ptr<GetTeamDetailsResult>> GuildQueryRequest(int guildId);
    Task<bool> GuildJoinRequest(int guildId);
    Task<bool> GuildRequestJoinRequest(std::vector<int> teams);  // asks their leaders
    Task<bool> GuildCancelJoinRequest(int guildId);
    Task<bool> GuildLeaveRequest();
    Task<bool> GuildKitOutMember(std::string member);
    Task<bool> GuildTransferLeader(std::string newLeader);
    void EditTeamInfo(const TeamProfile& info);  // the server has taken it
    Task<ServerAnswer<Granted>> GuildClaimWeeklyReward();
    void AddGuildExperience(int expValue);  // kept until the server has heard of it
    bool IsBringingExperience() const { return _isSendingExperience; }

    // Its chat

    Task<bool> GetGuildChatData();                                           // the newest messages
    Task<bool> GetMoreGuildChatData();                                       // older ones
    Task<> GetMissedChatData();                                              // newer ones
    Task<bool> GuildChatSendMessage(MsgTypes msgType, std::string content);  // a text or an emoji
    Task<ServerAnswer<SendHeartHelpRequestResult>> GuildChatRequestHeart();
    Task<ServerAnswer<Granted>> GuildChatHelpTarget(int msgId);  // gives a heart
    bool CanHelpTarget() const { return !_isHelping; }           // one after the other
    Task<bool> GuildChatHeartClaim(int msgId, int helpCount);    // takes hearts that others gave
    Task<ServerAnswer<Granted>> GuildChatClaimMessage(std::shared_ptr<TeamMessage> message);  // its gifts
    Task<bool> GuildChatLikeMessage(std::shared_ptr<TeamMessage> message);

    void GuildChatReceiveMessage(TeamMessage message);  // from the server's line
    void GuildChatAdditionMessage(std::shared_ptr<TeamMessage> message);
    void GuildChatTryRemoveRequest(int msgId);
    bool CheckCanRequestHelp() const;
    static bool CheckMessageAvailability(const TeamMessage& message);                   // this game can show it
    static void CheckAddTimeline(std::vector<std::shared_ptr<TeamMessage>>& messages);  // puts times between them

private:
    friend class Singleton<GuildManager>;
    GuildManager() = default;

    Task<> FetchProfile(std::string userId);
    Task<> LookForNews();
    Task<> SendExperience();
    static void ProcessMemberChangeMessage(const TeamMessage& message);

    std::map<std::string, std::shared_ptr<UserProfile>> _dicTempUserProfile;
    DataLoadingAttribute _news;  // for the badges
    bool _isHelping = false, _isSendingExperience = false;
};

}  // namespace Game
