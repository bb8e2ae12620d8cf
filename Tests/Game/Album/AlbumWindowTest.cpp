// The album as a player finds it, with the game's own pages.
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Album/AlbumAwardWindow.h"
#include "Game/Album/AlbumBook.h"
#include "Game/Album/AlbumItems.h"
#include "Game/Album/AlbumPage.h"
#include "Game/Album/AlbumWindow.h"
#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/Album/AlbumProfile.h"
#include "Game/Common/Album/RoleConfig.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/DialogueRecaps/DialogueRecapsNavigationWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/MainHud/TownWithDisplay.h"

namespace Game {
namespace {

// Gives the tests a town with the album unlocked and a named player. Paths are looked up inside
// the window that OpenIt() has put into Album, so the helpers for its parts need an open album.
class OpenAlbum : public TownWithDisplay, public testing::Test {
protected:
    OpenAlbum() {
        Profile<SystemProfile>()->Unlock(Systems::Album);
        Profile<PlayerProfile>()->PlayerName = "Mia";
    }
    // Half a second goes by so that the window stands still before a test looks at it or touches
    // it.
    void OpenIt() {
        Album = Open<AlbumWindow>();
        Pass(0.5);
    }
    template <class T = UIComponent>
    Handle<T> InAlbum(const std::string& path) {
        return Album->Content()->Need<T>("CompAlbum/" + path);
    }
    // Waits long enough for a page to finish turning; the next lookup then finds the new pages.
    void Touch(const std::string& path) {
        Tap(InAlbum<UIObject>(path));
        Pass(0.7);
    }
    Handle<AlbumBook> Book() { return InAlbum<AlbumBook>("CompBook"); }
    // Takes the first child of Pages at the time of the call. Call it again after a turn rather
    // than keeping the handle, as the spread may have changed.
    Handle<UIComponent> LeftPage() { return InAlbum("CompBook/Pages")->ChildAt(0).As<UIComponent>(); }
    std::string Title() { return LeftPage()->Need("TextChapter")->Text(); }
    // The point is in the book's own coordinates and goes from book to root to screen, so tests
    // don't depend on the screen size or on where the book lies.
    void TapOnBook(Vec2 at) {
        RunningGame::Tap(Root.RootToScreen(Book()->ToRoot(at)));
        Pass(0.7);
    }
    // Feeds a single touch event and lets no time pass. A drag is made of Down, Moved and Up, with
    // Pass() between them where the book needs frames to follow.
    void Finger(TouchPhase phase, Vec2 onBook) {
        Root.Feed(
            {.Phase = phase, .Position = Root.RootToScreen(Book()->ToRoot(onBook)), .Time = Clock::UnscaledTime()});
    }
    // Gives the entries out as rewards, one of each, by the same call that a real reward would use
    // on an entry.
    static void HaveAll() {
        for (const AlbumEntry& entry : Config<AlbumConfig>().AllEntries()) entry.OnRewarded(1);
    }
    // Completes the page that entryId belongs to. The id must be in the table, because the result
    // of the query is dereferenced unchecked.
    static void HavePage(int entryId) {
        const auto& table = Config<AlbumConfig>();
        for (const AlbumEntry* entry : table.QuerySameGroupEntries(*table.QueryById(entryId))) entry->OnRewarded(1);
    }

