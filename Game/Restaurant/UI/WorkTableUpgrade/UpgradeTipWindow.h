// Before gems replace coins that the player lacks, he is told how he would pay. Confirming buys the upgrade.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct UpgradeTipParam {
    int costGem = 0;   // instead of the coins that are missing
    int costCoin = 0;  // those that he has
    int CoinId = 0;
};

class UpgradeTipWindow : public Window<UpgradeTipParam>, public IClosableWindow {
public:
    Task<> Initialize(UpgradeTipParam param) override;
    void CloseWindow() override { Close(); }
    WINDOW(UpgradeTipWindow)

private:
    void Confirm();
};

}  // namespace Game
