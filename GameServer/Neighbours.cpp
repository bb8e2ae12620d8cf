/*
 * Reads the cooks once from a text file beside the program, stores them in the database as
 * ordinary players with results for the rankings, and works out how far each has come in an event.
 * All lookups share the one list behind Neighbours(), which stays unchanged once loaded, so
 * pointers into it remain good. A cook's progress is never stored: it follows from his pace, his
 * course, his name, the event's number and the time, so the same question always gets the same
 * answer.
 */
#include "GameServer/Neighbours.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "GameServer/Database.h"
#include "GameServer/GuildCooks.h"
#include "GameServer/Levels.h"
#include "GameServer/Service.h"
#include "GameServer/Translations.h"

namespace GameServer {

static std::vector<Neighbour> Load() {
    Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("Neighbours.txt"));
    std::vector<Neighbour> all;
    for (const Engine::TextLine& line : tree.Lines()) {
        // The reference holds only until the next emplace_back, which may move the whole vector,
        // so nothing keeps it beyond this round of the loop.
        Neighbour& one = all.emplace_back();
        Engine::FromText(line, 1, one);
        const std::string name = line.Word(0);
        if (one.DisplayName.empty()) one.DisplayName = name;
        // FindNeighbour tells cooks from people by this same prefix; change both together.
        one.UserId = "neighbour-" + name;
        one.AvatarFrame = Lantern;
        for (const auto& [language, words] : TranslationsOf("Neighbours", name)) one.Says[language] = words.Word(1);
    }
    tree.LogErrors();
    return all;
}

const std::vector<Neighbour>& Neighbours() {
    static const std::vector<Neighbour> all = Load();
    return all;
}
const Neighbour* FindNeighbour(const std::string& id) {
    // An id without the prefix needs no search through the list.
    if (!id.starts_with("neighbour-")) return nullptr;
    auto found = std::ranges::find(Neighbours(), id, &UserProfile::UserId);
    return found == Neighbours().end() ? nullptr : &*found;
}

// They have cooked here for years: in the rankings of all players they stand like everybody else.
static void RememberResults(Database& data, const Neighbour& cook) {
    constexpr double Claimed = 60, Hearts = 9000;  // of one who never tires
    LoadLevels();
    // Most of them are slow ones, so that a beginner, too, has somebody just ahead of him.
    const double share = std::pow(std::min(cook.Pace, 1.0), 2);
    // With a pace of 0.5 the share is 0.25: of 200 levels he has won 50, with 112 stars, 15
    // achievements and 2250 hearts. Stars come to between two and three a level.
    const int levels = static_cast<int>(share * LevelCount());
    for (auto [name, value] :
         {std::pair{StatisticNames::Levels, levels}, {StatisticNames::Stars, static_cast<int>((2 + share) * levels)},
          {StatisticNames::Achievements, static_cast<int>(share * Claimed)},
          {StatisticNames::CustomerHearts, static_cast<int>(share * Hearts)}})
        data.Run("INSERT INTO statistics VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET Value = ?3", cook.UserId, name,
                 value);
}

void MoveNeighboursIn(Database& data) {
    for (const Neighbour& one : Neighbours())
        data.Run(
            "INSERT INTO players (Id, DisplayName, AvatarUrl, AvatarFrame, DressUps, MakeUps) "
            "VALUES (?1, ?2, ?3, ?4, ?5, ?6) ON CONFLICT DO UPDATE "
            "SET DisplayName = ?2, AvatarUrl = ?3, AvatarFrame = ?4, DressUps = ?5, MakeUps = ?6",
            one.UserId, one.DisplayName, one.AvatarUrl, one.AvatarFrame, ToJsonText(one.DressUps),
            ToJsonText(one.MakeUps));
    // Statistics refer to players, so all the rows above have to be there first.
    for (const Neighbour& one : Neighbours()) RememberResults(data, one);
    FoundTownGuilds(data);
}

double DoneShare(const Neighbour& neighbour, double passed) {
    constexpr double Bursts = 4;
    const double time = std::clamp(passed, 0.0, 1.0);
    switch (neighbour.Course) {
        case NeighbourCourse::Steady: return time;
        // At half time an early one has done 0.75 of his work, a late one 0.25.
        case NeighbourCourse::Early: return 1 - (1 - time) * (1 - time);
        case NeighbourCourse::Late: return time * time;
        case NeighbourCourse::Bursts: {
            // He does all of a quarter in its last third.
            const double quarter = std::floor(time * Bursts);
            // At 0.4 of the time he is 0.6 into the second quarter and still stands at 0.25; at
            // 0.45 he is 0.8 into it and has reached (1 + 0.4) / 4 = 0.35.
            return (quarter + std::max(0.0, (time * Bursts - quarter) * 3 - 2)) / Bursts;
        }
    }
    return time;
}
double ReachedShare(const Neighbour& neighbour, int eventId, double passed) {
    // The sum of the name's bytes, so that cooks differ within one event. For event 5 and a sum of
    // 400 the remainder below is 42 and the mood 0.826.
    const int name = std::accumulate(neighbour.DisplayName.begin(), neighbour.DisplayName.end(), 0);
    const double mood = 0.7 + 0.003 * ((eventId % 101 * 37 + name * 61) % 101);
    return neighbour.Pace * mood * DoneShare(neighbour, passed);
}

const std::string& In(const Translated& text, const std::string& language) {
    // Static, because a reference to it is returned. Otherwise the result points into the text,
    // which must outlive it.
    static const std::string nothing;
    auto found = text.find(language);
    if (found == text.end()) found = text.find("EN");
    return found == text.end() ? nothing : found->second;
}

}  // namespace GameServer
