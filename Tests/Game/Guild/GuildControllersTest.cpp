/*
 * Checks the rules behind several guild windows without opening one: what a badge and a name are
 * made of, what a leader may demand, how the ranking is cut, which messages bring gifts, and how
 * loads are shared. Most tests put a small config or a few values in place and then call a
 * controller's static methods. The ranking relies on the player being in guild 12, as GuildWorld
 * sets it up. DataLoadingAttribute is tried on its own, as a sequence of calls where each result
 * depends on those before.
 */
#include "Game/Common/Utilities/Localization.h"
#include "Game/Guild/DataLoadingAttribute.h"
#include "Game/Guild/GuildEditController.h"
#include "Game/Guild/GuildGiftsController.h"
#include "Game/Guild/GuildRankController.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/TeamMessage.h"
#include "Tests/Game/Guild/GuildWorld.h"

namespace Game {
namespace {

class GuildControllers : public GuildWorld {};

TEST_F(GuildControllers, ABadgeIsMadeOfWhatThereIs) {
    Localization::LoadTexts("English", "DICE \"Ladles Ladles\"");
    // The second number of a shape or logo gives its order, and the id decides between equals:
    // logos 9 and 5 both have 1, so the list runs 5, 9, 7. Only logo 7, marked yes, takes a
    // colour.
    Use<GuildConfig>(R"(
        GuildShapes
            3 2
            2 1
        GuildLogos
            9 1
            5 1
            7 2 yes
        BadgeColors #ff0000 #00ff00
        GuildNameFirst Hungry
        GuildNameSecond DICE)");
    std::vector<int> logos;
    for (const GuildLogo& logo : GuildEditController::Logos()) logos.push_back(logo.Id);
    EXPECT_EQ(logos, (std::vector{5, 9, 7}));
    EXPECT_EQ(GuildEditController::Shapes().front().Id, 2);
    // The translated text holds the same word twice, so the name is certain whichever word is
    // picked.
    EXPECT_EQ(GuildEditController::RandomGuildName(), "Hungry Ladles");
    bool hasColored = false;
    // The draw is random, so it is repeated. If logos and colours come evenly, one draw in six has
    // logo 7 in colour 1, and a hundred draws without it are next to impossible.
    for (int i = 0; i < 100; ++i) {
        const TeamEmblem emblem = GuildEditController::RandomGuildLogo();
        EXPECT_EQ(Config<GuildConfig>().CheckShapeValidity(emblem.Frame), emblem.Frame);
        if (emblem.Logo != 7) EXPECT_EQ(emblem.LogoColor, 0);
        hasColored |= emblem.LogoColor == 1;
    }
    EXPECT_TRUE(hasColored);
    // The fallback is 9, the first logo in the config text, not 5, the first in the sorted list.
    EXPECT_EQ(Config<GuildConfig>().CheckLogoValidity(77), 9) << "one that was taken away";
    EXPECT_EQ(Config<GuildConfig>().GetLogoColorByIndex(0), (Color{1, 0, 0}));
    // With two colours the valid indexes are 0 and 1; those beyond either end give black.
    EXPECT_EQ(Config<GuildConfig>().GetLogoColorByIndex(2), Black);
    EXPECT_EQ(Config<GuildConfig>().GetLogoColorByIndex(-1), Black);
}

// The limit is a step at or below the level reached: level 4 allows 0, and level 37 allows 35.
TEST_F(GuildControllers, ALeaderDemandsNoMoreThanHeHasReached) {
    Use<LevelConfig>("21001004 TotalLvl=4\n21001037 TotalLvl=37");
    for (auto [level, limit] : {std::pair(21001004, 0), {21001037, 35}}) {
        Profile<RestaurantProfile>()->LevelId = level;
        EXPECT_EQ(GuildEditController::GetPlayerMaxStars(), limit);
    }
}

TEST_F(GuildControllers, TheRankingEndsWithTheHundredthOrTheOwnGuild) {
    struct {
        int Size, OwnPlace, Listed;
    } cases[] = {{101, 40, 100}, {101, 100, 101}, {100, 99, 100}, {0, 0, 0}};
    // The own guild is number 12. At index 40 of 101 it lies within the first hundred and the list
    // is cut to 100; at index 100 it is the hundred and first, so the list runs on to include it.
    // An empty board stays empty.
    for (const auto& [size, ownPlace, listed] : cases) {
        GuildRankController::Board board(static_cast<size_t>(size));
        for (int i = 0; i < size; ++i) {
            board[static_cast<size_t>(i)].TeamId = i == ownPlace ? 12 : 1000 + i;
            // Activity falls with the index, so sorting leaves the own guild at the place given in
            // the table.
            board[static_cast<size_t>(i)].Activity = 1000 - i;
        }
        GuildRankController::ReSortRank(board);
        EXPECT_EQ(board.size(), static_cast<size_t>(listed));
    }
    GuildRankController::Board tie(3);
    for (size_t i = 0; i < 3; ++i) tie[i].TeamId = static_cast<int>(10 + i), tie[i].Activity = i == 0 ? 50 : 80;
    GuildRankController::ReSortRank(tie);
    EXPECT_EQ(tie[0].TeamId, 12) << "the own one first among equals";
    EXPECT_EQ(tie[2].TeamId, 10);
}

TEST_F(GuildControllers, GiftsComeWithPurchasesAndLevels) {
    auto isShown = [](const Json& content) {
        // The type is left unset, so the check has only the content to go by.
        TeamMessage message;
        message.Content = content;
        return GuildGiftsController::CheckMessageAvailability(message);
    };
    EXPECT_TRUE(isShown(TeamMessage::ToContent(MsgTeamLevelUp{3})));
    EXPECT_TRUE(isShown(TeamMessage::ToContent(MsgPurchase{"GUILD_SALE_2"})));
    EXPECT_FALSE(isShown({}));
}

// True tells the caller to start loading, false that a load is already under way. Those who wait
// are kept by name, so the second "town" is dropped and "b" is never heard, while "shop" joins in.
TEST_F(GuildControllers, WhatIsLoadingIsLoadedOnceForAll) {
    DataLoadingAttribute load;
    std::string heard;
    auto say = [&heard](const char* what) { return [&heard, what] { heard += what; }; };
    EXPECT_TRUE(load.OnLoading(false, {{LoadingEnd::Success, "town", say("a")}, {LoadingEnd::Failure, "", say("x")}}));
    EXPECT_FALSE(
        load.OnLoading(false, {{LoadingEnd::Success, "town", say("b")}, {LoadingEnd::Success, "shop", say("c")}}));
    // With true, a load may start although one is running, and those who wait stay: success then
    // gives "ac".
    EXPECT_TRUE(load.OnLoading(true));
    load.OnSuccess();
    EXPECT_EQ(heard, "ac");
    EXPECT_TRUE(load.OnLoading());
    // The action starts a new load from within OnFailure, so the old one must be over by then and
    // its clean-up must not sweep away the new listener "e".
    load.SetFailureAction([&] { EXPECT_TRUE(load.OnLoading(false, {{LoadingEnd::Success, "", say("e")}})); });
    load.OnFailure();
    load.OnSuccess();
    EXPECT_EQ(heard, "ace") << "who tries again at once is heard, too";
    load.OnLoading(false, {{LoadingEnd::Success, "", say("f")}});
    // OnNone ends the load without telling anyone; "f" is forgotten and the success after it finds
    // nobody.
    load.OnNone();
    load.OnSuccess();
    EXPECT_EQ(heard, "ace");
}

}  // namespace
}  // namespace Game
