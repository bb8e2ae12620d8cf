// What the feast map explains: a kitchen's key and the clothes that it brings, the keys as such, and a piece of
// clothing on the heroine.
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct MiniMapHowToPlayRegionData {
    std::string KeyUrl;
    int RegionId = 0;
};

class MiniMapHowToPlayWindow : public Window<MiniMapHowToPlayRegionData>, public IClosableWindow {
public:
    Task<> Initialize(MiniMapHowToPlayRegionData data) override;
    void CloseWindow() override { Close(); }
    WINDOW(MiniMapHowToPlayWindow)
};

class MiniMapKeyHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(MiniMapKeyHelpWindow)
};

struct MiniMapClothingDisplayParamters {
    int RewardId = 0;
    int RegionId = 0;
};

class MiniMapClothingDisplayWindow : public Window<MiniMapClothingDisplayParamters>, public IClosableWindow {
public:
    Task<> Initialize(MiniMapClothingDisplayParamters data) override;
    void CloseWindow() override { Close(); }
    WINDOW(MiniMapClothingDisplayWindow)

private:
    Task<> Dress(int clothes);
};

}  // namespace Game
