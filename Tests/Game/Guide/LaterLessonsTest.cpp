// Lessons that wait for their moment. Each of them ends by doing what it shows.
#include <gtest/gtest.h>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/Guide/GuideProfile.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/TownBuilding.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

class LaterLessons : public testing::Test, protected Beginner {
protected:
    using Ids = std::vector<int>;

    LaterLessons() { Guides().SetGuideStep(GuideManager::MaxForceGuideId); }
    void GoToTown() {
        Profile<RestaurantProfile>()->LevelId = 21001006;
        Scene::Load("MainTown", false);
        Pass(2);
        ASSERT_FALSE(Guides().IsInGuide()) << Guides().CurrentEntry()->Id;
    }
    // What was explained until no lesson is left.
    Ids Follow() {
        for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) Frame::Step(Step);
        EXPECT_TRUE(GoOn([] { return !Guides().IsInGuide(); })) << Guides().GuideStep();
        return std::exchange(Steps, {});
    }
};

TEST_F(LaterLessons, TheFirstPetCheersGuestsUp) {
    auto& level = PersistentObjectLocator::Get<LevelInfo>();
    Enter(21001005);
    Pass(3);
    EXPECT_FALSE(Guides().IsInGuide()) << "nobody came along";

    const int pet = Pets::First;
    Profile<PetProfile>()->AddFragment(pet, 10);
    level.PetId = pet;
    Enter(21001005);
    EXPECT_EQ(Follow(), (Ids{3220029, 3220030, 3220031, 3220093}));
    EXPECT_EQ(Level()->LevelStatistics->CurDishCount, 2);
}

TEST_F(LaterLessons, ComeOnlyAsARemarkFromTheSecondTimeOn) {
    auto arrive = [&] {
        Profile<RestaurantProfile>()->LevelId = 21001001;
        Scene::Load("MainTown", false);
        for (int i = 0; i < 100 && !Guides().IsInGuide() && Root.ChildrenOf<LessonReminder>().empty(); ++i) Pass(0.1);
    };
    arrive();
    EXPECT_EQ(Follow(), (Ids{3220165, 3220168}));
    arrive();
    EXPECT_FALSE(Guides().IsInGuide());
    ASSERT_EQ(Root.ChildrenOf<LessonReminder>().size(), 1u);
    Photograph("Reminder");
    for (int i = 0; i < 100 && !UITouchController::IsEnabled(); ++i) Pass(0.1);
    TouchIn("MainMapWindow", "CompBottomRight/BtnLevel");
    Pass(2);
    EXPECT_TRUE(Windows().IsShowingWindow("LevelSelectWindow")) << "the finger reaches what it points at";
    Pass(8);
    EXPECT_TRUE(Root.ChildrenOf<LessonReminder>().empty());
}

TEST_F(LaterLessons, FoodGetsBetter) {
    GoToTown();
    Guides().Complete(3220007, false);
    Windows().Open<WorkTableUpgradeWindow>(WorkTableUpgradeWindowParameter{.RegionId = 1}).Detach();
    EXPECT_EQ(Follow(), (Ids{3220272, 3220273, 3220274}));
}

// Of somebody who knows everything else
class LostPatience : public LaterLessons {
protected:
    static constexpr int Words = 3220501;

    LostPatience() {
        for (const GuideEntry& lesson : Config<GuideConfig>().AllEntries()) Guides().Complete(lesson.Id, true);
        Profile<RestaurantProfile>()->LevelId = 21001008;
        Profile<ConsumablesProfile>()->AddConsumable(Boosters::Chocolate, 5);
    }
    // Until a touch leads on to what Rosa says.
    void LetWait(int seat) {
        Guides().ResetAGuide(Lessons::Unhappy);
        Profile<GuideProfile>()->SeenGuides.clear();
        Enter(21001009);
        Guest = nullptr;
        for (int i = 0; i < 3000 && !Guest; ++i, Frame::Step(Step))
            for (const auto& guest : Level()->CustomerManager->ActivatedCustomers()) {
                guest->RecoverMood();
                if (guest->IsWaiting() && guest->SeatIndex() == seat) Guest = guest;
            }
        ASSERT_TRUE(Guest) << seat;
        Guest->Mood = Guest->MaxMood * 0.09f;
        Vec2 place;
        for (int i = 0; i < 100 && Asks(&place) != Lessons::Unhappy; ++i) Frame::Step(Step);
        ASSERT_EQ(Asks(), Lessons::Unhappy);
        RunningGame::Tap(place);
    }
    Handle<CustomerEntity> Guest;
};

