/*
 * Loses levels and follows what comes next: the highlight on the place of the loss, the offer to
 * run on, the end window, and from there a new try or the town. Lose() forces a result and waits
 * for the offer, while one test loses by real mistakes. Offer() and End() look their windows up
 * anew on each call, so they are empty once a window has closed. Boosters, gems, coins and hearts
 * are held in shared profiles and the energy manager, so a test sets the amounts it depends on.
 */
#include <set>

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Customer/LostCustomerMessages.h"
#include "Game/Restaurant/LevelEndMessages.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/Manager/LevelOpening.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/RestaurantEntity/BurntFoodMessages.h"
#include "Game/Restaurant/UI/GameFail/CompUpgradeNode.h"
#include "Game/Restaurant/UI/GameFail/GameFailReason.h"
#include "Game/Restaurant/UI/GameFail/GameFailReasonWindow.h"
#include "Game/Restaurant/UI/GameFail/GameFailWindow.h"
#include "Game/Restaurant/UI/GameFail/GameLevelFailWindow.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

class LostLevel : public testing::Test, protected ScriptedPlayer {
protected:
    static constexpr int Hourglass = 12030111, Doorbell = 12030121, SecondChance = 12030131;

    // As if the level had come to this end by itself.
    Handle<GameFailReasonWindow> Lose(LevelResult result) {
        // A level that is already running is kept, so a test can enter one, prepare it and then
        // lose it.
        if (!Level() || !Level()->IsRunning()) Enter(21001010);
        Pass(1.2);
        Settings::Set("Result", EnumName(result));
        // The offer comes some time after the result, so it is polled for up to 10 seconds. If it
        // never comes, the handle returned is empty, which is why callers assert on it.
        for (int i = 0; i < 10 && !Offer(); ++i) Pass(1);
        Pass(0.5);
        return Offer();
    }
    static Handle<GameFailReasonWindow> Offer() {
        return Windows().FindUIView("GameFailReasonWindow").As<GameFailReasonWindow>();
    }
    static Handle<GameLevelFailWindow> End() {
        return Windows().FindUIView("GameLevelFailWindow").As<GameLevelFailWindow>();
    }
    template <class T = UIObject>
    static Handle<T> Part(const std::string& name) {
        // Needs an open offer, since the handle is used without a check.
        return Offer()->Content()->Need<T>("BaseInfo/" + name);
    }
    static void Own(int booster, int count) { Profile<ConsumablesProfile>()->GetOrCreateEntry(booster)->Count = count; }
    static int Held(int booster) { return Profile<ConsumablesProfile>()->GetCount(booster); }
    static void SetGems(int gems) { Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, gems); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumByType(CurrencyType::Gem); }
};

