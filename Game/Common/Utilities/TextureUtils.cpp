/*
 * Makes textures from colours, reads colours back and cuts sprites out of atlases. All of it goes
 * through an Image in memory, whose rows run from the top, so the functions that count from the
 * bottom flip the row. Each read fetches the whole texture, even for a small piece.
 */
#include "Game/Common/Utilities/TextureUtils.h"

#include "Engine/Graphics/DrawList.h"
#include "Engine/Toolkit/UIPackage.h"

namespace Game {
namespace {

std::shared_ptr<Texture> NamedTexture(Image image, const std::string& name) {
    std::shared_ptr<Texture> texture = Texture::From(std::move(image));
    // Without a texture there is nothing to name, and the caller gets the null.
    if (texture) texture->Address = name;
    return texture;
}

}  // namespace

std::shared_ptr<Texture> TextureUtils::CreateTexture(int width, int height, const std::string& name) {
    return CreateTexture(width, height, std::vector<Color>{}, name);
}

std::shared_ptr<Texture> TextureUtils::CreateTexture(int width, int height, const std::vector<Color>& pixels,
                                                     const std::string& name) {
    Image image = Image::Blank(width, height);
    // Too few colours leave the remaining places blank, and surplus ones are ignored.
    size_t count = std::min(pixels.size(), image.Pixels.size() / 4);
    for (size_t i = 0; i < count; ++i) {
        int place = static_cast<int>(i);
        uint32_t packed = pixels[i].Packed();
        // Colours fill rows from the bottom left. With 4 by 3 pixels, number 9 goes to column 1
        // and row 3 - 1 - 2 = 0, the top one.
        std::memcpy(image.At(place % width, height - 1 - place / width), &packed, 4);
    }
    return NamedTexture(std::move(image), name.empty() ? "CreateTexture" : name);
}

std::vector<Color> TextureUtils::GetPixels(const Texture& texture, const Rect& rect, Color outOfBounds) {
    Image image = texture.Read();
    int left = static_cast<int>(std::floor(rect.X)), bottom = static_cast<int>(std::floor(rect.Y));
    int width = static_cast<int>(std::floor(rect.Width)), height = static_cast<int>(std::floor(rect.Height));
    std::vector<Color> colors;
    for (int row = bottom; row < bottom + height; ++row) {
        for (int column = left; column < left + width; ++column) {
            // Each place adds one colour, so the result keeps its row length even where the
            // rectangle leaves the texture. A left edge at 0.5 starts at column 0, which lies
            // outside of the rectangle and gets the other colour.
            bool isInside = column >= 0 && row >= 0 && column < image.Width && row < image.Height &&
                            rect.Contains({static_cast<float>(column), static_cast<float>(row)});
            const uint8_t* pixel = isInside ? image.At(column, image.Height - 1 - row) : nullptr;
            colors.push_back(pixel ? Color::Bytes(pixel[0], pixel[1], pixel[2], pixel[3]) : outOfBounds);
        }
    }
    return colors;
}

std::shared_ptr<Texture> TextureUtils::ToTexture2D(const Texture& renderTarget) {
    return Texture::From(renderTarget.Read());
}

void TextureUtils::Clear(Texture& renderTarget, Color background) {
    Renderer::Clear(background, &renderTarget);
}

Color TextureUtils::ColorBlend(Color background, Color cover) {
    // The cover's alpha is the share of the way: white with alpha 0.25 over black gives a grey of
    // 0.25. The background's own alpha is dropped.
    return Lerp(background, cover, cover.A).WithAlpha(1);
}

std::shared_ptr<Sprite> SpriteUtils::GetSpriteByUIURL(std::string_view componentUrl) {
    return NTextureToSprite(UIPackage::Picture(componentUrl));
}
std::shared_ptr<Sprite> SpriteUtils::GetSpriteByUIName(std::string_view packageName, std::string_view itemName) {
    return GetSpriteByUIURL(UIPackage::UrlOf(packageName, itemName));
}

std::shared_ptr<Sprite> SpriteUtils::NTextureToSprite(const std::shared_ptr<Sprite>& packed) {
    // Covers a picture that wasn't found as well, since the two functions above pass their result
    // on unchecked.
    if (!packed || !packed->Picture) return nullptr;
    Image atlas = packed->Picture->Read();
    const Rect& region = packed->Region;
    Image cut = Image::Blank(static_cast<int>(region.Width), static_cast<int>(region.Height));
    // Cutting comes before placing, so that neighbours in the atlas don't show up in the restored
    // margin. With a region at (64, 32) and a trim offset of (3, 2), atlas pixel (64, 32) moves to
    // (0, 0) and then to (3, 2).
    cut.Paste(atlas, -static_cast<int>(region.X), -static_cast<int>(region.Y));
    Vec2 size = packed->FullSize();
    Image whole = Image::Blank(static_cast<int>(size.X), static_cast<int>(size.Y));
    whole.Paste(cut, static_cast<int>(packed->TrimOffset.X), static_cast<int>(packed->TrimOffset.Y));
    return Sprite::Whole(NamedTexture(std::move(whole), "NTextureToSprite"), 1);
}

}  // namespace Game
