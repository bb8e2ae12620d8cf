// For threads that write to sockets.
#pragma once

#include <csignal>

namespace Engine {

// A peer that has hung up is an error for this thread; without this, the system ends the whole program for it.
inline void SurviveBrokenPipes() {
    sigset_t broken;
    sigemptyset(&broken);
    sigaddset(&broken, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &broken, nullptr);
}

}  // namespace Engine
