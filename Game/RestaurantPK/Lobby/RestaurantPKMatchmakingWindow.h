// Finds an opponent, shows both cooks and the restaurant, and leads into it. The player may turn back until somebody is
// found. It only listens to the session; whatever goes wrong there ends in one message.
#pragma once

#include "Engine/Data/DateTime.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/RestaurantPK/Match/DuelEmotes.h"

namespace Game {

class MatchmakingInfo;
class MatchmakingPlayerInfo;
class RestaurantPKEvent;

class RestaurantPKMatchmakingWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(RestaurantPKMatchmakingWindow)

protected:
    void OnShown() override;
    void DoHideAnimation() override;

private:
    enum class MatchmakingStatus { None, Matching, Success, Fail };

    void RegisterMessages();
    Task<> StartMatchmaking();
    Task<> SendMatchmakingRequest();
    Task<> Encourage();
    void Say(const char* key);
    void MatchmakingSuccess();
    Task<> ReceivedLevelData();
    void JumpGameScene();
    void OnStopMatchingButtonClick();
    void StopMatching();
    void ShowMatchmakingError();
    int WaitedSeconds() const;

    Handle<MatchmakingPlayerInfo> _selfInfo, _opponentInfo;
    Handle<MatchmakingInfo> _matchmakingInfo;
    DuelEmotes _emotes;
    DateTime _startMatchmakingTime;
    MatchmakingStatus _matchmakingStatus = MatchmakingStatus::None;
    bool _isFound = false;
};

}  // namespace Game
