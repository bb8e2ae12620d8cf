// The start of a level: its goal, its limits, boosters and a pet. The level is the one that LevelInfo holds; open the
// window through UIWindowHelper::OpenLevelSelectWindow, which sets it.
#pragma once

#include <memory>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

enum class LevelType : int;
class ActivityTagComponent;
class BoostsHelpComponent;
class CommonEnergyHudComponent;
class LevelSelectComponent;
class PetSelectComponent;
class PropToolTipComponent;

struct LevelSelectWindowData {
    bool IsReplay = false;  // opened from inside of a level, to which closing doesn't lead back
};

class LevelSelectWindow : public Window<LevelSelectWindowData>, public IClosableWindow {
public:
    Task<> Initialize(LevelSelectWindowData data) override;
    void CloseWindow() override;
    static bool TellIfOver(int levelId, LevelType type);  // whether the event of such levels has ended, and says so
    WINDOW(LevelSelectWindow)

protected:
    void OnShown() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    void CustomizeHide() override {}  // it stays in view below the window that covers it
    void CustomizeShow() override;
    void OnDispose() override { _slide.reset(); }

private:
    struct Slide : Object {};
    void ConstructUI();
    Task<> LoadDecoration();
    void RegisterMessages();
    void UnregisterMessages();
    Task<> SlideIn();
    Task<> SlideOut();

    void OnPlay();
    bool CheckAssets() const;
    void EnterLevel();
    void UseBoosters();

    void ShowTips(const std::string& text, Handle<UIObject> target);
    void HideTips();
    void ShowBoostsHelp();
    void HideBoostsHelp();
    void UpdatePetProp();

    Handle<LevelSelectComponent> _levelSelectComp;
    Handle<PetSelectComponent> _petSelectComp;
    Handle<ActivityTagComponent> _activityTagComp;
    Handle<BoostsHelpComponent> _boostsHelpComp;
    Handle<CommonEnergyHudComponent> _energyHud;
    Handle<PropToolTipComponent> _propToolTipComponent;
    Handle<UIObject> _touchPad;
    std::unique_ptr<Slide> _slide;  // a newer one ends the older
    bool _isRePlay = false;
};

}  // namespace Game
