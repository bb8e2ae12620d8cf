/*
 * Measures how smoothly the album turns a page: it rewards each entry once, opens the window, lets
 * it settle and then turns pages one at a time. Each turn reports just its slowest frame, and the
 * mean of those decides about the label. Drawing is switched on after the window has opened, so
 * opening it costs nothing here.
 */
#include "Benchmarks/Measure.h"
#include "Game/Album/AlbumBook.h"
#include "Game/Album/AlbumWindow.h"
#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// The dearest frame of each turn: the first one fills two pages.
void TurningAPageOfTheAlbum(benchmark::State& state) {
    GameWindows game;
    for (const AlbumEntry& entry : Config<AlbumConfig>().AllEntries()) entry.OnRewarded(1);
    auto album = game.Open<AlbumWindow>();
    game.Pass(1);
    auto book = album->Content()->Need<AlbumBook>("CompAlbum/CompBook");
    Frame::SetDrawing(true);
    double all = 0;
    for (auto _ : state) {
        double longest = 0;
        bool isFirst = true;
        // The flag lets the first pass in, since the book isn't turning before it.
        while (isFirst || book->IsTurning()) {
            auto start = std::chrono::steady_clock::now();
            if (std::exchange(isFirst, false)) book->HasNext() ? book->TurnNext() : book->TurnPrevious();
            Frame::Step(game.Step);
            std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
            longest = std::max(longest, passed.count());
        }
        state.SetIterationTime(longest);
        all += longest;
    }
    // With 40 turns, the longest frames together may take 80 ms.
    if (all / static_cast<double>(state.iterations()) > 2e-3) state.SetLabel("TOO SLOW");
}
BENCHMARK(TurningAPageOfTheAlbum)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(40);

}  // namespace
}  // namespace Game
