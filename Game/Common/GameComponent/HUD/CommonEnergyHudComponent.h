// The player's hearts: how many there are, or for how long they are unlimited, and when the next one comes.
#pragma once

#include "Game/Common/GameComponent/HUD/CommonHudComponent.h"
#include "Game/Common/GameComponent/HUD/HudItem.h"

namespace Game {

class EnergyHudItem : public HudItem {
public:
    void Initialize() override;
    void UpdateEnergyState();  // not while the hearts are counted up or down
    void ChangeDisplayToData(bool isPlayChangeAnim) override;  // hearts that were won count from now on
    void ChangeDisplayToTargetValue(int64_t targetValue, bool isPlayChangeAnim) override;
    void ExpandToMaxEnergy();  // counts up heart by heart, then shows what there is

protected:
    void Constructed() override;
    void OnButtonClick() override;
    void PrepareFlight(IconFlyConfig& flight) override;

private:
    void StopChangeAnim();
    bool _isPlayingChangeAnim = false;
};

class CommonEnergyHudComponent : public CommonHudComponent {
public:
    Handle<EnergyHudItem> EnergyHud() const { return _energyHudItem; }
    Handle<UILoader> LoaderIcon() const { return _energyHudItem->LoaderIcon(); }
    void ChangeDisplay(int count, bool isPlayIconFlyEffect, Vec2 flySourcePosition, bool isPlayChangeAnim,
                       Callback flyEndCallback = {});
    void ChangeDisplay(int count, Handle<UIObject> sourceObject, bool isPlayChangeAnim, Callback flyEndCallback = {});
    void ImmediatelyChangeAllDisplay() override;
    void HideAddButton();

protected:
    void Constructed() override;

private:
    Handle<EnergyHudItem> _energyHudItem;
};

}  // namespace Game
