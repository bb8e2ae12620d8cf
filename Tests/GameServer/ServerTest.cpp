/*
 * Sends the server the same requests as the game and checks its answers and its refusals. A
 * refused Ask comes back empty and leaves its code in Refused. Requests go out in the name of
 * whoever logged in last, so the order of the logins decides who is speaking, and several tests
 * log in again just to change the speaker. Tests of events move the server's clock through
 * Here.Time instead of waiting.
 */
#include <algorithm>
#include <set>

#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/Leaderboard.h"
#include "Game/Server/DataModels/LevelRecord.h"
#include "Game/Server/DataModels/Mail.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/Server/EventKind.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

using ServerTest = OnlineTest;
// A bare login with an unknown token is refused with 1001, while LogIn also creates the account.
// After that the same device leads to the same player each time.
TEST_F(ServerTest, AnAccountIsFoundAgainByEachOfItsIdentities) {
    EXPECT_FALSE(Ask(AccountApi::Login, {.Token = "phone"}));
    EXPECT_EQ(Refused, 1001);
    std::string ann = LogIn("phone").PlayerId;
    EXPECT_EQ(LogIn("phone").PlayerId, ann);
    // The identity is tied to whoever is logged in, here Ann.
    EXPECT_TRUE(Ask(AccountApi::Link, {IdentityKind::Facebook, "test:Ann"}));
    EXPECT_EQ(Ask(AccountApi::Login, {IdentityKind::Facebook, "test:Ann"})->PlayerId, ann);
    EXPECT_FALSE(Ask(AccountApi::Login, {IdentityKind::Facebook, "Ann"})) << "nobody vouches for that";

    std::string ben = LogIn("tablet").PlayerId;
    EXPECT_NE(ben, ann);
    // The identity already belongs to Ann, so a plain link is refused. With the third field set to
    // true it is taken from her, and the same login then leads to Ben.
    EXPECT_FALSE(Ask(AccountApi::Link, {IdentityKind::Facebook, "test:Ann"}));
    EXPECT_TRUE(Ask(AccountApi::Link, {IdentityKind::Facebook, "test:Ann", true}));
    EXPECT_EQ(Ask(AccountApi::Login, {IdentityKind::Facebook, "test:Ann"})->PlayerId, ben);
    // The tablet itself and the identity taken over from Ann.
    ASSERT_EQ(LogIn("tablet").Profile.LinkedAccounts.size(), 2u);
    EXPECT_TRUE(Ask(AccountApi::Unlink, {IdentityKind::Facebook}));
    EXPECT_FALSE(Ask(AccountApi::Login, {IdentityKind::Facebook, "test:Ann"}));
}

TEST_F(ServerTest, NobodySpeaksForAnother) {
    // Nobody has logged in yet, so there is no ticket and the answer is 401. A valid ticket that
    // names another player is refused with 100 instead, and an unknown ticket gives 401 again.
    EXPECT_FALSE(Ask(ServerHttpApi::GetMails, As<GetMailsRequest>("")));
    EXPECT_EQ(Refused, 401);
    std::string ann = LogIn("phone").PlayerId;
    // From here on the tablet's player speaks, so asking for Ann's mails and files is asking for
    // another's.
    LogIn("tablet");
    EXPECT_FALSE(Ask(ServerHttpApi::GetMails, As<GetMailsRequest>(ann)));
    EXPECT_EQ(Refused, 100);
    EXPECT_FALSE(Ask(AccountApi::GetFiles, {.EntityId = ann}));
    BackendSession::Instance().Ticket = "forged";
    EXPECT_FALSE(Ask(ServerHttpApi::GetMails, As<GetMailsRequest>(ann)));
    EXPECT_EQ(Refused, 401);
}

