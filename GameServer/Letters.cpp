// What the game's makers tell the players: notices to all, mails to one, and who came through whom.
#include "Game/Server/DataModels/Announcement.h"
#include "Game/Server/DataModels/InstallReferral.h"
#include "Game/Server/DataModels/Mail.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS announcements (
        AnnId INTEGER PRIMARY KEY, Type INTEGER, Lang TEXT, Priority INTEGER, Body TEXT, Config TEXT, Until INTEGER);
    CREATE TABLE IF NOT EXISTS mails (
        MailId INTEGER PRIMARY KEY AUTOINCREMENT, PlayerId TEXT REFERENCES players, MailType INTEGER, Sender TEXT,
        Subject TEXT, Body TEXT, SendTime TEXT, ExpireTime TEXT, IsRead INTEGER DEFAULT 0, Rewards TEXT,
        IsClaimed INTEGER DEFAULT 0);
    CREATE INDEX IF NOT EXISTS mailbox ON mails (PlayerId, MailId);
    CREATE TABLE IF NOT EXISTS referrals (
        ReferralId TEXT PRIMARY KEY REFERENCES players, ReferrerId TEXT REFERENCES players, InstallTime TEXT,
        RewardsClaimed INTEGER DEFAULT 0);
)"});

std::string Iso(int64_t time) {
    return Engine::DateTime::FromUnix(time).ToIso();
}

REGISTER(AnswersAnybody(ServerHttpApi::GetAnnouncements, [](Call& call, const GetAnnouncementRequest& request) {
    return GetAnnouncementResult{call.Data.Read<Announcement>(
        "SELECT * FROM announcements WHERE Lang IN ('', ?) AND (Until IS NULL OR Until > ?) ORDER BY Priority",
        request.Lang, call.Now)};
}));

REGISTER(Answers(ServerHttpApi::GetMails, [](Call& call, const GetMailsRequest& request) {
    return GetMailsResult{call.Data.Read<Mail>(
        "SELECT * FROM mails WHERE PlayerId = ? AND MailId > ? AND ExpireTime > ? ORDER BY MailId LIMIT 30",
        call.PlayerId, request.LastMailId, Iso(call.Now))};
}));

// All of them, or a refusal: a present must not be taken twice because another mail of the list was gone.
template <class Request>
ResultEmpty ChangeMails(Call& call, const Request& request, const char* sql) {
    for (int id : request.MailIds)
        if (!call.Data.Run(sql, id, call.PlayerId)) throw Refusal(ServerErrorCodes::Unknown, "there is no such mail");
    return {};
}
REGISTER(Answers(ServerHttpApi::ReadMails, [](Call& call, const ReadMailsRequest& request) {
    return ChangeMails(call, request, "UPDATE mails SET IsRead = 1 WHERE MailId = ? AND PlayerId = ?");
}));
REGISTER(Answers(ServerHttpApi::ClaimMailsRewards, [](Call& call, const ClaimMailsRewardsRequest& request) {
    return ChangeMails(
        call, request,
        "UPDATE mails SET IsClaimed = 1, IsRead = 1 WHERE MailId = ? AND PlayerId = ? AND NOT IsClaimed");
}));
REGISTER(Answers(ServerHttpApi::DeleteMails, [](Call& call, const DeleteMailsRequest& request) {
    return ChangeMails(call, request, "DELETE FROM mails WHERE MailId = ? AND PlayerId = ?");
}));

REGISTER(Answers(ServerHttpApi::InstallReferral, [](Call& call, const InstallReferralRequest& request) {
    bool isKnown = call.Data.First<int>("SELECT 1 FROM players WHERE Id = ?", request.ReferrerId).has_value();
    if (!isKnown || request.ReferrerId == call.PlayerId)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody else has invited this player");
    call.Data.Run("INSERT OR IGNORE INTO referrals (ReferralId, ReferrerId, InstallTime) VALUES (?, ?, ?)",
                  call.PlayerId, request.ReferrerId, Iso(call.Now));
    return ResultEmpty();
}));
REGISTER(Answers(ServerHttpApi::GetInstallReferrals, [](Call& call, const GetInstallReferralsRequest&) {
    return GetInstallReferralsResult{call.Data.Read<InstallReferral>(
        "SELECT referrals.*, AvatarUrl, DisplayName FROM referrals JOIN players ON ReferralId = Id "
        "WHERE ReferrerId = ? ORDER BY InstallTime",
        call.PlayerId)};
}));
REGISTER(Answers(ServerHttpApi::ClaimReferralRewards, [](Call& call, const ClaimReferralRewardsRequest& request) {
    if (!call.Data.Run("UPDATE referrals SET RewardsClaimed = 1 "
                       "WHERE ReferrerId = ? AND ReferralId = ? AND NOT RewardsClaimed",
                       call.PlayerId, request.ReferralId))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "there is nothing to claim");
    return ResultEmpty();
}));

}  // namespace
}  // namespace GameServer
