// The combo meter: each finished dish within the restaurant's combo time raises the level by one.
#pragma once

#include <vector>

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Game/Engine.h"

namespace Game {

class ComboBrand : public Component {
public:
    static constexpr int MaxCombo = 8;  // from here on it looks its best
    static constexpr int MinCombo = 3;  // the first one that pays

    Handle<SceneObject> Root, NormalGo, MaxComboGo, FlyGo;
    Handle<CanvasImage> ImgBrandBg, ImgLoadBar, OutLine;
    Handle<CanvasText> TextCombo;
    std::vector<Handle<SceneObject>> Effect;       // for levels 1 to 3, 4 to 7, and above
    std::vector<std::shared_ptr<Sprite>> Sprites;  // of the bar, up to 3 and above

    int CurComboLv = 0;
    bool IsInCombo = false;

    void Initialize();
    void ShowMaxCombo();  // counts from 0 again, and stays in view for a moment
    Task<> ExtensionComboByPet(Handle<SceneObject> from, float seconds);

protected:
    void OnUpdate() override;

private:
    void AddComboLv(Vec3 position);
    void SettleGold() { CurComboLv = 0; }
    void ShowAnimation(bool isMax);
    void EndCombo();
    float _maxComboTime = 2, _curComboTime = 0, _freezeTime = 0;
    Tween _effectTweener, _leaving;

    CLASS(ComboBrand, Component, Root, NormalGo, MaxComboGo, FlyGo, ImgBrandBg, ImgLoadBar, OutLine, TextCombo, Effect,
          Sprites)
};

}  // namespace Game
