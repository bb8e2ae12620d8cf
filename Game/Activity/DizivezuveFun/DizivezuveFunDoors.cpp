#include "Game/Activity/DizivezuveFun/DizivezuveFunMainWindow.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunPreviewWindow.h"
#include "Game/Activity/EventWindow.h"

namespace Game {

REGISTER(EventWindow{"general_dizivezuve_fun", OpenWindow<DizivezuveFunMainWindow>});
REGISTER(EventWindow{"general_dizivezuve_fun", OpenWindow<DizivezuveFunPreviewWindow>, EventWindow::Preview});

}  // namespace Game
