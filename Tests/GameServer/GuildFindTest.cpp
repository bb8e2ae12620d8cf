// Into a guild and out of it again, in a whole game on the real server.
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Guild/Find/CompGuildItem.h"
#include "Game/Guild/Find/GuildApplyWindow.h"
#include "Game/Guild/Find/GuildInfoPanel.h"
#include "Game/Guild/Find/GuildInfoWindow.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/GameServer/BadLine.h"
#include "Tests/GameServer/GuildGame.h"

namespace GameServer {
namespace {

class GuildFind : public GuildGame {
protected:
    using Names = std::vector<std::string>;

    std::vector<Handle<CompGuildItem>> Rows() {
        Until([this] { return In("GuildSearchWindow")->Need<UIComponent>("BaseNode")->Page("State") != "Loading"; });
        return In("GuildSearchWindow")->Need<UIList>("BaseNode/RecGuildList/RecGuildList")->ChildrenOf<CompGuildItem>();
    }
    Names Search(const std::string& name) {
        In("GuildSearchWindow")->Need("BaseNode/GuildIdInput")->SetText(name);
        Touch("GuildSearchWindow", "BaseNode/SearchBtn");
        Names found;
        for (const auto& row : Rows()) found.push_back(row->Need("GuildNameText")->Text());
        return found;
    }
    Handle<CompGuildItem> RowOf(int team) {
        for (const auto& row : Rows())
            if (row->TeamId() == team) return row;
        return nullptr;
    }
    bool Becomes(const Handle<CompGuildItem>& row, PanelShowType type) {
        return Until([&] { return row && row->JoinType() == type && row->Need("JoinBtn")->IsEnabled(); });
    }
    void Join(const Handle<CompGuildItem>& row) {
        Play(0.2);
        Game.Tap(row->Need("JoinBtn"));
    }
    // Asks to be let in; gives the guild's row.
    Handle<CompGuildItem> KnockAt(int team) {
        EXPECT_TRUE(OpenGuild("GuildSearchWindow"));
        Search("soup");
        auto row = RowOf(team);
        EXPECT_TRUE(Becomes(row, PanelShowType::ApplyJoin));
        Join(row);
        EXPECT_TRUE(Becomes(row, PanelShowType::CancelApply));
        return row;
    }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    static void OwnGems(int64_t count) {
        Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::Gem, count - Gems());
    }
    void OpenEditor() {
        ASSERT_TRUE(OpenGuild("GuildSearchWindow"));
        Rows();
        Touch("GuildSearchWindow", "BaseNode/CreateBtn");
        ASSERT_TRUE(Sees("GuildEditWindow"));
    }
    void FoundMine(const std::string& name) {
        OwnGems(50);
        OpenEditor();
        In("GuildEditWindow")->Need("BaseNode/GuildNameInput")->SetText(name);
        Touch("GuildEditWindow", "BaseNode/ApplyLeftBtn");
        Touch("GuildEditWindow", "BaseNode/GuildCreateBtn");
        ASSERT_TRUE(Sees("GuildCenterWindow"));
    }
    int MyTeam() { return GuildManager::Instance().TeamId(); }
    void AskToJoin(const Person& person, int team) {
        EXPECT_EQ(Try(person, ServerHttpApi::RequestTeams, {.Teams = {team}}), 0);
    }
    Handle<CompInfoPanel> OpenInfo() {
        Play(0.1);
        Windows().Open<GuildInfoWindow>({.GuildId = MyTeam()}).Detach();
        EXPECT_TRUE(Until([this] {
            auto info = In("GuildInfoWindow");
            return info && info->Need("BaseNode")->IsVisible() && UITouchController::IsEnabled();
        }));
        return In("GuildInfoWindow")->Need<CompInfoPanel>("BaseNode/Content/TeamInfo");
    }
    static Handle<UIObject> MemberRow(const Handle<CompInfoPanel>& panel, const std::string& name) {
        for (const auto& row : panel->Need<UIList>("Members/GuildMemberList")->ChildrenOf<CompMemberItem>())
            if (row->Need("MemberName")->Text() == name) return row;
        return nullptr;
    }
};

TEST_F(GuildFind, TheTownsButtonLeadsToTheSearchAndBack) {
    Game.ComeToCalmTown();
    ASSERT_TRUE(Sees("MainMapWindow"));
    Touch("MainMapWindow", "CompLeft/LeftBottomListBtn/BtnGuild");
    ASSERT_TRUE(Sees("GuildSearchWindow")) << Windows().GetTopWindow()->ViewName();
    Rows();
    Touch("GuildSearchWindow", "BaseNode/CloseBtn");
    EXPECT_TRUE(Sees("MainMapWindow"));
    EXPECT_FALSE(GuildManager::Instance().GuildMainCache) << "the next time it asks anew";
}

TEST_F(GuildFind, TownGuildsAreFoundByTheirNamesAndTakeWhoeverHasComeFarEnough) {
    ASSERT_TRUE(OpenGuild("GuildSearchWindow"));
    EXPECT_EQ(Rows().size(), 6u);
    EXPECT_EQ(Search("[b]nobody[/b]"), Names());
    EXPECT_EQ(In("GuildSearchWindow")->Need<UIComponent>("BaseNode")->Page("State"), "Empty");
    EXPECT_EQ(Search("chair"), Names{"The First Chair"});
    Join(Rows()[0]);  // asks for fifteen levels
    Play(0.5);
    EXPECT_EQ(MyTeam(), -1);
    EXPECT_EQ(Search("open"), Names{"The Open Door"});
    Join(Rows()[0]);
    EXPECT_TRUE(Sees("GuildCenterWindow"));
    EXPECT_FALSE(Windows().IsShowingWindow("GuildSearchWindow"));
    EXPECT_EQ(GuildManager::Instance().GuildMainCache->MyTeamInfo->Name, "The Open Door");
}

TEST_F(GuildFind, WhoAsksMayTakeItBackAndSeesHisGuildWhenHeWasLetIn) {
    const Person ann = Come("Ann");
    const int team = Found(ann, "Close");
    auto row = KnockAt(team);
    Join(row);
    ASSERT_TRUE(Becomes(row, PanelShowType::ApplyJoin));
    Join(row);
    ASSERT_TRUE(Becomes(row, PanelShowType::CancelApply));

    auto welcome = Of<ApproveRequestRequest>(team);
    welcome.ApprovedUserId = Me.Id;
    ASSERT_EQ(Try(ann, ServerHttpApi::ApproveRequest, welcome), 0);
    Join(row);
    ASSERT_TRUE(Becomes(row, PanelShowType::ApplyJoin));
    Join(row);
    EXPECT_TRUE(Sees("GuildCenterWindow")) << "there is nothing to ask for any more";
    EXPECT_EQ(MyTeam(), team);
}

TEST_F(GuildFind, TownGuildsHaveTheirNamesInTheGamesLanguageNotTheDevices) {
    Profile<GameSettingProfile>()->Language = "German";
    ASSERT_TRUE(OpenGuild("GuildSearchWindow"));
    Names names;
    for (const auto& row : Rows()) names.push_back(row->Need("GuildNameText")->Text());
    EXPECT_TRUE(std::ranges::count(names, "Die offene Tür")) << testing::PrintToString(names);
}

TEST_F(GuildFind, WhoWaitsAtTheDoorComesInAsSoonAsItOpens) {
    const Person ann = Come("Ann");
    const int team = Found(ann, "Close");
    auto row = KnockAt(team);
    auto no = Of<RejectRequestRequest>(team);
    no.UserId = Me.Id;
    ASSERT_EQ(Try(ann, ServerHttpApi::RejectRequest, no), 0);
    Play(9);
    EXPECT_TRUE(Becomes(row, PanelShowType::ApplyJoin)) << "refused: he may ask again";
    Join(row);
    ASSERT_TRUE(Becomes(row, PanelShowType::CancelApply));
    auto welcome = Of<ApproveRequestRequest>(team);
    welcome.ApprovedUserId = Me.Id;
    ASSERT_EQ(Try(ann, ServerHttpApi::ApproveRequest, welcome), 0);
    EXPECT_TRUE(Sees("GuildCenterWindow"));
    EXPECT_EQ(MyTeam(), team);
}

TEST_F(GuildFind, TheLastChairMayGoToSomebodyElseWhileThePlayerLooks) {
    const Person ann = Come("Ann");
    const int team = Found(ann);
    const int free = 30 - Ask(ann, ServerHttpApi::GetTeamDetails, Of<GetTeamDetailsRequest>(team))->TeamProfile.Size;
    for (int i = 1; i < free; ++i) GuildTest::Join(Come("Guest " + std::to_string(i)), team);
    ASSERT_TRUE(OpenGuild("GuildSearchWindow"));
    Search("soup");
    auto row = RowOf(team);
    ASSERT_TRUE(row);
    EXPECT_EQ(row->Need("MemberText")->Text(), "29/30");
    GuildTest::Join(Come("Ben"), team);
    Join(row);
    Play(1);
    EXPECT_TRUE(Becomes(row, PanelShowType::Join));
    EXPECT_TRUE(Windows().IsShowingWindow("GuildSearchWindow"));
    Search("soup");
    row = RowOf(team);
    EXPECT_EQ(row->Need("MemberText")->Text(), "30/30");
    Join(row);
    Play(1);
    EXPECT_EQ(MyTeam(), -1);
}

TEST_F(GuildFind, ALostAnswerKeepsNobodyOut) {
    BadLine line;
    line.LeadTo(Here.Address());
    ASSERT_TRUE(OpenGuild("GuildSearchWindow"));
    auto row = Rows()[0];
    Settings::Set("GameServer", line.Address());
    Join(row);
    EXPECT_TRUE(Sees("GuildCenterWindow"));
    EXPECT_GT(line.Lost, 0);
    Settings::Set("GameServer", Here.Address());
}

TEST_F(GuildFind, AGuildCostsItsPriceOnceItIsFounded) {
    OwnGems(49);
    OpenEditor();
    auto name = In("GuildEditWindow")->Need<UIInput>("BaseNode/GuildNameInput");
    EXPECT_FALSE(In("GuildEditWindow")->Need("BaseNode/GuildCreateBtn")->IsEnabled()) << "without a name";
    name->SetText("  Good!!  Guild 7");
    EXPECT_EQ(name->Text(), "Good Guild 7");
    Touch("GuildEditWindow", "BaseNode/GuildCreateBtn");
    Play(1);
    EXPECT_EQ(Gems(), 49);
    Windows().DestroyAllWindows();
    OwnGems(80);

    OpenEditor();
    name = In("GuildEditWindow")->Need<UIInput>("BaseNode/GuildNameInput");
    for (const char* refused : {"Shit happens", "Good Guild 7"}) {
        const bool isOffline = refused[0] == 'G';
        Game.Phone.NetworkNow = isOffline ? NetworkKind::None : NetworkKind::Local;
        name->SetText(refused);
        Touch("GuildEditWindow", "BaseNode/GuildCreateBtn");
        Play(1);
        EXPECT_EQ(Gems(), 80) << refused;
    }
    Game.Phone.NetworkNow = NetworkKind::Local;
    if (Windows().IsShowingWindow("NetOffLineWindow")) Windows().FindUIView("NetOffLineWindow")->CloseImmediately();
    Play(1);
    Touch("GuildEditWindow", "BaseNode/GuildCreateBtn");
    ASSERT_TRUE(Sees("GuildCenterWindow"));
    EXPECT_EQ(Gems(), 30);
    EXPECT_TRUE(GuildManager::Instance().IsLeaderInGuild());
    EXPECT_EQ(GuildManager::Instance().GuildMainCache->MyTeamInfo->Name, "Good Guild 7");
}

TEST_F(GuildFind, ALeaderAnswersOneByOneOrAllWhoStillWait) {
    const Person ben = Come("Ben"), cem = Come("Cem"), dana = Come("Dana"), eva = Come("Eva");
    FoundMine("Night Soup");
    const int team = MyTeam();
    for (const Person& person : {ben, cem, dana, eva}) AskToJoin(person, team);

    Play(0.1);
    Windows().Open<GuildApplyWindow>().Detach();
    ASSERT_TRUE(Sees("GuildApplyWindow"));
    auto list = In("GuildApplyWindow")->Need<UIList>("BaseNode/ApplyList/ApplyList");
    ASSERT_TRUE(Until([&] { return list->ChildCount() == 4; }));
    EXPECT_EQ(list->ChildAt(0).As<CompApplyItem>()->MyRequest()->DisplayName, "Eva") << "the newest first";
    auto answer = [&](int place, const char* button, int left) {
        Game.Tap(list->ChildAt(place).As<UIComponent>()->Need(button));
        EXPECT_TRUE(Until([&] { return list->ChildCount() == left; }));
    };
    answer(3, "RefuseBtn", 3);
    answer(2, "AllowBtn", 2);
    auto elsewhere = Of<CancelRequestRequest>(team);
    EXPECT_EQ(Try(dana, ServerHttpApi::CancelRequest, elsewhere), 0);
    Touch("GuildApplyWindow", "BaseNode/AllowBtn");
    EXPECT_TRUE(Until([&] { return list->ChildCount() == 0; })) << "who doesn't ask any more goes, too";
    Names people = People(ben, team);
    std::ranges::sort(people);
    EXPECT_EQ(people.size(), 3u);
    EXPECT_TRUE(std::ranges::includes(people, Names{"Cem", "Eva"}));
}

TEST_F(GuildFind, OnlyTheLeaderRemovesAndHandsOver) {
    const Person ben = Come("Ben"), cem = Come("Cem");
    FoundMine("Night Soup");
    const int team = MyTeam();
    for (const Person& person : {ben, cem}) {
        AskToJoin(person, team);
        auto welcome = Of<ApproveRequestRequest>(team);
        welcome.ApprovedUserId = person.Id;
        ASSERT_EQ(Try(Me, ServerHttpApi::ApproveRequest, welcome), 0);
    }
    auto panel = OpenInfo();
    EXPECT_EQ(panel->ShowType(), PanelShowType::AsLeader);
    auto operate = [&](const char* member, const char* button) {
        Play(0.5);
        Game.Tap(MemberRow(panel, member));
        Play(0.5);
        Touch("GuildInfoWindow", std::string("BaseNode/Bubble/") + button);
    };
    operate("Ben", "KitoutBtn");
    EXPECT_TRUE(Until([&] { return !MemberRow(panel, "Ben"); }));
    EXPECT_NE(Try(ben, ServerHttpApi::GetMessages, Of<GetMessagesRequest>(team)), 0);

    operate("Cem", "TransferBtn");
    ASSERT_TRUE(Sees("CommonTipsWindow"));
    Touch("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    EXPECT_TRUE(Until([&] { return panel->ShowType() == PanelShowType::AsMember; }));
    Play(1);
    Game.Tap(MemberRow(panel, "Cem"));
    EXPECT_TRUE(Sees("PlayerInfoWindow")) << "who doesn't lead looks at cards";
    EXPECT_FALSE(In("PlayerInfoWindow")->Need("BaseNode/KitOutBtn")->IsVisible());

    auto remove = Of<LeaveTeamRequest>(team);
    remove.UserId = Me.Id;
    ASSERT_EQ(Try(cem, ServerHttpApi::LeaveTeam, remove), 0);
    EXPECT_TRUE(Until([] {
        return !Windows().IsShowingWindow("PlayerInfoWindow") && !Windows().IsShowingWindow("GuildInfoWindow") &&
               !Windows().IsShowingWindow("GuildCenterWindow");
    })) << "who was removed keeps no window of the guild";
    EXPECT_EQ(Profile<GuildInformationProfile>()->CacheTeamId, -1);
}

TEST_F(GuildFind, ALeaderChangesWhatOthersSee) {
    FoundMine("Night Soup");
    const Person ben = Come("Ben");
    auto panel = OpenInfo();
    Touch("GuildInfoWindow", "BaseNode/Content/TeamInfo/EditBtn");
    ASSERT_TRUE(Sees("GuildEditWindow"));
    auto part = [this](const char* name) { return In("GuildEditWindow")->Need(std::string("BaseNode/") + name); };
    EXPECT_EQ(part("GuildNameInput")->Text(), "Night Soup");
    EXPECT_EQ(part("ApplyText")->Text(), "On request");
    part("GuildDescInput")->SetText("Stir [b]slowly[/b]");  // its brackets are none of a motto's letters
    Touch("GuildEditWindow", "BaseNode/GuildEditBtn");
    Play(0.5);
    EXPECT_TRUE(Windows().IsShowingWindow("GuildEditWindow"));
    part("GuildDescInput")->SetText("Stir slowly");
    Touch("GuildEditWindow", "BaseNode/LimitRightBtn");
    Touch("GuildEditWindow", "BaseNode/GuildEditBtn");
    EXPECT_TRUE(Until([&] { return panel->Need("GuildDescText")->Text() == "Stir slowly"; }));
    auto seen = Ask(ben, ServerHttpApi::GetTeamDetails, Of<GetTeamDetailsRequest>(MyTeam()));
    ASSERT_TRUE(seen);
    EXPECT_EQ(seen->TeamProfile.Requirement, 5);
    EXPECT_EQ(seen->TeamProfile.Type, "Close");
}

TEST_F(GuildFind, WhoLeavesLooksForAnotherGuild) {
    FoundMine("Night Soup");
    OpenInfo();
    Touch("GuildInfoWindow", "BaseNode/Content/TeamInfo/LeaveBtn");
    ASSERT_TRUE(Sees("CommonTipsWindow"));
    Touch("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    EXPECT_TRUE(Sees("GuildSearchWindow"));
    EXPECT_EQ(MyTeam(), -1);
}

}  // namespace
}  // namespace GameServer
