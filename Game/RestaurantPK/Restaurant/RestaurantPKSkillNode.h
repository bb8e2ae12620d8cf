// The player's own skill: combos, or guests who carry one, charge it; a dice deals it; a tap throws it at the other
// cook. More than one may be charged, but one lies there at a time, and it never spoils.
#pragma once

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Game/Common/Animation/SkeletalAnimation.h"

namespace Game {

class RestaurantPKMenuSkill;
struct RestaurantPKSkillEntry;

class RestaurantPKSkillNode : public Component {
public:
    Handle<SceneObject> PkSkillTrans;  // beats while there is one to use
    Handle<CanvasButton> PKSkillButton;
    Handle<SceneObject> MenuSkillFlyNode;  // guests' skills fly here
    Handle<CanvasImage> SliderImage;
    Handle<SceneObject> SliderLighting;  // runs around it
    Handle<CanvasText> SliderProgressText;
    Handle<SkeletalAnimation> Dice;
    Handle<SceneObject> SkillNode;  // the dealt one, instead of the dice
    Handle<CanvasImage> SkillBg;
    std::string Backgrounds;  // the folder of their pictures
    Handle<SceneObject> SkillIconNode;
    Handle<CanvasText> TextCount;
    Handle<SceneObject> AddEffect, HandTips;

    void Initialize();
    void AddComboHandler(int combo);
    void OnGetCustomerSkill(Handle<RestaurantPKMenuSkill> skill);
    void AddProgress(int points);
    void OnClick();
    bool IsCanReleaseSkill() const { return _currentProgressCount >= _skillActivateCondition && _isShowedSkillUI; }

    // What a black hole takes from who has `opponent` coins. It helps the more, the further one is behind.
    static int GetBlackHoleSkillValue(int self, int opponent);

protected:
    void OnUpdate() override;

private:
    Task<> TakeCustomerSkill(Handle<RestaurantPKMenuSkill> skill);
    void SetProgressDisplay(float points);
    void StopProgress();
    Task<> CheckShowSkill(int points);
    Task<> CreateSkill(const RestaurantPKSkillEntry& skill);
    void ShowDice(bool isAfterUse);
    void PlayCanUseTipsAnim();

    int _skillActivateCondition = 1;  // points for one
    int _currentProgressCount = 0, _currentDisplaySkillCount = 0;
    const RestaurantPKSkillEntry* _currentSkillEntry = nullptr;
    bool _isRandomizingSkill = false, _isShowedSkillUI = false;
    float _showSkillTime = 0;  // on the level's clock
    Tween _progressTweener, _canUseTween, _diceTween;
    Handle<SceneObject> _skillObj;

    CLASS(RestaurantPKSkillNode, Component, PkSkillTrans, PKSkillButton, MenuSkillFlyNode, SliderImage, SliderLighting,
          SliderProgressText, Dice, SkillNode, SkillBg, Backgrounds, SkillIconNode, TextCount, AddEffect, HandTips)
};

}  // namespace Game
