/*
 * Moves the title bar in and out and marks the player's depth in the level list. Both moves of the
 * title go through Slide, which differs only in target and easing. The list draws its cells from
 * _nowLevelNum, so SetLevel stores the level before it has them drawn again.
 */
#include "Game/Activity/VorazDiving/Comp/DivingBars.h"

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Activity/VorazDiving/Comp/DivingSea.h"
#include "Game/Activity/VorazDiving/VorazDivingProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UITouchController.h"

namespace Game {

UI_CLASS(VorazDivingUICompTitle);
UI_CLASS(VorazDivingUICompLevelList);

void VorazDivingUICompTitle::Init(Callback close, Callback help) {
    Need("ButtonClose")->OnClick.Set(*this, [close](UIEvent&) { close(); });
    Need("ButtonHelp")->OnClick.Set(*this, [help](UIEvent&) { help(); });
    ShowCountdown(Need("ActivityName/CountDown"), Profile<VorazDivingProfile>()->EndDateTime());
}

Task<> VorazDivingUICompTitle::Show() {
    return Slide(0, Ease::BackOut);
}

Task<> VorazDivingUICompTitle::Hide() {
    return Slide(-Height(), Ease::BackIn);
}

// Made visible first, so that a hidden bar is seen coming in. The hold lives in the coroutine and
// keeps touch off until the slide is over.
Task<> VorazDivingUICompTitle::Slide(float to, Ease ease) {
    TouchHold hold;
    SetVisible(true);
    Tween way = Tween::FromTo<float>(LifeId(*this), Y(), to, 0.3f, [this](float y) { SetY(y); }).SetEase(ease);
    co_await way.WaitForEnd();
    // Only a bar that came to rest at 0 stays visible; one sent to -Height() is hidden.
    SetVisible(to == 0);
}

Task<> VorazDivingUICompLevelList::Init(Handle<VorazDivingProfile> profile) {
    auto levels = Need<UIList>("LevelList");
    levels->SetRenderer([this](int index, Handle<UIObject> cell) {
        cell->SetText(std::to_string(index + 1));
        // At level 2, cells 0 and 1 are passed, 2 is current and the rest are still to come.
        cell.As<UIComponent>()->SelectPage("State", index < _nowLevelNum    ? "Passed"
                                                    : index == _nowLevelNum ? "Current"
                                                                            : "UnPassed");
    });
    // Levels count from 0 and MaxLevel is the last one, hence one cell more.
    levels->SetCount(profile->MaxLevel() + 1);
    co_await PutInSea("StarFish", Need<UIGraph>("StarFish"));
}

void VorazDivingUICompLevelList::SetLevel(int level) {
    _nowLevelNum = level;
    Need("Degree")->SetText(Format("{0}m", level + 1));
    auto levels = Need<UIList>("LevelList");
    // The count stays the same; setting it again makes the renderer run for the new level.
    levels->SetCount(levels->Count());
    Handle<UIObject> cell = levels->ItemAt(level);
    // Centres the cell: at x 500 and 100 wide in a list of 400, it scrolls to 500 - 150 = 350.
    levels->Scroll()->SetX(cell->X() - (levels->Width() - cell->Width()) / 2, true);
}

}  // namespace Game
