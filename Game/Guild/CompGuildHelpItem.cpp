/*
 * Draws one heart request for the inbox: a place for each helper, the asker's name and the number
 * of hearts still to take. The item doesn't claim anything itself; a tap hands the message's id
 * and the button to the callback given to Initialize. CompHelpPlayer is also used by the request
 * row of the chat.
 */
#include "Game/Guild/CompGuildHelpItem.h"

#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Guild/GuildAvatar.h"
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildManager.h"

namespace Game {

UI_CLASS(CompHelpPlayer);
UI_CLASS(CompGuildHelpItem);

void CompHelpPlayer::Initialize(const std::string& userId, bool isClaimed) {
    if (!_avatar) {
        _avatar = CommonAvatarItem::CreateInstance();
        _avatar->SetParent(Need("PlayerAvatarGraph"));
    }
    ShowGuildAvatar(*_avatar, userId);
    // Page 1 is a heart that waits, 2 one already taken; Clear uses 0 for an empty place.
    SelectPage("Claimed", isClaimed ? 2 : 1);
}

void CompHelpPlayer::Clear() {
    // The avatar is disposed of, not hidden. Initialize relies on the handle being empty
    // afterwards to create a new one.
    if (_avatar) _avatar->Dispose();
    SelectPage("Claimed", 0);
}

void CompGuildHelpItem::Initialize(const TeamMessage& message, Claim claim) {
    const MsgHeartHelp request = ReadContent<MsgHeartHelp>(message).value_or(MsgHeartHelp());
    auto places = Need<UIList>("HelpList");
    const int helpers = static_cast<int>(request.Helpers.size()), waiting = helpers - request.HeartClaimed;
    // Fills only the places the list already has and adds none. Helpers beyond them still count in
    // waiting.
    for (int i = 0; i < places->ChildCount(); ++i) {
        auto place = places->ChildAt(i).As<CompHelpPlayer>();
        if (!place) continue;
        i < helpers ? place->Initialize(request.Helpers[static_cast<size_t>(i)], i < request.HeartClaimed)
                    : place->Clear();
    }
    Need("Sender")->SetText(GuildManager::Instance().GetPlayerName(message.SenderId));
    Need("HelpCount")->SetText(std::to_string(waiting));
    auto button = Need("ClaimBtn");
    button->SetEnabled(waiting > 0);
    // The id is copied because message is only a reference for the length of this call, while the
    // tap comes later.
    button->OnClick.Set(this, [claim = std::move(claim), id = message.MsgId, source = button] { claim(id, source); });
}

}  // namespace Game
