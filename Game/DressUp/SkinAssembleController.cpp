#include "Game/DressUp/SkinAssembleController.h"

#include <algorithm>

#include "Engine/Animation/PackedSkin.h"
#include "Engine/Animation/Skeleton.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Colors.h"
#include "Engine/Data/Numbers.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/SkinResourceHelper.h"

namespace Game {

REGISTER_CLASS(SkinAssembleController);

static int NumberOf(const std::string& attachmentName) {
    if (auto number = ReadInt64(attachmentName.substr(attachmentName.rfind('_') + 1))) return static_cast<int>(*number);
    Log::Error("The name of the piece " + attachmentName + " must end in a number", "DressUp");
    return -1;
}

static bool IsWhite(const std::string& color) {
    return color.empty() || ReadColor("#" + color) == White;
}

// One picture on its way to its slot.
struct SkinAssembleController::Piece {
    const SkinEntry* Entry;
    int Slot;
    std::string Name;
    AttachmentRef Place;
    int Number;
    std::string Color;  // empty: as it is drawn
    std::shared_ptr<Engine::Sprite> Sprite;
    bool IsPainted = false;  // the picture has the colour already
    bool HasFailed = false;
};

void SkinAssembleController::Initialize() {
    if (_skin) return;
    _skeleton = GetObject().GetInChildren<Skeleton>(true);
    if (!_skeleton || !_skeleton->Data) {
        Log::Error("The figure " + GetObject().Name() + " has no skeleton to dress", "DressUp");
        return;
    }
    _skin = std::make_shared<Skin>("CombinedSkin");
    _skeleton->Wear(_skin);
}

Task<> SkinAssembleController::ChangeSkin(std::vector<SkinAssembleData> addEntries,
                                          std::vector<const SkinEntry*> removeEntries, Color bodyColor) {
    return _lastChange = Change(_lastChange, std::move(addEntries), std::move(removeEntries), bodyColor);
}

Task<> SkinAssembleController::Change(Task<> before, std::vector<SkinAssembleData> add,
                                      std::vector<const SkinEntry*> remove, Color body) {
    try {
        co_await before;
    } catch (const std::exception&) {
        // Whoever asked for that one hears of it.
    }
    if (!_skin) co_return;
    for (const SkinAssembleData& data : std::exchange(_missing, {}))
        if (std::ranges::find(remove, data.Entry) == remove.end()) add.insert(add.begin(), data);
    std::vector<std::shared_ptr<Piece>> pieces;
    std::vector<Task<>> loads;
    for (const SkinAssembleData& data : add) {
        auto places = FindSkin(*data.Entry);
        if (!places) continue;
        for (const auto& [key, place] : places->All()) {
            auto piece = std::make_shared<Piece>(Piece{data.Entry, key.Slot, key.Name, place, NumberOf(key.Name)});
            if (data.Entry->QueryColorBySlotIndex(piece->Number, body, piece->Color) && piece->Color.empty())
                piece->Color = ColorText(data.CustomColor.WithAlpha(1)).substr(1);
            if (IsWhite(piece->Color)) piece->Color.clear();
            pieces.push_back(piece);
            loads.push_back(LoadPiece(piece));
        }
    }
    for (const Task<>& load : loads) co_await load;
    if (!_skeleton) co_return;

    for (const SkinEntry* entry : remove)
        if (auto places = FindSkin(*entry))
            for (const auto& [key, place] : places->All()) _skin->Remove(key.Slot, key.Name);
    for (const SkinAssembleData& data : add)
        if (std::ranges::any_of(pieces, [&](const auto& piece) { return piece->HasFailed && piece->Entry == data.Entry; }))
            _missing.push_back(data);
    for (const auto& piece : pieces) {
        if (!piece->Sprite) continue;
        std::shared_ptr<Attachment> worn = piece->Place->OnSprite(piece->Sprite);
        if (!piece->Color.empty() && !piece->IsPainted) {
            worn->Tint = ReadColor("#" + piece->Color).value_or(White);
            worn->Prepare();
        }
        _skin->Set(piece->Slot, piece->Name, worn);
    }
    _skeleton->Wear(_skin);
}

// Some pieces are painted anew for a colour; all others are tinted.
Task<> SkinAssembleController::LoadPiece(std::shared_ptr<Piece> piece) {
    SkinResourceHelper& resources = SkinResourceHelper::Instance();
    try {
        if (!piece->Color.empty()) {
            piece->Sprite = co_await resources.LoadAsset(SpriteName(*piece->Entry, piece->Number, piece->Color));
            piece->IsPainted = piece->Sprite != nullptr;
        }
        if (!piece->Sprite) piece->Sprite = co_await resources.LoadAsset(SpriteName(*piece->Entry, piece->Number, ""));
    } catch (const std::exception& error) {
        Log::Error(error.what(), "DressUp");
        piece->HasFailed = true;
    }
}

std::shared_ptr<Skin> SkinAssembleController::FindSkin(const SkinEntry& entry) const {
    auto skin = _skeleton ? _skeleton->Data->FindSkin(entry.TargetSkin()) : nullptr;
    if (!skin)
        Log::Error("The figure " + GetObject().Name() + " can't wear " + std::to_string(entry.Id) +
                       ": it has no skin " + entry.TargetSkin(),
                   "DressUp");
    return skin;
}

std::string SkinAssembleController::SpriteName(const SkinEntry& entry, int number, const std::string& color) const {
    std::string name = SkinResourceHelper::SkinPath(entry, SkinAssetPath) + "/";
    if (!color.empty()) name += color + "/";
    name += entry.Category + "_skin_" + std::to_string(entry.Skin) + "_texture_" + std::to_string(entry.Texture) + "_" +
            std::to_string(number);
    return name + (color.empty() ? "" : "_" + color) + ".png";
}

void SkinAssembleController::ChangeSkinColor(const SkinEntry& entry, const std::vector<TargetSlot>& targetSlots,
                                             Color color) {
    auto places = targetSlots.empty() || !_skin ? nullptr : FindSkin(entry);
    if (!places) return;
    for (const auto& [key, place] : places->All()) {
        const int number = NumberOf(key.Name);
        AttachmentRef worn = _skin->Get(key.Slot, key.Name);
        auto isMeant = [&](const TargetSlot& slot) { return slot.Index == -1 || slot.Index == number; };
        if (!worn || std::ranges::none_of(targetSlots, isMeant)) continue;
        std::shared_ptr<Attachment> tinted = worn->Copy();
        tinted->Tint = color;
        tinted->Prepare();
        _skin->Set(key.Slot, key.Name, std::move(tinted));
    }
}

Task<> SkinAssembleController::CheckUnloadUnusedAssets(bool force) {
    if (!force && !SkinResourceHelper::Instance().NeedClean()) co_return;
    co_await _lastChange;
    OptimizeSkin();
    if (_autoUnload) co_await SkinResourceHelper::Instance().UnloadUnusedAssets(true, 0);
}

void SkinAssembleController::OptimizeSkin() {
    if (!_skeleton || !_skin) return;
    std::shared_ptr<Skin> packed = PackedSkin::Of(*_skin, "Repacked skin_created", _atlasSize).Skin;
    if (!packed) return;
    _skin = std::move(packed);
    _skeleton->Wear(_skin);
}

}  // namespace Game
