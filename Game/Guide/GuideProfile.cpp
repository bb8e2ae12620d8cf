/*
 * Keeps lists of lesson ids and the place reached in the first hour, and saves them when an entry
 * is added or that place is set. Completed, TryGrant and SetSeen add an id once and then call
 * Store; an id that is already there costs no save.
 */
#include "Game/Guide/GuideProfile.h"

#include <algorithm>

#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Persistence/UncountedProfile.h"

namespace Game {

REGISTER_CLASS(GuideProfile);
REGISTER(UncountedProfile{GuideProfile::SimpleName});

static bool Has(const std::vector<int>& ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}

// A lesson that was seen must not come again because the phone's battery was empty.
void GuideProfile::Store() {
    SaveToCache();
    StoreAtFrameEnd();
}

bool GuideProfile::IsCompleted(int id) const {
    return Has(CompletedGuides, id);
}

void GuideProfile::Completed(int id) {
    if (IsCompleted(id)) return;
    CompletedGuides.push_back(id);
    Store();
}

void GuideProfile::ResetAGuide(int id) {
    std::erase(CompletedGuides, id);
}

void GuideProfile::SetForceGuideId(int value) {
    ForceGuideId = value;
    Store();
}

bool GuideProfile::HasGranted(int id) const {
    return Has(GrantedGuides, id);
}

// The grant is noted before true comes back, so a second call for the same id yields false.
bool GuideProfile::TryGrant(int id) {
    if (HasGranted(id)) return false;
    GrantedGuides.push_back(id);
    Store();
    return true;
}

bool GuideProfile::HasSeen(int id) const {
    return Has(SeenGuides, id);
}

void GuideProfile::SetSeen(int id) {
    if (HasSeen(id)) return;
    SeenGuides.push_back(id);
    Store();
}

}  // namespace Game
