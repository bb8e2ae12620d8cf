/*
 * Leads the people of the home as one group: Init gathers them, and moving in, cheering and the
 * feast loop over that list. Celebrate picks the guests, works out the seats, gives them to
 * LayTable and sends each guest to his place. _feast joins it to EndFeast: while it is set the
 * guests stay at the table, and EndFeast clears it and calls Live on everybody.
 */
#include "Game/Decoration/HomeNpcController.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Engine/Stage/StageRenderer.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Decoration/HomeNpc.h"

namespace Game {

REGISTER_CLASS(HomeNpcController);

void HomeNpcController::Init() {
    // Until this has run the list is empty, and the other methods find nobody to move.
    _people = GetObject().GetAllInChildren<HomeNpc>(true);
    for (const auto& person : _people) person->Init().Detach();
}

void HomeNpcController::MoveIn() {
    for (const auto& person : _people) person->MoveIn();
}

static constexpr int BehindTable = 45, BeforeTable = 62, OverAll = 64;

Task<> HomeNpcController::LightFireworks(Vec3 place) {
    auto fireworks = co_await AssetsManager::Instance().LoadAndInstanceAsync(Party, Owner());
    if (!fireworks) co_return;
    fireworks->SetPosition(place);
    SetSortingOrder(*fireworks, OverAll);
    fireworks->DestroyAfter(6);
}

Task<> HomeNpcController::Cheer(Vec3 place) {
    LightFireworks(place).Detach();
    PlaySound(SoundEffect::Yeah);
    for (const auto& person : _people) person->Rejoice();
    co_await Seconds(2.6f);
}

// The garland comes from above. Then there is a chair for everybody, and the table when they sit.
Task<> HomeNpcController::LayTable(Vec3 place, std::vector<float> seats) {
    Handle<SceneObject> feast = co_await AssetsManager::Instance().LoadAndInstanceAsync(Feast, Owner());
    if (!feast) co_return;
    // The old feast goes only once the new one has loaded, so a failed load leaves it standing. It
    // must go before _feast is overwritten, which holds the handle to it.
    EndFeast();
    _feast = feast;
    feast->SetPosition(place);
    Handle<SceneObject> garland = feast->Find("Garland"), table = feast->Find("Table"), chair = feast->Find("Chair");
    const Vec3 hangs = garland->LocalPosition();
    const float height = chair->LocalPosition().Y;
    for (float seat : seats) chair->Clone(feast)->SetPosition({seat, place.Y + height});
    chair->SetActive(false);
    table->SetActive(false);
    co_await Tween::FromTo<float>(garland.Life(), 2, 0, 0.6f,
                                  [garland, hangs](float above) { garland->SetLocalPosition(hangs + Vec3{0, above}); })
        .SetEase(Ease::BackOut)
        .WaitForEnd();
    // The feast may have been destroyed while the garland came down.
    if (!table) co_return;
    table->SetActive(true);
    PlaySound(SoundEffect::PutPlate);
    co_await Tween::FromTo<float>(table.Life(), 0.6f, 1, 0.4f, [table](float size) { table->SetLocalScale(size); })
        .SetEase(Ease::BackOut)
        .WaitForEnd();
}

Task<> HomeNpcController::Celebrate(Vec3 place) {
    constexpr float Widest = 1.7f, Room = 9.8f, Seat = -3.05f, Floor = -3.6f, SecondsToCome = 0.9f;
    std::vector<Handle<HomeNpc>> guests = _people;
    std::erase_if(guests, [&](const auto& person) { return !person->JoinParty({place.X + Room / 2, Seat}); });
    std::ranges::stable_partition(guests, [](const auto& person) { return person->NeedsChair(); });
    const auto sitting = std::ranges::count_if(guests, [](const auto& person) { return person->NeedsChair(); });
    // Chairs are at most 1.7 apart: 4 sitters get 1.7, while 7 share the 9.8 and get 1.4. The max
    // avoids a division by zero when nobody sits.
    const float distance = std::min(Widest, Room / static_cast<float>(std::max<long>(sitting, 1)));
    std::vector<float> seats;  // the last one stays free
    // One seat more than there are sitters, centred on place: 4 sitters give offsets of -3.4,
    // -1.7, 0, 1.7 and 3.4. Guests without a chair go to the X of the last.
    for (int i = 0; i <= sitting; ++i)
        seats.push_back(place.X + distance * (static_cast<float>(i) - static_cast<float>(sitting) / 2));
    auto table = LayTable(place, seats);
    size_t next = 0;
    for (const auto& person : guests) {
        const bool sits = person->NeedsChair();
        const Vec3 to = sits ? Vec3{seats[next++], Seat} : Vec3{seats.back(), Floor};
        person->Interrupt();
        SetSortingOrder(person->GetObject(), sits ? BehindTable : BeforeTable);
        // Distance over time: 4.5 away gives a speed of 5, so near and far guests need the same
        // 0.9 seconds. The lower limit keeps the speed above zero for one already there.
        person->WalkTo(to, std::max((to - person->GetObject().Position()).Length(), 0.1f) / SecondsToCome).Detach();
    }
    co_await Seconds(SecondsToCome);
    for (const auto& person : guests)
        if (person) person->Play("SitToast", "GameWin");
    co_await table;
    LightFireworks(place).Detach();
    PlaySound(SoundEffect::Yeah);
    SoundLoop bangs;
    bangs.Play(SoundEffect::FireworksLoopSound);
    co_await Seconds(4.5f);
    if (!_feast)  // the table is still on the server
        for (const auto& person : guests)
            if (person) person->Live().Detach();
}

void HomeNpcController::EndFeast() {
    if (!_feast) return;
    _feast->Destroy();
    _feast = nullptr;
    for (const auto& person : _people) person->Live().Detach();
}

}  // namespace Game
