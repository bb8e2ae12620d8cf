// Tells what an item is for. Lists of rewards and offers open it when the player taps an icon:
//
//     system.Open<PropsIntroduceWindow>(PropsIntroduceWindowParamter{reward}).Detach();
#pragma once

#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct PropsIntroduceWindowParamter {
    Reward Data;
};

class PropsIntroduceWindow : public Window<PropsIntroduceWindowParamter>, public IClosableWindow {
public:
    Task<> Initialize(PropsIntroduceWindowParamter data) override;
    void CloseWindow() override { Close(); }
    WINDOW(PropsIntroduceWindow)
};

}  // namespace Game
