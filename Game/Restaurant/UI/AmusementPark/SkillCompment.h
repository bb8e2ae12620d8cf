// One offered skill of a wave challenge. Its reel runs through other skills before it stops at its own.
#pragma once

#include <vector>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Engine.h"

namespace Game {

class SkillCompment : public UIButton {
public:
    bool ShowEnd = false;  // it has stopped

    // The chosen one is shown once more, without a reel.
    void Initialize(int skillId, std::vector<int> pool, bool isGetNode);
    void ShowRandom(int index);  // cards further to the right run longer
    int SkillId() const { return _skillId; }

protected:
    void Constructed() override;

private:
    static constexpr int CellCount = 6;
    void InitCell();
    void UpdateIconsPos(float offset);
    void PlayFinalTransition();
    void SetStackedNum();
    void ShowIcon(int cell, int skillId);
    void ShowName(int skillId);
    void Run(float distance, float seconds, Ease ease, std::function<void(int cell)> passed, Callback complete);

    std::vector<Handle<UILoader>> _icons;
    std::vector<int> _ids;
    int _skillId = 0;
};

}  // namespace Game
