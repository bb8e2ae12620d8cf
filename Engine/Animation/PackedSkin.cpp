#include "Engine/Animation/PackedSkin.h"

#include "Engine/Graphics/AtlasPacker.h"

namespace Engine {

namespace {

using Sprites = std::vector<std::shared_ptr<const Sprite>>;

AtlasPacker Pack(const Sprites& sprites, int largestSide) {
    AtlasPacker packer({.PageSize = std::clamp(largestSide, 128, 2048), .Padding = 2, .TrimEdges = false});
    std::map<const Texture*, Image> textures;
    for (const auto& sprite : sprites) {
        auto [source, isNew] = textures.try_emplace(sprite->Picture.get());
        if (isNew) source->second = sprite->Picture->Read();
        const Rect& region = sprite->Region;
        Image cut = Image::Blank(static_cast<int>(region.Width), static_cast<int>(region.Height));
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
        const Sprite* sprite = attachment->Picture.get();
        if (!sprite || !sprite->Picture || !numbers.try_emplace(sprite, sources.size()).second) continue;
        sources.push_back(attachment->Picture);
    }
    AtlasPacker packer = Pack(sources, largestSide);

    PackedSkin packed{skin.Clone(std::move(name)), std::make_shared<Engine::Material>(), nullptr};
    std::vector<std::shared_ptr<Engine::Texture>> pages;
    for (size_t i = 0; i < packer.Pages().size(); ++i) {
        // Packed again for a new device, the pages are the same.
        pages.push_back(Engine::Texture::From(std::move(packer.Pages()[i]), [sources, largestSide, i] {
            return std::move(Pack(sources, largestSide).Pages()[i]);
        }));
    }
    if (!pages.empty()) packed.Texture = pages[0];

    std::map<const Sprite*, std::shared_ptr<Sprite>> sprites;
    for (const auto& [key, attachment] : skin.All()) {
        auto number = numbers.find(attachment->Picture.get());
        if (number == numbers.end()) continue;
        std::shared_ptr<Sprite>& sprite = sprites[number->first];
        if (!sprite) {
            const AtlasPacker::Place& place = packer.Places()[number->second];
            sprite = std::make_shared<Sprite>(*number->first);
            sprite->UntrimmedSize = number->first->FullSize();
            sprite->Picture = pages[static_cast<size_t>(place.Page)];
            sprite->Region = place.Region;
        }
        std::shared_ptr<Attachment> copy = attachment->Copy();
        copy->Picture = sprite;
        copy->Surface = packed.Material;
        copy->Prepare();
        packed.Skin->Set(key.Slot, key.Name, std::move(copy));
    }
    return packed;
}

}  // namespace Engine
