// The houses of a town that do something when they are tapped: restaurants, and features that have a house of their
// own. Each begins locked, dark and still, under a lock marker. The town opens them one at a time, when the player
// comes home and has earned the next one; then the lock springs open and the house wakes up.
//
//     object Building position=3,-2
//         RestaurantBuilding BuildingId=35002 RestaurantUI=./Panel     # the restaurant's or the system's id
//         BoxCollider Size=4,4
//         object Center                   # where the camera looks
//         object root
//             object UnlockPoint          # where the lock hangs
//         object Art
//             Skeleton Data=… Animation=idle
#pragma once

#include <memory>

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/RestaurantUI.h"
#include "Game/MainTown/TouchItem.h"

namespace Game {

class TownBuilding : public TouchItemBase {
public:
    int BuildingId = 0;
    int UnLockLv = 0;  // the level that opens it, by id
    std::shared_ptr<TownBuildingFile> BuildingFile;

    virtual void Init();  // by the town, once
    Task<> UpdateAppearance();
    virtual void PointerClick();
    virtual bool CheckCanUnlock() const;  // it is locked, and the player has earned it
    Task<> ExecuteUnlockBuilding();       // saved at once; ends when the lock has sprung open

    bool Unlocked() const { return BuildingFile && BuildingFile->Unlocked; }
    bool IsPlayingAnimation() const { return _isPlayingAnimation; }
    Handle<SceneObject> Center() const { return _center; }

protected:
    virtual void UnlockAnimationShowEnd() {}  // also when an open one is set up
    virtual void Unlock();
    static bool TakesTap();  // of one finger, while nothing moves
    void MoveToBuilding() const;

private:
    Task<> HangLock();
    void PlayAnimation();
    void WakeUp();

    Handle<SkeletalAnimation> _buildingAnimation;
    Handle<SceneObject> _center, _unlockObject;
    Task<> _hanging;  // the lock, until it is there
    bool _isPlayingAnimation = false;

    CLASS(TownBuilding, TouchItemBase, BuildingId)
};

class RestaurantBuilding : public TownBuilding {
public:
    Handle<Game::RestaurantUI> RestaurantUI;

    void Init() override;
    void PointerClick() override;
    bool CheckCanUnlock() const override;
    int RegionId() const { return _regionId; }
    void CheckNewResTips();  // the bubble that asks for keys

protected:
    void UnlockAnimationShowEnd() override;
    void Unlock() override;

private:
    void RefreshPanel();
    bool IsOffered() const;
    int _regionId = 0, _unLockKey = 0;

    CLASS(RestaurantBuilding, TownBuilding, RestaurantUI)
};

class SystemBuilding : public TownBuilding {
public:
    void Init() override;
    void PointerClick() override;
    bool CheckCanUnlock() const override;

private:
    bool IsOffered() const;  // there is something behind its door
    void Enter() const;

    CLASS(SystemBuilding, TownBuilding)
};

}  // namespace Game
