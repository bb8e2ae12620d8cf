/*
 * Lists a pet's skills in blocks and animates the change when its level rises.
 * PetSkillBlocks::SetData builds the blocks for one level, and they fill their cells.
 * PlayUpgradeLevelEffect later hands the same cells the rows of the new level, so SetData has to
 * come first. Heights are passed upwards, from the text to its cell and from the cells to their
 * block. The cells keep pointers to the PetSkillEntry rows, which must therefore outlive them.
 */
#include "Game/PetHome/PetSkillDisplay.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"

namespace Game {

UI_CLASS(PetHomeSkillItem);
UI_CLASS(PetHomePassiveSkillContent);
UI_CLASS(PetHomeActiveSkillContent);

static constexpr float BlockHead = 122;  // what a block has over its skills

// One skill

PetSkillType PetHomeSkillItem::SkillType() const {
    // Needs an earlier SetSkillData, as the entry is null until then.
    return _skillEntry->Effect;
}
void PetHomeSkillItem::SetSkillData(const PetSkillEntry& skill, int petLevel) {
    _skillEntry = &skill;
    _petLevel = petLevel;
    // This comes before SetSkillExplain because it sets the text's width, on which the measured
    // height depends.
    CheckUnlock();
    SetSkillExplain(true);
}

void PetHomeSkillItem::CheckUnlock() {
    // The level named in the row is already enough: a skill of level 3 is locked at level 2 and
    // open at level 3.
    const bool isLocked = _petLevel < _skillEntry->PetLevel;
    Need("LockBg")->SetVisible(isLocked);
    Need("TextLockLevel")->SetVisible(isLocked);
    Need("TextLockLevel")
        ->SetText(Format("{0} {1}", StringUtils::GetLocalizedString("BOOSTER_LEVEL"), _skillEntry->PetLevel));
    Need("TextSkillExplain")->SetWidth(isLocked ? 580 : 800);
}

void PetHomeSkillItem::SetSkillExplain(bool refreshHeight) {
    constexpr float Lowest = 97, Highest = 186, Margin = 36;
    auto text = Need<UIText>("TextSkillExplain");
    text->SetText(_skillEntry->GetSkillExplain());
    if (!refreshHeight) return;
    // An earlier, longer text may have left the sizing at Shrink, so it goes back to Fixed before
    // the height is measured.
    text->SetSizing(TextSizing::Fixed);
    const float natural = text->TextHeight();
    text->SetSizing(natural > Highest ? TextSizing::Shrink : TextSizing::Fixed);
    // A natural height of 60 is raised to 97 and makes a cell of 133. One of 150 stays and makes
    // 186, and one of 250 is shrunk into 186 and makes 222.
    text->SetHeight(std::clamp(natural, Lowest, Highest));
    SetHeight(text->Height() + Margin);
}

Task<> PetHomeSkillItem::PlayUpgradeLevelEffect(const PetSkillEntry& skill, int petLevel) {
    if (!_skillEntry) co_return;
    // Read before the fields are overwritten, because the old level and row decide which effect
    // plays.
    const bool wasUnlocked = _petLevel >= _skillEntry->PetLevel;
    const int before = _skillEntry->Id;
    _skillEntry = &skill;
    _petLevel = petLevel;
    // Nothing plays while the skill stays locked, or when an open skill keeps its row. For a skill
    // of level 3, going from 2 to 3 plays Unlock, and going from 3 to 4 plays Grow only if the row
    // has another Id.
    if (petLevel < skill.PetLevel || (wasUnlocked && before == skill.Id)) co_return;
    if (!wasUnlocked) Transition("Unlock").Play();
    co_await Milliseconds(800);
    CheckUnlock();
    // The height is kept, since the block and its list were sized from it in SetData.
    SetSkillExplain(false);
    if (wasUnlocked) Transition("Grow").Play();
}
void PetHomeSkillItem::ResetEffect() {
    Transition("Unlock").Stop();
    Transition("Grow").Stop();
}

// What works by itself

void PetHomePassiveSkillContent::SetData(int petId, int petLevel, const std::vector<const PetSkillEntry*>& skills) {
    SetLevelLimit(petId);
    auto list = Need<UIList>("ListSkill");
    // The cells go back to the list and are forgotten in the same step, so that _listItem holds
    // just those now shown.
    list->ReturnAll();
    _listItem.clear();
    float height = 0;
    for (const PetSkillEntry* skill : skills) {
        auto cell = list->AddItem("ui://PetHomeWindowPackage/CompPetSkillExplain").As<PetHomeSkillItem>();
        cell->SetSkillData(*skill, petLevel);
        // The last cell gets no line, as no skill follows it.
        cell->SetLineState(skill != skills.back());
        height += cell->Height();
        _listItem.push_back(cell);
    }
    // The list is as high as its cells together: cells of 133 and 186 give 319, and with BlockHead
    // the block is 441 high.
    list->SetHeight(height);
    SetHeight(height + BlockHead);
}
void PetHomePassiveSkillContent::SetLevelLimit(int petId) {
    auto list = Need<UIList>("ListLevelLimit");
    // Emptied before the row is checked, so that a pet without one doesn't keep the icons of the
    // pet before it.
    list->ReturnAll();
    const PetEntry* pet = Config<PetConfig>().QueryById(petId);
    Need("TextLevelLimit")->SetVisible(pet && !pet->RecommendedLevels.empty());
    if (!pet) return;
    for (const std::string& goal : pet->RecommendedLevels)
        list->AddItem().As<UIComponent>()->Need("LoaderLevelType")->SetIcon(GoalIcons::Url("Goal_" + goal));
}
void PetHomePassiveSkillContent::PlayUpgradeLevelEffect(int petLevel, const std::vector<const PetSkillEntry*>& skills) {
    for (const PetSkillEntry* skill : skills) {
        // Cells are matched by effect and not by Id, because a skill that has grown comes with
        // another row. A skill without a cell is logged and the rest still play.
        auto cell =
            std::ranges::find_if(_listItem, [&](const auto& item) { return item->SkillType() == skill->Effect; });
        if (cell == _listItem.end())
            Logger::Error(Format("No cell shows the skill {0} ({1})", skill->Id, EnumName(skill->Effect)));
        else
            (*cell)->PlayUpgradeLevelEffect(*skill, petLevel).Detach();
    }
}
void PetHomePassiveSkillContent::ResetEffect() {
    for (const auto& cell : _listItem) cell->ResetEffect();
}

// What the player sets off

void PetHomeActiveSkillContent::SetData(int petId, int petLevel, const PetSkillEntry& skill) {
    const PetEntry* pet = Config<PetConfig>().QueryById(petId);
    Need("TextSkillCondition")->SetText(pet ? Format("{0} {1}", skill.TriggerParam, pet->GetTriggerDes()) : "");
    Cell()->SetSkillData(skill, petLevel);
    // The block has a single cell, so there is nothing for a line to part it from.
    Cell()->SetLineState(false);
    SetHeight(Cell()->Height() + BlockHead);
}
void PetHomeActiveSkillContent::PlayUpgradeLevelEffect(int petLevel, const PetSkillEntry& skill) {
    Cell()->PlayUpgradeLevelEffect(skill, petLevel).Detach();
}

// Both

void PetSkillBlocks::SetData(UIList& list, int petId, int petLevel, const std::string& package) {
    // Cleared first, so that a null handle means that the present pet has no such block. The other
    // methods rely on this.
    _passiveSkillContent = nullptr;
    _activeSkillContent = nullptr;
    list.ReturnAll();
    PetInfoController pets;
    if (auto passive = pets.QueryPetHomeDisplayPassiveSkill(petId, petLevel); !passive.empty()) {
        _passiveSkillContent =
            list.AddItem("ui://" + package + "/CompPetPassiveSkillContent").As<PetHomePassiveSkillContent>();
        _passiveSkillContent->SetData(petId, petLevel, passive);
    }
    if (const PetSkillEntry* active = pets.QueryPetHomeDisplayActiveSkill(petId, petLevel)) {
        _activeSkillContent =
            list.AddItem("ui://" + package + "/CompPetActiveSkillContent").As<PetHomeActiveSkillContent>();
        _activeSkillContent->SetData(petId, petLevel, *active);
    }
    list.EnsureBounds();
}
void PetSkillBlocks::PlayUpgradeLevelEffect(int petId, int petLevel) {
    PetInfoController pets;
    // A block that SetData didn't make isn't added here, even if the new level has skills for it.
    if (_passiveSkillContent)
        _passiveSkillContent->PlayUpgradeLevelEffect(petLevel, pets.QueryPetHomeDisplayPassiveSkill(petId, petLevel));
    const PetSkillEntry* active = pets.QueryPetHomeDisplayActiveSkill(petId, petLevel);
    if (_activeSkillContent && active) _activeSkillContent->PlayUpgradeLevelEffect(petLevel, *active);
}
void PetSkillBlocks::ResetEffect() {
    if (_passiveSkillContent) _passiveSkillContent->ResetEffect();
    if (_activeSkillContent) _activeSkillContent->ResetEffect();
}

}  // namespace Game
