// How a ranking event works. It stays until it has been shown whole; then a touch closes it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class RankHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;

protected:
    void DoShowAnimation() override;
    void OnShown() override;

private:
    bool _touchEnabled = false;
};

}  // namespace Game
