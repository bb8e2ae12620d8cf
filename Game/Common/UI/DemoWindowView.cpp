/*
 * Fills a sample window with a numbered title, opens further ones from its button and scales
 * itself in and out. All windows share _windowCount, which only goes up, so numbers are not used
 * again after closing.
 */
#include "Game/Common/UI/DemoWindowView.h"

#include "Engine/Motion/Tween.h"
#include "Game/Common/UI/UISystem.h"

namespace Game {

UI_CLASS(DemoWindowView);

Task<> DemoWindowView::Initialize(std::string data) {
    std::string title = data.empty() ? "不带参数的窗口 " : data;
    Frame()->Need("title")->SetText(title + std::to_string(_windowCount));
    Content()->Need("open")->OnClick.Add(*this, [this] { OpenAnother().Detach(); });
    if (auto close = CloseButton()) close->OnClick.Set(*this, [this] { Close(); });
    ++_windowCount;
    return {};
}

Task<> DemoWindowView::OpenAnother() {
    auto other = co_await System().Open<DemoWindowView>(std::string("窗口 "));
    // With a count of 3 the new window moves 30 units along both axes, from its own position.
    float away = 10.0f * static_cast<float>(_windowCount);
    if (other) other->SetPosition(other->Position() + Vec2{away, away});
}

void DemoWindowView::DoShowAnimation() {
    SetPivot({0.5f, 0.5f});
    Tween::FromTo<float>(*this, 0.1f, 1, 0.3f, [this](float scale) { SetScale(scale); }).OnComplete([this] {
        // The base class is told only when the scaling has ended; hiding likewise waits to call
        // HideImmediately.
        OnShown();
    });
}

void DemoWindowView::DoHideAnimation() {
    Tween::FromTo<float>(*this, 1, 0.1f, 0.1f, [this](float scale) { SetScale(scale); }).OnComplete([this] {
        HideImmediately();
    });
}

}  // namespace Game
