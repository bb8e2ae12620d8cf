// A device of its own with a save store that knows every profile, for tests that need the player's progress.
#pragma once

#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/Settings.h"

namespace Game {

class SaveWorld : public testing::Test {
protected:
    SaveWorld() {
        Device::Use(&Phone);
        Settings::Load();
        Settings::Set("SavePassword", "secret");
        Begin();
    }
    ~SaveWorld() override {
        MessageManager::Instance().RemoveMessage();
        PersistentObjectLocator::Clear();
        Device::Use(nullptr);
    }

    // As after a new start of the program: nothing is in memory but what the disk gives.
    void Begin() {
        MessageManager::Instance().RemoveMessage();
        DataSaver::CacheOf("Save").Clear();
        DataSaver::CacheOf("ServerSave").Clear();
        auto config = std::make_shared<GameConfig>();
        auto save = std::make_shared<GameSave>();
        PersistentObjectLocator::Register(config);
        PersistentObjectLocator::Register(save);
        config->LoadContent().Detach();
        save->LoadContent().Detach();
    }
    void Start() {
        Begin();
        Store().Initialize();
    }
    GameSave& Store() { return PersistentObjectLocator::Get<GameSave>(); }
    void Pass(double seconds) {
        for (; seconds > 0; seconds -= 0.02) Frame::Step(0.02);
    }

    FakeDevice Phone;
    LogCapture Log;
};

}  // namespace Game
