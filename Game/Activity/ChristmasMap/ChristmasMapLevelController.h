// The forty lanterns on the road, and the fingers on them. The next one opens its level; those that were lit before it
// show the way back. The hut stands at the end.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Stage/Finger.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/MainTown/TouchItem.h"

namespace Game {

class ChristmasSceneController;

// A lantern, whose object's name ends in its level: "Lantern_562908001".
class ChristmasMapLevelItem : public TouchItemBase {
public:
    int LevelId = 0;
    std::shared_ptr<Sprite> LockedSprite, PassedSprite;
    Handle<SpriteRenderer> Lamp;
    Handle<CanvasText> LevelText;
    Handle<SceneObject> ButtonAnim;  // stands for the lamp of the level that is next
    Handle<SceneObject> Glow;        // of one that is lit
    Handle<SceneObject> Sparks;      // when it is lit

    void Init(int number);
    void OnClick();
    void Kindle();  // it has just been lit
    void Flare();

protected:
    void OnCreate() override;

private:
    bool IsNext() const;
    void ShowLit(bool isLit);

    CLASS(ChristmasMapLevelItem, TouchItemBase, LockedSprite, PassedSprite, Lamp, LevelText, ButtonAnim, Glow, Sparks)
};

class ChristmasMapLevelController : public Component {
public:
    Handle<SkeletalAnimation> Hut;                 // "idle", "open", "received"
    std::vector<Handle<SkeletalAnimation>> Hosts;  // beside it
    std::shared_ptr<Sprite> Path, Footprints;      // what the road is made of, and the player's way so far

    void Init(ChristmasSceneController& scene);
    Vec3 GetLastLevelPosition() const { return _levelItems.back()->GetObject().Position(); }
    Vec3 CurrentPosition() const;  // of the last lantern that was lit
    int GetLevelCountById(int levelId) const { return levelId - _levelItems.front()->LevelId + 1; }
    void KindleNewLantern();  // if the player comes from winning it
    Task<> CheckClaimFinalReward();
    Task<> GlideToHarbour();  // from the hut, past all lanterns

private:
    void InitLevels();
    void LayRoad();
    void CheckMoveCamara();
    Handle<ChristmasMapLevelItem> GetLevelItem(int levelId) const;
    void OnFingerUp(Finger& finger);

    std::vector<Handle<ChristmasMapLevelItem>> _levelItems;  // in the order of the road
    Handle<ChristmasSceneController> _sceneController;

    CLASS(ChristmasMapLevelController, Component, Hut, Hosts, Path, Footprints)
};

// Tells what waits in the hut; once it has been given, the way down can be seen again.
class ChristmasMapGiftBox : public Component {
public:
    Handle<ChristmasMapLevelController> Road;

protected:
    void OnCreate() override;

private:
    static void ShowPrize(Vec2 place);
    void ShowRoadAgain() const;

    CLASS(ChristmasMapGiftBox, Component, Road)
};

}  // namespace Game