    Handle<AlbumWindow> Album;
};

TEST_F(OpenAlbum, HasSomethingForWhoeverHasPlayedTheFirstLevels) {
    // No entry is added by hand here; the eight or more expected below come from the level
    // reached.
    Win(21001006);
    OpenIt();
    Save("Album_AfterSixLevels");
    EXPECT_GE(Profile<AlbumProfile>()->UnlockedItems.size(), 8u);
    Touch("BtnCollection");
    EXPECT_EQ(Title(), "Grandma's shelf");
    Touch("BtnRole");
    EXPECT_EQ(Title(), "Our street");
    Touch("BtnDialogueRecaps");
    TapOnBook({400, 250});
    EXPECT_TRUE(Windows().IsShowingWindow("DialogueRecapsNavigationWindow"));
    Save("Album_Recaps");
}

TEST_F(OpenAlbum, EverybodyIsRecognisedAmongHisFriends) {
    // The package loads over several frames, and the avatars are looked up only once it is done.
    auto faces = ToolkitUtils::AddPackage("UI/", "RoleAvatarPackage");
    while (!faces.IsDone()) Pass(Step);
    for (const RoleEntry& role : Config<RoleConfig>().AllEntries())
        EXPECT_TRUE(UIPackage::Exists(role.AvatarUrl())) << role.Id;
}

TEST_F(OpenAlbum, PromisesTownsOnlyWhileThereAreAny) {
    // Turns to the end, counts the visible towns on the pages then in the book, and closes the
    // window again so that it can be called a second time. Items that are there but hidden add 0.
    auto citiesOnLastPage = [&] {
        OpenIt();
        Touch("BtnDialogueRecaps");
        while (InAlbum<UIButton>("BtnNextPage")->IsEnabled()) Touch("BtnNextPage");
        auto pages = InAlbum("CompBook/Pages");
        int shown = 0;
        for (const auto& page : pages->ChildrenOf<AlbumPage>())
            for (const auto& city : page->Need<UIComponent>("ListItem")->ChildrenOf<AlbumDialogueRecapsItem>())
                shown += city->IsVisible();
        Album->CloseWindow();
        Pass(0.5);
        return shown;
    };
    const std::vector<CityEntry>& cities = Config<CityConfig>().AllEntries();
    // Opens all towns but the last. Comparing i + 1 with the size, instead of subtracting 1 from
    // it, keeps an empty table from wrapping round to a huge number.
    for (size_t i = 0; i + 1 < cities.size(); ++i) Profile<CityProfile>()->OpenCity(cities[i].Id);
    EXPECT_EQ(citiesOnLastPage(), 5) << "four towns and what is to come";
    Profile<CityProfile>()->OpenCity(cities.back().Id);
    // The count stays 5 for another reason than before: the last town has taken the place of the
    // item that promised more.
    EXPECT_EQ(citiesOnLastPage(), 5) << "five towns";
}

TEST_F(OpenAlbum, TownsStayInTheirOrderWhateverWasLookedAtFirst) {
    Profile<AlbumProfile>()->AddEarned();
    const std::vector<CityEntry>& cities = Config<CityConfig>().AllEntries();
    // Asks for the states from the last town to the first, so an album that followed the order of
    // asking would show them backwards. The table's order is what counts.
    for (auto city = cities.rbegin(); city != cities.rend(); ++city) Profile<CityProfile>()->GetCityStateById(city->Id);
    for (const CityEntry& city : cities) Profile<CityProfile>()->OpenCity(city.Id);
    OpenIt();
    Touch("BtnDialogueRecaps");
    while (InAlbum<UIButton>("BtnPreviousPage")->IsEnabled()) Touch("BtnPreviousPage");
    std::vector<std::string> names;
    for (const auto& city : LeftPage()->Need<UIComponent>("ListItem")->ChildrenOf<AlbumDialogueRecapsItem>())
        names.push_back(city->Need("TextTitle")->Text());
    // Stops the test here if there are fewer, since the loop below reads names[0] to names[2].
    ASSERT_GE(names.size(), 3u);
    for (size_t i = 0; i < 3; ++i) EXPECT_EQ(names[i], Config<CityConfig>().GetCityNameById(cities[i].Id));
}

TEST_F(OpenAlbum, OpensWhereThereIsSomethingToTakeOrToSee) {
    // Three visits show what goes first: the player's own place on the first visit, then a new
    // entry, and before a new entry a page whose present is waiting.
    Win(21001001);
    Profile<AlbumProfile>()->Add(463011);
    Guides().Init();
    OpenIt();
    EXPECT_EQ(Title(), "The doors open") << "the first visit begins where the player is";
    // Opening the album uses up the mark of the newest entry, even though the book opened
    // elsewhere.
    EXPECT_EQ(Profile<AlbumProfile>()->NewAlbumItemId, 0);
    Album->CloseWindow();
    Pass(0.5);

    constexpr int FirstVisitLesson = 3220019;
    // With the lesson done the next visit no longer counts as the first, and the book may open at
    // the new entry 463012.
    Guides().Complete(FirstVisitLesson, false);
    Profile<AlbumProfile>()->Add(463012);
    OpenIt();
    EXPECT_EQ(Title(), "Our street") << "the spread with the teacher";
    Album->CloseWindow();
    Pass(0.5);

    // The complete page has a present to take, which outweighs 463013, although that was added
    // later.
    HavePage(462025);
    Profile<AlbumProfile>()->Add(463013);
    OpenIt();
    EXPECT_EQ(Title(), "Still smells of soup");
}

TEST_F(OpenAlbum, ACompletePageGivesItsPresentOnce) {
    HavePage(461001);
    OpenIt();
    // Read before the tap, so the check compares against what the player had and not against a
    // fixed sum.
    const int gems = Profile<CurrencyProfile>()->GetCurrencyNumById(1100100);
    Tap(LeftPage()->Need<UIComponent>("PlaceOfGift")->ChildAt(0));
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("CommonRewardWindow"));
    EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumById(1100100), gems + 10);
    Find("AlbumWindow", "CompAlbum/BtnClose");  // taps the reward away
    Album->CloseWindow();
    Pass(0.5);
    OpenIt();
    EXPECT_EQ(Title(), "The doors open");
    // Once the present is taken the page is still complete, but its place for the gift stays empty
    // after reopening.
    EXPECT_EQ(LeftPage()->Need<UIComponent>("PlaceOfGift")->ChildCount(), 0);
}

