// What a build of the content consists of: assets by address, packed into bundles, which are the files that a device
// holds or downloads. A tag names the bundles that a part of the game needs. The content builder writes the catalog.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Engine/Core/Fields.h"

namespace Engine {

struct AssetCatalog {
    struct Bundle {
        std::string Name;    // its file's name
        int64_t Size = 0;    // bytes
        std::string Digest;  // SHA-256
        std::vector<std::string> Tags;
        RECORD(Bundle, Name, Size, Digest, Tags)
    };
    struct Entry {
        std::string Address;
        int Bundle = 0;
        int64_t Offset = 0;
        int64_t Size = 0;
        // A picture that was packed into an atlas is a part of another asset.
        std::string Atlas;
        Rect Region;
        Vec2 UntrimmedSize, TrimOffset, Pivot{0.5f, 0.5f};
        float PixelsPerUnit = 100;
        std::vector<float> NineSlice;  // left, top, right, bottom; empty: none
        RECORD(Entry, Address, Bundle, Offset, Size, Atlas, Region, UntrimmedSize, TrimOffset, Pivot, PixelsPerUnit,
               NineSlice)
    };

    std::string Version;
    std::vector<Bundle> Bundles;
    std::vector<Entry> Entries;
    RECORD(AssetCatalog, Version, Bundles, Entries)

    // Throws std::runtime_error with what is wrong; a catalog that was read refers to nothing outside of itself.
    static AssetCatalog Read(std::string_view text);
    std::string ToText() const;

    // An address is found with and without its ending ("Carrot.png", "Carrot"), letters exactly as written.
    const Entry* Find(std::string_view address) const;

private:
    void Index();
    std::unordered_map<std::string, size_t> _byAddress;
};

}  // namespace Engine
