/*
 * Lists the names, one item each, and hands the chosen one to the caller's callback as the window
 * closes.
 */
#include "Game/Common/Login/ChooseIdentityWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"

namespace Game {

UI_CLASS(ChooseIdentityWindow);

Task<> ChooseIdentityWindow::Initialize(ChooseIdentityWindowData data) {
    _onChosen = std::move(data.OnChosen);
    CloseWith(Content()->Need<UIButton>("Panel/BtnClose"));
    Handle<UIList> list = Content()->Need<UIList>("Names");
    for (const std::string& name : data.Names) {
        Handle<UIObject> item = list->AddItem();
        item->SetText(name);
        item->OnClick.Add(this, [this, name] { Choose(name); });
    }
    return {};
}

void ChooseIdentityWindow::Choose(const std::string& name) {
    // Taken out before anything else, so a further choice finds it empty and the caller is
    // answered once.
    auto chosen = std::exchange(_onChosen, {});
    Close();
    if (chosen) chosen(name);
}

}  // namespace Game
