#include "Game/BattlePass/SeasonLook.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

std::string OfSeason(const std::string& package, const std::string& item) {
    const std::string url = "ui://" + package + "/" + item + "_",
                      own = url + Profile<BattlePassProfile>()->QueryAssetSuffix();
    return UIPackage::Exists(own) ? own : url + "Reusable";
}

Task<Handle<UIComponent>> AddSeasonPanel(Handle<UIComponent> content, std::string panel) {
    constexpr const char* Folder = "UI/Extend/BattlePass/";
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    const std::string season = pass->QueryPackageName(false), common = pass->QueryPackageName(true);
    co_await ToolkitUtils::AddPackage(Folder, common);
    if (pass->QueryAssetSuffix() != "Reusable") co_await ToolkitUtils::AddPackage(Folder, season);
    const std::string own = "ui://" + season + "/" + panel;
    auto created = UIPackage::Create<UIComponent>(UIPackage::Exists(own) ? own : "ui://" + common + "/" + panel);
    if (!created) throw std::runtime_error("BattlePassCommonPackage has no " + panel);
    if (!content) co_return nullptr;
    created->SetName(panel);
    content->Add(created);
    created->SetSize(content->Size());
    created->Relations().Add(content, UIRelation::Width);
    created->Relations().Add(content, UIRelation::Height);
    co_return created;
}

}  // namespace Game
