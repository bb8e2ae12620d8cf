// A text with markup, pictures between its letters and links that can be tapped.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Toolkit/UIText.h"

namespace Engine {

class UIRichText : public UIText {
public:
    UIRichText();
    Event<std::string> OnLink;             // the link's target
    std::string LinkAt(Vec2 local) const;  // empty when there is none
    bool TakesClicks() const override { return !Layout().Links().empty() || UIText::TakesClicks(); }

protected:
    void HandleClick(UIEvent& event) override;
};

}  // namespace Engine
