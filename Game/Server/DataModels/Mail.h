// Letters from the game to one player, some with presents.
#pragma once

#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Engine/Data/Json.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

ENUM(MailTypes, SYSTEM, EVENT)

struct Mail {
    int MailId = 0;  // newer mails have higher ones
    MailTypes MailType = MailTypes::SYSTEM;
    std::string Sender;
    std::string Subject;
    std::string Body;
    DateTime SendTime;
    DateTime ExpireTime;
    bool IsRead = false;
    std::vector<Reward> Rewards;
    bool IsClaimed = false;
    Json Params;
    RECORD(Mail, MailId, MailType, Sender, Subject, Body, SendTime, ExpireTime, IsRead, Rewards, IsClaimed, Params)
};

struct GetMailsRequest : ClientRequest {
    int LastMailId = -1;  // the last one received so far
    RECORD_FROM(GetMailsRequest, ClientRequest, LastMailId)
};

struct GetMailsResult {
    std::vector<Mail> Mails;  // a page; after 30 or more of them there may be another one
    RECORD(GetMailsResult, Mails)
};

struct ReadMailsRequest : ClientRequest {
    std::vector<int> MailIds;
    RECORD_FROM(ReadMailsRequest, ClientRequest, MailIds)
};

struct ClaimMailsRewardsRequest : ClientRequest {
    std::vector<int> MailIds;
    RECORD_FROM(ClaimMailsRewardsRequest, ClientRequest, MailIds)
};

struct DeleteMailsRequest : ClientRequest {
    std::vector<int> MailIds;
    RECORD_FROM(DeleteMailsRequest, ClientRequest, MailIds)
};

namespace ServerHttpApi {
inline constexpr ServerQuestion<GetMailsRequest, GetMailsResult> GetMails{"/mail/GetMails"};
inline constexpr ServerOperation<DeleteMailsRequest, ResultEmpty> DeleteMails{"/mail/DeleteMails"};
inline constexpr ServerOperation<ReadMailsRequest, ResultEmpty> ReadMails{"/mail/ReadMails"};
inline constexpr ServerOperation<ClaimMailsRewardsRequest, ResultEmpty> ClaimMailsRewards{"/mail/ClaimMailsRewards"};
}  // namespace ServerHttpApi

}  // namespace Game
