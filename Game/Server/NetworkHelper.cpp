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

bool CheckNetError(bool isShowNetOffLineWindow, std::string tips) {
    if (CheckConnections()) return false;
    if (isShowNetOffLineWindow) {
        NetOffLineWindowData data{.Tips = std::move(tips)};
        Windows().Open<NetOffLineWindow>(std::move(data)).Detach();
    }
    return true;
}

}  // namespace Game::NetworkHelper
