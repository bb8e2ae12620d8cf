/*
 * Lets the player pick one skill from a row of cards and passes it to the run. Initialize builds
 * the cards, OnShown spins their reels, Select marks a card and Confirm starts ShowGetSkill, which
 * flies the card to the middle, announces the skill, calls back and closes. _isGetSkill is the
 * point of no return: once it is set, selecting, confirming and closing do nothing more. An empty
 * offer skips all this and goes straight to Finish.
 */
#include "Game/Restaurant/UI/AmusementPark/SkillChooseWindow.h"

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/Model/ExclusivePropConfig.h"
#include "Game/Restaurant/UI/AmusementPark/SkillCompment.h"
#include "Game/Restaurant/UI/AmusementPark/SkillDescription.h"

namespace Game {

UI_CLASS(SkillChooseWindow);

Task<> SkillChooseWindow::Initialize(SkillChooseWindowData data) {
    _data = data;
    BGMSwitcher::FadeIn(Bgm::Park_ChooseSkill);
    ShowTitle();
    // The layout's controller needs a page named after the enum value, so renaming a group in code
    // alone breaks the match.
    Content()->Controller("Type")->Select(EnumName(_data.SkillGroup));
    if (_data.SkillGroup == SkillGroup::ExclusiveProp)  // the first choice of a run, until a card has more to say
        Content()->Need("TextDes")->SetText(StringUtils::GetLocalizedString("CHALLENGE_INTRODUCTION"));
    // This is the card that flies in ShowGetSkill; it stays hidden until a choice is made.
    Content()->Need("GetNode")->SetVisible(false);
    Handle<UIButton> ok = Content()->Need<UIButton>("BtnOk");
    ok->SetVisible(false);
    ok->OnClick.Add(this, &SkillChooseWindow::Confirm);
    BuildCards();
    return {};
}

void SkillChooseWindow::ShowTitle() {
    std::string key = _data.SkillGroup == SkillGroup::Growth      ? "EVENT_TIPS_CHOOSE_ONE_FROM_THREE"
                      : _data.SkillGroup == SkillGroup::Temporary ? "EVENT_TIPS_CHOOSE_ONE_TEMPORARY_SKILL"
                      : _data.SkillGroup == SkillGroup::Debuff    ? "EVENT_TIPS_CHOOSE_ONE_LIMIT"
                                                                  : "EVENT_TIPS_CHOOSE_ONE_SUPERPOWER";
    bool isGift = _data.SkillGroup == SkillGroup::Growth || _data.SkillGroup == SkillGroup::Temporary;
    Content()
        ->Need("TextTitle")
        ->SetText((isGift ? "[color=#ffee92,#ffd116]" : "[color=#ffdc8a,#fffbe0]") +
                  StringUtils::GetLocalizedString(key) + "[/color]");
}

void SkillChooseWindow::BuildCards() {
    const auto& events = Config<AmusementParkConfig>();
    // The pool just feeds the reels with skills to run past; what can really be chosen comes from
    // GetSkillsByEventId below.
    _randomPool = events.GetSkillPool(_data.EventId, _data.SkillPoolIndex, _data.SkillGroup);
    Handle<UIList> list = Content()->Need<UIList>("GListSkills");
    for (int skill : events.GetSkillsByEventId(_data.EventId, _data.SkillPoolIndex, _data.SkillGroup)) {
        auto card = list->AddItem().As<SkillCompment>();
        card->Initialize(skill, _randomPool, false);
        card->OnClick.Set(this, [this, card] { Select(card); });
        _skillItems.push_back(card);
        Messages().DispatchMessage(MessageKey::Challenge_SkillShown, skill);
    }
}

void SkillChooseWindow::OnShown() {
    UIWindowView::OnShown();
    // With no cards there is nothing to confirm and CloseWindow refuses too, so the window has to
    // end itself here.
    if (_skillItems.empty()) return Finish();
    if (_skillItems.front()->ShowEnd) return;  // another window was in front
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName, EnumName(_data.SkillGroup)});
    ShowRandomRush().Detach();
}

Task<> SkillChooseWindow::ShowRandomRush() {
    // The hold and the sound are locals of this coroutine and last until the wait below is over,
    // when the last reel has stopped.
    TouchHold hold;
    SoundLoop rush;
    rush.Play(SoundEffect::Rush);
    // Card i starts 0.2 * i seconds late and its reel runs 1.2 + 0.4 * i seconds plus 0.4 for the
    // last round. The first card stops after about 1.6 seconds, the third after 0.4 + 2.0 + 0.4 =
    // 2.8.
    for (size_t i = 0; i < _skillItems.size(); ++i)
        Tween::Delay(
            0.2f * static_cast<float>(i), [card = _skillItems[i], i] { card->ShowRandom(static_cast<int>(i)); },
            _skillItems[i].Life());
    // The handles are copied, and a card that is gone counts as stopped, so the wait also ends
    // when the window disappears early.
    co_await While([cards = _skillItems] {
        return std::ranges::any_of(cards, [](const auto& card) { return card && !card->ShowEnd; });
    });
}

