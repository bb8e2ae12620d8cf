/*
 * Lets two cooks exchange emojis. A click on an item travels as a message to DuelEmotes, which
 * sends the emoji through the session and shows it in the left bubble. The opponent's emoji waits
 * in the runtime data until a message or Allow brings it to the right bubble. Begin has to come
 * before Allow, because it finds the bubbles and subscribes.
 */
#include "Game/RestaurantPK/Match/DuelEmotes.h"

#include <algorithm>
#include <utility>

#include "Engine/Core/Frame.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

namespace Game {

UI_CLASS(ResPKEmojiSelectItem);
UI_CLASS(ResPKEmojiSelectPanel);
UI_CLASS(ResPKEmojiBubble);

static void ShowPicture(const UIComponent& place, int emojiId) {
    place.Need<UILoader>("LoaderEmoji")->SetUrl(Format("ui://RestaurantPKEmojiPackage/icon_{0}", emojiId));
}

// The choice

void ResPKEmojiSelectItem::SetData(int emojiId) {
    _emojiId = emojiId;
    ShowPicture(*this, emojiId);
    // The id is read at the click, so an item that is given another emoji sends the new one.
    OnClick.Set(*this,
                [this](UIEvent&) { Messages().DispatchMessage(MessageKey::RestaurantPK_OnEmojiClick, _emojiId); });
}

void ResPKEmojiSelectPanel::Initialize() {
    constexpr size_t Fewest = 3;  // that the panel has room for
    Handle<UIList> list = Need<UIList>("ListEmoji");
    // Keeps a second call from adding the emojis twice.
    list->ReturnAll();
    const std::vector<int>& offered = Config<RestaurantPKCustomizeConfig>().EmojiIds;
    float width = 0;
    for (int id : offered) {
        Handle<ResPKEmojiSelectItem> item = list->AddItem().As<ResPKEmojiSelectItem>();
        item->SetData(id);
        width = item->Width();
    }
    // The last item's width stands for all of them. With a width of 100 and a gap of 10, two
    // emojis still get 330, the room for three, and five get 550.
    SetWidth((width + list->Gaps().X) * static_cast<float>(std::max(Fewest, offered.size())));
}

// A bubble

void ResPKEmojiBubble::Show(int emojiId) {
    ShowPicture(*this, emojiId);
    _isShown = true;
    // Otherwise an emoji that follows after 4 seconds would vanish with the timer of the first,
    // one second later.
    _delayTweener.Kill();
    Transition("Hide").Stop();
    // Comes after the stop, so a bubble that was just fading out is visible again.
    SetVisible(true);
    Transition("Show").Play();
    _delayTweener = Tween::Delay(DelayHideTime, [this] { Hide(); }).SetTarget(*this);
}

void ResPKEmojiBubble::Hide() {
    _isShown = false;
    _delayTweener.Kill();
    Transition("Show").Stop();
    // The bubble stays visible until the transition ends, although IsHide is already true.
    Transition("Hide").Play([this] { SetVisible(false); });
}

void ResPKEmojiBubble::ImmediatelyHide() {
    // Asks for visibility and not for _isShown, which is already false while a bubble fades out.
    if (!IsVisible()) return;
    _isShown = false;
    _delayTweener.Kill();
    Transition("Show").Stop();
    Transition("Hide").Stop();
    SetVisible(false);
}

// Both cooks

void DuelEmotes::Begin(Handle<UIComponent> place) {
    _left = place->Need<ResPKEmojiBubble>("CompLeftEmojiBubble");
    _right = place->Need<ResPKEmojiBubble>("CompRightEmojiBubble");
    _left->SetVisible(false);
    _right->SetVisible(false);
    place->Need<ResPKEmojiSelectPanel>("CompEmojiSelectPanel")->Initialize();
    Messages().RegisterMessage(MessageKey::RestaurantPK_OnEmojiClick, this, &DuelEmotes::OnEmojiClick);
    Messages().RegisterMessage(MessageKey::RestaurantPK_ReceivedPlayerEmoji, this, &DuelEmotes::OnReceivedPlayerEmoji);
}

void DuelEmotes::Allow() {
    // Must precede the call, which returns early while the flag is false. The call shows what the
    // opponent said before.
    _isCanSendEmoji = true;
    OnReceivedPlayerEmoji();
}

void DuelEmotes::HideBubbles() {
    // Before Begin there are no bubbles, and the call does nothing.
    for (const Handle<ResPKEmojiBubble>& bubble : {_left, _right})
        if (bubble) bubble->ImmediatelyHide();
}

void DuelEmotes::OnEmojiClick(int emojiId) {
    // Clicks that come too fast are dropped, not queued. The last time starts at -Pause, so even a
    // click at time 0 passes.
    if (!_isCanSendEmoji || !_left || Clock::Time() - _lastSendEmojiTime < Pause) return;
    _lastSendEmojiTime = Clock::Time();
    RestaurantPKManager::Instance().ResPKEvent().SendEmoji(emojiId);
    _left->Show(emojiId);
}

void DuelEmotes::OnReceivedPlayerEmoji() {
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    if (!_isCanSendEmoji || !_right || !match) return;
    // Taking the value leaves 0 behind, so an emoji shows once. The early return above leaves it
    // waiting.
    if (int said = std::exchange(match->WaitDisplayOpponentEmoji, 0); said > 0) _right->Show(said);
}

}  // namespace Game
