/*
 * Lets the people and the pet of the home live by themselves: in a loop, Live picks a free
 * HomeSpot, has Settle walk there and strike its pose, waits and picks again. Init comes first; it
 * listens for stories and loads the figure. Several coroutines may be under way for one person, so
 * Interrupt raises _life, and one that wakes from a wait with an older number gives up. A spot's
 * Guest and the person's _spot are set together, which keeps others away from a place already
 * chosen.
 */
#include "Game/Decoration/HomeNpc.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Engine/Core/Random.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/StageRenderer.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueMessages.h"
#include "Game/Common/Dialogue/DialogueWindowMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Decoration/DecorationItemBase.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Decoration/RoomController.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/DressUp/SeatedSkin.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

REGISTER_CLASS(HomeSpot);
REGISTER_CLASS(HomeNpc);
REGISTER_CLASS(HomePet);
REGISTER_CLASS(HomeRud);

static constexpr float FadeSeconds = 0.3f;
static constexpr int InFront = 35;  // of all furniture

bool HomeSpot::IsFree() const {
    Handle<DecorationProfile> home = Profile<DecorationProfile>();
    Handle<RoomController> room = GetObject().GetInParents<RoomController>();
    constexpr float Apart = 1.3f;
    const float place = GetObject().Position().X;
    // Looks at this spot too, at distance 0, so an occupied one is never free. With a guest at X
    // 2.0, a spot at 3.2 is too near and one at 3.4 is not.
    for (const auto& other : SceneObject::FindComponents<HomeSpot>())
        if (other->Guest && std::abs(other->GetObject().Position().X - place) < Apart) return false;
    // Piece 0 asks for no furniture, and a spot outside any room isn't bound to an unlocked one.
    return (Piece == 0 || home->GetDecorationItemById(Piece)) && (!room || home->CheckRoomUnlock(room->Id));
}

// Who he is

Task<> HomeNpc::Init() {
    using namespace MessageKey;
    Messages().RegisterMessage(Dialogue_Start, LifeId(this), [this](int) { Leave().Detach(); });
    Messages().RegisterMessage(Dialogue_CompleteAndCloseDialogueWindowFinished, LifeId(this),
                               [this](int) { Live().Detach(); });
    // Nobody stands in front of what the player is choosing.
    Messages().RegisterMessage(Decoration_SelectDecorationItem, LifeId(this),
                               [this](Handle<DecorationItemBase>) { ShowThrough(0); });
    Messages().RegisterMessage(Decoration_CancelSelectDecoration, LifeId(this), [this] { ShowThrough(1); });
    Messages().RegisterMessage(Decoration_GetSkin, LifeId(this), [this](int, int, int) { Feel("happy", 3).Detach(); });
    // Out of sight until Arrive gives him a place. The listeners are registered already, so a
    // story that starts while the figure loads isn't missed.
    GetObject().SetActive(false);
    co_await RefreshSkin();
    if (!DialogueManager::Instance()->InDialogue()) Live().Detach();  // else he comes after the story
}

bool HomeNpc::MayCome() const {
    // Without a figure nobody comes, so a pet that wasn't chosen or a figure that failed to load
    // simply stays away.
    return Figure() && (Since == 0 || Profile<DecorationTaskProfile>()->IsDone(Since));
}

// Doesn't ask for OnlyForParties, which makes Live send a person away; this is how such guests get
// in. Somebody who is here already stays where he is.
bool HomeNpc::JoinParty(Vec3 from) {
    if (_isHere) return true;
    if (!MayCome()) return false;
    Arrive(from);
    return true;
}

void HomeNpc::Arrive(Vec3 at) {
    _isHere = true;
    GetObject().SetPosition(at);
    GetObject().SetActive(true);
    // Starts unseen and fades in. The object has to be active by then, since ShowThrough skips
    // inactive ones.
    Figure()->SetSkeletonAlpha(0);
    ShowThrough(1);
}

Handle<SkeletalAnimation> HomeNpc::Figure() const {
    return GetObject().GetInChildren<SkeletalAnimation>(true);
}

