/*
 * Plays short scenes in a DialogueWindow and checks where its actors stand, what is visible and
 * when its tasks end. The window is built from the game's layout with blank pictures, and a config
 * of three actors gives the intervals from which the expected places follow. Do runs a command to
 * its end, a Task kept in a variable can be looked at halfway, and Pass lets movements and fades
 * run out.
 */
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Dialogue/DialogueActorConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Dialogue/DialogueBoxCtrl.h"
#include "Game/Dialogue/DialogueSceneLayers.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Game/Dialogue/DialogueWindowActorItem.h"
#include "Tests/Game/SceneWorld.h"

namespace Game {

class StoryWindow : public SceneWorld {
protected:
    // Layout and config have to be there before the window opens, as it is built from the one and
    // seats its actors by the other.
    StoryWindow() {
        UILayoutResources resources;
        resources.File = [](const std::string&) { return Image::Blank(8, 8).EncodePng(); };
        AddLayout(ReadFile("Content/UI/DialoguePackage.ui").value(), resources);
        // The first line holds what the rows share: Rosa and Ben take the interval 300, Ann
        // replaces it with 400.
        Use<DialogueActorConfig>(R"(
each ActorType=Sprite ActorInterval=300
1 Name=Rosa
2 Name=Ben
3 Name=Ann ActorInterval=400)");
        Window = Open<DialogueWindow>();
    }
    // As the runner does: the next command waits for this one.
    void Do(Task<> command) {
        for (int i = 0; i < 500 && !command.IsDone(); ++i) Frame::Step(0.02);
        EXPECT_TRUE(command.IsDone());
        command.await_resume();
    }
    // With seat -1 the actor gets the next place on that side. Arrived counts the callbacks that
    // report an arrival.
    void Enter(const std::string& name, const std::string& side, int seat = -1) {
        Do(Window->ActorEnter(name, side, "", seat, "", [this] { ++Arrived; }));
    }
    Handle<UIComponent> Stage() { return Window->Content()->Need<UIComponent>("ComActorSpace"); }
    // Looked up by name in each call, because items come and go; null means that nobody of that
    // name is on the stage.
    Handle<DialogueWindowActorItem> Actor(const std::string& name) {
        for (const auto& item : Stage()->ChildrenOf<DialogueWindowActorItem>())
            if (item->ActorName() == name) return item;
        return nullptr;
    }
    template <class T = UIObject>
    Handle<T> Part(std::string_view path) {
        return Window->Content()->Need<T>(path);
    }

