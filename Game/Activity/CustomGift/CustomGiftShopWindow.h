// An offer with a picture of its own, on which the buttons stand where its makers want them.
#pragma once

#include <memory>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct CustomGiftData;

class CustomGiftShopWindow : public Window<std::shared_ptr<CustomGiftData>>, public IClosableWindow {
public:
    Task<> Initialize(std::shared_ptr<CustomGiftData> gift) override;
    void CloseWindow() override;
    WINDOW(CustomGiftShopWindow)

private:
    void ShowTimeLeft();
    Task<> Buy();

    std::shared_ptr<CustomGiftData> _gift;
    bool _isBuying = false;
};

}  // namespace Game
