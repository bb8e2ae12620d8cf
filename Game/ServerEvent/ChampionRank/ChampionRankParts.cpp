// The rows and the podium of the champions' window.
#include <algorithm>

#include "Game/ServerEvent/Ranking/EventRankRow.h"
#include "Game/ServerEvent/Ranking/RankFigure.h"

namespace Game {

class ChampionRankItem : public EventRankRow {
public:
    ChampionRankItem() : EventRankRow({.Avatar = "Avatar", .Trophy = "Rank", .Whose = "Status"}, "Gift", "ScoreEffect") {}
    // The better the place, the better the box: first gets Rank1, second and third Rank2, fourth
    // to tenth Rank3, eleventh to twentieth Rank4, and from 21 on it is Rank7.
    Game::BoxRank BoxQuality() const override {
        constexpr std::pair<int, Game::BoxRank> upTo[] = {
            {1, BoxRank::Rank1}, {3, BoxRank::Rank2}, {10, BoxRank::Rank3}, {20, BoxRank::Rank4}};
        // The bounds must ascend, since the first one that fits decides.
        for (auto [lowest, box] : upTo)
            if (Rank() <= lowest) return box;
        return BoxRank::Rank7;
    }
};
UI_CLASS(ChampionRankItem);

class ChampionRankPodium : public RankFigure {
public:
    ChampionRankPodium() : RankFigure({.Name = "NameText", .Heroine = "RoleMountPoint", .Pet = "PetMountPoint"}) {}
};
UI_CLASS(ChampionRankPodium);

}  // namespace Game
