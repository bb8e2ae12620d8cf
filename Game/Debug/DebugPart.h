// What the pages of the developers' window have in common.
#pragma once

#include <optional>
#include <string_view>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIInput.h"
#include "Game/Engine.h"

namespace Game::DebugPart {

void On(UIComponent& page, std::string_view button, Callback action);
// Shows a switch as it is, and sets it from then on.
void Bind(UIComponent& page, std::string_view toggle, bool& isOn);
std::optional<int> NumberIn(const UIComponent& page, std::string_view field);
void CloseWindow();

// The window was written in Chinese. Everybody else reads it in English.
std::string Say(const std::string& chinese);
void Translate(UIComponent& whole);  // what its layout and its pages have written

}  // namespace Game::DebugPart