// An upload has three steps: it is begun, the bytes are put to the address given, and it is
// finished. Until the last step readers get the former file, or none.
TEST_F(ServerTest, AFileIsReplacedOnlyAtTheEndOfItsUpload) {
    LoginResult ann = LogIn("phone");
    FileUploadRequest save{{ann.EntityId, ann.EntityType}, {"Save"}};
    // Does the first two steps and leaves the last to the test. It gives 0 when the upload
    // couldn't even begin.
    auto upload = [&](const std::string& bytes) {
        auto begun = Ask(AccountApi::InitiateFileUploads, save);
        return begun ? Fetch(Http::Put(begun->UploadDetails[0].UploadUrl, bytes)).Code : 0;
    };
    // Reads the file as a player would, by way of its download address, and checks that the size
    // told agrees with the bytes that came.
    auto stored = [&] {
        auto files = Ask(AccountApi::GetFiles, save);
        if (files->Files.empty()) return std::string("none");
        std::string bytes = Fetch(Http::Get(files->Files[0].DownloadUrl)).Body;
        EXPECT_EQ(files->Files[0].Size, static_cast<int>(bytes.size())) << "else it seems to have arrived incomplete";
        return bytes;
    };
    EXPECT_EQ(upload("first"), 200);
    EXPECT_EQ(stored(), "none");
    // The first upload is still open, and a second for the same file is refused with 1350 until
    // that one is finished or aborted.
    EXPECT_FALSE(Ask(AccountApi::InitiateFileUploads, save));
    EXPECT_EQ(Refused, 1350);
    EXPECT_TRUE(Ask(AccountApi::FinalizeFileUploads, save));
    EXPECT_EQ(stored(), "first");

    // The length must be given, or the string would end at the zero byte. The eight bytes up to
    // the space and three for each Chinese character make 14. It shows that files are kept byte
    // for byte.
    std::string second("se\0cond 小红", 14);
    EXPECT_EQ(upload(second), 200);
    // Aborting drops the bytes although they had arrived whole. There is nothing left to finish,
    // and the first file stays.
    EXPECT_TRUE(Ask(AccountApi::AbortFileUploads, save));
    EXPECT_FALSE(Ask(AccountApi::FinalizeFileUploads, save));
    EXPECT_EQ(stored(), "first");
    EXPECT_EQ(upload(second), 200);
    EXPECT_TRUE(Ask(AccountApi::FinalizeFileUploads, save));
    EXPECT_EQ(stored(), second);
}

TEST_F(ServerTest, PlayersSeeEachOtherAsTheyWish) {
    std::string ann = LogIn("phone").PlayerId;
    // Quotes and markup in a name are plain text: the name is read back below exactly as it was
    // written.
    EXPECT_TRUE(Ask(AccountApi::UpdateDisplayName, {"Ann <b>'; DROP TABLE players; --"}));
    auto data = As<UpdateUserDataRequest>(ann);
    data.Data = {{"dressUps", R"([{"Id":28001001}])"}, {"petId", "26001001"}};
    EXPECT_TRUE(Ask(ServerHttpApi::UpdateUserData, data));
    // This isn't complete JSON, so the update is refused, and the clothes saved before are still
    // there when the profile is read.
    data.Data = {{"dressUps", "[["}};
    EXPECT_FALSE(Ask(ServerHttpApi::UpdateUserData, data));
    auto results = As<UpdateBackendStatisticsRequest>(ann);
    results.Statistics = {{"Stars", 30}, {"Levels", 12}};
    EXPECT_TRUE(Ask(ServerHttpApi::UpdateBackendStatistics, results));
    // Too high to be believed. The refusal leaves the 30 stars in place, as the profile and the
    // leaderboard show below.
    results.Statistics = {{"Stars", 2000000000}};
    EXPECT_FALSE(Ask(ServerHttpApi::UpdateBackendStatistics, results));

    std::string ben = LogIn("tablet").PlayerId;
    results = As<UpdateBackendStatisticsRequest>(ben);
    results.Statistics = {{"Stars", 40}};
    EXPECT_TRUE(Ask(ServerHttpApi::UpdateBackendStatistics, results));
    auto profile = As<GetUserProfileRequest>(ann);
    // Only what is asked for is filled in. Ann has 12 levels on record, yet they are read as 0
    // because ShowLevels isn't among the wishes.
    profile.ProfileConstraints = {.ShowDisplayName = true, .ShowAppearance = true, .ShowStars = true};
    UserProfile seen = Ask(ServerHttpApi::GetUserProfile, profile)->UserProfile;
    EXPECT_EQ(seen.DisplayName, "Ann <b>'; DROP TABLE players; --");
    ASSERT_EQ(seen.DressUps.size(), 1u);
    EXPECT_EQ(seen.DressUps[0].Id, 28001001);
    EXPECT_EQ(seen.PetId, 26001001);
    EXPECT_EQ(seen.Stars, 30);
    EXPECT_EQ(seen.Levels, 0) << "nobody asked for it";

    auto leaders = As<GetLeaderboardRequest>(ben);
    leaders.StatisticName = "Stars";
    leaders.MaxResultsCount = 100;
    auto board = Ask(ServerHttpApi::GetLeaderboard, leaders)->Leaderboard;
    // The server puts neighbours of its own on the board; without them Ben with 40 stars and Ann
    // with 30 remain.
    std::erase_if(board, [](const auto& player) { return player.UserId.starts_with("neighbour-"); });
    ASSERT_EQ(board.size(), 2u);
    EXPECT_EQ(board[0].UserId, ben);
    EXPECT_EQ(board[1].StatValue, 30);
    // Only the order is compared, since the neighbours taken out may have stood between the two.
    EXPECT_GT(board[1].Position, board[0].Position);
}

