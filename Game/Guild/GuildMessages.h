#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UILoader;
class UIObject;
}  // namespace Engine

namespace Game {

class Granted;
enum class CheckinTypes : int;
enum class GuildCenterPage : int;
enum class OperateType : int;
struct CommonRewardWindowData;
struct ExchangeEntry;
struct Reward;
struct TeamEmblem;
struct TeamProfile;

namespace MessageKey {
NUMBERED_MESSAGE(322, GuildSystem_SubmitGuildBadgeData, std::shared_ptr<TeamEmblem>)
NUMBERED_MESSAGE(323, GuildSystem_CloseActiveWindow)
NUMBERED_MESSAGE(324, GuildSystem_BuyItem, Handle<UIObject>, const ExchangeEntry*)
NUMBERED_MESSAGE(325, GuildSystem_CompleteTask)
NUMBERED_MESSAGE(326, GuildSystem_ChangeTask)
NUMBERED_MESSAGE(327, GuildSystem_ReceivedMsg, bool)  // whether a line came; else one went or changed
NUMBERED_MESSAGE(328, GuildSystem_SendMsg)
NUMBERED_MESSAGE(329, GuildSystem_CheckIn, Handle<UILoader>, CheckinTypes)
NUMBERED_MESSAGE(330, GuildSystem_ClaimCheckInStageGift, int, Handle<UIObject>)  // points of the stage; the box
NUMBERED_MESSAGE(331, GuildSystem_SwitchPage, GuildCenterPage)
NUMBERED_MESSAGE(332, GuildSystem_HelpTargetShowLoading)
NUMBERED_MESSAGE(333, GuildCenterWnd_BecomeLeader)
// What was given, the window that gave it, whether to ask the server again
NUMBERED_MESSAGE(334, GuildSystem_ClaimRewards, Granted, std::string, bool, std::shared_ptr<CommonRewardWindowData>)
NUMBERED_MESSAGE(335, GuildSystem_RefreshTask, Handle<UIObject>)
// Number of the chat's line, hearts; from where they fly
NUMBERED_MESSAGE(336, GuildSystem_ClaimHeartRequest, int, int, Handle<UIObject>)
NUMBERED_MESSAGE(337, GuildSystem_TaskShown, int)  // the task
NUMBERED_MESSAGE(338, GuildSystem_TaskCompleted, int)  // the task
NUMBERED_MESSAGE(339, GuildSystem_TaskRefreshed, int)  // the task that went
NUMBERED_MESSAGE(340, GuildSystem_ShowLoading, std::string)  // nothing yet; always empty
NUMBERED_MESSAGE(341, GuildSystem_HideLoading)
NUMBERED_MESSAGE(342, GuildSystem_RePullGuildInfo)
NUMBERED_MESSAGE(343, GuildInfoWnd_QuitGuild, std::shared_ptr<TeamProfile>)
NUMBERED_MESSAGE(344, GuildInfoWnd_JoinGuild, std::shared_ptr<TeamProfile>)
NUMBERED_MESSAGE(345, GuildInfoWnd_ApplyGuild, std::shared_ptr<TeamProfile>)
NUMBERED_MESSAGE(346, GuildInfoWnd_CancelApplyGuild, std::shared_ptr<TeamProfile>)
NUMBERED_MESSAGE(347, GuildInfoWnd_TouchMember, std::string, Handle<UIObject>)  // the member's id; the row
NUMBERED_MESSAGE(348, GuildInfoWnd_OperateMember, OperateType)
NUMBERED_MESSAGE(349, GuildCenterWnd_ShowEventRewardBubble, std::vector<Reward>, Handle<UIObject>, Vec2)
NUMBERED_MESSAGE(351, GuildCenterWnd_ShowActivityRewardBubble, std::vector<Reward>, Handle<UIObject>, Vec2)
NUMBERED_MESSAGE(352, GuildEvent_PlayScoreAnimation, float)  // seconds until the row has arrived
NUMBERED_MESSAGE(353, GuildGiftsWindow_Close, bool)  // whether gifts were taken
}  // namespace MessageKey

}  // namespace Game
