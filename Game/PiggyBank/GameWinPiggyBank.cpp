/*
 * Shows the gems that a win has put into the piggy bank, next to the board of the win window.
 * Initialize copies the last win from the profile and decides whether the component takes part at
 * all; if not, the other steps do nothing. CheckShowPiggyBank then makes room, fades the gems in
 * and flies them to the pig, where the first arrival starts the count. The bank already holds the
 * gems, so this only moves the display from the old number to the present one and changes no
 * profile data.
 */
#include "Game/PiggyBank/GameWinPiggyBank.h"

#include <algorithm>

#include "Engine/Core/Answered.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PiggyBank/PiggyBankProfile.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Restaurant/UI/GameWin/GameSettleBoard.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(GameWinPiggyBank);

static std::string FullText() {
    return StringUtils::GetLocalizedString("PIGGY_BANK_INTERFACE_STATE");
}

Task<> GameWinPiggyBank::Initialize(bool isPad) {
    _diamonds = Need<UIComponent>("CompPiggyBankDiamond");
    _icon = Need<UIComponent>("CompPiggyBankIcon");
    _count = _icon->Need<UIText>("TextDiamondCount");
    const std::optional<PiggyBankProfile::Win> win = Profile<PiggyBankProfile>()->LastWin();
    // Takes part only in a level whose rules fill the bank, and with a recorded win. The fields of
    // win are read only past this check.
    _isActivated = Level() && Level()->Rules().FillsPiggyBank && win.has_value();
    SetVisible(_isActivated);
    if (!_isActivated) co_return;
    if (isPad) {
        int step = 0;
        // Replaces three positions of the Show transition on a pad: pos1 becomes -300, pos2 -100
        // and pos3 -200.
        for (float aside : {300.0f, 100.0f, 200.0f})
            Transition("Show").SetValue(Format("pos{0}", ++step), {-aside, 0, 0, 0});
    }
    _before = win->Before;
    _gems = win->Gems;
    _wasFull = win->WasFull;
    // The gems stay invisible until CheckShowPiggyBank fades them in.
    _diamonds->SetAlpha(0);
    _diamonds->Need("TextConvertDiamond")->SetText(std::to_string(_gems));
    // Set before the pig is loaded, so the old number is there while the task waits. A full bank
    // shows a text instead of a number.
    _count->SetText(_wasFull ? FullText() : std::to_string(_before));
    auto pig = co_await ToolkitUtils::CreateObjectToGGraph("PiggyBank/Prefab/PiggyBankSettleAccounts.prefab",
                                                           _icon->Need<UIGraph>("GraphAnimation"), 35);
    if (pig) _pig = pig->GetInChildren<SkeletalAnimation>();
    if (_pig) _pig->PlaySkeletonAnim(_wasFull ? "idle_normal_full" : "idle_normal", true);
}

void GameWinPiggyBank::playShowAni() {
    if (_isActivated) Transition("Show").Play();
}

bool GameWinPiggyBank::IsSkipAnimation() const {
    auto window = Windows().FindUIView<GameWinWindow>();
    // Without a win window there is nobody to watch, so it counts as skipped.
    return !window || window->IsSkipAnimation;
}

void GameWinPiggyBank::ShowEndDiamond() {
    if (!_isActivated) return;
    auto bank = Profile<PiggyBankProfile>();
    _count->SetText(bank->IsFull() ? FullText() : std::to_string(bank->CurrentDiamondCount));
}

Tween GameWinPiggyBank::Fade(const Handle<UIObject>& part, float from, float to) const {
    return Tween::FromTo<float>(part.Life(), from, to, Duration(0.6f), [part](float alpha) { part->SetAlpha(alpha); });
}

Task<> GameWinPiggyBank::CheckShowPiggyBank(Handle<GameSettleBoard> board, bool needHideGameWinGold) {
    if (!_isActivated || _gems == 0 || !board) co_return;  // no gem would land
    // Placed before the board moves, so the gems keep to its old place. The offset is 70 when the
    // board fades out and -70 when it only steps aside.
    _diamonds->SetPosition(board->ToOther({}, *this) + Vec2{0, needHideGameWinGold ? 70.0f : -70.0f});
    co_await MoveAside(board, needHideGameWinGold);
    Fade(_diamonds, 0, 1);
    if (!IsSkipAnimation()) PlaySound(SoundEffect::GameWinPiggyBank);
    co_await Seconds(Duration(1));
    // Asked again after the wait, because the player may have skipped meanwhile. The final number
    // then appears without a flight.
    if (IsSkipAnimation()) co_return ShowEndDiamond();
    co_await FlyDiamonds();
    co_await Seconds(Duration(2));
}

Task<> GameWinPiggyBank::MoveAside(Handle<GameSettleBoard> board, bool hides) {
    if (hides) {
        // The fade isn't awaited itself, so the wait below lasts just as long.
        Fade(board, board->Alpha(), 0);
        co_return co_await Seconds(Duration(0.6f));
    }
    // A short swing back, a long move and a short settling: a board at 400 goes to 370, 520 and
    // 490, and so ends 90 further on.
    for (auto [by, seconds] : {std::pair{-30.0f, 0.1f}, {150.0f, 0.3f}, {-30.0f, 0.1f}}) {
        // Read anew for each step, as each starts where the last one ended.
        const float from = board->Y();
        co_await Tween::FromTo<float>(board.Life(), from, from + by, Duration(seconds), [board](float y) {
            board->SetY(y);
        }).WaitForEnd();
    }
}

// Ends when the first one has landed.
Task<> GameWinPiggyBank::FlyDiamonds() {
    co_await Answered([&](TaskSource<> landed) {
        // At most five icons fly, so 12 gems show 5 and 3 gems show 3. The count on the pig still
        // covers all of them. The callback sets landed even if the component is gone, so that the
        // waiting task goes on.
        IconFlyHelper::PlayIconFlyingAnim(_diamonds->Need("ImageDiamond"), _icon->Need("GraphGoldTarget"),
                                          {.IconData = int{CurrencyConfig::Gem},
                                           .FlyCount = std::min(_gems, 5),
                                           .FlyTime = 0.5f,
                                           .FlyInterval = 0.03f,
                                           .Midpoint = {0.6f, 0.5f},
                                           .MidpointOffsetPos = {0, -200},
                                           .TweenToScale = 0.8f,
                                           .FirstFlightEndCallBack = [pig = Handle<GameWinPiggyBank>(this), landed] {
                                               if (pig) pig->OnDiamondArrived();
                                               landed.Set();
                                           }});
    });
}

void GameWinPiggyBank::OnDiamondArrived() {
    auto bank = Profile<PiggyBankProfile>();
    // The profile already includes this win. So _wasFull means full before it, IsFull alone means
    // that this win has filled the bank, and otherwise there is still room.
    if (_pig)
        _pig->PlaySkeletonAnim(_wasFull         ? "pop_award_full_before"
                               : bank->IsFull() ? "pop_award_full"
                                                : "pop_award",
                               true);
    // The full text is already shown and there is nothing to count up.
    if (_wasFull) return;
    // With 40 before and 48 now, the number runs from 40 to 48. ShowEndDiamond then puts the full
    // text in its place if the bank has become full.
    Tween::FromTo<int>(*this, _before, bank->CurrentDiamondCount, Duration(0.6f), [count = _count](int gems) {
        count->SetText(std::to_string(gems));
    }).OnComplete([this] { ShowEndDiamond(); });
}

}  // namespace Game
