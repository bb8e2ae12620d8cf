/*
 * Lists the lines of the running dialogue and folds or unfolds what follows from its choices.
 * Initialize sets up the messages and the list, then starts InitDialogue, which fetches the text
 * and works out which lines are open. From then on _isOpen holds the state: a click changes it,
 * Arrange sets the list's count again, and ShowLine draws a line by its flag.
 */
#include "Game/DialogueRecaps/DialogueRecapsTextWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueTextData.h"
#include "Game/Common/Dialogue/DialogueWindowMessages.h"
#include "Game/Common/Message/MessageManager.h"

namespace Game {

UI_CLASS(DialogueRecapsTextWindow);

Task<> DialogueRecapsTextWindow::Initialize(Callback closed) {
    _closeCallBack = std::move(closed);
    Messages().RegisterMessage(MessageKey::Dialogue_UpdateCurrentDisplayText, LifeId(this), [this] { Arrange(); });
    Messages().RegisterMessage(MessageKey::Dialogue_CompleteAndCloseDialogueWindowStart, LifeId(this),
                               [this](int) { CloseWindow(); });
    SetAlwaysOnTop(true);
    auto panel = Content()->Need<UIComponent>("CompPanel");
    CloseWith(panel->Need<UIButton>("BtnClose"));
    _listDialogue = panel->Need<UIList>("ListDialogue");
    _listDialogue->SetRenderer([this](int index, Handle<UIObject> item) { ShowLine(index, *item.As<UIComponent>()); });
    // Detached, so Initialize doesn't wait for the text. Until that arrives Arrange does nothing,
    // which also covers an early update message.
    InitDialogue().Detach();
    return {};
}

void DialogueRecapsTextWindow::CloseWindow() {
    // A second call while the window is closing ends here, so the callback isn't run twice.
    if (IsClosing()) return;
    Close();
    if (_closeCallBack) _closeCallBack();
}

Task<> DialogueRecapsTextWindow::InitDialogue() {
    _dialogueTextData = co_await DialogueManager::Instance()->QueryCurrentDialogueTextData();
    if (!_dialogueTextData) co_return;
    const auto& lines = _dialogueTextData->TextItems;
    _isOpen.assign(lines.size(), false);
    int current = 0;
    for (size_t i = 0; i < lines.size(); ++i) {
        if (lines[i].IsCurrentDisplayLine) current = static_cast<int>(i);
        // A selected option with LineId 12 opens the lines whose OptionLineId is 12.
        if (!lines[i].IsSelectedOption) continue;
        for (size_t other = 0; other < lines.size(); ++other)
            if (lines[other].OptionLineId == lines[i].LineId) _isOpen[other] = true;
    }
    Arrange();
    _listDialogue->ScrollToItem(current);
}

void DialogueRecapsTextWindow::Arrange() {
    if (_dialogueTextData) _listDialogue->SetCount(static_cast<int>(_isOpen.size()));
}

void DialogueRecapsTextWindow::ShowLine(int index, UIComponent& item) {
    constexpr float RoomOfLine = 50, RoomOfOption = 25;
    const DialogueTextItem& line = _dialogueTextData->TextItems[static_cast<size_t>(index)];
    // A folded line keeps its item, hidden and with height 0, so the list's indices stay those of
    // TextItems.
    const bool isShown = line.IsOption || !line.IsOptionText() || _isOpen[static_cast<size_t>(index)];
    item.SelectPage("ShowType", line.IsOption ? "Option" : line.IsOptionText() ? "OptionText" : "Normal");
    item.Need("TextName")->SetText(line.Name);
    auto text = item.Need<UIText>("TextDialogue");
    text->SetText(line.IsOption ? "• [u]" + line.Text + "[/u]" : line.Text);
    item.Need("ImageCurrentDialogueArrow")->SetVisible(line.IsCurrentDisplayLine);
    item.SetVisible(isShown);
    // Measured after SetText, as the height depends on the text: 60 gives 85 for an option and 110
    // for another line.
    item.SetHeight(isShown ? text->Height() + (line.IsOption ? RoomOfOption : RoomOfLine) : 0);
    item.SetTouchable(line.IsOption);
    item.OnClick.Clear();
    if (line.IsOption) item.OnClick.Set(this, [this, index] { OptionItemOnClick(index); });
}

// Of a choice, one way at most is unfolded.
void DialogueRecapsTextWindow::OptionItemOnClick(int index) {
    const auto& lines = _dialogueTextData->TextItems;
    const DialogueTextItem& chosen = lines[static_cast<size_t>(index)];
    // Read before the loop overwrites the flags. If the option was open, its whole group folds;
    // other groups keep their state.
    const bool opens = !_isOpen[static_cast<size_t>(index)];
    for (size_t i = 0; i < lines.size(); ++i)
        if (lines[i].IsOptionText() && lines[i].OptionGroup == chosen.OptionGroup)
            _isOpen[i] = opens && lines[i].OptionLineId == chosen.OptionLineId;
    Arrange();
}

}  // namespace Game
