/*
 * Gives the debug pages their common handling of buttons, switches, number fields and language.
 * Pages are written in Chinese, and Translate walks a finished tree and swaps each text that Say
 * finds in the table. Closing goes out as a message, so a page needn't know the window it stands
 * in.
 */
#include "Game/Debug/DebugPart.h"

#include <unordered_map>

#include "Engine/Data/Numbers.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Debug/DebugMessages.h"

namespace Game {

// Keys must match the written text to the character, wide spaces included. A text with {0} has to
// be looked up before its number is filled in: "第{0}关" is found, "第5关" is not.
static const std::unordered_map<std::string, const char*> English = {
    {"最小 　 最大 　 实际　", "Min 　  Max 　  Now 　"},
    {"玩家", "Player"}, {"餐厅", "Kitchen"}, {"额外关", "Extra"}, {"活动关", "Events"}, {"跳过引导", "Skip lessons"},
    {"显示内存日志", "Log memory"}, {"物品", "Goods"}, {"获得", "Give"}, {"剧情", "Story"}, {"播放", "Play"},
    {"通行证", "Season"}, {"加分", "Add"}, {"装修", "Rooms"}, {"完成", "Finish"}, {"存钱罐", "Piggy bank"}, {"宝石", "Gems"},
    {"打开", "Open"}, {"设置", "Set"}, {"排行活动", "Ranking"}, {"加入", "Join"}, {"结算", "Settle"}, {"回归任务", "Return"},
    {"换装任务", "Styling"}, {"单人", "Client"}, {"对决", "Contest"}, {"时钟", "Clock"}, {"快进", "Go on"},
    {"全部服装", "All clothes"}, {"全部成就", "Achievements"}, {"广告", "Adverts"}, {"清除存档", "Begin anew"},
    {"数量", "Amount"}, {"Id或节点名", "Id or name"}, {"分数", "Points"}, {"默认为当前城市", "This town"}, {"房间ID", "Room"},
    {"任务ID", "Task"}, {"活动名", "Event"}, {"活动ID", "Its id"}, {"天 0-7", "Day 0-7"}, {"小时", "Hours"},
    {"难度 0-2", "0 to 2"}, {"难度错误", "0 to 2!"}, {"全部降级", "All down"}, {"全部升级", "All up"}, {"确定", "OK"},
    {"轻松通关", "Levels end after a moment"}, {"跳关", "Level"}, {"选择关卡", "In town"},
    {"回打关卡不随机", "Extra levels come in their order"}, {"第{0}关", "Level {0}"}, {"难度 {0}", "Diff. {0}"},
    {"当前餐厅 {0}", "Restaurant {0}"}, {"当前活动餐厅 {0}", "Event kitchen {0}"}, {"等待", "Wait"}, {"间隔", "Spawn"},
    {"密度", "Density"}, {"连击", "Combo"}, {"小费", "Tips"}, {"复杂度", "Complex"}, {"连击币", "Coins"}, {"爱心", "Hearts"},
    {"关卡", "Level"}, {"目标", "Goal"}, {"限时", "Time"}, {"难度", "Diff."}, {"宠物", "Pet"}, {"载入", "Load"},
    {"基础分", "Base"}, {"平衡分", "Balance"}, {"控制点", "Control"}, {"胜利", "Won"}, {"失败", "Lost"}, {"清除进度", "Clear"},
    {"应用", "Apply"}, {"没有关卡", "No level"}, {"没有这一关", "There is no such level"}, {" 无法读取", " can't be read"},
    {"资源不足", "It isn't on this device"}, {"没有这个剧情", "There is no such story"},
    {"当前操作会清除你的存档，是否继续？", "This deletes your progress. Go on?"}};

// A text without an entry comes back unchanged, so numbers and words that are already English pass
// through.
std::string DebugPart::Say(const std::string& chinese) {
    if (Localization::CurrentLanguage().ends_with("Chinese")) return chinese;
    auto found = English.find(chinese);
    return found == English.end() ? chinese : found->second;
}

// Of an input only the prompt is changed, so what was typed stays. Going over the same tree twice
// does no harm, because no English wording is itself a key.
void DebugPart::Translate(UIComponent& whole) {
    for (const Handle<UIObject>& part : whole.Children()) {
        if (auto input = part.As<UIInput>())
            input->SetPrompt(Say(input->Prompt()));
        else if (const std::string text = part->Text(), said = Say(text); said != text)
            part->SetText(said);
        if (auto inner = part.As<UIComponent>()) Translate(*inner);
    }
}

void DebugPart::On(UIComponent& page, std::string_view button, Callback action) {
    page.Need<UIButton>(button)->OnClick.Set(page, std::move(action));
}

// The switch keeps a reference to isOn and writes to it at each change, so the variable must live
// as long as the page. The present state is shown before the handler is set, so showing it isn't
// taken for a change.
void DebugPart::Bind(UIComponent& page, std::string_view toggle, bool& isOn) {
    auto button = page.Need<UIButton>(toggle);
    button->SetSelected(isOn);
    button->OnSelectedChanged.Set(page, [button, &isOn] { isOn = button->IsSelected(); });
}

std::optional<int> DebugPart::NumberIn(const UIComponent& page, std::string_view field) {
    std::string text = page.Need<UIInput>(field)->Text();
    const size_t start = text.find_first_not_of(' ');
    if (start == std::string::npos) return std::nullopt;
    // Only plain spaces are cut off. For " 12 " start is 1 and the last other character is at 2,
    // so the length is 2 + 1 - 1 = 2 and "12" is read. The view points into the local copy, which
    // lives until the number is read.
    return ReadInt(std::string_view(text).substr(start, text.find_last_not_of(' ') + 1 - start));
}

void DebugPart::CloseWindow() {
    Messages().DispatchMessage(MessageKey::Debug_CloseWindow);
}

}  // namespace Game
