// In the middle of a story: the heroine among the new clothes that it is about. The story opens it, waits for the
// player and closes it. Nothing that she tries on is bought or saved, but the story's own heroine may wear it.
//
//     Handle<TryItDressUpWindow> window = co_await Windows().Open<TryItDressUpWindow>({.IsInitShowCharacter = true});
//     co_await window->WaitShowEnd();
//     window->StartTryItDressUp();
//     co_await window->WaitClickContinueButton();
//     window->OnClose();
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CharacterDressUpController;
struct DressUpData;
struct SkinEntry;

struct TryItDressUpWindowData {
    bool IsInitShowCharacter = false;  // else she comes with StartTryItDressUp
    std::string DefaultDisplayGroup;
};

class TryItDressUpWindow : public Window<TryItDressUpWindowData>, public IClosableWindow {
public:
    Task<> Initialize(TryItDressUpWindowData data) override;

    Task<> WaitShowEnd();  // the window is there, and she is dressed
    void StartTryItDressUp();
    Task<> WaitClickContinueButton();  // the player has seen enough, or a photo has ended it
    void SetClickTheContinueButtonToTakePhotos() { _isClickTheContinueButtonToTakePhotos = true; }
    Task<> TakePhotosNow();  // ends with the photo window
    void OnClose() { CloseImmediately(); }
    void CloseWindow() override;  // as if continue was pressed, while that is possible

    std::shared_ptr<Game::DressUpData> TryItDressUpData() const;  // null until she is there

protected:
    void OnShown() override;

private:
    Task<> BuildCharacter(bool isShown);
    Task<> RefreshSkinListUI();
    void RefreshItemSelectedState();
    Task<> OnSkinItemClicked(const SkinEntry& skin, bool isPutOn);
    Task<> OnContinueButtonClick();
    Task<> OpenPhotoWindow();
    void CapturePhoto();
    Task<> TakePhotosEnd();

    std::shared_ptr<CharacterDressUpController> _heroine;
    std::vector<const SkinEntry*> _skins;
    bool _isShowEnd = false, _buildCharacterFinish = false, _isClickContinue = false, _isTakingPhotos = false,
         _isClickTheContinueButtonToTakePhotos = false;

    WINDOW(TryItDressUpWindow)
};

}  // namespace Game
