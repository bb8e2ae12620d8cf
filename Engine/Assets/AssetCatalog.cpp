#include "Engine/Assets/AssetCatalog.h"

#include <stdexcept>

#include "Engine/Data/Records.h"

namespace Engine {
namespace {

std::string_view WithoutEnding(std::string_view address) {
    size_t dot = address.rfind('.'), slash = address.rfind('/');
    bool hasEnding = dot != std::string_view::npos && (slash == std::string_view::npos || dot > slash);
    return hasEnding ? address.substr(0, dot) : address;
}

bool IsPlainFileName(const std::string& name) {
    return !name.empty() && name.find_first_of("/\\") == std::string::npos && name[0] != '.';
}

}  // namespace

AssetCatalog AssetCatalog::Read(std::string_view text) {
    AssetCatalog catalog;
    FromJsonText(text, catalog);
    for (const Bundle& bundle : catalog.Bundles) {
        // A catalog may come from a server, and its names become paths on the device.
        if (!IsPlainFileName(bundle.Name) || bundle.Digest.size() != 64 || bundle.Size < 0)
            throw std::runtime_error("the content catalog lists a bundle \"" + bundle.Name + "\" that can't exist");
    }
    for (const Entry& entry : catalog.Entries) {
        bool hasBundle = entry.Bundle >= 0 && entry.Bundle < static_cast<int>(catalog.Bundles.size());
        int64_t size = hasBundle ? catalog.Bundles[static_cast<size_t>(entry.Bundle)].Size : -1;
        if (entry.Offset < 0 || entry.Size < 0 || entry.Offset > size || entry.Size > size - entry.Offset)
            throw std::runtime_error("the content catalog places " + entry.Address + " outside of its bundle");
        if (!entry.NineSlice.empty() && entry.NineSlice.size() != 4)
            throw std::runtime_error("the content catalog gives " + entry.Address + " a frame that has no four edges");
    }
    catalog.Index();
    return catalog;
}

// Most entries have little more than an address and a place: what is as usual isn't written.
std::string AssetCatalog::ToText() const {
    const Json usual = Json::Parse(ToJsonText(Entry{}));
    Json catalog = Json::Parse(ToJsonText(*this)), entries = Json::Array();
    for (const Json& whole : catalog["Entries"].Items()) {
        Json& entry = entries.Add(Json::Object());
        for (const auto& [key, value] : whole.Entries())
            if (!(value == usual[key])) entry.Set(key, value);
    }
    catalog.Set("Entries", std::move(entries));
    return catalog.ToText();
}

void AssetCatalog::Index() {
    _byAddress.clear();
    _byAddress.reserve(Entries.size() * 2);
    for (size_t i = 0; i < Entries.size(); ++i) _byAddress.try_emplace(Entries[i].Address, i);
    // The short form never hides an asset that is really called so.
    for (size_t i = 0; i < Entries.size(); ++i)
        _byAddress.try_emplace(std::string(WithoutEnding(Entries[i].Address)), i);
}

const AssetCatalog::Entry* AssetCatalog::Find(std::string_view address) const {
    auto found = _byAddress.find(std::string(address));
    if (found == _byAddress.end()) {
        std::string_view plain = WithoutEnding(address);
        if (plain == address) return nullptr;
        found = _byAddress.find(std::string(plain));
        // "Carrot.txt" is not the picture "Carrot.png": only the form without any ending stands for all of them.
        if (found == _byAddress.end() || Entries[found->second].Address != plain) return nullptr;
    }
    return &Entries[found->second];
}

}  // namespace Engine
