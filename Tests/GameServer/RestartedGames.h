// Starts of games, one after another, with a server that keeps everything: what was paid must not be paid again after
// the next start, nor lost when a game ends too early.
#pragma once

#include <unistd.h>

#include <filesystem>

#include "Game/Common/Login/UserLogin.h"
#include "Game/UserData/CurrencyProfile.h"
#include "GameServer/Database.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {

class RestartedGames : public testing::Test {
protected:
    RestartedGames() { std::filesystem::remove_all(Folder); }
    ~RestartedGames() override {
        Phone.reset();
        Online.reset();
        Settings::Set("GameServer", "");
        std::filesystem::remove_all(Folder);
    }
    // Up to the login; gives the player's id.
    std::string Start(const std::string& player) {
        Phone.reset();
        if (!Online) Online = std::make_unique<Server>(Folder + "/server");
        Phone = std::make_unique<GameWindows>(Folder + "/" + player);
        Phone->Phone.NetworkNow = NetworkKind::Local;
        Phone->Phone.UniqueId = player;
        Settings::Set("GameServer", Online->Address());
        Wait(UserLogin::Instance()->Login());
        TimeKit::SetServerTimeUtc(DateTime::UtcNow());
        return UserLogin::Instance()->BackendId();
    }
    template <class T>
    T Wait(Task<T> task) {
        Live([&] { return task.IsDone(); });
        return task.await_resume();
    }
    template <class Done>
    void Live(Done isDone) {
        for (int i = 0; i < 4000 && !isDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(GameWindows::Step);
        }
        EXPECT_TRUE(isDone());
    }
    Database& Data() {
        if (!_data) _data = std::make_unique<Database>(Folder + "/server/Server.db");
        return *_data;
    }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }

    const std::string Folder = std::filesystem::temp_directory_path() / ("restarted-" + std::to_string(getpid()));
    std::unique_ptr<Server> Online;
    std::unique_ptr<GameWindows> Phone;

private:
    std::unique_ptr<Database> _data;
};

}  // namespace GameServer
