// A level that runs without a kitchen and without rules of its own: what it counts comes from messages, and nothing
// ends it.
#pragma once

#include "Engine/Stage/Stage.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {

class LevelWorld : public SaveWorld {
protected:
    LevelWorld() {
        Start();
        Info = std::make_shared<LevelInfo>();
        PersistentObjectLocator::Register(Info);
        Play({});
    }
    ~LevelWorld() override { Stage::Clear(); }

    void Play(LevelEntry row) {
        if (row.Orders.FixedOrders.empty()) row.Orders.FixedOrders = {{{1}}};  // asks no table
        if (Level) Level->GetObject().DestroyNow();
        Info->SetLevelEntry(std::make_shared<LevelEntry>(std::move(row)));
        Level = SceneObject::Create("Level")->Add<LevelManager>();
        Level->SetEnabled(false);
        Level->ChangeStatus(LevelStatus::Running, true);
        Level->LevelStatistics->Initialize();
    }
    LevelStatistics& Record() { return *Level->LevelStatistics; }


    std::shared_ptr<LevelInfo> Info;
    Handle<LevelManager> Level;
};

}  // namespace Game
