/*
 * Lets a developer turn the heroine's present look into a client's entry and go through the
 * entries there are. One group of fields holds the look being made, the other the client looked
 * up; both work on the same DressUpTaskNpcConfig and read their numbers back from the text inputs.
 * CheckDataAvailability judges the first group and decides through _isAvailability whether a save
 * may go on, while ShowConfigNpc displays what a lookup or a save has led to. Show must run before
 * the buttons are of use, because Heroine() goes through the wardrobe that it stores.
 */
#include "Game/DressUpTask/Developers/DressUpDebugPanel.h"

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/Avatar/CaptureAvatarController.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Wardrobe/DressUpWindow.h"
#include "Game/DressUpTask/DressUpTaskConfig.h"
#include "Game/ModifyName/RandomNameConfig.h"

namespace Game {

UI_CLASS(DressUpDebugPanel);

static Task<> OpenOver(Handle<DressUpWindow> wardrobe) {
    if (Settings::GetNumber("StylingTools", 0) == 0) co_return;
    co_await ToolkitUtils::AddPackage("UI/DressUpTask/", "StylingToolsPackage");
    auto panel = UIPackage::Create<DressUpDebugPanel>("ui://StylingToolsPackage/DressUpDebugPanel");
    // The wardrobe may have gone while the package was loading, so its handle is tested after the
    // wait and before Content() is used.
    if (!wardrobe || !panel) co_return;
    panel->SetName("DressUpDebugPanel");
    wardrobe->Content()->Add(panel);
    panel->Show(wardrobe);
}
REGISTER(WardrobeTool{OpenOver});

// What is wrong with a client's number that was typed, or nothing.
static std::string TroubleWith(const std::string& text) {
    // The text must read as a whole number first, because the range test dereferences it.
    // NpcOriginId itself is refused, LastNpcId is accepted. An empty result tells callers that
    // they may dereference ReadInt of the same text.
    const std::optional<int> id = ReadInt(text);
    if (!id) return Format("NpcId [{0}] 解析失败。", text);
    if (*id <= DressUpTaskNpcConfig::NpcOriginId || *id > DressUpTaskNpcConfig::LastNpcId)
        return Format("NpcId [{0}] 不符合要求 请输入59001~ 59999之间的Id。", text);
    return "";
}

DressUpDebugPanel::DressUpDebugPanel() : _dressUpTaskNpcConfig(Config<DressUpTaskNpcConfig>()) {}

void DressUpDebugPanel::Constructed() {
    auto base = Need<UIComponent>("PanelBase");
    _inputCurrentNpcId = base->Need<UIInput>("InputCurrentNpcId");
    _inputCurrentNpcName = base->Need<UIInput>("InputCurrentNpcName");
    _textCurrentResult = base->Need<UIInput>("TextCurrentResult");
    _inputConfigNpcId = base->Need<UIInput>("InputConfigNpcId");
    _textConfigResult = base->Need<UIInput>("TextConfigResult");
    _loaderAvatar = base->Need<UILoader>("LoaderAvatar");
    auto on = [&](const char* button, Callback action) { base->Need(button)->OnClick.Add(this, std::move(action)); };
    on("BtnRandomCurrentNpcName", [this] { OnRandomCurrentNpcNameButtonClick(); });
    on("BtnSaveCurrentNpcData", [this] { OnSaveCurrentNpcDataButtonClick().Detach(); });
    on("BtnQuery", [this] { QueryNpcEntryByInputId(); });
    on("BtnFirstNpcData", [this] { ShowConfigNpc(_dressUpTaskNpcConfig.QueryFirstNpcData()); });
    on("BtnLastNpcData", [this] { ShowNeighbour(&DressUpTaskNpcConfig::QueryLastNpcData); });
    on("BtnNextNpcData", [this] { ShowNeighbour(&DressUpTaskNpcConfig::QueryNextNpcData); });
    on("BtnCleanNpcData", [this] { OnCleanNpcDataButtonClick(); });
    on("BtnLoadNpcData", [this] { OnLoadNpcDataButtonClick().Detach(); });
    on("BtnUseTempClothing", [this] { Wear(_tempClothingItems).Detach(); });
    on("BtnClose", [this] { OnCloseButtonClick(); });
}

CharacterDressUpController& DressUpDebugPanel::Heroine() const {
    return *_dressUpWindow->Character();
}

void DressUpDebugPanel::Show(Handle<DressUpWindow> wardrobe) {
    _dressUpWindow = std::move(wardrobe);
    // This is the outfit that BtnUseTempClothing brings back, so it is taken each time the panel
    // is shown.
    _tempClothingItems = Heroine().InUseClothingItems();
    SetVisible(true);
    // The number goes in before the name, since drawing a name runs CheckDataAvailability, which
    // reads both fields.
    _inputCurrentNpcId->SetText(Format("{0}", _dressUpTaskNpcConfig.QueryAvailableNewNpcId()));
    OnRandomCurrentNpcNameButtonClick();
    _inputConfigNpcId->SetText("");
    _textConfigResult->SetText("");
    _loaderAvatar->SetUrl("");
    Heroine().PlayIdleAnimation();
}

// The look that is being made

void DressUpDebugPanel::OnRandomCurrentNpcNameButtonClick() {
    _inputCurrentNpcName->SetText(Config<RandomNameConfig>().QueryRandomName());
    CheckDataAvailability();
}

// Two kinds of findings share one text. A number that can't be used or an empty name clears
// _isAvailability and ends the check; clashes with existing clients are added afterwards as
// warnings and leave it true. A non-empty result therefore doesn't mean that saving is barred.
std::string DressUpDebugPanel::CheckDataAvailability() {
    const std::string text = _inputCurrentNpcId->Text(), name = _inputCurrentNpcName->Text();
    std::string result = TroubleWith(text);
    if (result.empty() && name.empty()) result = "请输入NpcName。";
    _isAvailability = result.empty();
    if (_isAvailability) {
        const int id = *ReadInt(text);
        auto warn = [&](const char* clash, int other) {
            // -1 stands for no match. A match with the number being edited is passed over, so a
            // client that is saved again isn't reported as clashing with itself.
            if (other != -1 && other != id) result += Format(clash, other);
        };
        if (_dressUpTaskNpcConfig.QueryById(id)) result += Format(" NpcId [{0}] 存在相同。", id);
        warn(" 与NpcId = {0} 的名称相同。", _dressUpTaskNpcConfig.QueryNpcIdWithName(name));
        warn(" 与NpcId = {0} 的捏脸形象相同。",
             _dressUpTaskNpcConfig.QueryNpcIdByUseCustomizationItems(Heroine().InUseCustomizationItems()));
    }
    _textCurrentResult->SetText(result);
    return result;
}

Task<> DressUpDebugPanel::OnSaveCurrentNpcDataButtonClick() {
    // Checked anew, as the heroine's looks may have changed since the last check. The warnings
    // follow each status text through say.
    const std::string tail = CheckDataAvailability();
    auto say = [&](const std::string& text) { _textCurrentResult->SetText(text + tail); };
    if (!_isAvailability) {
        say("保存失败，数据不可用！");
        co_return;
    }
    say("保存中");
    DressUpTaskNpcEntry look;
    look.Id = *ReadInt(_inputCurrentNpcId->Text());
    look.Name = _inputCurrentNpcName->Text();
    look.CustomizationItems = Heroine().InUseCustomizationItems();
    look.ClothingItems = Heroine().InUseClothingItems();
    // A non-empty answer is the reason for a refusal; the method then ends before a picture is
    // taken.
    if (std::string trouble = _dressUpTaskNpcConfig.AddNpcData(look); !trouble.empty()) {
        say(trouble);
        co_return;
    }
    // Waited for, so that ShowConfigNpc looks for the avatar after the capture has run.
    co_await AsyncCaptureAvatar();
    say("保存成功");
    ShowConfigNpc(_dressUpTaskNpcConfig.QueryById(look.Id));
}

Task<> DressUpDebugPanel::AsyncCaptureAvatar() {
    TouchHold hold;
    Heroine().PlayCaptureAvatarAnimation();
    // The pose gets a frame to take effect before the picture is taken; the wait at the end does
    // the same for the idle animation before the caller goes on.
    co_await NextFrame();
    if (auto camera = Heroine().CharacterObject()->Get<CaptureAvatarController>()) {
        // The suffix is only borrowed. It is put back after the try block, which is also reached
        // when CaptureAvatar throws a std::exception, because that is logged and not passed on.
        const std::string own = std::exchange(camera->AvatarSuffix, _inputCurrentNpcId->Text());
        try {
            camera->CaptureAvatar();
        } catch (const std::exception& trouble) {
            Logger::Error(Format("衣橱截取头像失败 -> {0}", trouble.what()));
        }
        camera->AvatarSuffix = own;
    }
    Heroine().PlayIdleAnimation();
    co_await NextFrame();
}

// The clients there are

const DressUpTaskNpcEntry* DressUpDebugPanel::QueryNpcEntryByInputId() {
    // A null result tells the caller that the lookup failed and that the reason is already on
    // display.
    const std::string text = _inputConfigNpcId->Text();
    std::string trouble = TroubleWith(text);
    const DressUpTaskNpcEntry* client = trouble.empty() ? _dressUpTaskNpcConfig.QueryById(*ReadInt(text)) : nullptr;
    if (trouble.empty() && !client) trouble = Format("不存在 NpcId [{0}] 数据", text);
    if (client)
        ShowConfigNpc(client);
    else
        _textConfigResult->SetText("查询失败 " + trouble);
    return client;
}

// Serves both directions by taking the query as a member pointer. The typed number must parse but
// is not tested against the range; whatever the query returns, null included, goes to
// ShowConfigNpc.
void DressUpDebugPanel::ShowNeighbour(const DressUpTaskNpcEntry* (DressUpTaskNpcConfig::*query)(int) const) {
    const std::optional<int> id = ReadInt(_inputConfigNpcId->Text());
    if (!id) return Logger::Error("输入的NpcId异常 " + _inputConfigNpcId->Text());
    ShowConfigNpc((_dressUpTaskNpcConfig.*query)(*id));
}

void DressUpDebugPanel::ShowConfigNpc(const DressUpTaskNpcEntry* client) {
    if (!client) return _textConfigResult->SetText("显示失败 不存在数据");
    const std::string id = Format("{0}", client->Id);
    // The number is written back to the input, so pressing next or last again steps on from the
    // client now shown.
    _inputConfigNpcId->SetText(id);
    std::shared_ptr<Texture> taken = AvatarHelper::LoadAvatar(AvatarHelper::AvatarPath(id));
    // A picture from AvatarHelper goes first; the packaged one is looked for only when there is
    // none. With neither, the client still counts as found, and the text says that the avatar is
    // missing.
    const bool isPackaged = !taken && UIPackage::Exists(client->AvatarUrl());
    _loaderAvatar->SetUrl(isPackaged ? client->AvatarUrl() : "");
    if (taken) _loaderAvatar->SetTexture(taken);
    _textConfigResult->SetText(Format(taken || isPackaged ? "查询成功 NpcId = {0}, NpcName = {1}"
                                                          : "查询成功 但未找到头像 NpcId = {0}, NpcName = {1}",
                                      id, client->Name));
}

void DressUpDebugPanel::OnCleanNpcDataButtonClick() {
    const std::string text = _inputConfigNpcId->Text();
    std::string trouble = TroubleWith(text);
    if (trouble.empty()) trouble = _dressUpTaskNpcConfig.RemoveNpcData(*ReadInt(text));
    _textConfigResult->SetText(trouble.empty() ? "清除成功" : "清除失败 " + trouble);
    // The client just removed may be the cause of a warning on the look being made, so that text
    // is worked out again.
    if (trouble.empty()) CheckDataAvailability();
}

Task<> DressUpDebugPanel::OnLoadNpcDataButtonClick() {
    const DressUpTaskNpcEntry* client = QueryNpcEntryByInputId();
    if (!client) co_return;
    // Copied because the pointer leads into the configuration: the coroutine's own copy serves
    // after each co_await, whatever happens to the entry meanwhile.
    const DressUpTaskNpcEntry look = *client;
    TouchHold hold;
    co_await Heroine().PutOnCustomizationByDressUp(look.CustomizationItems);
    co_await Wear(look.ClothingItems);
    _dressUpWindow->DUTaskSkinList()->RefreshSkinItemStatus();
    // The loaded look becomes the one being made, number included, so a save that follows uses the
    // same number unless it is changed.
    _inputCurrentNpcId->SetText(Format("{0}", look.Id));
    _inputCurrentNpcName->SetText(look.Name);
    CheckDataAvailability();
}

// The list is taken by value and lives in the coroutine's frame, so it stays intact during the
// waits even if _tempClothingItems is replaced by then.
Task<> DressUpDebugPanel::Wear(std::vector<ClothingItem> clothing) {
    Heroine().DressUpData().StagedClothingItems.Clear();
    CharacterDressUpController::ClothingEntries worn;
    // An item whose Id the configuration doesn't know is left out of the list that is taken off.
    for (const ClothingItem& item : Heroine().InUseClothingItems())
        if (const ClothingEntry* entry = Config<ClothingConfig>().QueryById(item.Id)) worn.push_back(entry);
    co_await Heroine().TakeOffClothing(std::move(worn));
    // An empty list doesn't leave her undressed: she gets the blank default clothing.
    if (clothing.empty())
        co_await Heroine().ResetBlankDefaultClothing();
    else
        co_await Heroine().PutOnClothing(clothing);
}

void DressUpDebugPanel::OnCloseButtonClick() {
    Heroine().PlayIdleAnimation();
    SetVisible(false);
}

}  // namespace Game
