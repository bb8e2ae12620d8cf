// The home of the pets, as a player uses it.
#include "Engine/Core/Guard.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetHomeHelpWindow.h"
#include "Game/PetHome/PetHomeWindow.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetPropPurchaseWindow.h"
#include "Game/PetHome/PetPurchaseWindow.h"
#include "Game/PetHome/PetUpgradeLevelWindow.h"
#include "Game/PetHome/Pets.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

constexpr int Corgi = Pets::First, Koala = 26002001, Biscuit = 12050151;

class PetHome : public testing::Test, public GameWindows {
protected:
    // Pets is already set here, because member initializers run before the constructor's body. The
    // corgi gets its fragments before it is made the home pet.
    PetHome() {
        Pets->AddFragment(Corgi, 15);
        Profile<PlayerProfile>()->SetHomePetId(Corgi);
        Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::Gem, 1000);
    }
    // Open() may return while the window is still on its way in, so three seconds pass before a
    // test touches it.
    Handle<PetHomeWindow> Come(PetHomeWindowData data = {}) {
        auto window = Open<PetHomeWindow>(data);
        Pass(3);
        return window;
    }
    int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    Handle<PetProfile> Pets = Profile<PetProfile>();
};

TEST_F(PetHome, ToysAnswerATouch) {
    auto home = Come();
    auto toys = home->Content()->Need<UIComponent>("CompToys");
    Tap(toys->Need("BtnToys"));
    // Looks while the toys are still swinging. The angles are taken as absolute values, since the
    // swing may be to either side at that moment.
    Pass(0.22);
    EXPECT_GT(std::abs(toys->Need("Ball")->Rotation()), 10);
    EXPECT_GT(std::abs(toys->Rotation()), 2);
    Save("PetHome_Toys");
}

TEST_F(PetHome, ThePetIsFedAndDressed) {
    Profile<ConsumablesProfile>()->AddConsumable(Biscuit, 1);
    // Low enough for the hunger button to show. The one biscuit then lifts the energy from 5 to
    // 15, and the button goes away.
    Pets->SetPetEnergy(Corgi, 5);
    auto home = Come();
    EXPECT_EQ(home->CurrentDisplayPetId(), Corgi);
    EXPECT_TRUE(home->Pet());
    Save("PetHome_Hungry");

    Tap(home->Content()->Need("CompPetEnergy/BtnHungerTips"));
    Pass(0.5);
    Save("PetHome_Food");
    Tap(home->Content()->Need("CompPetEnergy/CompPetFeed/BtnFeed1"));
    Pass(0.5);
    EXPECT_EQ(Pets->QueryPetItemById(Corgi)->Energy, 15);
    EXPECT_FALSE(home->Content()->Need("CompPetEnergy/BtnHungerTips")->IsVisible());
    // The same button again, but the only biscuit has been eaten, so the tap leads to the shop
    // instead of feeding.
    Tap(home->Content()->Need("CompPetEnergy/CompPetFeed/BtnFeed1"));
    Pass(1);
    auto sale = Windows().FindUIView<PetPropPurchaseWindow>();
    ASSERT_TRUE(sale) << "the plate is empty";
    Save("PetHome_FoodShop");
    const int64_t before = Gems();
    Tap(sale->Content()->Need("CompPropPurchase/BtnPrice"));
    Pass(4);
    EXPECT_EQ(Gems(), before - 9);
    // The count was 0 after the feeding, so these three are what the 9 gems bought.
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Biscuit), 3);
    EXPECT_FALSE(Windows().FindUIView<PetPropPurchaseWindow>());

    Tap(home->Content()->Need("CompPetRightPanel/BtnPetDressUp"));
    Pass(2);
    auto clothes = home->Content()->Need<UIList>("CompPetRightPanel/CompPetDressUp/SkinList");
    ASSERT_GT(clothes->ChildCount(), 0);
    // Must be read before the tap. The first entry of the list is something the pet already wears,
    // so touching it takes it off and the number falls by one.
    const size_t worn = home->Pet()->InUsePetClothingItems().size();
    Tap(clothes->ChildAt(0).As<UIComponent>()->Need("BtnSkin"));
    Pass(2);
    EXPECT_EQ(home->Pet()->InUsePetClothingItems().size(), worn - 1) << "what it wears comes first";
    Save("PetHome_Clothes");
    Tap(home->Content()->Need("CompTopLeft/BtnBack"));
    Pass(2);
    EXPECT_FALSE(Windows().FindUIView<PetHomeWindow>());
}

