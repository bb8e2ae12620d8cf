// How far the player has come in the tutorial.
#pragma once

#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class GuideProfile : public PersistentScriptableObject {
public:
    std::vector<int> CompletedGuides;  // by the row that set each off
    int ForceGuideId = 0;              // the step of the first hour to go on with; 0: the first, -1: all done
    std::vector<int> GrantedGuides;    // whose gift the player has had
    std::vector<int> SeenGuides;       // that came to their end, whether they count as completed or not

    bool IsCompleted(int id) const;
    void Completed(int id);
    void ResetAGuide(int id);  // saved with the next change
    void SetForceGuideId(int value);
    bool TryGrant(int id);  // true once for each guide
    bool HasGranted(int id) const;
    bool HasSeen(int id) const;
    void SetSeen(int id);

    CLASS(GuideProfile, PersistentScriptableObject, CompletedGuides, ForceGuideId, GrantedGuides, SeenGuides)

private:
    void Store();
};

}  // namespace Game
