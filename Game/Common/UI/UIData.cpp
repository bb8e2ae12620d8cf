#include "Game/Common/UI/UIData.h"

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Common/Resource/AssetsManager.h"

namespace Game {

REGISTER_CLASS(UIData);

Task<> UIData::LoadContent() {
    for (std::string address : AssetPackage::Default().AddressesBelow("UI/Windows/")) {
        auto rows = co_await AssetsManager::Instance().LoadAssetAsync<BytesAsset>(address);
        if (!rows) continue;
        TextTree tree = TextTree::Parse(rows->Bytes, address);
        for (const TextLine& line : tree.Lines()) {
            UIViewEntry& entry = ViewEntries.emplace_back();
            entry.FitSafeAreaMode = FitSafeAreaMode::Both;  // unless the layout says otherwise
            FromText(line, 0, entry);
        }
        tree.LogErrors();
    }
}

const UIViewEntry* UIData::QueryByName(std::string_view name) const {
    for (const UIViewEntry& entry : ViewEntries)
        if (entry.ViewClass == name) return &entry;
    return nullptr;
}

}  // namespace Game
