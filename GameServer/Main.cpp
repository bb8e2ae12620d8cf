// Starts the server in the background, prints its address and leaves; or prints the address of the one that already
// serves this folder. If an error ends it, it begins again at the same address. It ends by itself when nobody plays any
// more: as long as a game runs, it holds a lock on the file "Players" in the folder.
//
//     OnlineServer FOLDER          as ./play does
//     OnlineServer FOLDER --stay   in the foreground, until it is stopped
//     OnlineServer FOLDER --network   for strangers, too, whose requests something else passes on to it. Then nobody
//                                  signs in with a test identity or pays in the test store, unless --test-identities
//                                  or --test-purchases say so.
// The home's own network may join at any time: while something holds a lock on the file "Network" in the folder, nobody
// signs in with a test identity. The test store goes on, since it is the one that those phones have.
//     OnlineServer --check FILE    only says what is wrong with a calendar of events
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <set>
#include <string>

#include "Engine/Core/Guard.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/TextTree.h"
#include "GameServer/Events.h"
#include "GameServer/Server.h"

namespace {

bool Lock(const std::string& file, int& handle, int how = LOCK_EX | LOCK_NB) {
    handle = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    return handle >= 0 && flock(handle, how) == 0;
}

// At the same address as last time, if it is free: games that still run find it again, and players' pictures are known
// by it.
std::unique_ptr<GameServer::Server> Start(const std::string& folder, const GameServer::Switches& allowed) {
    std::string last = Engine::ReadFile(folder + "/Address").value_or("");
    const size_t colon = last.rfind(':');
    const int port = colon == std::string::npos ? 0 : std::atoi(last.c_str() + colon + 1);
    try {
        return std::make_unique<GameServer::Server>(folder, static_cast<uint16_t>(port), allowed);
    } catch (const std::exception&) {
        return std::make_unique<GameServer::Server>(folder, 0, allowed);
    }
}

struct Order {
    std::string Folder;
    bool Stays = false;
    GameServer::Switches Allowed;

    Order(int count, char** arguments) : Folder(arguments[1]) {
        const std::set<std::string> given(arguments + 2, arguments + count);
        Stays = given.contains("--stay");
        const bool isAmongFriends = !given.contains("--network");
        Allowed = {isAmongFriends || given.contains("--test-identities"),
                   isAmongFriends || given.contains("--test-purchases")};
    }
};

// The folder is gone, and with it all that there was to serve.
bool IsDeleted(int lock) {
    struct stat file;
    return fstat(lock, &file) != 0 || file.st_nlink == 0;
}

// Somebody plays.
bool IsNeeded(const std::string& folder, int lock) {
    int players = -1;
    if (IsDeleted(lock) || Lock(folder + "/Players", players)) return false;
    close(players);
    return true;
}

void Serve(const Order& order, int told, int start, int lock) {
    const std::string& folder = order.Folder;
    auto server = Start(folder, order.Allowed);
    std::string address = server->Address() + "\n";
    Engine::WriteFile(folder + "/Address", address);
    flock(start, LOCK_UN);
    if (told >= 0) {
        if (write(told, address.data(), address.size()) < 0) return;
        close(told);
    }
    if (order.Stays) {
        sigset_t stop;
        sigemptyset(&stop);
        sigaddset(&stop, SIGINT);
        sigaddset(&stop, SIGTERM);
        const timespec second{1, 0};
        while (sigtimedwait(&stop, nullptr, &second) < 0 && !IsDeleted(lock)) continue;
        return;
    }
    do sleep(1);
    while (IsNeeded(folder, lock));
}

// Those who play go on after a moment, whatever has ended the services: one process serves, another one waits for its end.
void ServeAgainAndAgain(const Order& order, int told, int start, int lock) {
    do {
        const pid_t server = fork();
        if (server == 0) {
            Engine::Guarded("serving", [&] { Serve(order, told, start, lock); });
            return;
        }
        if (told >= 0) close(std::exchange(told, -1));
        int status = 0;
        if (server < 0 || waitpid(server, &status, 0) != server || !WIFSIGNALED(status) || WTERMSIG(status) == SIGTERM)
            return;
        std::fprintf(stderr, "The services have ended by signal %d and begin again.\n", WTERMSIG(status));
        sleep(1);
    } while (IsNeeded(order.Folder, lock));
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) {
        std::fprintf(stderr, "OnlineServer FOLDER [--stay] [--network]\n");
        return 2;
    }
    if (count == 3 && std::string(arguments[1]) == "--check") {
        Engine::TextTree calendar = Engine::TextTree::Load(arguments[2]);
        GameServer::ReadCalendar(calendar);
        for (const std::string& mistake : calendar.Errors()) std::fprintf(stderr, "%s\n", mistake.c_str());
        return calendar.HasErrors() ? 1 : 0;
    }
    const Order order(count, arguments);
    const std::string& folder = order.Folder;
    std::filesystem::create_directories(folder);
    // One after the other: whoever finds a running server finds its address too.
    int start = -1, lock = -1;
    Lock(folder + "/Start", start, LOCK_EX);
    if (!Lock(folder + "/Server", lock)) {  // it runs already
        std::printf("%s", Engine::ReadFile(folder + "/Address").value_or("").c_str());
        return 0;
    }
    if (order.Stays) {
        sigset_t stop;
        sigemptyset(&stop);
        sigaddset(&stop, SIGINT);
        sigaddset(&stop, SIGTERM);
        pthread_sigmask(SIG_BLOCK, &stop, nullptr);  // before there are threads
        Serve(order, STDOUT_FILENO, start, lock);
        return 0;
    }
    int pipes[2];
    if (pipe(pipes) != 0) return 1;
    if (fork() == 0) {
        close(pipes[0]);
        setsid();
        int nothing = open("/dev/null", O_RDWR);
        for (int stream : {STDIN_FILENO, STDOUT_FILENO}) dup2(nothing, stream);
        int log = open((folder + "/Log.txt").c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
        dup2(log, STDERR_FILENO);
        ServeAgainAndAgain(order, pipes[1], start, lock);
        return 0;
    }
    close(pipes[1]);
    char address[100] = {};
    ssize_t size = read(pipes[0], address, sizeof(address) - 1);
    std::printf("%s", address);
    return size > 0 ? 0 : 1;
}
