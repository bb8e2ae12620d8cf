// The title with its stars, the heroine and the pet, and how special levels show what they have brought.
#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/GameWin/GameSettleBoard.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"

namespace Game {

static constexpr const char* Effect = "Assets/Game/Effect/RestaurantEffect/prefab/Effect_UI_GameWin.txt";
static constexpr const char* Titles = "Assets/Game/Restaurants/Common/Prefabs/GameWin/";
static constexpr float PetUnits = 125;
// Picture first, then number: a goal of 300 becomes the goal's icon followed by "300".
static constexpr std::string_view Asked = "<img src='{0}' width='52' height='52'/> {1}";

static Tween Grow(Handle<UIObject> object, float seconds) {
    return Tween::FromTo<float>(object.Life(), 0, 1, seconds, [object](float share) { object->SetScale(share); });
}

// A run of waves that ended too early is shown here as well, but nobody celebrates it.
static bool HadToClose(const Handle<LevelManager>& level) {
    // Other levels' managers don't cast, so for them the answer is no.
    auto challenge = level.As<AmusementParkManager>();
    return challenge && !challenge->IsPassLevel();
}

// The title

Task<Handle<SceneObject>> GameWinWindow::GetWinTitleSkeleton() {
    // The rules name the title. A challenge that ended early replaces both title and text; one
    // that was passed changes only the text.
    std::string title = _level->Rules().WinTitle, text = "LEVEL_WON";
    if (HadToClose(_level)) {
        title = "GameOverTitle";
        text = "LEVEL_WON_CHALLENGE_OVER";
    } else if (_level.As<AmusementParkManager>()) {
        text = "LEVEL_WON_CHALLENGE";
    }
    _compPanel->Need("Title")->SetText(StringUtils::GetLocalizedString(text));
    return AssetsManager::Instance().LoadAndInstanceAsync(Titles + title + ".txt");
}

Handle<UIHolder> GameWinWindow::AddObj2GComponent(Handle<SceneObject> object, Handle<UIComponent> target, int index) {
    Handle<UIHolder> holder = new UIHolder(object);
    // A negative index puts it on top, behind the last child; otherwise it lies directly below the
    // child that had that index.
    target->Insert(holder, index < 0 ? target->ChildCount() : index);
    holder->Center(true);
    return holder;
}

Task<> GameWinWindow::CustomShowAnimation() {
    if (HadToClose(_level)) {
        for (const char* balloons : {"BalloonsLeft", "BalloonsRight"}) _compPanel->Need(balloons)->SetAlpha(0);
    } else if (auto effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(Effect)) {
        AddObj2GComponent(effect, Content());
    }
    // A title that can't be loaded is left out, and the panel still opens.
    if (Handle<SceneObject> title = co_await GetWinTitleSkeleton()) {
        Handle<UIHolder> holder = AddObj2GComponent(title, Content());
        _title = title->GetInChildren<SkeletalAnimation>();
        co_await PlayTitle();
        // From here on the rewards lie over it.
        Handle<SceneObject> shown = holder->Detach();
        // The object was detached first, so disposing of the holder doesn't take the title with
        // it.
        holder->Dispose();
        AddObj2GComponent(shown, _compPanel, _compPanel->IndexOf(*_rewardNode));
    }
    ShowPanel();
    UIWindowView::DoShowAnimation();
}

// Ends with the first of its clips; the others go on.
Task<> GameWinWindow::PlayTitle() {
    // With stars the clips depend on the scores: from 1 to 3 it plays "Show_1_3", "Move3" and
    // "Idle3". Without an improvement "Move3" comes first and is the clip that is waited for.
    std::vector<std::string> clips{"Show", "Move", "idle"};
    if (_level->Rules().HasStars) {
        std::string before = std::to_string(_level->HistoryLevelScore), now = std::to_string(_level->LevelScore);
        clips = {"Move" + now, "Idle" + now};
        if (_level->LevelScore > _level->HistoryLevelScore) clips.insert(clips.begin(), "Show_" + before + "_" + now);
    }
    // Sounds come from the animation's own events. A name that matches no effect plays None, and a
    // skipped title stays silent.
    _title->SetEvent({this, [this](const SkeletonEvent& event) {
                          if (event.Name == "sound" && !IsSkipAnimation)
                              PlaySound(EnumValue<SoundEffect>(event.Text).value_or(SoundEffect::None));
                      }});
    if (IsSkipAnimation) _title->SetTimeScale(SkippingSpeed);
    _title->AddAnimationQueue(clips, true);
    // Also ends when the title is destroyed or another clip has taken over, so a missed end can't
    // block the panel.
    co_await While([title = _title, first = clips.front()] {
        return title && title->PlayingAnimation() == first && !title->IsAtEnd();
    });
    // Back to normal speed, or the idle loop would keep racing after a skip.
    if (_title) _title->SetTimeScale(1);
}

void GameWinWindow::ShowPanel() {
    if (_level->Rules().HasStars) ShowLevelScoreGoal();
    _compPanel->SetVisible(true);
    _compPanel->Transition("ShowRole").Play();
}

// What each star has asked for.
void GameWinWindow::ShowLevelScoreGoal() {
    std::vector<int> goals = _level->LevelInfo()->LevelGoalValue();
    for (size_t i = 0; i < goals.size(); ++i) {
        Handle<UIObject> text = _compPanel->Find("StarValue_" + std::to_string(i + 1));
        // Goals without a text of their own are passed over, so the list may be longer than the
        // stars. Names count from 1: goal 0 belongs to "StarValue_1".
        if (!text) continue;
        text->SetText(Format(Asked, GoalIcons::UrlOf(*_level->LevelInfo()), goals[i]));
        // Shrunk before it becomes visible, or it would stand at full size during the 0.8 s delay.
        text->SetScale(0);
        text->SetVisible(true);
        Grow(text, 0.2f).SetDelay(0.8f);
    }
}

// Who stands beside it

Task<> GameWinWindow::BuildRud() {
    const char* mood = HadToClose(_level) ? "GameFail" : "GameWin";
    // The page changes only once she really stands there; otherwise the panel keeps its present
    // layout.
    if (!co_await _heroine.ShowIn(_compPanel->Need<UIGraph>("RudSkeletonRoot"), mood)) co_return;
    _heroine.MakeRoomForWings(Content()->Width());
    _compPanel->SelectPage("Role", "heroine");
}

Task<> GameWinWindow::BuildPet() {
    int pet = _level->LevelInfo()->PetId;
    // No pet went along. As with the heroine, the page is left alone if nothing can be shown.
    if (pet <= 0) co_return;
    _pet = co_await PetDressUpController::Create(pet, PetPlace, PetUnits);
    if (!_pet) co_return;
    _pet->PlayFeedAnimation(true);
    _compPanel->SelectPage("Pet", "pet");
}

// Special levels

Task<> GameWinWindow::ShowChallengeWin() {
    // Only for wave challenges: the cast is used unchecked.
    int wave = _level.As<AmusementParkManager>()->CurWave();
    Handle<UIComponent> box = _compPanel->Need<UIComponent>("CompWave");
    box->Need("TextWave")->SetText(std::to_string(wave));
    co_await Seconds(0.5);
    if (wave > 0) {
        box->SetVisible(true);
        // The box rises 500 from where it stands, from Y 900 to 400 for example.
        float from = box->Y();
        Tween::FromTo<float>(box.Life(), from, from - 500, 0.3f, [box](float y) { box->SetY(y); });
        Handle<UIObject> back = box->Need("GoldBG");
        // Delay and fade take 0.2 s together, so the rewards start while the box is still on the
        // last 0.1 s of its way.
        co_await Tween::FromTo<float>(back.Life(), 0, 1, 0.1f, [back](float alpha) { back->SetAlpha(alpha); })
            .SetDelay(0.1f)
            .WaitForEnd();
    }
    co_await ShowRewards();
    // After a run without a wave the box hasn't been shown yet; it appears here without a motion.
    box->SetVisible(true);
    ShowContinue();
}

Task<> GameWinWindow::ShowFishingLevelWin() {
    co_await Seconds(0.5);
    PlaySound(SoundEffect::OpenMenu);
    co_await ShowRewards();
    // Comes after the rewards, because it marks them as shown and a closing window waits for that
    // mark.
    ShowContinue();
}

}  // namespace Game
