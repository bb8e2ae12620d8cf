// Every story of the game, played to its end in every way that a player may find.
#include <gtest/gtest.h>

#include <set>

#include "Engine/Assets/AssetCatalog.h"
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Script/ScriptProject.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Game/Dialogue/DialogueWindowActorItem.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/TryItDressUpWindow.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/Common/Dialogue/StoryViewer.h"

namespace Game {
namespace {

// One world serves all plays of a test, so Play compares score and clothes with what they were
// before, not with fixed numbers.
class StoryPlay : public testing::Test, protected StoryViewer {
protected:
    // The name holds an opening markup tag and a format placeholder, so lines that contain it are
    // played with text that could be mistaken for either.
    StoryPlay() { Profile<PlayerProfile>()->PlayerName = "Mia [b]{0}"; }

    static std::vector<int> AllStories() {
        std::vector<int> ids;
        // With STORY=3700006 in the environment, the tests that go through all stories play just
        // that one.
        if (const char* one = std::getenv("STORY")) return {std::atoi(one)};
        for (const DialogueEntry& story : Config<DialogueConfig>().AllEntries()) ids.push_back(story.Id);
        return ids;
    }

    // Whoever speaks is there, and an answer hides nobody: it lies between the two outer seats.
    static void ExpectPeopleInSight() {
        Handle<DialogueWindow> window = Windows().FindUIView<DialogueWindow>();
        if (!window || !window->Content()->IsVisible()) return;
        const auto people = window->Content()->Need<UIComponent>("ComActorSpace")->ChildrenOf<DialogueWindowActorItem>();
        if (window->Content()->Need("CompListOptions")->IsVisible())
            for (const auto& person : people) EXPECT_EQ(person->CurrentSeat(), 0) << person->ActorName();
        auto plate = window->Content()->Need<UIComponent>("ComDialogueBox/ComActorName");
        const std::string speaker = plate->Need("TextName")->Text();
        // While the plate is still fading, or there is no button to go on, the name on it need not
        // fit the people on the stage yet.
        if (plate->Alpha() < 1 || !window->Content()->Need("ComDialogueBox/BtnContinue")->IsVisible()) return;
        auto isSpeaker = [&](const auto& person) {
            // The plate shows a display name and the actor item has its own, so the latter is
            // translated before the two are compared.
            return DialogueManager::Instance()->CheckActorDisplayName(person->ActorName()) == speaker;
        };
        EXPECT_TRUE(std::ranges::any_of(people, isSpeaker)) << speaker << " speaks, but somebody else stands there";
    }

    // What its script gives.
    int PointsOf(int id) {
        const DialogueEntry& story = *Config<DialogueConfig>().QueryById(id);
        auto loading = AssetsManager::Instance().LoadAssetAsync<ScriptProject>(
            "Assets/Game/Dialogue/ScriptProject/" + story.ScriptProjectFileName + ".scriptproject");
        while (!loading.IsDone()) Pass(Step);
        // Adds up the RewardScore steps of the whole scene, in whichever branch they lie: steps of
        // 20 and 30 make 50. Play expects exactly this sum, so each way through a story, skipped
        // or not, has to give the same points.
        int points = 0;
        for (const ScriptStep& step : loading.await_resume()->Scenes.at(story.FileNode))
            if (step.Words.size() > 1 && step.Words[0] == "RewardScore") points += std::stoi(step.Words[1]);
        return points;
    }
    std::string LastWords() {
        std::string words;
        std::vector<LogLine> lines = Log.Lines();
        // Starts 20 lines before the end, or at the first line if there are fewer: of 50 lines it
        // begins at index 30, of 5 at index 0. Without the min the unsigned subtraction would wrap
        // around.
        for (size_t i = lines.size() - std::min<size_t>(lines.size(), 20); i < lines.size(); ++i)
            words += lines[i].Text.substr(0, 200) + "\n";
        return words;
    }
    static std::string TopWindow() {
        Handle<UIWindowView> top = Reachable();
        return (top ? top->ViewName() : "no window") + (UITouchController::IsEnabled() ? "" : ", touch locked");
    }

