#include "Game/Common/Dialogue/DialogueProfile.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"

namespace Game {

REGISTER_CLASS(DialogueProfile);

bool DialogueProfile::IsCompleted(int id) const {
    return std::ranges::count(CompletedDialogues, id) > 0;
}

void DialogueProfile::Completed(int id) {
    if (IsCompleted(id)) return;
    CompletedDialogues.push_back(id);
    Save(std::ranges::count(NeedSaveToFileDialogueId, id) > 0);
}

void DialogueProfile::SetLeft(int id) {
    if (std::exchange(LeftDialogue, id) != id) SaveToCache();
}

bool DialogueProfile::HasGiftOf(int id) const {
    return std::ranges::count(GiftDialogues, id) > 0;
}

void DialogueProfile::SetGift(int id) {
    if (HasGiftOf(id)) return;
    GiftDialogues.push_back(id);
    SaveToCache();
}

void DialogueProfile::AddScore(int addScore) {
    if (addScore < 1) return Log::Error(Format("剧情增加的分数异常 addScore = {0}", addScore));
    Score += addScore;
    SaveToCache();
    Log::Debug(Format("添加剧情等分 addScore = {0}, Score = {1}", addScore, Score));
}

void DialogueProfile::SetDisplayScore(int score) {
    DisplayScore = score;
    SaveToCache();
    Log::Debug(Format("设置显示的分数 DisplayScore = {0}", score));
}

void DialogueProfile::DebugSetScore(int score) {
    Score = DisplayScore = score;
    SaveToCache();
    Log::Debug(Format("Debug设置分数 Score = DisplayScore = {0}", score));
}

void DialogueProfile::Decide(const std::string& name, const std::string& value) {
    Decisions[name] = value;
    SaveToCache();
}

}  // namespace Game
