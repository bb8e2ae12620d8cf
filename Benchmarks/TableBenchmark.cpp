#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>
#include <set>

#include "Engine/Data/Files.h"
#include "Engine/Data/Records.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"

namespace {

using namespace Game;
namespace fs = std::filesystem;

constexpr size_t RowsOfAGrownGame = 10000;
constexpr double LimitInMilliseconds = 50;

struct PackedTable {
    std::string File, Bytes;
};

// The delivered tables, each with its rows repeated, so that they keep their proportions.
std::vector<PackedTable> GrownTables() {
    AuthoredTables tables;
    std::set<std::string> files;  // features have rows of their own: "ClothingConfig.Season.txt"
    size_t rows = 0;
    for (const auto& file : fs::directory_iterator("Content/Assets/Game/Config")) {
        if (file.path().extension() != ".txt") continue;
        const std::string name = file.path().filename();
        files.insert(name.substr(0, name.find('.')));
        tables.Read(ReadFile(file.path()).value_or(""), file.path());
    }
    for (const std::string& file : files) rows += tables.Find(file)->Count();
    std::vector<PackedTable> packed;
    for (const std::string& file : files) {
        auto table = tables.Find(file);
        const Field& entries = *table->GetType().FindField("Entries");
        const auto& list = static_cast<const ListType&>(entries.GetType());
        const Field& id = *static_cast<const RecordType&>(*list.Element).FindField("Id");
        void* all = entries.In(table->Self());
        const size_t own = table->Count(), grown = own * RowsOfAGrownGame / rows + 1;
        for (size_t i = own; own > 0 && i < grown; ++i) {
            void* added = list.Append(all);
            CopyFields(*list.Element, list.At(all, i % own), added);
            *static_cast<int*>(id.In(added)) += static_cast<int>(i / own) * 1000;
        }
        packed.push_back({file, AuthoredTables::Pack(*table)});
    }
    return packed;
}

void TablesOfTenThousandRows(benchmark::State& state) {
    const std::vector<PackedTable> packed = GrownTables();
    if (packed.empty()) return state.SkipWithError("run it from the checkout's root");
    size_t rows = 0, bytes = 0;
    const auto start = std::chrono::steady_clock::now();
    for (auto _ : state) {
        rows = bytes = 0;
        for (const PackedTable& table : packed) {
            rows += AuthoredTables::Unpack(table.Bytes, table.File)->Count();
            bytes += table.Bytes.size();
        }
    }
    state.counters["rows"] = static_cast<double>(rows);
    state.counters["bytes"] = static_cast<double>(bytes);
    state.counters["limit_ms"] = LimitInMilliseconds;
    const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
    if (passed.count() / static_cast<double>(state.iterations()) > LimitInMilliseconds) state.SetLabel("TOO SLOW");
}
BENCHMARK(TablesOfTenThousandRows)->Unit(benchmark::kMillisecond);

}  // namespace
