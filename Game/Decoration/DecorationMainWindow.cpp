/*
 * Runs the display over the home: it leads back to the town, lets the night pass and shows a tip
 * when a new task comes up. Messages start the tips, and the counter _tips decides which of them
 * may still touch the shared component. Buttons of newly unlocked systems are checked when the
 * window appears or, if a dialogue is running then, when that ends.
 */
#include "Game/Decoration/DecorationMainWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskWindow.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/MainTown/LeaveHome.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(DecorationMainWindow);
REGISTER(HudFeature{.Button = "BtnTask",
                    .SystemId = Systems::Decoration,
                    .Open = OpenWindow<DecorationTaskWindow>,
                    .Badge = RedPointEventType::HomeDecorate,
                    .OpensAtOnce = true});

Task<> DecorationMainWindow::Initialize() {
    co_await MainWindowBase::Initialize();
    Content()->Need<UIButton>("CompLeft/BtnMainTown")->OnClick.Add(this, &DecorationMainWindow::CloseWindow);
    _compNewTaskTip = Content()->Need<UIComponent>("CompNewTaskTip");
    _compNewTaskTip->SetVisible(false);
    // The handler is registered under this window's life id because it uses the window itself. It
    // doesn't wait for the tip, so a second notice can come while the first still shows.
    Messages().RegisterMessage(MessageKey::Decoration_ShowNotice, LifeId(this),
                               [this](const DecorationTaskEntry* task, TaskType) { ShowNewTaskTips(task).Detach(); });
}

void DecorationMainWindow::CloseWindow() {
    LeaveHomeFor(HomeBackActionType::ActiveReturn);
}

std::vector<int> DecorationMainWindow::GetCurrencyHudData() const {
    return {CurrencyConfig::DecorateCoin, CurrencyConfig::Gem};
}

// Gives null while the button is hidden, so callers must check before they use it.
Handle<UIButton> DecorationMainWindow::BtnAlbum() const {
    auto button = Content()->Need<UIButton>("CompLeft/ListBtn/BtnAlbum");
    return button->IsVisible() ? button : nullptr;
}

std::vector<std::string> DecorationMainWindow::ButtonsToDress() const {
    return {"CompTopLeft/BtnHead", "CompTopRight/ListBtn/BtnSet", "CompLeft/BtnMainTown", "CompBottomRight/BtnTask"};
}

Task<> DecorationMainWindow::LetNightPass() {
    return Content()->Need<UIComponent>("Night")->Transition("Pass").PlayToEnd();
}

// The base class doesn't know the parts that only the home has, so they are faded here as well.
void DecorationMainWindow::SetAllChildAlpha(float alpha) {
    MainWindowBase::SetAllChildAlpha(alpha);
    FadeGroup(Content()->Need("CompBottomRight"), alpha);
    Content()->Need("CompNewTaskTip")->SetAlpha(alpha);
}

void DecorationMainWindow::OnDialogueEnd() {
    MainWindowBase::OnDialogueEnd();
    CheckUnlockSystemButton().Detach();
}

void DecorationMainWindow::OnShown() {
    MainWindowBase::OnShown();
    if (!DialogueManager::Instance()->InDialogue()) CheckUnlockSystemButton().Detach();
}

void DecorationMainWindow::OnHide() {
    // A tip that is still waiting finds another number when it wakes and ends, instead of playing
    // "Hide" in a closed window.
    ++_tips;
    _compNewTaskTip->SetVisible(false);
    MainWindowBase::OnHide();
}

// What comes next looks out for a moment.
Task<> DecorationMainWindow::ShowNewTaskTips(const DecorationTaskEntry* task) {
    const int tip = ++_tips;
    _compNewTaskTip->Need("icon")->SetIcon(task->GetTaskIconUrl());
    _compNewTaskTip->SetVisible(true);
    PlaySound(SoundEffect::NewTask);
    co_await _compNewTaskTip->Transition("Show").PlayToEnd();
    co_await Seconds(1.2f);
    // If tip 1 waits here when tip 2 comes, _tips is 2 and the first leaves the component to the
    // second. The check is repeated after "Hide", since a new tip may come during that too.
    if (tip != _tips) co_return;
    co_await _compNewTaskTip->Transition("Hide").PlayToEnd();
    if (tip == _tips) _compNewTaskTip->SetVisible(false);
}

}  // namespace Game
