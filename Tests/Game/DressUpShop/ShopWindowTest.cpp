// A visit to Ann's shop, by touch. SAVE_PICTURES=/tmp shows each state of it.
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Common/GameComponent/HUD/CurrencyHelpWindows.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/Garments.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/DressUpShopExitTipsWindow.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/DressUp/Shop/TryItDressUpWindow.h"
#include "Game/FashionSale/FashionSalePreviewWindow.h"
#include "Game/FashionSale/FashionSaleProfile.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Drives the dress shop through taps and checks what is left in the purse, the closet and the
// guides. A test gives out whatever coins, sale or guide state it needs, then calls Enter, which
// stores the open window in Shop. Cell and the taps on the window's own buttons read that handle,
// so Enter has to come first. Shop turns false once the window is gone, and the tests use this to
// tell that she has left. Coins and Clothes read the profiles directly, so they work with no
// window open.
class ShopVisit : public testing::Test, protected GameWindows {
protected:
    static constexpr int DressCoin = 1100400;

    ShopVisit() { Profile<RestaurantProfile>()->DebugChangePassedLevel(21001010); }
    void Enter(const std::string& group = "Top") {
        Shop = Open<DressUpShopWindow>(DressUpShopWindowData{.DefaultDisplayGroup = group});
        Pass(1);
    }
    Handle<UIObject> Cell(int index, const std::string& part) {
        auto list = Shop->Content()->Need<UIList>("CompDressUpShop/NormatSkinList");
        return list->ItemAt(index).As<UIComponent>()->Need(part);
    }
    // A tap may switch touch off while something plays. Up to 200 steps are waited for it to come
    // back, then 0.3 seconds more, so that the next tap is not swallowed. Running out of steps is
    // not reported here; it shows in the expectations that follow.
    void Touch(const Handle<UIObject>& part) {
        Tap(part);
        for (int i = 0; i < 200 && !UITouchController::IsEnabled(); ++i) Pass(Step);
        Pass(0.3);
    }
    static int64_t Coins() { return Profile<CurrencyProfile>()->GetCurrencyNumById(DressCoin); }
    static size_t Clothes() { return Profile<ClosetProfile>()->OwnedClothes.size(); }
    // The sale of the server's calendar, as if it had begun an hour ago.
    static void BeginSale() {
        // The sale ends 90000 seconds from now, which is 25 hours. As soon as a second has gone,
        // the whole hours left are 24, which is why the label is expected to read "1d 0h" and not
        // "1d 1h".
        const int64_t now = TimeKit::GetServerUnixTime();
        InGameEvent sale{.ActivityName = "fashion_sale",
                         .EventId = 2800001,
                         .StartTime = now - 3600,
                         .EndTime = now + 90000,
                         .Config = Json::Parse(R"({"requirement":9,"clothingIds":[13010221,13010222]})")};
        Profile<FashionSaleProfile>()->OnServerDataFetched(&sale);
    }

    Handle<DressUpShopWindow> Shop;
};

TEST_F(ShopVisit, TryingOnIsFreeAndWhatIsPaidIsHers) {
    Enter();
    Save("ShopPoor");
    // Counted before the first touch, so that trying on, which must not add to the closet, is
    // covered as well as the refused purchase.
    const size_t before = Clothes();
    Touch(Cell(1, "BtnSkin"));
    Touch(Cell(1, "BtnBuy"));
    EXPECT_EQ(Clothes(), before) << "without money";
    Pass(1.5);
    auto help = Windows().FindUIView<ClothingTokenHelpWindow>();
    ASSERT_TRUE(help) << "where dress coins come from, the first time";
    Touch(help);
    Pass(1);

    Profile<CurrencyProfile>()->AddCurrencyNumById(DressCoin, 300);
    Save("ShopRich");
    Touch(Cell(1, "BtnBuy"));
    EXPECT_EQ(Clothes(), before + 1);
    // 300 coins were given and 200 remain, so this piece costs 100 and the earlier attempt without
    // money took nothing.
    EXPECT_EQ(Coins(), 200);
    EXPECT_FALSE(Cell(1, "BtnBuy")->IsShown());
    Touch(Shop->Content()->Need("BtnBack"));
    EXPECT_FALSE(Shop) << "nothing that she wears is still Ann's";
}

TEST_F(ShopVisit, ATouchOnThePriceTriesItOn) {
    Enter();
    EXPECT_FALSE(Cell(1, "BtnBuy")->IsVisible());
    Touch(Cell(1, "BtnPrice"));
    EXPECT_TRUE(Cell(1, "BtnBuy")->IsVisible());
}

TEST_F(ShopVisit, WhoeverLeavesInAnnsClothesIsAskedOnce) {
    // Enough for what she buys below: the piece in cell 3 brings 300 down to 180, so 120 is taken
    // in all.
    Profile<CurrencyProfile>()->AddCurrencyNumById(DressCoin, 300);
    Enter();
    Touch(Cell(1, "BtnSkin"));
    Touch(Shop->Content()->Need("BtnBack"));
    auto question = Windows().FindUIView<DressUpShopExitTipsWindow>();
    ASSERT_TRUE(question);
    Save("ShopExit");
    Touch(question->Content()->Need("ExitTipsPanel/BtnClose"));
    ASSERT_TRUE(Shop) << "she stays";
    Pass(1);
    // A second garment is needed to see the question again, because the first one has already been
    // asked about.
    Touch(Cell(3, "BtnSkin"));
    Touch(Shop->Content()->Need("BtnBack"));
    question = Windows().FindUIView<DressUpShopExitTipsWindow>();
    ASSERT_TRUE(question) << "this one is another";
    Touch(question->Content()->Need("ExitTipsPanel/BtnBuy"));
    Pass(2);
    EXPECT_FALSE(Shop);
    EXPECT_EQ(Coins(), 180);

    Enter();
    Touch(Cell(2, "BtnSkin"));
    // The first close brings up the question, the second closes the question, the third closes the
    // shop. The loop looks at Shop before each round, so it stops as soon as the window is gone.
    for (int i = 0; i < 3 && Shop; ++i) {  // as the back key does
        Windows().GetTopWindow().As<IClosableWindow>()->CloseWindow();
        Pass(1);
    }
    EXPECT_FALSE(Shop) << "back, no, and back again means it";
}

