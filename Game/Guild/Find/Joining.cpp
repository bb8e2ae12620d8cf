/*
 * Sends the player's wish to join, to ask or to take back to GuildManager and returns whether it
 * worked. Unless the player is offline, a failure goes through Explain, which pulls the player's
 * guild once more before it says sorry. ShowGuildAnew closes the open guild windows by message and
 * then opens the guild window.
 */
#include "Game/Guild/Find/Joining.h"

#include <algorithm>

#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildSearchController.h"
#include "Game/Server/DataModels/Team.h"
#include "Game/Server/NetworkHelper.h"

namespace Game::Joining {

static void Tell(const char* key) {
    UIWindowHelper::ShowTips(StringUtils::GetLocalizedText(key));
}

bool IsOpen(const TeamProfile& guild) {
    return guild.Type == EnumName(GuildInfoLimitType::Open);
}

bool MayJoin(const TeamProfile& guild) {
    // Being full is told first: with 30 of 30 places taken, a player who hasn't come far enough
    // hears tip 8, not tip 9. Progress below zero counts as 0 and so meets a requirement of 0.
    const bool isFull = guild.Size >= guild.MaxSize;
    if (!isFull && std::max(0, GuildSearchController::GetPlayerLevelProgress()) >= guild.Requirement) return true;
    Tell(isFull ? "GUILD_INTERFACE_TIPS_8" : "GUILD_INTERFACE_TIPS_9");
    return false;
}

Task<> Explain(const char* key) {
    GuildManager& guild = GuildManager::Instance();
    // PlayerHasGuild is read only after the pull has succeeded, so old data doesn't decide.
    if (NetworkHelper::CheckConnections() && co_await guild.GetPlayerGuildData() && guild.PlayerHasGuild())
        ShowGuildAnew();
    else
        Tell(key);
}

Task<bool> Ask(int guildId) {
    const bool isAsked = co_await GuildManager::Instance().GuildRequestJoinRequest({guildId});
    if (isAsked)
        Tell("GUILD_INTERFACE_TIPS_55");
    else
        co_await Explain("GUILD_INTERFACE_TIPS_57");
    co_return isAsked;
}
Task<bool> TakeBack(int guildId) {
    const bool isDone = co_await GuildManager::Instance().GuildCancelJoinRequest(guildId);
    if (!isDone && !NetworkHelper::TellIfOffline()) co_await Explain("GUILD_NO_ANSWER");
    co_return isDone;
}
Task<bool> Join(int guildId) {
    const bool isIn = co_await GuildManager::Instance().GuildJoinRequest(guildId);
    if (isIn)
        PlaySound(SoundEffect::Applaud);
    else if (!NetworkHelper::TellIfOffline())
        co_await Explain("GUILD_JOINING_FAILED");
    co_return isIn;
}

static Task<> OpenLater(float seconds) {
    co_await Seconds(seconds);
    UIWindowHelper::OpenGuildWindow();
}
void ShowGuildAnew(float seconds) {
    // Closing comes first, so that the message can't hit the window that is opened next.
    Messages().DispatchMessage(MessageKey::GuildSystem_CloseActiveWindow);
    OpenLater(seconds).Detach();
}

}  // namespace Game::Joining
