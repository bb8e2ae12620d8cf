/*
 * Shows one player's score and rank after a duel and animates them to their new values.
 * InitializeUI must come first: it stores the match and the standing before the duel.
 * CheckLatestData then works out the new standing and the change, and DisplayLatestData prepares
 * the texts and the sign. The score is animated first, the rank after it. SetSkip raises a flag
 * that the coroutines test after their waits, and writes the final state itself.
 */
#include "Game/RestaurantPK/Match/ResPKResultPlayerInfo.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(ResPKResultPlayerInfo);

// Starts from the present alpha, so a fade that follows another does not jump. The tween is bound
// to the object's life, by which SetSkip finds and kills it.
static Tween Fade(Handle<UIObject> object, float to) {
    constexpr float FadeSeconds = 0.2f;
    return Tween::FromTo<float>(object.Life(), object->Alpha(), to, FadeSeconds,
                                [object](float alpha) { object->SetAlpha(alpha); });
}

void ResPKResultPlayerInfo::InitializeUI(bool isSelf) {
    _isSelf = isSelf;
    _match = RestaurantPKManager::Instance().RuntimeData();
    // An empty match stands in, so the later methods can use _match without testing it.
    if (!_match) _match = std::make_shared<RestaurantPKRuntimeData>();
    std::string name = "???";
    if (isSelf) {
        name = Profile<PlayerProfile>()->GetPlayerName();
        if (name.empty()) name = StringUtils::GetLocalizedString("GUILD_TITLE_YOU");
        _before = {_match->UserOldActivityScore, Profile<RestaurantPKProfile>()->GetSelfRank()};
    } else if (const MatchmakingPlayer* opponent = _match->QueryOpponentData()) {
        if (!opponent->DisplayName.empty()) name = opponent->DisplayName;
        // The stored rank counts from 0, so 0 is shown as place 1.
        _before = {opponent->Score, opponent->Rank + 1};
    }
    SelectPage("Result", EnumName(isSelf ? _match->PKResult : _match->QueryOpponentResult()));
    Need("CompBase/TextPlayerName")->SetText(name);
    Need("CompBase/TextScore")->SetText(std::to_string(_before.Score));
    SetRankText(_before);
}

// The player's place grows away from its anchor, the other one's towards it.
void ResPKResultPlayerInfo::SetRankText(const Standing& standing) {
    const bool isRanked = standing.Rank > 0 || (!_isSelf && standing.Score > 0);
    Handle<UIText> text = Need<UIText>("CompBase/TextRank");
    text->SetText(isRanked ? std::to_string(standing.Rank) : "-");
    // The text has to be set first, since its width is needed. With the anchor at 300 and a width
    // of 40, the opponent's text starts at 260 and ends at the anchor, while the player's starts
    // at 300.
    text->SetX(Need("CompBase/RankTextPos")->X() - (_isSelf ? 0 : text->Width()));
}

void ResPKResultPlayerInfo::CheckLatestData() {
    // Whatever has no newer data keeps its old value and so counts as unchanged.
    _after = _before;
    const UserRankData* now = _match->GetUserRankData(_isSelf);
    if (now) _after.Rank = now->Rank + 1;
    if (_isSelf)
        _after.Score = Profile<RestaurantPKProfile>()->Score;
    else if (now)
        _after.Score = now->Score;
    _changeScore = _after.Score - _before.Score;
    // When the player's profile shows no score or no change, the gain noted in the match is used
    // instead. With 100 before and after and a noted 15, the label reads "+15" while the score
    // text stays at 100.
    if (_isSelf && (_after.Score < 1 || _changeScore == 0)) _changeScore = _match->SelfAddActivityScore;
}

void ResPKResultPlayerInfo::DisplayLatestData() {
    const bool isLoss = _changeScore < 0;
    // A negative number brings its own minus, so only the others get a sign added.
    const std::string change = Format(isLoss ? "{0}" : "+{0}", _changeScore);
    Handle<UIText> text = Need<UIText>("CompBase/CompScoreChange/TextScoreChange");
    text->SetText(Format("[color={0}]{1}[/color]", isLoss ? "#fc8340,#fc4743" : "#b5fe50,#2bfd0e", change));
    // The shadow gets the bare text, as the colour tags would tint it too.
    Need("CompBase/CompScoreChange/TextScoreChangeShadow")->SetText(change);
    UITextEdge edge = text->Edge();
    edge.OutlineTint = *ReadHtmlColor(isLoss ? "#8d0000" : "#007e00");
    text->SetEdge(edge);

    // A smaller rank is better, and the score has to agree: from 5 to 3 with +20 is a rise, from 3
    // to 5 with -10 a decline, and from 5 to 3 with -10 gives no sign.
    const char* sign = _after.Rank < _before.Rank && _changeScore >= 1 ? "rank_rise"
                       : _after.Rank > _before.Rank && isLoss          ? "rank_decline"
                                                                       : nullptr;
    Need<UILoader>("CompBase/LoaderRankChange")->SetUrl(sign ? Format("ui://RestaurantPKResultPackage/{0}", sign) : "");
}

