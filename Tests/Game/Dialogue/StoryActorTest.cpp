// People of the stories and the photo scene, with the game's own content.
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIImage.h"
#include "Game/Common/Animation/SkeletonRenderTextureDrawer.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueActorConfig.h"
#include "Game/Common/Dialogue/DialoguePhotoMessages.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Dialogue/DialogueActor.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Game/Dialogue/DialogueWindowActorItem.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/PhotoSharing/PhotoSharingHelper.h"
#include "Game/PhotoSharing/PhotoSharingWindow.h"
#include "Tests/Game/GameWindows.h"

namespace Game {

// Nothing here awaits a task; loads and animations advance while a test passes frames, through
// Finished, wait or Pass.
class StoryActors : public GameWindows, public testing::Test {
protected:
    // Passes frames until the task has ended and hands out its result. The bound of 300 steps
    // makes a task that hangs show up as a failed expectation instead of an endless loop.
    template <class T>
    T Finished(Task<T> task) {
        for (int i = 0; i < 300 && !task.IsDone(); ++i) Pass(Step);
        EXPECT_TRUE(task.IsDone());
        return task.await_resume();
    }
};

TEST_F(StoryActors, EverybodyHasEveryMood) {
    LogCapture log;
    for (const ActorEntry& entry : Config<DialogueActorConfig>().AllEntries()) {
        auto actor = DialogueActorBase::Create(entry, "Left", "");
        EXPECT_TRUE(Finished(actor->Initialize())) << entry.Name;
        for (const char* mood : {"neutral", "happy", "laughing", "sad", "surprised", "angry", "thinking", "shy"}) {
            EXPECT_TRUE(Finished(actor->ChangeMood(mood))) << entry.Name << " " << mood;
            // ChangeMood answers whether the mood changed, so the second call with the same mood
            // has to give false.
            EXPECT_FALSE(Finished(actor->ChangeMood(mood))) << "it is his already";
        }
    }
    // The log was caught from before the first actor, so one such complaint about any of them
    // fails the test.
    EXPECT_FALSE(log.Has("has no mood"));
    // An entry with little more than a name has nothing to load; Initialize has to end with false.
    ActorEntry stranger;
    stranger.Name = "Nobody";
    EXPECT_FALSE(Finished(DialogueActorBase::Create(stranger, "Left", "")->Initialize()));
}

TEST_F(StoryActors, AnimalsAndGuestsAreNotSqueezedIntoTheirPictures) {
    int found = 0;
    for (const ActorEntry& entry : Config<DialogueActorConfig>().AllEntries()) {
        // Rud is left to the next test, where her clothes change her width.
        if (entry.ActorType != ActorType::Skeleton || entry.Name == "Rud") continue;
        const std::string asset = entry.ActorAssetName.empty() ? entry.Name : entry.ActorAssetName;
        auto role = Finished(
            AssetsManager::Instance().LoadAndInstanceAsync("Dialogue/Prefabs/Roles/" + asset + ".prefab"));
        // Without a role or a canvas there is no shape to compare with, so such an entry is passed
        // over. The count of the others keeps the test from passing on an empty loop.
        auto canvas = role ? role->Get<RenderCanvas>() : nullptr;
        if (!canvas) continue;
        ++found;
        const auto actor = DialogueActorBase::Create(entry, "Left", "");
        const Vec2 drawn = Finished(actor->Initialize())->Size();
        // Proportions are compared, not sizes: a canvas of 300 by 600 drawn at 150 by 300 gives
        // 0.5 both times, while one pressed into a square gives 1.
        EXPECT_NEAR(drawn.X / drawn.Y, canvas->Size.X / canvas->Size.Y, 0.01) << entry.Name;
        role->Destroy();
    }
    EXPECT_GT(found, 0);
}

TEST_F(StoryActors, WingsChosenInAStoryDontMakeHerThinner) {
    constexpr int Wings = 13080801;
    auto window = Open<DialogueWindow>();
    auto wait = [this](Task<> task) {
        for (int i = 0; i < 300 && !task.IsDone(); ++i) Pass(Step);
        EXPECT_TRUE(task.IsDone());
    };
    wait(window->ActorEnter("Rud", "Left", "happy"));
    auto heroine = window->Content()->Need<UIComponent>("ComActorSpace")->ChildrenOf<DialogueWindowActorItem>().at(0);
    auto picture = heroine->Need<UIGraph>("GraphActor")->Content().As<UIImage>();
    // Measured before the wings are put on. The same picture object is read again afterwards, so
    // RedressActor has to resize it in place.
    const float slim = picture->Width();
    Profile<ClosetProfile>()->AddItem(Wings, false, false);
    wait(MainCharacterSpawnManager::Instance()->ImmediateUseSkin(Wings, true));
    wait(window->RedressActor("Rud"));
    EXPECT_GT(picture->Width(), slim);
    const Vec2 drawn = picture->GetSprite()->Picture->Size();
    EXPECT_NEAR(picture->Width() / picture->Height(), drawn.X / drawn.Y, 0.01);
}

TEST_F(StoryActors, AStoryGoesOnAfterItsPhoto) {
    auto window = Open<DialogueWindow>();
    Task<> showing = window->ShowAnimation("Soup", "idle", true, "", true, true);
    Pass(1);
    ASSERT_TRUE(showing.IsDone());
    // Not awaited, because it lasts until the camera window closes and the checks below look at
    // the scene in between.
    Task<> scene = window->TakePhotos();
    Pass(2);
    auto camera = Windows().FindUIView<DialoguePhotoSharingWindow>();
    ASSERT_TRUE(camera);
    Handle<UIComponent> content = window->Content();
    EXPECT_EQ(content->Need("CompTakePhotos/GraphRole").As<UIGraph>()->Content()->Alpha(), 1);
    EXPECT_FALSE(content->Need("ComDialogueBox")->IsVisible()) << "words don't belong on the photo";
    const Vec2 size = content->Size();
    Messages().DispatchMessage(MessageKey::DialoguePhotoSharing_OnPhotoButtonClick);
    EXPECT_EQ(content->Size(), size);
    EXPECT_TRUE(PhotoSharingHelper::LoadPhoto());
    // The photo exists now, yet the story waits on: closing the camera is what lets it continue.
    EXPECT_FALSE(scene.IsDone());
    camera->CloseWindow();
    Pass(2);
    EXPECT_TRUE(scene.IsDone());
    EXPECT_FALSE(content->Need("CompTakePhotos")->IsVisible());
    EXPECT_TRUE(content->Need("ComDialogueBox")->IsVisible());
    EXPECT_TRUE(window->AlwaysOnTop());
}

}  // namespace Game
