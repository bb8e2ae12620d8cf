// Who leads: both cooks' pictures and scores, and between them a bar that each pushes towards the other.
#pragma once

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Game/Common/Avatar/SceneUIAvatarItem.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillEffectContent.h"
#include "Game/Server/RealTime/SessionMessages.h"

namespace Game {

struct MatchmakingPlayer;

class RestaurantPKScoreItem : public Component {
public:
    Handle<CanvasText> ScoreText;
    Handle<CanvasImage> GoalImage;  // coins fly to it
    std::string GoalPictures;       // their folder
    Handle<CanvasText> Gain;        // "+35", and where it came from …
    Handle<ClipPlayer> GainMotion;  // … for a moment

    void Initialize();
    void SetScore(int score);
    void DynamicChangeValue(int score);      // rolls there
    void ShowGain(const PlayerScore& told);  // what is new in the server's account

private:
    int _currentDisplayScore = 0;
    PlayerScore _told;
    Tween _rolling, _pulse;

    CLASS(RestaurantPKScoreItem, Component, ScoreText, GoalImage, GoalPictures, Gain, GainMotion)
};

class RestaurantPKPlayerAvatar : public Component {
public:
    Handle<SceneUIAvatarItem> AvatarItem;
    Handle<CanvasText> PlayerName;
    Handle<SceneObject> NoneAvatarMask;          // until the player has come
    Handle<SceneObject> DisconnectTips;          // he has gone
    Handle<SceneObject> FireEffect, CrownImage;  // he leads

    Task<> SetSelfData();
    Task<> SetOpponentData(const MatchmakingPlayer* opponent);  // null: nobody knows him
    void ShowAvatar();                                          // once the intro's picture has landed here
    void SetHighScoreStatus(bool isLeading);

private:
    void InitializeUI(std::string name);

    CLASS(RestaurantPKPlayerAvatar, Component, AvatarItem, PlayerName, NoneAvatarMask, DisconnectTips, FireEffect,
          CrownImage)
};

class RestaurantPKScoreProgressBar : public Component {
public:
    static constexpr float LeaderShownAfter = 30;  // seconds; before that a single dish would decide it

    Handle<CanvasRect> ProgressBar_Self;  // lies over the opponent's colour; in the content it covers half of that
    Handle<RestaurantPKPlayerAvatar> PlayerAvatar_Self, PlayerAvatar_Opponent;
    Handle<RestaurantPKHUDSkillEffectContent> SkillEffectContent_Opponent;  // what the player does to him
    Handle<RestaurantPKScoreItem> ScoreItem_Self, ScoreItem_Opponent;
    Handle<ClipPlayer> ConfrontationEffect;  // where the colours meet
    Handle<SceneObject> ProgressBarRoot;     // trembles
    Handle<SceneObject> DoubleScoreEffect;

    void Initialize();
    void UpdateScore(int self, int opponent);
    void RefreshHighScoreStatus(int self, int opponent);
    void UpdateOpponentConnectStatus();
    void SetDoubleScoreStatus(bool isOn);
    Task<> PlayProgressBarConfrontationEffect();  // until it is stopped
    void StopProgressBarConfrontationEffect(bool isMovingBack);

    static float GetSelfShare(int self, int opponent);  // of the bar; neither side ever loses all of it

private:
    void SetProgressBarValue(float width);

    float _progressBarTotalLength = 0, _currentSelfProgressBarValue = 0;
    int _currentSelfDisplayScore = 0, _currentOpponentDisplayScore = 0;
    bool _isShowConfrontationEffect = false, _isDoubleScoreStatus = false;
    Tween _progressBarTweener, _confrontationTweener;

    CLASS(RestaurantPKScoreProgressBar, Component, ProgressBar_Self, PlayerAvatar_Self, PlayerAvatar_Opponent,
          SkillEffectContent_Opponent, ScoreItem_Self, ScoreItem_Opponent, ConfrontationEffect, ProgressBarRoot,
          DoubleScoreEffect)
};

}  // namespace Game
