// A save and tables of a few rows each, written as designers write them.
#pragma once

#include "Engine/Stage/SceneObject.h"
#include "Engine/Stage/Stage.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {

class TableWorld : public SaveWorld {
protected:
    TableWorld() { TimeKit::SetServerTimeUtc(DateTime(2026, 5, 4, 12)); }
    ~TableWorld() override { Stage::Clear(); }

    template <class Table>
    const Table& Rows(std::string_view text) {
        Use<Table>(text);
        return Config<Table>();
    }
    LevelStatistics& StartLevel() {
        Handle<LevelManager> level = SceneObject::Create("Level")->Add<LevelManager>();
        level->LevelStatistics = std::make_shared<LevelStatistics>();
        return *level->LevelStatistics;
    }
};

}  // namespace Game
