// The card of a player, as the others see them: how far they have come, dressed as they are, with the pet.
#pragma once

#include <memory>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct UserProfile;

struct PlayerInfoWindowParamter {
    std::shared_ptr<UserProfile> RoleInfo;
    bool ShowKitOutBtn = false;  // a leader may remove them from the guild
};

class PlayerInfoWindow : public Window<PlayerInfoWindowParamter>, public IClosableWindow {
public:
    Task<> Initialize(PlayerInfoWindowParamter data) override;
    void CloseWindow() override;
    WINDOW(PlayerInfoWindow)

private:
    void ShowPlace();    // in the story
    void ShowFigures();  // the heroine and her pet
    static Task<> KitOutMember(Handle<PlayerInfoWindow> window, std::string userId);

    std::shared_ptr<UserProfile> _player;
    Handle<UIComponent> _base;
};

}  // namespace Game
