/*
 * Shows one page of album data: entries with their progress and gift, cities, or a "Soon" page
 * when there is no data. SetData stores the page before it touches the list, because the list
 * callbacks, set once in Constructed, read _page whenever an item is needed. The same object is
 * filled again and again, so old items are returned before new ones are counted.
 */
#include "Game/Album/AlbumPage.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Album/AlbumDataCtrl.h"
#include "Game/Album/AlbumItems.h"
#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RewardTips/CommonGift.h"

namespace Game {

UI_CLASS(AlbumPage);

void AlbumPage::Constructed() {
    _listItem = Need<UIList>("ListItem");
    _listItem->SetProvider([this](int) { return Format("ui://AlbumPackage/Comp{0}Item", EnumName(_page->Type)); });
    _listItem->SetRenderer([this](int index, Handle<UIObject> item) { ShowItem(index, item); });
}

void AlbumPage::SetData(const AlbumPageData* page, int pageIndex) {
    _page = page;
    SelectPage("Side", pageIndex % 2);
    SelectPage("Content", !page ? "Soon" : page->Cities.empty() ? "Collected" : "Cities");
    // Stands before the check for null, so that a "Soon" page doesn't keep the former page's
    // cards.
    _listItem->ReturnAll();  // items of another kind
    if (!page) return;
    // One of the two is expected to be empty. ShowItem reads only Cities as soon as there are any,
    // so with both filled an index would run past their end.
    _listItem->SetCount(static_cast<int>(page->Entries.size() + page->Cities.size()));
    if (!page->Entries.empty()) ShowProgress();
}

void AlbumPage::ShowItem(int index, Handle<UIObject> item) {
    const size_t at = static_cast<size_t>(index);
    if (!_page->Cities.empty()) return item.As<AlbumDialogueRecapsItem>()->SetData(_page->Cities[at]);
    item.As<AlbumItemBase>()->SetData(*_page->Entries[at], index, at + 1 == _page->Entries.size());
}

void AlbumPage::ShowProgress() {
    Need("TextChapter")->SetText(_page->Chapter());
    Need("TextTitle")->SetText(_page->Title());
    auto progress = Need<UIProgressBar>("ProBarCollect");
    progress->SetMax(static_cast<double>(_page->Entries.size()));
    progress->SetValue(_page->OwnedCount());
    ShowGift();
}

// Each page gets a gift of its own: one that still loads when the book is turned must not appear on the next page.
void AlbumPage::ShowGift() {
    auto place = Need<UIComponent>("PlaceOfGift");
    place->RemoveAll(true);
    // The place is already empty here, so a page without a reward, or with one already taken,
    // shows no gift.
    if (_page->RewardId() == 0 || _page->CheckIsReceivedReward()) return;
    auto gift = UIPackage::Create<CommonGift>("ui://CommonResUIPackage/CompGift");
    place->Add(gift);
    gift->Initialized({.GiftType = GiftType::Blue,
                       .GiftState = _page->IsComplete() ? GiftState::WaitClaim : GiftState::Idle,
                       .Channel = "AlbumWindow",
                       .UseTips = true,
                       .Rewards = {{_page->RewardId(), 1}},
                       .Callback = [page = _page, gift] {
                           // Uses the page this gift was made for; _page may point to another one
                           // by the time the gift is claimed.
                           page->ReceiveReward();
                           gift->SetVisible(false);
                           // Comes after ReceiveReward, so that whoever looks again on this notice
                           // finds the reward taken.
                           RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Album_HasNew);
                       }});
    if (_page->IsComplete()) gift->ShowGiftSkeleton().Detach();
}

}  // namespace Game
