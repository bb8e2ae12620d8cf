// The bubble over a customer without its dishes: it opens and closes, and shows patience, what pets and boosters do
// about it. It shows and calls back; the customer does the arithmetic.
//
// Results never hang on pictures: when an effect can't be shown, its callback runs at once.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasImage.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/Template.h"
#include "Game/Restaurant/Customer/BubbleBadges.h"

namespace Game {

enum class PetSkillType : int;

class OrderBubble : public BubbleBadges {
public:
    ENUM_IN_CLASS(Status, Open, Hide)

    Handle<CanvasImage> MenuBackground, LoaderBackground, ImgWarning;
    std::vector<std::shared_ptr<Sprite>> MenuBackgroundSprites, LoaderBackgroundSprites;  // normal, special
    Handle<CanvasSlider> LoadBar;
    Handle<SceneObject> LikeGo, HeartGo;  // goal icons fly from here
    Handle<SceneObject> BuffListLeft, BuffListRight;
    Handle<SceneObject> MusicalEffect, SlowDownTrans, RuthlessCustomer;
    std::vector<std::shared_ptr<Template>> RecoverSatEffectGo;  // for one customer, for all

    bool IsOpening() const { return _status == Status::Open; }
    void ShowMenu(Callback callback = {}, bool isForceShow = false);  // forced: at once, and without the callback
    void HideMenu();
    virtual void ChangeMenuStatus(Status status) { _status = status; }

    // Patience, as a share and in hearts.
    void Init(float height);
    void UpdateMood(float share, int hearts);
    void ChangeMenuImage(int index);
    virtual void FlipMenu();
    void ShowSlowDownEffect();

    // What makes this customer more patient, or less, as marks on the open bubble.
    Task<> ShowMarks(bool hasMusic);

    // Pets' skills as icons beside the dishes. An icon is made when it is first asked for, also to hide it.
    Task<Handle<SceneObject>> TryChangeBuffState(PetSkillType type, bool show);
    Task<> ShowActivePetSkill(PetSkillType type, Handle<SceneObject> source,
                              std::function<void(Handle<SceneObject> icon)> callback = {});

    void ShowRecoverMoodAnimation(Vec3 target, int effectIndex, Callback callback);
    void ShowRecoverMoodByPet(Handle<SceneObject> source, Callback callback);
    void ShowRecoverMoodEffect();
    void CheckShowSoulFoodEffect(Callback callback);
    void ShowPauseMood(Handle<SceneObject> source, float seconds, Callback callback);
    void ShowIncreaseTipByPet(Handle<SceneObject> source, float value);

protected:
    void OnCreate() override;
    void CloseForNewOrder();
    void HideMarks();

private:
    void CheckShowWarning(float share);
    void RestWarning();
    Vec3 BarPosition() const;
    Task<> ShowPetSkillIcons();
    Task<> FlyRecoverMood(Vec3 from, std::shared_ptr<Template> effect, Callback callback);
    Task<> FlyRecoverMoodByPet(Vec3 from, Callback callback);
    Task<> ShowSoulFood(Callback callback);

    Status _status = Status::Hide;
    Tween _popping;
    Tween _pauseCountdown;  // how long a pet holds the patience
    std::map<PetSkillType, Handle<SceneObject>> _buffs;
};

// A customer's bubbles open and close by their height.
Tween ScaleHeight(Handle<SceneObject> bubble, float to, float seconds);

}  // namespace Game
