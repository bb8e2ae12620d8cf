/*
 * Holds the rules and the state of the diving event: when it is open, what a step costs, what lies
 * under a lid and how far the dive has come. The server's settings arrive in UpdateLocalData. A
 * dive starts in BeginDive, takes Find for each prize, or MeetOctopus and then GoOnAfterOctopus,
 * and finishes in EndDive. These steps change the state and save it with Keep before they return.
 * A dive that ends is first swapped for an empty one, so its finds can't be handed out twice.
 */
#include "Game/Activity/VorazDiving/VorazDivingProfile.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "Engine/Core/Random.h"
#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/LeftPresents.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

REGISTER_CLASS(VorazDivingProfile);

static constexpr const char* File = "VorazDivingProfile";

// What is kept

template <class Visit>
void VorazDivingProfile::ForEachStored(Visit visit) {
    // Loading and saving both walk this list, so they can't disagree about a key. A field left out
    // here isn't in the file, and a renamed key no longer finds what was stored under the old one.
    visit("Activityname", ActivityName);
    visit("Starttime", StartTime);
    visit("Endtime", EndTime);
    visit("Requirelevel", RequirementToJoin);
    visit("Activityid", EventId);
    visit("Playcount", PlayCount);
    visit("Playcountinday", PlayCountInDay);
    visit("Meetoctopuscountinevent", MeetOctopusCountInEvent);
    visit("Havejoined", IsJoined);
    visit("Lastplaytime", LastPlayTime);
    visit("Divingrewards", DivingRewards);
    visit("Finalrewards", FinalRewards);
    visit("Firstplayineventconsume", FirstPlayInEventConsume);
    visit("Firstplayindayconsume", FirstPlayInDayConsume);
    visit("Playconsume", PlayConsume);
    visit("Firstoctopusineventconsume", FirstOctopusInEventConsume);
    visit("Firstoctopusinactivityconsume", FirstOctopusInActivityConsume);
    visit("Octopusconsume", OctopusConsume);
}

void VorazDivingProfile::FixErrorData() {
    ForEachStored([](const char* key, auto& value) { value = DataSaver::Load(key, value, File); });
}

// Saves both halves, the event's fields in their own file and the profile with its dive, so
// callers finish their changes before they call it.
void VorazDivingProfile::Keep() {
    ForEachStored([](const char* key, auto& value) { DataSaver::SaveToCache(key, value, File); });
    DataSaver::StoreCacheFile(File);
    SaveToCache();
    StoreAtFrameEnd();
}

void VorazDivingProfile::UpdateLocalData(const InGameEvent& event) {
    auto config = event.ConvertConfig<VorazDiving>();
    ServerActivity::UpdateLocalData(event);
    RequirementToJoin = config.Requirement;
    DivingRewards = std::move(config.DivingRewards);
    FirstPlayInEventConsume = config.FirstPlayInEventConsume;
    FirstPlayInDayConsume = config.FirstPlayInDayConsume;
    FirstOctopusInEventConsume = config.FirstOctopusInEventConsume;
    FirstOctopusInActivityConsume = config.FirstOctopusInActivityConsume;
    PlayConsume = std::move(config.PlayConsume);
    OctopusConsume = std::move(config.OctopusConsume);
    // Without the clearing, each update from the server would add the prize once more. Just the
    // first amount is used; if there is none, the last lid brings no prize of the event.
    FinalRewards.clear();
    if (!config.FinalRewarAmount.empty()) FinalRewards.emplace_back(config.FinalRewardId, config.FinalRewarAmount[0]);
    Keep();
}

// The dive travels with the player, the event doesn't: another device meets one that belongs to none.
void VorazDivingProfile::OnServerDataFetched(const InGameEvent* event) {
    ServerActivity::OnServerDataFetched(event);
    // Nothing is to be done without a dive, or for one of the current event. If the dive belongs
    // to event 7 and this device has event 9, its finds move to the left presents.
    if (Dive.EventId < 0 || IsDiving()) return;
    Profile<LeftPresentsProfile>()->Keep(std::exchange(Dive, {}).Rewards);
    Keep();
}

