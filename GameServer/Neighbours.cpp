#include "GameServer/Neighbours.h"

#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "GameServer/Database.h"
#include "GameServer/Service.h"

namespace GameServer {

static std::vector<Neighbour> Load() {
    Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("Neighbours.txt"));
    std::vector<Neighbour> all;
    for (const Engine::TextLine& line : tree.Lines()) {
        Neighbour& one = all.emplace_back();
        Engine::FromText(line, 1, one);
        one.DisplayName = line.Word(0);
        one.UserId = "neighbour-" + one.DisplayName;
    }
    tree.LogErrors();
    return all;
}

const std::vector<Neighbour>& Neighbours() {
    static const std::vector<Neighbour> all = Load();
    return all;
}

void MoveNeighboursIn(Database& data) {
    for (const Neighbour& one : Neighbours())
        data.Run(
            "INSERT INTO players (Id, DisplayName, AvatarUrl, DressUps) VALUES (?1, ?2, ?3, ?4) "
            "ON CONFLICT DO UPDATE SET DisplayName = ?2, AvatarUrl = ?3, DressUps = ?4",
            one.UserId, one.DisplayName, one.AvatarUrl, ToJsonText(one.DressUps));
}

}  // namespace GameServer
