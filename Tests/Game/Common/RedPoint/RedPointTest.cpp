/*
 * Checks the red points on buttons: small nodes that light up when the rule behind their type says
 * there is news. Some tests place a real node on a button and watch its point; the others ask the
 * rule directly, with profiles filled in by hand. A node does not watch the data itself. After a
 * change, its subject has to be notified or the node told to look again, and a parent node takes
 * its light from its children.
 */
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {
namespace {

// Stands in for real game state, so the tests can switch the registered badge on and off. It
// outlives each test, and the fixture has to reset it.
bool g_hasPost = false;
constexpr auto PostBadge = BadgeNamed("TestPost");
constexpr auto PostChanged = SubjectNamed("TestPost");
REGISTER(Badge{PostBadge, {PostChanged}, [] { return g_hasPost; }});

class RedPoints : public WindowWorld {
protected:
    RedPoints() {
        TimeKit::SetServerTimeUtc(DateTime(2024, 5, 1));
        AddContent("CommonRedPointPackage");
        Button = new UIComponent;
        Button->SetSize({300, 120});
        Root.Add(Button);
    }
    // The event system is a singleton, and without the release its nodes and subscriptions would
    // reach into the next test.
    ~RedPoints() override {
        g_hasPost = false;
        RedPointEventSystem::Instance().Release();
    }
    Handle<RedPointNodeBase> Badge(RedPointEventType type, RedPointType look = RedPointType::Normal,
                                   Value parameter = {}) {
        return RedPointEventSystem::Instance().Init(type, Button, look, -110, -40, std::move(parameter));
    }
    // Looks at the point that the player sees, whereas IsLit below asks the rule without any node.
    static bool IsSeen(const Handle<RedPointNodeBase>& badge) { return badge->Find("Point")->IsVisible(); }
    // The flag is set before the notification because the rule reads it while the subject is being
    // notified.
    static void PostComes(bool comes = true) {
        g_hasPost = comes;
        RedPointEventSystem::Instance().NotifySubject(PostChanged);
    }
    static bool IsLit(RedPointEventType type, const Value& parameter = {}) {
        return RedPointEventUtil::CheckNoticState(type, parameter);
    }

    Handle<UIComponent> Button;
};

TEST_F(RedPoints, ABadgeFollowsTheNewsOfItsSubject) {
    auto badge = Badge(PostBadge);
    // The offset counts from the right edge of the button: 300 - 110 is 190. The vertical offset
    // is taken as it is.
    EXPECT_EQ(badge->Position(), Vec2(190, -40));
    EXPECT_FALSE(IsSeen(badge));
    PostComes();
    EXPECT_TRUE(IsSeen(badge));
    PostComes(false);
    EXPECT_FALSE(IsSeen(badge));
}

TEST_F(RedPoints, ADisposedBadgeHearsNothingAndADisposedButtonGetsNone) {
    auto badge = Badge(PostBadge);
    badge->Dispose();
    // The disposed node must have left its subject, or this notification would reach it.
    PostComes();
    Button->Dispose();
    // With the button gone there is nothing to attach to, so the result is an empty handle.
    EXPECT_FALSE(Badge(PostBadge));
}

TEST_F(RedPoints, ABadgeThatStandsForSomethingElseLeavesItsOldSubjects) {
    auto badge = Badge(PostBadge);
    badge->SetEventType(RedPointEventType::Main_HeadIcon);
    // The clothes are set before the post is announced. If the badge still listened to its old
    // subject, it would look again now, find the clothes and light up too early.
    Profile<ClosetProfile>()->NewClothes = {13040101};
    PostComes();
    EXPECT_FALSE(badge->IsNotice());
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_DressUp_NewSkin);
    EXPECT_TRUE(badge->IsNotice());
}

TEST_F(RedPoints, AParentIsLitWhileAnyChildIs) {
    auto parent = Badge(RedPointEventType::None);
    auto mail = Badge(PostBadge), clothes = Badge(RedPointEventType::Main_HeadIcon);
    // The link has to be made on both sides: the parent gets its list, and each child learns its
    // parent so that it can pass changes up.
    parent->AddChildList({mail, clothes});
    for (const auto& child : {mail, clothes}) child->SetParent(parent);
    Profile<ClosetProfile>()->NewClothes = {13040101};
    clothes->Notify();
    PostComes();
    EXPECT_TRUE(IsSeen(parent));
    // The post is gone but the clothes are still new, so one lit child is enough to keep the
    // parent lit.
    PostComes(false);
    EXPECT_TRUE(IsSeen(parent));
    Profile<ClosetProfile>()->NewClothes.clear();
    clothes->Notify();
    EXPECT_FALSE(IsSeen(parent));
}

TEST_F(RedPoints, ACountdownHidesItsPointWhenTheTimeIsUp) {
    Localization::LoadTexts("English", "TIME_TIPS_M {0}m\nTIME_TIPS_S {0}s");
    g_hasPost = true;
    // A countdown takes its end time as the parameter, here 90 seconds from now.
    auto badge =
        Badge(PostBadge, RedPointType::Countdown, TimeKit::GetServerTimeUtc().AddSeconds(90));
    auto text = badge->Find<UIText>("TimerText");
    EXPECT_EQ(text->Text(), "1m 30s");
    Pass(59.5);
    // After 59.5 seconds 30.5 are left, shown as 30.
    EXPECT_EQ(text->Text(), "0m 30s");
    EXPECT_TRUE(IsSeen(badge));
    // 90.5 seconds have gone by now. The post flag is still true, so it is the time alone that
    // hides the point.
    Pass(31);
    EXPECT_FALSE(IsSeen(badge));
    // A new end time lights the point again at once, without a notification.
    badge.As<RedPointNodeTimer>()->UpdateTime(TimeKit::GetServerTimeUtc().AddSeconds(90));
    EXPECT_TRUE(IsSeen(badge));
}

TEST_F(RedPoints, ALitCountdownWithoutAnEndIsAMistake) {
    g_hasPost = true;
    // The flag is set so that the badge is lit from the start and needs its end time right away.
    EXPECT_THROW(Badge(PostBadge, RedPointType::Countdown), std::invalid_argument);
}

TEST_F(RedPoints, ALongWordGetsAWideBubble) {
    auto page = [&](const std::string& word) {
        auto badge = Badge(RedPointEventType::None, RedPointType::BubbleTips, word);
        // The width is a page of the bubble's controller, chosen by the word passed as the
        // parameter.
        return badge->Find<UIComponent>("Bubble")->Page("BgCtr");
    };
    EXPECT_EQ(page("OK"), "short");
    EXPECT_EQ(page("A very long word in a bubble"), "long");
}

TEST_F(RedPoints, EachBadgeJoinsTheSubjectsOfAllItStandsFor) {
    using enum SubjectType;
    // The shop button gathers the subjects of its tabs, and the comparison also fixes their order.
    EXPECT_EQ(RedPointEventUtil::GetSubjectTypeList(RedPointEventType::MainShopBtn),
              (std::vector{ENET_Shop_PetTab, ENET_Shop_HotSaleTab, ENET_Shop_PropTab, ENET_Shop_MembershipCard}));
    EXPECT_EQ(RedPointEventUtil::GetSubjectTypeList(RedPointEventType::DressUpPetClothingGroup_1),
              std::vector{ENET_DressUp_NewSkin});
    EXPECT_TRUE(RedPointEventUtil::GetSubjectTypeList(RedPointEventType::None).empty());
    for (RedPointEventType type : EnumValues<RedPointEventType>()) IsLit(type);  // a new player's save answers them all
}

TEST_F(RedPoints, TheFreePetBiscuitComesBackAfterItsWait) {
    auto shop = Profile<ShopProfile>();
    // In a new save the biscuit is free, which lights the pet tab and through it the shop button.
    EXPECT_TRUE(IsLit(RedPointEventType::MainShopBtn));
    // An entry for item 3004008 that ends in 60 seconds means the biscuit was taken. Both badges
    // go dark together, so nothing else was lighting the shop button.
    shop->TimedItems.push_back(std::make_shared<PersistentStateEntity>(3004008, TimeKit::GetServerUnixTime() + 60));
    EXPECT_FALSE(IsLit(RedPointEventType::ShopPetTab));
    EXPECT_FALSE(IsLit(RedPointEventType::MainShopBtn));
    Pass(61);
    EXPECT_TRUE(IsLit(RedPointEventType::ShopPetTab));
}

TEST_F(RedPoints, AGuildBadgeNeedsAGuild) {
    auto guild = Profile<GuildInformationProfile>();
    guild->GuildSignCanClaim = true;
    // The claimable sign-in and the unlocked system are both in place, so the guild id set further
    // down is the one condition still open.
    Profile<SystemProfile>()->Unlock(401007);
    EXPECT_FALSE(IsLit(RedPointEventType::GuildEntrance));
    EXPECT_FALSE(IsLit(RedPointEventType::GuildCheckinReward));
    guild->CacheTeamId = 12;
    EXPECT_TRUE(IsLit(RedPointEventType::GuildEntrance));
    EXPECT_TRUE(IsLit(RedPointEventType::GuildCheckinReward));
    // Being in a guild lights only what has news: the sign-in says nothing about hearts.
    EXPECT_FALSE(IsLit(RedPointEventType::GuildHeartRequestOrGift));
}

TEST_F(RedPoints, AGuildEventIsLitFromItsStartToItsEnd) {
    Profile<GuildInformationProfile>()->CacheTeamId = 12;
    Profile<SystemProfile>()->Unlock(401007);
    auto event = Profile<GuildTournamentProfile>();
    DateTime now = TimeKit::GetServerTimeUtc();
    // The profile keeps its times as text, so they go through ToText and are parsed again by the
    // rule.
    event->StartTime = now.AddSeconds(60).ToText();
    event->EndTime = now.AddSeconds(120).ToText();
    // 90 seconds lie between the start at 60 and the end at 120, so only the event id is still
    // lacking.
    Pass(90);
    EXPECT_FALSE(IsLit(RedPointEventType::GuildEvent));  // there is no event
    event->EventId = 7;
    EXPECT_TRUE(IsLit(RedPointEventType::GuildEvent));
    // Now 150 seconds have passed, which is 30 beyond the end.
    Pass(60);
    EXPECT_FALSE(IsLit(RedPointEventType::GuildEvent));
}

TEST_F(RedPoints, ADayOfTheReturnEventIsLitByItsOwnTasks) {
    auto task = std::make_shared<DayTaskEntry>();
    task->Day = 2;
    task->State = TaskState::Receivable;
    Profile<ReturnTaskProfile>()->Tasks = {task};
    EXPECT_TRUE(IsLit(RedPointEventType::ReturnTaskEntry));
    // The parameter picks the day. The task belongs to day 2, so day 1 stays dark, and so does a
    // page asked without a day.
    EXPECT_TRUE(IsLit(RedPointEventType::ReturnTaskDayPage, 2));
    EXPECT_FALSE(IsLit(RedPointEventType::ReturnTaskDayPage, 1));
    EXPECT_FALSE(IsLit(RedPointEventType::ReturnTaskDayPage));
}

TEST_F(RedPoints, TheSmileyRankPaysForTheNextStageOnly) {
    auto rank = Profile<SmileyRankProfile>();
    // The stages are reached at 10 and 30 points.
    rank->StageRewards = {{1, 10, {}}, {2, 30, {}}};
    rank->Score = 10;
    EXPECT_TRUE(IsLit(RedPointEventType::SmileyRank));
    // With the first stage claimed the next one counts, and 10 points are short of its 30.
    rank->StageRewardsClaimed = 1;
    EXPECT_FALSE(IsLit(RedPointEventType::SmileyRank));
    rank->Score = 30;
    EXPECT_TRUE(IsLit(RedPointEventType::SmileyRank));
}

}  // namespace
}  // namespace Game
