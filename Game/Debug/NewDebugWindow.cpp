/*
 * Fills the developers' window and switches between its pages. Initialize sets up the pages first
 * and the page buttons last; a button carries the name of a DebugPage value, and that name selects
 * the page in PageControl.
 */
#include "Game/Debug/NewDebugWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Debug/CompGameInfoPage.h"
#include "Game/Debug/CompRestaurantPage.h"
#include "Game/Debug/DebugMessages.h"
#include "Game/Debug/DebugPart.h"
#include "Game/Debug/LevelListPage.h"

namespace Game {

UI_CLASS(NewDebugWindow);
UI_CLASS(CompSelectPage);

Task<> NewDebugWindow::Initialize() {
    Messages().RegisterMessage(MessageKey::Debug_CloseWindow, this, &NewDebugWindow::CloseWindow);
    auto close = Content()->Need<UIButton>("ButtonClose");
    ToolkitUtils::SetCloseBtnSoundEffect(close);
    close->OnClick.Set(*this, [this] { CloseWindow(); });
    Content()->Need<CompRestaurantPage>("Restaurant")->Initialize();
    Content()->Need<CompExtraLevelPage>("ExtraPage")->Initialize();
    Content()->Need<CompGameInfoPage>("GameInfoPage")->Initialize();
    Content()->Need<CompActivityLevelPage>("ActivityPage")->Initialize();
    // Comes after the pages, so that labels they set themselves, such as the raw restaurant label,
    // are there already.
    DebugPart::Translate(*Content());
    // Clicks the first button at once, so the pages have to be set up before it.
    Content()->Need<CompSelectPage>("SelectPage")->Initialize([this](DebugPage page) {
        Content()->SelectPage("PageControl", EnumName(page));
    });
    return {};
}

void NewDebugWindow::CloseWindow() {
    // Key, object and method must be the same as in the registration to undo it.
    Messages().RemoveMessage(MessageKey::Debug_CloseWindow, this, &NewDebugWindow::CloseWindow);
    Close();
}

void CompSelectPage::Initialize(std::function<void(DebugPage)> onSelectPage) {
    const auto buttons = Need<UIList>("PageList")->Children();
    for (const Handle<UIObject>& button : buttons) {
        // A button whose data names no DebugPage value is logged and gets no handler here.
        if (auto page = EnumValue<DebugPage>(button->DataText))
            button->OnClick.Set(*this, [onSelectPage, page] { onSelectPage(*page); });
        else
            Logger::Error(button->Name() + " 按钮注册事件失败。。。");
    }
    if (!buttons.empty()) buttons.front()->FireClick(true);
}

}  // namespace Game
