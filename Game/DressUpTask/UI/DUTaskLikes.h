// The audience of a styling show. Bubbles rise from the player's side, in a contest also from the rival's; a tapped one
// bursts and adds to its side, or takes from it. The same kind of applause several times in a row is a combo, worth a
// bonus when it ends.
//
//     panel->InitUI(task);
//     co_await panel->Show();  // until the last bubble is gone and the last combo has paid
#pragma once

#include <memory>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/DressUpTask/DressUpTaskConfig.h"

namespace Game {

struct DressUpTaskData;

// A bubble to come, with what it is worth.
struct DUTaskLikesDataItem {
    DUTaskLikesEntry LikesEntry;
    int ExtendScore = 0;
    DUTaskLikesDataItem(const DUTaskLikesEntry& entry, int minGoalScore);
};

// "+12" or "-3"
std::string ExtendScoreText(int score);

class DUTaskLikesButton : public UIButton {
public:
    void Show(bool isSelf, const DUTaskLikesDataItem& data, bool isPk);
    bool IsSelf() const { return _isSelf; }
    bool IsShowing() const { return _data.has_value(); }
    int ExtendScore() const { return _data ? _data->ExtendScore : 0; }
    const DUTaskLikesEntry& LikesEntry() const { return _data->LikesEntry; }

protected:
    void Constructed() override;

private:
    Task<> Fly();
    Vec2 GetFlyEndPos(float share) const;
    Task<> Explode();
    void UseEnd();

    std::optional<DUTaskLikesDataItem> _data;
    bool _isSelf = true, _isPk = false, _isTouchSelected = false;
};

// What a tapped bubble was worth, above it.
class DUTaskLikesOnceExtendScoreItem : public UIComponent {
public:
    Task<> Show(DUTaskLikesType type, int score);
    bool IsShowing() const { return _isShowing; }

private:
    bool _isShowing = false;
};

// The sum of a side, beside its score.
class DUTaskLikesTotalExtendScoreItem : public UIComponent {
public:
    int ExtendScore() const { return _extendScore; }
    void AddScore(int score);

protected:
    void Constructed() override;

private:
    int _extendScore = 0, _shownScore = 0;
};

class DUTaskLikesComboItem : public UIComponent {
public:
    void Begin(const DUTaskLikesEntry& likes, int minGoalScore);
    void SetCombo();  // one more
    Task<> ShowExtendScore();
    void UseEnd();
    bool IsShow() const { return _isShow; }
    bool IsCombo() const { return _comboCount > 1; }
    int IconIndex() const { return _likes.IconIndex; }
    int ExtendScore() const { return _extendScore; }

private:
    DUTaskLikesEntry _likes;
    int _minGoalScore = 0, _comboCount = 0, _extendScore = 0;
    bool _isShow = false;
};

class DUTaskLikesComboContent : public UIComponent {
public:
    void InitData(int minGoalScore, bool isSelf);
    void OnClickLikesButtonHandler(const DUTaskLikesEntry& likes);
    void ComboEnd();
    bool IsPlayingComboToScoreAnim() const { return _playing > 0; }

private:
    Task<> PlayComboToScoreAnimation(Handle<DUTaskLikesComboItem> item);

    std::vector<Handle<DUTaskLikesComboItem>> _items;
    Handle<DUTaskLikesComboItem> _current;
    int _minGoalScore = 0, _playing = 0;
    bool _isSelf = true;
};

class DUTaskLikesPanel : public UIComponent {
public:
    void InitUI(std::shared_ptr<DressUpTaskData> task);
    void RegisterMessage();
    void UnregisterMessage();
    Task<> Show();
    void Hide();
    static int GetMinGoalScore(const DressUpTaskData& task);  // what percentages refer to

private:
    Task<> ShowCountdown();
    Task<> ShowLikesBubble(bool isSelf);
    void ShowOneLikesButton(bool isSelf);
    Task<> ShowOneExtendScoreItem(Handle<DUTaskLikesButton> button);
    Task<> ComboToExtendScore();
    Handle<DUTaskLikesComboContent> Combo(bool isSelf) const;
    bool IsAnyShowing() const;

    struct Listener : Object {};
    std::unique_ptr<Listener> _listener;
    std::shared_ptr<DressUpTaskData> _task;
    std::vector<Handle<DUTaskLikesButton>> _buttons;
    std::vector<Handle<DUTaskLikesOnceExtendScoreItem>> _scores;
    std::vector<DUTaskLikesDataItem> _bubbles[2];  // still to come: the rival's and the player's
};

}  // namespace Game
