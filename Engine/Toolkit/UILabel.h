// A component with a text "title" and a picture "icon"; a missing one is skipped.
#pragma once

#include "Engine/Toolkit/UIComponent.h"

namespace Engine {

class UILabel : public UIComponent {
public:
    std::string Text() const override;
    void SetText(std::string text) override;
    std::string Icon() const override;
    void SetIcon(std::string url) override;
    Color Tint() const override;  // of the title
    void SetTint(Color tint) override;
    float FontSize() const override;
    void SetFontSize(float size) override;
};

}  // namespace Engine
