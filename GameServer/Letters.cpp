// What the game's makers tell the players: notices to all, mails to one, and who came through whom.
#include <algorithm>
#include <map>

#include "Engine/Data/Format.h"
#include "Engine/Data/TextTree.h"
#include "Game/Server/DataModels/Announcement.h"
#include "Game/Server/DataModels/InstallReferral.h"
#include "Game/Server/DataModels/Mail.h"
#include "GameServer/Days.h"
#include "GameServer/Events.h"
#include "GameServer/Players.h"
#include "GameServer/Service.h"
#include "GameServer/Translations.h"

namespace GameServer {
namespace {

// The table post notes when a letter or notice last went to a player. It is separate from mails,
// so deleting a mail doesn't bring its letter back. In referrals, ReferralId is who came and
// ReferrerId who invited him; the primary key allows each player one inviter.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS announcements (
        AnnId INTEGER PRIMARY KEY, Type INTEGER, Lang TEXT, Priority INTEGER, Body TEXT, Config TEXT, Until INTEGER);
    CREATE TABLE IF NOT EXISTS mails (
        MailId INTEGER PRIMARY KEY AUTOINCREMENT, PlayerId TEXT REFERENCES players, MailType INTEGER, Sender TEXT,
        Subject TEXT, Body TEXT, SendTime TEXT, ExpireTime TEXT, IsRead INTEGER DEFAULT 0, Rewards TEXT,
        IsClaimed INTEGER DEFAULT 0);
    CREATE INDEX IF NOT EXISTS mailbox ON mails (PlayerId, MailId);
    CREATE TABLE IF NOT EXISTS post (
        PlayerId TEXT REFERENCES players, Letter TEXT, Sent INTEGER, PRIMARY KEY (PlayerId, Letter));
    CREATE TABLE IF NOT EXISTS referrals (
        ReferralId TEXT PRIMARY KEY REFERENCES players, ReferrerId TEXT REFERENCES players, InstallTime TEXT,
        RewardsClaimed INTEGER DEFAULT 0);
)"});

// SQL compares the times of mails as text, so what is stored and what it is compared with must
// both come from here.
std::string Iso(int64_t time) {
    return Engine::DateTime::FromUnix(time).ToIso();
}

// Remembers what a player has got, and when. An event's notice has the number of its run.
int64_t LastSent(Call& call, const std::string& what) {
    // 0 stands for never, which BringPost relies on: it makes an unsent letter older than any that
    // was sent.
    return call.Data.First<int64_t>("SELECT Sent FROM post WHERE PlayerId = ? AND Letter = ?", call.PlayerId, what)
        .value_or(0);
}
void NoteSent(Call& call, const std::string& what) {
    call.Data.Run("INSERT OR REPLACE INTO post VALUES (?, ?, ?)", call.PlayerId, what, call.Now);
}

// Of the events that have just begun, and that he meets. Whoever is new has enough to look at.
std::vector<Announcement> NoticesFor(Call& call, const std::string& language) {
    static const std::map<std::string, Words> notices = ReadAllWords("Notices");
    constexpr int64_t NewFor = 2 * Day, Fresh = 2 * Day;
    std::vector<Announcement> fresh;
    // Whoever has no row in players finds nothing here either and gets no notices.
    if (!call.Data.First<int>("SELECT 1 FROM players WHERE Id = ? AND Created < ?", call.PlayerId, call.Now - NewFor))
        return fresh;
    const int levels = LevelsOf(call, call.PlayerId);
    for (const auto& [event, words] : notices) {
        auto run = FindRunningEvent(event, call.Now);
        if (!run || levels < run->Level || call.Now - run->Event.StartTime > Fresh) continue;
        // The run's number is part of the key, so the same event is announced again at its next
        // run. It is noted as soon as it goes into an answer: the stored announcements come with
        // each request, these only once.
        const std::string name = "Notice " + std::to_string(run->Event.EventId);
        if (LastSent(call, name) != 0) continue;
        NoteSent(call, name);
        fresh.push_back({.AnnId = run->Event.EventId, .Body = In(language, words).Word(1)});
    }
    return fresh;
}

REGISTER(AnswersAnybody(ServerHttpApi::GetAnnouncements, [](Call& call, const GetAnnouncementRequest& request) {
    GetAnnouncementResult result{call.Data.Read<Announcement>(
        "SELECT * FROM announcements WHERE Lang IN ('', ?) AND (Until IS NULL OR Until > ?) ORDER BY Priority",
        request.Lang, call.Now)};
    for (Announcement& notice : NoticesFor(call, request.Lang)) result.Announcements.push_back(std::move(notice));
    return result;
}));

// The town's own post, from Letters.txt.

constexpr int64_t BetweenLetters = 3 * Day, KeptFor = 14 * Day;
// BringPost treats these two apart from the rest, so they must match the first word of their lines
// in Letters.txt.
constexpr const char *Welcome = "Welcome", *Invited = "Invited";

// The name is also the mail's Sender and the key in post. A letter that gets another name counts
// as never sent, and goes out again to those who had it.
struct PostedLetter {
    std::string Name;
    std::vector<Reward> Presents;
    int Level = 0;            // from which its reader knows what it tells of
    GameServer::Words Words;  // subject and text
};

