// Sets the player's progress in everything but restaurants. What isn't a number does nothing.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CompGameInfoPage : public UIComponent {
public:
    void Initialize();

private:
    void InitPrompts();
    void InitCityList();
    void PlayStory();
    void FinishDecorations();
    void AskToClear();
    void SettleEvent();
    void JoinEvent();
    void SkipReturnDays();
    template <class Create>
    void CreateStylingTask(Create create);

    Handle<UIComponent> _base;
};

}  // namespace Game
