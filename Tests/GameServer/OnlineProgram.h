// The services' own program in a process beside the test, as it runs for days. Whoever drops it kills it.
#pragma once

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstring>
#include <filesystem>
#include <string>
#include <thread>

namespace GameServer {

class Program {
public:
    explicit Program(const std::string& folder) {
        int pipes[2];
        EXPECT_EQ(pipe2(pipes, O_CLOEXEC), 0);
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "OnlineServer";
        _id = fork();
        if (_id == 0) {
            dup2(pipes[1], STDOUT_FILENO);
            execl(program.c_str(), program.c_str(), folder.c_str(), "--stay", nullptr);
            _exit(127);
        }
        close(pipes[1]);
        char text[100] = {};
        if (read(pipes[0], text, sizeof(text) - 1) > 0) Address = std::string(text, strcspn(text, "\n"));
        close(pipes[0]);
    }
    ~Program() {
        if (_id > 0) kill(_id, SIGKILL), waitpid(_id, nullptr, 0);
    }
    void Stop() { kill(_id, SIGTERM); }
    int ExitCode() {  // -1: it still runs after a while, or was killed
        int status = 0;
        for (int i = 0; i < 1000; ++i) {
            if (waitpid(_id, &status, WNOHANG) == _id) {
                _id = 0;
                return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        return -1;
    }
    std::string Address;

private:
    pid_t _id = 0;
};

}  // namespace GameServer
