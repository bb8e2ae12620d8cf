// What a key of the remote configuration switches. The makers say in its value at which moments it fires:
//
//     {"Membership": {"flag": 1, "TriggerType": "GameStart", "AutoShowTriggerCount": 0}}
//
//     REGISTER(RemoteRule{"Membership", [](const Json&) { Profile<MembershipProfile>()->SetIsValid(); }});
//
// What follows an underscore in a key only tells apart keys that do the same: "Membership_Test".
#pragma once

#include <string>

#include "Engine/Data/Json.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

struct RemoteRule {
    std::string Key;
    void (*Fire)(const Json& value);  // may throw when the value is malformed
    // At every how many of its moments, when the value asks for that many; none, or a key with an underscore: as asked.
    int (*Every)(int asked) = nullptr;
};

}  // namespace Game
