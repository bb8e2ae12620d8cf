// All that is said in the story that runs, with the ways that it may take; those that the player chose are unfolded,
// and an arrow stands at what is said now. The callback is called when it has closed.
#pragma once

#include <memory>

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
}

namespace Game {

struct DialogueTextData;

class DialogueRecapsTextWindow : public Window<Callback>, public IClosableWindow {
public:
    Task<> Initialize(Callback closed) override;
    void CloseWindow() override;
    WINDOW(DialogueRecapsTextWindow)

private:
    Task<> InitDialogue();
    void ShowLine(int index, UIComponent& item);
    void OptionItemOnClick(int index);
    void Arrange();  // folded lines take no room

    Callback _closeCallBack;
    std::shared_ptr<DialogueTextData> _dialogueTextData;
    std::vector<bool> _isOpen;  // by line; options, and the lines that follow from them
    Handle<UIList> _listDialogue;
};

}  // namespace Game