TEST_F(PetHome, ALockedPetIsBoughtAndComesOutOfItsCard) {
    // The koala is not owned yet, so the window opens on it with no pet on the stage and an unlock
    // button instead.
    auto home = Come({.InitSelectedPetId = Koala});
    EXPECT_FALSE(home->Pet());
    Save("PetHome_Locked");
    Tap(home->Content()->Need("CompMiddle/BtnUnlock"));
    Pass(1);
    auto sale = Windows().FindUIView<PetPurchaseWindow>();
    ASSERT_TRUE(sale);
    Save("PetHome_Sale");
    const int64_t before = Gems();
    Tap(sale->Content()->Need("CompPetPurchase/BtnPurchasePet"));
    Pass(4);
    EXPECT_EQ(Gems(), before - 120);
    EXPECT_TRUE(Pets->CheckContainsPet(Koala));
    // The profile owns the koala as soon as the purchase is through, but the window still shows
    // its card after four seconds. Six more seconds let the card finish and the pet step out, so
    // ownership and what is on the stage have to be checked separately.
    EXPECT_FALSE(home->Pet()) << "it comes after its card";
    Save("PetHome_Card");
    Pass(6);
    EXPECT_TRUE(home->Pet());
    Save("PetHome_New");
    Tap(home->Content()->Need("CompMiddle/BtnCarried"));
    EXPECT_EQ(Profile<PlayerProfile>()->HomePetId, Koala);
}

TEST_F(PetHome, ItsPanelStaysAtTheEdgeOfAWindowThatChanges) {
    auto home = Come({});
    auto panel = home->Content()->Need<UIComponent>("CompPetRightPanel");
    // The distance from the panel's left side to the right edge of the content. It has to stay the
    // same when the width changes, whereas X itself has to move.
    const float before = home->Content()->Width(), edge = before - panel->X();
    // Gives the phone a new shape. Size and safe area are set before ScreenChanged() is called, so
    // that whatever answers it finds the new measures, and half a second lets the layout settle.
    auto shape = [this](int width, int height) {
        Phone.ScreenSize = {static_cast<float>(width), static_cast<float>(height)};
        Phone.SafeArea = {0, 0, Phone.ScreenSize.X, Phone.ScreenSize.Y};
        Phone.ScreenChanged();
        Renderer::SetWindowSize(width, height);
        Pass(0.5);
    };
    // A copy, since shape() overwrites Phone.ScreenSize. The guard below puts the old size back
    // even when an ASSERT leaves the test early, so the next test doesn't start on a changed
    // screen.
    const Vec2 screen = Phone.ScreenSize;
    AtScopeEnd back([&] { shape(static_cast<int>(screen.X), static_cast<int>(screen.Y)); });
    shape(1600, 1080);
    // With an unchanged width the checks below would pass without proving a thing.
    ASSERT_NE(home->Content()->Width(), before);
    // Opening the clothes moves the panel after the change of shape, so its place is checked
    // against the new width and not the one it was built with.
    Tap(panel->Need("BtnPetDressUp"));
    Pass(2);
    EXPECT_NEAR(home->Content()->Width() - panel->X(), edge, 1);
    EXPECT_LT(panel->X() + panel->Width(), home->Content()->Width());
}

TEST_F(PetHome, APetThatCameMeanwhileIsNotSold) {
    // The sale is opened while the koala is still missing, and the fragments then unlock it behind
    // the open window. The tap must look at the profile again: no gems are taken, and the handle
    // is empty because the window has closed.
    auto sale = Open<PetPurchaseWindow>({Koala, PetPurchaseWindowOpenSource::PetHomeWindow});
    Pass(1);
    Pets->AddFragment(Koala, 100);
    ASSERT_TRUE(Pets->CheckContainsPet(Koala));
    const int64_t before = Gems();
    Tap(sale->Content()->Need("CompPetPurchase/BtnPurchasePet"));
    Pass(2);
    EXPECT_EQ(Gems(), before);
    EXPECT_FALSE(sale);
}

TEST_F(PetHome, APetGrowsBeforeThePlayersEyes) {
    Pets->AddFragment(Corgi, 40);
    // Captured by reference in the callback, so it is declared before the window that calls it.
    bool isClosed = false;
    auto feast = Open<PetUpgradeLevelWindow>(PetUpgradeLevelWindowData{
        .FragmentId = PetInfoController().QueryFragmentIdById(Corgi), .RewardFragmentAmount = 40, .CloseCallBack = [&] {
            isClosed = true;
        }});
    Pass(1.2);
    Save("PetFeast_Card");
    // An early attempt to close, while the card is still showing. It must not run the callback;
    // that happens after the growth has been shown and the continue button is touched.
    feast->CloseWindow();
    EXPECT_FALSE(isClosed) << "nothing to see yet";
    Pass(8);
    Save("PetFeast");
    Tap(feast->Content()->Need("BtnContinue"));
    Pass(2);
    EXPECT_TRUE(isClosed);
}

TEST_F(PetHome, ExplainsItselfInFourPictures) {
    auto help = Open<PetHomeHelpWindow>();
    Pass(1.5);
    Save("PetHome_Help");
    EXPECT_EQ(help->Content()->Need<UIList>("ListItem")->ChildCount(), 4);
}

}  // namespace
}  // namespace Game
