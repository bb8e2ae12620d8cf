// Stands for another service's sign-in: a few names to choose from.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct ChooseIdentityWindowData {
    std::vector<std::string> Names;
    std::function<void(const std::string& name)> OnChosen;  // once; an empty name: none of them
};

class ChooseIdentityWindow : public Window<ChooseIdentityWindowData>, public IClosableWindow {
public:
    Task<> Initialize(ChooseIdentityWindowData data) override;
    void CloseWindow() override { Choose({}); }
    WINDOW(ChooseIdentityWindow)

private:
    void Choose(const std::string& name);
    std::function<void(const std::string&)> _onChosen;
};

}  // namespace Game
