// One letter as it lies open in the mailbox, with its presents.
#pragma once

#include <memory>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct Letter;
struct Reward;

class MailReward : public UIComponent {
public:
    void Init(const Reward& reward);
};

class MailRewardsList : public UIComponent {
public:
    Task<> Init(std::shared_ptr<Letter> mail);

private:
    std::shared_ptr<Letter> _mail;
};

class MailContent : public UIComponent {
public:
    Task<> Init(std::shared_ptr<Letter> mail);  // none: there is nothing to read
};

}  // namespace Game
