#include "Game/Activity/DizivezuveFun/DizivezuveFunMainWindow.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunPreviewWindow.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Activity/EventWindow.h"

namespace Game {

REGISTER(EventWindow::Of<DizivezuveFunProfile>(OpenWindow<DizivezuveFunMainWindow>));
REGISTER(EventWindow::Of<DizivezuveFunProfile>(OpenWindow<DizivezuveFunPreviewWindow>, EventWindow::Preview));

}  // namespace Game
