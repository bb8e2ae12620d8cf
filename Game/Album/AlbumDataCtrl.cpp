/*
 * Builds the album's pages once, in the constructor, and answers questions about them. Pictures,
 * things and people get a page for each group within a city, recaps a page for every three cities.
 * Pages hold pointers to entries of the configuration, while ownership, seen state and claimed
 * rewards are read from the profile at each call. The queries return pointers into these lists, so
 * they hold only as long as this object does.
 */
#include "Game/Album/AlbumDataCtrl.h"

#include <algorithm>

#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/Album/AlbumIconHelp.h"
#include "Game/Common/Album/AlbumProfile.h"
#include "Game/Common/Album/AlbumRedPointDataCtrl.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

// A page

int AlbumPageData::RestaurantId() const {
    // The first entry speaks for the page; a page of recaps has no entries and gives 0.
    return Entries.empty() ? 0 : Entries.front()->RestaurantId;
}

// Pictures belong to a restaurant, things and people to its city.
std::string AlbumPageData::Chapter() const {
    const bool isOfRestaurant = Type == AlbumType::Picture;
    if (isOfRestaurant ? !Profile<BuildingProfile>()->QueryIsUnlockById(RestaurantId())
                       : Profile<CityProfile>()->GetCityStateById(CityId) != CityState::Unlock)
        return "???";
    // The first entry with a chapter name of its own decides; failing that, the name of the
    // restaurant or city is used.
    for (const AlbumEntry* entry : Entries)
        if (!entry->ChapterName.empty()) return StringUtils::GetLocalizedText(entry->ChapterName);
    return isOfRestaurant ? Config<RestaurantConfig>().GetNameByRestaurantId(RestaurantId())
                          : Config<CityConfig>().GetCityNameById(CityId);
}

std::string AlbumPageData::Title() const {
    // Only the last three digits are shown: city 1003 reads as 3.
    const int city = CityId % 1000;
    return Type == AlbumType::Picture ? StringUtils::GetLocalizedString("ALBUM_CHAPTER_0_0", city, Group)
                                      : StringUtils::GetLocalizedString("ALBUM_CHAPTER_0", city);
}

int AlbumPageData::RewardId() const {
    // One entry with a reward is enough; the first in the order of display counts for the whole
    // page.
    for (const AlbumEntry* entry : Entries)
        if (entry->Rewards != 0) return entry->Rewards;
    return 0;
}

int AlbumPageData::OwnedCount() const {
    return static_cast<int>(std::ranges::count_if(
        Entries, [](const AlbumEntry* entry) { return Profile<AlbumProfile>()->IsHave(entry->Id); }));
}

int AlbumPageData::SeenCount() const {
    return static_cast<int>(std::ranges::count_if(Entries, [](const AlbumEntry* entry) {
        // An entry without a record in the profile counts as not seen.
        auto item = Profile<AlbumProfile>()->QueryById(entry->Id);
        return item && item->IsDisplayedOnAlbum;
    }));
}

bool AlbumPageData::CheckIsReceivedReward() const {
    // Type, city and group together are the key of a page's reward; ReceiveReward must use the
    // same three, or a claimed reward would not be found here.
    return Profile<AlbumProfile>()->CheckIsReceivedReward({Type, CityId, Group});
}

void AlbumPageData::ReceiveReward() const {
    Profile<AlbumProfile>()->ReceiveReward({Type, CityId, Group});
}

// The books

static std::vector<AlbumPageData> PagesOf(AlbumType type) {
    std::vector<AlbumPageData> pages;
    for (auto& [city, groups] : Config<AlbumConfig>().QueryDicByType(type))
        for (auto& [group, entries] : groups) {
            // Stable, so entries with the same sorting number keep the order they came in.
            std::ranges::stable_sort(entries, {}, &AlbumEntry::ImageSorting);
            // The size before the push is the new page's index, so the indices run from 0 across
            // all cities without a gap.
            pages.push_back({.Type = type,
                             .PageIndex = static_cast<int>(pages.size()),
                             .CityId = city,
                             .Group = group,
                             .Entries = entries});
        }
    return pages;
}

static std::vector<AlbumPageData> PagesOfRecaps() {
    constexpr size_t CitiesOnPage = 3;
    std::vector<int> cities = Profile<CityProfile>()->GetUnlockCitiesId();
    // The marker takes a place like a city. Two unlocked cities fill one page with it; three fill
    // the first page and leave it alone on a second. So there is at least one page even with no
    // city unlocked.
    cities.push_back(AlbumPageData::CitiesToCome);
    std::vector<AlbumPageData> pages;
    for (size_t i = 0; i < cities.size(); ++i) {
        if (i % CitiesOnPage == 0)
            pages.push_back({.Type = AlbumType::DialogueRecaps, .PageIndex = static_cast<int>(pages.size())});
        pages.back().Cities.push_back(cities[i]);
    }
    return pages;
}

