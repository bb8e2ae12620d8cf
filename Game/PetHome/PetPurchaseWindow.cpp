#include "Game/PetHome/PetPurchaseWindow.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/PetHome/PetMessages.h"
#include "Game/Restaurant/Manager/TryOpen.h"

namespace Game {

Task<> PetPurchaseWindow::Offer(int petId, PetPurchaseWindowOpenSource openSource) {
    auto window = co_await TryOpen<PetPurchaseWindow>(PetPurchaseWindowData{petId, openSource});
    if (!window) Messages().DispatchMessage(MessageKey::PetPurchaseWindow_OnClose, openSource);
}

}  // namespace Game
