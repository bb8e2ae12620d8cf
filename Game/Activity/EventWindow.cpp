/*
 * Finds the opener of an event's window by name and kind among the registered EventWindow entries
 * and runs it. The UIWindowHelper functions differ only in the kind they ask for, and they return
 * without waiting for the window. The helpers below decide whether an opener runs at once, gives
 * way to the offline notice or is left to a story.
 */
#include "Game/Activity/EventWindow.h"

#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

// The first match wins. Without a match nothing opens, and the caller isn't told.
static void OpenFor(const std::string& eventName, EventWindow::Kind kind) {
    for (const EventWindow& window : Registered<EventWindow>::All())
        if (window.Shows == kind && window.EventName() == eventName) return window.Open();
}

Task<> UIWindowHelper::OpenActivityWindow(std::string eventName) {
    OpenFor(eventName, EventWindow::Main);
    return {};
}
Task<> UIWindowHelper::OpenActivityPreviewWindow(std::string eventName) {
    OpenFor(eventName, EventWindow::Preview);
    return {};
}
Task<> UIWindowHelper::OpenServerActivityRankTopWindow(std::string eventName) {
    OpenFor(eventName, EventWindow::RankTop);
    return {};
}

bool IsServerInReach() {
    return NetworkHelper::CheckConnections();
}

void OpenUnlessOffline(bool hasData, void (*open)()) {
    hasData ? open() : OpenWindow<NetOffLineWindow>();
}

void OpenAfterStory(const char* button, void (*open)()) {
    // The trigger is handed the opener too, so it's called here only when no story takes the tap.
    if (!DialogueManager::Instance()->CheckDialogueTrigger<TriggerDialogueType::OnButtonClick>({button}, open)) open();
}

}  // namespace Game
