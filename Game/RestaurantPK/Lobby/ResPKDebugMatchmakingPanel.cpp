/*
 * Runs a group of test players from typed ids and reports on them. A click makes one controller
 * for each id and keeps it in _pkPlayerData; the list's renderer reads that vector by index, and
 * RefreshStatus renews the summary and rows each second while the panel is visible. The panel only
 * reads the controllers' flags. The start button stays disabled from a started run until the panel
 * is closed, which stops the players.
 */
#include "Game/RestaurantPK/Lobby/ResPKDebugMatchmakingPanel.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/RestaurantPK/ResPKDebugPlayerController.h"

namespace Game {

UI_CLASS(ResPKDebugMatchmakingPanel);

using Player = ResPKDebugPlayerController;

void ResPKDebugMatchmakingPanel::Constructed() {
    UIComponent::Constructed();
    auto list = Need<UIList>("ListPlayerInfo");
    list->SetRenderer([this](int index, Handle<UIObject> row) {
        // Throws for an index beyond the vector, so the list's count must not exceed the number of
        // players.
        row.As<UIComponent>()->Need("TextInfo")->SetText(Describe(_pkPlayerData.at(static_cast<size_t>(index)).get()));
    });
    list->MakeVirtual();
    list->SetCount(0);
    Need("BtnMatchmaking")->OnClick.Add(*this, [this](UIEvent&) { OnMatchmakingButtonClick().Detach(); });
    Need("BtnClose")->OnClick.Add(*this, [this](UIEvent&) { OnCloseButtonClick(); });
}

static std::vector<std::string> SplitAtCommas(const std::string& text) {
    // Starts with one empty part, so "a,b" gives two parts and "a,,b" three, the middle one empty.
    // Spaces are kept.
    std::vector<std::string> parts(1);
    for (char letter : text)
        if (letter == ',')
            parts.emplace_back();
        else
            parts.back() += letter;
    return parts;
}

Task<> ResPKDebugMatchmakingPanel::OnMatchmakingButtonClick() {
    const std::string ids = Need("InputUserId")->Text();
    if (ids.empty()) co_return;
    // Empty or unreadable text means no pause.
    const int pause = ReadInt(Need("InputMatchmakingSpeed")->Text()).value_or(0);  // milliseconds
    const std::vector<std::string> players = SplitAtCommas(ids);
    Need("BtnMatchmaking")->SetEnabled(false);
    // The count goes to 0 before the players are destroyed, so no row can ask for one that is
    // gone.
    Need<UIList>("ListPlayerInfo")->SetCount(0);
    _pkPlayerData.clear();
    _totalMatchmakingCount = players.size();
    RefreshStatus().Detach();
    for (const std::string& id : players) {
        // Once the panel is hidden, the remaining ids are passed over and no more players are
        // made.
        if (!IsVisible()) continue;
        _pkPlayerData.push_back(std::make_unique<Player>(id));
        // Without a pause the players are made in one go, and the list is filled once after the
        // loop.
        if (pause < 1) continue;
        ShowPlayers();
        co_await Milliseconds(pause);
    }
    ShowPlayers();
}

void ResPKDebugMatchmakingPanel::ShowPlayers() {
    Need<UIList>("ListPlayerInfo")->SetCount(static_cast<int>(_pkPlayerData.size()));
}

Task<> ResPKDebugMatchmakingPanel::RefreshStatus() {
    // Hiding the panel ends the loop, at the latest when the current second is over.
    while (IsVisible()) {
        Need("TextInfo")->SetText(Summary());
        co_await Seconds(1);
        ShowPlayers();
    }
}

std::string ResPKDebugMatchmakingPanel::Summary() const {
    auto count = [this](auto isSo) {
        return std::ranges::count_if(_pkPlayerData, [&](const auto& p) { return isSo(*p); });
    };
    // Started, not ended and still connected. The last count below takes everyone who ever
    // started: of three who began and one who finished, two are playing and three got in. The
    // groups overlap, so they needn't add up to the total.
    const auto playing =
        count([](const Player& p) { return p.IsLevelStart && !p.IsGameEnd && !p.IsDisconnectFromServer; });
    return Format("总匹配人数：{0}, 当前匹配人数：{1}，正在游戏中人数：{2}, ", _totalMatchmakingCount,
                  _pkPlayerData.size(), playing) +
           Format("匹配中的人数：{0}，匹配成功的人数：{1} ，", count([](const Player& p) { return p.IsMatchmaking; }),
                  count([](const Player& p) { return p.IsMatchmakingSuccess; })) +
           Format("匹配失败的人数：{0}，链接服务器失败的人数：{1}，成功进入过游戏的人数：{2}",
                  count([](const Player& p) { return p.IsMatchmakingFail; }),
                  count([](const Player& p) { return p.IsConnectServerFail; }),
                  count([](const Player& p) { return p.IsLevelStart; }));
}

static std::string Ratings(const MatchmakingPlayer* player, const char* whose) {
    // Prints the rank as it is stored: a 4 reads 4 here but 5 on the opponent's card, which counts
    // from 1.
    return player ? Format("{0}【活动分数：{1}，  活动排名：{2}】", whose, player->Score, player->Rank) : "";
}
// Without an opponent it says so, and still gives the player's own ratings if they are known.
static std::string Opponent(const ResPKDebugRuntimeData& match, const char* prefix, const char* whose) {
    const MatchmakingPlayer* opponent = match.QueryOpponentData();
    return prefix + (opponent ? opponent->UserId : "，未查到对手信息") + Ratings(match.QuerySelfData(), ", 自己") +
           Ratings(opponent, whose);
}

std::string ResPKDebugMatchmakingPanel::Describe(const Player* player) {
    if (!player || !player->RuntimeData) return "未查到玩家信息";
    const ResPKDebugRuntimeData& match = *player->RuntimeData;
    const std::string who = "玩家：" + match.UserId + ", 当前状态：";
    // The first condition that holds decides the text, so the order matters: a player who stopped
    // and also failed is reported as stopped.
    if (player->IsStopMatching) return who + "主动停止匹配，匹配中出现错误，可能是找不到账号";
    if (player->IsMatchmakingFail) return who + "匹配失败";
    if (player->IsConnectServerFail) return who + "链接服务器失败";
    if (player->IsMatchmaking) return who + "匹配中";
    // Tested before the remaining time, so an ended match isn't shown as running when seconds are
    // left over.
    if (match.IsLevelEnd) return who + "比赛结束";
    if (match.LevelRemainingTime >= 1)
        return who +
               Format("比赛中,  剩余时间：{0}, 自己餐厅分数：{1}, 对手餐厅分数：{2}", match.LevelRemainingTime,
                      match.SelfRestaurantScore(), match.OpponentRestaurantScore()) +
               Opponent(match, ",  对手UserId:", ",  对手");
    // Not searching, not failed and not matched yet: the line ends after the label for the state.
    if (!player->IsMatchmakingSuccess) return who;
    return who + (player->IsLevelStart ? "匹配成功" : "正在进入游戏") + Opponent(match, ",  对手UserId：", ",  对方");
}

void ResPKDebugMatchmakingPanel::OnCloseButtonClick() {
    // The players are stopped but stay in the vector; the next start clears them.
    for (const auto& player : _pkPlayerData) {
        player->StopMatchmaking();
        player->DisconnectFromServer("关闭测试界面");
    }
    SetVisible(false);
    Need("BtnMatchmaking")->SetEnabled(true);
}

}  // namespace Game
