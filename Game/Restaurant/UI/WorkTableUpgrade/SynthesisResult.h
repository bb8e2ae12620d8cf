// What comes of combining two boosters: a place that shows it beforehand and plays how it is made, and the panel that
// hands it over.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIGraph;
}

namespace Game {

struct ConsumablesEntry;
class PropsItemComp;

class SynthesisResultComp : public UIComponent {
public:
    void FillInfo(const ConsumablesEntry& selected);  // shows the level after it
    void ClearSelection();
    Task<> PlayUpgradeEffect();  // ends after 2 seconds, when the burst is over
    Handle<UIObject> GreyIcon() const { return _greyIcon; }

protected:
    void Constructed() override;

private:
    void ShowMaxEffect(bool show);
    Task<> LoadEffect(const char* effectPath, Handle<UIGraph> place);
    Task<> Reveal();

    Handle<UIObject> _textLv, _icon, _greyIcon;
    Handle<UIGraph> _burst, _maxFrame;
};

class UpgradeResultComp : public UIComponent {
public:
    static Vec2 IconPlace();  // on the root: where a new booster arrives

    void Show(int propId, int amount, Handle<PropsItemComp> target);

protected:
    void Constructed() override;

private:
    Task<> PopIcon();
    void OnContinueBtnClick();

    int _propId = 0, _amount = 0;
    Handle<PropsItemComp> _target;  // where the booster flies afterwards
    Handle<UIObject> _icon, _countText;
};

}  // namespace Game
