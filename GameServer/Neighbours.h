// The town's own cooks. To the game they are players like all others, with a lantern on their pictures' frame; the
// server knows how well they do.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Game/Server/DataModels/UserProfile.h"

namespace GameServer {

class Database;

constexpr int Lantern = 4;  // the frame of a picture that only they have

using Translated = std::map<std::string, std::string>;  // by the language's code, as games send it: "EN"

ENUM(NeighbourCourse, Steady, Early, Late, Bursts)

struct Neighbour : Game::UserProfile {
    double Pace = 0;  // 1: reaches an event's last prize at its very end
    NeighbourCourse Course = NeighbourCourse::Steady;
    Translated Says;  // the one line that he writes in a chat
    RECORD_FROM(Neighbour, Game::UserProfile, Pace, Course, Says)
};

const std::vector<Neighbour>& Neighbours();
const Neighbour* FindNeighbour(const std::string& id);  // none for a person
void MoveNeighboursIn(Database& data);                  // when a server begins, before anybody asks

// How much of what he does in an event is done when a part of its time has passed; both go from 0 to 1.
double DoneShare(const Neighbour& neighbour, double passed);
// How much of an event's last prize he has reached by then. He is never in the same mood.
double ReachedShare(const Neighbour& neighbour, int eventId, double passed);

// In English where a language is missing.
const std::string& In(const Translated& text, const std::string& language);

}  // namespace GameServer
