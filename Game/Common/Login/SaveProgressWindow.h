// Keeps the player's progress safe: links his account to another service or another device, or signs out.
#pragma once

#include "Game/Backend/Accounts.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct SaveProgressWindowData {
    bool IsLoadLogin = false;      // on the way into the game: first tells what signing in is good for
    Callback OnLoginCompleted;     // before this window closes; with IsLoadLogin
    Callback ButtonClickCallBack;  // after each sign-in or sign-out
};

class SaveProgressWindow : public Window<SaveProgressWindowData>, public IClosableWindow {
public:
    Task<> Initialize(SaveProgressWindowData data) override;
    void CloseWindow() override;
    WINDOW(SaveProgressWindow)

private:
    void RefreshBtnStatus();
    void ShowStatus(IdentityKind service, const char* text, const char* signIn, const char* signOut);
    void CheckShowLoginRewardTip();
    void OnServiceTapped(IdentityKind service);
    void AskToUnlink(IdentityKind service);
    void OnOtherDeviceTapped();
    Callback Refreshed();  // for after each change

    Handle<UIComponent> _panel;
    SaveProgressWindowData _data;
};

}  // namespace Game
