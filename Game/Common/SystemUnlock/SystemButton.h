// The button of a feature on a HUD. While the feature is locked, a lock lies over it and a tap tells what opens it.
//
//     _btnPet->Initialize(Systems::Pets, [] { OpenPetHome(); });
//     _btnPet->ShowUnlock();  // plays the unlocking if its time has come
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

struct SystemUnlockEntity;

class SystemButton : public UIButton {
public:
    bool IsPlayingUnlockAnim = false;

    // checkUnlock opens the feature without animation when its time has come. Without a text of its own the lock tells
    // the level that opens it.
    void Initialize(int systemId, Callback clickAction, bool checkUnlock = false, std::string lockTipTxt = {});
    int SystemId() const { return _systemId; }
    bool IsUnlock() const;
    bool IsCanUnlock() const { return CheckCanUnlock(); }
    virtual bool ShowsItsLock() const { return true; }  // or is not there until it opens
    virtual void ShowUnlock();
    virtual void ForceRefreshUnlockState();  // takes the lock away from an unlocked feature

protected:
    virtual void InitData(int systemId, Callback clickAction, bool checkUnlock, std::string lockTipTxt);
    virtual void InitUI();
    virtual void OnClick();
    bool CheckCanUnlock() const;
    void CheckAchievementSystemUnlock();  // achievements open together with the daily tasks

    Callback _clickAction;
    std::shared_ptr<SystemUnlockEntity> _entity;
    Handle<UIComponent> _lockNode;
    int _systemId = 0;
    int _unlockLvlId = 0;
    std::string _lockTipTxt;

private:
    Task<> PlayUnlock();
};

}  // namespace Game
