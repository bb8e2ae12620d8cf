// The whole game without a window: its own content, its own scenes, and a finger. Only the clock belongs to the test,
// which needs the built content beside it.
//
//     Enter(21001001);
//     Tap(*pan);
//
// Most tests include this: what only some of them need, they include themselves.
#pragma once

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Files.h"
#include "Engine/Platform/Device.h"
#include "Engine/Stage/Scene.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

class RunningGame {
public:
    static constexpr double Step = 1.0 / 30;

    // With the saves of an earlier run, when their folder is named.
    explicit RunningGame(const std::string& saves = {});
    ~RunningGame();

    static std::string BuiltContent();  // beside the program or above it
    void ForgetContent();               // other tests in this process begin without any
    static Task<> Boot();

    void Enter(int levelId, LevelType type = LevelType::Normal);  // until the player can do something
    void LoadLevel();                                             // whatever level has been chosen
    static Handle<LevelManager> Level() { return LevelManager::Instance(); }

    void Pass(double seconds);
    void Tap(Vec2 screen);  // a short touch, as a finger would do it
    void Tap(const SceneObject& object);
    void PressBack();

    FakeDevice Phone;
    LogCapture Log;
};

}  // namespace Game
