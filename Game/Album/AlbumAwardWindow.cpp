/*
 * Plays the awards in the order of the list, then closes the window. Initialize loads the icons
 * and looks for an album button on the screen; with one, each award flies to it, without one, a
 * book is shown and the awards go into that. The choice is made once and holds for the whole list.
 */
#include "Game/Album/AlbumAwardWindow.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Album/AlbumAwardItem.h"
#include "Game/Common/Album/AlbumIconHelp.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/MainHud/MainWindowBase.h"

namespace Game {

UI_CLASS(AlbumAwardWindow);

Task<> AlbumAwardWindow::Initialize(AlbumAwardWindowData data) {
    _data = std::move(data);
    // The icons must be loaded before InitUI asks for them.
    co_await AlbumIconHelp::LoadPackage(_data.Rewards);
    _target = TryGetAlbumAwardFlyEndTarget();
    _albumAwardItem = Content()->Need<AlbumAwardItem>("CompAlbumAwardItem");
    Content()->Need("ImageBook")->SetVisible(!_target);
}

void AlbumAwardWindow::OnShown() {
    Window::OnShown();
    // Detached, so that OnShown can return while the awards play; ShowReward closes the window at
    // its end.
    ShowReward().Detach();
}

Handle<UIObject> AlbumAwardWindow::TryGetAlbumAwardFlyEndTarget() const {
    // The first window in this order that is showing and has an album button wins.
    for (const char* display : {"MainMapWindow", "DecorationMainWindow"})
        if (auto window = System().FindUIView(display).As<MainWindowBase>(); window && window->IsShowing())
            if (auto button = window->BtnAlbum()) return button;
    return nullptr;
}

Task<> AlbumAwardWindow::ShowReward() {
    co_await (_target ? ShowRewardMoveToTarget() : ShowRewardMoveToLeftBook());
    Close();
}

Task<> AlbumAwardWindow::ShowRewardMoveToTarget() {
    Handle<UIObject> shade = Content()->Need("BlackMask");
    for (int id : _data.Rewards) {
        // The album itself may be in the list as a system id. It gets the turning light, waits for
        // a tap and doesn't make the button pop.
        const bool isAlbum = id == Systems::Album;
        _albumAwardItem->InitUI(id);
        shade->SetAlpha(0.7f);
        if (isAlbum) {
            co_await _albumAwardItem->PlayShowAlbumBookAnimation();
            co_await WaitForTap();
        } else {
            co_await _albumAwardItem->PlayShowNormalAwardAnimation();
        }
        // The shade lifts before the flight, so the button behind it can be seen; the next round
        // darkens it again.
        shade->SetAlpha(0);
        co_await _albumAwardItem->MoveToAlbumButton(_target, !isAlbum);
    }
}

Task<> AlbumAwardWindow::WaitForTap() {
    auto button = Content()->Need<UIButton>("BtnGet");
    TaskSource<> tapped;
    button->OnClick.Set(this, [tapped] { tapped.Set(); });
    button->SetVisible(true);
    // Taps count only once the button has faded in, so a hasty one can't dismiss the award unseen.
    button->SetTouchable(false);
    co_await Tween::FromTo<float>(button.Life(), 0, 1, 0.3f, [button](float alpha) {
        button->SetAlpha(alpha);
    }).WaitForEnd();
    button->SetTouchable(true);
    co_await std::move(tapped).GetTask();
    button->SetVisible(false);
}

Task<> AlbumAwardWindow::ShowRewardMoveToLeftBook() {
    Content()->Transition("ShowBook").Play();
    for (int id : _data.Rewards) {
        _albumAwardItem->InitUI(id);
        co_await _albumAwardItem->PlayMoveToLeftBookAnimation();
        // Not awaited: the next award begins while the book still reacts to this one.
        Content()->Transition("Received").Play();
    }
    co_await Seconds(0.5f);
    co_await Content()->Transition("HideBook").PlayToEnd();
}

}  // namespace Game
