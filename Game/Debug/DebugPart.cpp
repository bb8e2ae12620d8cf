#include "Game/Debug/DebugPart.h"

#include "Engine/Data/Numbers.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Debug/DebugMessages.h"

namespace Game {

void DebugPart::On(UIComponent& page, std::string_view button, Callback action) {
    page.Need<UIButton>(button)->OnClick.Set(page, std::move(action));
}

void DebugPart::Bind(UIComponent& page, std::string_view toggle, bool& isOn) {
    auto button = page.Need<UIButton>(toggle);
    button->SetSelected(isOn);
    button->OnSelectedChanged.Set(page, [button, &isOn] { isOn = button->IsSelected(); });
}

std::optional<int> DebugPart::NumberIn(const UIComponent& page, std::string_view field) {
    std::string text = page.Need<UIInput>(field)->Text();
    const size_t start = text.find_first_not_of(' ');
    if (start == std::string::npos) return std::nullopt;
    return ReadInt(std::string_view(text).substr(start, text.find_last_not_of(' ') + 1 - start));
}

void DebugPart::CloseWindow() {
    Messages().DispatchMessage(MessageKey::Debug_CloseWindow);
}

}  // namespace Game
