/*
 * Passes the remote rule "LittleSpider" on to the profile, which takes its spider data from it.
 */
#include "Game/Activity/LittleSpider/LittleSpiderProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RemoteConfig/RemoteRule.h"

namespace Game {

REGISTER(RemoteRule{"LittleSpider", [](const Json& value) { Profile<LittleSpiderProfile>()->SetSpiderData(value); }});

}  // namespace Game
