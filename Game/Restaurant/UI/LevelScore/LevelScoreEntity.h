// A level in its restaurant's list: its number, the player's stars, and the keys that the other stars would bring.
#pragma once

#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

struct LevelEntry;

class LevelScoreEntity : public UIButton {
public:
    void Init(const LevelEntry& level, int score, bool unLock);

protected:
    void Constructed() override { SetSilent(true); }  // the button inside of it sounds

private:
    void MarkKey(const Handle<UIComponent>& star, bool hasKey);
};

}  // namespace Game
