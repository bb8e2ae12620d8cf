/*
 * Runs the album window: it picks the page to open at, switches between four tabs and opens an
 * info panel when a card reports a tap. The opening and the tabs both lead to DisplayByAlbumPage,
 * which loads the icons for the page's type, marks that type as displayed and hands the page to
 * the book. The book reports when a turn begins and ends, and _turning holds touches in between.
 * _wantedType is the type asked for last, _shownType the one on display.
 */
#include "Game/Album/AlbumWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Album/AlbumBook.h"
#include "Game/Album/AlbumInfoPanel.h"
#include "Game/Album/AlbumMessages.h"
#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/Album/AlbumIconHelp.h"
#include "Game/Common/Album/AlbumProfile.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"

namespace Game {

UI_CLASS(AlbumWindow);

struct AlbumWindow::Tab {
    AlbumType Type;
    const char *Button, *Title;
    // A tab that names no badge, as the recaps do, gets no red point.
    RedPointEventType Badge = RedPointEventType::None;
};
const AlbumWindow::Tab AlbumWindow::Tabs[4] = {
    {AlbumType::Picture, "BtnPicture", "ALBUM_STORY", RedPointEventType::AlbumTabPicture},
    {AlbumType::Collection, "BtnCollection", "ALBUM_GOODS", RedPointEventType::AlbumTabCollection},
    {AlbumType::Role, "BtnRole", "ALBUM_ROLE", RedPointEventType::AlbumTabRole},
    {AlbumType::DialogueRecaps, "BtnDialogueRecaps", "ALBUM_RECAPS"},
};

// The first visit begins where the player is; the lesson then speaks of what he sees.
static constexpr float BadgeX = -190, BadgeY = -14;  // from a tab's upper right corner

Task<> AlbumWindow::Initialize() {
    // Must come before the book's Init, which dereferences _album.
    _album.emplace();
    AlbumIconHelp::ClearLoadedPackageName();
    Messages().RegisterMessage(
        MessageKey::Album_ItemOnClick, LifeId(this),
        [this](const AlbumEntry* entry, std::string stickerUrl) { ShowInfoPanel(entry, stickerUrl).Detach(); });
    _compAlbum = Content()->Need<UIComponent>("CompAlbum");
    _roleInfoPanel = Content()->Need<AlbumRoleInfoPanel>("CompRoleInfoPanel");
    _collectionInfoPanel = Content()->Need<AlbumCollectionInfoPanel>("CompCollectionInfoPanel");
    _book = _compAlbum->Need<AlbumBook>("CompBook");
    // A turn that begins before the last one has ended replaces the hold instead of adding
    // another, so one reset releases it.
    _book->Init(
        *_album, [this] { _turning.emplace(); }, [this] { OnTurnPageComplete(); });
    for (const Tab& tab : Tabs) {
        auto button = _compAlbum->Need<UIButton>(tab.Button);
        button->OnClick.Add(this, [this, type = tab.Type] { DisplayByAlbumType(type).Detach(); });
        if (tab.Badge != RedPointEventType::None)
            RedPointEventSystem::Instance().Init(tab.Badge, button, RedPointType::Normal, BadgeX, BadgeY);
    }
    _compAlbum->Need("BtnPreviousPage")->OnClick.Add(this, [this] { _book->TurnPrevious(); });
    _compAlbum->Need("BtnNextPage")->OnClick.Add(this, [this] { _book->TurnNext(); });
    auto close = _compAlbum->Need<UIButton>("BtnClose");
    ToolkitUtils::SetCloseBtnSoundEffect(close);
    close->OnClick.Add(this, [this] { OnClose(); });
    // A touch anywhere in the window hides the reward tip, unless it lands in a gift. It may land
    // on a gift's child, hence the walk up through the parents.
    OnTouchBegin.Add(this, [](UIEvent& event) {
        // A gift hides its own.
        for (Handle<UIObject> touched = event.Initiator; touched; touched = touched->Parent())
            if (touched.As<CommonGift>()) return;
        Messages().DispatchMessage(MessageKey::CommonRewardTip_Hide);
    });
    co_await DisplayByAlbumPage(QueryBeginningDisplayAlbumPageData());
    // Comes last, so that the choice of the opening page still finds the latest id in the profile.
    Profile<AlbumProfile>()->ClearLatestAlbumId();
}

void AlbumWindow::OnShown() {
    Window::OnShown();
    Did(Deed::WatchedAlbum);
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

void AlbumWindow::OnDispose() {
    // If the window goes in the middle of a turn, touches are released here at once and not only
    // when the object itself is destroyed.
    _turning.reset();
    AlbumIconHelp::CheckReleasePackage();
    Window::OnDispose();
}

void AlbumWindow::CloseWindow() {
    // One layer per call: with a panel open, the first call hides it and the next closes the
    // window. IsShow turns false as soon as Hide is called, so the next call needn't wait for the
    // transition.
    if (_roleInfoPanel->IsShow())
        _roleInfoPanel->Hide();
    else if (_collectionInfoPanel->IsShow())
        _collectionInfoPanel->Hide();
    else
        OnClose();
}

void AlbumWindow::OnClose() {
    Close();
    // This guide step is only tried while the decoration window exists.
    if (System().FindUIView("DecorationMainWindow"))
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"HomeCloseAlbumWindow"});
}

