/*
 * Checks sound from the bytes of a file up to the mixed samples. Clips are built in memory or read
 * from files beside the tests and played through sources. Time then passes in one of two ways:
 * Hear mixes samples at once and returns them, while Frame::Step moves sounds along when no device
 * is open. The mixer is shared by the whole process, so the fixture silences its source after each
 * test. The last test opens a device and lets sounds run out in real time.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

#include "Engine/Audio/AudioClip.h"
#include "Engine/Audio/AudioDevice.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Audio/Mixer.h"
#include "Engine/Core/Frame.h"

namespace Engine {
namespace {

constexpr int Rate = 48000;

std::string Little(uint32_t number, int size) {
    std::string bytes;
    for (int i = 0; i < size; ++i) bytes += static_cast<char>(number >> (8 * i));
    return bytes;
}
std::string Wav(int format, int channels, int bits, const std::string& samples) {
    std::string fmt = Little(format, 2) + Little(channels, 2) + Little(Rate, 4) +
                      Little(Rate * channels * bits / 8, 4) + Little(channels * bits / 8, 2) + Little(bits, 2);
    // The LIST chunk has an odd length of 3, so it is followed by a pad byte that its size does
    // not count. A decoder that forgets the pad looks for the data chunk one byte too early.
    std::string body = "WAVEfmt " + Little(16, 4) + fmt + "LIST" + Little(3, 4) + "odd" + std::string(1, '\0') +
                       "data" + Little(samples.size(), 4) + samples;
    return "RIFF" + Little(body.size(), 4) + body;
}
std::string Read(const std::string& name) {
    // The path is relative, so the tests must run from the directory that holds Tests. A file that
    // cannot be opened gives an empty string here and fails only in the decoder.
    std::ifstream file("Tests/Engine/Audio/" + name, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
}
// A clip that holds one value all along, so that every jump in what is heard comes from the mixer.
std::shared_ptr<AudioClip> Level(float level, double seconds) {
    // The level must stay below 1, because 32768 does not fit into int16_t. 0.5 becomes 16384.
    std::vector<int16_t> samples(static_cast<size_t>(seconds * Rate), static_cast<int16_t>(level * 32768));
    return AudioClip::FromSamples(std::move(samples), 1, Rate);
}

class AudioTest : public testing::Test {
protected:
    ~AudioTest() override {
        source.Stop();
        // A step of no length lets the mixer drop the stopped tracks, so that nothing sounds on
        // into the next test.
        Frame::Step(0);
    }
    // The left channel of what would be heard.
    static std::vector<float> Hear(double seconds) {
        // Two floats per moment, left then right: 0.5 seconds are 48000 floats, of which 24000 are
        // returned. Mixing also moves the sounds on, so each call continues where the last one
        // ended.
        std::vector<float> stereo(static_cast<size_t>(seconds * Rate) * 2), left;
        Mixer::Get().Mix(stereo, Rate);
        for (size_t i = 0; i < stereo.size(); i += 2) left.push_back(stereo[i]);
        return left;
    }
    // Starts from the last sample heard earlier, so that a click on the seam between two calls of
    // Hear counts as well.
    static float GreatestJump(const std::vector<float>& heard, float before) {
        float jump = 0;
        for (float sample : heard) jump = std::max(jump, std::abs(sample - std::exchange(before, sample)));
        return jump;
    }
    AudioSource source;
};

TEST_F(AudioTest, EveryWavFormatGivesTheSameSound) {
    struct Case {
        int Format, Channels, Bits;
        std::string Samples;
    };
    // Each case holds two moments at half level. 8-bit samples are unsigned, so 0xC0 gives (192 -
    // 128) / 128 = 0.5. The wider integers are 16384 / 32768 shifted left, and 0x3F000000 is 0.5
    // as a 32-bit float.
    for (const Case& c :
         std::vector<Case>{{1, 1, 8, "\xC0\xC0"},
                           {1, 1, 16, Little(16384, 2) + Little(16384, 2)},
                           {1, 2, 16, Little(16384, 2) + Little(0, 2) + Little(16384, 2) + Little(0, 2)},
                           {1, 1, 24, Little(16384 << 8, 3) + Little(16384 << 8, 3)},
                           {1, 1, 32, Little(16384 << 16, 4) + Little(16384 << 16, 4)},
                           {3, 1, 32, Little(0x3F000000, 4) + Little(0x3F000000, 4)}}) {
        auto clip = AudioClip::Decode(Wav(c.Format, c.Channels, c.Bits, c.Samples));
        SCOPED_TRACE(std::to_string(c.Format) + " with " + std::to_string(c.Bits) + " bits");
        EXPECT_EQ(clip->Channels(), c.Channels);
        ClipReader reader(clip);
        EXPECT_EQ(reader.Count(), 2);
        EXPECT_EQ(reader.At(1).Left, 0.5f);
        EXPECT_EQ(reader.At(1).Right, c.Channels == 2 ? 0 : 0.5f);
        EXPECT_EQ(reader.At(2).Left, 0);
    }
}

TEST_F(AudioTest, DamagedBytesGiveOneError) {
    std::string beep = Read("Beep.ogg"), wav = Wav(1, 1, 16, "1234");
    ASSERT_NEAR(AudioClip::Decode(beep)->Seconds(), 0.25, 0.001);
    for (size_t at = 0; at < beep.size(); at += 37) {
        std::string damaged = beep;
        damaged[at] ^= 0x10;
        EXPECT_THROW(AudioClip::Decode(damaged), std::runtime_error) << at;
        EXPECT_THROW(AudioClip::Decode(beep.substr(0, at)), std::runtime_error) << at;
    }
    for (size_t size = 0; size < wav.size(); ++size)
        EXPECT_THROW(AudioClip::Decode(wav.substr(0, size)), std::runtime_error) << size;
    EXPECT_THROW(AudioClip::Decode(Wav(1, 0, 16, "12")), std::runtime_error);
    EXPECT_THROW(AudioClip::Decode(Wav(1, 6, 16, "12")), std::runtime_error);
    EXPECT_THROW(AudioClip::Decode(Wav(2, 1, 4, "12")), std::runtime_error);
}

TEST_F(AudioTest, ALongClipIsUnpackedWhileItPlays) {
    auto clip = AudioClip::Decode(Read("LongBeep.ogg"));
    EXPECT_NEAR(clip->Seconds(), 12, 0.01);
    source.SetClip(clip);
    source.SetLoops(true);
    source.Play();
    auto loudest = [](const std::vector<float>& heard) { return *std::ranges::max_element(heard); };
    // The times add up: 5.9 is still before the tone, 11.9 is inside it, and 12.1 has passed the
    // end and stands at 0.1 of the next round.
    EXPECT_LT(loudest(Hear(5.9)), 0.05f);  // the tone begins at six seconds
    EXPECT_GT(loudest(Hear(6)), 0.3f);
    Hear(0.2);
    EXPECT_NEAR(source.Position(), 0.1, 0.01);
    EXPECT_LT(loudest(Hear(1)), 0.05f);
    source.SetPosition(7);
    EXPECT_GT(loudest(Hear(0.1)), 0.3f);
}

TEST_F(AudioTest, SoundsPassAndEndWithTheFramesWhileThereIsNoDevice) {
    source.Play();
    EXPECT_FALSE(source.IsPlaying());  // without a clip
    source.SetClip(Level(0.5f, 1));
    source.Play();
    EXPECT_TRUE(source.IsPlaying());
    for (int i = 0; i < 3; ++i) Frame::Step(0.25);
    EXPECT_NEAR(source.Position(), 0.75, 1e-6);
    source.Pause();
    Frame::Step(0.3);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_TRUE(source.IsPaused());
    EXPECT_NEAR(source.Position(), 0.75, 1e-6);
    source.Resume();
    // 0.75 + 0.3 passes the end of the one-second clip, and a sound that has ended reports
    // position 0.
    Frame::Step(0.3);
    EXPECT_FALSE(source.IsPlaying() || source.IsPaused());
    EXPECT_EQ(source.Position(), 0);

    source.SetLoops(true);
    source.SetPitch(2);
    source.Play();
    // 0.75 seconds at double pitch cover 1.5 seconds of the clip, which leaves 0.5 in the second
    // round.
    for (int i = 0; i < 3; ++i) Frame::Step(0.25);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(source.Position(), 0.5, 1e-6);
    source.Stop();
    EXPECT_EQ(source.Position(), 0);
}

TEST_F(AudioTest, TracksGoWhenTheyHaveEnded) {
    auto clip = Level(0.5f, 0.1);
    {
        AudioSource passing;
        passing.SetClip(clip);
        for (int i = 0; i < 10; ++i) passing.Play();
        EXPECT_GT(clip.use_count(), 10);
    }
    // No time passes here, so the tracks go because their source is gone and not because 0.1
    // seconds ran out.
    Frame::Step(0);
    EXPECT_EQ(clip.use_count(), 1);
}

TEST_F(AudioTest, NothingThatTheGameDoesClicks) {
    source.SetClip(Level(0.5f, 2));
    source.Play();
    std::vector<float> heard = Hear(0.1);
    EXPECT_EQ(heard.front(), 0.5f);  // a clip's own beginning is not softened
    EXPECT_EQ(heard.back(), 0.5f);
    struct Case {
        const char* Name;
        std::function<void()> Act;
        float After;
    };
    // The cases build on one another: resume comes back to 0.25 because the volume set first still
    // holds. An abrupt change from 0.5 to 0.25 would be a jump of 0.25, far over the limit of
    // 0.01.
    for (const Case& c : std::vector<Case>{{"quieter", [&] { source.SetVolume(0.5f); }, 0.25f},
                                           {"pause", [&] { source.Pause(); }, 0},
                                           {"resume", [&] { source.Resume(); }, 0.25f},
                                           {"jump", [&] { source.SetPosition(1); }, 0.25f},
                                           {"stop", [&] { source.Stop(); }, 0}}) {
        SCOPED_TRACE(c.Name);
        float before = heard.back();
        c.Act();
        heard = Hear(0.05);
        EXPECT_LT(GreatestJump(heard, before), 0.01f);
        EXPECT_NEAR(heard.back(), c.After, 1e-4f);
    }
}

TEST_F(AudioTest, ManySoundsAddUpWithoutOverflow) {
    AudioSource other;
    source.SetClip(Level(0.5f, 1));
    other.SetClip(Level(0.25f, 1));
    source.Play();
    other.Play();
    EXPECT_EQ(Hear(0.01).back(), 0.75f);
    other.SetClip(Level(0.9f, 1));
    other.Play();
    EXPECT_EQ(Hear(0.1).back(), 1);
}

TEST_F(AudioTest, TheDeviceCarriesSoundsToTheirEnd) {
    // SDL's dummy driver needs no sound hardware. It has to be chosen before the device opens.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_TRUE(AudioDevice::Open());
    std::vector<std::unique_ptr<AudioSource>> sources;
    // The lengths run from 0.1 to 0.196 seconds, so that some tracks end while others still play.
    for (int i = 0; i < 25; ++i) {
        sources.push_back(std::make_unique<AudioSource>());
        sources.back()->SetClip(Level(0.01f, 0.1 + i * 0.004));
        sources.back()->Play();
    }
    auto until = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    auto anyPlays = [&] { return std::ranges::any_of(sources, [](const auto& s) { return s->IsPlaying(); }); };
    while (anyPlays() && std::chrono::steady_clock::now() < until) {
        Frame::Step(0.001);
        // Starts and stops a sound in every round while the device is at work. It ends each round
        // stopped, so it does not keep the loop going.
        sources[0]->Play();
        sources[0]->Stop();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_FALSE(anyPlays());
    AudioDevice::Close();
    EXPECT_FALSE(AudioDevice::IsOpen());
}

}  // namespace
}  // namespace Engine
