// One thing about a device or ingredient that its levels change: cooking time, portions, price. It shows the value now
// and that of the next level, and moves on when the level rises.
#pragma once

#include <string>
#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIImage;
class UILoader;
class UIText;
}  // namespace Engine

namespace Game {

class AttributeBar : public UIComponent {
public:
    // The values are by level, from 1; the suffix is their unit.
    void Initialize(const std::string& url, const std::string& labelText, std::vector<int> values, int curLevel,
                    int maxLevel, std::string suffix = {});
    void ShowUpgrade(int newLevel);
    void Reset();  // back to rest, for the next use

protected:
    void Constructed() override;

private:
    static constexpr int Levels = 3;  // that the layout has pages for; so has it for those of two

    float FillOf(int level) const;
    void ShowPage();
    void ShowNext(bool isShown);
    void SetNextValues();
    std::string ValueAt(int level) const;
    void RefreshEffectPos();
    void UpgradeComplete();

    int _curLevel = 1, _maxLevel = 1;
    std::vector<int> _values;
    std::string _suffix;
    Handle<UIImage> _imgBar, _imgAddBar;
    Handle<UIObject> _imgLock, _imgCanUpgrade, _imgArrow, _effectRoot;
    Handle<UILoader> _loaderIcon;
    Handle<UIText> _textValue, _textNextValue, _labelText;
};

}  // namespace Game
