// The guild's inbox: the player's own requests with the hearts that members gave, and presents that came by the chat.
#pragma once

#include <memory>
#include <string>

#include "Game/Common/UI/UIWindowView.h"
#include "Game/Guild/GuildGiftsController.h"

namespace Game {

class CommonEnergyHudComponent;

class GuildGiftsWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(GuildGiftsWindow)

protected:
    void OnShown() override;

private:
    void Listen();
    void ShowLoading(int by);
    Task<> ShowFirst();
    void RefreshUI(GuildGiftsPage page, bool force);
    void ShowHearts(const GuildGiftsController::Messages& requests);
    void ShowPresents(const GuildGiftsController::Messages& messages);

    Task<> ClaimMsgHeart(int msgId, Handle<UIObject> source);
    Task<> TakeAll();
    Task<> TakeClaimedAway();  // once their rewards have been seen

    GuildGiftsController _inbox;
    Handle<UIComponent> _base;
    Handle<CommonEnergyHudComponent> _hearts;
    GuildGiftsPage _page{};
    int _waiting = 0;  // questions to the server
    bool _hasChanged = false, _isReady = false;
};

}  // namespace Game
