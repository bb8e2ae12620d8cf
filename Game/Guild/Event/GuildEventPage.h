// A page of the guild's centre whose boxes tell in a bubble what is in them. They ask for it by a message.
#pragma once

#include <vector>

#include "Game/Common/Message/Message.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Guild/GuildPage.h"

namespace Game {

class GuildEventPage : public GuildPage {
public:
    void Leave() override;
    void HideTips(UIEvent&) override;

protected:
    void ShowBubblesFor(const Message<std::vector<Reward>, Handle<UIObject>, Vec2>& question);

private:
    void ShowRewardTips(const std::vector<Reward>& rewards, const Handle<UIObject>& box, Vec2 offset);
};

}  // namespace Game
