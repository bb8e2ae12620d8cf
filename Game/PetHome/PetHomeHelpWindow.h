// Four pictures about pets, one after the other.
#pragma once

#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class PetHomeHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

protected:
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    Task<> DoShowItem();
    Task<> DoHideItem();
    std::vector<Handle<UIComponent>> _listPetHomeHelpItem;

    WINDOW(PetHomeHelpWindow)
};

}  // namespace Game
