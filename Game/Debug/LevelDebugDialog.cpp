/*
 * Shows a level's numbers in text fields and writes them back when they are confirmed. Open builds
 * the single dialog, pauses a running level and calls Initialize, which fills the fields from
 * ChosenLevel and its kitchen. SetInfo reads them back and changes level and devices in one go.
 * ImportLevelInfo and ClearInfo pick another level and fill the fields anew, though an import
 * during a level loads the game scene instead.
 */
#include "Game/Debug/LevelDebugDialog.h"

#include <algorithm>
#include <sstream>

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Debug/DebugPart.h"
#include "Game/Debug/Developers.h"
#include "Game/Restaurant/Manager/DynamicDifficulty.h"
#include "Game/Restaurant/Manager/LevelController.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

UI_CLASS(LevelDebugDialog);

namespace {

// Nothing here empties it on closing: Open, IsOpen and CloseNow count on the handle testing false
// once its dialog is gone.
Handle<LevelDebugDialog> g_open;

// Ties a pair of limits to two text fields. "Wait" becomes MinWaitInput and MaxWaitInput, so a
// name must match the fields in the UI package. ShowLevel and SetInfo both walk the table; the
// combo limits are read as whole numbers and handled apart.
struct Range {
    const char* Name;
    double Orders::*Min;
    double Orders::*Max;
};
constexpr Range Ranges[] = {{"Wait", &Orders::MinWait, &Orders::MaxWait},
                            {"Spawn", &Orders::MinSpawn, &Orders::MaxSpawn},
                            {"Density", &Orders::MinDensity, &Orders::MaxDensity},
                            {"Tips", &Orders::MinTips, &Orders::MaxTips},
                            {"Cmplx", &Orders::MinCmplx, &Orders::MaxCmplx},
                            {"Cpd", &Orders::MinCpd, &Orders::MaxCpd},
                            {"HeartPerOrder", &Orders::MinHeartPerOrder, &Orders::MaxHeartPerOrder}};

constexpr int ExtraLevels = 52;  // what their ids begin with

}  // namespace

Task<Handle<LevelDebugDialog>> LevelDebugDialog::Open(bool isAutoHide) {
    if (g_open) co_return g_open;
    co_await ToolkitUtils::AddPackage("UI/", "DebugWindowPackage");
    // Asked again because another Open may have made the dialog while this one waited for the
    // package.
    if (!g_open) g_open = UIPackage::Create<LevelDebugDialog>("ui://DebugWindowPackage/LevelDebugDialog");
    if (!g_open) co_return nullptr;
    constexpr int OverTheTouchMask = 50;
    g_open->SetSortingOrder(OverTheTouchMask);
    UIRoot::Get().Add(g_open);
    g_open->MakeFullScreen();
    g_open->_isAutoHide = isAutoHide;
    // False without a level or when the change is refused, and then OnDispose leaves the level's
    // status alone.
    g_open->_hasPaused = Level() && Level()->ChangeStatus(LevelStatus::Paused);
    g_open->Initialize();
    co_return g_open;
}

bool LevelDebugDialog::IsOpen() {
    return static_cast<bool>(g_open);
}

void LevelDebugDialog::CloseNow() {
    if (g_open) g_open->Dispose();
}

void LevelDebugDialog::Constructed() {
    _body = Need<UIComponent>("Body");
    DebugPart::Translate(*_body);
    DebugPart::On(*_body, "BtnOk", [this] { SetInfo(); });
    DebugPart::On(*_body, "BtnImport", [this] { ImportLevelInfo(); });
    DebugPart::On(*_body, "BtnClearInfo", [this] { ClearInfo(); });
    DebugPart::On(*_body, "BtnClose", [this] { Dispose(); });
}

void LevelDebugDialog::OnDispose() {
    // At teardown UISystem may be gone before the dialog, and then there are no touches to give
    // back.
    if (PersistentObjectLocator::Has<UISystem>()) Windows().EnableTouch();
    if (_hasPaused && Level()) Level()->ChangeStatus(LevelStatus::Running);
}

void LevelDebugDialog::Initialize() {
    Windows().DisableTouch();
    LevelInfo& level = ChosenLevel();
    // A level chosen before is kept. If the next one brings no controller either, the method stops
    // before ShowLevel, which dereferences it.
    if (!level.LevelController) level.SetLevelId(Profile<RestaurantProfile>()->GetNextLevelId(false));
    _body->Need("BtnClearInfo")->SetEnabled(!Level());  // nobody cooks in a kitchen that is being cleared
    Show("Trouble", "");
    if (!level.LevelController) return Show("Trouble", DebugPart::Say("没有关卡"));
    ShowLevel();
    ShowKitchen();
}

