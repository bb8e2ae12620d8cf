// This device's progress or the cloud's: shows both side by side, and does what the player has confirmed by typing a
// number. There is no way out without a choice.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class GameSave;

struct ProgressReplaceWindowData {
    Callback CloseCallBack;  // not after the cloud's progress was taken: then the game starts over
};

class ProgressReplaceWindow : public Window<ProgressReplaceWindowData> {
public:
    Task<> Initialize(ProgressReplaceWindowData data) override;
    WINDOW(ProgressReplaceWindow)

private:
    void RefreshDataDisplay();
    void AskForConfirmation(bool keepsCurrent);
    void OnInputValueChanged();
    Task<> Confirm();
    void OnSuccess();
    void OnClose();
    Handle<UIComponent> ShowPanel(const char* name, bool isShown);

    Callback _closeCallBack;
    bool _selectedCurrent = false;
};

}  // namespace Game
