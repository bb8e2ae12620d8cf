/*
 * Looks up single settings of an activity by its name in the config table. All the getters search
 * through Find and differ in how they take a missing name: those that use Expected log an error,
 * the others quietly return their default. A caller that has to tell a missing activity from a
 * real value must know the default of the getter it uses.
 */
#include "Game/Activity/ActivityConfig.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"

namespace Game {

REGISTER_CLASS(ActivityConfig);

// Turns hours and minutes into a fraction of hours: "9:30" gives 9 + 30 / 60 = 9.5. Without a
// colon the whole text is read as hours, and a part that can't be read counts as 0.
float ActivityEntry::GetStartTimeToHour() const {
    const size_t colon = StartTime.find(':');
    const int hours = ReadInt(StartTime.substr(0, colon)).value_or(0);
    const int minutes = colon == std::string::npos ? 0 : ReadInt(StartTime.substr(colon + 1)).value_or(0);
    return static_cast<float>(hours) + static_cast<float>(minutes) / 60;
}

// Goes through the entries in order, so the first of two with the same name wins. The pointer
// leads into Entries and holds only while that list is unchanged.
const ActivityEntry* ActivityConfig::Find(std::string_view name) const {
    for (const ActivityEntry& entry : Entries)
        if (entry.ActivityName == name) return &entry;
    return nullptr;
}

// Reads the field that the member pointer names, which spares each getter its own search and
// error. lookUp only goes into the log, so it should match the name of the calling getter.
template <class T>
T ActivityConfig::Expected(const char* lookUp, std::string_view name, T ActivityEntry::*field, T otherwise) const {
    if (const ActivityEntry* entry = Find(name)) return entry->*field;
    Log::Error(Format("[ActivityConfig {0}] activityName:{1} is not exist!!!", lookUp, name));
    return otherwise;
}

// A missing name gives 0 and no log entry, so this can be used to ask whether an activity is
// listed, as long as no entry has the id 0.
int ActivityConfig::GetIdByActivityName(std::string_view name) const {
    const ActivityEntry* entry = Find(name);
    return entry ? entry->Id : 0;
}
std::string ActivityConfig::GetDesTextIdByActivityName(std::string_view name) const {
    return Expected("GetDesTextIdByActivityName", name, &ActivityEntry::DesTextId, std::string());
}
std::string ActivityConfig::GetNameIdByActivityName(std::string_view name) const {
    return Expected("GetNameIdByActivityName", name, &ActivityEntry::NameId, std::string());
}
// A missing name gives -1 here and for the rewards id, but 0 for the score weight.
int ActivityConfig::GetCurrencyTypeByActivityName(std::string_view name) const {
    return Expected("GetCurrencyTypeByActivityName", name, &ActivityEntry::CurrencyType, -1);
}
int ActivityConfig::GetRewardsIdByActivityName(std::string_view name) const {
    return Expected("GetRewardsIdByActivityName", name, &ActivityEntry::RewardsId, -1);
}
int ActivityConfig::GetGenerateScoreWeightByActivityName(std::string_view name) const {
    return Expected("GetGenerateScoreWeightByActivityName", name, &ActivityEntry::GenerateScoreWeight, 0);
}
bool ActivityConfig::GetDisplayInGameByActivityName(std::string_view name) const {
    return Expected("GetDisplayInGameByActivityName", name, &ActivityEntry::DisplayInGame, false);
}
bool ActivityConfig::GetDisplayInGameWinWindowByActivityName(std::string_view name) const {
    return Expected("GetDisplayInGameWinWindowByActivityName", name, &ActivityEntry::DisplayInGameWin, false);
}

MenuType ActivityConfig::GetMenuTypeByActivityName(std::string_view name) const {
    const ActivityEntry* entry = Find(name);
    return entry ? entry->MenuType : MenuType::None;
}
int ActivityConfig::GetSortPriority(std::string_view name) const {
    const ActivityEntry* entry = Find(name);
    return entry ? entry->Sort : 0;
}
// A missing name gives -1, while the time length below gives 0, so the two need different checks.
int ActivityConfig::GetDeadTimeByActivityName(std::string_view name) const {
    const ActivityEntry* entry = Find(name);
    return entry ? entry->DeadTime : -1;
}
int ActivityConfig::GetTimeLengthByActivityName(std::string_view name) const {
    const ActivityEntry* entry = Find(name);
    return entry ? entry->TimeLength : 0;
}

}  // namespace Game
