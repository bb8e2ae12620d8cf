// The letters that the game's server keeps for the player, and the badge on the town's mailbox. A letter is one object
// for everybody who holds it: read or claimed here, it is so everywhere.
//
//     std::optional<Granted> presents = co_await MailManager::Instance().ClaimMail({letter->MailId});
//     if (presents) co_await RewardHelper::Show(*presents);  // they are the player's already
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Server/DataModels/Mail.h"

namespace Game {

class Granted;

struct Letter : Mail {
    bool IsOwed = false;              // the server has counted its presents, the player hasn't got them
    bool HasUnknownPresents = false;  // of a later version of the game, which will know them

    bool HoldsPresents() const { return !IsClaimed && !Rewards.empty(); }
    bool NeedsAttention() const { return !IsRead || HoldsPresents(); }
    bool IsFinished() const { return !NeedsAttention() && (IsClaimed || !HasUnknownPresents); }
};
using Letters = std::vector<std::shared_ptr<Letter>>;

class MailManager : public Singleton<MailManager>, public Object {
public:
    void Init();  // at the boot

    // All of them: the unread first, then those with presents, then the newest. False when they can't be had; the old
    // ones stay. Whoever asks while they are on their way waits for the same ones.
    Task<bool> GetMails();
    const Letters& Mails() const { return _mails; }

    Task<bool> ReadMail(std::vector<int> ids);
    Task<bool> DeleteMail(std::vector<int> ids);
    // What was in them, or nothing when the server can't be asked. Then nothing has changed.
    Task<std::optional<Granted>> ClaimMail(std::vector<int> ids);

    bool GetRedPointStatus() const;

private:
    Task<bool> Download();
    Task<> NotifyRedPoint();
    Letters Chosen(const std::vector<int>& ids) const;
    std::optional<Granted> Take(const Letters& letters);

    Letters _mails;
    Task<bool> _download;
    double _lastDownload = -1e9, _lastLook = -1e9;  // on the engine's clock, which nobody can turn back
};

}  // namespace Game
