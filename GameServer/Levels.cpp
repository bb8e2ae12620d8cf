/*
 * Reads the level tables beside the program once and keeps each level's goal and highest star mark
 * in a map by its id, from which FindLevel and LevelCount answer. Before LoadLevels has run, the
 * map is empty and no level is found.
 */
#include "GameServer/Levels.h"

#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Data/Files.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

std::unordered_map<int, LevelFacts> g_levels;

}  // namespace

void LoadLevels() {
    if (!g_levels.empty()) return;
    AuthoredTables tables;
    for (const auto& file : std::filesystem::directory_iterator(BesideProgram("Levels")))
        tables.Read(Engine::ReadFile(file.path()).value_or(""), file.path());
    for (const std::string& mistake : tables.Errors()) Log::Error(mistake, "Server");  // the other levels still count
    auto table = std::dynamic_pointer_cast<LevelConfig>(tables.Find("LevelConfig"));
    for (const LevelEntry& level : table->AllEntries()) {
        const std::vector<int>& stars = level.Goal.Value;
        // Stars of 10, 20 and 35 make Best 35, in whatever order they stand; a level without star
        // marks gets 1.
        g_levels[level.Id] = {level.Goal.Type, stars.empty() ? 1 : *std::ranges::max_element(stars)};
    }
}
const LevelFacts* FindLevel(int id) {
    auto found = g_levels.find(id);
    return found == g_levels.end() ? nullptr : &found->second;
}
int LevelCount() {
    return static_cast<int>(g_levels.size());
}

}  // namespace GameServer
