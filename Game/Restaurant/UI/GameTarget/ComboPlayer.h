// The combo's number over a dish that was just finished, and the coins it pays. They are used again and again.
#pragma once

#include <deque>
#include <functional>

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Canvas/CanvasText.h"
#include "Game/Engine.h"

namespace Game {

class ComboPlayer : public Component {
public:
    Handle<SceneObject> _comboNode;
    Handle<CanvasText> _comboDigits;  // drawn with <sprite=7>
    Handle<ClipPlayer> _comboAnim;    // showcombo
    Handle<SceneObject> _normalEffect, _maxEffect;
    Handle<CanvasGroup> _coinsNode;
    Handle<SceneObject> _flyTarget;  // the coins fly from here
    Handle<CanvasText> _coinsText;

    void Play(int combo, std::function<void(Handle<ComboPlayer>)> onDestroy);
    void ResetComboPlayer();

private:
    int CoinsFor(int combo) const;
    int AddPetCoins();  // answers the pet's part
    Task<> ShowComboCoin();
    void Finish();
    int _coins = 0, _combo = 0;
    std::function<void(Handle<ComboPlayer>)> _destroyCallback;

    CLASS(ComboPlayer, Component, _comboNode, _comboDigits, _comboAnim, _normalEffect, _maxEffect, _coinsNode,
          _flyTarget, _coinsText)
};

class ComboPlayControl : public Component {
public:
    int _initSize = 10;  // made in advance

    Task<> PlayCombo(Vec3 position, int combo);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnShowCombo(Vec3 position, int combo) { PlayCombo(position, combo).Detach(); }
    Task<Handle<ComboPlayer>> GetComboObj();
    Task<> Enqueue();
    Task<Handle<ComboPlayer>> Dequeue();
    void Return(Handle<ComboPlayer> player);
    std::deque<Handle<ComboPlayer>> _comboPool;

    CLASS(ComboPlayControl, Component, _initSize)
};

}  // namespace Game
