// The score of an event in a level: badges that happy guests leave fly here and are counted. It shows only while an
// event collects them.
#pragma once

#include "Engine/Canvas/CanvasImage.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Game/Engine.h"

namespace Game {

class IActivityScoreInLevel;
class MenuActivityScore;

class ActivityScore : public Component {
public:
    Handle<CanvasGroup> Root;
    Handle<CanvasImage> Icon;
    Handle<SceneObject> IconNode;  // badges land here
    Handle<CanvasText> ScoreText;

    Task<> Initialize(Handle<IActivityScoreInLevel> activity);
    Task<> ShowGetScoreEffect(Handle<MenuActivityScore> badge);

    CLASS(ActivityScore, Component, Root, Icon, IconNode, ScoreText)

protected:
    void OnStart() override;

private:
    void UpdateValue();

    Handle<IActivityScoreInLevel> _profile;
    int _lastScore = 0;
    Tween _counting;
};

}  // namespace Game
