/*
 * Finds the look of the running season and falls back to a shared one where the season has nothing
 * of its own. OfSeason chooses by a suffix within one package, SeasonItem by choosing between two
 * packages. AddSeasonPanel loads those two packages first, and then CreateSeasonPart can build
 * from them and Dress can swap the pictures inside. The existence checks ask UIPackage, so an
 * answer given before the packages are loaded would point to the fallback.
 */
#include "Game/BattlePass/SeasonLook.h"

#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

static std::string OwnItem(const std::string& item) {
    return "ui://" + Profile<BattlePassProfile>()->QueryPackageName(false) + "/" + item;
}

std::string OfSeason(const std::string& package, const std::string& item) {
    const std::string url = "ui://" + package + "/" + item + "_",
                      own = url + Profile<BattlePassProfile>()->QueryAssetSuffix();
    return UIPackage::Exists(own) ? own : url + "Reusable";
}

std::string SeasonItem(const std::string& item) {
    const std::string own = OwnItem(item);
    return UIPackage::Exists(own) ? own : "ui://" + Profile<BattlePassProfile>()->QueryPackageName(true) + "/" + item;
}

// Goes through the whole tree below the part. A loader's name serves as the item name, and a
// loader whose name the season's package doesn't have keeps the picture from its layout.
static void Dress(const UIComponent& part) {
    for (const Handle<UIObject>& child : part.Children()) {
        if (auto inner = child.As<UIComponent>()) Dress(*inner);
        if (auto loader = child.As<UILoader>(); loader && UIPackage::Exists(OwnItem(loader->Name())))
            loader->SetUrl(OwnItem(loader->Name()));
    }
}

Handle<UIComponent> CreateSeasonPart(const std::string& item) {
    auto created = UIPackage::Create<UIComponent>(SeasonItem(item));
    if (!created) throw std::runtime_error("the season pass has no " + item);
    created->SetName(item);
    Dress(*created);
    return created;
}

// Both parameters are taken by value, since the coroutine goes on after the caller's arguments may
// be gone.
Task<Handle<UIComponent>> AddSeasonPanel(Handle<UIComponent> content, std::string panel) {
    constexpr const char* Folder = "UI/Extend/BattlePass/";
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    const std::string season = pass->QueryPackageName(false);
    co_await ToolkitUtils::AddPackage(Folder, pass->QueryPackageName(true));
    // A season may come without a package, so the file is looked for before it is loaded.
    if (co_await AssetsManager::Instance().CheckAssetExist(Folder + season + "_ui.bytes"))
        co_await ToolkitUtils::AddPackage(Folder, season);
    // The window may have been closed during the loading; callers must expect a null panel.
    if (!content) co_return nullptr;
    Handle<UIComponent> created = CreateSeasonPart(panel);
    content->Add(created);
    // Takes the present size first; the relations then carry later changes of the content over to
    // the panel.
    created->SetSize(content->Size());
    created->Relations().Add(content, UIRelation::Width);
    created->Relations().Add(content, UIRelation::Height);
    co_return created;
}

}  // namespace Game
