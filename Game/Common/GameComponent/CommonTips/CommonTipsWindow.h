// The one message and confirmation dialog of the game. Whoever opens it says what it shows and what its buttons do:
//
//     CommonTipsWindowData question{.Tips = GetLocalizedString("GUILD_LEAVE"), .ShowQuitButton = true};
//     question.ConfirmCallback = [] { LeaveGuild(); };
//     co_await system.Open<CommonTipsWindow>(question);
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIButton;
}

namespace Game {

// All texts are ready to be read by the player. What is empty does not show, except for the buttons' usual titles.
struct CommonTipsWindowData {
    std::string Title;
    std::string Tips;
    bool HideCloseButton = false;
    Callback CloseCallback;  // whichever button closed it, before that button's own callback
    bool ShowConfirmButton = false;
    bool IsCloseImmediately = false;  // without its animation
    std::string ConfirmButtonTitle;
    Callback ConfirmCallback;
    bool ShowQuitButton = false;  // the confirm button shows with it
    std::string QuitButtonTitle;
    Callback QuitCallback;
    bool ReverseTwoButton = false;
};

class CommonTipsWindow : public Window<CommonTipsWindowData>, public IClosableWindow {
public:
    Task<> Initialize(CommonTipsWindowData data) override;
    void CloseWindow() override;

private:
    void BuildUI();
    void SetTitle(const std::string& title);
    void SetTips(const std::string& tips);
    // Absent callbacks and empty titles have their usual meaning.
    void SetButton(const char* name, bool isShown, const std::string& title, const char* usualTitle, Callback pressed);

    CommonTipsWindowData _data;
    Handle<UIComponent> _panel;
    WINDOW(CommonTipsWindow)
};

}  // namespace Game
