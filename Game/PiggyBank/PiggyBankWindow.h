// The piggy bank: what is in it, how far it is to the next stage, and the hammer, which costs money. It first shows
// what was won since the player last looked.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class SceneObject;
}

namespace Game {

class PiggyBankProfile;
class SkeletalAnimation;

class PiggyBankWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

    // Each stage takes more room on the bar than the one before.
    static float PlaceOfStage(size_t stage);
    static float PlaceOf(int gems, const std::vector<int>& stages);

    WINDOW(PiggyBankWindow)

protected:
    void OnShown() override;

private:
    void BuildStages();
    Task<> ShowPig();
    void Refresh();
    void RefreshPig();
    void RefreshButton();
    Task<> ShowGain();
    Task<> Break();

    Handle<PiggyBankProfile> _bank;
    Handle<SkeletalAnimation> _pig;
    bool _isShowingGain = false, _isBreaking = false;
};

class PiggyBankHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(PiggyBankHelpWindow)
};

}  // namespace Game
