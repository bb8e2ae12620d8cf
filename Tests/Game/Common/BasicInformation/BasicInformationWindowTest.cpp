/*
 * Opens the player's card in a small world of two cities and checks what it says, and how it
 * treats the shade behind windows while it is on top, covered or leaving. The constructor sets up
 * the configs, texts, packages and profile first and opens the window last, since the card is
 * filled from them. Messages from other windows are then sent by hand, and Shade reads the result
 * from the root. Story collects the card's own messages.
 */
#include "Game/Common/BasicInformation/BasicInformationWindow.h"

#include "Game/Common/BasicInformation/BasicInformationController.h"
#include "Game/Common/BasicInformation/PlayerInformationMessages.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/Common/CommonRewardUI/RewardWorld.h"

namespace Game {
namespace {

class PlayerCard : public RewardWorld {
protected:
    PlayerCard() {
        Use<CityConfig>("34001 TextId=BAY NextId=34002 Restaurant=1\n34002 TextId=HILLS PreId=34001 Restaurant=2");
        Use<RestaurantConfig>("35001 Region=1 CityId=34001 TextId=DINER\n35002 Region=2 CityId=34002 TextId=BAKERY");
        Use<LevelConfig>(R"(
            21001001 CityId=34001 Region=1 RegionLvl=1 CityLvl=1 TotalLvl=1
            21002001 CityId=34002 Region=2 RegionLvl=1 CityLvl=1 TotalLvl=2)");
        Localization::LoadTexts("English", R"(
            CHAPTER_NUMBER "Chapter {0}"
            HILLS "Green Hills"
            BAKERY "Grandma's Bakery")");
        AddContent("BasicInformationWindowPackage");
        AddContent("CommonWindowPackage");
        Profile<PlayerProfile>()->PlayerName = "Amelie";
        // Three stars in the only level of the first city. With that city done the player stands
        // in the second, hence "Chapter 2", "Green Hills" and "Grandma's Bakery".
        Profile<RestaurantProfile>()->UpdatePassedLevel(21001001, 3, 500, 0);
        // Listening has to begin before the window opens, or "open " would be missed.
        Messages().RegisterMessage(MessageKey::BasicInformation_OnOpen, &Store(), [this] { Story += "open "; });
        Messages().RegisterMessage(MessageKey::BasicInformation_OnClose, &Store(), [this] { Story += "close "; });
        Card = Open<BasicInformationWindow>();
        Panel = Card->Content()->Need<UIComponent>("CompInformation");
        Pass(1);
    }
    float Shade() { return Root.ModalTint().A; }
    // Accepts a key whatever its message carries, and sends it without arguments.
    template <class... Types>
    void Send(Message<Types...> key) {
        Messages().DispatchMessage(key);
    }
    Handle<BasicInformationWindow> Card;
    Handle<UIComponent> Panel;
    std::string Story;
};

TEST_F(PlayerCard, SaysWhoAndWhereThePlayerIs) {
    Save("PlayerCard");
    EXPECT_EQ(Panel->Need("TextName")->Text(), "Amelie");
    EXPECT_EQ(Panel->Need("TextStarsNum")->Text(), "3");
    EXPECT_EQ(Panel->Need("TextCurrentStory")->Text(), "Chapter 2");
    EXPECT_EQ(Panel->Need("TextCurrentCity")->Text(), "Green Hills");
    EXPECT_EQ(Panel->Need("TextCurrentRestaurant")->Text(), "Grandma's Bakery");
    // What isn't known is hidden, not shown as an empty text.
    for (const char* unknown : {"TextGuildName", "TextGuildScore", "TextCurrentRank", "LoaderGuildStage"})
        EXPECT_FALSE(Panel->Need(unknown)->IsVisible()) << unknown;

    Profile<PlayerProfile>()->PlayerName = "Zoe";
    // The message carries another name than the profile. The card takes the player's name from the
    // profile, so "Rex" must not appear on it.
    Messages().DispatchMessage(MessageKey::ModifyName_SaveName, "Rex");  // a pet's
    EXPECT_EQ(Panel->Need("TextName")->Text(), "Zoe");

    // A chapter text of nothing but a blank counts as none, so the story line is empty.
    Localization::LoadTexts("English", "CHAPTER_NUMBER \" \"");
    EXPECT_EQ(BasicInformationController::CurrentStoryText(), "");
}

TEST_F(PlayerCard, HasNoShadeBehindItWhileItIsOnTop) {
    EXPECT_EQ(Shade(), 0);
    // Brings the shade back, as a window in front would on leaving; the message that follows makes
    // the card take it away again.
    Windows().RestoreModalLayerAlpha();
    Send(MessageKey::ChangeAvatar_OnHide);
    EXPECT_EQ(Shade(), 0);

    auto cover = Open<CommonTipsWindow>(CommonTipsWindowData{.Tips = "Really?"});
    Windows().RestoreModalLayerAlpha();
    // The same message as before, but now the shade belongs to the window on top and the card must
    // leave it alone.
    Send(MessageKey::ChangeAvatar_OnHide);
    EXPECT_GT(Shade(), 0) << "another window is on top";
    cover->CloseWindow();
    Pass(1);

    Tap(Panel->Need("BtnClose"));
    // The second tap comes while the card is closing already; Story must still hold just one
    // "close ".
    Tap(Panel->Need("BtnClose"));
    // A closing card no longer clears the shade, or the windows below it would be left without
    // one.
    Send(MessageKey::ModifyName_OnHide);
    EXPECT_GT(Shade(), 0) << "it is leaving";
    Pass(1);
    EXPECT_FALSE(Card);
    EXPECT_EQ(Story, "open close ");
    EXPECT_GT(Shade(), 0);
}

}  // namespace
}  // namespace Game
