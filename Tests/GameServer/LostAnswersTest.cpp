// Two players, one of them on a bad line: whatever he changes, the first answer gets lost, and he sends it again.
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "Game/Common/Login/UserLogin.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/Mail.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/Server/DataModels/Subscription.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Game/Store/TestPurchase.h"
#include "GameServer/Database.h"
#include "Tests/Game/RunningGame.h"
#include "Tests/GameServer/BadLine.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

class LostAnswers : public OnlineTest {
protected:
    LostAnswers() { Restart(); }
    ~LostAnswers() override {
        Online.reset();
        std::filesystem::remove_all(Folder);
    }
    void Restart() {
        Online.reset();
        Online = std::make_unique<Server>(Folder);
        Online->Time = Now;
        Line.LeadTo(Online->Address());
    }
    // Who logs in is the one who asks from now on.
    std::string Ann() {
        Settings::Set("GameServer", Line.Address());
        return LogIn("Ann's phone").PlayerId;
    }
    std::string Ben() {
        Settings::Set("GameServer", Online->Address());
        return LogIn("Ben's phone").PlayerId;
    }

    const std::string Folder = std::filesystem::temp_directory_path() / ("lost-answers-" + std::to_string(getpid()));
    std::unique_ptr<Server> Online;
    int64_t Now = 4 * 86400 + 86400 * 7 * 3000ll + 11 * 86400 + 100000;  // while smiles are collected
    BadLine Line;
};

TEST_F(LostAnswers, EachRequestCountsOnce) {
    std::string ann = Ann();
    Database(Folder + "/Server.db")
        .Run("INSERT INTO mails (PlayerId, ExpireTime, Rewards) VALUES (?, '2999-01-01T00:00:00', '[]')", ann);

    for (bool restarts : {false, true}) {
        if (restarts) Line.Losing = [this] { Restart(); };
        const std::string type = restarts ? "MONTHLY" : "WEEKLY";
        auto purchase = As<TestPurchaseRequest>(ann);
        purchase.ProductId = restarts ? "membership_monthly" : "membership_weekly";
        purchase.TransactionId = type;
        EXPECT_TRUE(Ask(ServerHttpApi::TellTestPurchase, purchase));
        auto present = As<ClaimSubscriptionRewardsRequest>(ann);
        present.Type = type;
        EXPECT_TRUE(Ask(ServerHttpApi::ClaimSubscriptionRewards, present)) << "the second time it is no refusal";
        EXPECT_FALSE(Ask(ServerHttpApi::ClaimSubscriptionRewards, present)) << "another request is another claim";
    }
    Line.Losing = {};
    auto cards = Ask(ServerHttpApi::GetUserSubscriptions, As<GetUserSubscriptionsRequest>(ann))->Subscriptions;
    ASSERT_EQ(cards.size(), 2u);
    EXPECT_EQ(cards[0].DaysRemaining + cards[1].DaysRemaining, 6 + 29);

    auto claim = As<ClaimMailsRewardsRequest>(ann);
    claim.MailIds = {Ask(ServerHttpApi::GetMails, As<GetMailsRequest>(ann))->Mails.at(0).MailId};
    EXPECT_TRUE(Ask(ServerHttpApi::ClaimMailsRewards, claim));
    FileUploadRequest save{{ann, ""}, {"Save"}};
    auto upload = Ask(AccountApi::InitiateFileUploads, save);
    ASSERT_TRUE(upload);
    EXPECT_EQ(Fetch(Http::Put(upload->UploadDetails[0].UploadUrl, "progress")).Code, 200);
    EXPECT_TRUE(Ask(AccountApi::FinalizeFileUploads, save));
    EXPECT_GE(Line.Lost, 9);
}

TEST_F(LostAnswers, TwoPlayersPlayAndSeeEachOthersScoreOnce) {
    const std::string ben = Ben(), ann = Ann();
    RunningGame game;
    game.Phone.NetworkNow = NetworkKind::Local;
    game.Phone.UniqueId = "Ann's phone";
    Ann();  // the game has read its own settings
    TimeKit::SetServerTimeUtc(DateTime::FromUnix(Now));
    Task<> login = UserLogin::Instance()->Login();
    WaitUntil([&] { return login.IsDone(); });
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21002010);
    auto contest = Profile<SmileyRankProfile>();
    auto play = [&](int score) {
        contest->Score += score;
        Task<bool> sent = contest->UploadScore();
        WaitUntil([&] { return sent.IsDone(); });
        EXPECT_TRUE(sent.await_resume());
    };
    Task<> event = contest->GetNewEvent();
    WaitUntil([&] { return event.IsDone(); });
    play(30);
    play(12);
    EXPECT_GE(Line.Lost, 2);

    Ben();
    auto ranking = As<GetRankEventLeaderboardRequest>(ben);
    ranking.EventName = contest->GetActivityName();
    ranking.EventId = contest->EventId;
    auto seen = Ask(ServerHttpApi::GetRankEventLeaderboard, ranking);
    ASSERT_TRUE(seen);
    EXPECT_EQ(std::ranges::count(seen->Leaderboard, 42, &LeaderboardUserProfile::Score), 1);
    TimeKit::SetServerTimeUtc(DateTime::UtcNow());
}

}  // namespace
}  // namespace GameServer
