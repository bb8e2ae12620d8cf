// A started game whose content is what the test adds, by address. WithContent gives the same to another world.
#pragma once

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Stage/Template.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {

// For worlds without built content: templates from their texts, and a blank sprite for every picture.
inline std::shared_ptr<Asset> FindSource(const std::string& address, const std::type_info& type) {
    if (type == typeid(Sprite)) return Sprite::Whole(Texture::Solid());
    std::optional<std::string> text = ReadFile("Content/" + address);
    return text && type == typeid(Template) ? Template::Read(*text, address) : nullptr;
}

template <class World>
class WithContent : public World {
protected:
    WithContent() {
        Template::SetResolver([](const std::string& address, const std::type_info& type) {
            return AssetPackage::Default().LoadNow(address, type);
        });
    }
    ~WithContent() override {
        Template::SetResolver(nullptr);
        DataObject::EndAll();
        AssetsManager::Instance().Release();
    }

    void AddContent(const std::string& address, const std::string& bytes) {
        _catalog.Entries.push_back({.Address = address,
                                    .Offset = static_cast<int64_t>(_bundle.size()),
                                    .Size = static_cast<int64_t>(bytes.size())});
        _bundle += bytes;
        WriteFile(this->Phone.ContentFolder + "/All.bundle", _bundle);
        _catalog.Bundles = {{"All.bundle", static_cast<int64_t>(_bundle.size()), Sha256(_bundle), {"Local"}}};
        WriteFile(this->Phone.ContentFolder + "/catalog.json", _catalog.ToText());
        AssetPackage::Default().Start({}).Detach();
    }

private:
    AssetCatalog _catalog;
    std::string _bundle;
};

class ContentWorld : public WithContent<SaveWorld> {
protected:
    ContentWorld() { Start(); }
};

}  // namespace Game
