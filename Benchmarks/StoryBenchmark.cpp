#include "Benchmarks/Measure.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Four people on the stage, one of whom speaks.
void WatchingAStory(benchmark::State& state) {
    GameWindows game;
    auto window = game.Open<DialogueWindow>();
    auto wait = [&](Task<> command) {
        while (!command.IsDone()) game.Pass(0.05);
    };
    wait(window->ShowBackground("Bg_Street_01"));
    for (const auto& [name, side] : {std::pair{"Rud", "Left"}, {"Ann", "Left"}, {"Rosa", "Right"}, {"Marlo", "Right"}})
        wait(window->ActorEnter(name, side, "happy"));
    wait(window->UpdateHighlightActorAndShowDialogue("Rosa", "laughing", "", true));
    window->SetDialogueText("In my day, people said good morning to the neighbours first.");
    game.Pass(2);
    Frame::SetDrawing(true);
    Measure::Frames(state, 2);
}
BENCHMARK(WatchingAStory)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Game
