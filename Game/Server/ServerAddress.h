// Where this device finds the game server. Each device has its own way there, so the server names its pictures, files
// and matches by places below itself: "/picture/7".
#pragma once

#include <string>

namespace Game {

std::string ServerAddress();                      // empty: the game is played without one
std::string ReachableAddress(std::string place);  // what is no place of the game server stays as it is

}  // namespace Game