TEST_F(LostLevel, ShowsWhereItWasLostAndThenGoesOn) {
    Enter(21001010);
    // Time for a guest to arrive, as one who is waiting is needed below.
    Pass(12);
    // The six cases take about 23 seconds together, and the level must not move on or end by
    // itself meanwhile.
    Level()->ChangeStatus(LevelStatus::Paused);
    auto highlight = SceneObject::FindComponent<GameFailReason>();
    Handle<SceneObject> dish = SceneObject::Create("Dish");
    dish->SetPosition(Vec3{3, -2, 0});
    Handle<SceneObject> goal = Level()->TargetHud->GoalItemTrans();
    // Measured before the first highlight, so all cases at the goal are held against the same
    // place.
    Vec2 goalPlace = goal->Get<CanvasRect>()->WorldBox().Center();
    struct Case {
        LevelResult Result;
        Vec2 Place, Mask;
        const char* Text;
    };
    auto burn = [&](Handle<SceneObject> at) {
        Messages().DispatchMessage(MessageKey::BaseProductEntity_Burnt, Handle<ProductHolder>(), 1, at);
    };
    // The message about the lost level carries just the result and a callback. The highlight has
    // to remember the place from these earlier messages.
    burn(dish);
    Handle<CustomerEntity> guest = Level()->CustomerManager->GetWaitingCustomers().at(0);
    Messages().DispatchMessage(MessageKey::CustomerEntity_FailToLeave, guest->Id, 1, guest->Owner());
    // With no throw reported, the highlight falls back to the middle of the camera. For the lost
    // guest it points at the middle of the drawn figure, not at the object's own position.
    const Case cases[] = {
        {LevelResult::TimeOverFail, goalPlace, {450, 110}, "FAILED_TIPS_GOLDS"},
        {LevelResult::Burned, {3, -2}, {384, 384}, "FAILED_TIPS_CASSEROLE"},
        {LevelResult::ThrowAway, Camera::Main()->Center(), {384, 384}, "FAILED_TIPS_THROW"},  // nobody knows where
        {LevelResult::LostCustomer, BoundsOf(*guest->SkeletonAni->Owner()).Center(), {384, 384}, "FAILED_TIPS_ANGRY"},
        {LevelResult::CustomerOverFail, goalPlace, {450, 110}, "FAILED_TIPS_GOLDS"},
        {LevelResult::LostAllHp, goalPlace, {430, 140}, "EVENT_TITLE_LOST_ENERGY"},
    };
    Vec2 maskAtGoal;
    for (const Case& one : cases) {
        SCOPED_TRACE(EnumName(one.Result));
        int calls = 0;
        Callback goOn = [&] { ++calls; };
        Messages().DispatchMessage(MessageKey::LevelManager_GameSettlementFail, one.Result, goOn);
        Pass(0.5);
        EXPECT_FALSE(UITouchController::IsEnabled());
        Vec2 place = highlight->HighLightGo->Position().XY(), mask = highlight->MaskRectTrans->Position;
        EXPECT_NEAR(place.X, one.Place.X, 0.1);
        EXPECT_NEAR(place.Y, one.Place.Y, 0.1);
        EXPECT_EQ(highlight->MaskRectTrans->Size, one.Mask);
        EXPECT_EQ(highlight->TextDes->Text, StringUtils::GetLocalizedText(one.Text));
        // The first and the fifth case both mark the goal. Comparing their masks shows whether the
        // cases in between have left it shifted.
        if (one.Result == LevelResult::TimeOverFail) maskAtGoal = mask;
        if (one.Result == LevelResult::CustomerOverFail) EXPECT_EQ(mask, maskAtGoal) << "it has drifted";
        // The game may go on only after the highlight: no call after 0.5 seconds, one after 3.8.
        EXPECT_EQ(calls, 0);
        Pass(3.3);
        EXPECT_EQ(calls, 1);
        EXPECT_FALSE(highlight->Root->IsActive());
        EXPECT_TRUE(UITouchController::IsEnabled());
    }
}

TEST_F(LostLevel, RunsOnWithWhatWasSpent) {
    struct Case {
        LevelResult Result;
        int Booster, Owned, Gems;
        const char* Button;
    };
    // The first case uses one of two owned boosters and the second buys one with gems.
    for (const Case& one : {Case{LevelResult::TimeOverFail, Hourglass, 2, 0, "BtnUse"},
                            Case{LevelResult::Burned, SecondChance, 0, 100, "BtnBuy"}}) {
        SCOPED_TRACE(EnumName(one.Result));
        Own(one.Booster, one.Owned);
        SetGems(one.Gems);
        // The second case goes on in the level that the first one saved, because Lose() doesn't
        // enter a new one while a level runs.
        ASSERT_TRUE(Lose(one.Result));
        Handle<UIObject> button = Part(one.Button);
        EXPECT_TRUE(button->IsVisible());
        float seconds = Level()->RemainingTime();
        // Impatient tapping must not pay twice. The button may vanish after the first tap, so the
        // handle is checked each time.
        for (int i = 0; i < 3 && button; ++i) Tap(button);
        Pass(4);
        EXPECT_FALSE(Offer());
        EXPECT_TRUE(Level()->IsRunning());
        EXPECT_TRUE(UITouchController::IsEnabled());
        // Of two owned boosters one is left. A bought one is used at once, so none remains.
        EXPECT_EQ(Held(one.Booster), std::max(one.Owned - 1, 0));
        // Gems are charged only if no booster was owned.
        int price = one.Owned ? 0 : Config<ConsumablesConfig>().GetPropPrice(one.Booster);
        EXPECT_EQ(Gems(), one.Gems - price);
        // Still more than 5 seconds ahead, although 4 have passed since the tap.
        if (one.Booster == Hourglass) EXPECT_GT(Level()->RemainingTime(), seconds + 5);
    }
}

