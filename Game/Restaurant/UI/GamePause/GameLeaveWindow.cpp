/*
 * Asks for confirmation before a level is abandoned. Initialize keeps the callback, wires the
 * buttons and lets ShowLoss fill in the cost. Only the quit button leads to OnClose, which closes
 * the window, runs the callback and then announces the abandoned level; the other two buttons just
 * close. The old variant replaces ShowLoss and shares the rest.
 */
#include "Game/Restaurant/UI/GamePause/GameLeaveWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/LevelLeaveMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

UI_CLASS(GameLeaveWindow);
UI_CLASS(GameLeaveWindowOld);

Task<> GameLeaveWindow::Initialize(Callback data) {
    _quiteCallBack = std::move(data);
    Handle<UIButton> quit = Content()->Need<UIButton>("BtnQuit"), close = Content()->Need<UIButton>("BtnClose");
    ToolkitUtils::SetCloseBtnSoundEffect(quit);
    ToolkitUtils::SetCloseBtnSoundEffect(close);
    quit->OnClick.Add(this, &GameLeaveWindow::OnClose);
    close->OnClick.Add(this, &GameLeaveWindow::CloseWindow);
    Content()->Need<UIButton>("BtnContinue")->OnClick.Add(this, &GameLeaveWindow::CloseWindow);
    ShowLoss();
    return {};
}

// Hearts may have become unlimited since the window below looked.
void GameLeaveWindow::ShowLoss() {
    const auto& hearts = EnergyManager::Instance();
    // Either condition is enough: with unlimited hearts running, the text is
    // TIPS_LOSE_UNLIMITED_LIFE and the heart is shown whole, even if one would otherwise be at
    // stake.
    bool isFree = hearts.IsSuperHeartTime() || !hearts.IsHeartAtStake();
    Content()->Need("TextDes")->SetText(
        StringUtils::GetLocalizedString(isFree ? "TIPS_LOSE_UNLIMITED_LIFE" : "TIPS_LOSE_LIFE"));
    ShowHeart(!isFree).Detach();
    Content()->Need("TextCake")->SetVisible(Profile<DizivezuveFunProfile>()->IsLoseScoreWhenExit());
}

Task<> GameLeaveWindow::ShowHeart(bool breaks) {
    auto heart = co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Restaurants/Common/Prefabs/LostHeart",
                                                             Content()->Need<UIGraph>("GraphEnergyPos"), 130);
    // Only the unbroken case chooses an animation; for a lost heart the prefab is left as it
    // comes.
    if (heart && !breaks) heart->GetInChildren<SkeletalAnimation>()->PlaySkeletonAnim("whole", false);
}

void GameLeaveWindowOld::ShowLoss() {
    Content()->Need("TextDes")->SetText(StringUtils::GetLocalizedString("TIPS_LOSE_LIFE"));
}

void GameLeaveWindow::OnClose() {
    // A second click while the window is closing must not run the callback again.
    if (IsClosing()) return;
    // The window below would show once more before it goes with the level.
    _quiteCallBack ? CloseSilently() : Close();
    if (_quiteCallBack) _quiteCallBack();
    // Asked after the callback has run, so if no level is left by then, the message isn't sent.
    if (Handle<LevelManager> level = Level())
        Messages().DispatchMessage(MessageKey::LevelManager_GameAbandoned, level->LevelStatistics, level->LevelInfo());
}

}  // namespace Game
