// A phone with both sound channels and some clips in its content. Nothing is heard, but Loudness tells what would be.
#pragma once

#include "Engine/Audio/Mixer.h"
#include "Engine/Stage/Stage.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Tests/Game/ContentWorld.h"

namespace Game {

class SoundWorld : public ContentWorld {
protected:
    static constexpr int Rate = 8000;
    static constexpr float Level = 0.5f;  // of every clip, all along

    SoundWorld() {
        AddContent("Sounds/Bell.wav", WavOf(1));
        AddContent("Sounds/Song.wav", WavOf(20));
        AddContent("Sounds/Waltz.wav", WavOf(20));
        Table->SEEntries = {{SoundEffect::Bubble, "Sounds/Bell.wav"}, {SoundEffect::Hit, "Sounds/Nowhere.wav"}};
        Table->BgmEntries = {{Bgm::Town1, "Sounds/Song.wav"}, {Bgm::Town2, "Sounds/Waltz.wav"}};
    }
    ~SoundWorld() override {
        Stage::Clear();
        Frame::Step(0);  // the mixer lets go
    }

    Handle<SEManager> Effects() { return Channel<SEManager>(); }
    Handle<BGMManager> Music() { return Channel<BGMManager>(); }

    static std::shared_ptr<AudioClip> ClipOf(const std::string& name, double seconds) {
        std::vector<int16_t> samples(static_cast<size_t>(seconds * Rate), static_cast<int16_t>(Level * 32768));
        auto clip = AudioClip::FromSamples(std::move(samples), 1, Rate);
        clip->Address = "Sounds/" + name + ".wav";
        return clip;
    }
    // What comes out of the loudspeaker, as a multiple of one clip at full volume.
    static float Loudness() {
        std::vector<float> stereo(800);
        Mixer::Get().Mix(stereo, 48000);
        return stereo.back() / Level;
    }

    std::shared_ptr<AudioData> Table = std::make_shared<AudioData>();

private:
    template <class T>
    Handle<T> Channel() {
        if (!T::IsPlaced()) {
            Handle<SceneObject> object = SceneObject::Create(T::DescribeRecord().Name);
            object->template Add<T>()->Data = Table;
        }
        return T::Instance();
    }
    static std::string WavOf(int seconds) {
        auto little = [](uint32_t number) { return std::string(reinterpret_cast<const char*>(&number), 4); };
        std::string samples;
        for (int i = 0; i < seconds * Rate; ++i) samples += std::string("\0\x40", 2);
        auto size = static_cast<uint32_t>(samples.size());
        return "RIFF" + little(size + 36) + "WAVEfmt " + little(16) + little(1 | 1 << 16) + little(Rate) +
               little(Rate * 2) + little(2 | 16 << 16) + "data" + little(size) + samples;
    }
};

}  // namespace Game
