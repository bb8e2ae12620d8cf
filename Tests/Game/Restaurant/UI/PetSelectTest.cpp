/*
 * Tests the panel where the player picks a pet before a level, and the windows that offer food to
 * a hungry one. The fixture loads three pets, two skills and two foods; Own and the profiles set
 * up what the player has, and Look then builds a fresh panel from that state. Play presses through
 * the panel's check and reports the pet that ended up in the shared LevelInfo. Since the panel
 * takes its state when it is built, most tests prepare the profiles first and call Look
 * afterwards.
 */
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/LevelSelect/PetEnergyNotEnoughTipsWindow.h"
#include "Game/Restaurant/UI/LevelSelect/PetEnergySupplementWindow.h"
#include "Game/Restaurant/UI/LevelSelect/PetSelectComponent.h"
#include "Game/Restaurant/UI/LevelSelect/PetSelectInfo.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {
namespace {

class PetSelect : public WindowWorld {
protected:
    static constexpr int Dog = 26001001, Cat = 26001002, Bear = 26002001, Biscuit = 12050151, Feast = 12050152;

    PetSelect() {
        Start();
        PersistentObjectLocator::Register(std::make_shared<LevelInfo>());
        // The row that begins with "each" holds values common to the three pets. A pet at level 1
        // has at most 50 energy and pays 10 for a level.
        Use<PetConfig>(R"(
            each MaxLevel=2 UpgradeConsume=10,20 Energy=50,70 EnergyConsumption=10
            26001001 Rarity=1 Size=1 ArtResources=Corgi RecommendedLevels=Like,Dish,Heart
            26001002 Rarity=1 Size=3 ArtResources=Shorthair ObtainSource=STREET
            26002001 Rarity=2 Size=5 ArtResources=Koala)");
        Use<PetSkillConfig>(R"(
            1 PetId=26001001 Effect=AddTips PetLevel=1 TriggerParam=8 EffectParams=2,50 PetSkillName=TIPS
            2 PetId=26001001 Effect=AddCustomerWaitTime PetLevel=1 EffectParams=1.5 PetSkillName=WAIT)");
        Use<ConsumablesConfig>(R"(
            12050151 Effect=PetFood EffectParam=3 Flag=1
            12050152 Effect=PetFood EffectParam=100 Flag=1)");
        Localization::LoadTexts("English", "TIPS \"{0} tip {1}%\"\nWAIT \"{0} s\"\nSTREET \"From the street\"");
        Profile<SystemProfile>()->Unlock(Systems::Pets);
        AddContent("GameLevelPackage");
        AddContent("PetEnergySupplementWindowPackage");
    }
    // Ten fragments are exactly the first step of UpgradeConsume, so an owned pet stands at level
    // 1 with its energy full at 50.
    void Own(std::initializer_list<int> pets) {
        for (int id : pets) Profile<PetProfile>()->AddFragment(id, 10);
    }
    // The remembered pet is written before the panel exists, because the panel picks its starting
    // place from it. An earlier panel is disposed first, so a test can look again after changing
    // the profiles.
    void Look(int remembered = 0) {
        Profile<PlayerProfile>()->SetLevelPetId(remembered);
        if (Panel) Panel->Dispose();
        Panel = UIPackage::Create<PetSelectComponent>("ui://GameLevelPackage/CompPetSelect");
        Root.Add(Panel);
        Panel->Initialize().Detach();
        Info = Panel->Need<PetSelectInfo>("CompPetInfo");
        Pass(0.1);
    }
    // What pressing Play does: whether the level starts, and with whom.
    std::pair<bool, int> Play() {
        // -1 marks the pet as not written. That keeps a refused start, which leaves -1, apart from
        // a start without a pet, which writes 0.
        Pet() = -1;
        bool starts = Panel->CheckSelectPet();
        Pass(0.5);
        return {starts, Pet()};
    }
    static int& Pet() { return PersistentObjectLocator::Get<LevelInfo>().PetId; }
    static int Energy(int pet) { return Profile<PetProfile>()->QueryPetItemById(pet)->Energy; }
    int Held(int food) { return Profile<ConsumablesProfile>()->GetCount(food); }
    Handle<UIList> List() { return Panel->Need<UIList>("CompPetList/PetList"); }
    // Neighbouring pets lie 436 apart. A scroll position of 872 gives 872 / 436 + 1 = 3, the same
    // number that ChildAt takes for the pet in the middle.
    int Centred() { return static_cast<int>(std::lround(List()->Scroll()->Position().X / 436)) + 1; }