void LevelDebugDialog::Show(const std::string& field, const std::string& text) {
    _body->Need(field)->SetText(text);
}

void LevelDebugDialog::ShowLevel() {
    const LevelInfo& level = ChosenLevel();
    const LevelEntry& row = level.Row();
    const LevelController& numbers = *level.LevelController;
    const DynamicDifficulty& difficulty = DynamicDifficulty::Instance();
    Show("BasePointsText", ToText(difficulty.BasePoints()));
    Show("BalancePointsText", ToText(difficulty.BalancePoints()));
    Show("ControlPointsText", ToText(difficulty.ControlPoint()));
    const auto played = Profile<PlayerBehaviorProfile>()->QueryMissionById(row.Id);
    Show("WinsText", Format("{0}", played ? played->MissionCompletedCount : 0));
    Show("FailsText", Format("{0}", played ? played->MissionFailedCount : 0));

    std::string goals;
    // Goals 20 and 35 become "20,35", the form that ReadGoals splits again.
    for (int goal : row.LevelGoalValue()) goals += (goals.empty() ? "" : ",") + std::to_string(goal);
    Show("LevelIdInput", std::to_string(row.Id));
    Show("GoalInput", goals);
    Show("Time", std::to_string(row.Limits.Timer));
    Show("DiffInput", std::to_string(row.Diff));
    Show("PetInput", std::to_string(level.PetId));
    for (const Range& range : Ranges) {
        Show(Format("Min{0}Input", range.Name), ToText(row.Orders.*range.Min));
        Show(Format("Max{0}Input", range.Name), ToText(row.Orders.*range.Max));
    }
    Show("MinComboInput", std::to_string(row.Orders.MinCombo));
    Show("MaxComboInput", std::to_string(row.Orders.MaxCombo));

    Show("WaitText", ToText(numbers.WaitTime));
    Show("SpawnText", ToText(numbers.Spawn));
    Show("DensityText", ToText(numbers.TargetDensity));
    Show("ComboText", std::to_string(numbers.TargetCombo));
    Show("TipsText", ToText(numbers.TipsRate));
    if (row.LevelGoal() == LevelGoal::Like) Show("PlusGoalText", std::to_string(numbers.OrderNum()));
    if (row.LevelGoal() == LevelGoal::Dish) Show("PlusGoalText", std::to_string(numbers.DishNum()));
}

static std::shared_ptr<RestaurantEntry> Kitchen() {
    return Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(ChosenLevel().Region());
}

void LevelDebugDialog::ShowKitchen() {
    auto list = _body->Need<UIList>("WorkTableRoot");
    list->ReturnAll();
    const std::shared_ptr<RestaurantEntry> kitchen = Kitchen();
    for (RestaurantEntry::Entities* things : {&kitchen->Ingredients, &kitchen->Devices}) {
        // Sorts the kitchen's own lists, not copies, so their order in the restaurant's entry
        // changes as well.
        std::ranges::sort(*things, {}, [](const auto& thing) { return thing->Id; });
        for (const auto& thing : *things) {
            auto row = list->AddItem().As<UIComponent>();
            // SetInfo finds the thing again by this number, so the label has to stay a bare id.
            row->Need("Text")->SetText(std::to_string(thing->Id));
            row->Need("Input")->SetText(std::to_string(thing->Level));
        }
    }
}

// Doesn't stop at a bad field but notes its name, if it is the first, and returns 0, so _trouble
// must be looked at before the result is used. The container is a parameter because each kitchen
// row has its own Input.
int LevelDebugDialog::ReadWhole(const std::string& field, const UIComponent& in) {
    const std::optional<int> number = DebugPart::NumberIn(in, field);
    if (!number && _trouble.empty()) _trouble = field;
    return number.value_or(0);
}
double LevelDebugDialog::ReadDecimal(const std::string& field) {
    const std::optional<double> number = ReadDouble(_body->Need(field)->Text());
    if (!number && _trouble.empty()) _trouble = field;
    return number.value_or(0);
}
// Splits at commas: "20,35" gives {20, 35}, and a last comma, as in "20,", adds nothing. A piece
// that is no number counts as 0 and as trouble; so does an empty field.
std::vector<int> LevelDebugDialog::ReadGoals() {
    std::vector<int> goals;
    std::istringstream text(_body->Need("GoalInput")->Text());
    for (std::string piece; std::getline(text, piece, ',');) {
        const std::optional<int> goal = ReadInt(piece);
        // Overwrites without asking, which keeps the first trouble only because SetInfo calls
        // ReadGoals before the other readers.
        if (!goal) _trouble = "GoalInput";
        goals.push_back(goal.value_or(0));
    }
    if (goals.empty()) _trouble = "GoalInput";
    return goals;
}