// By playing badly, not by a switch.
TEST_F(LostLevel, CanBeLostAgainAfterAnotherChance) {
    constexpr int meat = 23000102;
    // The meat is put on and then left alone until it burns.
    auto fry = [this] {
        Pass(5);
        Fetch({meat}, {});
    };
    // The 25 seconds let the meat burn first, so what the player then does with it counts as
    // throwing food away.
    auto throwAway = [&] {
        fry();
        Pass(25);
        Act();
    };
    struct Case {
        int Level, Booster;
        std::function<void()> Mistake;
        LevelResult Result;
    };
    // In the first two levels doing nothing is mistake enough: the time runs out or a guest
    // leaves.
    const Case cases[] = {
        {21001003, Hourglass, [] {}, LevelResult::TimeOverFail},
        {21001008, SecondChance, [] {}, LevelResult::LostCustomer},
        {21001005, SecondChance, fry, LevelResult::Burned},
        {21001006, SecondChance, throwAway, LevelResult::ThrowAway},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(EnumName(one.Result));
        Own(one.Booster, 2);
        Enter(one.Level);
        // The same level is lost twice. The second loss shows that the rescue did not switch off
        // the rule that was broken.
        for (int left : {1, 0}) {
            one.Mistake();
            // No result is forced here, so the mistake gets up to two minutes to end the level.
            for (int i = 0; i < 120 && !Offer(); ++i) Pass(1);
            ASSERT_TRUE(Offer());
            EXPECT_EQ(Level()->Result(), one.Result);
            TouchIn("GameFailReasonWindow", "BaseInfo/BtnUse");
            Pass(4);
            EXPECT_TRUE(Level()->IsRunning()) << "with " << left << " boosters left";
            EXPECT_EQ(Held(one.Booster), left);
        }
    }
}

TEST_F(LostLevel, StaysOnOfferUntilItCanBePaid) {
    Own(Doorbell, 0);
    // Too few to buy the booster.
    SetGems(3);
    ASSERT_TRUE(Lose(LevelResult::CustomerOverFail));
    EXPECT_FALSE(Part("BtnUse")->IsVisible());
    EXPECT_FALSE(Part("BtnAD")->IsVisible()) << "no advert is ready";
    Tap(Part("BtnBuy"));
    Pass(2);
    // A purchase that fails takes nothing and leaves the level paused behind the offer.
    EXPECT_EQ(Gems(), 3);
    EXPECT_EQ(Level()->Status(), LevelStatus::Paused);
    ASSERT_TRUE(Offer());

    Profile<ConsumablesProfile>()->AddConsumable(Doorbell);  // got in the shop
    // The open offer must switch from buying to using right away, with no time passing in between.
    EXPECT_TRUE(Part("BtnUse")->IsVisible());
    EXPECT_FALSE(Part("BtnBuy")->IsVisible());
    EXPECT_EQ(Part<UIList>("PropList")->ItemAt(0).As<UIComponent>()->Need("PropCount")->Text(), "1");
    std::vector<std::string> effects;
    for (const auto& level : Part<UIList>("PropList")->ChildrenOf<UIComponent>())
        effects.push_back(level->Need("Effect")->Text());
    EXPECT_EQ(effects, (std::vector<std::string>{"+2", "+5", "+12"})) << "the levels have the same picture";
    Save("OfferLevels");
}

