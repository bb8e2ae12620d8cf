// For an application that nobody sees just now: answers of servers arrive, while the game stands still.
#pragma once

namespace Engine::MainThread {

void RunActions();  // what other threads have handed over; each frame does it, too

}  // namespace Engine::MainThread