void VorazDivingProfile::ClearProfileData() {
    ServerActivity::ClearProfileData();
    // The dive is left alone: clearing it here would drop its finds without giving them to
    // anybody.
    PlayCount = PlayCountInDay = MeetOctopusCountInEvent = 0;
    LastPlayTime = {};
    DataSaver::DeleteFile(File);
}

// When there is something to dive for

ActivityStatus VorazDivingProfile::GetStatus() const {
    if (!CanJoinIn()) return ActivityStatus::Unavailable;
    if (GetStartRemainTime() > 0) return ActivityStatus::WaitingActive;
    // After the end, a dive with finds keeps the event open, so that they can still be brought up.
    // One without finds doesn't.
    if (IsOver() && !(IsDiving() && !Dive.Rewards.empty())) return ActivityStatus::Unavailable;
    return IsJoined ? ActivityStatus::IsActive : ActivityStatus::IsWaitJoin;
}

bool VorazDivingProfile::CanDisplayMenu() const {
    const ActivityStatus status = GetStatus();
    return status == ActivityStatus::IsActive || status == ActivityStatus::IsWaitJoin;
}

bool VorazDivingProfile::CanAutoOpenWindow() {
    return AutoOpenWindow && CanDisplayMenu();
}

MenuCaption VorazDivingProfile::GetMenuCaption() const {
    return IsOver() ? MenuCaption::NoTime : MenuCaption::Usual;
}

void VorazDivingProfile::Join() {
    IsJoined = true;
    Keep();
}

void VorazDivingProfile::CheckDay() {
    const DateTime now = TimeKit::GetLocalTime();
    if (TimeKit::IsSameDay(LastPlayTime, now)) return;
    // The time is moved on here, when the window checks the day, and not when a dive begins.
    LastPlayTime = now;
    PlayCountInDay = 0;
    Keep();
}

// What it costs

// The last price holds for all later times.
static int PriceOf(const std::vector<int>& prices, int times) {
    // With prices 0, 20 and 50, times 1 costs 0, times 2 costs 20, and times 3 or 9 costs 50.
    // Times 0 reads the first price, and an empty list means free.
    return prices.empty() ? 0 : prices[std::min(static_cast<size_t>(std::max(times - 1, 0)), prices.size() - 1)];
}

int VorazDivingProfile::GetPlayConsume() const {
    // PlayCount holds the dives begun so far, so the second dive of the event is the one that
    // reads the first entry of PlayConsume.
    return PlayCount == 0 ? FirstPlayInEventConsume : PriceOf(PlayConsume, PlayCount);
}

int VorazDivingProfile::GetOctopusConsume() const {
    // The special price needs both counts at 0, so a later dive in the same event doesn't get it
    // again.
    const bool isFirst = Dive.MeetOctopusCount == 0 && MeetOctopusCountInEvent == 0;
    return isFirst ? FirstOctopusInEventConsume : PriceOf(OctopusConsume, Dive.MeetOctopusCount);
}

bool VorazDivingProfile::Pay(int price, bool isConsume) {
    // A free step, or one without isConsume, succeeds before the purse is even asked.
    return price < 1 || !isConsume ||
           Profile<CurrencyProfile>()->SubCurrencyNumById(CurrencyConfig::Gem, price, {"VozuDiving", 0, 0});
}

// The dive

int VorazDivingProfile::MaxLevel() const {
    // Levels count from 0 and depths from 1: a last depth of 30 makes 29 the last level.
    return DivingRewards.empty() ? 0 : std::max(DivingRewards.back().DivingDepth - 1, 0);
}

const DivingReward* VorazDivingProfile::Table(int level) const {
    if (DivingRewards.empty()) return nullptr;
    // Level 23 reads the third table; levels beyond the last table go on using that one.
    return &DivingRewards[std::min(static_cast<size_t>(level / Dive::LevelsOfPhase), DivingRewards.size() - 1)];
}

std::vector<RangedReward> VorazDivingProfile::GetRewardsByLevel(int level) const {
    std::vector<RangedReward> rewards;
    if (const DivingReward* table = Table(level))
        for (const WeightedReward& entry : table->WeightedRewards)
            if (!entry.Amount.empty()) rewards.emplace_back(entry.Id, entry.Amount.front(), entry.Amount.back());
    return rewards;
}

