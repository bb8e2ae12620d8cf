// Pages of the web that belong to the game. Each address is a setting; the game's own services have small pages that
// stand in for those that no setting names.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

// Links in texts name them too.
ENUM(EWebType, EWT_TermsOfService = 4, EWT_PrivacyPolicy = 5, EWT_Questionnaire = 6, EWT_FacebookFollow = 7)

namespace WebViewManager {

std::string AddressOf(EWebType page);  // empty: the page isn't to be had here
std::string InvitePage();              // ends where the inviting player's id belongs; may be empty as well
std::string StorePage();               // where the game can be rated; may be empty as well

// The callback comes once, when the player is back.
void OpenWebInGame(EWebType page, Callback closeCallback = {});

}  // namespace WebViewManager
}  // namespace Game
