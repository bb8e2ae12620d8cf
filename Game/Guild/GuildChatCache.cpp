/*
 * Keeps the chat's messages in one list and decides which of them belong there. Whole pages come
 * in through the constructor and InsertMessage, and both end in Process, which filters and sorts
 * the list. Single messages are appended by TryAddNewMessage without sorting, so the caller has to
 * ask the three checks first. The list shares its messages with whoever else holds them, so a
 * change to one shows in both places.
 */
#include "Game/Guild/GuildChatCache.h"

#include <algorithm>
#include <tuple>

#include "Game/Common/Login/LoginUtils.h"
#include "Game/Guild/GuildDataCache.h"

namespace Game {

static bool IsOwn(const TeamMessage& message) {
    return message.SenderId == LoginUtils::GetBackendId();
}

std::shared_ptr<TeamMessage> GuildChatCache::Find(int msgId) const {
    auto found = std::ranges::find(_messages, msgId, &TeamMessage::MsgId);
    return found == _messages.end() ? nullptr : *found;
}

GuildChatCache::GuildChatCache(const GetMessagesResult& page)
    : HeartRequestLimit(page.MessageCountWithHearts), _messages(Shared(page.Messages)) {
    Process();
}

void GuildChatCache::Process() {
    std::erase_if(_messages, [this](const auto& message) {
        return HasPlayerHelped(*message) || message->MsgType == GuildChatTimeMsg::Type;
    });
    std::ranges::stable_sort(_messages, {},
                             [](const auto& message) { return std::tuple(message->SendTime, message->MsgId); });
    MessageIdMin = _messages.empty() ? 0 : _messages.front()->MsgId;
}

// After a first page that couldn't be fetched, the next one also holds what has come since.
void GuildChatCache::InsertMessage(const std::vector<TeamMessage>& olderPage) {
    if (olderPage.empty()) return;
    // Taken from the page before Process drops anything. If the page holds ids 30 to 49 and 30 is
    // a request the player has already helped with, Process would leave MessageIdMin at 31;
    // restoring 30 lets the next question start beyond it.
    int oldest = std::ranges::min(olderPage, {}, &TeamMessage::MsgId).MsgId;
    // 0 means that no message is known yet and would win every comparison.
    if (MessageIdMin > 0) oldest = std::min(oldest, MessageIdMin);
    ChatMessages older = Shared(olderPage);
    std::erase_if(older, [this](const auto& message) { return Find(message->MsgId) != nullptr; });
    _messages.insert(_messages.begin(), older.begin(), older.end());
    Process();
    MessageIdMin = oldest;
}

bool GuildChatCache::HasPlayerHelped(const TeamMessage& message) const {
    if (message.MsgType != MsgTypes::HEART_REQUEST || IsOwn(message)) return false;
    auto request = ReadContent<MsgHeartHelp>(message);
    return request && std::ranges::find(request->Helpers, LoginUtils::GetBackendId()) != request->Helpers.end();
}

// With a request 30 known from the same sender, 29 is old, while 30 passes so that it can be
// updated. With none known, the end of the list decides: after a last id of 40, 35 is old, as it
// may have been removed before, and 41 is new.
bool GuildChatCache::CheckIsOldHeartRequest(const TeamMessage& message) const {
    if (message.MsgType != MsgTypes::HEART_REQUEST) return false;
    if (message.MsgId < MessageIdMin) return true;
    auto known = std::ranges::find_if(_messages, [&message](const auto& other) {
        return other->MsgType == MsgTypes::HEART_REQUEST && other->SenderId == message.SenderId;
    });
    if (known != _messages.end()) return message.MsgId < (*known)->MsgId;
    return !_messages.empty() && _messages.back()->MsgId >= message.MsgId;
}

static bool IsNews(MsgTypes type) {
    using enum MsgTypes;
    return type == NEW_LEVEL_RECORD || type == ALL_STAR_RESTAURANT || type == TEAM_LEVEL_UP || type == PURCHASE ||
           type == INGAME_EVENT;
}
bool GuildChatCache::IsCanAdditionMessage(const TeamMessage& message) const {
    if (_messages.empty() || !IsNews(message.MsgType)) return true;
    return _messages.back()->SendTime <= message.SendTime && !Find(message.MsgId);
}

bool GuildChatCache::TryAddNewMessage(std::shared_ptr<TeamMessage> message) {
    // Messages that wait for the server share LocalMsgId, so looking for it would take a second
    // one for the first.
    auto known = message->MsgId == LocalMsgId ? nullptr : Find(message->MsgId);
    if (!known) {
        _messages.push_back(std::move(message));
        return true;
    }
    if (known->MsgType == MsgTypes::HEART_REQUEST && IsOwn(*known)) known->Content = message->Content;
    return false;
}

void GuildChatCache::RemoveMsg(int msgId) {
    auto message = Find(msgId);
    if (!message) return;
    // The player's request with 3 of 5 hearts claimed stays, and with 5 it goes. Messages of
    // others, and own ones that can't be read as a request, go at once.
    auto request = IsOwn(*message) ? ReadContent<MsgHeartHelp>(*message) : std::nullopt;
    if (!request || request->HeartClaimed >= request->MaxHelp) Remove(message);
}

void GuildChatCache::Remove(const std::shared_ptr<TeamMessage>& message) {
    std::erase(_messages, message);
}

}  // namespace Game
