// The show is on air: people join, and those who have joined talk about what they see. It changes no score.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct DressUpTaskData;

// One line, which pushes the last one out.
class DUTaskLiveNpcTalkItem : public UIComponent {
public:
    void Show(const std::string& speaker, const std::string& text);
    void Hide();
    bool IsShow() const { return _isShow; }
    // "<emoji_01>" becomes the picture of that name.
    static std::string ReplaceEmoji(std::string text);

private:
    void MoveTo(float from, float to);
    bool _isShow = false;
};

class DUTaskLivePanel : public UIComponent {
public:
    Task<> InitUI(std::shared_ptr<DressUpTaskData> task);
    void Show();
    void Hide();

private:
    Task<> ShowLikesAnimation(const char* side);  // each side that somebody stands on has a place for it
    Task<> ShowJoin();
    Task<> ShowTalk();
    Task<> ShowOneNpcJoin();
    void ShowOneNpcTalk();
    int GetTalkNpcId() const;  // -1 before anybody has joined
    std::string GetTalkText();

    std::shared_ptr<DressUpTaskData> _task;
    std::vector<int> _canJoinNpcId, _joinedNpcIds;
    std::vector<std::string> _talkKeys[2];  // not yet said: of the rival and of the player
    bool _isRunning = false;
};

}  // namespace Game