void HomeNpc::Play(const std::string& animation, const std::string& orElse) {
    Handle<SkeletalAnimation> figure = Figure();
    if (!figure) return;
    // Goes by the name that was asked for: "SitToast" seats him even if the figure ends up with
    // the fallback.
    Sit(animation.starts_with("Sit"));
    const std::string pose = MainCharacterSpawnManager::Instance()->GetAnimationSuffix();
    for (const std::string& name : {animation, animation + pose, orElse, orElse + pose})
        if (figure->TryPlaySkeletonAnim(name, true)) return;
}

void HomeNpc::Sit(bool sits) {
    // Stops when nothing changes. Otherwise a second seated pose in a row would overwrite
    // _standing while he already wears the seated skin.
    if (std::exchange(_sits, sits) == sits) return;
    Handle<Skeleton> figure = Figure()->SkeletonAnimation();
    if (sits) _standing = figure->OwnSkin;
    figure->Wear(sits ? SeatedSkin(*figure) : std::exchange(_standing, nullptr));
}

void HomeNpc::ShowThrough(float alpha) {
    if (auto figure = Figure(); figure && GetObject().IsActive()) figure->DoSkeletonAlpha(alpha, FadeSeconds);
}

// What he does

void HomeNpc::Interrupt() {
    // Raised before the tweens end, so that a walk woken by its tween's end already sees the new
    // number and doesn't take itself for finished.
    ++_life;
    Tween::KillAllOf(LifeId(this));
}

Task<> HomeNpc::Leave() {
    Interrupt();
    const int life = _life;
    _isHere = false;
    ShowThrough(0);
    co_await Seconds(FadeSeconds);
    // If he was called back during the fade, the number has changed and he must stay active.
    if (life == _life) GetObject().SetActive(false);
}

void HomeNpc::MoveIn() {
    // Makes Settle place him directly at a spot instead of letting him walk in from the old one.
    _isHere = false;
    Live().Detach();
}

Task<> HomeNpc::Live() {
    Interrupt();
    const int life = _life;
    if (!MayCome() || OnlyForParties) co_return co_await Leave();
    // Holds for the first round: after a wave or a toast he goes back to his own spot, and only
    // after the next pause does he look for another.
    bool mayStay = _isHere;
    while (true) {
        std::vector<Handle<HomeSpot>> spots = SceneObject::FindComponents<HomeSpot>();
        if (_spot) _spot->Guest = nullptr;  // he may stay
        std::erase_if(spots, [this](const auto& spot) { return !Likes(*spot) || !spot->IsFree(); });
        if (mayStay && _spot) spots = {_spot};
        // With no free spot he stays and looks again after the pause. False from Settle means that
        // something else has taken over, so this loop ends.
        if (!spots.empty() && !co_await Settle(Random::Shared().Pick(spots))) co_return;
        mayStay = false;
        co_await Seconds(Random::Shared().Range(6.0f, 15.0f));
        if (life != _life) co_return;
    }
}

// Where one gets from before the furniture to behind it, or back, on the way to a place.
static float GapNear(float place, int behind, int before) {
    constexpr float HalfPerson = 0.7f;
    std::vector<Vec2> taken;  // from and to
    for (const auto& piece : SceneObject::FindComponents<DecorationItemBase>()) {
        // Just pieces between the two orders matter; in relation to all others he stays in front
        // or behind as before.
        if (piece->GetOrderInLayer() <= behind || piece->GetOrderInLayer() >= before) continue;
        // Widened by 0.7 on both sides: a piece 3 wide at X 2 takes -0.2 to 4.2. Somebody bound
        // for 3 changes over at 4.2, the nearer edge.
        const float middle = piece->GetObject().Position().X, half = piece->Size().X / 2 + HalfPerson;
        taken.push_back({middle - half, middle + half});
    }
    std::vector<float> gaps = {place};
    for (const Vec2& piece : taken) gaps.insert(gaps.end(), {piece.X, piece.Y});
    // The edges themselves count as free. The leftmost one lies inside no piece, so at least one
    // gap is left for min_element.
    std::erase_if(gaps, [&](float gap) {
        return std::ranges::any_of(taken, [&](const Vec2& piece) { return gap > piece.X && gap < piece.Y; });
    });
    return *std::ranges::min_element(gaps, {}, [place](float gap) { return std::abs(gap - place); });
}

