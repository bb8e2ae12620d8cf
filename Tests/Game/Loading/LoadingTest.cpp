/*
 * Checks the moving parts of the loading screen: the bar, the notes and the jumping letters. The
 * tests let game time pass in measured steps and then read the slider, the texts or the corners of
 * a letter, so their numbers depend on the durations in the code they check.
 */
#include "Engine/Stage/Stage.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Loading/AsyncLoadWindow.h"
#include "Game/Loading/LittleNoteConfig.h"
#include "Game/Loading/TextJumpEffects.h"
#include "Tests/Game/SceneWorld.h"

namespace Game {

class LoadingScreen : public SceneWorld {
protected:
    Handle<CanvasSlider> Slider = SceneObject::Create("Slider")->Add<CanvasSlider>();
    Handle<CanvasText> Percent = SceneObject::Create("Percent")->Add<CanvasText>();
};

TEST_F(LoadingScreen, TheBarGlidesWhereItGrowsByMuch) {
    LoadingBar bar(0.05f);
    bar.Attach(Slider, Percent);
    bar.Update(0.05f, false);
    EXPECT_FLOAT_EQ(Slider->Value, 0.05f);
    // Growing by 0.5 is far above the bar's 0.05, so it glides. After 0.26 seconds it is about
    // halfway, at 0.05 + 0.25 = 0.3.
    bar.Update(0.55f, false);
    Pass(0.26);
    EXPECT_NEAR(Slider->Value, 0.3f, 0.05f);
    bar.Update(0.1f, true);  // whatever it was doing
    // Long enough for the old glide to reach 0.55, had it not been stopped.
    Pass(0.5);
    EXPECT_FLOAT_EQ(Slider->Value, 0.1f);
    EXPECT_EQ(Percent->Text, "10%");
    // Values above 1 are shown as full.
    bar.Update(7, true);
    EXPECT_EQ(Percent->Text, "100%");
}

TEST_F(LoadingScreen, EveryNoteShowsOnceAndTheLastRowLast) {
    PersistentObjectLocator::Get<GameConfig>().SetTable(
        AuthoredTables::FromText<LittleNoteConfig>("99000001 SALT\n99000002 STIR\n99000003 TASTE"));
    Localization::LoadTexts("English", "SALT Salt\nSTIR Stir\nTASTE Taste");
    Enter("Loading");
    auto screen = SceneObject::FindComponent<AsyncLoadWindow>();
    auto tip = screen->GetObject().Need<CanvasText>("BG/LoadSlider/TextContent/TipText");
    screen->Init().Detach();
    Pass(0.1);
    std::set<std::string> early{tip->Text};
    Pass(9.8);
    // At 9.9 seconds the first note still stands; at 10.1 it has changed. Which of the two comes
    // first is left open, hence the set.
    EXPECT_EQ(early.count(tip->Text), 1u);
    Pass(0.2);
    early.insert(tip->Text);
    EXPECT_EQ(early, (std::set<std::string>{"Salt", "Stir"}));
    for (int i = 0; i < 2; ++i) {
        Pass(10);
        EXPECT_EQ(tip->Text, "Taste");
    }
}

TEST_F(LoadingScreen, OneLetterJumpsAfterTheOther) {
    Localization::LoadTexts("English", "WAIT Wait");
    auto object = SceneObject::Create("Caption");
    object->Add<CanvasText>();
    auto letters = object->Add<TextJumpEffects>();
    letters->LanguageKey = "WAIT";
    letters->EachCharTime = 0.4f;
    auto heights = [&] {
        std::vector<int> all;
        for (size_t i = 0; i < 4; ++i) {
            // Fresh corners for each letter, so that Y is the shift alone.
            Vertex corners[4];
            letters->Change(corners, i);
            all.push_back(static_cast<int>(std::lround(corners[0].Position.Y)));
        }
        return all;
    };
    Pass(0.2);  // the highest point
    EXPECT_NEAR(heights()[0], 50, 2);
    EXPECT_EQ(heights()[1], 0);
    EXPECT_EQ(object->Get<CanvasText>()->Text, "Wait");
    // Now at 0.52 seconds: the first jump ended at 0.4, and the second letter is 0.12 into its
    // own.
    Pass(0.32);
    EXPECT_EQ(heights()[0], 0);
    EXPECT_GT(heights()[1], 10);
    // Four letters of 0.4 seconds make a round of 1.6, so at 1.72 the first one is up again.
    Pass(1.2);
    EXPECT_GT(heights()[0], 10);
}

}  // namespace Game