AlbumDataCtrl::AlbumDataCtrl() {
    Profile<AlbumProfile>()->AddEarned();
    for (AlbumType type : {AlbumType::Picture, AlbumType::Collection, AlbumType::Role})
        _pages[static_cast<size_t>(type)] = PagesOf(type);
    _pages[static_cast<size_t>(AlbumType::DialogueRecaps)] = PagesOfRecaps();
}

const AlbumPageData* AlbumDataCtrl::QueryAlbumPageDataByPageIndex(AlbumType type, int pageIndex) const {
    const auto& pages = QueryPageDatasByType(type);
    return pageIndex >= 0 && pageIndex < static_cast<int>(pages.size()) ? &pages[static_cast<size_t>(pageIndex)]
                                                                        : nullptr;
}

const AlbumPageData* AlbumDataCtrl::QueryAlbumPageDataByEntry(const AlbumEntry* entry) const {
    if (!entry) return nullptr;
    // Comparing with the first entry is enough, as all entries of a page share its type, city and
    // group.
    for (const AlbumPageData& page : QueryPageDatasByType(entry->Type))
        if (page.Entries.front()->IsOnSamePage(*entry)) return &page;
    return nullptr;
}

// Of the city in which he plays: what is new, else where he cooks, else the beginning.
const AlbumPageData* AlbumDataCtrl::QueryNewestPageData(AlbumType type) const {
    const auto& pages = QueryPageDatasByType(type);
    if (pages.empty()) return nullptr;
    // Cities are added in order and the marker comes last, so this is the page that ends with it.
    if (type == AlbumType::DialogueRecaps) return &pages.back();

    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    const int city = progress->CurCityId();
    const auto& restaurants = Config<RestaurantConfig>();
    // The progress may be past the city's last region: with 12 passed and 10 the highest here, 10
    // is used.
    const int region = std::min(progress->MaxPassRegionId(), restaurants.GetMaxRegionOnCity(city));
    const RestaurantDataEntry* restaurant = restaurants.GetEntriesByRegionId(region);
    auto firstOf = [&](auto fits) -> const AlbumPageData* {
        auto found = std::ranges::find_if(pages, fits);
        return found == pages.end() ? nullptr : &*found;
    };
    auto isHere = [&](const AlbumPageData& page) { return page.CityId == city; };
    const AlbumPageData* here = firstOf(isHere);
    // Nothing of this city in the book, so the first page has to do.
    if (!here) return &pages.front();
    // Among several pages with something new, the first in the book wins.
    if (auto* page = firstOf([&](const AlbumPageData& each) { return isHere(each) && each.HasNew(); })) return page;
    // Only pictures are grouped by restaurant, and the region may have none; both cases fall
    // through to the city's first page.
    if (type == AlbumType::Picture && restaurant)
        if (auto* page = firstOf([&](const AlbumPageData& each) { return each.RestaurantId() == restaurant->Id; }))
            return page;
    return here;
}

const AlbumPageData* AlbumDataCtrl::QueryCanClaimRewardAlbumPageData(AlbumType type) const {
    const AlbumRedPointDataCtrl badges;
    // Without a claimable entry the lookup gets null and passes it on.
    if (type != AlbumType::None) return QueryAlbumPageDataByEntry(badges.QueryCanReceiveRewardEntryByType(type));
    // Each call names a real type, so it goes no deeper than one level. Recaps are left out, as
    // their pages have no entries and so no rewards.
    for (AlbumType each : {AlbumType::Picture, AlbumType::Collection, AlbumType::Role})
        if (const AlbumPageData* page = QueryCanClaimRewardAlbumPageData(each)) return page;
    return nullptr;
}

const AlbumPageData* AlbumDataCtrl::QueryLatestAlbumPageData() const {
    // An id that has no row ends as null, like an entry without a page.
    return QueryAlbumPageDataByEntry(Config<AlbumConfig>().QueryById(Profile<AlbumProfile>()->NewAlbumItemId));
}

std::vector<int> AlbumDataCtrl::QueryIconIdsByType(AlbumType type) const {
    std::vector<int> ids;
    for (const AlbumPageData& page : QueryPageDatasByType(type)) {
        // A page has either cities or entries, so one of the two loops does nothing. City ids are
        // shifted to become icon ids.
        for (int city : page.Cities)
            if (city != AlbumPageData::CitiesToCome) ids.push_back(city + AlbumIconHelp::CityIconIdAddedValue);
        for (const AlbumEntry* entry : page.Entries)
            if (Profile<AlbumProfile>()->IsHave(entry->Id)) ids.push_back(entry->Id);
    }
    return ids;
}

}  // namespace Game
