// The loading screen: a picture of the player's city, how far it is, and a short note that changes now and then.
#pragma once

#include <string>
#include <vector>

#include "Engine/Canvas/CanvasImage.h"
#include "Engine/Core/Task.h"
#include "Game/Loading/LoadingBar.h"

namespace Game {

class AsyncLoadWindow : public Component {
public:
    Task<> Init();

    // Whoever is about to load the scene of this screen loads its picture first, so that it shows at once. None, and
    // logged, when the city has no picture.
    static Task<std::shared_ptr<Sprite>> LoadBackground();

protected:
    void OnUpdate() override;
    void OnDestroy() override;

private:
    Task<> ShowBackground();
    void UpdateProBar(float targetValue, bool isForce) { _bar.Update(targetValue, isForce); }
    void InitTipsKeyList();
    void SetTipsText();

    Handle<CanvasImage> _loadingBackground;
    Handle<CanvasText> _tipText;
    LoadingBar _bar{0.05f};
    float _tipsTimer = 0;                   // seconds since the note changed
    std::vector<std::string> _tipsKeyList;  // not shown yet

    CLASS(AsyncLoadWindow, Component)
};

}  // namespace Game