std::vector<PostedLetter> ReadLetters() {
    std::vector<PostedLetter> letters;
    Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("Letters.txt"));
    for (const Engine::TextLine& line : tree.Lines()) {
        PostedLetter& letter = letters.emplace_back(PostedLetter{.Name = line.Word(0)});
        for (const Engine::TextItem& present : line[1].Parts()) {
            const std::vector<Engine::TextItem> parts = present.Parts(':');
            // "3:50" means 50 of item 3. A present in another form is reported and left out, while
            // the letter itself stays.
            if (parts.size() == 2)
                letter.Presents.emplace_back(parts[0].AsInt(), parts[1].AsInt());
            else
                present.ReportUnfit("an item and its amount");
        }
        letter.Level = line["level"].AsInt(0);
        letter.Words = ReadWords(line, "Letters");
    }
    tree.LogErrors();
    return letters;
}

void Post(Call& call, const PostedLetter& letter, const std::string& language, const std::string& name = {}) {
    const Engine::TextLine& words = In(language, letter.Words);
    call.Data.Run("INSERT INTO mails (PlayerId, MailType, Sender, Subject, Body, SendTime, ExpireTime, Rewards) "
                  "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
                  call.PlayerId, MailTypes::SYSTEM, letter.Name, Engine::Format(words.Word(1), name),
                  Engine::Format(words.Word(2), name), Iso(call.Now), Iso(call.Now + KeptFor), ToJsonText(letter.Presents));
    NoteSent(call, letter.Name);
}

// What is due is written when the player looks into his box.
void BringPost(Call& call, const std::string& language) {
    // A letter that runs out while it lies open can still be emptied.
    call.Data.Run("DELETE FROM mails WHERE PlayerId = ? AND ExpireTime < ?", call.PlayerId, Iso(call.Now - Day));
    static const std::vector<PostedLetter> letters = ReadLetters();
    // The letter whose last sending is longest ago is chosen, and among equals the first in the
    // file. If A went out on day 10 and B and C never, B is next. Once all that his level allows
    // have been sent, the oldest comes round again.
    const PostedLetter* next = nullptr;
    int64_t nextSent = 0, latest = 0;
    const int levels = LevelsOf(call, call.PlayerId);
    for (const PostedLetter& letter : letters) {
        const int64_t sent = LastSent(call, letter.Name);
        // This one goes out once, as soon as a referral names his inviter. It leaves latest alone,
        // so it neither waits for the other letters nor delays them.
        if (letter.Name == Invited) {
            auto friendsName = call.Data.First<std::string>(
                "SELECT ifnull(DisplayName, '') FROM referrals JOIN players ON ReferrerId = Id WHERE ReferralId = ?",
                call.PlayerId);
            if (friendsName && sent == 0)
                Post(call, letter, language, friendsName->empty() ? "Gastrolume" : *friendsName);
        } else if (letter.Name == Welcome) {
            if (sent == 0) Post(call, letter, language);
            // A welcome that has just been posted counts as sent now, so the first ordinary letter
            // waits three days. As this overwrites latest, the spacing relies on Welcome standing
            // above the ordinary letters in the file.
            latest = sent == 0 ? call.Now : sent;
        } else {
            // This comes before the checks below, so that a letter that isn't chosen still counts
            // for the spacing.
            latest = std::max(latest, sent);
            if (letter.Level > 0 && levels < letter.Level) continue;
            if (next && sent >= nextSent) continue;
            next = &letter;
            nextSent = sent;
        }
    }
    // At most one ordinary letter comes at a time, however long he was away. With the latest on
    // day 10, the next is due from day 13.
    if (next && call.Now - latest >= BetweenLetters) Post(call, *next, language);
}

REGISTER(Answers(ServerHttpApi::GetMails, [](Call& call, const GetMailsRequest& request) {
    // A negative number asks for the first page, and only then is new post brought. Later pages go
    // on behind the last MailId seen: 70 mails come as 30, 30 and 10.
    if (request.LastMailId < 0) BringPost(call, request.Lang);
    return GetMailsResult{call.Data.Read<Mail>(
        "SELECT * FROM mails WHERE PlayerId = ? AND MailId > ? AND ExpireTime > ? ORDER BY MailId LIMIT 30",
        call.PlayerId, request.LastMailId, Iso(call.Now))};
}));

// All of them, or a refusal: a present must not be taken twice because another mail of the list was gone.
template <class Request>
ResultEmpty ChangeMails(Call& call, const Request& request, const char* sql) {
    // Each statement must take the mail's number first and the player second, which keeps
    // everybody to his own mails. An empty list succeeds and changes nothing.
    for (int id : request.MailIds)
        if (!call.Data.Run(sql, id, call.PlayerId)) throw Refusal(ServerErrorCodes::Unknown, "there is no such mail");
    return {};
}
REGISTER(Answers(ServerHttpApi::ReadMails, [](Call& call, const ReadMailsRequest& request) {
    return ChangeMails(call, request, "UPDATE mails SET IsRead = 1 WHERE MailId = ? AND PlayerId = ?");
}));
// This only marks the mails. A number that is listed twice is refused at its second turn, because
// IsClaimed is set by then. ExpireTime isn't checked, which gives an open letter its extra day
// until BringPost deletes it.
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
    constexpr int64_t NewFor = 7 * Day;
    if (!call.Data.First<int>("SELECT 1 FROM players WHERE Id = ? AND Created > ?", call.PlayerId, call.Now - NewFor))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "who has played for long comes through nobody");
    // The first inviter stays: a later request that names another one is ignored by the primary
    // key, yet still answered with success.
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
    // Check and mark are one statement, so a second claim for the same friend changes no row and
    // is refused.
    if (!call.Data.Run("UPDATE referrals SET RewardsClaimed = 1 "
                       "WHERE ReferrerId = ? AND ReferralId = ? AND NOT RewardsClaimed",
                       call.PlayerId, request.ReferralId))
        throw Refusal(ServerErrorCodes::RequirementNotMet, "there is nothing to claim");
    return ResultEmpty();
}));

}  // namespace
}  // namespace GameServer
