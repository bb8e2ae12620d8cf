// How hard the game is for this player: up with every win, down with every failure. Who fails a level again and again
// may get it in simple mode.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "Engine/Core/Fields.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

enum class LevelType : int;
struct LevelEntry;
struct LevelInfo;
struct LevelStatistics;

ENUM(DifficultyMode, MinMode = 1, MidMode, MaxMode, DynamicMode)

class DynamicDifficulty : public Singleton<DynamicDifficulty> {
public:
    DifficultyMode Mode = DifficultyMode::DynamicMode;

    float ControlPoint() const;  // 0: the easiest, 1: the hardest
    float BasePoints() const;
    float BalancePoints() const;
    void SetBasePoints(float points);
    void SetBalancePoints(float points);

    bool CheckIfNeedSimpleMode(const LevelEntry& entry, LevelType type) const;  // draws anew each time
    int FailedTimesInLevel(int levelId) const;
    std::optional<double> TimeSinceFirstFailedInLevel(int levelId) const;  // seconds; nothing before the first failure
    float PlayerMachinesAvgLevel(const LevelEntry& entry) const;           // of the devices that the level uses

    void RegisterMessages();  // done at the first use; for tests that have cleared the channel

private:
    friend class Singleton<DynamicDifficulty>;
    DynamicDifficulty() { RegisterMessages(); }
    void ChangePoints(const LevelInfo& level, const int (&balance)[3], const int (&base)[3], int sign);
    void OnGameCompleted(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
    void OnGameFailed(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
};

}  // namespace Game
