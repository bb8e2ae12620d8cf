// Tells the player that there is no network, or that a server could not be reached. May be opened without data.
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct NetOffLineWindowData {
    std::string Tips;  // empty: the usual sentence
    Callback CloseCallBack;
};

class NetOffLineWindow : public Window<NetOffLineWindowData>, public IClosableWindow {
public:
    Task<> Initialize(NetOffLineWindowData data) override;
    void CloseWindow() override;

private:
    NetOffLineWindowData _windowData;
    WINDOW(NetOffLineWindow)
};

}  // namespace Game
