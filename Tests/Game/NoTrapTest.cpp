// No window may hold the player: whatever is touched, during its animations
// too, a way out remains and touch works.
#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Utilities/Localization.h"
#include "Tests/Game/EveryWindow.h"

namespace Game {
namespace {

class NoTrap : public EveryWindow {
protected:
    static void Collect(const Handle<UIComponent>& parent, std::vector<Handle<UIObject>>& buttons) {
        for (const Handle<UIObject>& child : parent->Children()) {
            if (!child->IsShown()) continue;
            if (child.As<UIButton>() && child->IsTouchable()) buttons.push_back(child);
            if (auto inner = child.As<UIComponent>()) Collect(inner, buttons);
        }
    }
    std::vector<Handle<UIObject>> Buttons(const Handle<UIWindowView>& window) {
        std::vector<Handle<UIObject>> buttons;
        if (window) Collect(window->Content(), buttons);
        return buttons;
    }
};

TEST_P(NoTrap, WhateverIsTouched) {
    auto first = OpenIt();
    ASSERT_TRUE(first) << "it must open";
    Pass(2);
    size_t count = std::min<size_t>(Buttons(first).size(), 24);
    EXPECT_TRUE(GetsOut());
    for (double moment : {0.05, 2.0}) {
        for (size_t i = 0; i <= count; ++i) {
            Handle<UIWindowView> window = OpenIt();
            Pass(moment);
            std::vector<Handle<UIObject>> buttons = Buttons(window);
            std::string touched = i < buttons.size() ? buttons[i]->Name() : "the back key";
            SCOPED_TRACE(touched + " after " + std::to_string(moment) + " s");
            for (int times = 0; times < 3; ++times) {
                if (i >= buttons.size())
                    PressBack();
                else if (buttons[i])
                    Tap(buttons[i]);
            }
            EXPECT_TRUE(GetsOut());
            if (HasFailure()) return;
        }
    }
}

// Letters shrink a little to fit their place; beyond that nobody can read them.
void ExpectTextsToFit(const Handle<UIComponent>& parent, const std::string& path) {
    constexpr float Smallest = 0.62f, Tolerance = 6;
    for (const Handle<UIObject>& child : parent->Children()) {
        if (!child->IsShown()) continue;
        if (auto inner = child.As<UIComponent>()) ExpectTextsToFit(inner, path + "/" + child->Name());
        auto text = child.As<UIText>();
        if (!text || text->Text().empty()) continue;
        TextStyle style = text->Style();
        if (style.Sizing == TextSizing::Both || style.Sizing == TextSizing::Height) continue;
        Vec2 box = text->Size();
        if (style.Sizing == TextSizing::Shrink) style.Size *= Smallest;
        style.Sizing = TextSizing::Fixed;
        TextLayout layout;
        layout.Set(text->Text(), style, {style.SingleLine ? 0 : box.X, 0}, text->HasMarkup());
        EXPECT_LE(layout.Size().X, box.X + Tolerance) << path << "/" << child->Name() << ": " << text->Text();
        EXPECT_LE(layout.Size().Y, box.Y + Tolerance) << path << "/" << child->Name() << ": " << text->Text();
    }
}

TEST_P(NoTrap, EveryLanguageFits) {
    for (const char* language : {"German", "Chinese"}) {
        Task<> texts = LoadTexts(language);
        while (!texts.IsDone()) Pass(Step);
        Localization::SetLanguage(language);
        Handle<UIWindowView> window = OpenIt();
        Pass(2);
        if (window) ExpectTextsToFit(window->Content(), GetParam().Name);
        Save(GetParam().Name + language);
        Windows().DestroyAllWindows();
        Pass(0.5);
    }
    Localization::SetLanguage("English");
}

INSTANTIATE_TEST_SUITE_P(All, NoTrap, testing::ValuesIn(EveryWindow::All()), EveryWindow::NameOf);

}  // namespace
}  // namespace Game
