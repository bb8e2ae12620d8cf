// The little sign on clothes that names their style.
#pragma once

#include <string>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

enum class SkinStyle : int;

class DUTaskClothingStyleItem : public UIComponent {
public:
    void SetData(SkinStyle style);
    void SetData(SkinStyle style, int id);  // clothes without a style show their id
    void SetBlackMaskStatus(bool isShown);  // what is locked lies in the dark

private:
    void Show(const std::string& text, int background);
    static std::string LanguageOf(SkinStyle style);
};

}  // namespace Game
