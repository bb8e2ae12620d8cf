/*
 * Decides which tutorial step runs and remembers how far the player has come. The game reports
 * events; Report lets through what may interrupt, Choose picks a fitting row, and
 * PlayTriggerGuideAsync opens the view that shows it, or Remind gives a shorter reminder. The
 * first hour is one chain with a saved checkpoint, while later lessons wait in lists by trigger
 * and are each completed on their own. _currentEntry marks the running step and keeps others from
 * starting. Init has to come first, and Reset reads the profile anew and rebuilds the lists.
 */
#include "Game/Guide/GuideManager.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Stage/Scene.h"
#include "Game/Analytics/AnalyticsEvents.h"
#include "Game/Analytics/AnalyticsTracking.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Guide/GuideProfile.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/GuideView.h"
#include "Game/Guide/LessonReminder.h"
#include "Game/Guide/Lessons.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/Model/UpgradableEntityEntry.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {
namespace {

// It must agree with GuideEntry::IsForced, which draws the same line: 3220000 still belongs to the
// first hour, 3220001 doesn't.
constexpr int LastForcedStep = 3'220'000;
constexpr const char* Channel = "Guide";

// What a beginner does wrong at the stove is explained at once, also during the first hour.
constexpr TriggerGuideType Mistakes[] = {TriggerGuideType::CookingStepError, TriggerGuideType::ProductNotComplete,
                                         TriggerGuideType::FoodBurned};

bool HasWord(const std::vector<std::string>& words, const std::string& word) {
    return std::ranges::find(words, word) != words.end();
}

// Order doesn't matter, but an empty list of wanted words is never a match, so a row that lacks
// its parameters isn't set off by everything.
bool AreAllIn(const std::vector<std::string>& wanted, const std::vector<std::string>& words) {
    return !wanted.empty() && std::ranges::all_of(wanted, [&](const auto& word) { return HasWord(words, word); });
}

// Takes copies because it sorts them. Repeated ids count: 1, 1, 2 is not the same as 1, 2, 2.
bool AreSameIds(std::vector<int> some, std::vector<int> others) {
    std::ranges::sort(some);
    std::ranges::sort(others);
    return some == others;
}

// Borrows ExtendIds by way of a temporary row, so that both parameter lists are read by the same
// rule.
std::vector<int> TriggerIds(const GuideEntry& row) {
    GuideEntry copy;
    copy.ExtendParam = row.TriggerParam;
    return copy.ExtendIds();
}

// The place that refused food, and what lies on it.
bool FitsMistake(const GuideEntry& row, const std::vector<int>& tried, const GuidePointer& at) {
    // TriggerParam must name both the food that was tried first and the place, in either order,
    // and ExtendParam exactly what lies there. With food 5 on place 7 that holds 3, a row with
    // "7", "5" and "3" fits.
    Handle<ProductContainer> place = at.Object ? at.Object->Get<ProductContainer>() : nullptr;
    return place && !tried.empty() &&
           AreAllIn({std::to_string(tried.front()), std::to_string(place->LinkedId())}, row.TriggerParam) &&
           AreSameIds(place->Ingredients(), row.ExtendIds());
}

// The value must hold the type that the case for its trigger reads, since the result of As is used
// unchecked: a list of words, a single id or a list of ids.
bool Fits(const GuideEntry& row, TriggerGuideType type, const Value& what, const GuidePointer& at) {
    using enum TriggerGuideType;
    switch (type) {
        // The panel may report more words than the row asks for: a row with "A" fits "A", "B"
        // here, but not in the next cases, which also compare the number of words.
        case FirstInPanel: return AreAllIn(row.TriggerParam, *what.As<std::vector<std::string>>());
        case CustomCondition:
        case InDialogue:
        case ShowEntry: {
            const auto& words = *what.As<std::vector<std::string>>();
            return words.size() == row.TriggerParam.size() && AreAllIn(row.TriggerParam, words);
        }
        case EnterScene:
            return !row.TriggerParam.empty() && HasWord(*what.As<std::vector<std::string>>(), row.TriggerParam[0]);
        case EnterGameScene: {
            int id = *what.As<int>();
            // A reported 0 stands for the level that LevelInfo holds at the moment.
            return row.FirstTriggerId() == (id ? id : PersistentObjectLocator::Get<LevelInfo>().LevelId());
        }
        case FinishDialogue: return row.FirstTriggerId() == *what.As<int>();
        case PassedGuide:
            return row.FirstTriggerId() == *what.As<int>() && Guides().CheckGuideComplete(*what.As<int>());
        case ChangeSideNotComplate: return HasWord(row.TriggerParam, std::to_string(*what.As<int>()));
        case CookingStepError: return FitsMistake(row, *what.As<std::vector<int>>(), at);
        case ProductNotComplete: {
            const auto& ids = *what.As<std::vector<int>>();
            return !ids.empty() && AreSameIds(ids, TriggerIds(row));
        }
        case FoodBurned:
        case EnterHome:
        case GetTips:
        case OpenModifyNameWindow: return true;
        // Such a step is reached through the NextId of the one before it, not through an event.
        case FinishLastGuide:
        case End: break;
    }
    return false;
}

// Answers false only when the first highlight clearly has nothing to do: its building isn't there,
// or a rule for its kind turns the target down. No highlight, no rule for the kind or no target
// found counts as true.
bool WouldHandFindWork(const GuideEntry& row) {
    if (row.HighLights.empty() || row.HighLights[0].TargetPath.empty() || !row.HighLights[0].TriggerClick) return true;
    const HighLight& light = row.HighLights[0];
    if (light.TargetPath.starts_with("Building_") && !SceneObject::FindActive(light.TargetPath))
        return false;  // it stands in another town
    const auto& rules = Registered<GuideAnswer>::All();
    if (std::ranges::none_of(rules, [&](const GuideAnswer& rule) { return rule.Kind == light.GUIType; })) return true;
    Handle<SceneObject> target = SceneObject::FindActive(light.TargetPath);
    return !target || std::ranges::all_of(rules, [&](const GuideAnswer& rule) {
        return rule.Kind != light.GUIType || rule.Answers(target);
    });
}

bool IsKitchenClosed() {
    Handle<LevelManager> level = LevelManager::Instance();
    return level && level->Status() == LevelStatus::Finish;
}

}  // namespace

