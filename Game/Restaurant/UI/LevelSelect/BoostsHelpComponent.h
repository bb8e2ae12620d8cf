// Says what each booster does that the player may take into the level. Duels fill it with boosters of their own.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

enum class EffectType : int;
struct ConsumablesEntry;

class BoostsHelpComponent : public UIComponent {
public:
    Task<> Initialize();
    bool ShowHelpBtn() const { return !_entryList.empty(); }  // there is something to explain
    // False while it is still on its way in or out; then nothing happens.
    bool ShowHelp();
    bool HideHelp();

protected:
    virtual void InitUI();
    void CreateItem(const ConsumablesEntry& booster);
    static std::string GetDescText(EffectType effect);
    std::vector<const ConsumablesEntry*> _entryList;

private:
    void InitData();
    bool Swing(bool isIn, float fadeSeconds);
    Tween _fade;
    bool _isPlaying = false;
};

}  // namespace Game
