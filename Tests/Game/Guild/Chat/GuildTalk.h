// The guild of eight with something of everything in its chat, without a server.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Tests/Game/Guild/GuildLobby.h"

namespace Game {

// Makes a page of eleven messages, oldest first. The clock starts 90000 seconds back and moves 20
// with each message, and 80000 more after the second. So the first two are almost 25 hours old and
// the last is 9780 seconds old, which puts a long gap between them.
inline GetMessagesResult TalkOfEight() {
    GetMessagesResult page;
    int64_t time = TimeKit::GetServerUnixTime() - 90000;
    auto say = [&](const char* sender, MsgTypes type, const auto& content, std::vector<Reward> gifts = {}) {
        TeamMessage message;
        // Ids count from 1 in the order of the calls, and the likes below use the same number, so
        // each message shows a different count.
        message.MsgId = static_cast<int>(page.Messages.size()) + 1;
        message.MsgType = type;
        // The comparison goes through std::string because two char pointers would compare
        // addresses. The guild's own messages pass an empty sender and get the bare prefix as
        // their id.
        message.SenderId = sender == std::string("Me") ? "me" : std::string("member-") + sender;
        message.SenderName = sender;
        message.Content = TeamMessage::ToContent(content);
        // Moves the shared clock on and stores the new time in one go, so the order of the say()
        // calls is the order in time.
        message.SendTime = time += 20;
        message.Likes = message.MsgId;
        message.Gifts = std::move(gifts);
        page.Messages.push_back(message);
    };
    say("Ben", MsgTypes::MEMBER_CHANGE, MsgMemberChange{"Ben", MemberChangeEvent::JOIN});
    say("Maximiliane K.", MsgTypes::TEXT, MsgText{"[b]Who[/b] has salt?"});
    time += 80000;
    say("Ben", MsgTypes::ALL_STAR_RESTAURANT, MsgAllStarRestaurant{35002});
    say("", MsgTypes::TEAM_LEVEL_UP, MsgTeamLevelUp{4}, {{1101000, 10}});
    say("", MsgTypes::TEAM_LEAGUE_CHANGE, MsgTeamLeagueChange{3, 4});
    say("Rosa", MsgTypes::PURCHASE, MsgPurchase{"GUILD_SALE_1"}, {{1101000, 10}});
    say("Jonna", MsgTypes::INGAME_EVENT, MsgInGameEvent{"general_dizivezuve_fun"});
    say("Me", MsgTypes::HEART_REQUEST, MsgHeartHelp{{"member-Rosa", "member-Ben", "member-Otto"}, 5, 1});
    say("Rosa", MsgTypes::EMOJI, MsgEmoji{"icon_5700003"});
    say("Otto", MsgTypes::HEART_REQUEST, MsgHeartHelp{{"member-Rosa"}, 5, 0});
    say("Me", MsgTypes::TEXT, MsgText{"Here you are. I'd have more if the soup didn't want all of it."});
    return page;
}

// Its page finds no server each time it opens, and an empty chat.
inline Task<> Talk(LifeId talk) {
    // The loop below has no end of its own, so the coroutine is tied to this life before it starts
    // to wait.
    co_await EndsWith(talk);
    GuildManager& guild = GuildManager::Instance();
    for (;;) {
        // Filling the cache makes this condition false, so the next round waits until the page has
        // put an empty chat in its place again.
        co_await Until([&guild] { return guild.GuildChatCache && guild.GuildChatCache->ChatList().empty(); });
        guild.GuildChatCache = std::make_shared<GuildChatCache>(TalkOfEight());
        // The new cache is in place for two frames before the message tells listeners to look at
        // it.
        co_await Frames(2);
        Messages().DispatchMessage(MessageKey::GuildSystem_ReceivedMsg, false);
    }
}

// Enters the guild with Talk running beside it, and returns a handle that keeps both alive. The
// old chat is dropped first, so that Talk waits for a new one and doesn't act on what an earlier
// test left.
inline std::shared_ptr<void> InTalkingGuild() {
    GuildManager::Instance().GuildChatCache.reset();
    auto talk = std::make_shared<Object>();
    Talk(*talk).Detach();
    // The pointer is only the handle's address; what it owns sits in the deleter's captures. The
    // guild is left first and the talk ends after it. The lambda is mutable because reset()
    // changes those captures.
    return {talk.get(), [talk, guild = InGuild()](void*) mutable {
                guild.reset();
                talk.reset();
            }};
}

}  // namespace Game
