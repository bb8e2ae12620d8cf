/*
 * Shows a short run of help tips that come and go one after another. Initialize fills the list
 * with hidden tips and remembers them in _listPetHomeHelpItem. The show and hide animations of the
 * window then walk that same list in detached tasks, so it must be filled before either runs.
 */
#include "Game/PetHome/PetHomeHelpWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(PetHomeHelpWindow);

// Their names have had this blank from the beginning.
static constexpr const char* LanguageKeys[] = {"PET_HELP_ DESCRIBE_QUALITY", "PET_HELP_ DESCRIBE_SKILL",
                                               "PET_HELP_ DESCRIBE_FEED", "PET_HELP_ DESCRIBE_DRESS"};

Task<> PetHomeHelpWindow::Initialize() {
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    auto list = Content()->Need<UIList>("ListItem");
    list->ReturnAll();
    _listPetHomeHelpItem.clear();
    for (const char* key : LanguageKeys) {
        auto tip = list->AddItem().As<UIComponent>();
        _listPetHomeHelpItem.push_back(tip);
        // The tip is already in the vector, so its size counts from 1: the first tip loads
        // PetHelpItemBg_1, the fourth PetHelpItemBg_4.
        tip->Need("LoaderIcon")
            ->SetIcon(Format("ui://PetHomeWindowPackage/PetHelpItemBg_{0}", _listPetHomeHelpItem.size()));
        tip->Need("TextTips")->SetText(StringUtils::GetLocalizedString(key));
        // Stays hidden until DoShowItem reaches it; otherwise it would be seen before its own
        // animation.
        tip->SetVisible(false);
    }
    return {};
}

void PetHomeHelpWindow::DoShowAnimation() {
    UIWindowView::DoShowAnimation();
    DoShowItem().Detach();
}
void PetHomeHelpWindow::DoHideAnimation() {
    UIWindowView::DoHideAnimation();
    DoHideItem().Detach();
}
Task<> PetHomeHelpWindow::DoShowItem() {
    for (size_t i = 0; i < _listPetHomeHelpItem.size(); ++i) {
        _listPetHomeHelpItem[i]->SetVisible(true);
        _listPetHomeHelpItem[i]->Transition("Show").Play();
        // Starts are 100 ms apart, so the fourth tip begins about 300 ms after the first.
        co_await Milliseconds(100);
    }
}
Task<> PetHomeHelpWindow::DoHideItem() {
    for (size_t i = 0; i < _listPetHomeHelpItem.size(); ++i) {
        _listPetHomeHelpItem[i]->Transition("Hide").Play();
        co_await Milliseconds(100);
    }
}

}  // namespace Game
