// A cell of a bar: an icon with a value. Rewards fly into it, and each one that lands makes its icon pulse.
#pragma once

#include <cstdint>
#include <string>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/RedPoint/RedPointEventType.h"
#include "Game/Engine.h"

namespace Engine {
class UILoader;
class UIText;
}  // namespace Engine

namespace Game {

class RedPointNodeBase;
struct IconFlyConfig;

class HudItem : public UIButton {
public:
    virtual void Initialize();  // may be called again
    Handle<UILoader> LoaderIcon() const { return _loaderIcon; }

    // Brings it to what the player has, at once or when the first of so many icons has come from there.
    void ChangeDisplay(bool isPlayChangeAnim, bool isPlayIconFlyEffect, Vec2 flySourcePosition, int flyCount = 1,
                       Callback flyEndCallback = {});
    void ChangeDisplay(Handle<UIObject> sourceObject, bool isPlayChangeAnim, bool isPlayIconFlyEffect, int flyCount = 1,
                       Callback flyEndCallback = {});
    virtual void ChangeDisplayToData(bool isPlayChangeAnim) = 0;
    virtual void ChangeDisplayToTargetValue(int64_t targetValue, bool isPlayChangeAnim) = 0;

    void PlayIconTransition();
    void SetIcon(std::string url) override;
    void SetRedPoint(RedPointEventType type, const std::string& desc);
    void ClearOnClick();  // takes no touches any more

protected:
    virtual void OnButtonClick() = 0;
    virtual void PrepareFlight(IconFlyConfig& flight) = 0;  // its count and colour
    virtual void OnFlightsEnd() {}
    // Rolls the displayed value evenly to the target; a new roll ends the old one where it is.
    void Roll(int64_t target, std::function<void()> show, Callback complete = {});

    Handle<UILoader> _loaderIcon;
    Handle<UIText> _textValue, _textIcon;
    Handle<UIObject> _imageAdd, _imageHelp;
    int64_t _currentDisplayValue = -1;
    Tween _changeDisplayToDataTweener;

private:
    template <class Source>
    void Change(Source source, bool isPlayChangeAnim, bool isPlayIconFlyEffect, int flyCount, Callback flyEndCallback);
    Handle<RedPointNodeBase> _redPoint;
};

}  // namespace Game