// All or nothing: everything is read before anything changes.
void LevelDebugDialog::SetInfo() {
    LevelInfo& level = ChosenLevel();
    if (!level.LevelEntry()) return;
    _trouble.clear();
    // A copy, so that a bad field further down leaves the real row as it was; the wanted device
    // levels are collected in a list for the same reason.
    LevelEntry row = level.Row();
    row.SetLevelGoalValue(ReadGoals());
    row.Limits.Timer = ReadWhole("Time", *_body);
    for (const Range& range : Ranges) {
        row.Orders.*range.Min = ReadDecimal(Format("Min{0}Input", range.Name));
        row.Orders.*range.Max = ReadDecimal(Format("Max{0}Input", range.Name));
    }
    row.Orders.MinCombo = ReadWhole("MinComboInput", *_body);
    row.Orders.MaxCombo = ReadWhole("MaxComboInput", *_body);
    row.Diff = ReadWhole("DiffInput", *_body);
    const int pet = ReadWhole("PetInput", *_body);
    std::vector<std::pair<std::shared_ptr<UpgradableEntityEntry>, int>> levels;
    const std::shared_ptr<RestaurantEntry> kitchen = Kitchen();
    for (const Handle<UIObject>& item : _body->Need<UIList>("WorkTableRoot")->Children()) {
        const auto line = item.As<UIComponent>();
        const int id = ReadInt(line->Need("Text")->Text()).value_or(0), wanted = ReadWhole("Input", *line);
        auto thing = kitchen->QueryDeviceEntity(id);
        if (!thing) thing = kitchen->QueryIngredientEntity(id);
        // A level out of range is pulled in, not refused: with a MaxLevel of 3, a 7 becomes 3 and
        // a 0 becomes 1. The inner max is there because clamp needs an upper bound no smaller than
        // the lower.
        if (thing) levels.emplace_back(thing, std::clamp(wanted, 1, std::max(1, thing->MaxLevel())));
    }
    if (!_trouble.empty()) return Show("Trouble", _trouble + DebugPart::Say(" 无法读取"));

    *level.LevelEntry() = row;
    level.PetId = pet;
    for (auto& [thing, wanted] : levels) thing->Level = wanted;
    Show("Trouble", "");
    // Dispose gives touches back through OnDispose; a dialog that stays has to do it here, and a
    // level it paused still waits until it is closed.
    if (_isAutoHide)
        Dispose();
    else
        Windows().EnableTouch();
}

void LevelDebugDialog::ImportLevelInfo() {
    const std::optional<int> id = DebugPart::NumberIn(*_body, "LevelIdInput");
    if (!id) return;
    // 52001003 / 1'000'000 is 52, an extra level; 21001004 gives 21. Extra ids are neither looked
    // up in LevelConfig nor passed to ChangeLevelId.
    const bool isExtra = *id / 1'000'000 == ExtraLevels;
    if (!isExtra && !Config<LevelConfig>().QueryById(*id)) return Show("Trouble", DebugPart::Say("没有这一关"));
    if (!isExtra) Profile<RestaurantProfile>()->ChangeLevelId(*id);
    Developers::ChooseLevel(*id, isExtra ? LevelType::Extra : LevelType::Normal);
    if (!Level()) return Initialize();
    // The kitchen on the screen is another level's.
    _hasPaused = false;
    // With _hasPaused cleared, OnDispose doesn't set the old level running again before the scene
    // changes.
    Dispose();
    GoToScene(SharedConsts::SceneNameGameScene);
}

// If the profile's ClearInfo returns false, the chosen level and the fields stay. Otherwise the
// next level is asked for after the clearing, as progress has changed.
void LevelDebugDialog::ClearInfo() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    if (!progress->ClearInfo()) return;
    ChosenLevel().SetLevelId(progress->GetNextLevelId(false));
    Initialize();
}

}  // namespace Game
