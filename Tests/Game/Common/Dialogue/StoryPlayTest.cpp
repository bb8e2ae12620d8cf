// Every story of the game, played to its end in every way that a player may find.
#include <gtest/gtest.h>

#include "Engine/Assets/AssetCatalog.h"
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Random.h"
#include "Engine/Script/ScriptProject.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Game/Dialogue/DialogueWindowActorItem.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

struct Viewer {
    int Choice = 0;        // which of several he takes, the last one if there are fewer
    int SkipsAtLine = -1;  // presses skip when this many lines have been said
    bool IsWild = false;   // taps anywhere instead
};

class StoryPlay : public testing::Test, protected GameWindows {
protected:
    StoryPlay() { Profile<PlayerProfile>()->PlayerName = "Mia [b]{0}"; }

    static std::vector<int> AllStories() {
        std::vector<int> ids;
        if (const char* one = std::getenv("STORY")) return {std::atoi(one)};
        for (const DialogueEntry& story : Config<DialogueConfig>().AllEntries()) ids.push_back(story.Id);
        return ids;
    }

    static void Collect(const Handle<UIComponent>& parent, std::vector<Handle<UIObject>>& buttons) {
        for (const Handle<UIObject>& child : parent->Children()) {
            if (!child->IsShown()) continue;
            if (child.As<UIButton>() && child->IsTouchable()) buttons.push_back(child);
            if (auto inner = child.As<UIComponent>()) Collect(inner, buttons);
        }
    }

    // The story's window lets touches through while it is empty.
    static Handle<UIWindowView> Reachable() {
        Handle<UIWindowView> top = Windows().GetTopWindow();
        if (top && top->Content()->IsVisible()) return top;
        return Windows().FindUIView("TryItDressUpWindow");
    }

