// The guild's daily hello. Whoever says it puts something into the pot of all, in one of three ways that bring him
// different things, and what everybody has put in together opens presents for each of them.
#pragma once

#include "Engine/Core/Math.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/Guild/GuildCheckInController.h"

namespace Engine {
class UILoader;
}

namespace Game {

class CommonRewardTip;
class CompCheckInTop;
class GuildPropBubbleTip;

class GuildSignWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // not while the server writes down what the player brings
    WINDOW(GuildSignWindow)

protected:
    void OnShown() override;
    void DoShowAnimation() override;

private:
    void Leave();
    void ShowLoading(bool isLoading);
    Task<> ShowFirst();
    Task<> LookAgain();  // the day is over, or the server knows more than this window
    void Failed(const ResultError& error);
    void ShowState();
    void ShowRows();
    void HideTips();
    void Explain();

    void Choose(Handle<UILoader> points, CheckinTypes type);
    Task<> CheckIn(Handle<UILoader> points, CheckinTypes type);
    void TouchStage(int stagePoint, const Handle<UIObject>& gift);
    Task<> ClaimStage(int stagePoint);

    GuildCheckInController _checkIn;
    Handle<UIComponent> _base;
    Handle<CompCheckInTop> _top;
    Handle<CommonRewardTip> _rewardTip;
    Handle<GuildPropBubbleTip> _bubble;
};

}  // namespace Game
