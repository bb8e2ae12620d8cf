// The first page of the guild's centre: who the guild is, what waits there, and its members.
#pragma once

#include "Game/Guild/GuildPage.h"

namespace Game {

class CompGuildCenter : public GuildPage {
public:
    void Initialize() override { RefreshGuildInfo(); }
    void RefreshGuildInfo() override;
};

}  // namespace Game