    void Touch(const Viewer& viewer) {
        if (!UITouchController::IsEnabled()) return;
        Handle<UIWindowView> top = Reachable();
        if (viewer.IsWild || (top && !top.As<DialogueWindow>())) {
            Random& luck = Random::Shared();
            std::vector<Handle<UIObject>> buttons;
            if (top) Collect(top->Content(), buttons);
            if (luck.Range(0, 30) > 0) std::erase_if(buttons, [](const auto& one) { return one->Name() == "BtnSkip"; });
            if (!buttons.empty() && luck.Range(0, 4) > 0) return Tap(luck.Pick(buttons));
            return RunningGame::Tap({luck.Ratio() * Phone.ScreenSize.X, luck.Ratio() * Phone.ScreenSize.Y});
        }
        if (!top) return;
        auto shown = [&](const char* path) {
            Handle<UIObject> part = top->Content()->Find(path);
            for (Handle<UIObject> above = part; above; above = above->Parent())
                if (!above->IsVisible()) return Handle<UIObject>();
            return part;
        };
        if (Handle<UIObject> skip = shown("BtnSkip"); skip && viewer.SkipsAtLine >= 0 && _lines > viewer.SkipsAtLine)
            return Tap(skip);
        auto choose = [&](const char* list) {
            auto choices = shown(list).As<UIList>();
            if (!choices || choices->ChildCount() == 0) return false;
            Tap(choices->ItemAt(std::min(viewer.Choice, static_cast<int>(choices->ChildCount()) - 1)));
            return true;
        };
        if (choose("CompListOptions/ListOptions")) return;
        if (Handle<UIObject> take = shown("ComChooseReward/BtnOK")) {
            if (take->IsTouchable() && choose("ComChooseReward/ListRewards")) Tap(take);
            return;
        }
        if (Handle<UIObject> box = shown("ComDialogueBox")) Tap(box), ++_lines;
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
        if (plate->Alpha() < 1 || !window->Content()->Need("ComDialogueBox/BtnContinue")->IsVisible()) return;
        auto isSpeaker = [&](const auto& person) {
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
        int points = 0;
        for (const ScriptStep& step : loading.await_resume()->Scenes.at(story.FileNode))
            if (step.Words.size() > 1 && step.Words[0] == "RewardScore") points += std::stoi(step.Words[1]);
        return points;
    }
    std::string LastWords() {
        std::string words;
        std::vector<LogLine> lines = Log.Lines();
        for (size_t i = lines.size() - std::min<size_t>(lines.size(), 20); i < lines.size(); ++i)
            words += lines[i].Text.substr(0, 200) + "\n";
        return words;
    }
    static std::string TopWindow() {
        Handle<UIWindowView> top = Reachable();
        return (top ? top->ViewName() : "no window") + (UITouchController::IsEnabled() ? "" : ", touch locked");
    }

    void Play(int id, const Viewer& viewer) {
        if (HasFailure()) return;  // a story that hangs holds up all others
        SCOPED_TRACE("story " + std::to_string(id) + ", choice " + std::to_string(viewer.Choice) + ", skip at " +
                     std::to_string(viewer.SkipsAtLine) + (viewer.IsWild ? ", wild" : ""));
        _lines = 0;
        const int before = Profile<DialogueProfile>()->Score;
        const size_t clothes = Profile<ClosetProfile>()->OwnedClothes.size();
        bool isOver = false;
        Stories->PlayDialogue(id, [&] { isOver = true; });
        for (int i = 0; i < 1500 && !isOver; ++i) {
            if (viewer.SkipsAtLine < 0 && !viewer.IsWild) ExpectPeopleInSight();
            Touch(viewer);
            Pass(0.12);
        }
        if (!isOver) Save("Stuck" + std::to_string(id));
        EXPECT_TRUE(isOver) << "it never ended, in " << TopWindow() << "\n" << LastWords();
        EXPECT_FALSE(Stories->InDialogue());
        EXPECT_FALSE(Windows().FindUIView<DialogueWindow>());
        Pass(1);
        EXPECT_TRUE(UITouchController::IsEnabled());
        EXPECT_TRUE(Profile<DialogueProfile>()->IsCompleted(id));
        EXPECT_EQ(Profile<DialogueProfile>()->Score - before, PointsOf(id));
        EXPECT_LE(Profile<ClosetProfile>()->OwnedClothes.size(), clothes + 1);  // one gift at most
    }

    Handle<DialogueManager> Stories = DialogueManager::Instance();
    int _lines = 0;
};

TEST_F(StoryPlay, LeftAtItsQuestionComesBackInTheTown) {
    constexpr int MarlosOffer = 3700004;
    Handle<DialogueProfile> profile = Profile<DialogueProfile>();
    profile->CompletedDialogues.clear();
    Stories->Reset();
    ASSERT_TRUE(Stories->CheckDialogueTrigger<TriggerDialogueType::GameWinWindowClose>(Levels::Numbered(1, 5)));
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
    EXPECT_FALSE(Stories->CheckDialogueTrigger<TriggerDialogueType::EnterCityScene>());
    profile->SetLeft(MarlosOffer);
    EXPECT_TRUE(Stories->CheckDialogueTrigger<TriggerDialogueType::EnterCityScene>());
    EXPECT_EQ(Stories->DialogueId(), MarlosOffer);
}

TEST_F(StoryPlay, SeenAgainItHasItsButtonsAfterThePhotoToo) {
    constexpr int ThePhoto = 3700006;
    Stories->DialogueRecaps(ThePhoto);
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

TEST_F(StoryPlay, EveryStoryEndsWhateverIsChosen) {
    for (int id : AllStories())
        for (int choice : {0, 1}) Play(id, {.Choice = choice});
}

TEST_F(StoryPlay, EveryStoryEndsWhereverItIsSkipped) {
    for (int id : AllStories())
        for (int line = 0; line < 20; line += 3) Play(id, {.SkipsAtLine = line});
}

TEST_F(StoryPlay, EveryStoryEndsWithoutItsPictures) {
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