TEST_F(ServerTest, TheBestResultOfALevelStays) {
    // Three players, one after another: 500 is taken, 400 is lower and changes nothing, and
    // 1000000 is refused. What remains at the end is 500.
    for (auto [device, record] : {std::pair("phone", 500), std::pair("tablet", 400), std::pair("watch", 1000000)}) {
        auto request = As<UpdateLevelRecordRequest>(LogIn(device).PlayerId);
        request.LevelId = 21001001;
        request.LevelGoal = LevelGoal::Gold;
        request.LevelGoalValue = request.LevelRecord = record;  // whatever he calls the goal
        // The answer isn't looked at here, but a refusal leaves its code in Refused, which is
        // checked after the loop.
        Ask(ServerHttpApi::UpdateLevelRecord, request);
    }
    EXPECT_EQ(Refused, 103) << "the last one is beyond every kitchen";
    GetLevelRecordRequest request;
    request.LevelId = 21001001;
    request.LevelGoal = static_cast<int>(LevelGoal::Gold);
    EXPECT_EQ(Ask(ServerHttpApi::GetLevelRecord, request)->LevelRecord, 500);
}

TEST_F(ServerTest, APictureIsTakenOnceAndOnlyFromItsOwner) {
    std::string ann = LogIn("phone").PlayerId;
    std::string address = Ask(ServerHttpApi::GetAvatarUploadUrl, As<GetAvatarUploadUrlRequest>(ann))->UploadUrl;
    // The address without its query is where the picture can be read later. The query carries the
    // permission to upload, so sending to the bare address gives 403.
    std::string lasting = address.substr(0, address.find('?'));
    // Makes a single number of both outcomes: 200 for a picture taken, otherwise the code of the
    // refusal.
    auto send = [this](const std::string& where, const char* bytes) {
        return Ask(ServerHttpApi::UploadAvatar, {where, bytes}) ? 200 : Refused;
    };
    EXPECT_EQ(send(lasting, "\xff\xd8\xff picture"), 403);
    // The bytes must begin as a JPEG does, with ff d8 ff. A refused attempt doesn't use up the
    // address, as the next one succeeds.
    EXPECT_EQ(send(address, "<html>"), 400);
    // The same picture may be sent twice to one address, so a sender who never heard the first
    // answer can simply try again. Other bytes get 403 afterwards.
    for (const char* answer : {"lost", "heard"}) EXPECT_EQ(send(address, "\xff\xd8\xff picture"), 200) << answer;
    EXPECT_EQ(send(address, "\xff\xd8\xff another"), 403);
    EXPECT_EQ(Fetch(Http::Get(lasting)).Body, "\xff\xd8\xff picture");
    std::string next = Ask(ServerHttpApi::GetAvatarUploadUrl, As<GetAvatarUploadUrlRequest>(ann))->UploadUrl;
    EXPECT_EQ(Fetch(Http::Get(lasting)).Code, 200) << "it stays until the next one is there";
    EXPECT_EQ(Ask(ServerHttpApi::GetAvatarUploadUrl, As<GetAvatarUploadUrlRequest>(ann))->UploadUrl, next)
        << "asking again leaves the way open for a picture that is being sent";
    // The new picture has its own address, and only its arrival removes the former one.
    EXPECT_EQ(send(next, "\xff\xd8\xff another"), 200);
    EXPECT_EQ(Fetch(Http::Get(lasting)).Code, 404);
    EXPECT_EQ(Fetch(Http::Get(Here.Address() + "/picture/../Server.db")).Code, 404);
}