TEST_F(LostPatience, IsSeenWhileRosaSpeaksOfIt) {
    for (int seat = 1; seat <= 4; ++seat) {
        LetWait(seat);
        for (int i = 0; i < 100 && Asks() != Words; ++i) Frame::Step(Step);
        Photograph("Unhappy" + std::to_string(seat));
        const Vec3 place = Guest->Menu->LoaderBackground->Owner()->Position();
        const Vec2 heart = Root.FromScene({place.X, place.Y}), face = heart - Vec2{190, 0};
        for (const char* part : {"Bubble", "DialogueRole"}) {
            const Handle<UIObject> words = Find("GuideView", std::string("DialogueComp/") + part);
            const Rect hidden = words->ToRoot(Rect{0, 0, words->Width(), words->Height()});
            EXPECT_FALSE(hidden.Contains(heart) || hidden.Contains(face)) << part << " at seat " << seat;
        }
        EXPECT_TRUE(GoOn([] { return !Guides().IsInGuide(); }));
    }
}

TEST_F(LostPatience, IsHelpedByAFingerThatIsQuickerThanTheLesson) {
    LetWait(1);
    const int before = Profile<ConsumablesProfile>()->GetCount(Boosters::Chocolate);
    Pass(0.1);
    ASSERT_EQ(Asks(), 0) << "nothing points there yet";
    const Vec3 place = SceneObject::FindActive(std::to_string(Boosters::Chocolate))->Position();
    RunningGame::Tap(Root.RootToScreen(Root.FromScene({place.X, place.Y})));
    Pass(0.5);
    EXPECT_FALSE(Guides().IsInGuide());
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Boosters::Chocolate), before - 1);
}

TEST_F(LaterLessons, AfterTheFirstUpgradeTheWorkTableIsFree) {
    GoToTown();
    Windows().Open<WorkTableUpgradeWindow>(WorkTableUpgradeWindowParameter{.RegionId = 1}).Detach();
    ASSERT_TRUE(GoOn([this] { return Asks() == 3220009; }));
    Handle<UIList> pages =
        Find("WorkTableUpgradeWindow", "CompWorkTableUpgrade/CompLeftPanel/PageButtonList").As<UIList>();
    Tap(pages->ItemAt(1));
    EXPECT_EQ(pages->SelectedIndex(), 1);
    EXPECT_FALSE(Guides().CheckGuideIsPlayingById(3220009));
}

TEST_F(LaterLessons, BoostersAreCombined) {
    constexpr int Combining = 401016, Herbs = 12020031, BetterHerbs = 12020032;
    GoToTown();
    for (int upgrades : {3220007, 3220272}) Guides().Complete(upgrades, false);
    Profile<SystemProfile>()->Unlock(Combining);
    Windows().Open<WorkTableUpgradeWindow>(WorkTableUpgradeWindowParameter{.RegionId = 1}).Detach();
    EXPECT_EQ(Follow(), (Ids{3220147, 3220149, 3220148, 3220150}));
    Pass(3);
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Herbs), 1);
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(BetterHerbs), 1);
}

TEST_F(LaterLessons, AHungryPetIsFed) {
    const int pet = Pets::First;
    Profile<PetProfile>()->AddFragment(pet, 10);
    Profile<PlayerProfile>()->SetLevelPetId(pet);
    Profile<PetProfile>()->SetPetEnergy(pet, 0);
    GoToTown();
    UIWindowHelper::OpenLevelSelectWindow(21001006, LevelType::Normal);
    EXPECT_EQ(Follow(), (Ids{3220234, 3220235}));
    EXPECT_GT(Profile<PetProfile>()->QueryPetItemById(pet)->Energy, 0);
}

