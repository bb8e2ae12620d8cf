// A started game whose content is what the test adds, by address.
#pragma once

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Engine/Stage/Template.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {

class ContentWorld : public SaveWorld {
protected:
    ContentWorld() {
        Start();
        Template::SetResolver([](const std::string& address, const std::type_info& type) {
            return AssetPackage::Default().LoadNow(address, type);
        });
    }
    ~ContentWorld() override {
        Template::SetResolver(nullptr);
        DataObject::EndAll();
        AssetsManager::Instance().Release();
    }

    void AddContent(const std::string& address, const std::string& bytes) {
        _catalog.Entries.push_back({.Address = address,
                                    .Offset = static_cast<int64_t>(_bundle.size()),
                                    .Size = static_cast<int64_t>(bytes.size())});
        _bundle += bytes;
        WriteFile(Phone.ContentFolder + "/All.bundle", _bundle);
        _catalog.Bundles = {{"All.bundle", static_cast<int64_t>(_bundle.size()), Sha256(_bundle), {"Local"}}};
        WriteFile(Phone.ContentFolder + "/catalog.json", _catalog.ToText());
        AssetPackage::Default().Start({}).Detach();
    }

private:
    AssetCatalog _catalog;
    std::string _bundle;
};

}  // namespace Game
