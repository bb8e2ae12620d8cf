#pragma once

#include <string>

#include "Game/Engine.h"

namespace Game::LocaleUtils {

// The device's language as servers know it. Hebrew, Indonesian and Belarusian have codes of their own: "IW", "IN",
// "BY".
std::string Get2LetterIsoCodeFromSystemLanguage();

}  // namespace Game::LocaleUtils
