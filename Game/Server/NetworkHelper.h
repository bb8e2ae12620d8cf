// Asked before anything that needs the internet. It only looks at the kind of network that the device reports; no
// server is contacted.
#pragma once

#include <string>

namespace Game::NetworkHelper {

bool CheckConnections();  // any network at all
bool IsWifi();            // a local one, by cable or not
// True when there is no network; then the player may be told, with the usual sentence unless tips is one.
bool CheckNetError(bool isShowNetOffLineWindow, std::string tips = {});

}  // namespace Game::NetworkHelper
