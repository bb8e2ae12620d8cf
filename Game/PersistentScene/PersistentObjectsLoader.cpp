/*
 * Fills the registry of persistent objects and turns the application's events into messages.
 * Initialize takes the listed objects first and then those loaded by address, one after another.
 * Initialized is set only at the very end, so a run that broke off can be repeated, and the end of
 * the session resets it.
 */
#include "Game/PersistentScene/PersistentObjectsLoader.h"

#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"

namespace Game {

REGISTER_CLASS(PersistentObjectsLoader);
REGISTER_CLASS(DontDestroy);
REGISTER_CLASS(ApplicationEventsDispatcher);

REGISTER(SessionEnd{[] { PersistentObjectsLoader::Initialized = false; }});

Task<> PersistentObjectsLoader::Register(std::shared_ptr<DataObject> object) {
    // Registered before its content loads, so LoadContent can already find this object and the
    // earlier ones.
    PersistentObjectLocator::Register(object);
    if (auto* loads = dynamic_cast<ILoadsContent*>(object.get())) co_await loads->LoadContent();
}

Task<> PersistentObjectsLoader::Initialize() {
    if (Initialized) co_return;
    // Loops over a copy, so a change to the list during a wait can't invalidate the iteration.
    for (auto object : std::vector(PersistentSOs)) co_await Register(object);
    co_await InitializeDynamicPersistentSOReferences();
    Initialized = true;
}

Task<> PersistentObjectsLoader::InitializeDynamicPersistentSOReferences() {
    // The inner wait loads the object, the outer one registers it and loads its content, before
    // the next address is touched.
    for (auto address : std::vector(DynamicPersistentSOs))
        co_await Register(co_await AssetsManager::Instance().LoadAssetAsync<DataObject>(address));
}

void ApplicationEventsDispatcher::OnApplicationQuit() {
    Messages().DispatchMessage(MessageKey::Application_Quit);
}
void ApplicationEventsDispatcher::OnApplicationPause(bool paused) {
    Messages().DispatchMessage(MessageKey::Application_Pause, paused);
}
void ApplicationEventsDispatcher::OnApplicationFocus(bool focused) {
    Messages().DispatchMessage(MessageKey::Application_Focus, focused);
}

}  // namespace Game