Task<bool> HomeNpc::WalkTo(Vec3 to, float speed) {
    const int life = _life;
    const Vec3 from = GetObject().Position();
    // Already there: no walking animation and no tween of zero length.
    if (from == to) co_return true;
    Play("Walk");
    co_await Tween::FromTo<Vec3>(this, from, to, (to - from).Length() / speed,
                                 [this](Vec3 now) { GetObject().SetPosition(now); })
        .SetEase(Ease::Linear)
        .WaitForEnd();
    // The tween's end alone doesn't tell whether he arrived, as Interrupt ends it too; the number
    // does.
    co_return life == _life;
}

// He walks there, round what stands between; or he is there already when nobody has seen him yet.
Task<bool> HomeNpc::Settle(Handle<HomeSpot> spot) {
    // Let go before the new spot is claimed. The other way round, going back to the same spot
    // would leave it without its guest.
    if (_spot) _spot->Guest = nullptr;
    _spot = spot;
    // Claimed before he sets out, so nobody else picks the place while he is on his way.
    spot->Guest = this;
    const Vec3 to = PlaceAt(*spot);
    const int before = Figure()->SkeletonAnimation()->SortingOrder, order = OrderAt(*spot);
    if (!_isHere) {
        Arrive(to);
    } else if (before != order) {
        // A change of order takes two walks: along his present height to the gap, then, with the
        // new order, on to the place. Changed elsewhere, he would jump through the furniture.
        const float gap = GapNear(to.X, std::min(before, order), std::max(before, order));
        if (!co_await WalkTo({gap, GetObject().Position().Y})) co_return false;
    }
    SetSortingOrder(GetObject(), order);
    if (!co_await WalkTo(to)) co_return false;
    Play(std::string(EnumName(spot->Pose)));
    co_return true;
}

// A clip names either a spot, where he settles, or an animation. Live isn't started again here;
// the message at the end of the story does that.
void HomeNpc::PlayTimelineClip(const std::string& name) {
    Interrupt();
    for (const auto& spot : SceneObject::FindComponents<HomeSpot>())
        if (spot->Name() == name) return Settle(spot).Detach();
    Play(name);
}

Task<> HomeNpc::Feel(std::string animation, float seconds) {
    if (!_isHere) co_return;
    Interrupt();
    const int life = _life;
    Play(animation);
    co_await Seconds(seconds);
    // Takes him back to his spot, unless a story or another feeling has come in between.
    if (life == _life) Live().Detach();
}

void HomeNpc::Rejoice() {
    Feel(_sits ? "SitToast" : "Celebrate", 2.6f).Detach();
}

void HomeNpc::OnHeldDown() {
    const bool waves = Random::Shared().Coin();
    Feel(_sits ? (waves ? "SitWave" : "SitToast") : (waves ? "Wave" : "laughing"), 2.4f).Detach();
}

// The pet

Task<> HomePet::RefreshSkin() {
    const PetEntry* pet = Config<PetConfig>().QueryById(Profile<PlayerProfile>()->HomePetId);
    if (!pet) co_return;
    Handle<SceneObject> figure =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(pet->QueryAssetPath(), Owner());
    if (!figure) co_return;
    _dressing = std::make_shared<PetDressUpController>(pet->Id, figure);
    co_await _dressing->BuildCharacterByProfile();
}

Vec3 HomePet::PlaceAt(const HomeSpot& spot) const {
    constexpr float Floor = -3.6f;
    // Takes just the X of the spot, so the pet sits on the floor below whatever the spot belongs
    // to.
    return {spot.GetObject().Position().X, Floor};
}

int HomePet::OrderAt(const HomeSpot&) const {
    return InFront;
}

void HomePet::OnHeldDown() {
    HomeNpc::OnHeldDown();
    if (const PetEntry* pet = Config<PetConfig>().QueryById(_dressing->PetId())) PlaySound(pet->HappySount());
}

// The heroine

Task<> HomeRud::RefreshSkin() {
    auto heroine = MainCharacterSpawnManager::Instance();
    if (!heroine->MainCharacterObj()) co_await heroine->Initialize();
    Handle<SceneObject> figure = heroine->CloneSkeleton(false, true);
    // Checked before the old figure goes, so a failed copy leaves her as she was.
    if (!figure) co_return;
    // Removed at once, so that Figure doesn't find the old skeleton beside the new one.
    if (auto old = GetObject().Find("Figure")) old->DestroyNow();
    figure->SetName("Figure");
    figure->SetParent(Owner(), KeepPlace::Local);
    figure->SetLocalPosition({});
}

}  // namespace Game
