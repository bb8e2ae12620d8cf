/*
 * Offers the player two ways on: BtnConfirm closes the window and calls GotoStars, while
 * CloseWindow closes it and opens the DecorationTaskWindow again, without waiting for that to
 * finish.
 */
#include "Game/Decoration/StarLackTipsWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Decoration/DecorationTaskWindow.h"

namespace Game {

UI_CLASS(StarLackTipsWindow);

Task<> StarLackTipsWindow::Initialize() {
    CloseWith(Content()->Need<UIButton>("BaseNode/BtnClose"));
    Content()->Need("BaseNode/BtnConfirm")->OnClick.Add(this, [this] {
        Close();
        GoToManager::GotoStars();
    });
    return {};
}

void StarLackTipsWindow::CloseWindow() {
    Close();
    System().Open<DecorationTaskWindow>().Detach();
}

}  // namespace Game