TEST_F(LostLevel, CostsOneHeartUnlessThePetSavesIt) {
    for (bool isSaved : {false, true}) {
        SCOPED_TRACE(isSaved ? "with the pet" : "without");
        Enter(21001010);
        // The pet's skill is meant for difficult levels, so the level has to count as one.
        ASSERT_GE(Level()->LevelInfo()->Diff(), 1);
        // Read after entering, when the heart for this try is already paid. A plain loss therefore
        // leaves the number as it is, and the pet brings one back.
        int hearts = EnergyManager::Instance().PlayerCurrentEnergy;
        // Set on the running level, which Lose() keeps.
        Level()->LevelInfo()->PetId = Pets::First;
        if (isSaved) Level()->LevelStatistics->AddReservePetSkill(PetSkillType::RestoreEnergyWhenPlayAtDifficult, {99});
        int lost = 0;
        Object listener;
        Messages().RegisterMessage(MessageKey::LevelManager_GameFailed, &listener, [&](auto, auto) { ++lost; });
        ASSERT_TRUE(Lose(LevelResult::LostCustomer));
        Save("Offer");
        Tap(Part("BtnClose"));
        // Closing the offer twice in a row must report the loss once.
        PressBack();
        Pass(4);
        EXPECT_FALSE(Offer());
        ASSERT_TRUE(End());
        Save(isSaved ? "LostButHeartSaved" : "Lost");
        EXPECT_EQ(lost, 1);
        EXPECT_EQ(EnergyManager::Instance().PlayerCurrentEnergy, hearts + isSaved);
        auto goals = End()->Content()->Need<UIList>("GameFailPanel/GoalAndLimitList");
        EXPECT_EQ(goals->Count(), 2) << "the goal and the limit";
        Tap(End()->Content()->Need("GameFailPanel/BtnClose"));
        Pass(5);
        EXPECT_EQ(Scene::Active().Name(), "MainTown");
    }
}

TEST_F(LostLevel, AHardOneIsNowAndThenFreeWithTheRightPet) {
    // One try in five should be free, which is 60 of 300. The spread of such a count is about 7,
    // so a margin of 30 hardly ever fails by chance.
    constexpr int Pet = 26003002, Begun = 300;
    // Enough fragments to own the pet.
    Profile<PetProfile>()->AddFragment(Pet, 500);
    auto free = [](int level, int pet) {
        LevelInfo chosen;
        chosen.SetLevelId(level);
        chosen.PetId = pet;
        int all = 0;
        for (int i = 0; i < Begun; ++i) {
            // Filled up before each try, so there is a heart to take and an unchanged number can
            // only mean that the try was free.
            EnergyManager::Instance().ImmediatelyRestoreToMaxEnergy();
            const int hearts = EnergyManager::Instance().PlayerCurrentEnergy;
            LevelOpening::PayHeart(chosen);
            all += EnergyManager::Instance().PlayerCurrentEnergy == hearts;
        }
        return all;
    };
    constexpr int Hard = 21001010, Normal = 21001006;
    // It takes both the hard level and the pet. With one of them missing no try is free.
    EXPECT_NEAR(free(Hard, Pet), Begun / 5, 30);
    EXPECT_EQ(free(Hard, 0), 0);
    EXPECT_EQ(free(Normal, Pet), 0);
}

