// Plays a level of each restaurant and measures what comes out of the loudspeaker: how loud its music is, how loud all that
// the kitchen and its guests do, and what of it a phone can play, which has nothing below 300 Hz. In LUFS.
//
//     HearLevels              the ninth level of all restaurants
//     HearLevels 21001003     that level
#include <cmath>
#include <cstdio>
#include <numbers>
#include <thread>

#include "Benchmarks/Levels/Workers.h"
#include "Engine/Audio/Mixer.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

// One step of a filter that keeps what lies above a frequency, or lifts it.
class Filter {
public:
    // A second-order filter without a bump at its edge. The first three numbers add up to zero, so
    // a constant input dies away to nothing.
    static Filter HighPass(double hertz, double rate) {
        const double turn = 2 * std::numbers::pi * hertz / rate, alpha = std::sin(turn) / std::numbers::sqrt2, c = std::cos(turn);
        return {(1 + c) / 2, -(1 + c), (1 + c) / 2, 1 + alpha, -2 * c, 1 - alpha};
    }
    // The square of `a` is the gain far above the edge: 4 decibels give 1.26, and so 1.58 times
    // the amplitude. Far below the edge the gain is 1.
    static Filter HighShelf(double hertz, double decibels, double rate) {
        const double a = std::pow(10, decibels / 40), turn = 2 * std::numbers::pi * hertz / rate, c = std::cos(turn),
                     root = 2 * std::sqrt(a) * std::sin(turn) / std::numbers::sqrt2;
        return {a * (a + 1 + (a - 1) * c + root), -2 * a * (a - 1 + (a + 1) * c), a * (a + 1 + (a - 1) * c - root),
                a + 1 - (a - 1) * c + root,       2 * (a - 1 - (a + 1) * c),      a + 1 - (a - 1) * c - root};
    }
    double operator()(double in) {
        // Divides by `_a0` here, because the two factories leave their numbers unscaled.
        const double out = (_b0 * in + _b1 * _in1 + _b2 * _in2 - _a1 * _out1 - _a2 * _out2) / _a0;
        // The older value moves on before the newer one takes its place.
        _in2 = std::exchange(_in1, in);
        _out2 = std::exchange(_out1, out);
        return out;
    }

private:
    Filter(double b0, double b1, double b2, double a0, double a1, double a2)
        : _b0(b0), _b1(b1), _b2(b2), _a0(a0), _a1(a1), _a2(a2) {}
    double _b0, _b1, _b2, _a0, _a1, _a2, _in1 = 0, _in2 = 0, _out1 = 0, _out2 = 0;
};

// As ears weigh it; both channels are the same in this game.
class Loudness {
public:
    explicit Loudness(bool isPhone) : _isPhone(isPhone) {}
    // Takes the first sample of each pair and counts its power twice, for both channels. The
    // filters remember the samples before, so blocks have to come in the order they are played.
    void Hear(std::span<const float> stereo) {
        for (size_t i = 0; i < stereo.size(); i += 2) {
            double heard = _deep(_shelf(stereo[i]));
            if (_isPhone) heard = _phone(_phoneAgain(heard));
            _power += 2 * heard * heard;
            ++_count;
        }
    }
    // The mean covers pauses, too. The tiny addend keeps the logarithm finite: pure silence gives
    // about -120.7.
    double Lufs() const { return -0.691 + 10 * std::log10(_power / std::max(1.0, _count) + 1e-12); }

private:
    static constexpr double Rate = 48000;
    bool _isPhone;
    // The copy has a memory of its own; two in a row cut the deep tones twice as steeply.
    Filter _shelf = Filter::HighShelf(1500, 4, Rate), _deep = Filter::HighPass(38, Rate), _phone = Filter::HighPass(300, Rate),
           _phoneAgain = _phone;
    double _power = 0, _count = 0;
};

// Plain numbers without pointers, since a worker fills them in shared memory.
struct Hearing {
    int Level = 0;
    bool OnlyMusic = false;
    double All = 0, OnPhone = 0;
};

Task<> PlaceChannels() {
    (co_await AssetsManager::Instance().LoadAndInstanceAsync("Assets/Game/Audio/Channels.txt"))->KeepAlive();
}

void Run(Hearing& hearing) {
    ScriptedPlayer player;
    PlaceChannels().Detach();
    while (!BGMManager::IsPlaced()) player.Pass(0.1);
    // One of the two is silenced, so a level needs two runs to be heard completely.
    if (hearing.OnlyMusic)
        SEManager::Instance()->ChangeState(false);
    else
        BGMManager::Instance()->ChangeState(false);
    // Both runs of a level start from the same seed.
    Random::Shared().Seed(1);
    player.TouchesPerMinute = 60;
    const LevelEntry* level = Config<LevelConfig>().QueryById(hearing.Level);
    Profile<RestaurantProfile>()->SetCurCityId(level->CityId);
    // The player has just won the level before; the very first level has none before it and stays
    // at 1.
    Profile<RestaurantProfile>()->LevelId = Config<LevelConfig>().GetLevelIdByTotalLv(std::max(1, level->TotalLvl - 1));
    player.Enter(hearing.Level, LevelType::Normal);
    for (int i = 0; i < 20 && player.Level() && !player.Level()->IsRunning(); ++i) {
        player.Tap(player.Phone.ScreenSize / 2);
        player.Pass(0.5);
    }
    // Listening starts once the level runs, so the way into it isn't measured. The listener refers
    // to these two, so it has to be removed before they go.
    Loudness all(false), onPhone(true);
    Mixer::Get().Listener = [&](std::span<const float> stereo, int) {
        all.Hear(stereo);
        onPhone.Hear(stereo);
    };
    player.PlayOn(60);
    Mixer::Get().Listener = {};
    hearing.All = all.Lufs();
    hearing.OnPhone = onPhone.Lufs();
}

}  // namespace
}  // namespace Game

int main(int count, char** arguments) {
    using namespace Game;
    struct Plan {
        int Count;
        Hearing Hearings[256];
    };
    auto& plan = Shared<Plan>();
    auto add = [&](int level) {
        // Music comes first and the effects right after it; the table below reads them as such
        // pairs.
        for (bool onlyMusic : {true, false}) plan.Hearings[plan.Count++] = {.Level = level, .OnlyMusic = onlyMusic};
    };
    for (int i = 1; i < count; ++i) add(std::atoi(arguments[i]));
    // The configuration is read in a worker, which adds to the shared plan.
    if (count == 1)
        Share(1, 1, [&](int) {
            ScriptedPlayer player;
            for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
                if (level.Flag != -1 && level.RegionLvl == 9) add(level.Id);
        });
    // The number of processors may be unknown and then is 0, which still gives one worker.
    Share(plan.Count, std::max(1u, std::thread::hardware_concurrency() / 2), [&](int i) { Run(plan.Hearings[i]); });
    std::puts("level        music  effects    on a phone: music  effects");
    for (int i = 0; i < plan.Count; i += 2) {
        const Hearing &music = plan.Hearings[i], &effects = plan.Hearings[i + 1];
        std::printf("%d %8.1f %8.1f %20.1f %8.1f\n", music.Level, music.All, effects.All, music.OnPhone, effects.OnPhone);
    }
}
