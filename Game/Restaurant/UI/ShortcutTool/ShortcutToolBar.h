// The boosters that can be fired during a level. One that the player has run out of can be bought on the spot.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/Template.h"
#include "Game/Common/Prop/ConsumableType.h"
#include "Game/Engine.h"

namespace Game {

class ShortcutToolItem : public Component {
public:
    Handle<CanvasButton> ItemBtn;
    Handle<SceneObject> LayerGo;  // unlocked
    Handle<CanvasText> TextCount;
    Handle<SceneObject> UseGo, AddGo, LockGo;
    Handle<SceneObject> TipsTool;  // the bubble that says when it unlocks

    static bool Knows(EffectType effect);  // something happens when it is used here

    Task<> Initialize(int propId);
    virtual void OnClick();
    void RefreshUI();
    void ShowTips();
    void HideTips();
    bool CheckPropId(int propId) const { return _curPropId == propId; }

private:
    void RefreshTipsTool();
    Task<> PlayUnlockAnimation();
    void ScaleTips(float to, float seconds, Callback ended);
    bool HasStock() const;
    void OpenPurchaseWindow();
    int _curPropId = 0;
    double _lastClickTime = -1;
    bool _tipsActivated = false;
    Tween _tipsTweener, _delayHideTipsTweener;

    CLASS(ShortcutToolItem, Component, ItemBtn, LayerGo, TextCount, UseGo, AddGo, LockGo, TipsTool)
};

class ShortcutToolBar : public Component {
public:
    std::shared_ptr<Template> Item;

    void Initialize();  // what fits the level
    void Initialize(const std::vector<int>& propIds);
    const std::vector<Handle<ShortcutToolItem>>& ToolItems() const { return _toolItems; }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    void AddItem(int propId);
    void ShowTipsTool(Handle<ShortcutToolItem> item);
    std::vector<Handle<ShortcutToolItem>> _toolItems;

    CLASS(ShortcutToolBar, Component, Item)
};

}  // namespace Game
