// Pictures with body and light, in the game's own manner: Content/DRAWING.md tells how they should look.
#pragma once

#include <optional>
#include <string>

#include "Tools/ContentBuilder/Recipe.h"

// The bytes of a picture that another source names: a file, or a drawing as large as it is needed. "emoji/🪙@70" is our
// own picture of that thing, 70 pixels on its longer side, and "Textures/Food.art/Bun_1@300" one of that text. Nothing
// when there is none; for an emoji the font's picture serves then.
std::optional<std::string> ReadPicture(Cooking& cooking, const std::string& path);
