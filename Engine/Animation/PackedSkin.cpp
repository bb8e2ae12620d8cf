/*
 * Copies the pictures that a skin uses onto shared pages and builds a second skin that shows them
 * from there. PackedSkin::Of first numbers the distinct source sprites, then lets Pack cut them
 * out of their textures and lay them out, and finally replaces the picture and material of a copy
 * of each attachment that has one. The numbering ties the passes together: a sprite's number is
 * its index in the sources and in the packer's places. The pages can be rebuilt later, as their
 * callback keeps the source sprites.
 */
#include "Engine/Animation/PackedSkin.h"

#include <optional>

#include "Engine/Graphics/AtlasPacker.h"

namespace Engine {

namespace {

using Sprites = std::vector<std::shared_ptr<const Sprite>>;

// Remembers what it was copied from. A skin that is packed again and again is always read there: no copy of a copy keeps
// all earlier ones alive.
struct PackedSprite : Sprite {
    explicit PackedSprite(std::shared_ptr<const Sprite> source) : Sprite(*source), Source(std::move(source)) {}
    std::shared_ptr<const Sprite> Source;
};

// The sprite to read pixels from: the remembered source if this one was packed before, else the
// picture itself. Null when the attachment has no picture.
std::shared_ptr<const Sprite> SourceOf(const Attachment& attachment) {
    auto packed = std::dynamic_pointer_cast<const PackedSprite>(attachment.Picture);
    return packed ? packed->Source : attachment.Picture;
}

// Nothing when a picture can't be read.
std::optional<AtlasPacker> Pack(const Sprites& sprites, int largestSide) {
    AtlasPacker packer({.PageSize = std::clamp(largestSide, 128, 2048), .Padding = 2, .TrimEdges = false});
    std::map<const Texture*, Image> textures;
    for (const auto& sprite : sprites) {
        // Several sprites often share a texture, and reading one back is costly, so each is read
        // once and kept until the cuts are done.
        auto [source, isNew] = textures.try_emplace(sprite->Picture.get());
        if (isNew) source->second = sprite->Picture->Read();
        if (source->second.IsEmpty()) return {};
        const Rect& region = sprite->Region;
        Image cut = Image::Blank(static_cast<int>(region.Width), static_cast<int>(region.Height));
        // Shifts the texture so that the region's corner lands on 0, 0: a region at 40, 10 is
        // pasted at -40, -10.
        cut.Paste(source->second, -static_cast<int>(region.X), -static_cast<int>(region.Y));
        packer.Add(std::move(cut));
    }
    for (const auto& sprite : sprites) sprite->Picture->Unload();  // whoever still shows one gets it again
    packer.Pack();
    return packer;
}

}  // namespace

PackedSkin PackedSkin::Of(const Engine::Skin& skin, std::string name, int largestSide) {
    Sprites sources;
    std::map<const Sprite*, size_t> numbers;
    for (const auto& [key, attachment] : skin.All()) {
        auto sprite = SourceOf(*attachment);
        // try_emplace fails for a sprite that has its number already, so five attachments that
        // share three sprites give three sources.
        if (!sprite || !sprite->Picture || !numbers.try_emplace(sprite.get(), sources.size()).second) continue;
        sources.push_back(sprite);
    }
    std::optional<AtlasPacker> packer = Pack(sources, largestSide);
    if (!packer) return {};

    PackedSkin packed{skin.Clone(std::move(name)), std::make_shared<Engine::Material>(), nullptr};
    std::vector<std::shared_ptr<Engine::Texture>> pages;
    // The callback packs the same sources in the same order with the same limit, which is why page
    // i is the same page again. Changing the order of the sources would break the regions handed
    // out below.
    for (size_t i = 0; i < packer->Pages().size(); ++i) {
        // Packed again for a new device, the pages are the same.
        pages.push_back(Engine::Texture::From(std::move(packer->Pages()[i]), [sources, largestSide, i] {
            auto again = Pack(sources, largestSide);
            return again ? std::move(again->Pages()[i]) : Image();
        }));
    }
    if (!pages.empty()) packed.Texture = pages[0];

    std::map<const Sprite*, std::shared_ptr<Sprite>> sprites;
    for (const auto& [key, attachment] : skin.All()) {
        // Attachments without a picture got no number. They keep what the clone gave them.
        auto number = numbers.find(SourceOf(*attachment).get());
        if (number == numbers.end()) continue;
        std::shared_ptr<Sprite>& sprite = sprites[number->first];
        // Attachments that shared a sprite before share the packed one too.
        if (!sprite) {
            const AtlasPacker::Place& place = packer->Places()[number->second];
            sprite = std::make_shared<PackedSprite>(sources[number->second]);
            // Taken from the source, so that the size it counts as stays the same while picture
            // and region change.
            sprite->UntrimmedSize = number->first->FullSize();
            sprite->Picture = pages[static_cast<size_t>(place.Page)];
            sprite->Region = place.Region;
        }
        // The attachment belongs to the old skin, so a copy is changed. Prepare comes after the
        // new picture and material are in place.
        std::shared_ptr<Attachment> copy = attachment->Copy();
        copy->Picture = sprite;
        copy->Surface = packed.Material;
        copy->Prepare();
        packed.Skin->Set(key.Slot, key.Name, std::move(copy));
    }
    return packed;
}

}  // namespace Engine
