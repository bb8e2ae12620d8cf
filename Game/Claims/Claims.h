// What the server counts and the game pays: a present that can be taken once, or a thing with a price. It is saved
// before the server is asked, so neither a lost answer nor the end of the game changes what it comes to:
//
//     Claim gift{.Brings = rewards, .Channel = "GuildWeeklyRewards"};
//     auto claimed = co_await Claims::Ask(gift, ServerHttpApi::ClaimTeamWeeklyRewards, request);
//     if (claimed.Answer) co_await RewardHelper::Show(claimed.Brought);  // it is the player's already
//
// Without an answer the claim stays open. Asking for the same again continues it, and each look at the server settles
// what is open: the player gets it then, or it never happened.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

struct Claim {
    std::vector<Reward> Brings;
    int Gems = 0;         // that it costs
    std::string Channel;  // where it comes from, and who hears that it was settled
    int Count = 0;        // for him
    RECORD(Claim, Brings, Gems, Channel, Count)
};

// What else happens when claims of a channel are settled, in the same step:
//
//     REGISTER(ClaimSettled{"GuildWeeklyRewards", [](int) { Did(Deed::GotGuildWelfare); }});
struct ClaimSettled {
    std::string Channel;
    void (*Act)(int count);
};

template <class Result>
struct Claimed {
    ServerAnswer<Result> Answer;
    Granted Brought;

    ServerAnswer<Granted> Paid() const {
        return Answer ? ServerAnswer<Granted>{.Result = Brought} : ServerAnswer<Granted>{.Error = Answer.Error};
    }
};

struct OpenClaim : Claim {
    std::string Id, Request;
    RECORD_FROM(OpenClaim, Claim, Id, Request)
};

class ClaimsProfile : public PersistentScriptableObject {
public:
    std::vector<OpenClaim> Open;
    CLASS(ClaimsProfile, PersistentScriptableObject, Open)
};

namespace Claims {

bool IsOpen(const std::string& channel);
Task<> Look();      // asks the server what became of the open ones; ends at once when there are none
void ShowLater(const Granted& brought);  // in the town, as what looks have brought
Granted TakeLate();                      // for that; afterwards there is nothing

// What Ask is made of
class Asking {
public:
    Asking(const Claim& claim, std::string request);  // the disk has it afterwards
    ~Asking();
    Asking(const Asking&) = delete;
    const std::string& Id() const { return _id; }
    Granted End(const std::optional<ResultError>& error);

private:
    std::string _id;
    bool _isNew = true;
};

template <class Operation>
Task<Claimed<typename Operation::Result>> Ask(Claim claim, Operation operation, typename Operation::Request request) {
    Asking asking(claim, std::string(operation.Path) + ToJsonText(request, FieldNames::Wire));
    Claimed<typename Operation::Result> claimed;
    claimed.Answer = co_await operation.Under(asking.Id(), request);
    claimed.Brought = asking.End(claimed.Answer.Error);
    co_return claimed;
}

}  // namespace Claims
}  // namespace Game
