// Guilds in their order. While the own one's row is out of view, a copy of it is pinned where it has left; without a
// place on the board it stands below as unlisted.
#pragma once

#include <vector>

#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"
#include "Game/Server/DataModels/Team.h"

namespace Game {

class CompGuildRankItem : public UIButton {
public:
    void Initialize(int position, const TeamBasicProfile& guild);  // from 0; from 100 on it is unlisted
};

class GuildRankList : public UIComponent {
public:
    void Initialize(std::vector<TeamBasicProfile> board);
    void ResetList();

protected:
    void Constructed() override;

private:
    void PlacePinned();
    std::vector<TeamBasicProfile> _board;
    int _own = -1;  // its place there
};

}  // namespace Game
