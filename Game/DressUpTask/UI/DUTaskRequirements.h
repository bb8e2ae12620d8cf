// What a styling task asks for and who asks it, as small parts of the styling windows and the clothing shop: what must
// be worn, the wanted styles and labels, a reward's closer look, and the client's portrait.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/DressUp/DUTaskClothingStyleItem.h"
#include "Game/DressUpTask/DressUpTaskConfig.h"

namespace Engine {
class UIList;
}

namespace Game {

struct ClothingEntry;
struct DressUpTaskData;

ENUM(DUTaskWindowType, Main, Wardrobe, Score, Win, Fail)
ENUM(AvatarPosition, MainWindowTaskItem, MainWindowDialogue, ScoreWindow, ResultWindow)

class DUTaskMandatoryPartsItem : public UIButton {
public:
    using Handler = std::function<void(const std::string& category)>;
    void SetData(MandatoryPart part, DUTaskWindowType window, Handler onClick);  // none: it can't be tapped
    void SetFinishedStatus(bool isFinished);
    std::string GetDescribe() const;  // "Red bag"
    bool IsSameRequirements(const MandatoryPart& part) const;

private:
    MandatoryPart _mandatoryPart;
};

class DUTaskMandatoryPartsContent : public UIComponent {
public:
    void SetData(const std::vector<MandatoryPart>& parts, DUTaskWindowType window,
                 DUTaskMandatoryPartsItem::Handler onClick = {});
    void UpdateMandatoryPartFinishedStatus(const MandatoryPart& part, bool isFinished);
    void ShowUncompleteTips();
};

class DUTaskClothingLabelItem : public UIComponent {
public:
    void SetData(SkinLable label);
    void SetData(const ClothingEntry* clothing);  // hidden without a label
    static std::string GetLableLanguage(SkinLable label);
    static Color GetLableColor(SkinLable label);
};

class DUTaskPreferenceStyleContent : public UIComponent {
public:
    void SetData(const std::vector<SkinStyle>& styles, const std::vector<SkinLable>& labels);
};

// What a reward looks like, beside it, for three seconds.
class DUTaskSkinRewardInfo : public UIComponent {
public:
    void Show(const SkinEntry* skin, Handle<UIObject> target);
    void Hide();
    void ImmediatelyHide();

private:
    Handle<UIObject> _target;
    Tween _autoHide;
    bool _isShowing = false;
};

class DUTaskAvatar : public UIComponent {
public:
    void SetNpcAvatar(AvatarPosition position, const DressUpTaskData& task);
    Task<> SetSelfAvatar(AvatarPosition position);

private:
    void Place(AvatarPosition position, bool isSelf);
};

}  // namespace Game
