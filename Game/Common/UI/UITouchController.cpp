#include "Game/Common/UI/UITouchController.h"

#include <algorithm>
#include <string>
#include <utility>

#include "Engine/Core/Log.h"
#include "Engine/Stage/Finger.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIViewManager.h"

namespace Game {

void UITouchController::DisableTouch() {
    Change(1);
}

void UITouchController::CancelDisableTouch() {
    Change(-1);
}

void UITouchController::Change(int by) {
    int before = _touchDisableCount;
    _touchDisableCount = std::max(before + by, 0);
    Log::Debug(std::string("激活点击 = ") + (by < 0 ? "True" : "False") +
               ", _touchDisableCount = " + std::to_string(_touchDisableCount));
    if ((before == 0) != (_touchDisableCount == 0)) SetEnable(by < 0);
}

void UITouchController::SetEnable(bool enable) {
    Fingers::SetSceneInput(enable);
    UIRoot::Get().SetTouchesLocked(!enable);
    // The first lock may come before the window system does.
    if (!PersistentObjectLocator::Has<UISystem>()) return;
    enable ? Windows().EnableTouch() : Windows().DisableTouch();
}

void UITouchController::Reset() {
    Log::Info("[TouchEventsManager] Trigger ResetEvents!!");
    _touchDisableCount = 0;
    ++_resets;
    SetEnable(true);
}

void UITouchController::CheckToolkitDisableTouch() {
    if (!IsEnabled() && PersistentObjectLocator::Has<UISystem>()) Windows().DisableTouch();
}

TouchHold::TouchHold() : _resets(UITouchController::_resets) {
    UITouchController::DisableTouch();
}

TouchHold::TouchHold(TouchHold&& other) noexcept
    : _isHeld(std::exchange(other._isHeld, false)), _resets(other._resets) {}

TouchHold& TouchHold::operator=(TouchHold&& other) noexcept {
    if (this != &other) {
        Release();
        _isHeld = std::exchange(other._isHeld, false);
        _resets = other._resets;
    }
    return *this;
}

void TouchHold::Release() {
    if (std::exchange(_isHeld, false) && _resets == UITouchController::_resets) UITouchController::CancelDisableTouch();
}

}  // namespace Game
