/*
 * Keeps the lists of what a figure wears and remembers, and turns changes of them into skin rows
 * to add and remove. An operation fills one Change through helpers such as AddClothing and
 * TakeOut, which update _dressUpData as they go, and hands it to Apply, which passes it to the
 * skin controller. When clothes are put on or taken off, the order matters: pieces go off and on,
 * remembered ones return, default clothes fill bare places, and then the outfit ids are updated. A
 * place for clothes may stay empty, while a look that is taken off gets a replacement.
 */
#include "Game/DressUp/CharacterDressUpController.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/SkinAssembleController.h"

namespace Game {

// Collects the rows for one call of ChangeSkin. The worn lists in _dressUpData are kept apart from
// it, so a helper that changes one has to change the other too.
struct CharacterDressUpController::Change {
    std::vector<SkinAssembleData> Add;
    std::vector<const SkinEntry*> Remove;

    void TakeOff(const SkinEntry* row) {
        // A row added earlier in the same operation must not be added after all. The other way
        // round, a row taken off first and put on later stands in both lists, as when a build
        // repeats a piece that is already worn.
        std::erase_if(Add, [row](const SkinAssembleData& data) { return data.Entry == row; });
        Remove.push_back(row);
    }
};

static bool Contains(const auto& list, const auto& value) {
    return std::ranges::find(list, value) != std::ranges::end(list);
}

template <class Item>
static std::vector<Item> NotOwned(const std::vector<Item>& items) {
    std::vector<Item> others;
    std::ranges::copy_if(items, std::back_inserter(others),
                         [](const Item& item) { return !Profile<ClosetProfile>()->HasItem(item.Id); });
    return others;
}

// Items whose id has no row are left out, so the result may be shorter than the list. It is a new
// vector, which lets callers loop over it while they change the worn or remembered items it was
// made from.
template <class Entry, class Item>
static std::vector<const Entry*> EntriesOf(const std::vector<Item>& items) {
    std::vector<const Entry*> entries;
    for (const Item& item : items)
        if (const Entry* entry = item.QueryEntry()) entries.push_back(entry);
    return entries;
}

// Others' looks come from their games, and own ones may name what an update has taken away.
template <class Item>
static void DropUnknown(std::vector<Item>& items) {
    // After this, QueryEntry can be dereferenced without a check for the items that are left, and
    // the builds rely on that.
    std::erase_if(items, [](const Item& item) { return !item.QueryEntry(); });
}

CharacterDressUpController::CharacterDressUpController(Handle<SceneObject> characterObject, int atlasSize,
                                                       bool autoUnload)
    : _characterObject(characterObject),
      _skinAssembleController(characterObject->Get<Game::SkinAssembleController>()),
      _skeletalAnimation(characterObject->GetInChildren<Game::SkeletalAnimation>(true)) {
    // Without a skin controller the figure still keeps its lists of clothes and looks; Apply then
    // has nothing to change and returns at once.
    if (!_skinAssembleController) return;
    _skinAssembleController->SetAtlasSize(atlasSize);
    _skinAssembleController->SetAutoUnload(autoUnload);
}

// What she wears

bool CharacterDressUpController::IsOwned(int id) const {
    return Profile<ClosetProfile>()->HasItem(id);
}
auto CharacterDressUpController::QueryClothesNotOwned() const -> ClothingItems {
    return NotOwned(InUseClothingItems());
}
auto CharacterDressUpController::QueryCustomizationNotOwned() const -> CustomizationItems {
    return NotOwned(InUseCustomizationItems());
}
bool CharacterDressUpController::CheckIsHaveLongSleeved() const {
    return std::ranges::any_of(EntriesOf<ClothingEntry>(InUseClothingItems()),
                               [](const ClothingEntry* entry) { return entry->IsLongSleeve == 1; });
}
bool CharacterDressUpController::CheckIsHaveHandBag() const {
    return _dressUpData.InUseClothingItems.Get(DressUpShared::HandBag);
}
Color CharacterDressUpController::GetCustomColorByCategory(const std::string& category) const {
    const CustomizationItem* worn = _dressUpData.InUseCustomizationItems.Get(category);
    // White stands for a category in which nothing is worn.
    return worn ? Config<CustomizationColorConfig>().QueryColorByCategoryAndColorIndex(category, worn->ColorIndex)
                : White;
}

// Builds

auto CharacterDressUpController::SavedCustomization() -> CustomizationItems {
    return Profile<CharacterCustomizationProfile>()->InUseItems;
}

Task<> CharacterDressUpController::BuildCharacterByProfile() {
    auto clothing = Profile<CharacterDressUpProfile>();
    auto looks = Profile<CharacterCustomizationProfile>();
    return BuildCharacter(clothing->InUseItems, clothing->StagedItems, looks->InUseItems, looks->StagedItems);
}

Task<> CharacterDressUpController::BuildCharacter(ClothingItems clothing,
                                                  std::optional<CustomizationItems> customization) {
    // Only a missing list is replaced by the saved looks. One that is given but empty stays empty
    // here, and the full build then adds no more than a body to it.
    return BuildCharacter(std::move(clothing), {}, customization ? std::move(*customization) : SavedCustomization(),
                          {});
}

Task<> CharacterDressUpController::BuildBlankDefaultClothingCharacter(std::optional<CustomizationItems> customization) {
    ClothingItems plain;
    for (int id : BlankDefaultClothing) plain.push_back({id});
    return BuildCharacter(std::move(plain), std::move(customization));
}

Task<> CharacterDressUpController::BuildCharacterInGuide() {
    ClothingItems clothing = Profile<CharacterDressUpProfile>()->InUseItems;
    // Has to come before the next step, which reads GuideIsHide through the row without a check.
    DropUnknown(clothing);
    std::erase_if(clothing, [](const ClothingItem& item) { return item.QueryEntry()->GuideIsHide; });
    return BuildCharacter(std::move(clothing));
}

// Starts from the saved looks and puts those of the outfit over them, so a category that the
// outfit leaves out keeps its saved look. A piece without a colour of its own in the outfit is
// given the saved colour index of its category, or -1 if there is none, by way of
// ColorIndexInOutfit.
Task<> CharacterDressUpController::BuildCharacterByOutfit(const ClothingEntry& outfitEntry) {
    ClothingItems clothing;
    WornList<CustomizationItem> looks;
    looks.Set(SavedCustomization());
    if (!outfitEntry.IsOutfit()) {
        Log::Error(std::to_string(outfitEntry.Id) + " is no outfit; it is worn alone", "DressUp");
        clothing.push_back({outfitEntry.Id});
    }
    ForEachPiece(
        outfitEntry, [&](const ClothingEntry& piece) { clothing.push_back({piece.Id}); },
        [&](const CustomizationEntry& piece) {
            const CustomizationItem* saved =
                Profile<CharacterCustomizationProfile>()->QueryUseItemByCategory(piece.Category);
            looks.Put({piece.Id, ColorIndexInOutfit(outfitEntry, piece, saved ? saved->ColorIndex : -1)});
        });
    return BuildCharacter(std::move(clothing), looks.Items());
}

// The build that the others end in. It replaces both worn lists and both remembered ones, and
// wears just the clothes it is given: default clothes are not filled in here, unlike after
// PutOnClothing or TakeOffClothing.
Task<> CharacterDressUpController::BuildCharacter(ClothingItems clothing, ClothingItems stagedClothing,
                                                  CustomizationItems customization,
                                                  CustomizationItems stagedCustomization) {
    _isInitializeBuildSkinFinished = false;
    DropUnknown(clothing);
    DropUnknown(stagedClothing);
    DropUnknown(customization);
    DropUnknown(stagedCustomization);
    auto isBody = [](const CustomizationItem& item) { return item.QueryCategory() == DressUpShared::Body; };
    // A figure needs a body. If the looks name none, it is taken from the default customization
    // profile of the save; other missing categories are not filled.
    if (std::ranges::none_of(customization, isBody)) {
        const auto* usual = dynamic_cast<const CharacterCustomizationProfile*>(
            PersistentObjectLocator::Get<GameSave>().GetDefaultByKey("CharacterCustomizationProfile").Get());
        if (usual) std::ranges::copy_if(usual->InUseItems, std::back_inserter(customization), isBody);
    }
    if (_skinAssembleController) _skinAssembleController->Initialize();

    Change change;
    // What an earlier build left on the figure is marked for removal before the lists are cleared,
    // since afterwards nothing would tell which rows to remove. Companions have to be looked up
    // here, because the worn list holds only the main row.
    for (const ClothingEntry* worn : EntriesOf<ClothingEntry>(InUseClothingItems())) change.TakeOff(worn);
    for (const CustomizationEntry* worn : EntriesOf<CustomizationEntry>(InUseCustomizationItems())) {
        change.TakeOff(worn);
        if (const auto* companion = Config<CustomizationConfig>().QueryById(worn->Additional)) change.TakeOff(companion);
    }
    _dressUpData.InUseClothingItems.Clear();
    _dressUpData.InUseCustomizationItems.Clear();
    for (const CustomizationItem& item : customization)
        AddCustomization(*item.QueryEntry(), item.ColorIndex, true, change);
    for (const ClothingItem& item : clothing) AddClothing(*item.QueryEntry(), change);
    // Set after the adding, because AddClothing and AddCustomization may themselves remember a
    // piece that is pushed out when two of the given ones compete for a place.
    _dressUpData.StagedClothingItems.Set(std::move(stagedClothing));
    _dressUpData.StagedCustomizationItems.Set(std::move(stagedCustomization));
    co_await Apply(std::move(change));
    // Not awaited, so the build doesn't wait for the unloading.
    if (_skinAssembleController) _skinAssembleController->CheckUnloadUnusedAssets(true).Detach();
    co_await NextFrame();
    _isInitializeBuildSkinFinished = true;
    PlayIdleAnimation();
}

// Takes the Change by value, as callers such as PutOnClothing return the task without awaiting it
// and their own local is gone by then. The body colour is read from the worn looks, so these have
// to be up to date before the call.
Task<> CharacterDressUpController::Apply(Change change) {
    if (!_skinAssembleController) co_return;
    co_await _skinAssembleController->ChangeSkin(std::move(change.Add), std::move(change.Remove),
                                                 GetCustomColorByCategory(DressUpShared::Body));
}

// One thing at a time

bool CharacterDressUpController::CanUseClothingItem(const ClothingEntry& entry) const {
    const std::vector<std::string> excluded = entry.ExclusiveCategories();
    return std::ranges::none_of(EntriesOf<ClothingEntry>(InUseClothingItems()), [&](const ClothingEntry* worn) {
        return worn->Category == entry.Category || Contains(worn->ExclusiveCategories(), entry.Category) ||
               Contains(excluded, worn->Category);
    });
}

// Pushes nothing out, so the caller has to ask CanUseClothingItem first. The piece leaves the
// remembered list, as it is worn again.
void CharacterDressUpController::Wear(const ClothingEntry& entry, Change& change) {
    _dressUpData.InUseClothingItems.Put({entry.Id});
    _dressUpData.StagedClothingItems.Remove(entry.Category);
    change.Add.push_back({&entry});
}

void CharacterDressUpController::TakeOut(const std::string& category, bool addStaged, Change& change) {
    std::optional<ClothingItem> worn = _dressUpData.InUseClothingItems.Take(category);
    if (!worn) return;
    // Only owned pieces are remembered. One that was merely tried on is gone once something takes
    // its place.
    if (addStaged && IsOwned(worn->Id)) _dressUpData.StagedClothingItems.Put(*worn);
    change.TakeOff(worn->QueryEntry());
}

// It pushes out what it excludes and what excludes it.
void CharacterDressUpController::AddClothing(const ClothingEntry& entry, Change& change) {
    // Unlike Wear, this leaves the remembered list alone apart from what TakeOut puts there, so
    // the piece that had this place can come back later.
    TakeOut(entry.Category, true, change);
    for (const std::string& category : entry.ExclusiveCategories()) TakeOut(category, true, change);
    // The loop runs over a copy made by EntriesOf, since TakeOut changes the worn list meanwhile.
    for (const ClothingEntry* worn : EntriesOf<ClothingEntry>(InUseClothingItems()))
        if (Contains(worn->ExclusiveCategories(), entry.Category)) TakeOut(worn->Category, true, change);
    _dressUpData.InUseClothingItems.Put({entry.Id});
    change.Add.push_back({&entry});
}

// Replaces what is worn in the category. The colour index is used as it comes, so a caller that
// isn't sure of it passes it through CheckColorIndex first.
void CharacterDressUpController::AddCustomization(const CustomizationEntry& entry, int colorIndex, bool addStaged,
                                                  Change& change) {
    const auto& rows = Config<CustomizationConfig>();
    if (auto worn = _dressUpData.InUseCustomizationItems.Take(entry.Category)) {
        // Say hair 5 is worn in colour 1 and nothing is remembered. Changing to colour 2 remembers
        // hair 5 in colour 1; changing on to colour 3 finds hair 5 remembered already and leaves
        // it at colour 1.
        const CustomizationItem* staged = _dressUpData.StagedCustomizationItems.Get(entry.Category);
        // The same thing stays remembered in its earlier colour.
        if (addStaged && IsOwned(worn->Id) && !(staged && staged->Id == worn->Id))
            _dressUpData.StagedCustomizationItems.Put(*worn);
        const CustomizationEntry* row = worn->QueryEntry();
        change.TakeOff(row);
        if (const CustomizationEntry* companion = rows.QueryById(row->Additional)) change.TakeOff(companion);
    }
    const Color color =
        Config<CustomizationColorConfig>().QueryColorByCategoryAndColorIndex(entry.Category, colorIndex);
    _dressUpData.InUseCustomizationItems.Put({entry.Id, colorIndex});
    change.Add.push_back({&entry, color});
    // A companion is a second row, named by Additional, that shares the colour. It goes into the
    // Change but not into the worn list, so whoever takes the main row off has to take off the
    // companion as well.
    if (const CustomizationEntry* companion = rows.QueryById(entry.Additional))
        change.Add.push_back({companion, color});
}

// A face is never left without a nose: what she remembers takes the place, or what everybody has.
void CharacterDressUpController::RemoveCustomization(const CustomizationEntry& entry, bool addStaged, Change& change) {
    const CustomizationItem* worn = _dressUpData.InUseCustomizationItems.Get(entry.Category);
    const int colorIndex = worn ? worn->ColorIndex : -1;
    std::optional<CustomizationItem> remembered = _dressUpData.StagedCustomizationItems.Take(entry.Category);
    const int id = remembered ? remembered->Id
                              : Config<CustomizationCategoryConfig>().QueryDefaultSkinIdByCategory(entry.Category);
    const CustomizationEntry* next = Config<CustomizationConfig>().QueryById(id);
    if (!next) {
        Log::Error("Nothing can take the place of " + std::to_string(entry.Id), "DressUp");
        // Nothing has been taken off at this point, so the worn look stays on.
        return;
    }
    AddCustomization(*next, Config<CustomizationColorConfig>().CheckColorIndex(id, colorIndex), addStaged, change);
}

// Runs after the remembered clothes have had their turn; earlier, the defaults would take their
// places. Each one worn counts for the next check, so of two defaults that exclude each other the
// first in the list wins.
void CharacterDressUpController::CheckDefaultClothing(Change& change) {
    std::vector<int> ids(std::begin(BlankDefaultClothing), std::end(BlankDefaultClothing));
    if (!IsUseBlankDefaultClothing) ids = Config<ClothingCategoryConfig>().QueryDefaultClothingIds();
    for (int id : ids)
        if (const ClothingEntry* entry = Config<ClothingConfig>().QueryById(id); entry && CanUseClothingItem(*entry))
            Wear(*entry, change);
}

// Outfits

template <class OnClothing, class OnCustomization>
void CharacterDressUpController::ForEachPiece(const ClothingEntry& outfit, OnClothing onClothing,
                                              OnCustomization onCustomization) const {
    const GameConfig& tables = PersistentObjectLocator::Get<GameConfig>();
    for (int id : outfit.Collection) {
        const DataEntry* row = tables.QueryById(id);
        if (const auto* clothing = dynamic_cast<const ClothingEntry*>(row))
            onClothing(*clothing);
        else if (const auto* look = dynamic_cast<const CustomizationEntry*>(row))
            onCustomization(*look);
        else if (!dynamic_cast<const CustomizationColorEntry*>(row))
            Log::Error(
                "The outfit " + std::to_string(outfit.Id) + " has a piece that nobody can wear: " + std::to_string(id),
                "DressUp");
    }
}

// An outfit may bring a colour for the hair that comes with it.
int CharacterDressUpController::ColorIndexInOutfit(const ClothingEntry& outfit, const CustomizationEntry& piece,
                                                   int worn) const {
    // The first colour row of the piece's category decides. Without one, the index passed in is
    // used after CheckColorIndex.
    for (int id : outfit.Collection)
        if (const auto* color = Config<CustomizationColorConfig>().QueryById(id);
            color && color->Category == piece.Category)
            return color->ColorIndex;
    return Config<CustomizationColorConfig>().CheckColorIndex(piece.Id, worn);
}

// Only the pieces enter the worn lists, not the outfit itself. That an outfit is on is known from
// _currentPutOnOutfitId alone.
void CharacterDressUpController::AddOutfitClothing(const ClothingEntry& outfit, Change& change) {
    ForEachPiece(
        outfit, [&](const ClothingEntry& piece) { AddClothing(piece, change); },
        [&](const CustomizationEntry& piece) {
            const CustomizationItem* worn = _dressUpData.InUseCustomizationItems.Get(piece.Category);
            AddCustomization(piece, ColorIndexInOutfit(outfit, piece, worn ? worn->ColorIndex : -1), true, change);
        });
}

// Clears the places of the pieces without remembering them. Clothes leave their place empty, while
// looks are replaced by RemoveCustomization.
void CharacterDressUpController::RemoveOutfitClothing(const ClothingEntry& outfit, Change& change) {
    ForEachPiece(
        outfit, [&](const ClothingEntry& piece) { TakeOut(piece.Category, false, change); },
        [&](const CustomizationEntry& piece) { RemoveCustomization(piece, false, change); });
}

static std::vector<const CustomizationEntry*> LooksOf(const ClothingEntry* outfit) {
    std::vector<const CustomizationEntry*> looks;
    // A null outfit gives an empty list, so callers can pass on the result of a lookup that found
    // nothing.
    if (outfit)
        for (int id : outfit->Collection)
            if (const auto* look = Config<CustomizationConfig>().QueryById(id)) looks.push_back(look);
    return looks;
}

// Undoes the looks of the last outfit that the new one doesn't replace. If the last brought hair
// and a nose and the new one brings only hair, the nose is exchanged here and the hair is left to
// AddOutfitClothing.
void CharacterDressUpController::CheckRemoveLastPutOnOutfitCustomization(int lastOutfitId,
                                                                         const ClothingEntry& newOutfit,
                                                                         Change& change) {
    auto coming = LooksOf(&newOutfit);
    for (const CustomizationEntry* look : LooksOf(Config<ClothingConfig>().QueryById(lastOutfitId)))
        if (!std::ranges::count(coming, look->Category, &CustomizationEntry::Category))
            RemoveCustomization(*look, true, change);
}

// What she remembers comes back where it fits, the latest first.
template <class MayReturn>
void CharacterDressUpController::RecoverClothing(MayReturn mayReturn, Change& change) {
    auto remembered = EntriesOf<ClothingEntry>(_dressUpData.StagedClothingItems.Items());
    // If a remembered skirt and older remembered trousers exclude each other, the skirt is worn
    // first and the trousers then fail CanUseClothingItem. They stay remembered. The copy in
    // remembered keeps the loop valid while Wear removes items from the list.
    for (auto entry = remembered.rbegin(); entry != remembered.rend(); ++entry)
        if (mayReturn(**entry) && CanUseClothingItem(**entry)) Wear(**entry, change);
}

void CharacterDressUpController::RecoverPreviousCustomization(int previousOutfitId, Change& change) {
    for (const CustomizationEntry* look : LooksOf(Config<ClothingConfig>().QueryById(previousOutfitId))) {
        const CustomizationItem* remembered = _dressUpData.StagedCustomizationItems.Get(look->Category);
        // A look returns only if the one remembered for its category is the very one the previous
        // outfit brought; anything else remembered there stays where it is.
        if (remembered && remembered->Id == look->Id) AddCustomization(*look, remembered->ColorIndex, true, change);
    }
}

// Putting on and taking off

Task<> CharacterDressUpController::PutOnClothing(const ClothingItems& items) {
    return PutOnClothing(EntriesOf<ClothingEntry>(items));
}

// Not a coroutine: the lists and outfit ids are changed before it returns, and the task covers
// only the skin. An outfit among the entries clears everything worn first, while single pieces
// push out only what they conflict with.
Task<> CharacterDressUpController::PutOnClothing(ClothingEntries entries) {
    Change change;
    // Kept here because ForgetOutfits sets it to 0 before the new ids are written.
    const int lastOutfitId = _currentPutOnOutfitId;
    auto outfit = std::ranges::find_if(entries, &ClothingEntry::IsOutfit);
    if (outfit != entries.end()) {
        // What she wears now becomes what she remembers.
        _dressUpData.StagedClothingItems.Clear();
        for (const ClothingEntry* worn : EntriesOf<ClothingEntry>(InUseClothingItems()))
            TakeOut(worn->Category, true, change);
        CheckRemoveLastPutOnOutfitCustomization(lastOutfitId, **outfit, change);
    }
    for (const ClothingEntry* entry : entries) {
        if (entry->IsOutfit())
            AddOutfitClothing(*entry, change);
        else
            AddClothing(*entry, change);
    }
    if (outfit == entries.end()) {
        // A remembered piece may return if it excludes the category of something that has just
        // gone, for that may be what kept it off. Remove can hold looks as well, hence the check
        // of IsClothing.
        std::vector<const SkinEntry*> gone = change.Remove;
        RecoverClothing(
            [&](const ClothingEntry& entry) {
                std::vector<std::string> excluded = entry.ExclusiveCategories();
                return std::ranges::any_of(
                    gone, [&](const SkinEntry* row) { return row->IsClothing() && Contains(excluded, row->Category); });
            },
            change);
    }
    CheckDefaultClothing(change);
    ForgetOutfits();
    if (outfit != entries.end()) {
        // With outfit 7 on, putting on outfit 9 leaves 7 as the previous and 9 as the current one.
        // A single piece put on after that leaves both at 0.
        _previousPutOnOutfitId = lastOutfitId;
        _currentPutOnOutfitId = (*outfit)->Id;
    }
    return Apply(std::move(change));
}

// Frees the places, then lets remembered clothes return before defaults fill what is still bare.
// For an outfit all remembered clothes are candidates; for single pieces only those with a link to
// what was taken off.
Task<> CharacterDressUpController::TakeOffClothing(ClothingEntries entries, bool recoverPreviousSkins) {
    Change change;
    for (const ClothingEntry* entry : entries) {
        if (entry->IsOutfit())
            RemoveOutfitClothing(*entry, change);
        else
            TakeOut(entry->Category, false, change);
        // Dropped before the recovery below, which would otherwise bring it back.
        if (!recoverPreviousSkins) _dressUpData.StagedClothingItems.Remove(entry->Category);
    }
    if (std::ranges::any_of(entries, &ClothingEntry::IsOutfit)) {
        RecoverClothing([](const ClothingEntry&) { return true; }, change);
        // Needs the previous outfit's id, so it has to run before ForgetOutfits.
        RecoverPreviousCustomization(_previousPutOnOutfitId, change);
    } else {
        // Only what these had pushed out.
        RecoverClothing(
            [&](const ClothingEntry& entry) {
                // A piece that is being taken off may also be remembered, and must not return at
                // once. Others return for the same category or because they exclude it: trousers
                // that exclude dresses are candidates when the dress goes.
                if (std::ranges::count(entries, entry.Id, &ClothingEntry::Id)) return false;
                std::vector<std::string> excluded = entry.ExclusiveCategories();
                return std::ranges::any_of(entries, [&](const ClothingEntry* gone) {
                    return gone->Category == entry.Category || Contains(excluded, gone->Category);
                });
            },
            change);
    }
    CheckDefaultClothing(change);
    ForgetOutfits();
    co_await Apply(std::move(change));
    PlayIdleAnimation();
}

Task<> CharacterDressUpController::TakeOffClothingNotOwned() {
    auto rows = EntriesOf<ClothingEntry>(QueryClothesNotOwned());
    // An empty list is not passed on, since TakeOffClothing would still fill in defaults, forget
    // the outfits and restart the idle animation.
    if (!rows.empty()) co_await TakeOffClothing(std::move(rows));
}

Task<> CharacterDressUpController::PutOnCustomization(const CustomizationEntry& entry, int colorIndex) {
    return PutOnCustomization(
        CustomizationItems{{entry.Id, Config<CustomizationColorConfig>().CheckColorIndex(entry.Id, colorIndex)}});
}

// The colour indices are taken as given; the overload for a single entry checks its index first.
// Even a change of looks alone makes the figure forget which outfit it has on.
Task<> CharacterDressUpController::PutOnCustomization(CustomizationItems items) {
    Change change;
    DropUnknown(items);
    for (const CustomizationItem& item : items) AddCustomization(*item.QueryEntry(), item.ColorIndex, true, change);
    ForgetOutfits();
    co_await Apply(std::move(change));
    // Apply hands the body colour over only with the change itself. Looks that were on already are
    // not part of it, so when just the body changes their slots in body colour are recoloured
    // separately.
    if (items.size() == 1 && items.front().QueryCategory() == DressUpShared::Body)
        UpdateCustomizationColorWithBodyColor();
}

// What is taken off is not remembered. RemoveCustomization puts the remembered or default look in
// its place.
Task<> CharacterDressUpController::TakeOffCustomization(CustomizationEntries entries) {
    Change change;
    for (const CustomizationEntry* entry : entries) RemoveCustomization(*entry, false, change);
    ForgetOutfits();
    return Apply(std::move(change));
}

Task<> CharacterDressUpController::TakeOffCustomizationNotOwned() {
    auto rows = EntriesOf<CustomizationEntry>(QueryCustomizationNotOwned());
    if (!rows.empty()) co_await TakeOffCustomization(std::move(rows));
}

void CharacterDressUpController::UpdateCustomizationColorWithBodyColor() {
    const Color color = GetCustomColorByCategory(DressUpShared::Body);
    for (const CustomizationEntry* worn : EntriesOf<CustomizationEntry>(InUseCustomizationItems()))
        if (_skinAssembleController)
            _skinAssembleController->ChangeSkinColor(*worn, worn->QueryUseBodyColorSlots(), color);
}

// Two changes, one after the other: the looks are queried only when the clothes are done.
Task<> CharacterDressUpController::ResetDressUp(bool resetAnim) {
    co_await TakeOffClothingNotOwned();
    co_await TakeOffCustomizationNotOwned();
    if (resetAnim) PlayIdleAnimation();
}
Task<> CharacterDressUpController::ResetInUseClothing() {
    return PutOnClothing(Profile<CharacterDressUpProfile>()->InUseItems);
}
Task<> CharacterDressUpController::ResetBlankDefaultClothing() {
    // With nothing remembered, the places that become free go to default clothes.
    // IsUseBlankDefaultClothing decides whether these are the plain ones.
    _dressUpData.StagedClothingItems.Clear();
    auto rows = EntriesOf<ClothingEntry>(InUseClothingItems());
    // Plain clothes stay on. If she wears nothing else, nothing is changed and no animation
    // starts.
    std::erase_if(rows, std::mem_fn(&ClothingEntry::IsBlankDefaultClothing));
    if (rows.empty()) co_return;
    co_await TakeOffClothing(std::move(rows));
    PlayIdleAnimation();
}

}  // namespace Game
