// The guild's inbox: the player's own requests with the hearts that members gave, and the gifts that came by the chat.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct TeamMessage;

ENUM(GuildGiftsPage, Help, Gift)

class GuildGiftsController : public Object {
public:
    using Messages = std::vector<std::shared_ptr<TeamMessage>>;

    Task<> PullDataRequest();  // both pages; what cannot be had stays as it was
    Task<> PullHeartHelpRequest();
    Task<> PullGiftRequest();

    Messages GetMessagesByType(GuildGiftsPage page) const;
    bool IsCanShowClaimHeartRedPoint() const;  // something waits there that the player hasn't seen
    bool IsCanShowClaimGiftRedPoint() const;
    void ShowGuildGiftsWindowHandler(GuildGiftsPage page) const;  // the player sees the page now

    static bool CheckHeartMessageIsCanClaim(const TeamMessage& message);
    static bool CheckMessageAvailability(const TeamMessage& message);  // this game knows the gift
    static Task<> CheckRedPoint();  // asks the server whether something waits; the badges hear of the answer

private:
    Messages _heartHelp, _gifts;
};

}  // namespace Game
