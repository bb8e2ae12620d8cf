// The merchant tells what he has too many of, and what he sells.
#pragma once

#include "Game/Activity/SpecialOffer/PackWindow.h"

namespace Game {

class MysteryMerchantWindow : public PackWindow {
public:
    Task<> Initialize() override;
    WINDOW(MysteryMerchantWindow)

protected:
    OfferedPack Pack() const override;
    void OnPaid() override;
};

// Once a week, while he is in the town. It doesn't lead anywhere: the player looks for him.
class MysteryMerchantPreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(MysteryMerchantPreviewWindow)

private:
    void ShowTimeLeft();
};

}  // namespace Game