// Only the first call does anything. Until then Report ignores all events.
void GuideManager::Init() {
    if (std::exchange(_isInitialized, true)) return;
    if (Settings::GetNumber("SkipLessons", 0) != 0) DebugProfile::IsSkipAllGuide = true;
    Reset();
}

void GuideManager::Reset() {
    _guideProfile = Profile<GuideProfile>();
    // Who has won a level knows how to cook: an older save, or one whose first lesson broke off at its very end. After
    // more of them he also knows where, and may live in another town.
    const int won = Profile<RestaurantProfile>()->LevelId;
    // The profile must be set before this, as ForceGuideFinished reads it. Nothing won leaves the
    // step alone, the first level lifts it to Town at least, and anything beyond ends the first
    // hour.
    if (!ForceGuideFinished() && won > Levels::First)
        SetGuideStep(MaxForceGuideId);
    else if (!ForceGuideFinished() && won > 0 && GuideStep() < Lessons::Town)
        SetGuideStep(Lessons::Town);
    InitTriggerData();
}

// The lists keep the order of the table. Choose takes the first row that fits, so an earlier row
// goes before a later one.
void GuideManager::InitTriggerData() {
    _triggerGuideList.clear();
    for (const GuideEntry& row : Config<GuideConfig>().AllEntries()) {
        // Steps of the first hour are left out because Report finds them through the checkpoint.
        bool waits = row.Flag != -1 && !row.IsForced() && row.TriggerType != TriggerGuideType::FinishLastGuide;
        if (waits && !CheckGuideComplete(row.Id)) _triggerGuideList[row.TriggerType].push_back(&row);
    }
}

