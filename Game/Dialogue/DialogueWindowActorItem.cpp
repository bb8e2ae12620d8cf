#include "Game/Dialogue/DialogueWindowActorItem.h"

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIImage.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Dialogue/DialogueActor.h"
#include "Game/Dialogue/DialogueMotion.h"

namespace Game {

UI_CLASS(DialogueWindowActorItem);

static constexpr Vec2 ImageSize{1200, 1200};
static constexpr Color GreyColor{0.90f, 0.90f, 0.95f, 1};
static constexpr float GreyScale = 0.9f, SlideSeconds = 0.5f;

DialogueWindowActorItem::DialogueWindowActorItem() = default;
DialogueWindowActorItem::~DialogueWindowActorItem() = default;

void DialogueWindowActorItem::Constructed() {
    _graphActor = Need<UIGraph>("GraphActor");
    _copyGraphActor = Need<UIGraph>("CopyGraphActor");
    _copyGraphActor->SetVisible(false);
}

Task<> DialogueWindowActorItem::Init(ActorItemData data) {
    _actorItemData = std::move(data);
    SetPosition({EnterPosition(), 0});
    _originChildIndex = Parent()->IndexOf(*this);
    SetAlpha(0);
    SetPivot({OnLeft() ? 0.0f : 1.0f, 1});
    try {
        co_await CreateActor();
    } catch (const std::exception& error) {
        Log::Error("The actor " + ActorName() + " can't be shown: " + error.what(), "Story");
    }
    SetScale(GreyScale);
    if (_mainImage) _mainImage->SetTint(GreyColor);
}

Task<> DialogueWindowActorItem::CreateActor() {
    _graphActor->SetContent(nullptr);
    _mainImage = nullptr;
    _actorEntry = Config<DialogueActorConfig>().QueryByName(ActorName());
    _actor = DialogueActorBase::Create(_actorEntry, LeftOrRight(), _actorItemData.SpecialParam);
    std::shared_ptr<Texture> picture = co_await _actor->Initialize();
    if (picture)
        _mainImage = Host(_graphActor, picture);
    else
        Log::Error("There is no picture of the actor " + ActorName(), "Story");
}

Handle<UIImage> DialogueWindowActorItem::Host(const Handle<UIGraph>& graph, std::shared_ptr<Texture> picture) const {
    Handle<UIImage> image = new UIImage;
    Show(*image, graph, std::move(picture));
    graph->SetContent(image);
    return image;
}

// In the middle of the place, standing on its lower edge. Wings make the picture wider.
void DialogueWindowActorItem::Show(UIImage& image, const Handle<UIGraph>& graph,
                                   std::shared_ptr<Texture> picture) const {
    Vec2 size = ImageSize * _actor->PictureScale;
    size.X *= picture->Size().X / picture->Size().Y;
    image.SetTexture(std::move(picture));
    image.SetSize(size);
    image.SetPosition({(graph->Width() - size.X) / 2, graph->Height() - size.Y});
}

float DialogueWindowActorItem::EnterPosition() const {
    return OnLeft() ? -50 - Width() : Parent()->Width() + 50;
}

void DialogueWindowActorItem::SetSeatData(std::string leftOrRight, int seat, float seatPosX) {
    if (!_actor) return;
    _actorItemData.LeftOrRight = std::move(leftOrRight);
    _actorItemData.Seat = seat;
    _actorItemData.SeatPosX = seatPosX;
}

void DialogueWindowActorItem::MoveToSeat(int seat, float seatPosX) {
    _actorItemData.Seat = seat;
    _actorItemData.SeatPosX = seatPosX;
    SlideTo(seatPosX, 0.2f);
}

// One slide at a time: the last one decides where he ends.
void DialogueWindowActorItem::SlideTo(float x, float seconds) {
    _slide.Kill();
    _slide = SlideToX(this, x, seconds).OnComplete([this] { Arrived(); });
}

void DialogueWindowActorItem::Arrived() {
    if (Callback arrived = std::exchange(_arrived, {})) arrived();
}

void DialogueWindowActorItem::FadeIn(Callback complete) {
    Arrived();
    _arrived = std::move(complete);
    SlideTo(SeatPosX(), SlideSeconds);
    _fade.Kill();
    _fade = FadeTo(this, 1, SlideSeconds);
}

void DialogueWindowActorItem::FadeOut(Callback complete) {
    Arrived();
    _arrived = std::move(complete);
    SlideTo(EnterPosition(), SlideSeconds);
    _fade.Kill();
    _fade = FadeTo(this, 0, SlideSeconds / 2);
}

Task<> DialogueWindowActorItem::ChangeMood(std::string mood) {
    if (!_actor || !co_await _actor->ChangeMood(std::move(mood))) co_return;
    if (Alpha() > 0) FadeFrom(_actor->GetTexture());  // otherwise nobody has seen him look otherwise
}

Task<> DialogueWindowActorItem::Redress() {
    if (!_actor || !_mainImage) co_return;
    auto redressed = DialogueActorBase::Create(_actorEntry, LeftOrRight(), _actorItemData.SpecialParam);
    std::shared_ptr<Texture> picture = co_await redressed->Initialize();
    if (!picture || !_mainImage) co_return;
    co_await redressed->ChangeMood(_actor->Mood());
    co_await NextFrame();  // it is drawn by then
    FadeFrom(_actor->GetTexture());
    Show(*_mainImage, _graphActor, picture);
    _actor = std::move(redressed);
}

void DialogueWindowActorItem::FadeFrom(std::shared_ptr<Texture> before) {
    if (!before || !_mainImage) return;
    if (_copyImage)
        Show(*_copyImage, _copyGraphActor, before);
    else
        _copyImage = Host(_copyGraphActor, before);
    _copyImage->SetTint(_mainImage->Tint());
    Tween::KillAllOf(_copyGraphActor.Life());
    _copyGraphActor->SetVisible(true);
    _copyGraphActor->SetAlpha(1);  // over the new look: were both half there, the room would shine through him
    FadeTo(_copyGraphActor, 0, 0.5f).OnComplete([this] {
        _copyGraphActor->SetVisible(false);
        _copyImage->SetTexture(nullptr);  // it is large
    });
}

void DialogueWindowActorItem::Change(Color tint, float scale) {
    _tint.Kill();
    _tint = Tween::To<Color>(
        _mainImage.Life(), [this] { return _mainImage->Tint(); },
        [this](Color color) {
            _mainImage->SetTint(color);
            if (_copyImage) _copyImage->SetTint(color);
        },
        tint, 0.5f);
    _size.Kill();
    _size = ScaleTo(this, scale, 0.5f);
}

void DialogueWindowActorItem::Highlight() {
    if (!_mainImage) return;
    _actor->SetSpeaking(true);
    Change(White, 1);
    Parent()->MoveToTop(*this);
}

void DialogueWindowActorItem::GreyOut() {
    if (!_mainImage) return;
    _actor->SetSpeaking(false);
    Change(GreyColor, GreyScale);
    Parent()->MoveTo(*this, std::min(_originChildIndex, Parent()->ChildCount() - 1));
}

Task<> DialogueWindowActorItem::UpdateDirection() {
    if (!_actor) co_return;
    SlideTo(SeatPosX(), 0.5f);
    co_await Seconds(0.3);
    _actor->InitOrientationBasedOnPosition(LeftOrRight());
    if (Parent()) Parent()->MoveToTop(*this);
    co_await Seconds(0.2);
}

void DialogueWindowActorItem::SetOrientation(const std::string& leftOrRight) {
    if (_actor) _actor->SetOrientation(leftOrRight);
}

void DialogueWindowActorItem::OnDispose() {
    _actor = nullptr;
    Arrived();  // whoever waits for him goes on
    UIComponent::OnDispose();
}

}  // namespace Game
