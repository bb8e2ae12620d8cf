#include "Benchmarks/Measure.h"
#include "Engine/Core/Frame.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UIWindow.h"

namespace {

using namespace Engine;

template <class T>
T* Make(UIComponent& parent, Rect place) {
    T* made = new T;
    made->SetSize(place.Size());
    made->SetPosition(place.Position());
    parent.Add(made);
    return made;
}

UIButton* MakeRow() {
    auto* row = new UIButton;
    row->SetSize({700, 120});
    Make<UIImage>(*row, {0, 0, 700, 120})->SetTexture(Texture::Solid());
    Make<UIImage>(*row, {10, 10, 100, 100})->SetTexture(Texture::Solid());
    Make<UIText>(*row, {120, 20, 500, 80})->SetText("A reward for a fine dinner");
    return row;
}

// Four lists of eight rows with a background, a picture and a text each, and texts and pictures beside them: 200
// widgets.
UIWindow* OpenWindow() {
    Font::Register("Sans", Font::Open("Sans", "/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf"));
    UIRoot& root = UIRoot::Get();
    Renderer::SetWindowSize(1663, 768);
    root.SetScreenSize({1663, 768});
    auto* window = new UIWindow;
    window->SetSize(root.Size());
    for (int column = 0; column < 4; ++column) {
        auto* list = Make<UIList>(*window, {static_cast<float>(column) * 800, 100, 700, 1200});
        list->MakeScroll(false, true);
        list->SetFactory([](const std::string&) { return MakeRow(); });
        list->SetCount(8);
    }
    for (int i = 0; i < 34; ++i) {
        Make<UIText>(*window, {static_cast<float>(i) * 90, 20, 90, 40})->SetText("x" + std::to_string(i));
        Make<UIImage>(*window, {static_cast<float>(i) * 90, 1400, 80, 80})->SetTexture(Texture::Solid());
    }
    window->Show();
    return window;
}

void AnIdleWindowOf200Widgets(benchmark::State& state) {
    UIWindow* window = OpenWindow();
    Measure::Frames(state, 0.3);
    window->Dispose();
    Frame::Step(0);
}
BENCHMARK(AnIdleWindowOf200Widgets)->Unit(benchmark::kMillisecond);

struct Mover : UIObject {
    std::vector<Handle<UIObject>> Objects;
    float Time = 0;
    void Advance(float seconds) override {
        Time += seconds;
        for (size_t i = 0; i < Objects.size(); ++i) {
            UIObject& object = *Objects[i];
            float turn = Time * 3 + static_cast<float>(i);
            object.SetPosition(object.Position() + Vec2{std::sin(turn), std::cos(turn)});
            object.SetScale(1 + 0.1f * std::sin(turn));
            object.SetRotation(std::cos(turn) * 5);
            object.SetAlpha(0.8f + 0.2f * std::sin(turn));
        }
    }
};

void AWindowOf200WidgetsThatAllMove(benchmark::State& state) {
    UIWindow* window = OpenWindow();
    auto* mover = Make<Mover>(*window, {});
    std::function<void(UIComponent&)> collect = [&](UIComponent& component) {
        for (const auto& child : component.Children()) {
            if (child != mover) mover->Objects.push_back(child);
            if (auto inner = child.As<UIComponent>()) collect(*inner);
        }
    };
    collect(*window);
    Measure::Frames(state, 1);
    window->Dispose();
    Frame::Step(0);
}
BENCHMARK(AWindowOf200WidgetsThatAllMove)->Unit(benchmark::kMillisecond);

}  // namespace