    // Plays one story from start to end with the given viewer, then checks that nothing of it
    // remains: no window, no locked touch, the story marked as completed and its points given
    // once.
    void Play(int id, const Viewer& viewer) {
        if (HasFailure()) return;  // a story that hangs holds up all others
        SCOPED_TRACE("story " + std::to_string(id) + ", choice " + std::to_string(viewer.Choice) + ", skip at " +
                     std::to_string(viewer.SkipsAtLine) + (viewer.IsWild ? ", wild" : ""));
        Lines = 0;
        // The same story is played many times in one world, so the record of its gifts is emptied
        // for each play.
        Profile<DialogueProfile>()->GiftDialogues.clear();
        const int before = Profile<DialogueProfile>()->Score;
        const size_t clothes = Profile<ClosetProfile>()->OwnedClothes.size();
        bool isOver = false;
        Stories->PlayDialogue(id, [&] { isOver = true; });
        // Each round is one touch and 0.12 seconds, so a story has 1500 rounds, or 180 seconds of
        // game time, to end.
        for (int i = 0; i < 1500 && !isOver; ++i) {
            // Someone who skips or taps wildly can catch the stage between two lines, so the
            // people are checked just for a viewer who reads along.
            if (viewer.SkipsAtLine < 0 && !viewer.IsWild) ExpectPeopleInSight();
            Touch(viewer);
            Pass(0.12);
        }
        if (!isOver) Save("Stuck" + std::to_string(id));
        EXPECT_TRUE(isOver) << "it never ended, in " << TopWindow() << "\n" << LastWords();
        EXPECT_FALSE(Stories->InDialogue());
        EXPECT_FALSE(Windows().FindUIView<DialogueWindow>());
        // The touch lock and the rewards are looked at a second later, when what follows the
        // closing window has had time to finish.
        Pass(1);
        EXPECT_TRUE(UITouchController::IsEnabled());
        EXPECT_TRUE(Profile<DialogueProfile>()->IsCompleted(id));
        EXPECT_EQ(Profile<DialogueProfile>()->Score - before, PointsOf(id));
        EXPECT_LE(Profile<ClosetProfile>()->OwnedClothes.size(), clothes + 1);  // one gift at most
    }

};

TEST_F(StoryPlay, LeftAtItsQuestionComesBackInTheTown) {
    constexpr int MarlosOffer = 3700004;
    Handle<DialogueProfile> profile = Profile<DialogueProfile>();
    // The world starts with the stories seen, and a seen one would not be triggered; Reset comes
    // after the list is emptied, so that the manager starts from the new state.
    profile->CompletedDialogues.clear();
    Stories->Reset();
    ASSERT_TRUE(Stories->CheckDialogueTrigger<TriggerDialogueType::GameWinWindowClose>(Levels::Numbered(1, 5)));
    // The list must have children: the window and its option panel can exist before an answer can
    // be chosen.
    auto isAsked = [] {
        auto window = Windows().FindUIView<DialogueWindow>();
        auto options = window ? window->Content()->Find("CompListOptions/ListOptions").As<UIList>() : nullptr;
        return options && options->ChildCount() > 0;
    };
    for (int i = 0; i < 500 && !isAsked(); ++i) {
        Touch({});
        Pass(0.12);
    }
    ASSERT_TRUE(isAsked());
    EXPECT_EQ(profile->LeftDialogue, MarlosOffer) << "whatever ends the game now";
    for (int i = 0; i < 1500 && Stories->InDialogue(); ++i) {
        Touch({});
        Pass(0.12);
    }
    EXPECT_EQ(profile->LeftDialogue, 0);
    // With nothing left open the town tells no story, so the success two lines further down can
    // come only from SetLeft.
    EXPECT_FALSE(Stories->CheckDialogueTrigger<TriggerDialogueType::EnterCityScene>());
    profile->SetLeft(MarlosOffer);
    EXPECT_TRUE(Stories->CheckDialogueTrigger<TriggerDialogueType::EnterCityScene>());
    EXPECT_EQ(Stories->DialogueId(), MarlosOffer);
}

TEST_F(StoryPlay, WhatSheTriesOnStaysOnWithTheNextPiece) {
    constexpr int ThePhoto = 3700006, Beret = 13080102, Dress = 13040107, Shoes = 13070106, Glasses = 13080301;
    Stories->PlayDialogue(ThePhoto);
    Handle<TryItDressUpWindow> window;
    // Touches go on only until the window is there, since a further one could already choose a
    // piece in it. The loop then waits for its data, which may come later than the window.
    for (int i = 0; i < 500 && !(window && window->TryItDressUpData()); ++i) {
        if (!window) Touch({});
        Pass(0.12);
        window = Windows().FindUIView<TryItDressUpWindow>();
    }
    ASSERT_TRUE(window);
    Pass(2);
    auto cells = window->Content()->Need<UIList>("CompDressUpTryIt/NormatSkinList")->ChildrenOf<UIButton>();
    // Collects the ids in the order of the table. The cells are expected in the same order, so the
    // position of an id in this list is also the position of its cell: the id at index 2 is tapped
    // as cells[2]. Equal sizes are required first, or the positions would mean nothing.
    std::vector<int> offered;
    for (const ClothingEntry& row : Config<ClothingConfig>().AllEntries())
        if (row.TryItDialogueId == ThePhoto) offered.push_back(row.Id);
    ASSERT_EQ(cells.size(), offered.size());
    for (int id : {Beret, Dress, Shoes, Glasses}) {
        Tap(cells[static_cast<size_t>(std::ranges::find(offered, id) - offered.begin())]);
        Pass(2);
    }
    // Checked after the last tap and not after each one, so a piece that was taken off by a later
    // one is noticed.
    for (size_t i = 0; i < cells.size(); ++i)
        if (std::ranges::count(std::vector{Beret, Dress, Shoes, Glasses}, offered[i]))
            EXPECT_EQ(cells[i]->Page("Selected"), "Selected") << offered[i];
}

TEST_F(StoryPlay, SeenAgainItHasItsButtonsAfterThePhotoToo) {
    constexpr int ThePhoto = 3700006;
    Stories->DialogueRecaps(ThePhoto);
    // Looks the window up anew at each call, because it may not be open yet when the waiting
    // begins.
    auto shows = [](const char* path) {
        Handle<DialogueWindow> window = Windows().FindUIView<DialogueWindow>();
        return window && window->Content()->Need(path)->IsVisible();
    };
    for (int i = 0; i < 1500 && !shows("CompListOptions"); ++i) {
        Touch({});
        Pass(0.12);
    }
    ASSERT_TRUE(shows("CompListOptions"));
    EXPECT_TRUE(shows("CompDialogueRecaps"));
}

// Three lines would be small ones.
TEST_F(StoryPlay, EveryLineFitsItsBubbleInEachLanguage) {
    auto window = Open<DialogueWindow>();
    auto text = window->Content()->Need<UIComponent>("ComDialogueBox")->Need<UIText>("TextDialogue");
    // At a fixed size a text that is too long becomes higher than its box, which is what the
    // comparison below measures.
    text->SetSizing(TextSizing::Fixed);  // instead of getting smaller
    // Stories can share a script project; the set makes each be loaded and measured once.
    std::set<std::string> projects;
    for (const DialogueEntry& story : Config<DialogueConfig>().AllEntries())
        projects.insert(story.ScriptProjectFileName);
    for (const std::string& name : projects) {
        auto loading = AssetsManager::Instance().LoadAssetAsync<ScriptProject>("Assets/Game/Dialogue/ScriptProject/" +
                                                                               name + ".scriptproject");
        while (!loading.IsDone()) Pass(Step);
        for (const auto& [id, said] : loading.await_resume()->Texts)
            for (const auto& [language, words] : said.ByLanguage) {
                if (said.Speaker.empty()) continue;  // answers have buttons of their own
                text->SetText(words);
                // EXPECT goes on after a failure, so one run names all lines that are too long,
                // with id and language.
                EXPECT_LE(text->TextHeight(), text->Size().Y) << id << " " << language << ": " << words;
            }
    }
    window->CloseImmediately();
}

TEST_F(StoryPlay, WhoSkipsToAQuestionReadsWhatWasSaidLast) {
    constexpr int MarlosOffer = 3700004;
    Stories->PlayDialogue(MarlosOffer, {});
    auto isAsked = [] {
        auto window = Windows().FindUIView<DialogueWindow>();
        return window && window->Content()->Need("CompListOptions")->IsShown();
    };
    for (int i = 0; i < 500 && !isAsked(); ++i) {
        // Skips from the very first line, so the question is reached without the lines before it
        // having been read.
        Touch({.SkipsAtLine = 0});
        Pass(0.12);
    }
    ASSERT_TRUE(isAsked());
    Pass(1);
    Save("SkippedToQuestion");
    auto words = Windows().FindUIView<DialogueWindow>()->TextDialogue();
    EXPECT_TRUE(words->IsShown());
    // The bubble must hold the line before the question, although the skip passed over it.
    EXPECT_NE(words->Text().find("TIME SAVED"), std::string::npos) << words->Text();
    // Brings the story to its end, so that the test does not stop in the middle of a dialogue.
    for (int i = 0; i < 500 && Stories->InDialogue(); ++i) {
        Touch({});
        Pass(0.12);
    }
}

TEST_F(StoryPlay, EveryStoryEndsWhateverIsChosen) {
    for (int id : AllStories())
        for (int choice : {0, 1}) Play(id, {.Choice = choice});
}

TEST_F(StoryPlay, EveryStoryEndsWhereverItIsSkipped) {
    for (int id : AllStories())
        for (int line = 0; line < 20; line += 3) Play(id, {.SkipsAtLine = line});
}

TEST_F(StoryPlay, EveryStoryEndsWithoutItsPictures) {
    // The order matters: one full play and a load of each script come first, then the content
    // folder is swapped for one that has just an empty catalog. From there on, what was not loaded
    // before cannot be found, and the stories still have to end.
    Play(AllStories().front(), {});  // its window and the scripts are loaded by then
    for (int id : AllStories()) PointsOf(id);
    Phone.ContentFolder = Phone.TemporaryFolder;
    WriteFile(Phone.ContentFolder + "/catalog.json", AssetCatalog().ToText());
    AssetPackage::Default().Start({}).Detach();
    for (int id : AllStories()) Play(id, {});
}

TEST_F(StoryPlay, EveryStoryEndsForWildFingers) {
    for (int id : AllStories()) Play(id, {.IsWild = true});
}

}  // namespace
}  // namespace Game