bool VorazDivingProfile::BeginDive(bool isConsume) {
    // Paying comes last, so no gems go for a dive that can't begin. The new Dive below starts from
    // the defaults: level 0, a RelativeDepth of 1 and no finds.
    if (IsOver() || IsDiving() || !Pay(GetPlayConsume(), isConsume)) return false;
    ++PlayCount;
    ++PlayCountInDay;
    Dive = {.EventId = EventId};
    Keep();
    return true;
}

// So many levels of each phase, and after each octopus, are safe.
int VorazDivingProfile::GetProtectionCount() const {
    // The first phase protects 3 levels, the second 2 and later ones 1. The first dive of an event
    // adds one more; BeginDive has already counted it, so PlayCount is 1 by then.
    return std::max(3 - Dive.CurPhase(), 1) + (PlayCount < 2 ? 1 : 0);
}

float VorazDivingProfile::GetOctopusWeight() const {
    // Place counts the lids of the phase from 1, with 0 for the tenth. With 3 safe levels, the
    // first chance in a fresh dive comes at CurLevel 3, where both place and RelativeDepth are 4.
    // A ChestAmount of 5 then gives 0.2.
    const int safe = GetProtectionCount(), place = (Dive.CurLevel + 1) % Dive::LevelsOfPhase;
    const DivingReward* table = Table(Dive.CurLevel);
    const bool canBeThere = safe < Dive.RelativeDepth && (place == 0 || safe < place);
    return canBeThere && table && table->ChestAmount > 0 ? 1.0f / static_cast<float>(table->ChestAmount) : 0;
}

bool VorazDivingProfile::IsMeetOctopus() const {
    return Random::Shared().Ratio() <= GetOctopusWeight();
}

Reward VorazDivingProfile::GetRandomReward(int level) const {
    const DivingReward* table = Table(level);
    if (!table) return {};
    int whole = 0;
    for (const WeightedReward& entry : table->WeightedRewards) whole += entry.Weight;
    int drawn = Random::Shared().Range(1, whole);
    for (const WeightedReward& entry : table->WeightedRewards) {
        if (drawn <= entry.Weight && !entry.Amount.empty())
            return {entry.Id, Random::Shared().Range(entry.Amount.front(), entry.Amount.back() + 1)};
        drawn -= entry.Weight;
    }
    return {};
}

void VorazDivingProfile::MeetOctopus() {
    Dive.IsHeld = true;
    // CurLevel stays, so the same level is opened again once he is paid. Counting from 0 protects
    // that level as well as the next ones.
    Dive.RelativeDepth = 0;
    Keep();
}

bool VorazDivingProfile::GoOnAfterOctopus(bool isConsume) {
    // A dive that isn't held is turned away before any gems are taken.
    if (!Dive.IsHeld || !Pay(GetOctopusConsume(), isConsume)) return false;
    Dive.IsHeld = false;
    ++Dive.MeetOctopusCount;
    ++MeetOctopusCountInEvent;
    Keep();
    return true;
}

SunkenTreasure VorazDivingProfile::Find(const Reward& reward) {
    Dive.Rewards.push_back(reward);
    if (Dive.CurLevel < MaxLevel()) {
        ++Dive.CurLevel;
        ++Dive.RelativeDepth;
        Keep();
        return {};
    }
    // Braces evaluate from left to right: the event's prize is granted while the dive still
    // stands, and EndDive clears it after that.
    return {RewardHelper::Grant(FinalRewards, ActivityName), EndDive(ActivityName)};
}

Granted VorazDivingProfile::EndDive(const std::string& channel) {
    // The member Dive hides the type of the same name, hence Game::Dive. The empty dive is saved
    // before the grant, so a restart finds nothing left to pay out.
    const Game::Dive ended = std::exchange(Dive, {});
    Keep();
    if (IsOver()) CloseEntry(*this);
    return ended.IsHeld ? Granted() : RewardHelper::Grant(ended.Rewards, channel);
}

// The octopus has let go by then, since nobody can pay him any more.
std::vector<Reward> VorazDivingProfile::TakeUncollected() {
    if (!IsDiving()) return {};
    const Game::Dive ended = std::exchange(Dive, {});
    Keep();
    return ended.Rewards;
}

}  // namespace Game
