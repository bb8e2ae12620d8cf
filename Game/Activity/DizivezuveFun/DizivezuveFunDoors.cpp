#include "Game/Activity/DizivezuveFun/DizivezuveFunMainWindow.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunPreviewWindow.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Server/DataModels/MiniGames.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(EventKind::Of<DizivezuveFunProfile, DizivezuveFunConfig>());
REGISTER(EventWindow::Of<DizivezuveFunProfile>(OpenWindow<DizivezuveFunMainWindow>));
REGISTER(EventWindow::Of<DizivezuveFunProfile>(OpenWindow<DizivezuveFunPreviewWindow>, EventWindow::Preview));

}  // namespace Game
