// What tests share that run many games, each in a process of its own that may be killed or crash.
#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <fstream>
#include <map>
#include <string>

#include "Engine/Platform/Device.h"

namespace Game {

inline int Setting(const char* name, int other) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : other;
}

// Runs a game in a process of its own; it is killed after so many milliseconds, unless that is 0. Answers how it ended.
template <class Play>
pid_t StartProcess(Play play) {
    pid_t child = fork();
    if (child != 0) return child;
    try {
        play();
        _exit(0);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        _exit(1);  // never back into the test program
    }
}
template <class Play>
int InProcess(int killAfter, Play play) {
    pid_t child = StartProcess(play);
    if (killAfter > 0) {
        usleep(static_cast<useconds_t>(killAfter) * 1000);
        kill(child, SIGKILL);
    }
    int status = 0;
    waitpid(child, &status, 0);
    return status;
}

struct Shared {
    FakeDevice Disk;
    std::string Folder = Disk.PersistentFolder;
    void Note(const std::string& line) { std::ofstream(Folder + "/notes", std::ios::app) << line + "\n"; }
    void Print(const char* title, int count) {
        std::map<std::string, int> lines;
        std::ifstream notes(Folder + "/notes");
        for (std::string line; std::getline(notes, line);) ++lines[line];
        std::printf("\n%s: %d\n", title, count);
        for (const auto& [line, times] : lines) std::printf("%6d  %s\n", times, line.c_str());
    }
};

}  // namespace Game
