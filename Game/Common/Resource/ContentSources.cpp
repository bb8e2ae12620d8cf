#include "Game/Common/Resource/ContentSources.h"

#include <map>
#include <stdexcept>
#include <typeindex>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Stage/DataObject.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/Template.h"
#include "Game/Common/UI/TroubleScreen.h"
#include "Game/Common/UI/TroubleTexts.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Engine.h"

namespace Game {
namespace {

// Whatever is in use is there once, however many templates name it.
std::shared_ptr<Asset> FindAsset(const std::string& address, const std::type_info& wanted) {
    static auto& known = *new std::map<std::pair<std::string, std::type_index>, std::weak_ptr<Asset>>;
    // A field may want one class of data objects; all of them are read alike.
    const std::type_info& type = AssetReader::Find(wanted) ? wanted : typeid(DataObject);
    std::weak_ptr<Asset>& shared = known[{address, type}];
    std::shared_ptr<Asset> asset = shared.lock();
    if (!asset) shared = asset = AssetPackage::Default().LoadNow(address, type);
    return asset;
}

Task<std::string> ReadScene(std::string name) {
    std::string address = "Scenes/" + name + ".scene";
    auto text = co_await AssetPackage::Default().Load<BytesAsset>(address);
    while (!text && name == SharedConsts::SceneNameGameStart) {  // nothing else could be shown
        co_await TroubleScreen::Ask(TroubleTexts::Now().Files);
        text = co_await AssetPackage::Default().Load<BytesAsset>(address);
    }
    if (!text) throw std::runtime_error("there is no " + address);
    co_return text->Bytes;
}

}  // namespace

void InstallContentSources() {
    Template::SetResolver(FindAsset);
    Scene::SetSource(ReadScene);
}

}  // namespace Game
