/*
 * Plays the audience during a styling show: guests are announced one by one, and those who have
 * joined comment in short lines. InitUI has to run first, since it draws up who may come and loads
 * the effects at both sides. Show then starts two loops, one for joining and one for talking,
 * which share the list of joined guests and run until Hide clears _isRunning.
 */
#include "Game/DressUpTask/UI/DUTaskLivePanel.h"

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/BasicInformation/BasicInformationController.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUpTask/DressUpTaskData.h"

namespace Game {

UI_CLASS(DUTaskLiveNpcTalkItem);
UI_CLASS(DUTaskLivePanel);

static std::string NameOf(int npcId) {
    const DressUpTaskNpcEntry* npc = Config<DressUpTaskNpcConfig>().QueryById(npcId);
    return npc ? npc->Name : "";
}

// A line

void DUTaskLiveNpcTalkItem::MoveTo(float from, float to) {
    Tween::KillAllOf(*this);
    SetVisible(true);
    Tween::FromTo<float>(*this, from, to, 0.2f, [this](float y) { SetY(y); }).SetEase(Ease::Linear).OnComplete([this] {
        // Read at the end of the move, so a line that came in stays and one that left disappears.
        SetVisible(_isShow);
    });
}
void DUTaskLiveNpcTalkItem::Show(const std::string& speaker, const std::string& text) {
    _isShow = true;
    Need("TextNpcName")->SetText(speaker);
    Need("TextNpcTalk")->SetText(ReplaceEmoji(text));
    SetY(Height());
    MoveTo(Height(), 0);
}
void DUTaskLiveNpcTalkItem::Hide() {
    _isShow = false;
    // From where it is, as it may still be coming in.
    MoveTo(Y(), -Height());
}
// Puts the name between the brackets, such as emoji_smile, into an image tag. The search goes on
// behind the inserted picture, and an opening without its closing bracket stays as it is.
std::string DUTaskLiveNpcTalkItem::ReplaceEmoji(std::string text) {
    constexpr std::string_view Begin = "<emoji_";
    for (size_t at = 0; (at = text.find(Begin, at)) != std::string::npos;) {
        const size_t end = text.find('>', at);
        if (end == std::string::npos) break;
        const std::string picture = "[img]ui://DressUpTaskScorePackage/" + text.substr(at + 1, end - at - 1) + "[/img]";
        text.replace(at, end - at + 1, picture);
        at += picture.size();
    }
    return text;
}

// Who is there

static constexpr const char* Sides[] = {"GraphLeftNode", "GraphRightNode"};

Task<> DUTaskLivePanel::InitUI(std::shared_ptr<DressUpTaskData> task) {
    _task = std::move(task);
    _canJoinNpcId = Config<DressUpTaskNpcConfig>().QueryAllNpcId();
    const DressUpDailyTaskData* daily = _task->AsDressUpDailyTaskData();
    // A contest's rival can't sit in the audience.
    if (_task->IsPKTask()) std::erase(_canJoinNpcId, daily ? daily->NpcId : _task->TaskEntry()->NpcId);
    for (const char* side : Sides) co_await ShowLikesAnimation(side);
}

Task<> DUTaskLivePanel::ShowLikesAnimation(const char* side) {
    constexpr float Faint = 0.1f, UnitsInWindow = 100;
    auto place = Find(side).As<UIGraph>();
    if (!place) co_return;
    place->SetVisible(false);
    place->SetAlpha(Faint);
    // This compares addresses, not text, so the argument has to be an element of Sides.
    if (side == Sides[0]) place->SetScale({-1, 1});  // they lean inwards
    co_await ToolkitUtils::CreateObjectToGGraph("DressUpTask/Effect/Prefabs/DUTask_LikesBubble.prefab", place,
                                                UnitsInWindow);
}

void DUTaskLivePanel::Show() {
    for (const char* side : Sides)
        if (auto likes = Find(side)) likes->SetVisible(true);
    SetVisible(true);
    _isRunning = true;
    ShowTalk().Detach();
    ShowJoin().Detach();
}
void DUTaskLivePanel::Hide() {
    if (!IsVisible()) return;
    // The loops notice at their next turn, up to 3 seconds later; an announcement already begun is
    // finished.
    _isRunning = false;
    Tween::FromTo<float>(*this, Alpha(), 0, 0.2f, [this](float alpha) { SetAlpha(alpha); }).OnComplete([this] {
        SetVisible(false);
        // The effects go as well. Show only makes their places visible, so InitUI has to load them
        // again.
        for (const char* side : Sides)
            if (auto likes = Find(side).As<UIGraph>()) likes->SetContent(nullptr);
    });
}

Task<> DUTaskLivePanel::ShowJoin() {
    co_await Milliseconds(200);
    while (_isRunning) {
        ShowOneNpcJoin().Detach();
        co_await Milliseconds(Random::Shared().Range(1500, 2500));
    }
}
Task<> DUTaskLivePanel::ShowOneNpcJoin() {
    if (_canJoinNpcId.empty()) co_return;
    const int id = Random::Shared().Pick(_canJoinNpcId);
    // Nobody joins twice. Once the list is empty, the loop runs on without effect.
    std::erase(_canJoinNpcId, id);
    auto notice = Need<UIComponent>("CompNpcJoinItem");
    notice->Need("TextNpcJoin")
        ->SetText(
            StringUtils::GetLocalizedString("DRESSUP_MINI_GAME_JOINED", "[color=#ffe9a8]" + NameOf(id) + "[/color]"));
    notice->SetVisible(true);
    notice->Transition("Show").Play();
    co_await Milliseconds(700);  // nobody talks before she has sat down
    _joinedNpcIds.push_back(id);
}

// What they say

Task<> DUTaskLivePanel::ShowTalk() {
    // The first guest is announced after 0.2 seconds and counts as joined 0.7 later, just before
    // this wait is over.
    co_await Milliseconds(1000);
    while (_isRunning) {
        ShowOneNpcTalk();
        co_await Milliseconds(Random::Shared().Range(2000, 3000));
    }
}

int DUTaskLivePanel::GetTalkNpcId() const {
    // Whoever came last has the most to say.
    const int count = static_cast<int>(_joinedNpcIds.size());
    // The last three weigh 1, 2 and 3, everybody before them 1. Five guests give 1, 1, 1, 2, 3
    // with a sum of 8; a draw of 4 falls to 3, 2, 1 and then -1, so the fourth speaks. With nobody
    // there the result is -1.
    auto weight = [count](int i) { return std::max(1, 3 - (count - 1 - i)); };
    int sum = 0;
    for (int i = 0; i < count; ++i) sum += weight(i);
    int draw = Random::Shared().Range(0, sum);
    for (int i = 0; i < count; ++i)
        if ((draw -= weight(i)) < 0) return _joinedNpcIds[static_cast<size_t>(i)];
    return -1;
}

void DUTaskLivePanel::ShowOneNpcTalk() {
    const int speaker = GetTalkNpcId();
    if (speaker == -1) return;
    auto holder = Need<UIComponent>("CompNpcTalkContent");
    Handle<DUTaskLiveNpcTalkItem> last, next;
    // Two lines are enough to take turns: the shown one leaves as last while the hidden one comes
    // in as next. The first two calls find none free and create them.
    for (const auto& line : holder->ChildrenOf<DUTaskLiveNpcTalkItem>()) (line->IsShow() ? last : next) = line;
    if (!next) {
        next = UIPackage::Create<DUTaskLiveNpcTalkItem>("ui://DressUpTaskScorePackage/CompNpcTalkItem");
        if (!next) return;
        holder->Add(next);
    }
    next->Show(NameOf(speaker), GetTalkText());
    if (last) last->Hide();
}

std::string DUTaskLivePanel::GetTalkText() {
    const bool isPk = _task->IsPKTask(), isAboutPlayer = !isPk || Random::Shared().Range(0, 100) < 60;
    auto& keys = _talkKeys[isAboutPlayer];
    // Refilled only when used up, so a comment doesn't come again before the others in its list
    // have had their turn.
    if (keys.empty()) {
        const char* key = !isPk           ? "DRESSUP_TASK_COMPLETE_MAKEVER_COMMENT_{0}"
                          : isAboutPlayer ? "DRESSUP_TASK_SUPPORT_FOR_PLAYER_COMMENT_{0}"
                                          : "DRESSUP_TASK_SUPPORT_FOR_OPPONENT_COMMENT_{0}";
        // Has to match the number of texts for each key, which are numbered from 1.
        const int count = !isPk ? 10 : isAboutPlayer ? 8 : 7;
        for (int i = 1; i <= count; ++i) keys.push_back(Format(key, i));
    }
    const std::string key = Random::Shared().Pick(keys);
    std::erase(keys, key);
    const DressUpDailyTaskData* daily = _task->AsDressUpDailyTaskData();
    const std::string name = isAboutPlayer ? BasicInformationController::PlayerNameInSentence()
                             : daily       ? NameOf(daily->NpcId)
                                           : _task->TaskEntry()->RoleName();
    return StringUtils::GetLocalizedString(key, name);
}

}  // namespace Game
