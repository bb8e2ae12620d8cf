/*
 * Keeps the actors of a story in their seats and the speech bubble with the speaker. Enter finds
 * or creates an actor, MakeRoom gives him a seat, SeatPosX turns seats into positions, and
 * CloseRanks numbers each side again from 0 after somebody came, left or changed sides. Speak
 * changes the speaker and then shows the box. _actors holds those on stage, and someone who leaves
 * is taken out before he has faded.
 */
#include "Game/Dialogue/ActorStage.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Dialogue/DialogueBoxCtrl.h"

namespace Game {

static constexpr float ActorOffset = 160;  // from the edge of the stage

static float ItemWidth() {
    return UIPackage::SizeOf(DialogueWindowActorItem::Url).X;
}

ActorStage::ActorStage(Handle<UIComponent> space, Handle<DialogueBoxCtrl> box) : _space(space), _box(box) {
    _space->OnSizeChanged.Add(*this, [this] { FollowScreen().Detach(); });
}

// A phone's page may get the whole screen, or be turned, while people speak.
Task<> ActorStage::FollowScreen() {
    co_await NextFrame();  // the speech bubble has its new width by then
    for (const Item& item : _actors)
        if (item) item->MoveToSeat(item->CurrentSeat(), SeatPosX(item->OnLeft(), item->CurrentSeat()));
    if (_highlighted) _box->PointTo(_highlighted->SeatPosX() + ItemWidth() / 2);
}

Handle<DialogueWindowActorItem> ActorStage::Find(const std::string& name) const {
    for (const Item& item : _actors)
        if (item && item->ActorName() == name) return item;
    return nullptr;
}

std::vector<ActorStage::Item> ActorStage::OnSide(const std::string& leftOrRight) const {
    std::vector<Item> found;
    for (const Item& item : _actors)
        if (item && item->LeftOrRight() == leftOrRight) found.push_back(item);
    std::ranges::stable_sort(found, {}, [](const Item& item) { return item->CurrentSeat(); });
    return found;
}

float ActorStage::SeatPosX(bool isLeft, int seat) const {
    float before = 0;
    // Adds up the widths of those nearer the edge, so gaps in the numbers do no harm. With a space
    // of 1280, items of 300 and one neighbour of width 200, the left side gives 160 + 200 = 360
    // and the right 1280 - 160 - 300 - 200 = 620.
    for (const Item& item : _actors)
        if (item && item->OnLeft() == isLeft && item->CurrentSeat() < seat) before += item->ActorWidth();
    return isLeft ? ActorOffset + before : _space->Width() - ActorOffset - ItemWidth() - before;
}

ActorStage::Place ActorStage::MakeRoom(const std::string& leftOrRight, int seatIndex) {
    std::vector<Item> others = OnSide(leftOrRight);
    // An index that is negative or past the end means the next seat inwards, as the last child.
    if (seatIndex < 0 || seatIndex >= static_cast<int>(others.size()))
        return {others.empty() ? 0 : others.back()->CurrentSeat() + 1, _space->ChildCount()};
    const Item& first = others[static_cast<size_t>(seatIndex)];
    // Read before the loop below, which changes this very actor's seat. With seats 0, 1 and 2 and
    // index 1, the newcomer gets 1 and the others 101 and 102; CloseRanks later turns these into 2
    // and 3.
    const Place place{first->CurrentSeat(), _space->IndexOf(*first)};
    for (size_t i = static_cast<size_t>(seatIndex); i < others.size(); ++i)
        others[i]->SetSeat(others[i]->CurrentSeat() + 100);
    return place;
}

// Without anybody having noticed, sides may be told apart by more than one word for "right".
Task<> ActorStage::CloseRanks(float delayTime) {
    if (delayTime > 0) co_await Seconds(delayTime);
    for (bool isLeft : {true, false}) {
        std::vector<Item> side;
        for (const Item& item : _actors)
            if (item && item->OnLeft() == isLeft) side.push_back(item);
        std::ranges::stable_sort(side, {}, [](const Item& item) { return item->CurrentSeat(); });
        // From the edge inwards, because SeatPosX counts the neighbours with lower seats, and
        // those need their new numbers first.
        for (int seat = 0; seat < static_cast<int>(side.size()); ++seat) {
            const Item& item = side[static_cast<size_t>(seat)];
            if (item->CurrentSeat() != seat) item->MoveToSeat(seat, SeatPosX(isLeft, seat));
        }
    }
}

Task<ActorStage::Item> ActorStage::GetOrCreate(std::string name, std::string leftOrRight, int seatIndex,
                                               std::string specialParam) {
    // Somebody already on stage keeps his side and seat, whatever was asked for.
    if (Item item = Find(name)) co_return item;
    const Place place = MakeRoom(leftOrRight, seatIndex);
    const float x = SeatPosX(leftOrRight == DialogueWindowActorItem::LeftString, place.Seat);
    Item item = UIPackage::Create<DialogueWindowActorItem>(DialogueWindowActorItem::Url);
    if (!item) co_return nullptr;
    _space->Insert(item, place.ChildIndex);
    // Listed before Init is awaited, so that a second call with the same name finds him instead of
    // creating a double.
    _actors.push_back(item);
    co_await item->Init({std::move(name), std::move(leftOrRight), place.Seat, x, std::move(specialParam)});
    CloseRanks(0).Detach();
    co_return item;
}

Task<> ActorStage::Enter(std::string name, std::string leftOrRight, std::string mood, int seatIndex,
                         std::string specialParam, Callback complete) {
    Item item = co_await GetOrCreate(std::move(name), std::move(leftOrRight), seatIndex, std::move(specialParam));
    if (item && !mood.empty()) co_await item->ChangeMood(std::move(mood));
    // He may have been sent off during the change of mood. Then, or when he couldn't be created,
    // complete is called directly, so that whoever waits for it goes on.
    if (item && !item->IsDisposed())
        item->FadeIn(std::move(complete));
    else if (complete)
        complete();
}

Task<> ActorStage::Exit(std::string name) {
    Item item = Find(name);
    if (!item) co_return;
    if (item == _highlighted) _highlighted = nullptr;
    const bool wasLeft = item->OnLeft();
    const int seat = item->CurrentSeat();
    item->FadeOut([item] { item->Dispose(); });
    // Out of the list at once, so that he no longer counts for seats while he fades; the
    // callback's own handle disposes of him at the end. The others close up 0.2 seconds later.
    std::erase(_actors, item);
    CloseRanks(0.2f).Detach();
    co_await _box->CheckHideOwnDialogueBox(wasLeft, seat, true);
}

Task<> ActorStage::AllExit() {
    // The list is emptied first, so somebody who enters during the fading gets a new item, even
    // under the same name. The method ends only when those who left are disposed of.
    std::vector<Item> leaving = std::exchange(_actors, {});
    _highlighted = nullptr;
    for (const Item& item : leaving)
        if (item) item->FadeOut([item] { item->Dispose(); });
    co_await _box->HideDialogueBox(true);
    while (std::ranges::any_of(leaving, [](const Item& item) { return item && !item->IsDisposed(); }))
        co_await NextFrame();
}

Task<> ActorStage::Highlight(std::string name) {
    Item item = Find(name);
    // An unknown name isn't the same as no change: it greys out the present speaker and leaves
    // nobody highlighted.
    if (item == _highlighted) co_return;
    if (_highlighted) _highlighted->GreyOut();
    _highlighted = item;
    if (item) item->Highlight();
    co_await Seconds(0.5);
}

Task<> ActorStage::Speak(std::string name, std::string mood, std::string displayName, bool playAnimation) {
    Item item = Find(name);
    // For a new speaker the old one is greyed and his box dealt with before the new one changes
    // mood and lights up. The same speaker only changes his mood. An unknown name leaves nobody
    // highlighted, but the text still gets its box.
    if (item != _highlighted) {
        if (_highlighted) _highlighted->GreyOut();
        if (item)
            co_await _box->CheckHideOthersDialogueBox(item->OnLeft(), item->CurrentSeat(), playAnimation);
        else
            co_await _box->HideDialogueBox(playAnimation);
        _highlighted = item;
        if (item) co_await item->ChangeMood(std::move(mood));
        if (item) item->Highlight();
    } else if (item) {
        co_await item->ChangeMood(std::move(mood));
    }
    co_await ShowDialogueBox(item, displayName.empty() ? name : displayName, playAnimation);
}

Task<> ActorStage::ShowDialogueBox(Item item, std::string name, bool playAnimation) {
    name = DialogueManager::Instance()->CheckActorDisplayName(name);
    // Voices from a phone or from behind a door have a name, too.
    if (!item) return _box->ShowDialogueBox(true, DialogueBoxCtrl::NobodysSeat, name, 0, playAnimation);
    // The bubble points at the middle of the item: a seat at 360 with a width of 300 gives 510.
    const float middle = item->SeatPosX() + ItemWidth() / 2;
    return _box->ShowDialogueBox(item->OnLeft(), item->CurrentSeat(), name, middle, playAnimation);
}

Task<> ActorStage::ChangeMood(std::string name, std::string mood) {
    Item item = Find(name);
    return item ? item->ChangeMood(std::move(mood)) : Task<>();
}

Task<> ActorStage::ChangeDirection(std::string name, std::string leftOrRight) {
    Item item = Find(name);
    if (!item || item->LeftOrRight() == leftOrRight) co_return;
    // With -1 he goes to the inner end and nobody has to move: beside seats 0 and 1 he gets 2.
    // Seat and position are worked out before SetSeatData, while he still counts for his old side.
    const int seat = MakeRoom(leftOrRight, -1).Seat;
    const float x = SeatPosX(leftOrRight == DialogueWindowActorItem::LeftString, seat);
    item->SetSeatData(std::move(leftOrRight), seat, x);
    CloseRanks(0.2f).Detach();
    co_await item->UpdateDirection();
}

void ActorStage::SetOrientation(const std::string& name, const std::string& leftOrRight) {
    if (Item item = Find(name)) item->SetOrientation(leftOrRight);
}

}  // namespace Game
