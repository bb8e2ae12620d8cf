// The town's invitations to the guild's events. While an event runs they lead to its page, and afterwards to the prize
// that still waits there.
#pragma once

#include "Engine/Data/DateTime.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

enum class GuildCenterPage : int;

class GuildInvitationWindow : public Window<>, public IClosableWindow {
public:
    void CloseWindow() override { Close(); }

protected:
    // The part of the layout that holds everything else, and the text that tells of the prize.
    template <class Event>
    void Invite(const Handle<Event>& event, const char* part, GuildCenterPage page, const char* prizeText) {
        event->ChangeAutoOpenWindow(false);
        if (event->IsPrizeWaiting()) {
            event->LedToPrizeOf = event->EventId;
            event->SaveToCache();
            TellOfPrize(part, prizeText);
        }
        LeadTo(page, part, event->EndDateTime());
    }

private:
    void TellOfPrize(const char* part, const char* text);
    void LeadTo(GuildCenterPage page, const char* part, DateTime end);
};

}  // namespace Game
