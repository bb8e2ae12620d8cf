// Plays on several processes, since a game is alone in its process. Plans and results lie in memory that they share.
//
//     Plan& plan = Shared<Plan>();
//     Share(plan.Count, 2, [&](int i) { Run(plan.Plays[i]); });
#pragma once

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <functional>
#include <new>

namespace Game {

// For a record without pointers; it stays until the program ends.
template <class Record>
Record& Shared() {
    void* memory = mmap(nullptr, sizeof(Record), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED) throw std::bad_alloc();
    return *new (memory) Record{};
}

// Each process takes the next piece of work that nobody has begun.
inline void Share(int count, unsigned processes, const std::function<void(int)>& work) {
    auto& next = Shared<std::atomic<int>>();
    for (unsigned i = 0; i < processes; ++i) {
        if (fork()) continue;
        for (int piece; (piece = next++) < count;) work(piece);
        _exit(0);
    }
    while (wait(nullptr) > 0) {
    }
}

}  // namespace Game
