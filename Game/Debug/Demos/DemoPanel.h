// A panel that a developers' scene shows without any window: the component of this package that has the class's name.
#pragma once

#include "Engine/Stage/Component.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class DemoPanel : public Component {
public:
    Handle<UIComponent> Panel() const { return _panel; }

protected:
    void OnStart() override { Open().Detach(); }
    void OnDestroy() override;
    virtual void Bind() = 0;  // the panel is there

    void On(std::string_view button, Callback action);
    void Enable(std::string_view button, bool isEnabled);
    void Show(std::string_view text, const std::string& words);

private:
    Task<> Open();
    Handle<UIComponent> _panel;

    CLASS(DemoPanel, Component)
};

}  // namespace Game