    static constexpr std::pair<bool, int> Stays{false, -1}, Alone{true, 0};
    Handle<PetSelectComponent> Panel;
    Handle<PetSelectInfo> Info;
};

TEST_F(PetSelect, BeginsWithTheRememberedPetOrElseTheLastOne) {
    Own({Dog});  // locked ones come first: cat, bear, dog
    // Neither 0 nor 999 is a pet of the table, so both fall back to the last place, which is the
    // owned dog.
    for (auto [remembered, place] : {std::pair{0, 3}, {Cat, 1}, {Bear, 2}, {Dog, 3}, {999, 3}}) {
        Look(remembered);
        EXPECT_EQ(Centred(), place) << remembered;
        EXPECT_EQ(Panel->Need("BtnArrowLeft")->IsVisible(), place > 1);
        EXPECT_EQ(Panel->Need("BtnArrowRight")->IsVisible(), place < 3);
        EXPECT_FLOAT_EQ(List()->ChildAt(place)->Scale().X, 1.24f);
        EXPECT_FLOAT_EQ(List()->ChildAt(place - 1)->Scale().X, 0.7f);
    }
}

TEST_F(PetSelect, TheOneInTheMiddleHidesItsNeighbours) {
    Own({Dog, Cat, Bear});
    Look(Cat);
    // The place is hidden in the red channel, so a vertex found in the draw list can be traced
    // back to its pet by colour alone.
    auto colorOf = [](int place) { return Color::Bytes(static_cast<uint8_t>(place), 90, 200); };
    for (int place : {1, 2, 3}) {
        Handle<UIGraph> mark = new UIGraph;
        mark->SetSize({600, 100});
        mark->DrawRect(0, White, colorOf(place));
        List()->ChildAt(place).As<UIComponent>()->Add(mark);
    }
    DrawList drawn;
    Panel->DrawIn(drawn, {});
    std::vector<int> order;
    // Walking the indices gives the order of drawing, and repeats of the same mark in a row are
    // folded into one entry. What comes last lies on top, so the middle pet, 2, must end the list.
    for (uint32_t index : drawn.Indices())
        for (int place : {1, 2, 3})
            if (drawn.Vertices()[index].Tint == colorOf(place).Packed() && (order.empty() || order.back() != place))
                order.push_back(place);
    EXPECT_EQ(order, (std::vector{1, 3, 2}));
}

TEST_F(PetSelect, PlayTakesThePetAndItsEnergy) {
    Own({Dog, Cat});
    Look(Dog);
    EXPECT_EQ(Play(), std::pair(true, Dog));
    EXPECT_EQ(Energy(Dog), 40);
    // With the bear locked the order is bear, dog, cat. The dog is in place 2, and one step to the
    // right brings the cat to place 3.
    Tap(Panel->Need("BtnArrowRight"));
    Pass(1);
    EXPECT_FLOAT_EQ(List()->ChildAt(3)->Scale().X, 1.24f) << "it rests in the middle";
    EXPECT_EQ(Play(), std::pair(true, Cat));
    EXPECT_EQ(Profile<PlayerProfile>()->LevelPetId, Cat);
}

TEST_F(PetSelect, NobodyComesAlongBeforeThereArePets) {
    Profile<SystemProfile>()->QueryEntryById(Systems::Pets)->IsUnLock = false;
    Look();
    EXPECT_EQ(Play(), Alone);
    EXPECT_FALSE(Info->Need("BtnUnlock")->IsVisible());
}

TEST_F(PetSelect, AHungryPetIsOfferedFoodAndThenStaysAtHome) {
    Own({Dog});
    // 9 is one short of the 10 that a level costs, the highest energy at which the pet is still
    // hungry.
    Profile<PetProfile>()->SetPetEnergy(Dog, 9);
    Look();
    EXPECT_TRUE(Info->Need("BtnHungerTips")->IsVisible());
    // The first press is answered with the food panel and the level does not start. The second
    // press counts as a refusal: the level starts without the pet, its energy stays untouched, and
    // it is still the remembered one.
    EXPECT_EQ(Play(), Stays);
    EXPECT_TRUE(Info->IsShowPetFeedPanel());
    EXPECT_EQ(Play(), Alone);
    EXPECT_EQ(Energy(Dog), 9);
    EXPECT_EQ(Profile<PlayerProfile>()->LevelPetId, Dog);
    // A new panel is built here, so the refusal has to be kept somewhere that outlives the old
    // one.
    Look();
    EXPECT_EQ(Play(), Alone) << "the answer is known";
}

TEST_F(PetSelect, ALockedPetGivesWayToOneThatCanCome) {
    Own({Dog, Bear});
    // An empty bear leaves the dog as the only owned pet that can pay for the level. The first
    // press on the locked cat is refused, and the second takes the dog.
    Profile<PetProfile>()->SetPetEnergy(Bear, 0);
    Look(Cat);
    EXPECT_EQ(Play(), Stays);
    EXPECT_EQ(Play(), std::pair(true, Dog));
}

TEST_F(PetSelect, WhoHasNoPetStillGetsIntoTheLevel) {
    Look();
    EXPECT_EQ(Play(), Alone);
}

TEST_F(PetSelect, FoodRaisesTheEnergyUpToTheMost) {
    Own({Dog});
    // 8 and a biscuit's 3 make 11, which is over the cost of 10, so one biscuit is enough to end
    // the hunger.
    Profile<PetProfile>()->SetPetEnergy(Dog, 8);
    Profile<ConsumablesProfile>()->AddConsumable(Biscuit, 2);
    Look();
    Tap(Info->Need("BtnHungerTips"));
    Pass(0.5);
    ASSERT_TRUE(Info->IsShowPetFeedPanel());
    EXPECT_FALSE(Info->Need("ComPetName")->IsVisible());
    Tap(Info->Need("CompPetFeed/BtnFeed2"));  // there is none of it
    EXPECT_EQ(Energy(Dog), 8);
    Tap(Info->Need("CompPetFeed/BtnFeed1"));
    EXPECT_EQ(Energy(Dog), 11);
    EXPECT_EQ(Held(Biscuit), 1);
    EXPECT_EQ(Info->Need("BtnEnergy/TextEnergyAdd")->Text(), "+3");
    EXPECT_FALSE(Info->Need("BtnHungerTips")->IsVisible());
    // The energy in the profile changes at once, while the bar gets a second to reach the new
    // value.
    Pass(1);
    EXPECT_EQ(Info->Need<UIProgressBar>("BtnEnergy/ProBarEnergy")->Value(), 11);
    EXPECT_EQ(Play(), std::pair(true, Dog));
}

TEST_F(PetSelect, TheFoodClosesWithATouchBesideIt) {
    Own({Dog, Cat});
    Profile<PetProfile>()->SetPetEnergy(Dog, 8);
    Look(Dog);
    // The panel does not hear touches elsewhere by itself; its owner passes them on. The test
    // plays that owner, and the listener is bound to the panel's life.
    Root.OnTouchBegin.Add(Panel.Life(), [this] { Panel->OnTouchBegin(); });
    Tap(Info->Need("BtnEnergy"));
    Pass(0.5);
    // A second touch on the energy button must leave the food open. Only the touch on the arrow,
    // outside the food, closes it.
    Tap(Info->Need("BtnEnergy"));
    EXPECT_TRUE(Info->IsShowPetFeedPanel());
    Tap(Panel->Need("BtnArrowRight"));
    Pass(1);
    EXPECT_FALSE(Info->IsShowPetFeedPanel());
    EXPECT_FALSE(Info->Need("CompPetFeed")->IsVisible());
    EXPECT_TRUE(Info->Need("ComPetName")->IsVisible());
}

TEST_F(PetSelect, DetailsTellWhatThePetIsGoodFor) {
    Own({Dog, Bear});
    Look(Dog);
    Handle<UIList> skills = Info->Need<UIList>("ListSkill");
    ASSERT_EQ(skills->ChildCount(), 2);
    // The waiting skill is listed first although its row comes second. EffectParams fill the
    // placeholders in order, so 2,50 becomes "2 tip 50%".
    EXPECT_EQ(skills->ChildAt(0).As<UIComponent>()->Need("TextSkill")->Text(), "1.5 s");
    EXPECT_EQ(skills->ChildAt(1).As<UIComponent>()->Need("TextSkill")->Text(), "2 tip 50%");
    EXPECT_EQ(Info->Need<UIList>("ListLevelLimit")->ChildCount(), 3);
    EXPECT_EQ(Info->Need("LevelLimitBg")->Width(), 268);
    EXPECT_EQ(Info->Need("ComPetName")->Y(), -600);

    Look(Cat);
    EXPECT_EQ(Info->Need("ComPetName/TextPetName")->Text(), "???");
    EXPECT_EQ(Info->Need("TextPetLock")->Text(), "From the street");
    EXPECT_FALSE(Info->Need("BtnEnergy")->IsVisible());

    Look(Bear);  // it can't do anything
    EXPECT_EQ(Info->Need("TextPetLock")->Text(), StringUtils::GetLocalizedString("PET_NO_SKILL"));
    EXPECT_TRUE(Info->Need("TextPetLock")->IsVisible());
    EXPECT_EQ(Info->Need("ComPetName")->Y(), -880);
    EXPECT_EQ(Info->Need("CompPetFeed")->Y(), -970);
}

TEST_F(PetSelect, AnUnlockedPetTakesTheShapesPlace) {
    Own({Dog});
    Look(Cat);
    // The cat is given after Look, so the panel still shows it as locked. The unlock effect has to
    // bring the panel up to date, with touch switched off until it has ended.
    Own({Cat});
    Panel->CheckPlayPetUnlockEffect().Detach();
    EXPECT_FALSE(UITouchController::IsEnabled());
    Pass(0.5);
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_FALSE(List()->ChildAt(1).As<UIComponent>()->Need("Lock")->IsVisible());
    EXPECT_EQ(Info->Page("PetUnlock"), "Unlock");
}

TEST_F(PetSelect, AHungryPetIsFedOrLeftAtHomeInItsOwnWindow) {
    Own({Dog});
    Profile<PetProfile>()->SetPetEnergy(Dog, 0);
    Profile<ConsumablesProfile>()->AddConsumable(Feast, 1);
    std::vector<int> entered;
    // The callback records each entry into the level, so the list shows both how often it was
    // called and with which pet.
    PetEnergyNotEnoughTipsWindowData data{Dog, [&](int pet) { entered.push_back(pet); }};

    auto tips = Open<PetEnergyNotEnoughTipsWindow>(data);
    Pass(1);
    Tap(tips->Content()->Need("BaseNode/BtnFeedPet"));
    Pass(1);
    auto food = Windows().FindUIView<PetEnergySupplementWindow>();
    ASSERT_TRUE(food);
    Tap(food->Content()->Need("BaseNode/BtnProp2"));
    Pass(1);
    // The feast is worth 100, but the energy stops at the level's maximum of 50.
    EXPECT_EQ(Energy(Dog), 50);
    // The handles turn false once their windows are gone, so these lines check that feeding closes
    // both windows without entering the level.
    EXPECT_FALSE(food);
    EXPECT_FALSE(tips);
    EXPECT_EQ(entered.size(), 0u);

    tips = Open<PetEnergyNotEnoughTipsWindow>(data);
    Pass(1);
    Handle<UIObject> alone = tips->Content()->Need("BaseNode/BtnEnterLevel");
    // Two clicks arrive before the window has had time to close. The level must still be entered
    // once, with 0 for no pet.
    alone->FireClick();
    alone->FireClick();
    Pass(1);
    EXPECT_FALSE(tips);
    EXPECT_EQ(entered, std::vector{0});
}

}  // namespace
}  // namespace Game
