// A device of its own with a save store that knows every profile, for tests that need the player's progress.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/Localization.h"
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
        Session::End();
        Device::Use(nullptr);
    }

    // As after a new start of the program: nothing is in memory but what the disk gives.
    void Begin() {
        Messages().RemoveMessage();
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

    // What the built game says, for pictures to be looked at.
    void LoadEnglish() {
        const std::string built = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "Content";
        const std::string before = std::exchange(Phone.ContentFolder, built);
        AssetPackage::Default().Start({}).Detach();
        auto texts = AssetPackage::Default().LoadNow<BytesAsset>(Localization::AddressOf("English"));
        Localization::LoadTexts("English", texts->Bytes);
        Phone.ContentFolder = before;
    }

    template <class Table>
    void Use(std::string_view rows) {
        PersistentObjectLocator::Get<GameConfig>().SetTable(AuthoredTables::FromText<Table>(rows));
    }
    template <class... Types, class... Arguments>
    static void Tell(Message<Types...> key, Arguments&&... arguments) {
        Messages().DispatchMessage(key, std::forward<Arguments>(arguments)...);
    }
    // Counts what is sent until the test ends.
    template <class... Types>
    std::shared_ptr<int> Count(Message<Types...> key) {
        auto count = std::make_shared<int>(0);
        Messages().RegisterMessage(key, LifeId(_listener), [count](const auto&...) { ++*count; });
        return count;
    }

    FakeDevice Phone;
    LogCapture Log;

private:
    struct Listener : Object {
    } _listener;
};

}  // namespace Game
