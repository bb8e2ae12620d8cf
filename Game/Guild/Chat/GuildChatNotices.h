// What the game tells a guild in its chat. Each notice offers one thing: a like, or the gifts that came with it. Both
// belong to the message, so a row that shows another one by the time of the answer is left alone.
#pragma once

#include <memory>
#include <string>

#include "Game/Guild/Chat/GuildChatRows.h"

namespace Game {

class GuildChatInteractiveMessage : public CompGuildChatBase {
public:
    void Initialize(std::shared_ptr<TeamMessage> message) override;

protected:
    virtual void Show() = 0;  // what only this kind of notice shows
    virtual void OnInteractButtonClick() { Like(this).Detach(); }

    // These show the sender's name in gold when he wears a frame. They are markup.
    std::string SenderName(bool isGold = true) const;
    void ShowSenderName();

    void ShowLikes();
    static Task<> Like(Handle<GuildChatInteractiveMessage> row);
    // From the row's gift box, if it has one.
    static Task<> Claim(Handle<GuildChatInteractiveMessage> row, std::string channel);
    bool HasGifts() const;  // which still wait for the player
};

class GuildChatResAllStarNotice : public GuildChatInteractiveMessage {
protected:
    void Show() override;
};

class GuildChatWorldBestNotice : public GuildChatInteractiveMessage {
protected:
    void Show() override;
};

class GuildChatGuildLvUpNotice : public GuildChatInteractiveMessage {
protected:
    void Show() override;
    void OnInteractButtonClick() override { Claim(this, "GuildWindow_ChatLvUpNotice").Detach(); }
};

class GuildChatLeagueChangeNotice : public GuildChatInteractiveMessage {
protected:
    void Show() override;
};

class GuildChatSeasonNotice : public GuildChatInteractiveMessage {
protected:
    void Show() override;
    void OnInteractButtonClick() override { Claim(this, "GuildWindow_ChatSeasonNotice").Detach(); }
};

class GuildChatPurchaseGuildGiftNotice : public GuildChatInteractiveMessage {
public:
    void HideLikeButton();  // in the inbox, where only the gifts count

protected:
    void Show() override;
};

class GuildChatDizivezuveFunNotice : public GuildChatInteractiveMessage {
protected:
    void Show() override;
};

}  // namespace Game
