// What two cooks tell each other without words, before and after their duel. A window has the three parts by the names
// below and lets them talk through
//
//     _emotes.Begin(Content());  // fills the choice; nothing is sent yet
//     _emotes.Allow();
#pragma once

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Engine {
class UILoader;
}

namespace Game {

class ResPKEmojiSelectItem : public UIButton {
public:
    void SetData(int emojiId);

private:
    int _emojiId = 0;
};

class ResPKEmojiSelectPanel : public UIComponent {
public:
    void Initialize();  // with what the settings offer
};

class ResPKEmojiBubble : public UIComponent {
public:
    static constexpr float DelayHideTime = 5;  // seconds

    bool IsShow() const { return _isShown; }
    bool IsHide() const { return !_isShown; }
    void Show(int emojiId);
    void Hide();
    void ImmediatelyHide();

private:
    bool _isShown = false;
    Tween _delayTweener;
};

// The left bubble is the player's. What the other one says before it is allowed waits; only his last word counts.
class DuelEmotes : public Object {
public:
    static constexpr double Pause = 0.2;  // seconds between two of the player's own

    void Begin(Handle<UIComponent> place);  // CompEmojiSelectPanel, CompLeftEmojiBubble, CompRightEmojiBubble
    void Allow();
    void HideBubbles();  // before its window goes

private:
    void OnEmojiClick(int emojiId);
    void OnReceivedPlayerEmoji();

    Handle<ResPKEmojiBubble> _left, _right;
    bool _isCanSendEmoji = false;
    double _lastSendEmojiTime = -Pause;
};

}  // namespace Game
