/*
 * Plays music through the BGM channel and BGMSwitcher and checks two things: which clips are
 * current, by Heard(), and how loud they are, by Loudness(). Town1 is heard as Song and Town2 as
 * Waltz. Time moves only with Pass(), so a fade can be measured halfway. Some tests change the
 * loading budget, which outlives them, and put it back at the end.
 */
#include "Engine/Stage/Scene.h"
#include "Game/Audio/AudioAssistant.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Message/LevelPauseMessages.h"
#include "Tests/Game/Audio/SoundWorld.h"

namespace Game {
namespace {

class MusicTest : public SoundWorld {
protected:
    std::vector<std::string> Heard() { return Music()->GetCurrentAudioNames(); }
    using Names = std::vector<std::string>;
};

TEST_F(MusicTest, NewMusicRisesInPlaceOfTheOld) {
    Music()->Play(Bgm::Town1).Detach();
    bool isUp = false;
    // The fade takes 2 seconds: after 1 the music is at half, after 2.1 it is up and the callback
    // has been called.
    BGMSwitcher::FadeIn(Bgm::Town2, 2, {}, [&] { isUp = true; });
    EXPECT_EQ(Heard(), Names{"Waltz"});
    Pass(1);
    EXPECT_NEAR(Loudness(), 0.5f, 0.05f);
    Pass(1.1);
    EXPECT_TRUE(isUp);
    BGMSwitcher::FadeOutAndFadeIn(Bgm::Town1);
    // The old piece has about a second to fade away. At 0.9 it is still the current one, at 1.2
    // the new one has begun and is still quiet.
    Pass(0.9);
    EXPECT_EQ(Heard(), Names{"Waltz"});
    Pass(0.3);
    EXPECT_EQ(Heard(), Names{"Song"});
    EXPECT_LT(Loudness(), 0.3f);
    Music()->FadeOut(5);
    EXPECT_LT(Loudness(), 0.3f) << "a fade-out begins where the volume is";
}

TEST_F(MusicTest, OfTwoThatLoadAtTheSameTimeOnlyTheNewestPlays) {
    Music();
    // Without a budget the clips aren't there at once, so both requests are waiting at the same
    // time. The one made last must win, whichever is loaded first.
    AssetPackage::Default().SetFrameBudget(0);
    AssetPackage::Default().LoadNow<BytesAsset>("Sounds/Bell.wav");
    BGMSwitcher::FadeIn(Bgm::Town1);
    BGMSwitcher::FadeIn(Bgm::Town2);
    Pass(0.2);
    EXPECT_EQ(Heard(), Names{"Waltz"});

    // Lets go of the loaded clips, so that Town1 has to load again and Stop() comes before it can
    // begin.
    AssetsManager::Instance().Release();
    AssetPackage::Default().LoadNow<BytesAsset>("Sounds/Bell.wav");
    BGMSwitcher::FadeIn(Bgm::Town1);
    Music()->Stop();  // as at a scene change
    Pass(0.2);
    EXPECT_EQ(Heard(), Names{});
    AssetPackage::Default().SetFrameBudget(0.03);
}

TEST_F(MusicTest, SwitchedOffItWaitsForThePlayerToSwitchItOn) {
    Music()->ChangeState(false);
    // While music is off the newest piece still becomes the current one, but without sound. Its
    // rise begins at switching on: half a second later it is at half.
    BGMSwitcher::FadeOutAndFadeIn(Bgm::Town1);
    BGMSwitcher::FadeOutAndFadeIn(Bgm::Town2);
    Pass(3);
    EXPECT_EQ(Heard(), Names{"Waltz"});
    EXPECT_EQ(Loudness(), 0);
    Music()->ChangeState(true);
    Pass(0.5);
    EXPECT_NEAR(Loudness(), 0.5f, 0.05f);

    Profile<GameSettingProfile>()->MusicEnabled = false;
    // The setting was written straight to the profile, and Reset makes the channel take it up.
    Music()->Reset();
    Pass(0.1);
    EXPECT_EQ(Loudness(), 0);
}

TEST_F(MusicTest, HushedMusicComesBackWithWhatBeganMeanwhile) {
    Music()->Play(Bgm::Town1).Detach();
    Music()->FadeChangeBaseVolume(0.4f, 0.5f);
    Pass(0.6);
    EXPECT_NEAR(Loudness(), 0.4f, 0.01f);
    // A new piece starts under the lowered base volume of 0.4 and not at full. Raising the base
    // later lifts this piece, though it wasn't there when the music was hushed.
    Music()->Play(Bgm::Town2).Detach();
    EXPECT_NEAR(Loudness(), 0.4f, 0.01f);
    Music()->FadeChangeBaseVolume(1, 0.5f);
    Pass(0.6);
    EXPECT_NEAR(Loudness(), 1, 0.01f);
}

TEST_F(MusicTest, TheNextSceneIsNeitherHushedNorPaused) {
    Scene::Create("Level");
    Music()->ChangeBaseVolume(0.4f);
    // The effects channel has to exist before the pause is announced, or it would have nothing to
    // carry over into the next scene.
    Effects();
    Messages().DispatchMessage(MessageKey::LevelManager_GamePause);
    Scene::Unload("Level");
    Pass(0.1);
    Music()->Play(Bgm::Town1).Detach();
    EXPECT_NEAR(Loudness(), 1, 0.01f);
    Handle<AudioPlayer> bell = Effects()->Play(ClipOf("Bell", 1));
    // After one pause and one release the bell must play, which it wouldn't if the level's pause
    // still held.
    Effects()->Pause();
    Effects()->UnPause();
    EXPECT_EQ(bell->CurrentState(), AudioPlayer::State::Playing);
}

TEST_F(MusicTest, TheLastPieceCanBePlayedAgain) {
    Music()->RePlayBgm();
    EXPECT_EQ(Heard(), Names{});
    Music()->Play(Bgm::Town1).Detach();
    // A clip played directly doesn't count as the piece to return to; that stays Town1. Before any
    // piece was played, RePlayBgm does nothing.
    Music()->Play(ClipOf("Jingle", 1));
    Music()->RePlayBgm();
    EXPECT_EQ(Heard(), Names{"Song"});
}

TEST_F(MusicTest, AnObjectsOwnMusicEndsWithIt) {
    Music()->Play(Bgm::Town1).Detach();
    Handle<BGMAssistant> organ = SceneObject::Create("Organ")->Add<BGMAssistant>();
    organ->AudioClip = ClipOf("Fair", 9);
    organ->FadeInDuration = 1;
    organ->IsAutoPlay = organ->IsAutoStop = true;
    // The switches were set after the component was added, and the organ starts by itself in the
    // next frames. It plays beside the town's music and doesn't replace it.
    Pass(0.1);
    EXPECT_EQ(Heard(), (Names{"Song", "Fair"}));
    organ->GetObject().DestroyNow();
    EXPECT_EQ(Heard(), Names{});
}

}  // namespace
}  // namespace Game
