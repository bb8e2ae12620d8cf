/*
 * Reveals the scores of an outfit part by part and moves the two panels of a contest. A panel's
 * InitUI gathers the clothing, takes the total and hands the ids to its DUTaskScoreReveal, which
 * gives each part's score to an item. Play then starts the items at a fixed pace and reports a
 * running sum as their numbers begin to count. A skip puts each item into its final picture, and
 * its flags stop the coroutines that are still waiting. The positions of a panel are derived from
 * its scene, so they can be worked out again at any moment.
 */
#include "Game/DressUpTask/UI/DUTaskScoreItems.h"

#include <cmath>

#include "Engine/Core/Frame.h"
#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/DressUpTask/UI/DUTaskFigure.h"

namespace Game {

UI_CLASS(DUTaskScoreItem);
UI_CLASS(DUTaskRoleScorePanel);

// Stops whatever is still tweening on the same text, so that two counts never write to it in turn.
// The returned task ends with the tween, and callers that don't wait for it detach it.
Task<> CountUp(Handle<UIObject> text, int from, int to, float seconds, std::function<void(int)> show) {
    Tween::KillAllOf(text.Life());
    return Tween::FromTo<float>(text.Life(), static_cast<float>(from), static_cast<float>(to), seconds,
                                [show](float value) { show(static_cast<int>(std::nearbyint(value))); })
        .SetEase(Ease::Linear)
        .WaitForEnd();
}

void DUTaskScoreItem::InitUI(int score, bool isSingle, ScoreExhibitionPartType part, ScoreItemDirectionType side) {
    _score = score;
    SetVisible(false);
    Need("TextScore")->SetText("");
    // The name of the part also picks the item's page, the line's page and the slanted image, so
    // the names of the components must match the enum.
    const std::string name = EnumName(part);
    SelectPage("Part", name);
    SelectPage("Direction", EnumName(side));
    Need("TextName")
        ->SetText(StringUtils::GetLocalizedString(Format("CHARM_CHALLENGE_STAGE_{0}", static_cast<int>(part) + 1)));
    // Both line layouts are hidden before the one that fits is shown.
    for (const char* line : {"CompSingleLine", "CompDoubleLine"}) Need(line)->SetVisible(false);
    auto line = Need<UIComponent>(isSingle ? "CompSingleLine" : "CompDoubleLine");
    line->SetVisible(true);
    line->SelectPage("Part", name);
    _across = line->Need<UIImage>("ImageHorizontalLine");
    _slant = line->Need<UIImage>("ImageObliqueLine_" + name);
}

Task<> DUTaskScoreItem::PlayShowAnimation(Callback onScore, bool playSound) {
    // After a skip the item goes straight to its final picture, without a call to onScore.
    if (_isSkipAnim) co_return SkipAnim();
    // One length from 0 to 2 drives both images: at 0.5 the slanted one gets 0.5 and the level one
    // -0.5, at 1.5 they get 1.5 and 0.5.
    auto draw = [across = _across, slant = _slant](float length) {  // first the slanted half, then the level one
        slant->SetFillAmount(length);
        across->SetFillAmount(length - 1);
    };
    Transition("Start").Play();
    draw(0);
    Need("TextScore")->SetText("");
    SetVisible(true);
    Tween::FromTo<float>(_across.Life(), 0, 2, 0.3f, draw).SetEase(Ease::Linear);
    co_await Milliseconds(300);
    // The flag is looked at again after each wait, since SkipAnim may have drawn the final picture
    // meanwhile and going on would overwrite it.
    if (_isSkipAnim) co_return;
    if (playSound) PlaySound(SoundEffect::DUTaskShowScore);
    co_await Transition("Show").PlayToEnd();
    if (_isSkipAnim) co_return;
    // Comes before the test for zero, so a part without points is reported too.
    if (onScore) onScore();
    auto text = Need("TextScore");
    if (_score == 0) co_return text->SetText("0");
    if (playSound) PlaySound(SoundEffect::DUTaskScoreIncrease);
    text->SetScale(1.2f);
    co_await CountUp(text, 0, _score, 0.5f, [text](int score) { text->SetText(std::to_string(score)); });
    if (!_isSkipAnim) text->SetScale(1);
}

void DUTaskScoreItem::SkipAnim() {
    // Set before anything is stopped, so that a PlayShowAnimation that wakes up later finds it.
    // Nothing here clears it again.
    _isSkipAnim = true;
    auto text = Need("TextScore");
    Tween::KillAllOf(text.Life());
    // The skip may have come in the middle of a count, while the text is enlarged to 1.2.
    text->SetScale(1);
    Transition("Show").Stop(false);
    text->SetText(std::to_string(_score));
    for (const Handle<UIImage>& line : {_across, _slant}) {
        Tween::KillAllOf(line.Life());
        line->SetFillAmount(1);
    }
    SetVisible(true);
    Transition("ImmediatelyShow").Play();
}

// One part after another

void DUTaskScoreReveal::Init(const UIComponent& content, const std::vector<int>& clothingIds,
                             const std::vector<SkinStyle>& styles, const std::vector<SkinLable>& labels, bool isSingle,
                             std::function<ScoreItemDirectionType(size_t)> sideOf) {
    using enum ScoreExhibitionPartType;
    for (ScoreExhibitionPartType part : {Head, Clothing, Shoes, Other}) {
        auto item = content.Find<DUTaskScoreItem>("Comp" + EnumName(part));
        // A missing component costs only its own part: the error is logged and the others are
        // still built.
        if (!item) {
            Logger::Error(Format("换装任务评分界面组件命名错误 partType = {0}", EnumName(part)));
            continue;
        }
        item->InitUI(DressUpTaskHelper::QueryScore(clothingIds, part, styles, labels), isSingle, part,
                     sideOf(_items.size()));
        _items.push_back(item);
    }
}

Task<> DUTaskScoreReveal::Play(std::function<void(int)> onScore, bool playSound) {
    // Shared, because the detached animations can outlive this coroutine. Parts of 100 and 200 are
    // reported as 100 and then 300.
    auto sum = std::make_shared<int>(0);  // a number may still come when the next one has its turn
    for (const auto& item : _items) {
        if (_isSkip) co_return;
        item->PlayShowAnimation(
                [sum, onScore, score = item->Score()] {
                    *sum += score;
                    onScore(*sum);
                },
                playSound)
            .Detach();
        // Each part has 1.8 seconds, however long its own animation takes; four parts last 7.2,
        // the wait after the last one included. A skip ends the wait early, and the loop with it.
        const double end = Clock::Time() + 1.8;
        co_await While([this, end] { return !_isSkip && Clock::Time() < end; });
    }
}
// Reports no sum, so whoever skips has to show the total by other means, such as TotalScore of the
// panel.
void DUTaskScoreReveal::Skip() {
    for (const auto& item : _items) item->SkipAnim();
    _isSkip = true;
}

// One side of a contest

static float RootWidth() {
    return UIRoot::Get().Width();
}

Handle<UIComponent> DUTaskRoleScorePanel::CompLight() const {
    return Need<UIComponent>("CompPKContent/CompLight");
}

Task<> DUTaskRoleScorePanel::InitUI(std::shared_ptr<DressUpTaskData> task, bool isLeft,
                                    std::shared_ptr<CharacterDressUpController> character) {
    _task = std::move(task);
    _isLeft = isLeft;
    _character = std::move(character);
    std::vector<int> ids;
    // The player is judged by what the heroine wears at this moment, the rival by the clothing
    // listed for the daily task or, failing that, in the task's entry.
    if (_isLeft)
        for (const ClothingItem& item : _character->InUseClothingItems()) ids.push_back(item.Id);
    else if (const DressUpDailyTaskData* daily = _task->AsDressUpDailyTaskData())
        ids = daily->NpcClothingIds;
    else if (const DressUpTaskEntry* entry = _task->TaskEntry())
        ids = entry->NpcClothing;
    _totalScore = DressUpTaskHelper::QueryScore(ids, ScoreExhibitionPartType::All, _task->Styles(), _task->Labels());
    const auto side = _isLeft ? ScoreItemDirectionType::Left : ScoreItemDirectionType::Right;
    auto content = Need<UIComponent>("CompPKContent");
    content->SelectPage("Direction", EnumName(side));
    _scores.Init(*content->Need<UIComponent>("CompScoreContent"), ids, _task->Styles(), _task->Labels(), false,
                 [side](size_t) { return side; });
    // Only the rival's figure is built and awaited here; the left panel gets its own through
    // BuildSelf.
    if (!_isLeft) co_await BuildRival();
}

void DUTaskRoleScorePanel::BuildSelf() {
    if (_isLeft) DUTaskFigure::PutHeroine(*_character, Need<UIGraph>("CompPKContent/GraphCharacter"), 84);
}
Task<> DUTaskRoleScorePanel::BuildRival() {
    return DUTaskFigure::PutClient(*_task, Need<UIGraph>("CompPKContent/GraphCharacter"), 84);
}

// Each side has half of the screen, and comes from its own edge.
float DUTaskRoleScorePanel::PanelX() const {
    // On a screen 2400 wide the panels stand at 0 and 1200. For the result the left one goes to
    // 600 plus BesideResult and the right one to 2400, just past the edge.
    const float width = RootWidth();
    if (_scene == Scene::Result) return _isLeft ? width / 4 + DUTaskFigure::BesideResult : width;
    return _isLeft ? 0 : width / 2;
}
float DUTaskRoleScorePanel::ContentX() const {
    // While waiting, the content is a whole screen width outside on its own side, though the panel
    // is already in place.
    if (_scene != Scene::Waiting) return 0;
    return _isLeft ? -RootWidth() : RootWidth();
}
void DUTaskRoleScorePanel::CheckScreenAdaptation() {
    SetWidth(RootWidth() / 2);
    SetX(PanelX());
    Need("CompPKContent")->SetX(ContentX());
}
Task<> DUTaskRoleScorePanel::PlayCharacterShowAnimation() {
    // Must come before the scene changes: it puts the content outside, and the change then makes
    // ContentX() return 0, the end of the slide.
    CheckScreenAdaptation();
    auto content = Need("CompPKContent");
    _scene = Scene::OnStage;
    Tween::FromTo<float>(content.Life(), content->X(), ContentX(), 0.5f, [content](float x) { content->SetX(x); });
    // Returns before the slide of 0.5 seconds is over, so the next step overlaps with its end.
    co_await Milliseconds(300);
}
Task<> DUTaskRoleScorePanel::PlayScoreAnimation(std::function<void(bool, int)> onScore) {
    // Only the left panel plays sounds, so two panels running side by side are not heard twice.
    return _scores.Play([this, onScore](int score) { onScore(_isLeft, score); }, _isLeft);
}
void DUTaskRoleScorePanel::HideScoreContent() {
    auto scores = Need("CompPKContent/CompScoreContent");
    Tween::FromTo<float>(scores.Life(), scores->Alpha(), 0, 0.2f, [scores](float alpha) {
        scores->SetAlpha(alpha);
    }).OnComplete([scores] { scores->SetVisible(false); });
}
Task<> DUTaskRoleScorePanel::PlayResultAnimation() {
    Need("CompPKContent/CompScoreContent")->SetVisible(false);
    // PanelX() goes by the scene, so this has to be set before the tween asks for its end.
    _scene = Scene::Result;
    Tween::FromTo<float>(*this, X(), PanelX(), _isLeft ? 0.3f : 0.35f, [this](float x) { SetX(x); });
    // Covers the longer of the two slides, the right one with 0.35 seconds.
    co_await Milliseconds(350);
}

}  // namespace Game
