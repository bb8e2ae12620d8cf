/*
 * Fills one bubble with either rewards or a text, the page of its controller telling which, and
 * plays it in and out.
 */
#include "Game/Guild/Sign/GuildPropBubbleTip.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

UI_CLASS(GuildPropBubbleTip);
UI_CLASS(PropItemForGuild);

void PropItemForGuild::Init(const Reward& item) {
    Need("Icon")->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", item.Id));
    Need("TextCount")->SetText("x" + std::to_string(item.Amount));
}

void GuildPropBubbleTip::Init(const std::vector<Reward>& rewards) {
    constexpr size_t Most = 4;
    // Rewards beyond the fourth are left out: six give count 4, which is also the page selected
    // below. Page 0 belongs to the text.
    const size_t count = std::min(rewards.size(), Most);
    auto tip = Need<UIComponent>("PropTip");
    for (size_t i = 0; i < count; ++i)
        if (auto cell = tip->Find<PropItemForGuild>("Prop" + std::to_string(i))) cell->Init(rewards[i]);
    tip->SelectPage("ShowCtrl", static_cast<int>(count));
}

void GuildPropBubbleTip::Init(const std::string& text) {
    auto tip = Need<UIComponent>("PropTip");
    tip->Need("DescText")->SetText(text);
    tip->SelectPage("ShowCtrl", 0);
}

void GuildPropBubbleTip::ShowTip() {
    _isShown = true;
    SetVisible(true);
    // The opposite transition is stopped first, or both would pull at the bubble together.
    Transition("Hide").Stop();
    Transition("Show").Play();
}
void GuildPropBubbleTip::HideTip() {
    // False from the start of the fading, so a caller that asks IsShown doesn't hide it a second
    // time.
    _isShown = false;
    Transition("Show").Stop();
    Transition("Hide").Play();
}

}  // namespace Game
