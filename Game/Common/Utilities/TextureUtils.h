// Pixels of textures. Rows count from the BOTTOM here, as places in scenes do; an Image has its top row first.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Graphics/Texture.h"
#include "Game/Engine.h"

namespace Game {

namespace TextureUtils {

std::shared_ptr<Texture> CreateTexture(int width, int height, const std::string& name = {});
std::shared_ptr<Texture> CreateTexture(int width, int height, const std::vector<Color>& pixels,
                                       const std::string& name = {});
// Row by row. Places outside of the texture or the rectangle have the other colour.
std::vector<Color> GetPixels(const Texture& texture, const Rect& rect, Color outOfBounds);
std::shared_ptr<Texture> ToTexture2D(const Texture& renderTarget);  // a copy that stays as it is
void Clear(Texture& renderTarget, Color background = Transparent);
Color ColorBlend(Color background, Color cover);  // the result covers everything

}  // namespace TextureUtils

// Pictures of UI packages as sprites of their own, outside of their atlas and with the edges that were cut off. One
// pixel makes one unit.
namespace SpriteUtils {

std::shared_ptr<Sprite> GetSpriteByUIURL(std::string_view componentUrl);
std::shared_ptr<Sprite> GetSpriteByUIName(std::string_view packageName, std::string_view itemName);
std::shared_ptr<Sprite> NTextureToSprite(const std::shared_ptr<Sprite>& packed);

}  // namespace SpriteUtils
}  // namespace Game
