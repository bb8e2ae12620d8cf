/*
 * Measures three jobs that a player could feel as a hitch: storing a save, reading one back and
 * sending a message to its listeners. They share a helper that times the whole loop and labels the
 * run when a call takes longer on average than its limit. Preparation stays outside the timed
 * loop, and the sizes are reported next to the times.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "Engine/Data/Records.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/Settings.h"

namespace Game {
namespace {

// `limit` is what we promise, in seconds a call.
template <class Action>
void MeasureCalls(benchmark::State& state, double limit, Action&& action) {
    // One clock reading around the whole loop, so that the clock's own cost doesn't weigh on calls
    // of some nanoseconds.
    auto start = std::chrono::steady_clock::now();
    for (auto _ : state) action();
    std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
    if (passed.count() / static_cast<double>(state.iterations()) > limit) state.SetLabel("TOO SLOW");
}

struct Visit {
    int Guest = 24010007;
    int64_t Paid = 1250;
    std::string Time = "12/23/2024 10:15:00";
    RECORD(Visit, Guest, Paid, Time)
};

class VisitProfile : public PersistentScriptableObject {
public:
    std::vector<Visit> Visits;
    CLASS(VisitProfile, PersistentScriptableObject, Visits)
};
REGISTER_CLASS(VisitProfile);

// What happens while the player leaves the game for a moment: everything into the file, and its backup.
void StoringAMegabyteOfProfiles(benchmark::State& state) {
    Settings::Set("SavePassword", "secret");
    auto save = std::make_shared<GameSave>();
    PersistentObjectLocator::Register(save);
    save->LoadContent().Detach();
    save->Get<VisitProfile>()->Visits.resize(17000);
    MeasureCalls(state, 20e-3, [&] { save->SaveFile(); });
    state.counters["megabytes"] = static_cast<double>(GameSave::LoadRawBytesFromCache().size()) / 1e6;
    PersistentObjectLocator::Clear();
}
BENCHMARK(StoringAMegabyteOfProfiles)->Unit(benchmark::kMillisecond)->UseRealTime();

// At the start, and when the cloud's progress comes.
void ReadingAMegabyteOfProfiles(benchmark::State& state) {
    VisitProfile profile;
    profile.Visits.resize(17000);
    // Written once before the timing, so that only the parsing counts.
    const std::string saved = ToJsonText(profile);
    MeasureCalls(state, 30e-3, [&] { FromJsonText(saved, profile); });
    state.counters["megabytes"] = static_cast<double>(saved.size()) / 1e6;
}
BENCHMARK(ReadingAMegabyteOfProfiles)->Unit(benchmark::kMillisecond)->UseRealTime();

class Guest : public Object {
public:
    void Listen() { Messages().RegisterMessage(MessageKey::Application_Pause, this, &Guest::OnPause); }
    int Calls = 0;

private:
    // A pause adds 1 and a return adds 0.
    void OnPause(bool isPaused) { Calls += isPaused; }
};

void DispatchingToTenListeners(benchmark::State& state) {
    Guest guests[10];
    for (Guest& guest : guests) guest.Listen();
    MeasureCalls(state, 200e-9, [&] { Messages().DispatchMessage(MessageKey::Application_Pause, true); });
    // The last one to register must have heard each dispatch exactly once; otherwise the time
    // would belong to less work than promised.
    if (guests[9].Calls != state.iterations()) state.SkipWithError("a listener was left out");
}
BENCHMARK(DispatchingToTenListeners);

}  // namespace
}  // namespace Game
