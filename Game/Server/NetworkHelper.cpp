/*
 * Answers from the network kind that the device reports, and opens the offline window when that is
 * None.
 */
#include "Game/Server/NetworkHelper.h"

#include "Engine/Platform/Device.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Server/NetOffLineWindow.h"

namespace Game::NetworkHelper {

bool CheckConnections() {
    return Device::Current().Network() != NetworkKind::None;
}

bool IsWifi() {
    return Device::Current().Network() == NetworkKind::Local;
}

bool TellIfOffline(std::string tips) {
    if (CheckConnections()) return false;
    // Nobody waits for the window: true comes back while it may still be open.
    Windows().Open<NetOffLineWindow>({.Tips = std::move(tips)}).Detach();
    return true;
}

}  // namespace Game::NetworkHelper
