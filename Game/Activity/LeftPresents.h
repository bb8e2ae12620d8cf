// What the player had reached in an event and not collected when it ended. It is his all the same: it is kept as soon as
// the event is over, or makes room for the next one, and given at his next arrival in the town.
//
// An event joins by saying what is left of it: BaseActivity::TakeUncollected.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/Granted.h"

namespace Game {

class LeftPresentsProfile : public PersistentScriptableObject {
public:
    std::vector<Reward> Rewards;

    void Keep(const std::vector<Reward>& more);
    void KeepOfEndedEvents();
    Granted Receive(const std::string& channel);  // all of them, once

    CLASS(LeftPresentsProfile, PersistentScriptableObject, Rewards)
};

}  // namespace Game