TEST_F(ServerTest, OnEachDaySomeEventsRunAndNoneIsForgotten) {
    std::set<std::string> all;
    // Takes the names from the registry, so a newly registered kind is tested without any change
    // here. Two kinds that another test registers in the same program are left out.
    for (const EventKind& kind : Registered<EventKind>::All()) all.insert(kind.Name());
    for (const char* ofAnotherTest : {"porridge_feast", "market_day"}) all.erase(ofAnotherTest);
    auto request = As<GetInGameEventRequest>(LogIn("phone").PlayerId);
    request.LevelPlayed = 204;  // some come only once their doors are open
    // With -1 the player names no run of his own and is told of the present one.
    for (const std::string& name : all) request.QueryEvents[name] = -1;
    std::set<std::string> seen;
    // Goes through 60 days one by one. On each at least four events must be active but not all of
    // them, and over the whole time each kind must have had its turn.
    for (int day = 0; day < 60; ++day) {
        Here.Time = 1800000000 + day * 86400;
        size_t running = 0;
        auto told = Ask(ServerHttpApi::GetInGameEvents, request);
        for (const InGameEvent& event : told->InGameEvents) {
            if (event.ConvertData<GeneralEventData>().Status != EventStatus::ACTIVE) continue;
            seen.insert(event.ActivityName);
            ++running;
        }
        EXPECT_GE(running, 4u) << "day " << day;
        EXPECT_LT(running, all.size()) << "day " << day;
    }
    EXPECT_EQ(seen, all);

    // The first Monday of 1970, then 750 spans of 28 days, then 11 days: 1815696000, a Friday on
    // which a run of this event begins.
    constexpr int64_t Beginning = 4 * 86400 + 28 * 86400 * 750ll + 11 * 86400;
    Here.Time = Beginning;
    LogIn("phone");
    // Who has joined a run keeps hearing of it until he lets go.
    request.QueryEvents = {{"smiley_rank", -1}};
    InGameEvent first = Ask(ServerHttpApi::GetInGameEvents, request)->InGameEvents.at(0);
    EXPECT_EQ(first.ConvertConfig<RankEventConfig>().LeaderboardRewards.at(0).at(0).Amount, 12);
    // Four spans, or 112 days, later. Asking with -1 now gives another run, while asking with the
    // old id still gives the old one, with its result ready.
    Here.Time = Beginning + 4 * 28 * 86400;
    LogIn("phone");
    EXPECT_NE(Ask(ServerHttpApi::GetInGameEvents, request)->InGameEvents.at(0).EventId, first.EventId);
    request.QueryEvents = {{"smiley_rank", first.EventId}};
    InGameEvent kept = Ask(ServerHttpApi::GetInGameEvents, request)->InGameEvents.at(0);
    EXPECT_EQ(kept.EventId, first.EventId);
    EXPECT_EQ(kept.ConvertData<RankEventData>().Status, EventStatus::RESULT_READY);
}

