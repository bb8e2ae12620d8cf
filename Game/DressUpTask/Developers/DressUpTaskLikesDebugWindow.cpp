/*
 * Opens numbers of DressUpTaskCustomizeConfig for editing in place. Initialize binds each input to
 * an address inside the configuration, as a NumberField, and collects these in _fields; saving
 * runs over that list twice, first to check and then to write. As the fields hold plain pointers,
 * the settings and their LikesEntries must stay where they are while the window is in use.
 */
#include "Game/DressUpTask/Developers/DressUpTaskLikesDebugWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/DressUpTask/DressUpTaskConfig.h"

namespace Game {

UI_CLASS(DUTaskLikesDebugItem);
UI_CLASS(DressUpTaskLikesDebugWindow);

NumberField::NumberField(Handle<UIInput> input, std::variant<int*, float*> number)
    : _input(std::move(input)), _number(number) {
    _input->SetText(std::visit([](auto* value) { return Format("{0}", *value); }, _number));
}
bool NumberField::CheckInputValidity() const {
    const std::string text = _input->Text();
    const bool isNumber =
        std::holds_alternative<int*>(_number) ? ReadInt(text).has_value() : ReadFloat(text).has_value();
    // The error word replaces what was typed and is no number itself, so the field goes on failing
    // until a number is entered.
    if (!isNumber) _input->SetText("错误");
    return isNumber;
}
void NumberField::SaveData() const {
    // One of the two branches applies, by the type that the variant holds; text that doesn't parse
    // leaves the old value.
    if (int* const* whole = std::get_if<int*>(&_number)) **whole = ReadInt(_input->Text()).value_or(**whole);
    if (float* const* part = std::get_if<float*>(&_number)) **part = ReadFloat(_input->Text()).value_or(**part);
}

std::vector<NumberField> DUTaskLikesDebugItem::SetData(DUTaskLikesEntry& likesEntry) {
    const bool isLike = likesEntry.Type == DUTaskLikesType::Like;
    Need("TextTitle")->SetText(Format(isLike ? "赞_{0}" : "踩_{0}", likesEntry.IconIndex));
    Need("LoaderIcon")
        ->SetIcon(Format(isLike ? "ui://DressUpTaskScorePackage/Likes_{0}" : "ui://DressUpTaskScorePackage/Dislike_{0}",
                         likesEntry.IconIndex));
    // The type of each member decides whether its field is parsed as int or as float.
    return {{Need<UIInput>("InputMaxDisplayCount"), &likesEntry.MaxDisplayCount},
            {Need<UIInput>("InputScoreLower"), &likesEntry.MinScorePercentage},
            {Need<UIInput>("InputScoreUpper"), &likesEntry.MaxScorePercentage},
            {Need<UIInput>("InputFlyTime"), &likesEntry.FlyTime},
            {Need<UIInput>("InputButtonScale"), &likesEntry.ButtonScale}};
}

Task<> DressUpTaskLikesDebugWindow::Initialize() {
    auto body = Content()->Need<UIComponent>("Body");
    CloseWith(body->Need<UIButton>("BtnClose"));
    body->Need("BtnSave")->OnClick.Add(this, [this] { OnSaveButtonClick(); });
    auto& settings = Config<DressUpTaskCustomizeConfig>();
    _fields = {{body->Need<UIInput>("InputBubbleMaxAmount"), &settings.LikesBubbleMaxAmount},
               {body->Need<UIInput>("InputCreateInterval"), &settings.LikesBubbleCreateInterval}};
    auto rows = body->Need<UIList>("ListLikes");
    rows->ReturnAll();
    // Taken by reference: with a copy, the fields would point at a local that is gone after the
    // loop step.
    for (DUTaskLikesEntry& entry : settings.LikesEntries)
        for (const NumberField& field : rows->AddItem().As<DUTaskLikesDebugItem>()->SetData(entry))
            _fields.push_back(field);
    return {};
}

// All of them or none.
void DressUpTaskLikesDebugWindow::OnSaveButtonClick() {
    bool isValid = true;
    // &= calls the check even after a failure, so all bad fields are marked in one press.
    for (const NumberField& field : _fields) isValid &= field.CheckInputValidity();
    if (isValid) std::ranges::for_each(_fields, &NumberField::SaveData);
    Content()->Need("Body/TextResult")->SetText(isValid ? "保存成功" : "数据错误");
    Content()->Transition("Result").Play();
}

}  // namespace Game