TEST_F(LaterLessons, PiecesBecomeSomethingWhole) {
    GoToTown();
    RewardHelper::OnRewarded({{1100100, 5}, {18010011, 2}}, std::make_shared<CommonRewardWindowData>(), "").Detach();
    EXPECT_EQ(Follow(), Ids{3220352});
    RewardHelper::OnRewarded({{18010011, 18}}, std::make_shared<CommonRewardWindowData>(), "").Detach();
    EXPECT_EQ(Follow(), (Ids{3220353, 3220355}));
}

TEST_F(LaterLessons, GiveWhatTheyExplainOnce) {
    const auto freezers = [] { return Profile<ConsumablesProfile>()->GetCount(Boosters::TimeFreezer); };
    auto offer = [&] {
        Profile<RestaurantProfile>()->LevelId = 21002005;
        Enter(21002005);
        Pass(1);
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"TimeFreezer"});
        Pass(2);
        return Guides().IsInGuide();
    };
    EXPECT_TRUE(offer());
    EXPECT_GE(freezers(), 3);
    Profile<ConsumablesProfile>()->ReduceConsumable(Boosters::TimeFreezer, freezers());  // after a restart, elsewhere
    EXPECT_FALSE(offer());
    EXPECT_EQ(freezers(), 0);
    Profile<ConsumablesProfile>()->AddConsumable(Boosters::TimeFreezer, 1);
    EXPECT_TRUE(offer()) << "there is one to try it with";
    EXPECT_EQ(freezers(), 1);
}

TEST_F(LaterLessons, KeepNobodyInTheDarkWhoPressesBackAsTheyBegin) {
    struct {
        const char* Window;
        int Lesson;
        std::function<void()> Open;
    } cases[] = {{"ShopWindow", 3220074, GoToManager::GotoBoostShop},
                 {"DecorationTaskWindow", 3220255, [] { Scene::Load("Home", false); }}};
    GoToTown();
    Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::DecorateCoin, 3);
    for (const auto& each : cases)
        for (int frames = 0; frames < 60; frames += 2) {
            Guides().ResetAGuide(each.Lesson);
            Profile<GuideProfile>()->SeenGuides.clear();
            each.Open();
            for (int i = 0; i < 300 && !Windows().FindUIView(each.Window); ++i) Frame::Step(Step);
            for (int i = 0; i < frames; ++i) Frame::Step(Step);
            PressBack();
            Pass(4);
            EXPECT_EQ(Guides().IsInGuide(), Windows().IsShowingWindow(each.Window)) << each.Window << frames;
            if (auto lesson = Windows().FindUIView<GuideView>()) lesson->SkipGuide();
            Pass(1);
            Windows().DestroyAllWindows();
        }
}

// Each house and each thing that Rosa points at stands in one town only.
TEST_F(LaterLessons, SpeakOfNoHouseThatStandsInAnotherTown) {
    GoToTown();
    Profile<BuildingProfile>()->DebugUnlock(Systems::ClothingShop);
    Guides().Complete(Lessons::Wardrobe, false);
    auto isOffered = [] {
        Guides().CheckGuideTrigger<TriggerGuideType::PassedGuide>(Lessons::Wardrobe);
        return Guides().IsInGuide();
    };
    Handle<SceneObject> shop = SceneObject::FindActive("Building_401010");
    shop->SetActive(false);
    EXPECT_FALSE(isOffered());
    Windows().Open<WorkTableUpgradeWindow>(WorkTableUpgradeWindowParameter{.RegionId = 6}).Detach();
    Pass(2);
    EXPECT_FALSE(Guides().CheckGuideIsPlayingById(Lessons::FirstUpgrade));
    Windows().FindUIView<WorkTableUpgradeWindow>()->Close();
    shop->SetActive(true);
    EXPECT_TRUE(isOffered());
}

