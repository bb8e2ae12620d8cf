// The game's texts by key, in the player's language. Languages have the names of LanguageType's values, and the game
// speaks those of which texts were loaded. A file of texts has a line for each key:
//
//     TIPS_LEVEL_LEFT "{0} {0:level|levels} to go"
//
// Code that shows a text asks StringUtils::GetLocalizedString. Texts in windows that have a key follow by themselves.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Data/Format.h"
#include "Game/Engine.h"

namespace Game::Localization {

// Adds to what the language has already; a key's newest text counts. They are read when somebody first needs them.
void LoadTexts(std::string_view language, std::string text);
void LoadTexts(std::string_view language, std::function<std::string()> read);

bool HasLanguage(std::string_view language);
// With its own shapes of letters. False, and the old one stays, when the game doesn't speak it.
bool SetLanguage(std::string_view language);
const std::string& CurrentLanguage();           // "English" until another one is set
std::string CodeOf(std::string_view language);  // "EN", as servers know it
// As the current language writes it: 1,5. Forms are those of Format.
std::string NumberText(const FormatArgument& number, std::string_view form = "");

// All languages that the game may have texts for, and where the content keeps them.
const std::vector<std::string>& AllLanguages();
std::string AddressOf(std::string_view language);

// The text in the current language, or else in English; null when neither has one. It stays where it is until texts
// are loaded.
const std::string* Find(std::string_view key);

}  // namespace Game::Localization
