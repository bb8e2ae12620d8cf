/*
 * Keeps a saved list of the first-time events that have happened; an event counts as done while
 * its number is in the list.
 */
#include "Game/UserData/FirstProfile.h"

#include <algorithm>

#include "Game/Common/Persistence/UncountedProfile.h"

namespace Game {

REGISTER_CLASS(FirstProfile);
REGISTER(UncountedProfile{FirstProfile::SimpleName});

bool FirstProfile::CheckFirstFinishedStatus(FirstType type) const {
    return std::find(Entries.begin(), Entries.end(), static_cast<int>(type)) != Entries.end();
}

void FirstProfile::SetFirstFinishedStatus(FirstType type, bool isFinish) {
    // Taking back an event that isn't listed changes nothing, and setting one twice doesn't list
    // it twice.
    if (!isFinish)
        std::erase(Entries, static_cast<int>(type));
    else if (!CheckFirstFinishedStatus(type))
        Entries.push_back(static_cast<int>(type));
    SaveToCache();
}

}  // namespace Game
