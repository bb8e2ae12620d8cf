/*
 * Checks the album's saved state against small tables written in the fixture. The tests change
 * AlbumProfile through Saved() and read the effect back through Badges(), which asks
 * AlbumRedPointDataCtrl about one tab after another. Newly owned entries and untaken page rewards
 * both light a badge, so tests clear one cause to see the other. One test swaps the table after an
 * entry is owned, and the last writes the save and starts again to see what survives.
 */
#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/Album/AlbumProfile.h"
#include "Game/Common/Album/AlbumRedPointDataCtrl.h"
#include "Game/Common/Album/RoleConfig.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

class Album : public SaveWorld {
protected:
    Album() {
        Start();
        AddTables();
        Profile<SystemProfile>()->Unlock(Systems::Album);
    }
    void AddTables() {
        Use<RoleConfig>(R"(
            600001 NameId=ROLE_ROSA
            600002 NameId=ROLE_BEN)");
        // The first line gives all rows the same city and group, so the pictures form one page,
        // addressed later as {Picture, 34001, 1}.
        Use<AlbumConfig>(R"(
            each CityId=34001 Group=1
            461001 Type=Picture DialogueId=3700001
            461002 Type=Picture LevelId=21001003 Rewards=1100100
            461003 Type=Picture Flag=-1 DialogueId=3700001
            462001 Type=Collection DialogueId=3700001 Rewards=1100100
            463001 Type=Role RoleId=600001)");
    }
    // The order of the list is the order in the result, and each name is followed by a space, so
    // "None Picture " means that two badges are lit.
    std::string Badges() {
        std::string lit;
        for (AlbumType type : {AlbumType::None, AlbumType::Picture, AlbumType::Collection, AlbumType::Role})
            if (AlbumRedPointDataCtrl().CheckAlbumCanShowRedPoint(type)) lit += EnumName(type) + " ";
        return lit;
    }
    Handle<AlbumProfile> Saved() { return Profile<AlbumProfile>(); }
    void Win(int level) { Profile<RestaurantProfile>()->LevelId = level; }
};

TEST_F(Album, WhatIsNewLightsItsTabUntilThatWasSeen) {
    EXPECT_EQ(Badges(), "");
    Saved()->AddByRoleName("Rosa");
    EXPECT_TRUE(Saved()->IsHaveByRoleId(600001));
    EXPECT_EQ(Badges(), "") << "people are known at once";
    Saved()->Add(461001);
    Saved()->Add(461001);
    // One is the card 463001 that came with Rosa's name, the other 461001, which counts once
    // although it was added twice.
    EXPECT_EQ(Saved()->UnlockedItems.size(), 2u);
    EXPECT_EQ(Badges(), "None Picture ");
    Saved()->SetIsDisplayedByType(AlbumType::Collection);
    EXPECT_EQ(Badges(), "None Picture ");
    Saved()->SetIsDisplayedByType(AlbumType::Picture);
    EXPECT_EQ(Badges(), "");
}

TEST_F(Album, NobodyWithoutACardIsNoTrouble) {
    // An empty name, a role without a row of Type=Role, and a name that no role has.
    for (const char* speaker : {"", "Ben", "Nobody"}) Saved()->AddByRoleName(speaker);
    EXPECT_TRUE(Saved()->UnlockedItems.empty());
}

TEST_F(Album, ACompletePageLightsTheBadgeUntilItsRewardIsTaken) {
    for (int id : {461001, 461002}) Saved()->Add(id);
    // None marks all types as seen, so what stays lit is due to the reward alone. The page counts
    // as complete without 461003, whose Flag is -1.
    Saved()->SetIsDisplayedByType(AlbumType::None);
    EXPECT_EQ(Badges(), "None Picture ") << "what is switched off isn't needed for the page";
    for (int i = 0; i < 2; ++i) Saved()->ReceiveReward({AlbumType::Picture, 34001, 1});
    EXPECT_EQ(Saved()->ReceivedRewards.size(), 1u);
    EXPECT_EQ(Badges(), "");
}

TEST_F(Album, WhatTheTableHasLostLightsNothing) {
    Saved()->Add(461001);
    Use<AlbumConfig>("462001 Type=Collection CityId=34001");
    EXPECT_EQ(Badges(), "");
}

TEST_F(Album, LevelsBringWhatWasEarned) {
    // 461002 asks for level 21001003. Standing at that level doesn't show that it was won;
    // standing at 21001004 does.
    Win(21001003);
    EXPECT_EQ(Saved()->AddEarned(), 0) << "only a higher level proves it";
    Win(21001004);
    EXPECT_EQ(Saved()->AddEarned(), 1);
    EXPECT_TRUE(Saved()->IsHave(461002));
    // The result counts what was newly added, so asking again without progress gives 0.
    EXPECT_EQ(Saved()->AddEarned(), 0);
}

TEST_F(Album, IsKeptWithTheSave) {
    Saved()->Add(462001);
    Saved()->ReceiveReward({AlbumType::Collection, 34001, 1});
    Store().SaveFile();
    Start();
    EXPECT_TRUE(Saved()->IsHave(462001));
    EXPECT_EQ(Saved()->NewAlbumItemId, 462001);
    EXPECT_TRUE(Saved()->CheckIsReceivedReward({AlbumType::Collection, 34001, 1}));
}

}  // namespace
}  // namespace Game
