// The events of the game by name: what the game decides for itself about each of them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Game/Activity/Entity/IActivity.h"
#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

ENUM(ActivityLoopType, ServerReset, CountdownReset, WeekReset)

struct ActivityEntry : DataEntry {
    std::string ActivityName;
    int Sort = 0;           // the lowest first
    std::string NameId;     // stands over its time in the town
    std::string DesTextId;  // stands under the entry's icon instead of the time that is left
    Game::MenuType MenuType = Game::MenuType::None;
    int Flag = 0;          // -1: switched off
    int DeadTime = -1;     // minutes after which the event server is asked again; -1: once in a run
    int CurrencyType = 0;  // the item that is its score, or pays for it
    int Consume = 0;       // what one use costs
    int ResetTime = 0;     // hours until it is free again
    int RewardsId = 0;
    bool DisplayInGame = false;     // levels show its score
    bool DisplayInGameWin = false;  // and so does the window of a won level
    int GenerateScoreWeight = 0;    // of its badges in levels
    bool NeedSignUp = false;

    // Of those that repeat without the server.
    ActivityLoopType Type = ActivityLoopType::ServerReset;
    std::vector<int> StartDate;  // days of the week, 1 is Monday
    std::string StartTime;       // "10" or "10:30"
    int TimeLength = 0;          // hours
    float GetStartTimeToHour() const;

    CLASS(ActivityEntry, DataEntry, ActivityName, Sort, DesTextId, NameId, MenuType, Flag, DeadTime, CurrencyType, Consume,
          ResetTime, RewardsId, DisplayInGame, DisplayInGameWin, GenerateScoreWeight, NeedSignUp, Type, StartDate,
          StartTime, TimeLength)
};

// The first row of a name counts. Without one they answer with the last of their values; most of them log it.
class ActivityConfig : public DataCollection<ActivityEntry> {
public:
    int GetIdByActivityName(std::string_view name) const;  // 0
    std::string GetDesTextIdByActivityName(std::string_view name) const;
    std::string GetNameIdByActivityName(std::string_view name) const;
    int GetCurrencyTypeByActivityName(std::string_view name) const;         // -1
    int GetRewardsIdByActivityName(std::string_view name) const;            // -1
    int GetGenerateScoreWeightByActivityName(std::string_view name) const;  // 0
    bool GetDisplayInGameByActivityName(std::string_view name) const;
    bool GetDisplayInGameWinWindowByActivityName(std::string_view name) const;

    MenuType GetMenuTypeByActivityName(std::string_view name) const;
    int GetSortPriority(std::string_view name) const;
    int GetDeadTimeByActivityName(std::string_view name) const;    // -1
    int GetTimeLengthByActivityName(std::string_view name) const;  // 0 hours

    CLASS(ActivityConfig, DataCollection<ActivityEntry>)

private:
    const ActivityEntry* Find(std::string_view name) const;
    template <class T>
    T Expected(const char* lookUp, std::string_view name, T ActivityEntry::*field, T otherwise) const;
};

}  // namespace Game