// From the town into the wardrobe, then to Ann, and home with a dress.
TEST_F(LaterLessons, ClothesAreFoundWornAndBought) {
    auto arriveAfter = [this](int level) {
        Profile<RestaurantProfile>()->LevelId = level;
        Windows().DestroyAllWindows();
        Scene::Load("MainTown", false);
        for (int i = 0; i < 900 && !Guides().IsInGuide(); ++i) {
            if (i % 30 == 29 && !Windows().GetTopWindow().As<MainMapWindow>()) PressBack();  // whatever else pops up
            Frame::Step(Step);
        }
    };
    auto worn = [] {
        std::set<int> ids;
        for (const ClothingItem& item : Profile<CharacterDressUpProfile>()->InUseItems) ids.insert(item.Id);
        return ids;
    };
    const auto before = worn();
    arriveAfter(21001004);
    EXPECT_EQ(Follow(), Ids{3220095});
    EXPECT_EQ(Follow(), Ids{3220096});
    TouchIn("DressUpWindow", "BtnExit");
    Pass(2);
    EXPECT_NE(worn(), before) << "she keeps it on";

    Profile<BuildingProfile>()->DebugUnlock(Systems::ClothingShop);
    arriveAfter(21001010);
    EXPECT_EQ(Follow(), (Ids{3220238, 3220242, 3220243, 3220244}));
    Scene::Load("DressUp", false);
    Windows().DestroyAllWindows();
    EXPECT_EQ(Follow(), (Ids{3220324, 3220369}));
    TouchIn("DressUpWindow", "BtnExit");
    Pass(2);
    EXPECT_TRUE(worn().contains(13040101));
}

TEST_F(LaterLessons, TheAlbumsStoriesWaitForTheSecondRestaurant) {
    auto isOffered = [] {
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"AlbumBtn", "DialogueRecaps"});
        return Guides().IsInGuide();
    };
    GoToTown();
    EXPECT_FALSE(isOffered());
    Profile<RestaurantProfile>()->LevelId = 21002001;
    EXPECT_TRUE(isOffered());
}

TEST_F(LaterLessons, TheClockStopsAndFireBringsCoins) {
    Enter(21001008);
    Pass(1);
    for (int dishes = 0; dishes < 4; ++dishes)
        Messages().DispatchMessage(MessageKey::OrderEntity_CompleteOrder, Vec3());
    EXPECT_EQ(Follow(), Ids{3220503});
    Profile<RestaurantProfile>()->LevelId = 21002005;
    Enter(21002005);
    Pass(1);
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"TimeFreezer"});
    EXPECT_EQ(Follow(), Ids{3220423});
}

class LateLesson : public LaterLessons {
protected:
    LateLesson() {
        Profile<RestaurantProfile>()->LevelId = 21002005;
        Enter(21002005);
        Pass(1);
        AssetPackage& content = AssetPackage::Default();
        content.SetFrameBudget(0);  // another thing was loaded in the same frame
        Level()->LevelStatistics->AddExtraLimitTimer(0.9f - Level()->RemainingTime());
        Pass(1.5);
        content.SetFrameBudget(0.03);
        EXPECT_TRUE(Guides().CheckGuideIsPlayingById(Lessons::TimeFreezer));
        EXPECT_FALSE(Level()->IsRunning());
    }
};

TEST_F(LateLesson, LetsTheLevelGoOnWhenItIsTappedAway) {
    Windows().FindUIView<GuideView>()->Content()->Need("SpareTouchPad")->FireClick();
    Pass(Step);
    EXPECT_TRUE(Level()->IsRunning());
}

TEST_F(LateLesson, LetsTheLevelGoOnWhenTheTimeIsFrozen) {
    EXPECT_EQ(Follow(), Ids{Lessons::TimeFreezer});
    EXPECT_FALSE(Level()->IsRunning()) << "the light is still on its way";
    Pass(3);
    EXPECT_TRUE(Level()->IsRunning() && Level()->LevelStatistics->IsFreezingTime());
}

}  // namespace
}  // namespace Game
