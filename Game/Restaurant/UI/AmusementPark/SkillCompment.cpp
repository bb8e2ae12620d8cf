/*
 * Shows one skill as a card whose icons roll by like a slot machine. Initialize fills the cells
 * from a shuffled pool, ShowRandom rolls them for some whole rounds, and PlayFinalTransition puts
 * the card's own skill in the last cell and rolls one round more to stop on it. Both go through
 * Run, which moves the cells and reports the one coming in so that the name keeps up. ShowEnd
 * turns true at the very end, and the window waits for it.
 */
#include "Game/Restaurant/UI/AmusementPark/SkillCompment.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Random.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/UI/AmusementPark/SkillDescription.h"

namespace Game {

UI_CLASS(SkillCompment);

// Cell i stands at 15 - 400 * i plus the offset: cell 1 starts at -385 and reaches the resting
// place, 15, at offset 400.
constexpr float CellHeight = 400, RestPlace = 15;

// The way back is delayed by the 0.1 seconds of the way up, so the two tweens do not fight over
// the scale.
static void Bounce(const Handle<UIObject>& object, float most) {
    Tween::FromTo<float>(object.Life(), 1, most, 0.1f, [object](float scale) { object->SetScale(scale); });
    Tween::FromTo<float>(object.Life(), most, 1, 0.2f, [object](float scale) { object->SetScale(scale); })
        .SetEase(Ease::BounceOut)
        .SetDelay(0.1f);
}

void SkillCompment::Constructed() {
    UIButton::Constructed();
    // The layout must hold Icon_0 to Icon_5 inside Icon.
    for (int i = 0; i < CellCount; ++i) _icons.push_back(Need<UILoader>("Icon/Icon_" + std::to_string(i)));
}

void SkillCompment::Initialize(int skillId, std::vector<int> pool, bool isGetNode) {
    _skillId = skillId;
    const AmusementParkSkillEntry* skill = Config<AmusementParkSkillConfig>().QueryById(skillId);
    if (skill && skill->Group == SkillGroup::Debuff) Need("Bg")->SetIcon("ui://AmusementParkPackage/Card_Debuff");
    // Nothing else to run through: the reel shows just its own.
    _ids = std::move(pool);
    if (_ids.empty()) _ids.push_back(skillId);
    Random::Shared().Shuffle(_ids);
    ShowName(skillId);
    // Clears the count of an earlier use; a card with a reel gets its count only after stopping.
    Need<UIList>("Number")->ReturnAll();
    if (isGetNode) {
        ShowIcon(0, skillId);
        SetStackedNum();
    } else {
        InitCell();
    }
}

void SkillCompment::ShowIcon(int cell, int skillId) {
    // An unknown id leaves the cell as it was.
    if (const AmusementParkSkillEntry* skill = Config<AmusementParkSkillConfig>().QueryById(skillId))
        _icons[cell]->SetUrl(SkillDescription::IconOf(*skill));
}
void SkillCompment::ShowName(int skillId) {
    if (const AmusementParkSkillEntry* skill = Config<AmusementParkSkillConfig>().QueryById(skillId))
        Need("TextName")->SetText(StringUtils::GetLocalizedString(skill->NameId));
}

void SkillCompment::InitCell() {
    // A short pool repeats: four ids fill the six cells as 0, 1, 2, 3, 0, 1. The name set at the
    // end matches cell 0, which is the one in view.
    for (int i = 0; i < CellCount; ++i) ShowIcon(i, _ids[i % _ids.size()]);
    UpdateIconsPos(0);
    ShowName(_ids.front());
}

void SkillCompment::UpdateIconsPos(float offset) {
    for (int i = 0; i < CellCount; ++i)
        _icons[i]->SetPosition({_icons[i]->X(), RestPlace - CellHeight * static_cast<float>(i) + offset});
}

// `passed` hears of each new cell, counted within one round of the reel.
void SkillCompment::Run(float distance, float seconds, Ease ease, std::function<void(int cell)> passed,
                        Callback complete) {
    // Five cells of 400 make a round of 2000, after which the last cell is where cell 0 began, and
    // cell 0 takes over.
    constexpr float Round = CellHeight * (CellCount - 1);
    Tween::FromTo<float>(this, 0, distance, seconds,
                         [this, passed, last = -1](float way) mutable {
                             // A way of 4500 gives an offset of 500, and 500 / 400 rounded up is
                             // 2: cell 1 has passed the resting place and cell 2 is coming in.
                             // `last` starts at -1, so the first step reports a cell as well.
                             float offset = std::fmod(way, Round);
                             UpdateIconsPos(offset);
                             int cell = static_cast<int>(std::ceil(offset / CellHeight));
                             if (std::exchange(last, cell) != cell) passed(cell);
                         })
        .SetEase(ease)
        .OnComplete(std::move(complete));
}

void SkillCompment::ShowRandom(int index) {
    // The first card makes 6 rounds in 1.2 seconds, the third 10 in 2.0, so the average speed is
    // the same. Whole rounds end at offset 0, where the final round starts.
    float rounds = static_cast<float>(2 * index + 6);
    Run(
        CellHeight * (CellCount - 1) * rounds, 1.2f + 0.4f * static_cast<float>(index), Ease::QuadIn,
        [this](int cell) { ShowName(_ids[cell % _ids.size()]); }, [this] { PlayFinalTransition(); });
}

void SkillCompment::PlayFinalTransition() {
    // The own skill should turn up in the last cell alone. If it was the whole pool it goes back
    // in, as the remainders below need a list that is not empty.
    std::erase(_ids, _skillId);
    if (_ids.empty()) _ids.push_back(_skillId);
    for (int i = 0; i < CellCount - 1; ++i) ShowIcon(i, _ids[i % _ids.size()]);
    ShowIcon(CellCount - 1, _skillId);
    // A full 2000 would wrap to offset 0 and show cell 0. Stopping 0.01 short keeps the last cell
    // in place and reported.
    Run(
        CellHeight * (CellCount - 1) - 0.01f, 0.4f, Ease::QuadOut,
        [this](int cell) { ShowName(cell == CellCount - 1 ? _skillId : _ids[cell % _ids.size()]); },
        [this] {
            ShowName(_skillId);
            ShowEnd = true;
            SetStackedNum();
            Bounce(_icons.back(), 1.2f);
            Bounce(Need("TextName"), 1.3f);
        });
}

void SkillCompment::SetStackedNum() {
    const AmusementParkSkillEntry* skill = Config<AmusementParkSkillConfig>().QueryById(_skillId);
    // A skill that can be taken just once shows no count. Otherwise the count includes this card:
    // with 2 held it shows 3.
    if (!skill || skill->LimitTimes < 2) return;
    auto run = Level().As<AmusementParkManager>();
    std::shared_ptr<BuffEntity> held = run ? run->GetBuffByType(skill->BuffType) : nullptr;
    Need<UIList>("Number")->SetCount(1 + (held ? held->Count : 0));
}

}  // namespace Game
