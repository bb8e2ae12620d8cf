// A level that runs without a kitchen and without rules of its own: what it counts comes from messages, and nothing
// ends it.
#pragma once

#include "Engine/Stage/Stage.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/Restaurant/Manager/LevelManager.h"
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

    template <class Table>
    void Use(std::string_view rows) {
        PersistentObjectLocator::Get<GameConfig>().SetTable(AuthoredTables::FromText<Table>(rows));
    }
    template <MessageKey Key, class... Arguments>
    static void Tell(Arguments&&... arguments) {
        MessageManager::Instance().DispatchMessage<Key>(std::forward<Arguments>(arguments)...);
    }
    // Counts what is sent while this level lasts.
    template <MessageKey Key>
    std::shared_ptr<int> Count() {
        auto count = std::make_shared<int>(0);
        MessageManager::Instance().RegisterMessage<Key>(LifeId(*Level), [count](const auto&...) { ++*count; });
        return count;
    }

    std::shared_ptr<LevelInfo> Info;
    Handle<LevelManager> Level;
};

}  // namespace Game
