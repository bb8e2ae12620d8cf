/*
 * Follows sound effects from their start to their end in the SE channel: copies that come too
 * soon, loops, delays, fades, pauses, and voices that are taken over. Most tests play a clip, move
 * time on with Pass() and then look at the voice, the loudness or Rings, which counts calls of
 * Ring. Bubble plays the clip Bell, which is why the two names mix. The last tests use no channel
 * and compare the sound names with the game's tables and files.
 */
#include <filesystem>
#include <set>

#include "Engine/Data/TextTree.h"
#include "Game/Audio/AudioAssistant.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Message/LevelPauseMessages.h"
#include "Tests/Game/Audio/SoundWorld.h"

namespace Game {
namespace {

class SoundEffects : public SoundWorld {
protected:
    Callback Ring = [this] { ++Rings; };
    int Rings = 0;
};

TEST_F(SoundEffects, ASoundThatHasOnlyJustBegunIsNotPlayedTwice) {
    struct Case {
        double SecondsLater;
        float Share;
    };
    // The first case gets no voice at all, the next two a weaker one, the last full volume.
    for (const Case& c : {Case{0.02, 0}, {0.04, 0.8f}, {0.08, 0.9f}, {0.2, 1}}) {
        Effects()->Stop();
        Effects()->Play(ClipOf("Bell", 1));
        // Stays 0.01 short of the time named, so 0.02 means that 0.01 seconds have passed, and 0.2
        // means 0.19.
        Pass(c.SecondsLater - 0.01);
        Handle<AudioPlayer> second = Effects()->Play(ClipOf("Bell", 1));
        EXPECT_EQ(second ? second->CurrentVolume() : 0, c.Share) << c.SecondsLater;
        EXPECT_TRUE(Effects()->Play(ClipOf("Drum", 1))) << "other sounds are no copies";
    }
}

TEST_F(SoundEffects, ALoopThatBeginsAnewIsNoYoungerForIt) {
    Effects()->Play(ClipOf("Frying", 1), {.IsLoop = true});
    // The clip is a second long, so the loop has just begun its third round and stands at 0.01.
    // Judged by that position the second sound would be refused as a copy; what counts is the time
    // since the loop was started.
    Pass(2.01);
    EXPECT_TRUE(Effects()->Play(ClipOf("Frying", 1), {.IsLoop = true}));
}

TEST_F(SoundEffects, TheEndIsToldButNoStop) {
    Effects()->Play(SoundEffect::Bubble, {.OnComplete = Ring}).Detach();
    Pass(0.9);
    EXPECT_EQ(Rings, 0);
    Pass(0.3);
    EXPECT_EQ(Rings, 1);
    EXPECT_FALSE(Effects()->IsPlaying());

    Effects()->Play(SoundEffect::Bubble, {.OnComplete = Ring}).Detach();
    // Stops by the clip's path, and a stopped sound doesn't ring. The loop that follows never
    // reaches an end, so Rings stays at 1 for both.
    Effects()->Stop("Sounds/Bell.wav");
    Effects()->Play(SoundEffect::Bubble, {.IsLoop = true, .OnComplete = Ring}).Detach();
    Pass(3);
    EXPECT_EQ(Rings, 1);
    EXPECT_EQ(Effects()->GetCurrentAudioNames(), std::vector<std::string>{"Bell"});
}

TEST_F(SoundEffects, WhoeverWaitsForAMissingSoundGoesOnAtOnce) {
    // No time passes before Rings is checked: both callbacks come within the calls, so a caller
    // waiting for a sound isn't left hanging.
    Effects()->Play(SoundEffect::Hit, {.OnComplete = Ring}).Detach();
    Effects()->Play(SoundEffect::Yeah, {.OnComplete = Ring}).Detach();
    EXPECT_EQ(Rings, 2);
    EXPECT_TRUE(Log.Has("no clip for Yeah"));
    EXPECT_FALSE(Effects()->Play(SoundEffect::None).await_resume());
    EXPECT_FALSE(Effects()->IsPlaying());
}

TEST_F(SoundEffects, AChannelPlaysClipsByTheirAddress) {
    // Opens a method that is otherwise kept to derived classes, so that the test can play by path.
    struct Radio : SEManager {
        using SEManager::RunPlayer;
    };
    Handle<Radio> radio = SceneObject::Create("Radio")->Add<Radio>();
    radio->Data = Table;
    Effects();
    radio->RunPlayer("Sounds/Bell.wav", {.IsLoop = true}).Detach();
    radio->RunPlayer("Sounds/Nowhere.wav", {.OnComplete = Ring}).Detach();
    EXPECT_TRUE(Log.Has("Sounds/Nowhere.wav not found"));
    Pass(0.1);
    EXPECT_EQ(radio->GetCurrentAudioNames(), std::vector<std::string>{"Bell"});
    EXPECT_EQ(Rings, 1) << "whoever waits for it goes on";
}

TEST_F(SoundEffects, WhenAllVoicesAreBusyTheOldestOneIsTakenOver) {
    std::vector<Handle<AudioPlayer>> voices;
    // The names differ, or the later ones would be refused as copies. All 25 find a voice without
    // an error.
    for (int i = 0; i < 25; ++i)
        voices.push_back(Effects()->Play(ClipOf("Sound" + std::to_string(i), 5), {.OnComplete = Ring}));
    EXPECT_EQ(Log.Count(LogLevel::Error), 0u);
    EXPECT_EQ(Effects()->Play(ClipOf("Last", 1)), voices[0]);
    EXPECT_TRUE(Log.Has("There is No CanUse AudioPlayer"));
    EXPECT_EQ(voices[0]->CurrentAudioName(), "Last");
    Pass(6);
    // Of 25 callbacks 24 come. The voice taken over has dropped its own, and the sound that took
    // it has none.
    EXPECT_EQ(Rings, 24);
}

TEST_F(SoundEffects, AFadeWaitsForTheDelay) {
    Handle<AudioPlayer> bell = Effects()->Play(ClipOf("Bell", 5), {.Delay = 1.5f});
    // The rise of one second begins when the delay of 1.5 is over: silent at 1.4, half up at 2.0,
    // full at 2.6 with the callback made.
    bell->Fade(1, 0, 1, Ring);
    Pass(1.4);
    EXPECT_EQ(Loudness(), 0);
    Pass(0.6);
    EXPECT_NEAR(Loudness(), 0.5f, 0.1f);
    Pass(0.6);
    EXPECT_NEAR(Loudness(), 1, 0.01f);
    EXPECT_EQ(Rings, 1);
}

TEST_F(SoundEffects, AFadeToSilenceEndsTheSound) {
    std::string story;
    Effects()->Play(ClipOf("Bell", 5), {.OnComplete = [&] { story += "end "; }});
    Effects()->FadeOut(0.5f, [&] { story += "faded "; });
    Pass(0.6);
    // The sound's own callback comes before that of the fade.
    EXPECT_EQ(story, "end faded ");

    Effects()->Play(ClipOf("Bell", 5), {.OnComplete = [&] { story += "never "; }});
    Effects()->Pause();
    // A paused sound can't fade, so it ends at once and neither callback is called, then or later.
    Effects()->FadeOut(0.5f, [&] { story += "never "; });
    EXPECT_FALSE(Effects()->IsPlaying());
    Pass(1);
    EXPECT_EQ(story, "end faded ");
}

TEST_F(SoundEffects, APausedLevelHoldsItsSoundsBackButNotThoseOfThePauseWindow) {
    Handle<AudioPlayer> frying = Effects()->Play(ClipOf("Frying", 9), {.IsLoop = true});
    // AutoPause = false exempts a sound from the level's pause.
    Handle<AudioPlayer> fire = Effects()->Play(ClipOf("Fire", 9), {.AutoPause = false});
    Messages().DispatchMessage(MessageKey::LevelManager_GamePause);
    EXPECT_EQ(frying->CurrentState(), AudioPlayer::State::Pause);
    EXPECT_EQ(fire->CurrentState(), AudioPlayer::State::Playing);

    // Begun after the pause was announced, so it isn't held: its 0.1 seconds run out while the
    // level stands still.
    Effects()->Play(ClipOf("Click", 0.1), {.OnComplete = Ring});
    // Switching effects off and on must not release what the level has paused.
    Effects()->ChangeState(false);
    Effects()->ChangeState(true);
    Pass(0.2);
    EXPECT_EQ(frying->CurrentState(), AudioPlayer::State::Pause);
    EXPECT_EQ(Log.Count(LogLevel::Error), 0u) << "idle voices stay free";

    // Only the message that the level runs again brings the frying back.
    Messages().DispatchMessage(MessageKey::LevelManager_GameRunning);
    EXPECT_EQ(frying->CurrentState(), AudioPlayer::State::Playing);
    Pass(0.2);
    EXPECT_EQ(Rings, 1);
}

TEST_F(SoundEffects, SwitchedOffTheyStillTellTheirEnd) {
    Profile<GameSettingProfile>()->SoundEffectEnabled = false;
    Effects()->Play(SoundEffect::Bubble, {.OnComplete = Ring}).Detach();
    EXPECT_EQ(Loudness(), 0);
    // The sound runs its second in silence and then rings, so that what waits for it doesn't
    // depend on the player's setting.
    Pass(1.1);
    EXPECT_EQ(Rings, 1);
    Effects()->Play(SoundEffect::Bubble, {.IsLoop = true}).Detach();
    Profile<GameSettingProfile>()->SoundEffectEnabled = true;
    // The loop began unheard and becomes audible now, without being started again.
    Effects()->Reset();
    Pass(0.1);
    EXPECT_NEAR(Loudness(), 1, 0.01f);
}

TEST_F(SoundEffects, AStopSparesAVoiceThatPlaysSomethingElse) {
    Handle<AudioPlayer> voice = Effects()->Play(ClipOf("Bell", 5));
    voice->Play(ClipOf("Drum", 5), 1);
    // The voice was given out for Bell but now plays Drum. An owner who still holds the old handle
    // must not cut off a sound that isn't his.
    Effects()->Stop(SoundEffect::Bubble, voice, false);
    EXPECT_EQ(voice->CurrentAudioName(), "Drum");
    voice->Play(ClipOf("Bell", 5), 1);
    // Without the last argument the sound isn't cut but runs out: still busy after 0.3 seconds,
    // free after 0.6.
    Effects()->Stop(SoundEffect::Bubble, voice);
    Pass(0.3);
    EXPECT_TRUE(voice->IsBusy());
    Pass(0.3);
    EXPECT_FALSE(voice->IsBusy());
}

TEST_F(SoundEffects, ALoopEndsWithItsOwnerAlsoBeforeItHasBegun) {
    Effects();
    {
        // The inner block ends the loop's life without a call to Stop(), and the sound has to end
        // with it.
        SoundLoop frying;
        frying.Play(SoundEffect::Bubble);
        Pass(3);
        EXPECT_TRUE(Effects()->IsPlaying());
    }
    Pass(0.6);
    EXPECT_FALSE(Effects()->IsPlaying());

    AssetsManager::Instance().Release();
    AssetPackage::Default().SetFrameBudget(0);
    AssetPackage::Default().LoadNow<BytesAsset>("Sounds/Song.wav");
    SoundLoop frying;
    frying.Play(SoundEffect::Bubble);  // loads until the next frame
    EXPECT_FALSE(Effects()->IsPlaying());
    // Stop() comes while the clip is still loading. The loop must remember that, or the sound
    // would begin a frame later with nobody left to end it.
    frying.Stop();
    Pass(0.1);
    EXPECT_FALSE(Effects()->IsPlaying());
    // The package is shared with the tests that follow, so the budget is put back.
    AssetPackage::Default().SetFrameBudget(0.03);
}

TEST_F(SoundEffects, AKeptSoundBeginsAnew) {
    Effects()->Play(ClipOf("Bell", 1), {.OnComplete = Ring});
    Pass(0.8);
    Effects()->Cache();
    EXPECT_FALSE(Effects()->IsPlaying());
    Effects()->RestoreCache();
    // Had the bell gone on from 0.8, it would have ended 0.2 seconds after the restore. It still
    // plays here and ends by 1.2, so it started from the beginning.
    Pass(0.8);
    EXPECT_TRUE(Effects()->IsPlaying());
    Pass(0.4);
    EXPECT_FALSE(Effects()->IsPlaying());
}

TEST_F(SoundEffects, AnAssistantWithoutAClipSaysSoAndGoesOn) {
    Effects();
    Handle<SEAssistant> bell = SceneObject::Create("Bell")->Add<SEAssistant>();
    // The callback comes at once although nothing can be played, and the error names the object
    // that lacks its clip.
    bell->Play(Ring);
    EXPECT_EQ(Rings, 1);
    EXPECT_TRUE(Log.Has("Bell的SEAssistant中没有设置AudioClip。"));
    bell->AudioClip = ClipOf("Bell", 1);
    bell->IsAutoPlay = true;
    Pass(0.1);
    EXPECT_TRUE(Effects()->IsPlaying());
}

TEST_F(SoundEffects, WithoutAChannelThereIsSilenceAndNoComplaint) {
    // Effects() isn't called in this test, so no channel has been made.
    PlaySound(SoundEffect::Bubble);
    SoundLoop().Play(SoundEffect::Bubble);
    EXPECT_EQ(Log.Count(LogLevel::Error), 0u);
}

TEST(SoundNames, AreTheSameInTheKitchensTables) {
    using SoundEffectTypeExtensions::Convert2SoundEffect;
    EXPECT_EQ(Convert2SoundEffect(DeviceWorkingSound::CutMeat), SoundEffect::CutMeat);
    EXPECT_EQ(Convert2SoundEffect(TapContainerSound::IceCream), SoundEffect::IceCream);
    // The numbers are pinned as well as the names, because a changed value would turn a stored
    // number into another sound.
    EXPECT_EQ(static_cast<int>(SoundEffect::CutMeat), 3500019);
    for (auto sound : EnumValues<DeviceWorkingSound>())
        EXPECT_EQ(EnumName(Convert2SoundEffect(sound)), EnumName(sound));
    for (auto sound : EnumValues<IngredientAddSound>())
        EXPECT_EQ(EnumName(Convert2SoundEffect(sound)), EnumName(sound));
    // The totals show at once if a name is lost or added by mistake.
    EXPECT_EQ(EnumValues<SoundEffect>().size(), 277u);
    EXPECT_EQ(EnumValues<Bgm>().size(), 97u);
    EXPECT_EQ(EnumValue<Bgm>("Restaurant905"), static_cast<Bgm>(35905));
    EXPECT_EQ(EnumValue<Bgm>("Restaurant903"), std::nullopt);
    EXPECT_EQ(static_cast<Bgm>(34003), Bgm::Town3);
}

// The channel takes sounds of one file name for copies of each other.
TEST(AudioTable, HasAClipForEveryNameAndNoneTwiceAmongEffects) {
    std::set<std::string> clips;
    for (const auto& file : std::filesystem::recursive_directory_iterator("Content/Assets/Game")) {
        if (file.path().extension() != ".sounds") continue;
        TextTree sounds = TextTree::Load(file.path().string());
        // Builds the path as the table writes it: the word Bell in a file in
        // Content/Assets/Game/Audio gives Assets/Game/Audio/Bell.wav. The folder Content is looked
        // for from where the tests are run.
        for (const TextLine& line : sounds.Lines())
            clips.insert((file.path().parent_path() / line.Word(1)).string().substr(strlen("Content/")) + ".wav");
    }
    auto table = std::dynamic_pointer_cast<AudioData>(
        DataObject::Read(*ReadFile("Content/Assets/Game/Audio/AudioData.txt"), "AudioData.txt"));
    ASSERT_TRUE(table);
    std::set<std::string> effects;
    for (SoundEffect effect : EnumValues<SoundEffect>()) {
        if (effect == SoundEffect::None) continue;
        std::string path = table->GetSoundEffectAssetPathByEnum(effect);
        EXPECT_TRUE(clips.contains(path)) << EnumName(effect);
        // Only the file name is compared, so two effects in different folders fail too if their
        // files are called alike. For music it is enough that the clip exists.
        EXPECT_TRUE(effects.insert(std::string(PathToName(path))).second) << EnumName(effect);
    }
    for (Bgm music : EnumValues<Bgm>())
        EXPECT_TRUE(clips.contains(table->GetBgmAssetPathByEnum(music))) << EnumName(music);
    // There is no fixture here to tidy up, so the test does it itself for the table it has read.
    DataObject::EndAll();
}

}  // namespace
}  // namespace Game
