// What differs between deployments and is no business of the player: addresses of servers, passwords, switches. The
// strongest source wins: the command line (--setting Key=value), "Settings.txt" in the user's data folder,
// "Settings.txt" delivered with the application, the default that the caller gives. A line is "Key value".
#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Game::Settings {

std::string Get(std::string_view key, std::string_view other = {});
double GetNumber(std::string_view key, double other);
void Set(std::string key, std::string value);  // as the command line does
void Forget(std::string_view key);             // for this run; its line leaves the user's file for good
void Load();                                   // both files again; Get does it at its first call

}  // namespace Game::Settings
