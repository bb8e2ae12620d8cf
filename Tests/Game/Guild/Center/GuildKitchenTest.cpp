// The guild's kitchen with few and with many in it.
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Guild/Center/CompGuildMemberList.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Guild/GuildLobby.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

// The guild is entered as a member and not in a base, so the windows of GameWindows stand before
// it is made and are still there when it is released.
class GuildKitchen : public testing::Test, protected GameWindows {
protected:
    GuildKitchen() : _inGuild(InGuild()) {}

    // Cuts or fills the cached member list before the window opens, so the page is built with that
    // many members. It then passes frames until the opening task is done, and some time more for
    // the page to settle.
    void OpenWith(size_t members) {
        auto& all = GuildManager::Instance().GuildMainCache->TeamMembers;
        // A copy, because assign() below may not read from the very vector it fills, and because
        // push_back may move the elements of that vector.
        const std::vector<std::shared_ptr<TeamMemberProfile>> eight = all;
        while (all.size() < members) {
            // Extra members are copies of the first seven in turn: the ninth, made at size 8,
            // copies number 1. The size is appended to the id, so that no two share one, and
            // Activity runs from 0 to 10 over and over, so sizes 11 and 22 get 0.
            auto member = std::make_shared<TeamMemberProfile>(*eight[all.size() % 7]);
            member->UserId += std::to_string(all.size());
            member->Activity = static_cast<int>(all.size()) % 11;
            all.push_back(member);
        }
        // Keeps the last ones of the list: with 1 only the eighth stays.
        if (members < eight.size()) all.assign(eight.end() - static_cast<int>(members), eight.end());
        Task<> opening = Windows().Open("GuildCenterWindow", GuildCenterWindowParameter{});
        while (!opening.IsDone()) Pass(Step);
        Pass(3);
    }
    Handle<UIComponent> Page() {
        return Windows().FindUIView("GuildCenterWindow")->Content()->Need<UIComponent>("BG/Pages/GuildCenterPage");
    }
    Handle<UIList> Cards() { return Page()->Need<UIList>("CenterBottom/MemberList/MemberList"); }
    std::string Shown(int index, const std::string& part) {
        return Cards()->ItemAt(index).As<UIComponent>()->Need(part)->Text();
    }

private:
    std::shared_ptr<void> _inGuild;
};

TEST_F(GuildKitchen, PutsTheBestFirstByWhatThePlayerAsksFor) {
    OpenWith(8);
    EXPECT_EQ(Shown(0, "MemberNameText"), "Rosa");
    EXPECT_EQ(Shown(0, "RankValue"), "34");
    EXPECT_TRUE(Cards()->ItemAt(0).As<UIComponent>()->Need("IsLeader")->IsVisible());
    // Button 0 comes last because its order is already shown when the page opens. Only after the
    // others have put Ben first does a tap on it prove anything.
    struct {
        int Button;
        const char *First, *Value;
    } orders[] = {{1, "Rosa", "212"}, {2, "Ben", "25"}, {3, "Ben", "11"}, {0, "Rosa", "34"}};
    for (const auto& order : orders) {
        Tap(Page()->Need<UIList>("CenterBottom/RankBtnList")->ItemAt(order.Button));
        Pass(0.2);
        EXPECT_EQ(Shown(0, "MemberNameText"), order.First);
        EXPECT_EQ(Shown(0, "RankValue"), order.Value);
    }
}

TEST_F(GuildKitchen, WelcomesWhoeverIsAlone) {
    OpenWith(1);
    EXPECT_EQ(Cards()->Count(), 1);
    EXPECT_TRUE(Page()->Need("CenterBottom/Alone")->IsVisible());
    Photograph("GuildAlone");
}

TEST_F(GuildKitchen, HasRoomForThirty) {
    OpenWith(30);
    EXPECT_EQ(Cards()->Count(), 30);
    EXPECT_FALSE(Page()->Need("CenterBottom/Alone")->IsVisible());
    // Index 29 is the last of thirty. The list is scrolled there and given time before the card is
    // read and photographed.
    Cards()->ScrollToItem(29);
    Pass(4);
    EXPECT_EQ(Shown(29, "RankValue"), "0");
    Photograph("GuildOfThirty");
}

}  // namespace
}  // namespace Game
