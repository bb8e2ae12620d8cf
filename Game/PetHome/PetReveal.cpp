/*
 * Flies a pet's card from its source to its resting place, then plays the unlock or growth
 * transition.
 */
#include "Game/PetHome/PetReveal.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/PetHome/PetInfoController.h"

namespace Game {

UI_CLASS(PetReveal);

Task<> PetReveal::Play(int petId, Handle<UIObject> source, bool isNew, Callback onCardMoves) {
    PetInfoController pets;
    auto card = Need("Card");
    SelectPage("Rarity", pets.QueryPetEffectSuffix(petId));
    ShowPetPicture(petId, Need<UILoader>("Card/Picture")).Detach();
    SetVisible(true);
    // Both places are measured before onCardMoves, because the caller may hide the source in it.
    const Vec2 rest = card->Position();
    const Vec2 from = source ? source->ToOther(source->Size() * 0.5f, *this) : rest;
    if (onCardMoves) onCardMoves();
    Transition("Arrive").Play();
    Tween::FromTo<Vec2>(card.Life(), from, rest, 0.6f, [card](Vec2 place) { card->SetPosition(place); });
    // This wait matches the 0.6 seconds of the flight above, so the two have to change together.
    co_await Milliseconds(600);
    PlaySound(isNew ? SoundEffect::PetUnlock : SoundEffect::PetUnlock2);
    co_await Transition(isNew ? "Unlock" : "Grow").PlayToEnd();
    // Not awaited: the task ends while the card is still leaving, and the component hides itself
    // afterwards.
    Transition("Leave").Play([this] { SetVisible(false); });
}

}  // namespace Game
