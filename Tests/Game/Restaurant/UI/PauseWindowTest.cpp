#include <gtest/gtest.h>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/Common/PropSlotComponent.h"
#include "Game/Restaurant/UI/GamePause/GameLeaveWindow.h"
#include "Game/Restaurant/UI/GamePause/RestaurantPauseWindow.h"
#include "Game/Restaurant/UI/LevelSelect/PetEnergyNotEnoughTipsWindow.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class PauseWindow : public testing::Test, protected GameWindows {
protected:
    static constexpr int SafePan = 12020051, Violin = 12020071;

    PauseWindow() {
        Profile<RestaurantProfile>()->DebugChangePassedLevel(21002008);
        Enter(21001010);
        for (int booster : {SafePan, Violin}) Own(booster, 2);
        Pause();
    }
    // As when a call comes in.
    void Pause() {
        MessageManager::Instance().DispatchMessage<MessageKey::Application_Pause>(true);
        Pass(1);
        Window = Windows().FindUIView<RestaurantPauseWindow>();
    }
    static void Own(int booster, int count) {
        auto item = Profile<ConsumablesProfile>()->GetOrCreateEntry(booster);
        item->Count = count;
        item->PlayedUnlockAnim = true;
    }
    static int Held(int booster) { return Profile<ConsumablesProfile>()->GetCount(booster); }
    Handle<PropSlotComponent> Slot(int booster) {
        for (const auto& slot : Window->Content()->Need<UIList>("CompPropSelectList/PropList")->Children())
            if (slot.As<PropSlotComponent>()->PropId() == booster) return slot.As<PropSlotComponent>();
        return nullptr;
    }
    void TapButton(const char* name) {
        Tap(Window->Content()->Need(name));
        Pass(1);
    }
    static LevelInfo& Info() { return PersistentObjectLocator::Get<LevelInfo>(); }

    Handle<RestaurantPauseWindow> Window;
};

TEST_F(PauseWindow, WhatWasChosenIsSpentWhenTheLevelGoesOn) {
    ASSERT_TRUE(Window);
    Save("Pause");
    Tap(Slot(SafePan));
    Tap(Slot(Violin));
    Pass(0.5);
    Save("PauseChosen");
    EXPECT_EQ(Slot(SafePan)->Status(), SlotStatus::Filled);
    EXPECT_EQ(Held(SafePan), 2);
    Own(Violin, 0);  // the last one went elsewhere
    TapButton("BtnContinue");
    EXPECT_FALSE(Window);
    EXPECT_TRUE(Level()->IsRunning());
    EXPECT_EQ(Held(SafePan), 1);
    EXPECT_EQ(Info().LevelBuffs.GetEnablePropIds(), std::vector{SafePan}) << "nothing works that wasn't paid";

    Pause();
    Tap(Slot(SafePan));
    Pass(0.5);
    EXPECT_EQ(Slot(SafePan)->Status(), SlotStatus::Filled) << "it works already";
    TapButton("BtnClose");
    EXPECT_TRUE(Level()->IsRunning());
    EXPECT_EQ(Held(SafePan), 1);
}

TEST_F(PauseWindow, ClosingItTakesNothing) {
    Tap(Slot(SafePan));
    TapButton("BtnClose");
    EXPECT_TRUE(Level()->IsRunning());
    EXPECT_EQ(Held(SafePan), 2);
    EXPECT_TRUE(Info().LevelBuffs.Entries.empty());
}

TEST_F(PauseWindow, LeavingIsAskedForAndCostsTheHeart) {
    int hearts = EnergyManager::Instance().PlayerCurrentEnergy;
    Object listener;
    std::string story;
    auto& messages = MessageManager::Instance();
    messages.RegisterMessage<MessageKey::LevelManager_LevelQuited>(&listener, [&](auto, auto) { story += "quit "; });
    messages.RegisterMessage<MessageKey::SceneController_JumpScene>(&listener,
                                                                    [&](const std::string& scene) { story += scene; });
    messages.RegisterMessage<MessageKey::LevelManager_GameAbandoned>(&listener,
                                                                     [&](auto, auto) { story += " abandoned"; });
    TapButton("BtnBack");
    auto question = Windows().FindUIView<GameLeaveWindow>();
    ASSERT_TRUE(question);
    Save("Leave");
    Tap(question->Content()->Need("BtnContinue"));
    Pass(1);
    EXPECT_TRUE(Window);
    EXPECT_FALSE(Level()->IsRunning());
    EXPECT_EQ(story, "");

    TapButton("BtnBack");
    question = Windows().FindUIView<GameLeaveWindow>();
    Handle<UIObject> quit = question->Content()->Need("BtnQuit");
    Tap(quit);
    if (quit) Tap(quit);
    Pass(0.5);
    EXPECT_EQ(story, "quit MainTown abandoned");
    EXPECT_EQ(EnergyManager::Instance().PlayerCurrentEnergy, hearts) << "it was taken when the level began";
    EXPECT_EQ(Info().GameResult, GameResult::Exit);
}

TEST_F(PauseWindow, StartingAgainLeadsToTheStartOfTheSameLevel) {
    EnergyManager::Instance().IsUseSuperEnergy = true;  // nothing to ask
    TapButton("BtnRestart");
    Pass(1);
    EXPECT_FALSE(Window);
    EXPECT_TRUE(Windows().IsShowingWindow("LevelSelectWindow"));
    EXPECT_EQ(Info().LevelId(), 21001010);
    EXPECT_EQ(Scene::Active().Name(), "GameScene");
    EnergyManager::Instance().IsUseSuperEnergy = false;
}

TEST_F(PauseWindow, AHungryPetIsAskedAboutBeforeALevel) {
    constexpr int corgi = 26001001;
    bool hasEntered = false;
    auto enter = [&] { hasEntered = true; };
    PetRef pet = Profile<PetProfile>()->AddFragment(corgi, 10);
    Info().PetId = 0;
    EXPECT_TRUE(RestaurantPauseWindow::CheckSelectPet(enter));
    Info().PetId = corgi;
    int full = pet->Energy;
    EXPECT_TRUE(RestaurantPauseWindow::CheckSelectPet(enter));
    EXPECT_LT(pet->Energy, full);
    pet->Energy = 0;
    EXPECT_FALSE(RestaurantPauseWindow::CheckSelectPet(enter));
    Pass(1);
    auto question = Windows().FindUIView<PetEnergyNotEnoughTipsWindow>();
    ASSERT_TRUE(question);
    EXPECT_FALSE(hasEntered);
    Tap(question->Content()->Need("BaseNode/BtnEnterLevel"));
    Pass(1);
    EXPECT_TRUE(hasEntered);
    EXPECT_EQ(Info().PetId, 0);
}

TEST_F(PauseWindow, AFreezerThatWasTakenAlongStopsTheClock) {
    TapButton("BtnClose");
    Info().LevelBuffs.AddBuff(12010241, true);
    MessageManager::Instance().DispatchMessage<MessageKey::LevelManager_TriggerTimeFreezer>();
    EXPECT_TRUE(Level()->LevelStatistics->IsFreezingTime());
    Pass(3);
    EXPECT_TRUE(Level()->IsRunning());
}

}  // namespace
}  // namespace Game
