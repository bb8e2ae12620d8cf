/*
 * Shows the bank as a pig and a bar with marks, and sells what is in it. Initialize tells the
 * profile of the visit, builds the bar, waits for the pig and then fills in the texts. Bar and pig
 * follow LastDiamondCount, while the bubble and the button follow CurrentDiamondCount; ShowGain
 * moves the bar from the first to the second and then makes them equal. Break sells the profile's
 * order, and MarkBroken, registered for sold packs, takes its gems out of the profile.
 */
#include "Game/PiggyBank/PiggyBankWindow.h"

#include <algorithm>

#include "Engine/Core/Answered.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PiggyBank/PiggyBankProfile.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/Store/PackSale.h"
#include "Game/Store/Purchases.h"

namespace Game {

UI_CLASS(PiggyBankWindow);
UI_CLASS(PiggyBankHelpWindow);

Task<> PiggyBankWindow::Initialize() {
    _bank = Profile<PiggyBankProfile>();
    _bank->OnOpenWindow();
    CloseWith(Content()->Need<UIButton>("ClosePiggyBank"));
    Content()->Need("BtnPiggyBankHelp")->OnClick.Add(*this, [this] { System().Open<PiggyBankHelpWindow>().Detach(); });
    Content()->Need("BtnBuy")->OnClick.Add(*this, [this] { Break().Detach(); });
    BuildStages();
    ShowCountdown(Content()->Need("CompCountDown/TextCountDown"), _bank->EndDateTime());
    co_await ShowPig();
    Refresh();
    // The network may come back.
    Timer::Register(1, [this] { RefreshButton(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

// The stages

float PiggyBankWindow::PlaceOfStage(size_t stage) {
    const float number = static_cast<float>(stage);
    // Stages 1 to 4 lie at 150, 350, 600 and 900: the first step is 150 and each later one is 50
    // longer.
    return 150 * number + 25 * number * (number - 1);
}

// Finds the stretch between two marks that holds the gems and goes along it in proportion. With
// stages 0, 100 and 250, 175 gems are halfway from 150 to 350, which gives 250.
float PiggyBankWindow::PlaceOf(int gems, const std::vector<int>& stages) {
    if (gems <= 0 || stages.size() < 2) return 0;
    size_t next = 1;
    while (next + 1 < stages.size() && gems > stages[next]) ++next;
    const float from = PlaceOfStage(next - 1), step = static_cast<float>(stages[next] - stages[next - 1]);
    // Two stages with the same number of gems would make the division below one by zero.
    if (step <= 0) return PlaceOfStage(next);
    return from + static_cast<float>(gems - stages[next - 1]) / step * (PlaceOfStage(next) - from);
}

void PiggyBankWindow::BuildStages() {
    const std::vector<int> stages = _bank->GetStageDiamondCounts();
    auto bar = Content()->Need<UIComponent>("CompPiggyBanKProBar");
    auto progress = bar->Need<UIProgressBar>("ProbarDiamond");
    const float whole = PlaceOfStage(stages.size() - 1);
    // Without products the whole length is 0, and the bar still gets a maximum above that.
    progress->SetMax(std::max(1.0f, whole));
    // Also keeps the division by whole below from meeting 0.
    if (stages.size() < 2) return;
    // Taken before the width changes, so that the bar grows evenly to both sides.
    const float middle = bar->X() + bar->Width() / 2;
    bar->SetWidth(stages.size() < 5 ? 990 : stages.size() == 5 ? 1090 : 1290);
    bar->SetX(middle - bar->Width() / 2);
    progress->SetWidth(bar->Width());  // it ends at the last mark
    for (size_t i = 0; i < stages.size(); ++i) {
        auto node = UIPackage::Create<UIComponent>("ui://PiggyBankWindowPackage/CompDiamondNode");
        if (!node) return;
        bar->Add(node);
        node->Need("TextDiamondNoteNum")->SetText(std::to_string(stages[i]));
        // Uses the same scale as the bar's value, so marks and filling agree. With stages 0 to 2
        // on a width of 990, the middle mark stands at 990 * 150 / 350, about 424.
        node->SetPosition({bar->Width() * PlaceOfStage(i) / whole, node->Y()});
    }
}

// The pig

Task<> PiggyBankWindow::ShowPig() {
    auto pig = co_await ToolkitUtils::CreateObjectToGGraph("PiggyBank/Prefab/PiggyBankGift.prefab",
                                                           Content()->Need<UIGraph>("GraphGoldenPig"), 100);
    // If the prefab didn't load, _pig stays empty and RefreshPig does nothing.
    if (pig) _pig = pig->GetInChildren<SkeletalAnimation>();
    RefreshPig();
}

void PiggyBankWindow::RefreshPig() {
    if (!_pig) return;
    const std::vector<int> stages = _bank->GetStageDiamondCounts();
    // The count last shown, not the present one: the pig changes its look after the bar has moved.
    const int gems = _bank->LastDiamondCount;
    // Look 1 is for an empty bank and 5 for a full one. Between them it is the stage plus one, at
    // most 4: with stages at 100, 250, 400 and 600, 50 gems give 2, 120 give 3 and 450 would give
    // 5 but stay at 4.
    int look = 1;
    if (gems >= stages.back() && gems > 0)
        look = 5;
    else if (gems > 0)
        look = std::min(_bank->GetCurStageByScore(gems) + 1, 4);
    _pig->PlaySkeletonAnim(Format("idle_{0}", look), true);
}

// What it says

void PiggyBankWindow::Refresh() {
    const std::vector<int> stages = _bank->GetStageDiamondCounts();
    // stages[1] needs a product. Without any the maximum is 0, so a count that isn't negative
    // makes the bank full and the other text is taken.
    Content()
        ->Need("TextExplain")
        ->SetText(_bank->IsFull() ? StringUtils::GetLocalizedString("PIGGY_BANK_INTERFACE_TIPS_2")
                                  : StringUtils::GetLocalizedString("PIGGY_BANK_INTERFACE_TIPS_1", stages[1]));
    auto bubble = Content()->Need<UIComponent>("CompCurrentDiamond");
    bubble->SetVisible(_bank->CurrentDiamondCount > 0);
    bubble->SelectPage("BubbleCtr", _bank->IsFull() ? 1 : 0);
    bubble->Need("TextDiamondNum")->SetText(std::to_string(_bank->CurrentDiamondCount));
    // Starts from the old count; ShowGain moves it on to what the bubble already says.
    Content()
        ->Need<UIProgressBar>("CompPiggyBanKProBar/ProbarDiamond")
        ->SetValue(PlaceOf(_bank->LastDiamondCount, stages));
    RefreshPig();
    RefreshButton();
}

// Run by Refresh and then by the timer each second, so the button follows the shop and the network
// while the window is open.
void PiggyBankWindow::RefreshButton() {
    const bool isReady = Purchases::IsReady() && NetworkHelper::CheckConnections();
    auto button = Content()->Need<UIButton>("BtnBuy");
    button->Need("TextBuyMoney")
        ->SetText(isReady ? StringUtils::GetLocalizedString("ADS_BOX_OPEN") + " " +
                                Purchases::PriceText(_bank->GetProductId())
                          : StringUtils::GetLocalizedString("LOADING"));
    button->SetEnabled(isReady && _bank->IsBreakable());
}

// What came since the last look

void PiggyBankWindow::OnShown() {
    UIWindowView::OnShown();
    ShowGain().Detach();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

Task<> PiggyBankWindow::ShowGain() {
    const int from = _bank->LastDiamondCount, to = _bank->CurrentDiamondCount;
    // The counts are compared first. The other way round, a visit without a gain would set the
    // flag and leave it set, and no later gain would be shown.
    if (from == to || std::exchange(_isShowingGain, true)) co_return;
    {
        // Lives until the end of this block, so it is gone before a guide may start.
        TouchHold hold;
        auto bar = Content()->Need<UIProgressBar>("CompPiggyBanKProBar/ProbarDiamond");
        Tween::FromTo<int>(*this, from, to, 0.6f, [bar, stages = _bank->GetStageDiamondCounts()](int gems) {
            bar->SetValue(PlaceOf(gems, stages));
        }).SetEase(Ease::Linear);
        // A little longer than the 0.6 seconds of the tween, so the bar has arrived before the pig
        // changes.
        co_await Milliseconds(650);
        // Must come before RefreshPig, which reads LastDiamondCount.
        _bank->UpdateLastDiamondCount();
        RefreshPig();
        _isShowingGain = false;
    }
    if (!_bank->IsBreakable()) co_return;
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>(
        {_bank->IsFull() ? "PiggyBankSecondStep" : "PiggyBankFristStep"});
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, _bank->GetActivityName());
}

// The hammer

static Task<> PlayHammer() {
    co_await Seconds(1.6);
    PlaySound(SoundEffect::EnergyStorage);
}

Task<> PiggyBankWindow::Break() {
    // The flag is set only for a bank that can be broken, and stops a second tap while the sale is
    // running.
    if (!_bank->IsBreakable() || std::exchange(_isBreaking, true)) co_return;
    auto look = std::make_shared<CommonRewardWindowData>();
    look->WhetherPlayFireworks = look->ShowTitleWhenPlayGiftBoxAni = false;
    look->IsShowGiftBox = true;
    look->GiftBoxPath = "PiggyBank/Prefab/PiggyBankGiftBreak.prefab";
    const std::vector<int> stages = _bank->GetStageDiamondCounts();
    // More than the second product asks for. With stages at 100, 250 and 400, 250 gems play
    // break_1, 251 break_2 and 400 break_3.
    const bool isRich = stages.size() > 2 && _bank->CurrentDiamondCount > stages[2];
    look->GiftAnimationName = _bank->IsFull() ? "break_3" : isRich ? "break_2" : "break_1";
    // The callbacks below may run when the window is gone, so they ask this handle before they
    // touch it.
    const Handle<PiggyBankWindow> window = this;  // the pig that breaks isn't to be seen twice
    look->CloseCallBack = [window] {
        if (window) window->Content()->SetVisible(true);
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"PiggyBankShowNext"});
    };
    const bool isBought = co_await SellPack(_bank->Order(), {.Paid =
                                                                 [window] {
                                                                     PlayHammer().Detach();
                                                                     if (window) window->Refresh();
                                                                 },
                                                             .Look = look});
    // Reset whether or not the sale went through, so the player can try again.
    _isBreaking = false;
    // Hidden only if the reward window is there, because the callback on its closing is what shows
    // this one again.
    if (isBought && System().FindUIView<CommonRewardWindow>()) Content()->SetVisible(false);
}

static void MarkBroken(const PackOrder& order) {
    Profile<PiggyBankProfile>()->OnBroken(order);
}
// The name is the one the profile uses as ActivityName and Order passes as Offer.
REGISTER(PackSold{"piggy_bank", MarkBroken, false});  // she fills up again

// How it works

Task<> PiggyBankHelpWindow::Initialize() {
    auto config = Profile<PiggyBankProfile>()->PiggyBankConfig;
    const bool hasProducts = config && !config->Products.empty();
    Content()
        ->Need("TextHelpDtail")
        ->SetText(hasProducts ? StringUtils::GetLocalizedString("PIGGY_BANK_INTERFACE_HELP_3",
                                                                config->Products.front().Requirement,
                                                                config->Products.back().Requirement)
                              : "");
    OnTouchBegin.Add(*this, [this] { CloseWindow(); });
    return {};
}

// A touch while the window is still appearing is ignored; otherwise the tap that comes too early
// would close it.
void PiggyBankHelpWindow::CloseWindow() {
    if (!Content()->Transition("Show").IsPlaying()) Close();
}

}  // namespace Game
