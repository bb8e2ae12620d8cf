// Asked before anything that needs the internet. It only looks at the kind of network that the device reports; no
// server is contacted.
#pragma once

#include <string>

namespace Game::NetworkHelper {

bool CheckConnections();  // any network at all
bool IsWifi();            // a local one, by cable or not
// True when there is none; then the player is told, with the usual sentence unless tips is one.
bool TellIfOffline(std::string tips = {});

}  // namespace Game::NetworkHelper