    Handle<DialogueWindow> Window;
    int Arrived = 0;
};

TEST_F(StoryWindow, ActorsSitFromTheEdgeInwardsAndLeaveNoGap) {
    Enter("Ann", "Left");
    Enter("Rosa", "Left");
    Enter("Ben", "Right");
    Pass(0.6);
    EXPECT_EQ(Actor("Ann")->X(), 160);
    // Ann sits 160 from the edge and takes up her 400, which puts Rosa at 560.
    EXPECT_EQ(Actor("Rosa")->X(), 560);
    EXPECT_EQ(Actor("Ben")->X(), Stage()->Width() - 160 - 600);
    EXPECT_EQ(Arrived, 3);

    Do(Window->ActorExit("Ann"));
    Pass(0.5);
    EXPECT_FALSE(Actor("Ann"));
    EXPECT_EQ(Actor("Rosa")->X(), 160);

    Do(Window->ChangeDirection("Ben", "Left"));
    Pass(0.3);
    // Ben now sits next to Rosa: 160 plus her 300.
    EXPECT_EQ(Actor("Ben")->X(), 460);
    EXPECT_TRUE(Actor("Ben")->OnLeft());
}

TEST_F(StoryWindow, WhoeverIsDisplacedOnHisWayInStillFindsHisNewSeat) {
    Enter("Rosa", "Left");
    Pass(0.1);
    // Takes the first seat while Rosa is still on her way to it. Her target changes to 160 + 300 =
    // 460, and her arrival still has to be reported.
    Enter("Ben", "Left", 0);
    Pass(1);
    EXPECT_EQ(Actor("Ben")->X(), 160);
    EXPECT_EQ(Actor("Rosa")->X(), 460);
    EXPECT_EQ(Arrived, 2);
    EXPECT_LT(Stage()->IndexOf(*Actor("Ben")), Stage()->IndexOf(*Actor("Rosa")));
}

TEST_F(StoryWindow, AnActorWhoGoesWhileHeComesInKeepsNobodyWaiting) {
    Enter("Rosa", "Left");
    // The arrival is reported although Rosa leaves at once; whoever waits for it would otherwise
    // hang. Closing the window has to do the same for Ben below.
    Do(Window->ActorExit("Rosa"));
    EXPECT_EQ(Arrived, 1);
    Enter("Ben", "Right");
    Window->CloseImmediately();
    Pass(0.2);
    EXPECT_EQ(Arrived, 2);
}

TEST_F(StoryWindow, TheBubblePointsAtWhoeverSpeaks) {
    Enter("Rosa", "Left");
    Enter("Ben", "Right");
    Pass(0.6);
    Do(Window->UpdateHighlightActorAndShowDialogue("Rosa", "", "A voice", true));
    auto box = Part<DialogueBoxCtrl>("ComDialogueBox");
    EXPECT_EQ(Part("ComDialogueBox/ComActorName/TextName")->Text(), "A voice");
    EXPECT_EQ(Part("ComDialogueBox/DialogueBubbleBg")->Scale(), (Vec2{1, 1}));
    EXPECT_EQ(Actor("Rosa")->Scale().X, 1);
    const Vec2 place = Part("ComDialogueBox/DialogueBubbleBg")->ToRoot(Vec2{});

    // Not awaited yet: while the box moves to the new speaker, the continue button stays hidden
    // even when it is asked for.
    Task<> next = Window->UpdateHighlightActorAndShowDialogue("Ben", "", "", true);
    EXPECT_TRUE(box->DialogueBoxPlayingAnim());
    Window->SetContinueButtonActive(true);
    EXPECT_FALSE(Part("ComDialogueBox/BtnContinue")->IsVisible()) << "not while it moves";
    Do(next);
    Pass(0.5);
    EXPECT_FALSE(box->DialogueBoxPlayingAnim());
    EXPECT_EQ(Part("ComDialogueBox/DialogueBubbleBg")->ToRoot(Vec2{}), place);
    // The silent actor shrinks to 0.9, and the speaker becomes the last child of the stage.
    EXPECT_NEAR(Actor("Rosa")->Scale().X, 0.9f, 0.001f);
    EXPECT_EQ(Stage()->IndexOf(*Actor("Ben")), Stage()->ChildCount() - 1);

    Do(Window->UpdateHighlightActorAndShowDialogue("", "", "", true));
    EXPECT_EQ(Part("ComDialogueBox/ComActorName")->Alpha(), 0) << "nobody says it";
    EXPECT_EQ(Part("ComDialogueBox/DialogueBubbleBg")->Alpha(), 1);
}

TEST_F(StoryWindow, WhoSpeaksAtTheEdgeStaysThereWhenTheScreenChanges) {
    Enter("Rosa", "Left");
    Enter("Ben", "Right");
    Do(Window->UpdateHighlightActorAndShowDialogue("Ben", "", "", true));
    Pass(0.6);
    const float before = Stage()->Width(), plate = Part("ComDialogueBox/ComActorName")->X();
    for (float shape : {4.0f / 3, 20.0f / 9}) {
        Root.SetScreenSize({900 * shape, 900});
        Pass(0.5);
        EXPECT_EQ(Actor("Rosa")->X(), 160);
        EXPECT_EQ(Actor("Ben")->X(), Stage()->Width() - 160 - 600) << shape;
        // A shape may leave the stage as wide as before, and then the name plate has no reason to
        // move.
        if (Stage()->Width() != before) EXPECT_NE(Part("ComDialogueBox/ComActorName")->X(), plate) << shape;
    }
}

TEST_F(StoryWindow, AnAnswerTellsItsIdOnce) {
    std::vector<int> chosen;
    Window->RunOptions({{7, "Soup"}, {9, "Salt"}}, [&](int id) { chosen.push_back(id); });
    auto list = Part<UIList>("CompListOptions/ListOptions");
    EXPECT_EQ(list->Gaps().Y, 50);
    // Item 1 carries the id 9. The second click falls on a question already answered and must not
    // call back again.
    auto second = list->ItemAt(1);
    second->FireClick();
    second->FireClick();
    EXPECT_EQ(chosen, std::vector<int>{9});
    EXPECT_FALSE(Part("CompListOptions")->IsVisible());
}

TEST_F(StoryWindow, WhatIsShownWhileTheLastOneFadesStays) {
    auto background = Part<DialogueBackgroundCtrl>("CompBackground");
    auto bubble = Part<DialogueItemBubbleCtrl>("ComItemBubble");
    Do(Window->ShowBackground("Bg_Street_01"));
    Do(Window->ShowItemBubble("Item_Key_01"));
    Pass(0.3);
    Window->HideBackground();
    Window->HideItemBubble(false);
    Pass(0.1);
    // The fade begun by the hiding is still under way here. Its end must not hide what has been
    // shown since, so alpha and scale are checked besides visibility.
    Do(Window->ShowBackground("Bg_Kitchen_01"));
    Do(Window->ShowItemBubble("Item_Bread_01"));
    Pass(0.5);
    for (const Handle<UIObject>& part : {background.As<UIObject>(), bubble.As<UIObject>()})
        EXPECT_TRUE(part->IsVisible());
    EXPECT_EQ(Part("CompBackground/LoaderBackground")->Alpha(), 1);
    EXPECT_EQ(Part("ComItemBubble/LoaderItem")->Scale().X, 1);
}

TEST_F(StoryWindow, AnAnimationThatCouldNotBeHadIsTriedAgain) {
    auto animation = Part<DialogueAnimationCtrl>("CompAnimation");
    Do(Window->ShowAnimation("Train", "idle", true, "", true, false));
    EXPECT_FALSE(animation->IsVisible());
    // The first call found no prefab. That must not be remembered, so the same call succeeds once
    // the prefab is there.
    AddContent("Dialogue/Prefabs/Animations/Train.prefab", "object Train\n    SkeletalAnimation");
    Do(Window->ShowAnimation("Train", "idle", true, "", true, false));
    EXPECT_TRUE(animation->IsVisible());
    EXPECT_TRUE(animation->SkeletalAnimation());
}

TEST_F(StoryWindow, EverythingLeavesTheStageTogether) {
    // Both rounds use one window, so the second also shows that a cleared stage can be filled
    // again. With true the content itself is hidden, with false it stays visible.
    for (bool canClickOtherWindow : {true, false}) {
        Enter("Rosa", "Left");
        Do(Window->ShowBackground("Bg_Street_01"));
        Do(Window->UpdateHighlightActorAndShowDialogue("Rosa", "", "", true));
        Window->SetDialogueText("Soup?");
        // Kept in a variable to see that touches are off from the call until the end.
        Task<> hiding = Window->HideAll(canClickOtherWindow);
        EXPECT_FALSE(UITouchController::IsEnabled());
        Do(hiding);
        EXPECT_TRUE(UITouchController::IsEnabled());
        EXPECT_EQ(Window->Content()->IsVisible(), !canClickOtherWindow);
        EXPECT_EQ(Stage()->ChildCount(), 0);
        EXPECT_EQ(Part("Overlay")->Alpha(), 0);
        for (const char* part : {"CompBackground", "ComLetterBox", "BtnSkip"})
            EXPECT_FALSE(Part(part)->IsVisible()) << part;
        EXPECT_EQ(Part("ComDialogueBox/TextDialogue")->Text(), "");
    }
}

TEST_F(StoryWindow, AGiftIsTakenOnceItWasTouched) {
    Task<> choosing = Window->ShowChooseRewardPanel({1100100, 1100300}, false);
    Pass(1.5);
    auto list = Part<UIList>("ComChooseReward/ListRewards");
    auto take = Part("ComChooseReward/BtnOK");
    EXPECT_TRUE(take->IsTouchable());
    // Without a chosen card this click leaves the panel open.
    take->FireClick();
    Pass(0.1);
    EXPECT_FALSE(choosing.IsDone());
    for (int card : {0, 1}) {
        // Asks what a touch in the middle of the card would hit and climbs the parents from there.
        // If something else catches the touch, the climb runs out of parents, under becomes null
        // and the check fails.
        Handle<UIObject> under = Root.ObjectAt(list->ItemAt(card)->ToRoot(list->ItemAt(card)->Size() / 2));
        while (under && under != list->ItemAt(card)) under = under->Parent();
        EXPECT_TRUE(under) << "the tip that says so lies over it, but takes no touch";
    }
    list->ItemAt(0)->FireClick();
    take->FireClick();
    Do(choosing);
    EXPECT_FALSE(Part("ComChooseReward")->IsVisible());
}

}  // namespace Game
