// Who asks the leader to let them in.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct TeamRequest;

// Somebody with his picture, and a button for each answer.
class CompApplyItem : public UIComponent {
public:
    using Answer = std::function<void(bool isWelcome)>;
    void Initialize(std::shared_ptr<TeamRequest> request, Answer answer);
    const std::shared_ptr<TeamRequest>& MyRequest() const { return _request; }

private:
    std::shared_ptr<TeamRequest> _request;
};

class GuildApplyWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(GuildApplyWindow)

private:
    using Requests = std::vector<std::shared_ptr<TeamRequest>>;
    Task<> LoadRequests();
    Task<> Answer(Requests requests, bool areWelcome);
    void ShowRequests();
    void Remove(const std::shared_ptr<TeamRequest>& answered);
    void ShowLoading(bool isLoading);

    Handle<UIComponent> _base;
    Requests _requests;  // without an answer yet
};

}  // namespace Game
