// How a duel has ended: both scores climb and collide, the winner is crowned, and the season's points and places move.
// Everything is settled already; this only shows it. An impatient finger skips to the end.
#pragma once

#include "Game/Common/UI/UIWindowView.h"
#include "Game/RestaurantPK/DuelTypes.h"
#include "Game/RestaurantPK/Match/DuelEmotes.h"

namespace Game {

class ResPKResultPanel;
class ResPKResultPlayerInfo;
class ResPKResultPlayerRole;
class ResPKResultScoreProgressBar;
class RestaurantPKRuntimeData;
class SkeletalAnimation;

class RestaurantPKResultWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { OnContinueButtonClick(); }

protected:
    void OnShown() override;

private:
    void FitScreen();
    Task<> CreateVSEffect();
    Task<> CreateWinEffect();
    Task<> PlayAnimation();
    Task<> PlaySteps();
    Task<> ShowWinEffect();
    Task<> ShowEmojiSelectPanel();
    void SkipAnimation();
    void Finish();
    void PlayResultSound();
    void OnContinueButtonClick();
    void OnRevengeButtonClick();
    void JumpScene();
    bool HasWon() const;

    std::shared_ptr<RestaurantPKRuntimeData> _match;
    Handle<UIComponent> _panel;
    Handle<ResPKResultScoreProgressBar> _scoreProgressBar;
    Handle<ResPKResultPanel> _resultPanel;
    Handle<ResPKResultPlayerInfo> _selfPlayerInfo, _opponentPlayerInfo;
    Handle<ResPKResultPlayerRole> _selfPlayerRole, _opponentPlayerRole;
    Handle<SkeletalAnimation> _versus;
    DuelEmotes _emotes;
    bool _isBegun = false, _isPlayingAnimation = false, _isSkip = false, _isPlayedResultSound = false;

    WINDOW(RestaurantPKResultWindow)
};

}  // namespace Game
