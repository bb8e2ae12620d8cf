// The cover that a place of the kitchen wears while the booster against burning works.
#pragma once

#include <vector>

#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Engine.h"

namespace Game {

enum class EffectType : int;

class NoBurntPan : public Component {
public:
    Handle<SpriteRenderer> Entity;
    std::vector<std::shared_ptr<Sprite>> Sprites;  // by the device's level
    bool ShowEntryMove = true;
    Vec2 EnterPos;
    Handle<SceneObject> PsGo;

    void Initialize(int index);
    void UpdateBurntState();
    void ShowEffect();

protected:
    void OnCreate() override;

private:
    void ShowEnterAnimation();
    void LostBuff(EffectType type, bool state);
    int _index = 0;

    CLASS(NoBurntPan, Component, Entity, Sprites, ShowEntryMove, EnterPos, PsGo)
};

}  // namespace Game
