// What surrounds the people of a story: room, pictures, things, phone and curtain. Each layer shows one thing at a
// time. Showing something while the layer is still hiding the last one stops the hiding.
#pragma once

#include <string>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Engine.h"

namespace Engine {
class SceneObject;
}

namespace Game {

class SkeletalAnimation;

// A picture, or a restaurant's kitchen as it is.
class DialogueBackgroundCtrl : public UIComponent {
public:
    Task<> Show(std::string assetName);
    void Hide();

protected:
    void Constructed() override;

private:
    Task<bool> ShowRestaurant(std::string assetName);
    Task<std::string> UrlOf(std::string assetName);
    void DestoryPrefabBackground() { _graphBackground->SetContent(nullptr); }
    Handle<UIObject> _blackBackground;
    Handle<UILoader> _loaderBackground;
    Handle<UIGraph> _graphBackground;
    Tween _hiding;
    int _request = 0;  // only the last one shows
};

class DialogueIllustrationCtrl : public UIComponent {
public:
    Task<> Show(std::string assetName);
    void Hide();

protected:
    void Constructed() override;

private:
    Handle<UILoader> _loaderIllustration;
    int _request = 0;
};

class DialogueAnimationCtrl : public UIComponent {
public:
    // The same object is loaded once, and only plays again.
    Task<> Show(std::string prefabName, std::string animationName, bool isLoop, std::string nextAnimationName,
                bool nextIsLoop);
    void Hide();
    void PlayAnimation(const std::string& animationName, bool isLoop, const std::string& nextAnimationName = {},
                       bool nextIsLoop = false);
    std::string GetPath() const;  // of what it shows, or empty
    const Handle<Game::SkeletalAnimation>& SkeletalAnimation() const { return _skeletalAnimation; }

protected:
    void Constructed() override;

private:
    void RemoveAnimation() { _graphAnimation->SetContent(nullptr); }
    Handle<UIGraph> _graphAnimation;
    std::string _currentPrefabName;
    Handle<Game::SkeletalAnimation> _skeletalAnimation;
    int _request = 0;
};

class DialogueItemBubbleCtrl : public UIComponent {
public:
    Task<> Show(std::string assetName);
    void Hide();

protected:
    void Constructed() override;

private:
    void CheckNameText(const std::string& itemName);
    void Grow(float from, float to);
    Handle<UIObject> _itemBg, _textName;
    Handle<UILoader> _loaderItem;
    int _request = 0;
};

// The dark bars of a film. They come and go once, however often they are asked.
class DialogueLetterCtrl : public UIComponent {
public:
    bool IsShowed() const { return _isShowed; }
    Task<> Show();
    Task<> Hide();

protected:
    void Constructed() override;

private:
    bool _isShowed = false;
};

class DialogueBlackScreenSpreadCtrl : public UIComponent {
public:
    Task<> Show(std::string title);  // the key of a text, or nothing
    Task<> Hide();

protected:
    void Constructed() override;

private:
    Handle<UIObject> _titleText;
};

class DialoguePhoneCtrl : public UIComponent {
public:
    Task<> Show(std::string assetName, std::string displayName, std::string specialParam);
    void Hide();

protected:
    void Constructed() override;

private:
    static std::string CheckDisplayName(const std::string& displayName);
    Task<> SetAvatar(std::string assetName, std::string specialParam);
    Handle<UILoader> _loaderPhoneAvatar, _loaderAvatar;
    Handle<UIObject> _compPhoneAvatar, _textActorName;
    Tween _fading;
};

class DialoguePhoneBackgroundCtrl : public UIComponent {
public:
    Task<> Show(std::string assetName, std::string leftOrRight);
    void Hide();

protected:
    void Constructed() override;

private:
    void Init();
    Handle<UILoader> _loaderLeft, _loaderRight;
    bool _isRight = false, _isInitialized = false;
};

}  // namespace Game
