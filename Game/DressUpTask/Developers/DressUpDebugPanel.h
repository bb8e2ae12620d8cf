// For developers: makes the looks of styling clients. Dress the heroine in the wardrobe, give the look a number and a
// name, and save it with its picture. It lies over the wardrobe with --setting StylingTools=1.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/DressUp/Model/DressUpData.h"
#include "Game/Engine.h"

namespace Engine {
class UIInput;
class UILoader;
}  // namespace Engine

namespace Game {

class CharacterDressUpController;
class DressUpTaskNpcConfig;
class DressUpWindow;
struct DressUpTaskNpcEntry;

class DressUpDebugPanel : public UIComponent {
public:
    void Show(Handle<DressUpWindow> wardrobe);

protected:
    void Constructed() override;

private:
    std::string CheckDataAvailability();
    void OnRandomCurrentNpcNameButtonClick();
    Task<> OnSaveCurrentNpcDataButtonClick();
    Task<> AsyncCaptureAvatar();

    const DressUpTaskNpcEntry* QueryNpcEntryByInputId();
    void ShowNeighbour(const DressUpTaskNpcEntry* (DressUpTaskNpcConfig::*query)(int) const);
    void ShowConfigNpc(const DressUpTaskNpcEntry* client);
    void OnCleanNpcDataButtonClick();
    Task<> OnLoadNpcDataButtonClick();
    Task<> Wear(std::vector<ClothingItem> clothing);
    void OnCloseButtonClick();
    CharacterDressUpController& Heroine() const;

    Handle<UIInput> _inputCurrentNpcId, _inputCurrentNpcName, _textCurrentResult;  // the look that is being made
    Handle<UIInput> _inputConfigNpcId, _textConfigResult;                          // the client that is looked up
    Handle<UILoader> _loaderAvatar;
    DressUpTaskNpcConfig& _dressUpTaskNpcConfig;
    Handle<DressUpWindow> _dressUpWindow;
    bool _isAvailability = false;
    std::vector<ClothingItem> _tempClothingItems;

public:
    DressUpDebugPanel();
};

}  // namespace Game
