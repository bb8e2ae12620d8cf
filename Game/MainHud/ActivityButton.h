// The entry of one event. It shows what the event says of itself, each time the event announces a change, and leads a
// tap to it. Score that was collected meanwhile flies in when the town is seen again.
#pragma once

#include "Engine/Motion/Tween.h"
#include "Game/Activity/Entity/IActivity.h"
#include "Game/Common/RedPoint/RedPointNode.h"
#include "Game/MainHud/SideMenuButton.h"

namespace Game {

class ActivityButton : public SideMenuButton {
public:
    Task<> Initialize(Handle<IActivity> activity);
    std::string GetActivityName() const override { return _data->GetActivityName(); }
    void RefreshUI() override;
    int ScoreTurn() const;

    static Task<std::string> IconNameOf(Handle<IActivity> activity);
    static bool IsNumber(std::string_view text);

protected:
    void Constructed() override;
    void TimeEndAction() override { RefreshUI(); }

private:
    void ListenToMessages();
    void RefreshData(const std::string& activityName);
    void CheckGuide();

    void ShowCaption();
    void ShowResults();
    void ShowTimeUntil(DateTime end, const char* meaning = nullptr);  // a word above it, unless it just ends then
    void ShowDescription();
    void ShowRank();
    void ShowDiscount();

    void ShowTipsBubble();
    void ShowBubbleText(const std::string& text);
    Task<> GrowText();  // once the score has flown in

    void CheckShowGetScore();
    Task<> PlayScore(Handle<ISideMenuScore> scored, int score);

    Handle<IActivity> _data;
    Handle<RedPointNodeBase> _redPoint;
    Handle<UIObject> _textStatus, _imageStatusBg;
    Handle<UIComponent> _tipBubble, _getScoreItem;
    Handle<UIText> _tipsBubbleText;
    Handle<SceneObject> _getScoreItemEffectObj;
    bool _playBubbleTextGrow = false, _isGrowing = false;
    Tween _growth;
};

}  // namespace Game
