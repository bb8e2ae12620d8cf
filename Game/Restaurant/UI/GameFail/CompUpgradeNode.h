// Makes one booster of the next level out of two, and lets the player choose between both levels.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIButton;
}

namespace Game {

class CompUpgradeNode : public UIComponent {
public:
    int SelectedPropId = 0;  // 0 until a slot was chosen

    Task<> Initialize(int propId);

protected:
    void Constructed() override;

private:
    static Task<> RefreshIcon(Handle<UIComponent> slot, int propId);
    void RefreshUI(bool upgrade);
    void Select(const Handle<UIButton>& chosen, const Handle<UIButton>& other, int propId);
    void OnUpgrade();

    Handle<UIButton> _leftPropBtn, _rightPropBtn, _upgradeBtn;
    int _basePropId = 0, _nextLvId = 0;  // 0: there is no next level
};

}  // namespace Game
