/*
 * Lists the possible answers, spaced to suit their number, and passes the id of the first one
 * tapped to the callback.
 */
#include "Game/Dialogue/DialogueListOptionsCtrl.h"

#include "Game/Dialogue/DialogueWindow.h"

namespace Game {

UI_CLASS(DialogueListOptionsCtrl);

void DialogueListOptionsCtrl::Constructed() {
    _textTitle = Need("TextTitle");
    _listOptions = Need<UIList>("ListOptions");
}

void DialogueListOptionsCtrl::Show(const std::vector<StoryOption>& options,
                                   std::function<void(int id)> onOptionSelected) {
    struct Look {
        float LineGap, TitleY;
    };
    static constexpr Look looks[] = {{0, 230}, {50, 150}, {28, 80}, {10, 40}};  // the last one for all other counts
    // Three answers take the third look, a gap of 28 and the title at 80; an empty list takes that
    // of one answer.
    const Look look = looks[std::clamp<size_t>(options.size(), 1, 4) - 1];
    SetVisible(true);
    _listOptions->SetGaps({_listOptions->Gaps().X, look.LineGap});
    _textTitle->SetY(look.TitleY);
    _listOptions->ReturnAll();
    for (const StoryOption& option : options) {
        Handle<UIObject> button = _listOptions->AddItem();
        if (!button) return;
        button->SetText(option.Text);
        button->OnClick.Set(*this, [this, id = option.Id, onOptionSelected](UIEvent&) {
            if (!IsVisible()) return;  // two fingers at once
            // Hidden before the callback runs, since that may call Show for the next question,
            // which would otherwise vanish at once.
            SetVisible(false);
            onOptionSelected(id);
        });
    }
}

}  // namespace Game
