// For developers: the applause of the styling shows, tuned while the game runs; nothing of it is kept. With
// --setting StylingTools=1 the wardrobe of the styling tasks has a button to it.
#pragma once

#include <variant>
#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIInput;
}

namespace Game {

struct DUTaskLikesEntry;

// A number that the developer may write over.
class NumberField {
public:
    NumberField(Handle<UIInput> input, std::variant<int*, float*> number);
    bool CheckInputValidity() const;  // says so in the field when it holds none
    void SaveData() const;

private:
    Handle<UIInput> _input;
    std::variant<int*, float*> _number;
};

class DUTaskLikesDebugItem : public UIComponent {
public:
    std::vector<NumberField> SetData(DUTaskLikesEntry& likesEntry);
};

class DressUpTaskLikesDebugWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

private:
    void OnSaveButtonClick();

    std::vector<NumberField> _fields;

    WINDOW(DressUpTaskLikesDebugWindow)
};

}  // namespace Game
