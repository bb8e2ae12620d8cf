// The parts of the daily sign-in's window: a day of the week, and a box of the round.
#pragma once

#include <vector>

#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

struct Reward;

class DailySignItem : public UIButton {
public:
    enum class Look { Coming, Today, Claimed };
    void Refresh(int index, const Reward& reward, Look look);
    void SetClaim() { Show(Look::Claimed); }
    void SetGetState();  // its tick jumps

private:
    void Show(Look look);
};

class DailySignBox : public UIComponent {
public:
    void Refresh(int index);
    void Bounce();  // it can be opened
    void SetBoxOpen();

private:
    void OnBtnBox(int day);
};

}  // namespace Game
