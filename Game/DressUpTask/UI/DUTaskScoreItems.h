// The scores of a styling show, part by part: a line is drawn to the head, the clothes, the shoes or the rest, and the
// number counts up. In a contest each side has a panel with its figure and its four parts.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/DressUpTask/DressUpTaskHelper.h"

namespace Engine {
class UIImage;
}

namespace Game {

class CharacterDressUpController;
struct DressUpTaskData;

ENUM(ScoreItemDirectionType, Left, Right)

// Tells numbers on their way apart from those that are there. Rounded to the nearest even one.
Task<> CountUp(Handle<UIObject> text, int from, int to, float seconds, std::function<void(int)> show);

class DUTaskScoreItem : public UIComponent {
public:
    void InitUI(int score, bool isSingle, ScoreExhibitionPartType part, ScoreItemDirectionType side);
    // onScore runs when the number begins to count, and not at all after a skip.
    Task<> PlayShowAnimation(Callback onScore, bool playSound);
    void SkipAnim();
    int Score() const { return _score; }

private:
    Handle<UIImage> _across, _slant;  // the line from the label to what it tells of
    int _score = 0;
    bool _isSkipAnim = false;
};

// The four parts of an outfit beside a figure, and the pace in which they are told.
class DUTaskScoreReveal : public Object {
public:
    void Init(const UIComponent& content, const std::vector<int>& clothingIds, const std::vector<SkinStyle>& styles,
              const std::vector<SkinLable>& labels, bool isSingle,
              std::function<ScoreItemDirectionType(size_t)> sideOf);
    // onScore gets what has been told so far.
    Task<> Play(std::function<void(int)> onScore, bool playSound);
    void Skip();

private:
    std::vector<Handle<DUTaskScoreItem>> _items;
    bool _isSkip = false;
};

class DUTaskRoleScorePanel : public UIComponent {
public:
    // The left side is the player's heroine, who comes with her controller; the other one is built here.
    Task<> InitUI(std::shared_ptr<DressUpTaskData> task, bool isLeft,
                  std::shared_ptr<CharacterDressUpController> character);
    void BuildSelf();
    void CheckScreenAdaptation();  // also in the middle of the show
    Task<> PlayCharacterShowAnimation();
    Task<> PlayScoreAnimation(std::function<void(bool isLeft, int score)> onScore);
    void SetSkip() { _scores.Skip(); }
    void HideScoreContent();
    Task<> PlayResultAnimation();  // the heroine to the middle, her rival away
    int TotalScore() const { return _totalScore; }
    bool IsSelf() const { return _isLeft; }
    Handle<UIComponent> CompLight() const;

private:
    enum class Scene { Waiting, OnStage, Result };  // outside, beside the other, and when it is over
    Task<> BuildRival();
    float PanelX() const;
    float ContentX() const;

    std::shared_ptr<DressUpTaskData> _task;
    std::shared_ptr<CharacterDressUpController> _character;
    DUTaskScoreReveal _scores;
    int _totalScore = 0;
    bool _isLeft = false;
    Scene _scene = Scene::Waiting;
};

}  // namespace Game
