/*
 * Leads both buttons to the same CloseWindow, and gives the sound of closing to BtnClose alone.
 */
#include "Game/Common/Energy/FullEnergyWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

UI_CLASS(FullEnergyWindow);

Task<> FullEnergyWindow::Initialize() {
    ToolkitUtils::SetCloseBtnSoundEffect(Content()->Need<UIButton>("BtnClose"));
    for (const char* name : {"BtnClose", "BtnOK"})
        Content()->Need(name)->OnClick.Add(this, &FullEnergyWindow::CloseWindow);
    return {};
}

}  // namespace Game
