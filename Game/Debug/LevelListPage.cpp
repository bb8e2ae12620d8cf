/*
 * Lists the levels of one restaurant and opens the touched one, with the whole flow in the base
 * class and the differences in virtual methods. Initialize wires the number field and Refresh
 * rebuilds the list; the two pages at the end supply their own remembered number, level table,
 * caption and level type.
 */
#include "Game/Debug/LevelListPage.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Debug/DebugPart.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"

namespace Game {

UI_CLASS(CompExtraLevelPage);
UI_CLASS(CompActivityLevelPage);

void LevelListPage::Initialize() {
    Need("InputRegion/Text")->SetText("餐厅");
    DebugPart::On(*this, "InputRegion/BtnOk", [this] {
        const auto region = DebugPart::NumberIn(*this, "InputRegion/InputText");
        if (!region) return;
        // Region returns a reference, so this writes the DebugProfile field itself, and a page
        // built later starts from that number.
        Region() = *region;
        Refresh();
    });
    if (Region() != -1) Refresh();
}

void LevelListPage::Refresh() {
    // Say gets the caption with its {0} still open; the number is filled in afterwards, so
    // restaurant 12 needs no text of its own.
    Need("CurRegion")->SetText(Format(DebugPart::Say(Caption()), Region()));
    const std::vector<const LevelEntry*> levels = LevelsOf(Region());
    if (levels.empty()) return;  // the former ones stay
    auto list = Need<UIList>("LevelList");
    list->ReturnAll();
    for (const LevelEntry* level : levels) {
        auto item = list->AddItem().As<UIComponent>();
        item->Need("LevelTitle")->SetText(Format(DebugPart::Say("第{0}关"), level->RegionLvl));
        item->Need("LevelDiff")->SetText(Format(DebugPart::Say("难度 {0}"), level->DiffControl));
        item->Need("LevelId")->SetText(Format("{0}", level->Id));
        // Copies the id, so the callback holds no pointer into the level table.
        item->OnClick.Set(*this, [this, id = level->Id] { UIWindowHelper::OpenLevelSelectWindow(id, LevelType()); });
    }
}

int& CompExtraLevelPage::Region() const {
    return DebugProfile::TempExtraRegion;
}
std::vector<const LevelEntry*> CompExtraLevelPage::LevelsOf(int region) const {
    return Config<ExtraLevelConfig>().GetLevelsByRegion(region);
}
Game::LevelType CompExtraLevelPage::LevelType() const {
    return Game::LevelType::Extra;
}

int& CompActivityLevelPage::Region() const {
    return DebugProfile::TempActivityRegion;
}
std::vector<const LevelEntry*> CompActivityLevelPage::LevelsOf(int region) const {
    return Config<ActivityLevelConfig>().GetLevelsByRegion(region);
}
Game::LevelType CompActivityLevelPage::LevelType() const {
    return Game::LevelType::Activity;
}

}  // namespace Game