Task<> ResPKResultPlayerInfo::PlayerScoreAndRankAnimation() {
    // After a skip the final state is already on the screen.
    if (_isSkip) co_return;
    CheckLatestData();
    DisplayLatestData();
    co_await PlayerScoreAnimation();
    co_await PlayerRankAnimation();
    _isPlayAnimEnd = true;
}

Task<> ResPKResultPlayerInfo::PlayGain() {
    co_await Seconds(0.5);
    // Tested after the wait, so a skip within the first half second also silences the sound.
    if (!_isSkip) PlaySound(SoundEffect::ResPKResultAddScore);
}

Task<> ResPKResultPlayerInfo::PlayerScoreAnimation() {
    if (_isSkip) co_return;
    if (_changeScore != 0) {
        if (_isSelf && _changeScore > 0) PlayGain().Detach();
        Need<UIComponent>("CompBase/CompScoreChange")->Transition(_isSelf ? "LeftAnim" : "RightAnim").Play();
    }
    // Waits even when nothing has changed, so the length does not depend on the result.
    co_await Seconds(0.7);
    if (_isSkip) co_return;
    // Negative scores count as 0 here: from -1 to 20 the text runs from 0 to 20.
    const int from = std::max(_before.Score, 0), to = std::max(_after.Score, 0);
    if (from != to) {
        Handle<UIObject> text = Need("CompBase/TextScore");
        Tween::FromTo<float>(text.Life(), static_cast<float>(from), static_cast<float>(to), 0.3f, [text](float now) {
            text->SetText(std::to_string(HalfToEven(now)));
        }).SetEase(Ease::Linear);
    }
    // Shorter than the count of 0.3 seconds, so the rank begins to fade while the last numbers
    // still run.
    co_await Seconds(0.2);
}

Task<> ResPKResultPlayerInfo::PlayerRankAnimation() {
    if (_isSkip) co_return;
    Handle<UIObject> rank = Need("CompBase/TextRank"), sign = Need("CompBase/LoaderRankChange");
    Fade(rank, 0);
    // Longer than the fade of 0.2 seconds, so the text changes while it cannot be seen.
    co_await Seconds(0.3);
    // Going on after a skip would start new fades over the final state.
    if (_isSkip) co_return;
    SetRankText(_after);
    Fade(rank, 1);
    if (!sign->Icon().empty()) {
        sign->SetAlpha(0);
        sign->SetVisible(true);
        Fade(sign, 1);
        if (_isSelf && _changeScore > 0) {
            constexpr float Larger = 1.5f, PulseSeconds = 0.1f;
            PlaySound(SoundEffect::ResPKResultRankUP);
            // Two passes of 0.1 seconds take the rank up to 1.5 times its size and back.
            Tween::FromTo<float>(rank.Life(), 1, Larger, PulseSeconds, [rank](float scale) { rank->SetScale(scale); })
                .SetEase(Ease::QuadOut)
                .SetLoops(2, true)
                .SetDelay(0.1f);
        }
    }
    co_await Seconds(0.2);
}

void ResPKResultPlayerInfo::SetSkip() {
    // Raised first, so that a coroutine that is still waiting stops at its next test.
    _isSkip = true;
    if (_isPlayAnimEnd) return;
    Need<UIComponent>("CompBase/CompScoreChange")->Transition(_isSelf ? "LeftAnim" : "RightAnim").Stop();
    Handle<UIObject> rank = Need("CompBase/TextRank"), score = Need("CompBase/TextScore"),
                     sign = Need("CompBase/LoaderRankChange");
    // Killed before the final values are written, or a running count or fade would overwrite them.
    for (const Handle<UIObject>& part : {rank, score, sign}) Tween::KillAllOf(part.Life());
    // Worked out again, because a skip may come before the animation has computed anything.
    CheckLatestData();
    DisplayLatestData();
    score->SetText(std::to_string(_after.Score));
    SetRankText(_after);
    // A tween killed halfway leaves its alpha or scale in between, so both are set outright.
    rank->SetAlpha(1);
    rank->SetScale(1);
    sign->SetAlpha(1);
    sign->SetVisible(!sign->Icon().empty());
}

}  // namespace Game
