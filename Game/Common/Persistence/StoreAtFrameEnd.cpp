#include "Game/Common/Persistence/StoreAtFrameEnd.h"

#include "Engine/Core/Frame.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {
namespace {

Handle<GameSave> g_changed;

const PhaseHook g_storeHook(Phase::FrameEnd, [] {
    if (!g_changed) return;
    g_changed = nullptr;
    GameSave::StoreCacheFile(true);
});

}  // namespace

void StoreAtFrameEnd() {
    g_changed = &PersistentObjectLocator::Get<GameSave>();
}

}  // namespace Game
