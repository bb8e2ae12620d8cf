/*
 * Lists the numbered messages through which the parts of a duel talk without knowing each other. A
 * sender gives Messages().DispatchMessage a key and the arguments named after it, and a receiver
 * registers a method under the same key. The types in a line are therefore a contract between both
 * sides: changing one means changing each sender and receiver of that key.
 */
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
// Only named inside Handle here, so the declaration is enough; code that uses the object needs its
// own include.
class UIObject;
}

namespace Game {

// A std::shared_ptr may name an incomplete type, which keeps the item's header out of all who
// include the messages.
struct MessageUseItem;
class RestaurantPKMenuSkill;

namespace MessageKey {
// The numbers rise by one from 445 to 476, so a key put in between would repeat a number or shift
// those after it.
NUMBERED_MESSAGE(445, RestaurantPK_StopMatchingButtonClick)
NUMBERED_MESSAGE(446, RestaurantPK_MatchmakingSuccess)
NUMBERED_MESSAGE(447, RestaurantPK_OnOpenEvent)
NUMBERED_MESSAGE(448, RestaurantPK_OnCloseEvent)
NUMBERED_MESSAGE(449, RestaurantPK_OnConnectionErrorEvent)
NUMBERED_MESSAGE(450, RestaurantPK_OnLoginEvent)
NUMBERED_MESSAGE(451, RestaurantPK_OnLoginFailedEvent)
NUMBERED_MESSAGE(452, RestaurantPK_ReceivedPing)
NUMBERED_MESSAGE(453, RestaurantPK_ReceivedLevelData)
NUMBERED_MESSAGE(454, RestaurantPK_ReceivedPlayerScore)
NUMBERED_MESSAGE(455, RestaurantPK_ReceivedLevelStart)
NUMBERED_MESSAGE(456, RestaurantPK_ReceivedLevelTick)
NUMBERED_MESSAGE(457, RestaurantPK_ReceivedLevelEnd)
NUMBERED_MESSAGE(458, RestaurantPK_ReceivedSessionEnd)
NUMBERED_MESSAGE(459, RestaurantPK_ReceivedDisconnect)
NUMBERED_MESSAGE(460, RestaurantPK_ReceivedPlayerEmoji)
NUMBERED_MESSAGE(461, RestaurantPK_CookWindowFlyAvatarEnd)
NUMBERED_MESSAGE(462, RestaurantPK_MainWindowOnPropHelpButtonClick)
NUMBERED_MESSAGE(463, RestaurantPK_MainWindowShowRankReward, int, Handle<UIObject>)  // the rank; its box
NUMBERED_MESSAGE(464, RestaurantPK_MainWindowOnRankHistoryButtonClick)
NUMBERED_MESSAGE(465, RestaurantPK_MainWindowPullRankDataFinished)
NUMBERED_MESSAGE(466, RestaurantPK_RefreshRestaurantCD, float)  // seconds left
NUMBERED_MESSAGE(467, RestaurantPK_OnEmojiClick, int)  // the emoji
NUMBERED_MESSAGE(468, RestaurantPK_SelfReleasedSkill, int, float)  // the skill; what it did
NUMBERED_MESSAGE(469, RestaurantPK_OpponentReleasedSkill, std::shared_ptr<MessageUseItem>)
NUMBERED_MESSAGE(470, RestaurantPK_StopMatching, int)  // seconds waited
// Restaurant, pet, seconds waited; whether it cost something
NUMBERED_MESSAGE(471, RestaurantPK_GameStart, int, int, int, bool)
NUMBERED_MESSAGE(472, RestaurantPK_GameEnd, std::string, int, int)  // result, restaurant, the player's score
NUMBERED_MESSAGE(473, RestaurantPK_GetCustomerSkill, Handle<RestaurantPKMenuSkill>)
NUMBERED_MESSAGE(474, RestaurantPK_TriggerTornadoSkill)
NUMBERED_MESSAGE(475, RestaurantPK_TriggerDemonSkill, float)  // per cent it takes
NUMBERED_MESSAGE(476, RestaurantPK_SelfSkillScoreChanged)
}  // namespace MessageKey

}  // namespace Game
