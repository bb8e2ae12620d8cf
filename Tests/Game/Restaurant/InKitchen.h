// Tests in an authored kitchen, whose places go by their paths: TapOn("Griddle/Place1").
#pragma once

#include <gtest/gtest.h>

#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {

class InKitchen : public testing::Test, protected ScriptedPlayer {
protected:
    // Devices that still work must fall silent before the sounds themselves are gone.
    void TearDown() override {
        if (!Level()) return;
        Level()->WorkTable->Destroy();
        Pass(0.1);
    }
    // Of each restaurant that can be played.
    static std::vector<int> LastLevels() {
        std::map<int, int> last;
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (level.Flag != -1) last[level.Region] = level.Id;
        std::vector<int> levels;
        for (auto [region, level] : last) levels.push_back(level);
        return levels;
    }
    // With those of feasts.
    static std::map<int, LevelType> LevelsOfAll() {
        std::map<int, int> ofFeasts;
        for (const ActivityLevelEntry& row : Config<ActivityLevelConfig>().AllEntries())
            if (row.LevelEntry.LevelType == LevelType::Activity) ofFeasts[row.LevelEntry.Region] = row.LevelEntry.Id;
        EXPECT_GT(ofFeasts.size(), 20u);
        std::map<int, LevelType> levels;
        for (int level : LastLevels()) levels[level] = LevelType::Normal;
        for (auto [region, level] : ofFeasts) levels[level] = LevelType::Activity;
        return levels;
    }
    Handle<SceneObject> At(const std::string& path) { return Level()->WorkTable->Find(path); }
    Handle<ProductContainer> Place(const std::string& path) { return At(path)->Get<ProductContainer>(); }
    void TapOn(const std::string& path) {
        ASSERT_TRUE(At(path)) << path;
        Tap(*At(path));
        Pass(0.1);
    }
};

}  // namespace Game