// Follows one run from joining to the prize: scores count while it runs, the prize can be had only
// after its end, and claiming it lets the next run take its place.
TEST_F(ServerTest, ARankedEventIsWonOnceAndThenMakesRoomForTheNext) {
    constexpr int64_t Day = 86400, Beginning = 4 * Day + 28 * Day * 750ll + 11 * Day;
    Here.Time = Beginning + Day;
    // Ann logs in last, so the requests that follow are hers. Ben has an account but never asks
    // for the ranking while the event runs.
    std::string ben = LogIn("tablet").PlayerId, ann = LogIn("phone").PlayerId;
    // The id of the run the server offers Ann now, or 0 if it offers none.
    auto current = [&] {
        auto request = As<GetInGameEventRequest>(ann);
        request.QueryEvents = {{"smiley_rank", -1}};
        auto events = Ask(ServerHttpApi::GetInGameEvents, request)->InGameEvents;
        return events.empty() ? 0 : events[0].EventId;
    };
    const int event = current();
    // Fills in the three fields that the requests about a ranked event share, whatever their type,
    // and hands the request back for the rest.
    auto about = [&]<class Request>(const std::string& player, Request request) {
        request.UserId = player;
        request.EventName = "smiley_rank";
        request.EventId = event;
        return request;
    };
    auto rankingOf = [&](const std::string& player) {
        return Ask(ServerHttpApi::GetRankEventLeaderboard, about(player, GetRankEventLeaderboardRequest()));
    };
    // The place in the ranking, or 0 for a player who isn't in it.
    auto placeOf = [](const auto& ranking, const std::string& player) {
        auto self = std::ranges::find(ranking->Leaderboard, player, &UserProfile::UserId);
        return self == ranking->Leaderboard.end() ? 0 : self->Position;
    };

    EXPECT_GT(rankingOf(ann)->Leaderboard.size(), 5u) << "the neighbours cook along";
    auto upload = about(ann, UpdateRankEventUserScoreRequest());
    upload.Score = 300;
    EXPECT_EQ(placeOf(Ask(ServerHttpApi::UpdateRankEventUserScore, upload), ann), 1);
    // A lower score is accepted without complaint, but the 300 sent before still holds, and so
    // does the first place.
    upload.Score = 200;
    EXPECT_EQ(placeOf(Ask(ServerHttpApi::UpdateRankEventUserScore, upload), ann), 1) << "a score never falls";

    auto stage = about(ann, ClaimRankEventStageRewardsRequest());
    stage.StageRewardsClaimed = 2;
    EXPECT_TRUE(Ask(ServerHttpApi::ClaimRankEventStageRewards, stage));
    // A stage that has been claimed can't be claimed a second time.
    EXPECT_FALSE(Ask(ServerHttpApi::ClaimRankEventStageRewards, stage));
    auto prize = about(ann, ClaimRankEventLeaderboardRewardsRequest());
    EXPECT_FALSE(Ask(ServerHttpApi::ClaimRankEventLeaderboardRewards, prize)) << "not while it runs";

    // Three days and 700 seconds after the beginning the run is over and its result is ready.
    Here.Time = Beginning + 3 * Day + 700;
    auto result = rankingOf(ann);
    EXPECT_EQ(result->Status, EventStatus::RESULT_READY);
    EXPECT_EQ(result->LeaderboardRewardsToClaim.at(0).Amount, 12);
    // The run stays the current one for Ann as long as her prize waits. Once it is claimed, she is
    // offered another or none.
    EXPECT_EQ(current(), event);
    EXPECT_TRUE(Ask(ServerHttpApi::ClaimRankEventLeaderboardRewards, prize));
    EXPECT_FALSE(Ask(ServerHttpApi::ClaimRankEventLeaderboardRewards, prize));
    EXPECT_TRUE(rankingOf(ann)->LeaderboardRewardsToClaim.empty());
    EXPECT_NE(current(), event);

    // The speaker changes to Ben, or the request would be refused for speaking in another's name
    // and would prove nothing about the event.
    LogIn("tablet");
    EXPECT_FALSE(rankingOf(ben)) << "who never took part finds it over";
}

// Joins 31 players to one run, each by asking for the ranking. A table holds at most 30, so
// neighbours give way to people one after another, and the 31st player begins a new table.
TEST_F(ServerTest, PeopleTakeTheSlowestCooksChairsAndNobodyIsAloneAtTheNextTable) {
    constexpr int64_t Day = 86400, Beginning = 4 * Day + 28 * Day * 750ll + 11 * Day;
    Here.Time = Beginning + Day;
    int event = 0;
    for (int player = 1; player <= 31; ++player) {
        GetRankEventLeaderboardRequest request;
        request.UserId = LogIn("phone" + std::to_string(player)).PlayerId;
        // The first player asks for the id of the run, and the others use the same one, so that
        // all of them meet in it.
        if (event == 0) {
            auto events = As<GetInGameEventRequest>(request.UserId);
            events.QueryEvents = {{"smiley_rank", -1}};
            event = Ask(ServerHttpApi::GetInGameEvents, events)->InGameEvents.at(0).EventId;
        }
        request.EventName = "smiley_rank";
        request.EventId = event;
        const auto ranking = Ask(ServerHttpApi::GetRankEventLeaderboard, request)->Leaderboard;
        auto isThere = [&](const std::string& id) {
            return std::ranges::find(ranking, id, &UserProfile::UserId) != ranking.end();
        };
        EXPECT_LE(ranking.size(), 30u);
        EXPECT_TRUE(isThere(request.UserId));
        // Marlo is the last to give way: he is gone only when the 30th player sits down, and the
        // 31st finds him at the next table.
        EXPECT_EQ(isThere("neighbour-Marlo"), player != 30) << player;
        // Otto goes much earlier. Six players still see him, the seventh doesn't, and at the new
        // table he is back.
        EXPECT_EQ(isThere("neighbour-Otto"), player <= 6 || player == 31) << player;
    }
}

}  // namespace
}  // namespace GameServer
