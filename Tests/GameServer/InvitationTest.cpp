// One player invites another, and both are paid once.
#include "Engine/Toolkit/UIList.h"
#include "Game/Analytics/AnalyticsServices.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/InviteFriend/InviteFriendProfile.h"
#include "Game/InviteFriend/InviteFriendWindow.h"
#include "Game/MailBox/MailManager.h"
#include "Tests/GameServer/RestartedGames.h"

namespace GameServer {
namespace {

class Invitation : public RestartedGames {
protected:
    ~Invitation() override { Settings::Set("InstallReferrer", ""); }
    // By the link that she shares.
    void ComesThrough(const std::string& link, const std::string& friendsPhone) {
        const std::string label = "label=";
        Start(friendsPhone);
        Settings::Set("InstallReferrer", link.substr(link.find(label) + label.size()));
        { AnalyticsServiceAdjust start; }
        Live([&] {
            return Data().First<int>("SELECT count(*) FROM referrals WHERE ReferralId = ?",
                                     UserLogin::Instance()->BackendId()) == 1;
        });
        Settings::Set("InstallReferrer", "");
    }
};

TEST_F(Invitation, PaysBothSidesOnce) {
    Start("Ann");
    Phone->Open<InviteFriendWindow>();
    Phone->TouchIn("InviteFriendWindow", "RootNode/InvitePanel/BtnInvite");
    ASSERT_EQ(Phone->Phone.Shared.size(), 1u);
    const std::string link = Phone->Phone.Shared[0];

    ComesThrough(link, "Ben");
    EXPECT_TRUE(Wait(MailManager::Instance().GetMails()));
    const auto& letters = MailManager::Instance().Mails();
    auto thanks = std::ranges::find(letters, "Invited", [](const auto& letter) { return letter->Sender; });
    ASSERT_NE(thanks, letters.end());
    EXPECT_EQ((*thanks)->Rewards.at(0).Amount, 25);

    Start("Ann");
    auto table = Profile<InviteFriendProfile>();
    EXPECT_FALSE(table->CanShowRedPoint());
    Phone->Open<InviteFriendWindow>();
    Live([&] { return table->CanShowRedPoint(); });
    const int64_t gems = Gems();
    auto seats = Phone->Find("InviteFriendWindow", "RootNode/InvitePanel/InstallItemList").As<UIList>();
    Phone->Pass(0.5);
    Phone->Tap(seats->ChildAt(0).As<UIComponent>()->Need("BtnClaim"));
    Live([&] { return Gems() == gems + 25; });
    Live([] { return UITouchController::IsEnabled(); });
    EXPECT_EQ(seats->ChildAt(0).As<UIComponent>()->Page("InviteState"), "Claimed");
    EXPECT_FALSE(table->CanShowRedPoint());
    EXPECT_FALSE(Wait(table->Claim(table->InstallPlayerData[0].UserId)));
    EXPECT_EQ(Gems(), gems + 25);
}

TEST_F(Invitation, StillPaysWhenTheGameEndsBeforeTheAnswer) {
    Start("Ann");
    ComesThrough(Profile<InviteFriendProfile>()->InstallLink(), "Ben");
    Start("Ann");
    auto table = Profile<InviteFriendProfile>();
    EXPECT_TRUE(Wait(table->UpdateInstallFriendInfo()));
    const std::string ben = table->InstallPlayerData.at(0).UserId;
    const int64_t gems = Gems();
    table->Claim(ben).Detach();
    for (int i = 0; i < 2000 && Data().First<int>("SELECT RewardsClaimed FROM referrals") != 1; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));

    Start("Ann");
    table = Profile<InviteFriendProfile>();
    EXPECT_EQ(Gems(), gems);
    EXPECT_TRUE(Wait(table->UpdateInstallFriendInfo()));
    EXPECT_TRUE(table->CanShowRedPoint());
    EXPECT_TRUE(Wait(table->Claim(ben)));
    EXPECT_EQ(Gems(), gems + 25);
    Frame::Step(0);

    Start("Ann");
    EXPECT_TRUE(Wait(Profile<InviteFriendProfile>()->UpdateInstallFriendInfo()));
    EXPECT_FALSE(Profile<InviteFriendProfile>()->CanShowRedPoint());
    EXPECT_EQ(Gems(), gems + 25);
}

TEST_F(Invitation, HasFiveSeatsInTheOrderInWhichFriendsCame) {
    const std::string ann = Start("Ann");
    auto comes = [&](const std::string& id, int day) {
        Data().Run("INSERT INTO players (Id, DisplayName) VALUES (?, ?)", id, id);
        Data().Run("INSERT INTO referrals (ReferralId, ReferrerId, InstallTime) VALUES (?, ?, ?)", id, ann,
                   DateTime(2026, 1, day).ToIso());
    };
    comes("Ben", 2);
    comes("Ida", 3);
    auto table = Profile<InviteFriendProfile>();
    EXPECT_TRUE(Wait(table->UpdateInstallFriendInfo()));
    comes("Otto", 1);  // he is only heard of now
    for (int i = 4; i < 8; ++i) comes("Friend " + std::to_string(i), i);
    EXPECT_TRUE(Wait(table->UpdateInstallFriendInfo())) << "without asking: the last look is fresh";
    EXPECT_EQ(table->InstallPlayerData[2].UserId, "");
    table->InviteFriend();
    Frame::Step(5.5 * 60 * 60);
    EXPECT_TRUE(Wait(table->UpdateInstallFriendInfo()));
    std::string seated;
    for (const InvitedFriendData& invited : table->InstallPlayerData) seated += invited.UserId + ",";
    EXPECT_EQ(seated, "Ben,Ida,Otto,Friend 4,Friend 5,");
}

}  // namespace
}  // namespace GameServer