TEST_F(LostLevel, BreaksNoHeartThatItDidNotTake) {
    for (bool isUnlimited : {false, true}) {
        if (isUnlimited) {
            // Unlimited hearts for an hour. The energy manager has to take up the new end time
            // before the level is entered.
            Profile<EnergyProfile>()->SetSuperEnergyEndTime(TimeKit::GetServerUnixTime() + 3600);
            EnergyManager::Instance().UpdateEnergyState();
        }
        Enter(21001010);
        ASSERT_TRUE(Lose(LevelResult::TimeOverFail));
        Tap(Part("BtnClose"));
        Pass(4);
        ASSERT_TRUE(End());
        Handle<SceneObject> heart =
            End()->Content()->Need<UIGraph>("GameFailPanel/GraphHeart")->Content().As<UIHolder>()->Target();
        // The heart breaks open only if the try has cost one.
        EXPECT_EQ(heart->GetInChildren<SkeletalAnimation>()->PlayingAnimation(), isUnlimited ? "whole" : "open");
        Save(isUnlimited ? "LostNoHeart" : "LostAHeart");
        Tap(End()->Content()->Need("GameFailPanel/BtnClose"));
        Pass(5);
    }
}

TEST_F(LostLevel, LeadsToWhatTheSavedCoinsCanBuy) {
    // Makes 21001010 the next level to play.
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21001009);
    for (int coins : {0, 5000}) {
        Enter(21001010);
        // Set after the level is entered and before it is lost, so the end window finds this
        // amount.
        Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::CityCoin, coins);
        ASSERT_TRUE(Lose(LevelResult::TimeOverFail));
        TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
        Pass(4);
        ASSERT_TRUE(End());
        EXPECT_EQ(End()->Content()->Need("GameFailPanel/BtnUpgrade")->IsVisible(), coins > 0);
        Save("LostWith" + std::to_string(coins));
        // The first end window is closed to enter the level again. The second stays open for the
        // steps below.
        if (coins == 0) TouchIn("GameLevelFailWindow", "GameFailPanel/BtnClose"), Pass(5);
    }
    TouchIn("GameLevelFailWindow", "GameFailPanel/BtnUpgrade");
    Pass(2);
    ASSERT_TRUE(Windows().IsShowingWindow("WorkTableUpgradeWindow"));
    Save("UpgradeAfterLoss");
    TouchIn("WorkTableUpgradeWindow", "CompWorkTableUpgrade/CompBasicInfo/BtnUpgrade");
    Pass(3);
    EXPECT_LT(Profile<CurrencyProfile>()->GetCurrencyNumByType(CurrencyType::CityCoin), 5000);
    PressBack();
    Pass(2);
    // The end window must still be there under the upgrade window and take the tap.
    TouchIn("GameLevelFailWindow", "GameFailPanel/BtnReplay");
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("LevelSelectWindow"));
}

TEST_F(LostLevel, WaitsBelowForWhoeverHasNoHeartToTryAgain) {
    ASSERT_TRUE(Lose(LevelResult::TimeOverFail));
    // Emptied after the loss, so the way to a new try is open but can't be paid.
    EnergyManager::Instance().PlayerCurrentEnergy = 0;
    TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
    TouchIn("GameLevelFailWindow", "GameFailPanel/BtnReplay");
    TouchIn("LevelSelectWindow", "CompLevelSelect/BtnPlay");
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("MoreEnergyWindow"));
    // Once for the energy window and once for the level choice, which brings the end window back
    // to the top.
    for (int i = 0; i < 2; ++i) {
        PressBack();
        Pass(2);
    }
    TouchIn("GameLevelFailWindow", "GameFailPanel/BtnClose");
    Pass(5);
    EXPECT_EQ(Scene::Active().Name(), "MainTown");
    // Going home neither gives a heart nor takes one.
    EXPECT_EQ(EnergyManager::Instance().PlayerCurrentEnergy, 0);
}

