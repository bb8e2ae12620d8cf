/*
 * Fills two lists: tabs for the emoji groups the player owns, and the pictures of the tapped
 * group. Each picture's button hands its icon name to the callback given to Initialize.
 */
#include "Game/Guild/Chat/CompEmojiList.h"

#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/EmojiConfig.h"

namespace Game {

UI_CLASS(CompEmojiList);

void CompEmojiList::Initialize(Send send) {
    _send = std::move(send);
    RefreshKindList();
}

void CompEmojiList::RefreshKindList() {
    auto list = Need<UIList>("EmojiKindList");
    list->ReturnAll();
    for (EmojiGroup group : Profile<GuildChatEmojiProfile>()->OwnedEmojiGroups()) {
        auto tab = list->AddItem().As<UIComponent>();
        tab->SelectPage("State", 0);
        tab->SetTouchable(true);
        tab->SetIcon("ui://GuildChatExtendPackage/group_" + StringUtils::CamelToSnake(EnumName(group)));
        tab->OnClick.Set(this, [this, group] { RefreshEmojiList(group); });
    }
    auto more = list->AddItem().As<UIComponent>();  // there are sets to be earned
    more->SelectPage("State", "Unknow");
    more->SetTouchable(false);
    // The item may be reused from an earlier fill and still carry a group's handler.
    more->OnClick.Clear();
    // The last tab is added in any case, so there is a child 0. With no group owned it is that
    // tab, whose click does nothing.
    list->ChildAt(0)->FireClick();
}

void CompEmojiList::RefreshEmojiList(EmojiGroup group) {
    auto list = Need<UIList>("EmojiItemList");
    list->ReturnAll();
    for (const EmojiEntry* emoji : Profile<GuildChatEmojiProfile>()->GetOwnedEmojiByGroup(group)) {
        auto button = list->AddItem();
        button->SetIcon(emoji->IconUrl());
        button->OnClick.Set(this, [this, name = emoji->IconName()] { _send(name); });
    }
}

}  // namespace Game
