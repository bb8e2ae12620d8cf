// A piece of furniture in the home, or the rubbish that lies there. How it looks stands in the save; a finger that
// rests on it may change that. On its object stand a collider and the children Look and, where there is some, Rubbish.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Game/MainTown/TouchItem.h"

namespace Game {

struct DecorationEntry;

class DecorationItemBase : public TouchItemBase {
public:
    int Id = 0;
    std::vector<Handle<SceneObject>> OccludeItem;  // make room while it is put up
    std::vector<int> SkinWithTask;                 // each of these tasks gives it another look, once it is done

    const DecorationEntry* Entry() const;  // null when the table has lost its row
    int CurSkinIndex() const;
    bool Display() const;               // it stands there already
    Vec2 Size() const;                  // that fingers find
    std::string GetAnimSuffix() const;  // of the animations and icons that it has now: "_1" before the first task
    bool CanInteract() const override;
    bool TakesTaps() const override { return true; }
    void OnHeldDown() override;
    void OnTapped() override;

    void RefreshDisplay();                 // as the save has it
    virtual Task<> ChangeSkin(int index);  // only to look at; RefreshDisplay brings the old one back
    Task<> SaveSkin(int index);            // at once; ends when the new look stands there
    Task<> ShowClearEffect();              // the rubbish goes

    // The player tries skins on; none when he leaves it as it was.
    Task<std::optional<int>> ChooseSkin(bool isFree);

protected:
    void OnCreate() override;
    virtual Task<> ShowReplaceEffect(int before);  // how the new look takes the place of the one before
    virtual void Shine(bool isChosen);             // one sees what is meant; its colours stay as they are
    const Handle<SceneObject>& Look() const { return _look; }

private:
    Task<> Redecorate();
    Task<> RaiseDust();
    Handle<SceneObject> _look, _rubbish;
    int _changes = 0;  // a picture that loads longer than the next one is too late

    CLASS(DecorationItemBase, TouchItemBase, Id, OccludeItem, SkinWithTask)
};

// Something that moves. Its skeleton has "idle_0" for the first skin, and "building_0" for how that one comes; with
// SkinWithTask it has "idle_0_1", "idle_0_2" and so on.
class SkeletonDecorationItem : public DecorationItemBase {
public:
    Task<> ChangeSkin(int index) override;

protected:
    Task<> ShowReplaceEffect(int before) override;
    void Shine(bool isChosen) override;

private:
    Tween _breath;
    CLASS(SkeletonDecorationItem, DecorationItemBase)
};

// A wall or a floor: a new one is laid piece by piece.
class TileDecorationItem : public DecorationItemBase {
protected:
    Task<> ShowReplaceEffect(int before) override;
    CLASS(TileDecorationItem, DecorationItemBase)
};

}  // namespace Game
