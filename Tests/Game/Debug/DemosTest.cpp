/*
 * Drives a list demo, a lone line view and a story demo by stepping simulated time, and checks
 * what each shows afterwards. Waits are loops with a fixed limit of steps, so something that never
 * happens ends in a failed expectation and not in a hang. The two demo tests load a scene and
 * touch it through GameWindows, while the line fixture builds its own object and listens to the
 * view's callbacks.
 */
#include "Engine/Script/ScriptProject.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Debug/Demos/LineView.h"
#include "Game/Debug/Demos/RoleLoaderDemoWindow.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/RoleLoader.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

TEST(RoleLoaderDemo, HeroinesAreDressedOneByOneWhileTheListRests) {
    GameWindows game;
    Scene::Load("RoleLoaderDemo", false);
    game.Pass(1);
    game.Tap(SceneObject::FindComponent<RoleLoaderDemoSceneCtrl>()->Panel()->Need("BtnOpen"));
    game.Pass(1);
    Handle<RoleLoaderDemoWindow> window = Windows().FindUIView<RoleLoaderDemoWindow>();
    ASSERT_TRUE(window);
    game.TouchIn("RoleLoaderDemoWindow", "BtnStart");
    auto list = window->Content()->Need<UIList>("CompRoleTest/RoleList");
    EXPECT_EQ(list->Count(), 50);
    // A role whose loader is still null counts as 0, so this can be asked at any moment while the
    // list is loading.
    auto dressed = [&] {
        int count = 0;
        for (const auto& role : window->Roles())
            count += role->RoleLoader && static_cast<bool>(role->RoleLoader->SkeletalAnimation());
        return count;
    };
    const int seen = static_cast<int>(window->Roles().size());
    for (int i = 0; i < 900 && dressed() < seen; ++i) game.Pass(game.Step);
    EXPECT_EQ(dressed(), seen);

    list->Scroll()->ScrollDown(30, true);
    // At least 60 steps pass even if everything looks dressed, because right after the scroll the
    // figures from before could satisfy the count at once.
    for (int i = 0; i < 900 && (i < 60 || dressed() < seen); ++i) game.Pass(game.Step);
    EXPECT_GT(window->Roles().back()->Index, 20);
    EXPECT_GE(dressed(), seen) << "cells that were used again have new ones";
    game.TouchIn("RoleLoaderDemoWindow", "BtnBack");
    EXPECT_FALSE(window);

    for (const ClothingItem& item : RoleLoaderDemoWindow::RandomClothingIds()) EXPECT_TRUE(item.QueryEntry());
    for (const CustomizationItem& item : RoleLoaderDemoWindow::RandomCustomizationItems())
        EXPECT_TRUE(item.QueryEntry());
}

class Lines : public testing::Test {
protected:
    Lines() {
        View->canvasGroup = Scene->Add<CanvasGroup>();
        View->lineText = Scene->Add<CanvasText>();
    }
    ~Lines() override {
        Scene->Destroy();
        Frame::Step(0);
    }
    void Run(ScriptLine line) {
        // Cleared before the line runs, so that a callback made from within RunLine is not
        // overwritten.
        HasFinished = false;
        View->RunLine(line, [this] { HasFinished = true; });
    }
    // Gives 0 if the callback has already come, and about 5 if it never does, which lies outside
    // every range expected below.
    double SecondsUntilFinished() {
        double passed = 0;
        for (; passed < 5 && !HasFinished; passed += 0.01) Frame::Step(0.01);
        return passed;
    }
    // Has to be declared before View, since members are initialised in this order and View is
    // added to this object.
    Handle<SceneObject> Scene = SceneObject::Create("Line");
    Handle<LineView> View = Scene->Add<LineView>();
    bool HasFinished = false;
    const ScriptLine Greeting{.Speaker = "Rosa", .Text = "Guten Tag, wie geht's"};
};

TEST_F(Lines, FadeInAndAreTyped) {
    Run(Greeting);
    EXPECT_NEAR(SecondsUntilFinished(), 0.25, 0.05);
    EXPECT_EQ(View->lineText->Text, "Rosa: Guten Tag, wie geht's");
    EXPECT_TRUE(View->canvasGroup->Interactable);

    View->showCharacterNameInLineView = false;
    View->useTypewriterEffect = true;
    Run(Greeting);
    EXPECT_NEAR(SecondsUntilFinished(), 0.25, 0.05) << "without a speed it isn't typed";
    View->typewriterEffectSpeed = 3;
    Run(Greeting);
    // The text has 21 characters, so 21 * 0.05 = 1.05 seconds of typing follow the 0.25 of fading:
    // about 1.3 in all.
    EXPECT_NEAR(SecondsUntilFinished(), 0.25 + 21 * 0.05, 0.3);
    EXPECT_EQ(View->lineText->Text, "Guten Tag, wie geht's");

    Run(Greeting);
    // Half a second covers the fade and only a few letters, so the line is interrupted while it is
    // being typed.
    for (int i = 0; i < 50; ++i) Frame::Step(0.01);
    EXPECT_LT(View->lineText->Text.size(), 15u);
    View->OnLineStatusChanged({.Status = ScriptLineStatus::Interrupted});
    EXPECT_LT(SecondsUntilFinished(), 0.1);
    EXPECT_EQ(View->lineText->Text, "Guten Tag, wie geht's");

    // The interrupted line has left this set; without clearing it the wait would return 0 and miss
    // the expected range.
    HasFinished = false;
    View->DismissLine([this] { HasFinished = true; });
    EXPECT_NEAR(SecondsUntilFinished(), 0.05, 0.03);
    EXPECT_EQ(View->canvasGroup->Alpha, 0);
    EXPECT_FALSE(View->canvasGroup->BlocksTouches);
}

TEST(LineViewDemo, AStoryGoesOnWithTheButton) {
    GameWindows game;
    Scene::Load("LineViewDemo", false);
    auto view = [] { return SceneObject::FindComponent<LineView>(); };
    auto isSaid = [&] { return view() && !view()->lineText->Text.empty() && view()->continueButton->IsActive(); };
    for (int i = 0; i < 600 && !isSaid(); ++i) game.Pass(game.Step);
    // A copy, because the view's own text is replaced when the story goes on.
    const std::string first = view()->lineText->Text;
    EXPECT_FALSE(first.empty());
    game.Tap(*view()->continueButton->Find("Word"));
    game.Pass(5);
    EXPECT_NE(view()->lineText->Text, first);
}

}  // namespace
}  // namespace Game