int GuideManager::GuideStep() const {
    if (ForceGuideFinished()) return MaxForceGuideId;
    // A new save holds 0, which means that the first step is still to come.
    return _guideProfile->ForceGuideId == 0 ? FirstForceGuideId : _guideProfile->ForceGuideId;
}
void GuideManager::SetGuideStep(int id) {
    _guideProfile->SetForceGuideId(id);
}
// Without a save there is nobody to teach.
bool GuideManager::ForceGuideFinished() const {
    return !_guideProfile || DebugProfile::IsSkipAllGuide || _guideProfile->ForceGuideId == MaxForceGuideId;
}
bool GuideManager::CheckGuideComplete(int id) const {
    return !_guideProfile || _guideProfile->IsCompleted(id);
}
bool GuideManager::CheckForceGuide(int id) const {
    return _guideProfile->ForceGuideId == id;
}
bool GuideManager::CheckForceGuideFinishedById(int guideId) const {
    // This relies on ids that grow along the chain. The current step itself doesn't count as
    // finished.
    return ForceGuideFinished() || guideId < GuideStep();
}
bool GuideManager::CheckIsCookingStepErrorGuide() const {
    return _currentEntry && _currentEntry->TriggerType == TriggerGuideType::CookingStepError;
}

void GuideManager::Report(TriggerGuideType type, const Value& what, Callback callback, GuidePointer at) {
    if (!_isInitialized || DebugProfile::IsSkipAllGuide || SceneController::IsOnTheWay()) return;
    // One step at a time: an event that comes meanwhile is dropped, not kept for later.
    if (_currentEntry) return Logger::Warn("有引导在跑了  " + std::to_string(_currentEntry->Id), Channel);
    const auto& level = PersistentObjectLocator::Get<LevelInfo>();
    bool isInLevel = Scene::Active().Name().find(SharedConsts::SceneNameGameScene) != std::string::npos;
    if (isInLevel && level.LevelType == LevelType::RestaurantPK) return;  // the other player doesn't wait
    // It is kept until a view takes it over; the next report that gets this far replaces it.
    _triggerCallBack = std::move(callback);
    if (!ForceGuideFinished()) {
        const GuideEntry* checkpoint = Config<GuideConfig>().QueryById(GuideStep());
        // A checkpoint with this trigger settles the matter, even if it turns out not to fit; the
        // waiting lessons aren't asked then.
        if (checkpoint && checkpoint->TriggerType == type) return Choose(type, {checkpoint}, what, {});
        if (std::ranges::find(Mistakes, type) == std::end(Mistakes)) return;
    }
    Choose(type, _triggerGuideList[type], what, at);
}

// Goes through the rows in order and starts the first that fits, may be shown and teaches
// something new. A row that is merely unsuitable now stays for another time, but one whose content
// the player knows already is completed without being shown.
void GuideManager::Choose(TriggerGuideType type, const Rows& rows, const Value& what, const GuidePointer& at) {
    const GuideEntry* chosen = nullptr;
    std::vector<int> skipped;
    for (const GuideEntry* row : rows) {
        if (CheckGuideComplete(row->Id) || !Fits(*row, type, what, at)) continue;
        // A step that pauses the game has no place in a level that is over.
        if (row->NeedPauseGame && IsKitchenClosed()) continue;
        auto conditions = GuideRules<GuideCondition>(row->Id);
        if (!std::ranges::all_of(conditions, [](const auto* rule) { return rule->MayShow(); })) continue;
        if (!WouldHandFindWork(*row) || HasUsedUp(*row)) continue;
        if (!KnowsAlready(*row)) {
            chosen = row;
            break;
        }
        skipped.push_back(row->Id);
    }
    // This waits until the loop is done, because Complete erases from the very lists that rows may
    // refer to.
    for (int id : skipped) Complete(id, false);
    if (!chosen) return;
    // The place that refused food is not what the hand shall point at.
    GuidePointer target = type == TriggerGuideType::CookingStepError ? GuidePointer() : at;
    // A lesson that was seen but never completed comes back as a reminder. Steps of the first hour
    // are played in full each time.
    if (!chosen->IsForced() && _guideProfile->HasSeen(chosen->Id))
        Remind(*chosen, std::move(target));
    else
        PlayTriggerGuideAsync(chosen, std::move(target)).Detach();
}

void GuideManager::Remind(const GuideEntry& lesson, GuidePointer at) {
    // If any step of the chain would have been saved, the reminder completes the lesson, under the
    // id of its first step. Otherwise it may come again. A negative NextId is turned into 0, which
    // ends the walk just as well.
    for (const GuideEntry* step = &lesson; step; step = Config<GuideConfig>().QueryById(std::max(step->NextId, 0)))
        if (step->NeedSave) {
            Complete(lesson.Id, false);
            break;
        }
    LessonReminder::Show(lesson, std::move(at)).Detach();
}