TEST_F(OpenAlbum, PagesTurnUnderTheFingerAndNothingElseCanBeTouchedMeanwhile) {
    HaveAll();
    OpenIt();
    Save("Album_Pictures");
    EXPECT_FALSE(InAlbum<UIButton>("BtnPreviousPage")->IsEnabled());
    // Pressing near the lower right corner picks up the page. From here until it lands other
    // touches are switched off, while the book still gets the finger's movements.
    Finger(TouchPhase::Down, {1600, 1150});
    EXPECT_FALSE(UITouchController::IsEnabled());
    Finger(TouchPhase::Moved, {1000, 900});
    Save("Album_Turning");
    Pass(0.5);
    Finger(TouchPhase::Moved, {300, 900});
    Finger(TouchPhase::Up, {300, 900});
    Pass(0.7);
    EXPECT_TRUE(UITouchController::IsEnabled());
    // One turn moves the book on by a whole spread, that is by two pages.
    EXPECT_EQ(Book()->CurrentPage(), 2);
    Save("Album_Pictures2");
    // Starts at 1 for the turn made by the finger. The first turn by button therefore saves
    // Album_Pictures3, following Album_Pictures2 above. The limit of 100 ends the loop if the
    // button never goes dark.
    int turned = 1;
    for (; InAlbum<UIButton>("BtnNextPage")->IsEnabled() && turned < 100; ++turned) {
        Touch("BtnNextPage");
        Save("Album_Pictures" + std::to_string(turned + 2));
    }
    Finger(TouchPhase::Down, {1600, 1150});
    EXPECT_TRUE(UITouchController::IsEnabled()) << "after the last page there is nothing to turn";
    Finger(TouchPhase::Up, {1600, 1150});

    while (turned-- > 0) Touch("BtnPreviousPage");
    // The loop above went back as often as the book went forward: with one turn by finger and two
    // by button, turned is 3 and the button is touched three times.
    EXPECT_EQ(Title(), "The doors open");
    Finger(TouchPhase::Down, {1600, 1150});
    // The windows go while the page is still held, so no Up will come to switch touches on again.
    // The book's end has to do it.
    Windows().DestroyAllWindows();
    Pass(0.1);
    EXPECT_TRUE(UITouchController::IsEnabled()) << "the scene has changed while a page was in the air";
}

TEST_F(OpenAlbum, TheBackKeyClosesTheCardFirst) {
    HaveAll();
    OpenIt();
    for (const char* tab : {"BtnCollection", "BtnRole"}) {
        Touch(tab);
        Save(std::string("Album_") + tab);
        TapOnBook({250, 300});
        Save(std::string("Album_Card_") + tab);
        // The sharing button is pressed only where its parent is visible, as not both cards need
        // to offer it.
        if (Handle<UIObject> share = Album->Content()->Find("CompCollectionInfoPanel/BtnShare");
            share->Parent()->IsVisible()) {
            Tap(share);
            // The list isn't emptied between the tabs, so a second card that shared as well would
            // make it 2 and fail here.
            ASSERT_EQ(Phone.Shared.size(), 1u);
            EXPECT_GT(Image::Decode(Phone.Shared[0]).Width, 1000);
        }
        // The same call is made twice in this test: with a card open it closes the card and leaves
        // the album, without one it closes the album.
        Album->CloseWindow();
        Pass(0.5);
        EXPECT_TRUE(Album->IsShowing()) << tab;
    }
    Album->CloseWindow();
    Pass(0.5);
    EXPECT_FALSE(Album);
}

TEST_F(OpenAlbum, APhotoOpensLarge) {
    HaveAll();
    OpenIt();
    TapOnBook({250, 300});
    auto card = Album->Content()->Need<UIComponent>("CompCollectionInfoPanel/CompInfo");
    EXPECT_TRUE(card->IsShown());
    // The height is multiplied by the scale, because the card is enlarged by scaling and its own
    // height doesn't show that.
    EXPECT_GT(card->Need("PicBg")->Height() * card->Scale().Y, Root.Height() * 0.6f);
}

TEST_F(OpenAlbum, WhatAStoryBringsFliesToTheButtonInTheTown) {
    Win(21001006);
    Come();
    Pass(3);
    // The button is where the things fly to, so the test makes no sense without it.
    ASSERT_TRUE(Display->BtnAlbum());
    Save("Album_Town");
    // Two entries and the album itself. The last one keeps the window open: it is still there
    // after six seconds and goes only after BtnGet is tapped.
    auto award = Open<AlbumAwardWindow>({{461002, 462011, Systems::Album}});
    Pass(1);
    Save("Album_Award");
    Pass(5);
    ASSERT_TRUE(award) << "the album itself waits for a tap";
    Save("Album_AwardOfAlbum");
    Tap(award->Content()->Need("BtnGet"));
    Pass(1.5);
    EXPECT_FALSE(award);
}

TEST_F(OpenAlbum, WithoutAButtonItFliesIntoABook) {
    // Takes the town's button away, so the flight needs another goal. As the album itself isn't
    // among the gifts, the window closes without a tap.
    Windows().DestroyAllWindows();
    auto award = Open<AlbumAwardWindow>({{461002, 999}});
    Pass(1.9);
    Save("Album_AwardIntoBook");
    Pass(5);
    EXPECT_FALSE(award);
}

}  // namespace
}  // namespace Game
