// What the player may answer.
#pragma once

#include <functional>
#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Engine.h"

namespace Game {

struct StoryOption;

class DialogueListOptionsCtrl : public UIComponent {
public:
    // Hides itself with the first choice, and tells its id.
    void Show(const std::vector<StoryOption>& options, std::function<void(int id)> onOptionSelected);

protected:
    void Constructed() override;

private:
    Handle<UIObject> _textTitle;
    Handle<UIList> _listOptions;
};

}  // namespace Game