// It explains what the player has done already.
bool GuideManager::KnowsAlready(const GuideEntry& row) const {
    return std::ranges::any_of(row.UnlessUpgraded, [](int id) {
        auto entity = Profile<RestaurantProfile>()->FindEntity(id);
        return entity && (entity->IsUpgrading || entity->Level > 1);
    });
}

Task<> GuideManager::PlayTriggerGuideAsync(const GuideEntry* entry, GuidePointer at) {
    if (_currentEntry) co_return;
    // A later step of the chain may be the one that is saved, and RecordStep then needs the id
    // that set the lesson off.
    _curGuideTriggerId = entry->Id;
    Logger::Info("触发引导:" + std::to_string(entry->Id), Channel);
    // The step is made current before the first wait, so that an event during the opening of the
    // window can't start a second lesson.
    ShowNext(*entry);
    if (entry->TriggerType == TriggerGuideType::OpenModifyNameWindow) {
        // This step has no overlay; the window for the name takes its place, and the step is over
        // before that opens.
        Complete(false);
        co_await Windows().Open("ModifyNameWindow", {});
        co_return;
    }
    Handle<GuideView> view;
    try {
        view = co_await Windows().Open<GuideView>();
    } catch (const std::exception&) {  // the log has it; without its window a lesson must not hold the game up
    }
    // Nothing is recorded, so the lesson can come another time, and the way is free for others.
    if (!view) co_return Forget();
    view->SetAlwaysOnTop(true);
    // The callback is moved out here, so it can't be passed on to a later lesson as well.
    view->JumpGuide(*entry, std::exchange(_triggerCallBack, {}), std::move(at));
}

void GuideManager::GiveGifts(const GuideEntry& step) {
    if (step.Gifts.empty() || !_guideProfile->TryGrant(step.Id)) return;
    for (const GuideGift& gift : step.Gifts) {
        if (gift.Item == CurrencyConfig::Gold)
            Profile<CurrencyProfile>()->AddCityCoin(gift.Amount, "GuideView");
        else if (gift.Item == CurrencyConfig::DressCoin)
            Profile<CurrencyProfile>()->AddCurrencyNumById(gift.Item, gift.Amount);
        else
            Profile<ConsumablesProfile>()->AddConsumable(gift.Item, gift.Amount);
    }
    // One message after the last gift is enough, and its listeners find the full amounts.
    Messages().DispatchMessage(MessageKey::ShortcutTool_CountChanged);
}

// A lesson whose gift has been given and spent would ask for something that the player no longer
// has. Only consumables count; gold and other currencies have no row in that table.
bool GuideManager::HasUsedUp(const GuideEntry& step) const {
    auto isGone = [](const GuideGift& gift) {
        return Config<ConsumablesConfig>().QueryById(gift.Item) &&
               Profile<ConsumablesProfile>()->GetCount(gift.Item) < 1;
    };
    return _guideProfile->HasGranted(step.Id) && std::ranges::any_of(step.Gifts, isGone);
}

void GuideManager::ShowNext(const GuideEntry& entry) {
    _currentEntry = &entry;
    Logger::Info("切换引导至" + std::to_string(entry.Id), Channel);
}

// Has to be asked before Complete, which clears the current step.
const GuideEntry* GuideManager::GetNextGuide() const {
    return _currentEntry && _currentEntry->NextId > 0 ? Config<GuideConfig>().QueryById(_currentEntry->NextId)
                                                      : nullptr;
}

void GuideManager::Complete(bool isSkip) {
    if (!_currentEntry) return;
    const GuideEntry& step = *_currentEntry;
    // A skip is recorded even for a step that isn't marked for saving, or the skipped lesson would
    // come again.
    if (step.NeedSave || isSkip) RecordStep(step.Id, isSkip);
    if (!step.EventName.empty())
        AnalyticsTracking::Instance().LogEvent(EventFirstTutorial{.Step = step.Id, .StepName = step.EventName});
    // Cleared last: a listener who reports an event while the step is being recorded is still
    // turned away.
    _currentEntry = nullptr;
}

