// The guild's chat as far as the game knows it, the oldest message first. What may join it, and when, is decided here.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Game/Server/DataModels/TeamMessage.h"

namespace Game {

using ChatMessages = std::vector<std::shared_ptr<TeamMessage>>;

// Stands between messages in a page's list and says when the next ones were written.
struct GuildChatTimeMsg : TeamMessage {
    static constexpr MsgTypes Type{-1};
    explicit GuildChatTimeMsg(int64_t time) {
        MsgType = Type;
        SendTime = time;
    }
};

// What a message holds; nothing when its sender wrote something else there.
template <class T>
std::optional<T> ReadContent(const TeamMessage& message) {
    try {
        return message.ConvertContent<T>();
    } catch (const RecordError&) {
        return {};
    }
}

class GuildChatCache {
public:
    static constexpr int LocalMsgId = -999;  // of the player's own messages until the server has them

    GuildChatCache() = default;
    explicit GuildChatCache(const GetMessagesResult& page);

    int MessageIdMin = 0;       // older messages are asked for from here
    int HeartRequestLimit = 0;  // how many of the player's requests still hold hearts

    const ChatMessages& ChatList() const { return _messages; }
    std::shared_ptr<TeamMessage> Find(int msgId) const;  // none when it isn't there
    void InsertMessage(const std::vector<TeamMessage>& olderPage);

    // Whoever adds a message asks these first.
    bool HasPlayerHelped(const TeamMessage& message) const;
    bool CheckIsOldHeartRequest(const TeamMessage& message) const;
    bool IsCanAdditionMessage(const TeamMessage& message) const;
    bool TryAddNewMessage(std::shared_ptr<TeamMessage> message);  // false: it is there, and brought up to date
    void RemoveMsg(int msgId);                                    // unless it is the player's and can bring more hearts
    void Remove(const std::shared_ptr<TeamMessage>& message);     // in any case

private:
    void Process();
    ChatMessages _messages;
};

}  // namespace Game
