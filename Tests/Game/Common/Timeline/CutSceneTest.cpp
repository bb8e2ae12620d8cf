/*
 * Plays a cut-scene from a text asset and checks, at chosen times, whether the guest is visible,
 * which animation runs and how loud the bell is. The fixture ties the parts together: the asset
 * gives the tracks and the paths of their objects, the table row gives the camera place, and the
 * listeners write each message to Story. Tests call PlayTimeLine, pass time, and compare Story, in
 * which the order of messages can be read.
 */
#include "Engine/Animation/Skeleton.h"
#include "Engine/Animation/SkeletonText.h"
#include "Game/Common/Dialogue/DialogueTimelineConfig.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Timeline/TimeLineController.h"
#include "Game/Common/Timeline/TimelineMessages.h"
#include "Tests/Game/Audio/SoundWorld.h"

namespace Game {
namespace {

// A home with a hidden guest, and cut-scene 7, in which a bell rings, the guest appears and waves.
class CutScene : public SoundWorld {
protected:
    CutScene() {
        // Times are in seconds from the start: bell from 0.5 to 1.0, guest visible from 0.5 to
        // 1.5, wave from 0.6, end at 2.0456. The tracks Appear and Guest find their object through
        // the binding with the same key. Nothing stands at Root/Cat, and that must not be logged
        // as an error.
        AddContent("Assets/Game/Dialogue/Timelines/BindingsAsset/Cinematics_7_bindings.txt", R"(
TimelineBindingsAsset
    Bindings Key=Appear BindingPath=Root/Guest
    Bindings Key=Guest BindingPath=Root/Guest
    Bindings Key=Cat BindingPath=Root/Cat
    PlayableAsset Seconds=2.0456
        Tracks Name="Audio Bell" Kind=Audio
            Clips Start=0.5 Seconds=0.5 Sound=Sounds/Song.wav
        Tracks Name=Appear Kind=Activation
            Clips Start=0.5 Seconds=1
        Tracks Name=Guest
            Clips Start=0.6 DisplayName=wave
)");
        TextTree wave = TextTree::Parse("skeleton\n    animations\n        wave seconds=1\n", "Guest.skeleton");
        Guest->Add<Skeleton>()->SetData(ReadSkeleton(wave));
        // Hidden at first, so that the activation track is what makes the guest appear.
        Guest->SetActive(false);
        DialogueTimelineEntry row;
        row.Id = 7;
        row.CameraPos = {5, 0, 0};
        Config<DialogueTimelineConfig>().SetEntries({row});

        Messages().RegisterMessage(MessageKey::TimeLine_InitCameraPos, Home.Life(), [this](Vec3 place) {
            Story += "camera " + std::to_string(static_cast<int>(place.X));
        });
        Messages().RegisterMessage(MessageKey::TimeLine_Start, Home.Life(),
                                   [this](int id) { Story += ", start " + std::to_string(id); });
        Messages().RegisterMessage(MessageKey::TimeLine_Complete, Home.Life(),
                                   [this](int id) { Story += ", complete " + std::to_string(id); });
    }

    Handle<SceneObject> Home = SceneObject::Create("Root");
    // Must be declared after Home, which is its parent; together the two names form the bound path
    // Root/Guest.
    Handle<SceneObject> Guest = SceneObject::Create("Guest", Home);
    Handle<TimeLineController> Player = SceneObject::Create("TimeLineDirector")->Add<TimeLineController>();
    std::string Story;
};

TEST_F(CutScene, PlaysItsTracksAndTellsBothEnds) {
    // The task is kept, because the test also checks that it finishes with the scene and not
    // before.
    Task<> wait = Player->PlayTimeLine(7);
    // Both messages have been sent by the time the call returns, before any frame has passed.
    EXPECT_EQ(Story, "camera 5, start 7");
    Pass(0.4);
    EXPECT_FALSE(Guest->IsActive());
    EXPECT_EQ(Loudness(), 0);
    // Now at 0.7 seconds, when bell, visibility and wave overlap.
    Pass(0.3);
    EXPECT_TRUE(Guest->IsActive());
    EXPECT_EQ(Guest->Get<Skeleton>()->Player().Playing(), "wave");
    EXPECT_NEAR(Loudness(), 1, 0.01f);
    // Now at 1.6, after the clips of bell and guest but before the end of the whole scene, so the
    // task must still wait.
    Pass(0.9);
    EXPECT_FALSE(Guest->IsActive());
    EXPECT_EQ(Loudness(), 0);
    EXPECT_FALSE(wait.IsDone());
    Pass(0.6);
    EXPECT_TRUE(wait.IsDone());
    EXPECT_EQ(Story, "camera 5, start 7, complete 7");
    EXPECT_EQ(Log.Count(LogLevel::Error), 0u);
}

TEST_F(CutScene, IsMutedWithTheSoundEffects) {
    Profile<GameSettingProfile>()->SoundEffectEnabled = false;
    Player->PlayTimeLine(7, false).Detach();
    Pass(0.7);
    EXPECT_EQ(Loudness(), 0);
    Profile<GameSettingProfile>()->SoundEffectEnabled = true;
    // The first run is only at 0.7 of about 2 seconds. Starting anew ends it, and its complete is
    // sent before the camera message of the second run.
    Player->PlayTimeLine(7, false).Detach();
    Pass(0.7);
    EXPECT_NEAR(Loudness(), 1, 0.01f);
    EXPECT_EQ(Story, "camera 5, start 7, complete 7camera 5, start 7") << "the interrupted one is complete too";
}

TEST_F(CutScene, OneThatDoesNotExistChangesNothing) {
    // Without an asset the task is finished at once, and no listener hears of a start or an end.
    EXPECT_TRUE(Player->PlayTimeLine(8).IsDone());
    EXPECT_EQ(Story, "");
    EXPECT_TRUE(Log.Has("TimeLine 资源不存在 id = 8"));
}

}  // namespace
}  // namespace Game