void SkillChooseWindow::Select(Handle<SkillCompment> card) {
    if (_isGetSkill) return;
    _selectItem = card;
    for (const auto& each : _skillItems) each->SetSelected(each == card);
    Content()->Need("BtnOk")->SetVisible(true);
    Content()->Need("TextDes")->SetText(DescriptionOf(card->SkillId()));
}

// Tells what the player would have after taking the skill, not just what the card adds. An unknown
// id gives an empty text.
std::string SkillChooseWindow::DescriptionOf(int skillId) const {
    const AmusementParkSkillEntry* skill = Config<AmusementParkSkillConfig>().QueryById(skillId);
    if (!skill) return {};
    // The number in this text belongs to the event's prop entry, not to the skill; without an
    // entry it is 0.
    if (skill->BuffType == BuffType::SuperDiningCar) {
        const ExclusivePropEntry* prop =
            Config<ExclusivePropConfig>().QueryByName(ExclusiveProp::SuperDiningCar, _data.EventId);
        return StringUtils::GetLocalizedString(skill->DesId, prop ? prop->Param1 : 0.0f);
    }
    // For this type BuffValue is the id of a pet.
    if (skill->BuffType == BuffType::ChangePet) return SkillDescription::OfPet(*skill, skill->BuffValue);
    // What is held already grows by it.
    int value = skill->BuffValue, value2 = skill->BuffValue2;
    auto run = Level().As<AmusementParkManager>();
    // Just Growth skills are added to what is held: a card worth 5 on top of a held 10 is told as
    // 15. Outside a challenge run the cast gives null and the card's own value stands.
    if (auto held = run && skill->Group == SkillGroup::Growth ? run->GetBuffByType(skill->BuffType) : nullptr) {
        value += held->Value;
        value2 += held->Value2;
    }
    return SkillDescription::Of(*skill, value, value2);
}

void SkillChooseWindow::CloseWindow() {
    // An empty offer is left to OnShown, and a choice already confirmed closes the window by
    // itself.
    if (_skillItems.empty() || _isGetSkill) return;
    if (!_selectItem) Select(_skillItems.front());
    Confirm();
}

void SkillChooseWindow::Confirm() {
    // The flag is set only when a card is selected, so an early call leaves the choice open, and a
    // second press cannot start a second flight.
    if (_selectItem && !std::exchange(_isGetSkill, true)) ShowGetSkill(_selectItem).Detach();
}

// The run has its skill and goes on, whatever the flight of the card comes to.
Task<> SkillChooseWindow::ShowGetSkill(Handle<SkillCompment> chosen) {
    TouchHold hold;
    Content()->Need("BtnOk")->SetVisible(false);
    int skill = chosen->SkillId();
    auto flyer = Content()->Need<SkillCompment>("GetNode");
    // Both points are in the content's coordinates. The target is where the layout puts the flyer,
    // so it must be read before the tween below moves it.
    Vec2 from = chosen->ToOther({}, *Content()), to = flyer->Position();
    chosen->SetAlpha(0);
    for (const char* name : {"TitleBG", "TextTitle", "GListSkills"}) {
        Handle<UIObject> part = Content()->Need(name);
        Tween::FromTo<float>(part.Life(), 1, 0, 0.1f, [part](float alpha) { part->SetAlpha(alpha); });
    }
    flyer->Initialize(skill, {}, true);
    flyer->SetVisible(true);
    auto scale = [flyer](float from, float to, float seconds, float delay) {
        Tween::FromTo<float>(flyer.Life(), from, to, seconds, [flyer](float now) {
            flyer->SetScale(now);
        }).SetDelay(delay);
    };
    // The flight and the growth to 1.3 take 0.3 seconds, 0.1 more brings it back to 1 and another
    // 0.1 up to 1.2. It rests until second 1, then shrinks to 0.2 by 1.1, just when the wait below
    // ends.
    Tween::FromTo<Vec2>(flyer.Life(), from, to, 0.3f, [flyer](Vec2 now) { flyer->SetPosition(now); });
    scale(1, 1.3f, 0.3f, 0);
    scale(1.3f, 1, 0.1f, 0.3f);
    scale(1, 1.2f, 0.1f, 0.4f);
    scale(1.2f, 0.2f, 0.1f, 1);
    co_await Seconds(1.1);
    // The skill is announced before the callback, so that whoever carries the run on comes after
    // it.
    Guarded("gaining a skill", [skill] { Messages().DispatchMessage(MessageKey::Challenge_GetSkill, skill); });
    Callback callback = std::exchange(_data.Callback, {});
    if (callback) callback();
    co_await Seconds(0.1);
    // Released before Close, so the hold on touches does not depend on how the window goes away.
    hold.Release();
    Close();
}

void SkillChooseWindow::Finish() {
    // Shuts out Select and Confirm while the window closes. Unlike in ShowGetSkill, the callback
    // comes after Close here, and it is moved to a local first to outlast it.
    _isGetSkill = true;
    Callback callback = std::exchange(_data.Callback, {});
    Close();
    if (callback) callback();
}

}  // namespace Game