TEST_F(ShopVisit, TheFirstDressIsAPresent) {
    // The steps awaited below can play only if guides are not skipped, so this is switched off
    // before the shop opens.
    DebugProfile::IsSkipAllGuide = false;
    Guides().Init();
    Guides().Reset();
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Enter("Shoes");
    // The game ends, and the pet has a new hat.
    EXPECT_GT(Coins(), 0);
    Windows().DestroyAllWindows();
    // Takes back the whole gift. With the purse at zero, a second gift on the next visit would
    // show at once.
    Profile<CurrencyProfile>()->AddCurrencyNumById(DressCoin, -static_cast<int>(Coins()));
    Enter("Shoes");
    EXPECT_EQ(Coins(), 0) << "it is given once";
    auto tabs = Shop->Content()->Need<UIList>("CompDressUpShop/GroupLabelList");
    // Returns after its 200 steps even if the guide has not begun; the checks at the end of the
    // test notice that.
    auto wait = [](int step) {
        for (int i = 0; i < 200 && !Guides().CheckGuideIsPlayingById(step); ++i) Frame::Step(Step);
        for (int i = 0; i < 60; ++i) Frame::Step(Step);  // until the hand is there
    };
    wait(3220242);
    Save("ShopLesson");
    Touch(tabs->ItemAt(3));
    wait(3220243);
    Touch(Cell(0, "BtnSkin"));
    wait(3220244);
    Touch(Cell(0, "BtnBuy"));
    Pass(2);
    EXPECT_TRUE(Profile<ClosetProfile>()->HasItem(Garments::LessonDress));
    // She entered with nothing and ends with nothing, yet owns the dress: the lesson leaves no
    // coins over.
    EXPECT_EQ(Coins(), 0);
    EXPECT_TRUE(Guides().CheckGuideComplete(3220242));
    EXPECT_FALSE(Guides().IsInGuide());
}

TEST_F(ShopVisit, TheSaleHangsInFront) {
    BeginSale();
    Enter("Outfit");
    Save("ShopSale");
    auto outfits = Shop->Content()->Need<UIList>("CompDressUpShop/CompOutfitSkinList/OutfitSkinList");
    auto first = outfits->ItemAt(0);
    EXPECT_EQ(first.As<UIComponent>()->Need("CompTime/TextTime")->Text(), "1d 0h");
    // A glow needs both a visible node and something in it, since an empty node may be visible
    // too.
    auto glows = [&](int index) {
        auto place = outfits->ItemAt(index).As<UIComponent>()->Need<UIGraph>("GraphEffectNode");
        return place->IsVisible() && place->Content();
    };
    // Touching the same cell puts the outfit on, takes it off and puts it on again. Its neighbour
    // has to stay dark throughout.
    for (bool isWorn : {true, false, true}) {
        Touch(first.As<UIComponent>()->Need("BtnSkin"));
        EXPECT_EQ(glows(0), isWorn);
        EXPECT_FALSE(glows(1));
    }
    Save("ShopSaleWorn");
    Windows().DestroyAllWindows();
    EXPECT_TRUE(Profile<FashionSaleProfile>()->CheckAutoOpenPreviewWindow());
    Open<FashionSalePreviewWindow>();
    Pass(1);
    Save("ShopSalePreview");
    EXPECT_FALSE(Profile<FashionSaleProfile>()->CheckAutoOpenPreviewWindow()) << "once is enough";
}

TEST_F(ShopVisit, Everything) {
    // The closet gets the single pieces; rows that are whole outfits are left out.
    for (const ClothingEntry& row : Config<ClothingConfig>().AllEntries())
        if (!row.IsOutfit()) Profile<ClosetProfile>()->AddItem(row.Id, false, false);
    Enter("Outfit");
    Touch(Shop->Content()
              ->Need<UIList>("CompDressUpShop/CompOutfitSkinList/OutfitSkinList")
              ->ItemAt(1)
              .As<UIComponent>()
              ->Need("BtnSkin"));
    Save("ShopOwned");
    Windows().DestroyAllWindows();
    Enter("Hair");
    Save("ShopHair");
    Windows().DestroyAllWindows();
    Open<ClothingTokenHelpWindow>();
    Pass(1);
    Save("HelpDressCoins");
}

TEST_F(ShopVisit, AStoryLetsHerTryNewClothes) {
    auto window = Open<TryItDressUpWindow>(TryItDressUpWindowData{});
    Task<> shown = window->WaitShowEnd();
    for (int i = 0; i < 300 && !shown.IsDone(); ++i) Pass(Step);
    EXPECT_FALSE(window->Content()->Need("CharacterNode")->IsShown());
    window->StartTryItDressUp();
    Pass(0.5);
    Save("TryIt");
    // The wait begins before the tap, so that the tap has something to end.
    Task<> ended = window->WaitClickContinueButton();
    Touch(window->Content()->Need("BtnContinue"));
    Pass(1);
    EXPECT_TRUE(ended.IsDone());
    // The button ends the wait but leaves the window open, so closing it is up to the caller.
    window->OnClose();
    Pass(0.2);
    EXPECT_FALSE(window);
}

}  // namespace
}  // namespace Game
