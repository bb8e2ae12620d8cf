// A city on the world map. It is shown open once its lock has sprung, which the player sees when he has won all levels
// of the city before it; whether he may travel there depends on his keys as well.
#pragma once

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Stage/Finger.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Download/DownLoadItem.h"
#include "Game/MainTown/TouchItem.h"

namespace Game {

struct CityEntity;

class CityBuilding : public TouchItemBase {
public:
    int CityId = 0;
    Handle<SkeletalAnimation> Animation;     // "Idle", and "Show" for the opening
    Handle<SkeletalAnimation> UnlockObject;  // the lock, with the same ones; may be absent
    Handle<Game::DownLoadItem> DownLoadItem;
    Handle<SceneObject> TransCityName;
    Handle<CanvasText> TextCityName;
    Handle<SceneObject> Here;  // marks where the player is

    void Init();  // by the map, once
    bool IsUnLock() const;
    bool CheckCanUnlock() const;  // its keys are there
    bool CheckIsCanPlayUnlockAnimation() const;
    void SetUnlock();
    Task<> PlayUnlockAnimation();
    void PointerClick();

private:
    bool IsShownOpen() const;
    void Refresh();
    void ShowHere();
    void CheckAsset();
    bool IsAssetLacking() const;
    void GrowName();
    Task<> Travel();

    std::shared_ptr<CityEntity> _data;
    bool _isPlayingAnimation = false;

    CLASS(CityBuilding, TouchItemBase, CityId, Animation, UnlockObject, DownLoadItem, TransCityName, TextCityName, Here)
};

// All cities of the map, and the finger on them.
class CityController : public Component {
public:
    void Init();
    Handle<CityBuilding> GetBuildingById(int cityId) const;  // may be absent
    // The first one that waits for it; may be absent.
    Handle<CityBuilding> GetCanUnlockBuilding() const;
    Handle<CityBuilding> GetCanPlayUnlockAnimationBuilding() const;

private:
    Handle<CityBuilding> FindUnder(const Finger& finger) const;
    void OnClick(Finger& finger);
    void OnFingerDown(Finger& finger);
    void OnFingerUp(Finger& finger);

    std::vector<Handle<CityBuilding>> _cities;
    Handle<CityBuilding> _holdItem;

    CLASS(CityController, Component)
};

}  // namespace Game
