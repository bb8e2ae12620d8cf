// A small bubble that explains something: up to four things with their amounts, or a line of text.
#pragma once

#include <string>
#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct Reward;

class PropItemForGuild : public UIComponent {
public:
    void Init(const Reward& item);
};

class GuildPropBubbleTip : public UIComponent {
public:
    void Init(const std::vector<Reward>& rewards);
    void Init(const std::string& text);
    void SetScale(float scale) { Need("PropTip")->SetScale(scale); }
    void ShowTip();
    void HideTip();
    bool IsShown() const { return _isShown; }

private:
    bool _isShown = false;
};

}  // namespace Game
