// Pictures with body and light, in the game's own manner: Content/DRAWING.md tells how they should look.
#pragma once

#include <optional>
#include <string>

#include "Tools/ContentBuilder/Recipe.h"

// The bytes of a picture that another source names: a file, or for "emoji/🪙@70" our own drawing of that thing, 70
// pixels wide. Nothing when there is none; the font's picture serves then.
std::optional<std::string> ReadPicture(Cooking& cooking, const std::string& path);
