// Celebrates a record that nobody had reached before: the best player so far makes room for this one, and the record
// counts up. A tap makes a small badge of it. Nobody starts it yet: which record of the server it would answer to is
// open.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class SceneObject;
}

namespace Game {

class CommonAvatarItem;
class GameWinWindow;
struct GetLevelRecordResult;

class WorldBestPanel : public UIComponent {
public:
    bool IsShowing = false;  // until the badge has reached its place

    void Initialize(int levelRecord, Handle<GameWinWindow> window);
    Task<> InitWorldBestPlayer(GetLevelRecordResult data);  // who is to be replaced, on the badge
    Task<> ShowEffect();
    Task<> Close();

protected:
    void Constructed() override;

private:
    Task<> Celebrate();
    Task<Handle<SceneObject>> ShowBackground();
    void ShowAvatar(Handle<CommonAvatarItem> avatar, const char* place);
    Vec2 BadgePlace() const;
    float Duration(float seconds) const;
    Tween Scale(Handle<UIObject> object, float from, float to, float seconds, Ease ease = DefaultEase) const;
    Tween Fade(Handle<UIObject> object, float to, float seconds) const;
    void ShowRecord(int record);

    Handle<GameWinWindow> _gameWinWindow;
    Handle<UIComponent> _rootNode;
    Handle<UIObject> _mask, _textTitle, _textContinue, _textName, _textRecord, _imgTip;
    Handle<CommonAvatarItem> _lastAvatar, _avatar;
    int _levelRecord = 0, _shownRecord = 0;
};

}  // namespace Game