TEST_F(LostLevel, BeginsAgainWithAHeart) {
    ASSERT_TRUE(Lose(LevelResult::Burned));
    auto window = Open<GameFailWindow>();
    ASSERT_TRUE(window);
    Pass(1);
    Save("NextTry");
    EnergyManager::Instance().PlayerCurrentEnergy = 0;
    // The handle empties when this level is destroyed, which tells whether a new one has begun.
    Handle<LevelManager> lost = Level();
    Tap(window->Content()->Need("GameFailComp/BtnPlay"));
    Pass(1);
    EXPECT_TRUE(lost) << "there is no heart to play with";
    // Closes whatever the failed try has opened on top, until this window is in front again or
    // none is left.
    while (Windows().GetTopWindow() && Windows().GetTopWindow() != window) {
        PressBack();
        Pass(1);
    }
    EnergyManager::Instance().ImmediatelyRestoreToMaxEnergy();
    ASSERT_TRUE(window);
    Tap(window->Content()->Need("GameFailComp/BtnPlay"));
    Pass(8);
    // Now that there is a heart, the old level has made way for a new one.
    EXPECT_FALSE(lost);
    EXPECT_TRUE(Level() && Level()->IsRunning());
}

TEST_F(LostLevel, OffersTheBetterBoosterThatWasMade) {
    constexpr int Better = 12030112, Best = 12030113;
    // None of the first level but one of each better kind, so the offer has to look beyond the
    // first.
    Own(Hourglass, 0);
    Own(Better, 1);
    Own(Best, 1);
    ASSERT_TRUE(Lose(LevelResult::TimeOverFail));
    EXPECT_TRUE(Part("BtnUse")->IsVisible());
    auto levels = Part<UIList>("PropList");
    // Choosing a level that the player doesn't have must not take away the button to use another.
    Tap(levels->ItemAt(0));
    EXPECT_TRUE(Part("BtnUse")->IsVisible()) << "there is none of the first level";
    Tap(levels->ItemAt(2));
    Pass(0.3);
    EXPECT_EQ(levels->ItemAt(2).As<UIComponent>()->Page("Offer"), "Yes");
    EXPECT_EQ(levels->ItemAt(1).As<UIComponent>()->Page("Offer"), "Other");
    Save("OfferBetterBoosters");
    const float seconds = Level()->RemainingTime();
    Tap(Part("BtnUse"));
    Pass(4);
    EXPECT_TRUE(Level()->IsRunning());
    // The chosen booster is spent and the other one kept.
    EXPECT_EQ(Held(Best), 0);
    EXPECT_EQ(Held(Better), 1);
    // More than 50 seconds gained, where the first level is only expected to bring more than 5.
    EXPECT_GT(Level()->RemainingTime(), seconds + 50);
}

// A level can be saved only once at a time: two small ones in one must do more than they would one after the other.
TEST_F(LostLevel, ABoosterMadeOfTwoGivesMoreThanBoth) {
    const auto& boosters = Config<ConsumablesConfig>();
    int made = 0;
    for (const ConsumablesEntry& row : boosters.AllEntries()) {
        const ConsumablesEntry* next =
            row.Type == ConsumableType::OneMoreChance ? boosters.GetNextLvEntity(row.Id) : nullptr;
        // The best level of a booster has nothing above it to compare with.
        if (!next) continue;
        // Equal isn't enough. The doorbell's +2, +5 and +12 fit: 5 is more than 4, and 12 more
        // than 10.
        EXPECT_GT(next->EffectParam, 2 * row.EffectParam) << next->Id;
        ++made;
    }
    // Keeps the test from passing when the loop finds nothing to compare.
    EXPECT_EQ(made, 4);
}

TEST_F(LostLevel, SaysWhatIsMissingOfEachGoal) {
    Enter(21001010);
    Pass(2);
    Level()->ChangeStatus(LevelStatus::Paused);
    auto highlight = SceneObject::FindComponent<GameFailReason>();
    // Taken from all the levels there are, each goal once, so a goal that a new level brings is
    // tested as well.
    std::set<LevelGoal> goals;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) goals.insert(level.LevelGoal());
    std::set<std::string> sentences;
    for (LevelGoal goal : goals) {
        // The goal is swapped in the paused level, which spares entering one level for each goal.
        Level()->LevelInfo()->LevelEntry()->Goal.Type = goal;
        Messages().DispatchMessage(MessageKey::LevelManager_GameSettlementFail, LevelResult::TimeOverFail, Callback());
        Pass(0.5);
        EXPECT_NE(highlight->TextDes->Text, "") << EnumName(goal);
        sentences.insert(highlight->TextDes->Text);
        // Lets the highlight finish before the next one is asked for.
        Pass(3.5);
    }
    // As many sentences as goals means that no two goals share one.
    EXPECT_EQ(sentences.size(), goals.size());
}

