/*
 * Answers questions about the parts of a badge from the loaded tables and checks those tables. A
 * lookup that finds nothing falls back to a plain value, so a badge saved with a part that has
 * since gone can still be drawn.
 */
#include "Game/Guild/GuildConfig.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/TaskList.h"

namespace Game {

REGISTER_CLASS(GuildConfig);

bool GuildConfig::CheckLogoImageHasColor(int id) const {
    auto logo = std::ranges::find(GuildLogos, id, &GuildLogo::Id);
    return logo != GuildLogos.end() && logo->CanChangeColor;
}

template <class Part>
static int ValidId(const std::vector<Part>& parts, int id) {
    // An empty list counts as a match, because front() needs at least one element; the id then
    // comes back unchanged. With parts 1, 2 and 3, 2 stays 2 and 9 becomes 1.
    const bool isThere = parts.empty() || std::ranges::find(parts, id, &Part::Id) != parts.end();
    return isThere ? id : parts.front().Id;
}
int GuildConfig::CheckLogoValidity(int logoId) const {
    return ValidId(GuildLogos, logoId);
}
int GuildConfig::CheckShapeValidity(int shapeId) const {
    return ValidId(GuildShapes, shapeId);
}

template <class Part>
static int RandomId(const std::vector<Part>& parts) {
    return parts.empty() ? 0 : Random::Shared().Pick(parts).Id;
}
int GuildConfig::GetRandomLogo() const {
    return RandomId(GuildLogos);
}
int GuildConfig::GetRandomShape() const {
    return RandomId(GuildShapes);
}

Color GuildConfig::GetLogoColorByIndex(int index) const {
    const bool isThere = index >= 0 && index < static_cast<int>(BadgeColors.size());
    return isThere ? BadgeColors[static_cast<size_t>(index)] : Black;
}

void GuildConfig::Check(TableCheck& check) const {
    check.That(!GuildShapes.empty() && !GuildLogos.empty() && !BadgeColors.empty(),
               "a badge needs a shape, a logo and colours to choose from");
    check.That(!GuildNameFirst.empty() && !GuildNameSecond.empty(), "a name by chance needs both of its parts");
    // The highest place of a guild task matters, not how many tasks there are: tasks at places 1,
    // 1 and 4 give 4, which TaskUnlockLv is then checked against.
    int places = 0;
    for (const DailyTaskEntry* task : Config<DailyTaskConfig>().ValidEntries())
        if (task->Is(RefreshType::GuildTask)) places = std::max(places, task->TaskPositionNum);
    check.Covers("TaskUnlockLv", TaskUnlockLv.size(), places);
}

}  // namespace Game