void GuideManager::RecordStep(int id, bool isSkip) {
    if (id <= LastForcedStep) {
        CheckNextForceGuide(id);
        Messages().DispatchMessage(MessageKey::Guide_Complete, id, isSkip);
    } else if (int trigger = std::exchange(_curGuideTriggerId, -1); trigger > 0) {
        Complete(trigger, isSkip);
        if (const GuideEntry* lesson = Config<GuideConfig>().QueryById(trigger))
            for (int known : lesson->AlsoTeaches)
                if (!CheckGuideComplete(known)) Complete(known, isSkip);
    } else {
        Logger::Error("引导完成，但是没有找到触发ID:" + std::to_string(id), Channel);
    }
}

void GuideManager::SetSeen(int trigger) {
    // Steps of the first hour get no mark, as Choose never turns them into reminders.
    if (trigger > LastForcedStep) _guideProfile->SetSeen(trigger);
}

void GuideManager::Forget() {
    _currentEntry = nullptr;
}

void GuideManager::Complete(int id, bool isSkip) {
    if (!_guideProfile) return;
    _guideProfile->Completed(id);
    Messages().DispatchMessage(MessageKey::Guide_Complete, id, isSkip);
    // The message goes out while the row is still listed; a search started by a listener passes
    // over it because the profile has it as completed already.
    for (auto& [type, rows] : _triggerGuideList)
        std::erase_if(rows, [id](const GuideEntry* row) { return row->Id == id; });
    Logger::Info("记录触发ID:" + std::to_string(id), Channel);
}

void GuideManager::ResetAGuide(int id) {
    const GuideEntry* row = Config<GuideConfig>().QueryById(id);
    if (!row) {
        Logger::Error("ResetAGuide isNull!!! id = " + std::to_string(id), Channel);
        return;
    }
    Rows& rows = _triggerGuideList[row->TriggerType];
    // Adding the row twice is avoided. A row that comes back goes to the end of its list, behind
    // the others, until the lists are built again.
    if (std::ranges::find(rows, row) == rows.end()) rows.push_back(row);
    _guideProfile->ResetAGuide(id);
}

void GuideManager::CheckNextForceGuide(int finished) {
    const GuideEntry* step = Config<GuideConfig>().QueryById(finished);
    // Most steps can leave GoesOnAt at 0, and then the checkpoint stays. If only the third of
    // three steps sets it, a player who leaves during the second starts again at the first.
    if (step && step->GoesOnAt) SetGuideStep(step->GoesOnAt);
    Logger::Info(Format(" 强制引导{0}完成，下一步强制引导为:{1}", finished, GuideStep()), Channel);
}

bool GuideManager::CheckAndPreSetForceGuideScene() {
    return !ForceGuideFinished() && PreSetForceGuideScene(GuideStep());
}

// Where a lesson spans several steps, it begins again.
void GuideManager::CheckForceFailBack(int id) {
    // Breaking off anywhere up to the name begins the first hour anew.
    if (id <= Lessons::FirstName) SetGuideStep(FirstForceGuideId);
    if (id < Lessons::Town || id > Lessons::LastOfTown) return;
    SetGuideStep(Lessons::Town);
    if (id == Lessons::Town) return;  // nothing has been spent on the home yet
    // Tasks, furnishings and decoration coins go back together; if one of them stayed, the
    // repeated lesson would begin with a home and a purse that don't match.
    Profile<DecorationTaskProfile>()->Reset();
    Profile<DecorationProfile>()->ResetProfile();
    Profile<CurrencyProfile>()->RestDecorateCoin();
}

bool GuideManager::PreSetForceGuideScene(int id) {
    CheckForceFailBack(id);
    // The step is read again instead of using id, since CheckForceFailBack may just have moved it.
    switch (GuideStep()) {
        case FirstForceGuideId: GoToScene(SharedConsts::SceneNameDressUp); return true;
        case Lessons::FirstLevel: {
            auto& level = PersistentObjectLocator::Get<LevelInfo>();
            level.LevelType = LevelType::Normal;
            level.SetLevelId(Levels::First);
            GoToScene(SharedConsts::SceneNameGameScene);
            return true;
        }
        case Lessons::Town: GoToScene(SharedConsts::SceneNameMainTown); return true;
        // No scene of its own belongs to this step, so the caller has to choose where to go.
        default: return false;
    }
}

}  // namespace Game