TEST_F(LostLevel, SuggestsTheSmallestBoosterThatBringsTheFirstStar) {
    Own(Hourglass, 0);
    auto offer = Lose(LevelResult::TimeOverFail);
    ASSERT_TRUE(offer);
    int goal = Level()->LevelInfo()->LevelGoalValue()[0];
    struct Case {
        int MissingSeconds, Suggested;
    };
    // The first three gaps each need the next better booster. For 90 seconds the best one is
    // suggested too, as there is nothing above it.
    for (const Case& one : {Case{5, 12030111}, Case{15, 12030112}, Case{30, 12030113}, Case{90, 12030113}}) {
        // Sets the gold to what the player would have with that many seconds still missing at an
        // even pace. With a limit of 60 seconds, 15 missing would mean three quarters of the goal.
        Level()->LevelStatistics->CurGolds = static_cast<float>(goal) * (1 - static_cast<float>(one.MissingSeconds) /
                                                                                 Level()->LevelInfo()->LimitTimer());
        EXPECT_EQ(offer->GetDefaultSelectProp(), one.Suggested) << one.MissingSeconds;
    }
    Own(12030112, 1);
    // What the player owns comes before what would fit best.
    EXPECT_EQ(offer->GetDefaultSelectProp(), 12030112) << "the only one that the player has";
    // With nothing to choose from there is no suggestion.
    EXPECT_EQ(offer->GetRecProp({}), 0);
}

TEST_F(LostLevel, TwoBoostersMakeABetterOneIfThereIsOne) {
    Enter(21001010);
    // The node below comes from this window's package, so the window is opened first.
    ASSERT_TRUE(Open<GameFailReasonWindow>());
    auto node = UIPackage::Create<CompUpgradeNode>("ui://GameFailReasonWindowPackage/CompUpgradeNode");
    Root.Add(node);
    auto upgrade = node->Need<UIButton>("BtnUpgrade");
    struct Case {
        int Booster, Next, Owned;
        bool CanUpgrade;
    };
    // One booster is too few, three are enough with one left over, and the best level can't be
    // raised however many there are. In that last case Next is just another booster that must stay
    // at none.
    for (const Case& one :
         {Case{12030111, 12030112, 1, false}, Case{12030111, 12030112, 3, true}, Case{12030113, 12030111, 5, false}}) {
        SCOPED_TRACE(one.Booster);
        Own(one.Next, 0);
        Own(one.Booster, one.Owned);
        node->Initialize(one.Booster).Detach();
        EXPECT_EQ(node->SelectedPropId, one.Booster);
        node->Need("RightSlot")->FireClick();
        EXPECT_EQ(node->SelectedPropId, one.Booster) << "the player has no better one";
        EXPECT_EQ(upgrade->IsEnabled(), one.CanUpgrade);
        // The second click finds a single booster left and must change nothing.
        upgrade->FireClick();
        upgrade->FireClick();
        // The flag counts as 0 or 1: 3 - 2 * 1 leaves 1 after an upgrade, and without one nothing
        // is taken.
        EXPECT_EQ(Held(one.Booster), one.Owned - 2 * one.CanUpgrade);
        EXPECT_EQ(Held(one.Next), one.CanUpgrade);
    }
    // The node was made and added by this test, so it is disposed of here and not with the window.
    node->Dispose();
}

}  // namespace
}  // namespace Game
