#include "Game/Activity/LittleSpider/LittleSpiderLoadBase.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(LittleSpiderLoadBase);

void LittleSpiderLoadBase::InitSpider() {
    NotBuilt("LittleSpiderLoadBase::InitSpider");
}
void LittleSpiderLoadBase::CheckSpiderGenerated() {
    NotBuilt("LittleSpiderLoadBase::CheckSpiderGenerated");
}
void LittleSpiderLoadBase::SpiderOnClick(Handle<SceneObject>) {
    NotBuilt("LittleSpiderLoadBase::SpiderOnClick");
}
void LittleSpiderLoadBase::MoveSpiderItemToPool(Handle<SceneObject>) {
    NotBuilt("LittleSpiderLoadBase::MoveSpiderItemToPool");
}

}  // namespace Game
