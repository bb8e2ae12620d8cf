// The moment before a duel: Marlo introduces both cooks, they hold their breath until both kitchens are there, and
// their pictures fly to the display. The match is paid when the server starts it.
#pragma once

#include "Game/Audio/SEManager.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CookPlayerInfo;
class RestaurantPKPlayerAvatar;
class RestaurantPKRuntimeData;

// What it costs: one of the day's matches, the boosters that were taken along and the pet's energy.
void PayForDuel(const RestaurantPKRuntimeData& match);

class RestaurantPKCookWindow : public Window<>, public IClosableWindow {
public:
    bool IsClose = false;  // the level may go on, or the session is lost

    Task<> Initialize() override;
    void CloseWindow() override {}  // nobody leaves now

protected:
    void OnShown() override;
    void OnHide() override;
    void CheckScreenAdaptation() override;

private:
    Task<> Run();
    Task<> ShowVSPanel();
    void Shout(const std::string& words);
    Task<> AwaitStart();
    Task<> ShowCookPanel();
    Task<> FlyAvatars();
    void FlyAvatar(CookPlayerInfo& card, Handle<RestaurantPKPlayerAvatar> place, float sideways);
    void OnLevelStart();

    std::shared_ptr<RestaurantPKRuntimeData> _match;
    Handle<UIComponent> _compVSPanel, _compCookPanel;
    SoundLoop _lightningSound;
    bool _isBegun = false, _isFlyingAvatar = false;
    bool _levelStart = false;  // the server has said so

    WINDOW(RestaurantPKCookWindow)
};

}  // namespace Game
