// The pause of a wave challenge: what the run has collected, and the ways out. Closing it lets the wave go on.
#pragma once

#include "Engine/Motion/Tween.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
}

namespace Game {

struct AmusementParkSkillEntry;
struct BuffEntity;

class AmusementParkPauseWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(AmusementParkPauseWindow)

private:
    void AddSkill(const Handle<UIList>& list, const std::shared_ptr<BuffEntity>& buff);
    std::string Describe(const BuffEntity& buff, const AmusementParkSkillEntry& skill) const;
    void ShowSkillDes(std::string text, Vec2 position);
    void HideSkillDes(float delay);
    void OnCancel();

    Handle<UIComponent> _baseNode, _compSkillDes;
    Tween _tweenerSkillDes;
    bool _isInHiding = false, _isClosed = false;
};

}  // namespace Game