// Which page

const AlbumPageData* AlbumWindow::QueryBeginningDisplayAlbumPageData() const {
    // Until the lesson is complete, the album opens at the newest picture page. After that a page
    // with a reward to claim goes first, then the latest one, and the newest pictures are what
    // remains.
    if (Guides().CheckGuideComplete(Lessons::AlbumOpen)) {
        if (auto* page = _album->QueryCanClaimRewardAlbumPageData(AlbumType::None)) return page;
        if (auto* page = _album->QueryLatestAlbumPageData()) return page;
    }
    return _album->QueryNewestPageData(AlbumType::Picture);
}

Task<> AlbumWindow::DisplayByAlbumType(AlbumType type) {
    // A tap on the tab already shown keeps the reader's place in the book. _shownType starts as
    // None, so the first page isn't stopped by this.
    if (type != _shownType) {
        const AlbumPageData* page = _album->QueryCanClaimRewardAlbumPageData(type);
        co_await DisplayByAlbumPage(page ? page : _album->QueryNewestPageData(type));
    }
    // Checked once the page is up, and also if the tab was already shown.
    if (type == AlbumType::DialogueRecaps)
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({ClassViewName, "DialogueRecaps"});
}

// The tab that was tapped last counts, however long another one's pictures take.
Task<> AlbumWindow::DisplayByAlbumPage(const AlbumPageData* page) {
    if (!page) co_return;
    _wantedType = page->Type;
    co_await AlbumIconHelp::LoadPackage(_album->QueryIconIdsByType(page->Type));
    // Say Picture is tapped, then Role while the icons still load: _wantedType is now Role, so the
    // Picture call ends here and neither marks its type as displayed nor turns the book.
    if (_wantedType != page->Type) co_return;
    _shownType = page->Type;
    Profile<AlbumProfile>()->SetIsDisplayedByType(page->Type);
    // Sent after the profile has changed, so that the badges are worked out from the new state.
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Album_HasNew);
    for (const Tab& tab : Tabs) {
        _compAlbum->Need<UIButton>(tab.Button)->SetSelected(tab.Type == page->Type);
        if (tab.Type == page->Type) _compAlbum->Need("TextTitle")->SetText(StringUtils::GetLocalizedText(tab.Title));
    }
    _book->ShowPage(*page);
}

void AlbumWindow::OnTurnPageComplete() {
    // Releases the touches first held when the turn began; the buttons are then set from where the
    // book stands now.
    _turning.reset();
    _compAlbum->Need("BtnPreviousPage")->SetEnabled(_book->HasPrevious());
    _compAlbum->Need("BtnNextPage")->SetEnabled(_book->HasNext());
}

// The sticker's address is taken by value, since the caller's string may be gone while the package
// loads. The entry is only a pointer and must stay valid that long.
Task<> AlbumWindow::ShowInfoPanel(const AlbumEntry* entry, std::string stickerUrl) {
    if (entry->Type != AlbumType::Role) {
        _collectionInfoPanel->Show(*entry);
        co_return;
    }
    TouchHold hold;
    // The role panel takes its picture of an unknown person from this package, so it has to be
    // there before Show.
    co_await ToolkitUtils::AddPackage("UI/", "RoleAvatarPackage");
    _roleInfoPanel->Show(*entry, stickerUrl);
}

}  // namespace Game
