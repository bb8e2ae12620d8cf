// The steps of the tutorial. A row says what sets a step off, what the overlay shows, what the player does to finish
// it, and which step follows. Ids up to 3220000 are the first hour's chain, the others wait for their moment.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

ENUM(TriggerGuideType, FirstInPanel, EnterGameScene, FinishLastGuide, FoodBurned, EnterHome, EnterScene, GetTips,
     OpenModifyNameWindow, FinishDialogue, CustomCondition, CookingStepError, ProductNotComplete, InDialogue,
     PassedGuide, ShowEntry, ChangeSideNotComplate, End)
ENUM(GuideActionType, Dialogue, ClickMask, ClickButton, DoubleClickButton, PressButton, DelayAutoClose)
ENUM(MaskColor, Transparent, Black)
ENUM(MaskType, Circle, Rect)
ENUM(HandType, None, Click, DoubleClick, UnderClick, UnderDoubleClick, Press)
ENUM(GUIType, Toolkit, SceneUi, Cooking, Building, ChristmasMapLevelButton)

// A hole in the mask.
struct HighLight {
    Game::GUIType GUIType = Game::GUIType::Toolkit;
    int WhiteCircle = 0;  // 1: with the circling light
    Game::MaskType MaskType = Game::MaskType::Circle;
    std::string TargetPath;     // "Window/Child/3", or a scene object's name or path
    bool TriggerClick = false;  // the step's touch goes there
    Game::HandType HandType = Game::HandType::None;
    std::vector<float> HandFixPos, HighLightSize, HighLightFixPos;  // x and y each
    bool NeedAutoScroll = false;
    RECORD(HighLight, GUIType, WhiteCircle, MaskType, TargetPath, TriggerClick, HandType, HandFixPos, HighLightSize,
           HighLightFixPos, NeedAutoScroll)
};

struct GuideDialogue {
    bool HaveDialogue = false;
    int RolePosType = 0;  // 0: on the left
    std::string RoleName;
    int BubblePos = 4;  // 0 to 3: the corners; 5: the right of the upper edge; 6: the lower edge; else the middle
    std::string TextId;
    RECORD(GuideDialogue, HaveDialogue, RolePosType, RoleName, BubblePos, TextId)
};

// A guest whom a lesson seats, with the step's dishes as his order.
struct GuideGuest {
    int Seat = 0;
    float Mood = -1;   // how much of his patience is left, up to 1; -1: all
    int Customer = 0;  // who it is; 0: anybody
    RECORD(GuideGuest, Seat, Mood, Customer)
};

// What lies ready on the work table when the step begins.
struct GuideServing {
    std::string Place;
    int Dish = 0;
    RECORD(GuideServing, Place, Dish)
};

struct GuideGift {
    int Item = 0, Amount = 0;
    RECORD(GuideGift, Item, Amount)
};

struct GuideEntry : DataEntry {
    int Flag = 0;  // -1: never set off by an event
    int NextId = 0;
    bool NeedSave = false;
    bool CanSkip = false;
    Game::MaskColor MaskColor = Game::MaskColor::Transparent;
    TriggerGuideType TriggerType = TriggerGuideType::FinishLastGuide;
    std::vector<std::string> TriggerParam;
    std::vector<std::string> ExtendParam;  // dishes that a guest orders; of a mistake: what lies there already
    std::vector<GuideGuest> Guests;        // who orders them, when it isn't one on the first seat
    std::vector<GuideServing> Served;
    std::vector<GuideGift> Gifts;     // once, to try something with
    bool AwaitsFood = false;          // shown when the food that it points at is done
    std::vector<int> UnlessUpgraded;  // devices and ingredients: who has improved one knows what it tells
    std::vector<int> AlsoTeaches;     // lessons that explain the same
    int GoesOnAt = 0;                 // where the first hour is taken up again after this step; -1: it is over
    GuideActionType ActionType = GuideActionType::Dialogue;
    float WaitTimeTypeForAutoClose = 0;  // 0: seconds; 1 and 2: a device's cooking time, or half of it
    std::string WaitTimeParametersForAutoClose;
    bool NeedPauseGame = false;
    GuideDialogue Dialogue;
    std::vector<HighLight> HighLights;
    float WaitTime = 0;  // seconds before it shows
    bool CanClickMask = false;
    std::string EventName;  // for the statistics
    CLASS(GuideEntry, DataEntry, Flag, NextId, NeedSave, CanSkip, MaskColor, TriggerType, TriggerParam, ExtendParam,
          Guests, Served, Gifts, AwaitsFood, UnlessUpgraded, AlsoTeaches, GoesOnAt, ActionType,
          WaitTimeTypeForAutoClose, WaitTimeParametersForAutoClose, NeedPauseGame, Dialogue, HighLights, WaitTime,
          CanClickMask, EventName)

    bool IsForced() const { return Id <= 3'220'000; }
    std::vector<int> ExtendIds() const;
    int FirstTriggerId() const;  // 0 when the first parameter is no number
    bool SeatsGuests() const { return TriggerType != TriggerGuideType::CookingStepError && !ExtendParam.empty(); }
};

class GuideConfig : public DataCollection<GuideEntry> {
public:
    void Check(TableCheck& check) const override;
    CLASS(GuideConfig, DataCollection<GuideEntry>)
};

}  // namespace Game
