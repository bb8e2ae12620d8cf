// The player's letters, with the server that keeps them.
#include <set>

#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/SceneManagement/SceneJumpMessages.h"
#include "Game/MailBox/MailManager.h"
#include "Game/MailBox/MailWindow.h"
#include "Game/Server/DataModels/Announcement.h"
#include "Tests/GameServer/RestartedGames.h"

namespace GameServer {
namespace {

class Post : public RestartedGames {
protected:
    void Start() {
        RestartedGames::Start("Ann");
        MailManager::Instance().Init();
    }
    void Write(const std::string& subject, int gems = 0, bool isRead = false) {
        const std::string presents = gems > 0 ? R"([{"Id":1100100,"Amount":)" + std::to_string(gems) + "}]" : "[]";
        Data().Run("INSERT INTO mails (PlayerId, Subject, Body, SendTime, ExpireTime, Rewards, IsRead) "
                   "VALUES (?, ?, 'Hello', ?, '2999-01-01T00:00:00', ?, ?)",
                   UserLogin::Instance()->BackendId(), subject, DateTime::UtcNow().ToIso(), presents, isRead);
    }
    void Cook(int levels) {
        Data().Run("INSERT OR REPLACE INTO statistics VALUES (?, 'Levels', ?)", UserLogin::Instance()->BackendId(),
                   levels);
    }
    static std::shared_ptr<Letter> Find(const std::string& subject) {
        for (const auto& letter : MailManager::Instance().Mails())
            if (letter->Subject == subject) return letter;
        throw std::runtime_error("there is no letter about " + subject);
    }
};

TEST_F(Post, IsReadTakenAndTidiedAwayByTouch) {
    Start();
    MailManager& post = MailManager::Instance();
    EXPECT_FALSE(post.GetRedPointStatus());
    Messages().DispatchMessage(MessageKey::SceneController_JumpScene, "MainTown");
    Live([&] { return post.GetRedPointStatus(); });
    Write("Soup", 5);
    Write("Bread", 7);
    Write("News");
    Phone->Open<MailWindow>();
    Live([&] { return post.Mails().size() == 4 && post.Mails()[0]->IsRead; });  // with the one that welcomes her
    EXPECT_EQ(post.Mails()[0]->Subject, "News") << "lies open";

    const int64_t gems = Gems();
    Phone->Tap(Phone->Find("MailWindow", "root_node/list_mails").As<UIList>()->ItemAt(1));
    Phone->TouchIn("MailWindow", "root_node/mail_content/button_claim");
    Live([&] { return Gems() == gems + 7; });
    Phone->TouchIn("MailWindow", "root_node/button_claim_all");
    Live([&] { return !post.GetRedPointStatus(); });
    EXPECT_EQ(Gems(), gems + 7 + 5 + 10);
    Phone->TouchIn("MailWindow", "root_node/button_delete_all_read");
    Live([&] { return post.Mails().empty(); });
    EXPECT_EQ(Phone->Find("MailWindow", "root_node/mail_content").As<UIComponent>()->Page("content_status"), "empty");
    EXPECT_TRUE(Wait(post.GetMails()));
    EXPECT_TRUE(post.Mails().empty());
}

TEST_F(Post, PaysOnceWhateverHappensOnTheWay) {
    Start();
    Write("Soup", 5);
    auto claim = [] { return MailManager::Instance().ClaimMail({Find("Soup")->MailId}); };
    // Two that ask at the same time get the same letters.
    Task<bool> forTheBadge = MailManager::Instance().GetMails(), forTheWindow = MailManager::Instance().GetMails();
    EXPECT_TRUE(Wait(forTheBadge) && Wait(forTheWindow));
    ASSERT_EQ(MailManager::Instance().Mails().size(), 2u);

    // The game ends after the server has heard of it and before it answers.
    const int64_t gems = Gems();
    claim().Detach();
    for (int i = 0; i < 2000 && Data().First<int>("SELECT sum(IsClaimed) FROM mails") != 1; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    Start();
    EXPECT_EQ(Gems(), gems);
    EXPECT_TRUE(Wait(MailManager::Instance().GetMails()));
    EXPECT_TRUE(Find("Soup")->HoldsPresents()) << "she hasn't got them";
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(Wait(claim()));
        EXPECT_EQ(Gems(), gems + 5);
    }
    Frame::Step(0);
    Start();
    EXPECT_TRUE(Wait(MailManager::Instance().GetMails()));
    EXPECT_EQ(Gems(), gems + 5);
    EXPECT_FALSE(Find("Soup")->HoldsPresents());
}

TEST_F(Post, TakesWhatIsLeftWhenAnotherDeviceWasFaster) {
    Start();
    Write("Soup", 5);
    Write("Bread", 7);
    EXPECT_TRUE(Wait(MailManager::Instance().GetMails()));
    const std::vector<int> ids{Find("Soup")->MailId, Find("Bread")->MailId};
    Data().Run("UPDATE mails SET IsClaimed = 1 WHERE Subject = 'Soup'");
    const int64_t gems = Gems();
    EXPECT_TRUE(Wait(MailManager::Instance().ClaimMail(ids)));
    EXPECT_EQ(Gems(), gems + 7);

    Online.reset();
    EXPECT_FALSE(Wait(MailManager::Instance().ReadMail(ids)));
    EXPECT_EQ(MailManager::Instance().Mails().size(), 3u) << "what is known stays";
}

TEST_F(Post, KeepsPresentsThatANewerGameWillKnow) {
    Start();
    Write("Soup", 5);
    Data().Run(R"(UPDATE mails SET Rewards = '[{"Id":99,"Amount":1}]', IsRead = 1)");
    EXPECT_TRUE(Wait(MailManager::Instance().GetMails()));
    EXPECT_FALSE(Find("Soup")->NeedsAttention());
    EXPECT_FALSE(Find("Soup")->IsFinished());
}

TEST_F(Post, ComesAgainEveryFewDays) {
    Start();
    std::set<std::string> senders;
    for (int day = 0; day < 120; ++day) {
        if (day == 60) {
            EXPECT_FALSE(senders.contains("Ann")) << "a beginner doesn't know her shop";
            Cook(20);
        }
        Online->Time = DateTime::UtcNow().UnixSeconds() + day * 86400;
        EXPECT_TRUE(Wait(MailManager::Instance().GetMails()));
        EXPECT_LE(MailManager::Instance().Mails().size(), 5u);
        EXPECT_GE(MailManager::Instance().Mails().size(), 1u);
        for (const auto& letter : MailManager::Instance().Mails()) {
            senders.insert(letter->Sender);
            EXPECT_FALSE(letter->HasUnknownPresents) << letter->Sender;
        }
    }
    EXPECT_GE(senders.size(), 11u);
}

TEST_F(Post, HangsOutWhatHasJustBegunOnceForEachPlayer) {
    Start();
    Cook(40);
    GetAnnouncementRequest question;
    question.Lang = "DE";
    int notices = 0;
    for (int day = 0; day < 56; ++day) {
        Online->Time = DateTime::UtcNow().UnixSeconds() + day * 86400;
        for (int start = 0; start < 3; ++start) {
            auto answer = Wait(ServerHttpApi::GetAnnouncements(question));
            ASSERT_TRUE(answer);
            if (start > 0 || day < 2) EXPECT_TRUE(answer->Announcements.empty()) << day;
            for (const Announcement& notice : answer->Announcements) EXPECT_NE(notice.Body, "");
            notices += static_cast<int>(answer->Announcements.size());
        }
    }
    EXPECT_GE(notices, 5);
    EXPECT_LE(notices, 8);
}

}  // namespace
}  // namespace GameServer
