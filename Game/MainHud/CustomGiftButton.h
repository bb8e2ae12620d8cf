// The entry of an offer, until its time is over.
#pragma once

#include <memory>

#include "Game/MainHud/SideMenuButton.h"

namespace Game {

struct CustomGiftData;

class CustomGiftButton : public SideMenuButton {
public:
    Task<> Initialize(std::shared_ptr<CustomGiftData> gift);

protected:
    void TimeEndAction() override;

private:
    std::shared_ptr<CustomGiftData> _data;
};

}  // namespace Game
