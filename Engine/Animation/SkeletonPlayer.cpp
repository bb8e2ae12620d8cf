/*
 * Plays animations and turns them into bone places, chosen attachments and triangles to draw.
 * Advance moves the time, lets Collect gather the events it passes, has Pose rebuild the whole
 * picture, and calls the listeners last. Pose works in a fixed order, since each step reads the
 * one before: local bone poses, the mix with an old pose, places, then PoseSlots, then Deform.
 * Draw, Bounds and BonePlace only read what the last Pose left. SetData sizes the vectors to the
 * data, so indexes taken from the data fit them.
 */
#include "Engine/Animation/SkeletonPlayer.h"

#include "Engine/Animation/Drawing.h"
#include "Engine/Stage/StageRenderer.h"

namespace Engine {
namespace {

// A tint is the widest track read into the fixed buffer in Pose. Deform tracks are wider and must
// never be read into it.
constexpr size_t MostFloats = 4;

// The remainder lies between -180 and 180, so the turn never takes the long way round. From 350 to
// 10 it is 20, and half of that gives 360, not 180.
float ShorterTurn(float from, float to, float ratio) {
    float way = std::remainder(to - from, 360.0f);
    return from + way * ratio;
}

// The attachment's own surface wins over the slot's glow, and the glow over the skeleton's common
// surface.
const std::shared_ptr<Material>& MaterialOf(const Attachment& shown, const SkeletonData::Slot& slot,
                                            const SkeletonData& data) {
    return shown.Surface ? shown.Surface : slot.Glows ? AdditiveMaterial() : data.Surface;
}

}  // namespace

// Shared with the call that runs the listeners, which may outlive the player.
struct SkeletonPlayer::Signals {
    Event<> Completed;
    Event<const SkeletonEvent&> Triggered;
    // Filled by Collect and emptied by Advance before it calls a listener.
    std::vector<SkeletonEvent> Passed;
    uint32_t Plays = 0;  // a replaced animation says nothing more
};

SkeletonPlayer::SkeletonPlayer() : _signals(std::make_shared<Signals>()) {}
SkeletonPlayer::SkeletonPlayer(std::shared_ptr<const SkeletonData> data) : SkeletonPlayer() {
    SetData(std::move(data));
}
// The signals move along, so listeners stay with the player that took them. The one moved from
// holds none, and may only be destroyed or assigned to before its events can be asked for again.
SkeletonPlayer::SkeletonPlayer(SkeletonPlayer&&) noexcept = default;
SkeletonPlayer& SkeletonPlayer::operator=(SkeletonPlayer&&) noexcept = default;
SkeletonPlayer::~SkeletonPlayer() = default;

Event<>& SkeletonPlayer::Completed() {
    return _signals->Completed;
}
Event<const SkeletonEvent&>& SkeletonPlayer::Triggered() {
    return _signals->Triggered;
}

void SkeletonPlayer::SetData(std::shared_ptr<const SkeletonData> data) {
    // Has to come first: what plays and the queue hold bare pointers into the old data, which the
    // next line may free.
    Stop();
    _data = std::move(data);
    _skin = nullptr;
    _pose.clear();
    _mixFrom.clear();
    _places.clear();
    _slots.clear();
    _order.clear();
    if (!_data) return;
    _pose.resize(_data->Bones.size());
    _places.resize(_data->Bones.size());
    _slots.resize(_data->Slots.size());
    _order.resize(_data->Slots.size());
    // Pose takes each slot's name and tint from its base values, so they must be filled in before
    // it runs.
    SetSlotsToSetup();
    Pose();
}

std::optional<float> SkeletonPlayer::Play(std::string_view animation, bool loop) {
    const SkeletonAnimation* found = _data ? _data->FindAnimation(animation) : nullptr;
    if (!found) return std::nullopt;
    // Tells an Advance that is just calling listeners to stop: what is left of the old animation's
    // events is dropped.
    ++_signals->Plays;
    _queue.clear();
    Begin({found, loop});
    return found->Seconds;
}

std::optional<float> SkeletonPlayer::Queue(std::string_view animation, bool loop) {
    const SkeletonAnimation* found = _data ? _data->FindAnimation(animation) : nullptr;
    if (!found) return std::nullopt;
    // A one-shot that has ended still counts as playing here, so the new entry waits in the queue
    // until the next Advance with time to spend. The count of plays stays as it is, so a listener
    // may queue without silencing the others.
    if (!_now.Animation)
        Begin({found, loop});
    else
        _queue.push_back({found, loop});
    return found->Seconds;
}

void SkeletonPlayer::Begin(Entry entry) {
    if (_mixSeconds > 0 && _now.Animation) {
        // The pose may itself be halfway through a mix, so an interrupted mix goes on from what
        // was last posed instead of jumping.
        _mixFrom = _pose;
        _mixed = 0;
    }
    _now = entry;
    _time = 0;
    // Below zero, so that an event at time 0 counts as passed.
    _collected = -1;
    _ended = false;
}

void SkeletonPlayer::Stop() {
    ++_signals->Plays;
    _queue.clear();
    _now = {};
    _time = 0;
    _ended = true;
    _mixFrom.clear();
}

void SkeletonPlayer::Clear() {
    Stop();
    // Does nothing without data, since there are no slots then; Pose would read the data, so it
    // needs the check.
    SetSlotsToSetup();
    if (_data) Pose();
}

const std::string& SkeletonPlayer::Playing() const {
    // Made once and never deleted, so the reference holds even while the program ends.
    static const auto& none = *new std::string;
    return _now.Animation ? _now.Animation->Name : none;
}

float SkeletonPlayer::Time() const {
    return _time;
}

void SkeletonPlayer::SetTime(float seconds) {
    if (!_now.Animation) return;
    _time = std::clamp(seconds, 0.0f, _now.Animation->Seconds);
    // Events jumped over are not told, nor is one exactly at the new time, because Collect only
    // takes later ones.
    _collected = _time;
    _ended = !_now.Loop && _time >= _now.Animation->Seconds;
}

bool SkeletonPlayer::IsAtEnd() const {
    return _ended && _queue.empty();
}

// Takes times after the last collected one up to and including the new one, so steps that meet at
// an event tell it once.
void SkeletonPlayer::Collect(float until) {
    for (const auto& [time, event] : _now.Animation->Events)
        if (time > _collected && time <= until) _signals->Passed.push_back(event);
    _collected = until;
}

// Spends the time piece by piece, up to the end of a pass each turn. A loop of 1 second standing
// at 0.8 and moved by 2.5 ends its pass with 2.3 left, drops the whole passes to 0.3, and stands
// at 0.3 having completed once.
void SkeletonPlayer::Advance(float seconds) {
    if (!_data) return;
    float left = seconds * _timeScale;
    bool completed = false;
    // Zero or negative time moves nothing and only poses anew.
    if (left > 0) _mixed += left;
    while (_now.Animation && left > 0) {
        // A finished one-shot with nothing behind it keeps its last pose. A queued entry starts
        // with the time left over: 0.3 seconds spent at 0.9 of 1 put it at 0.2.
        if (_ended) {
            if (_queue.empty()) break;
            Entry next = _queue.front();
            _queue.erase(_queue.begin());
            Begin(next);
        }
        float length = _now.Animation->Seconds;
        if (_time + left < length) {
            _time += left;
            Collect(_time);
            break;
        }
        left -= length - _time;
        _time = length;
        Collect(length);
        completed = true;
        // Anything in the queue ends a loop with this pass.
        if (_queue.empty() && _now.Loop) {
            // However many passes a long step skips, their events are told once.
            if (length > 0 && left >= length)
                left = std::fmod(left, length);
            else if (length <= 0)
                left = 0;
            _time = 0;
            _collected = -1;
        } else {
            _ended = true;
        }
    }
    Pose();

    if (!completed && _signals->Passed.empty()) return;
    // Keeps the events alive if a listener destroys the player. From here on no member may be
    // touched, only these locals.
    std::shared_ptr<Signals> signals = _signals;
    // Moved out, so a listener that calls Advance itself fills a fresh list and not the one being
    // walked.
    std::vector<SkeletonEvent> passed = std::move(signals->Passed);
    signals->Passed.clear();
    uint32_t plays = signals->Plays;
    for (const SkeletonEvent& event : passed)
        if (signals->Plays == plays) signals->Triggered(event);
    if (completed && signals->Plays == plays) signals->Completed();
}

void SkeletonPlayer::Pose() {
    const auto& bones = _data->Bones;
    // Starts from the setup each time, because the tracks add to it or multiply it; on the last
    // pose they would pile up.
    for (size_t i = 0; i < bones.size(); ++i) _pose[i] = bones[i].Setup;
    for (SlotState& slot : _slots) {
        slot.Wanted = slot.Base;
        slot.Tint = slot.BaseTint;
        slot.Deformed.clear();
    }
    const SkeletonAnimation* animation = _now.Animation;
    bool deforms = false;
    if (animation) {
        float values[MostFloats];
        for (const BoneTrack& track : animation->Tracks) {
            if (track.Type == BoneTrack::Kind::Deform) {
                deforms = true;
                // Has to wait until PoseSlots has chosen the attachment whose vertices it moves.
                continue;
            }
            track.Read(_time, values);
            if (track.Type == BoneTrack::Kind::Tint) {
                // Reckoned from the base tint, so of two tint tracks on one slot the later wins,
                // while bone tracks add up.
                _slots[track.Target].Tint =
                    _slots[track.Target].BaseTint * Color{values[0], values[1], values[2], values[3]};
                continue;
            }
            BonePose& bone = _pose[track.Target];
            switch (track.Type) {
                case BoneTrack::Kind::Turn: bone.Turn += values[0]; break;
                case BoneTrack::Kind::Move: bone.Position += {values[0], values[1]}; break;
                case BoneTrack::Kind::Scale: bone.Scale = bone.Scale * Vec2{values[0], values[1]}; break;
                default: bone.Shear += {values[0], values[1]}; break;
            }
        }
        for (const AttachmentTrack& track : animation->Attachments) {
            // Finds the last key at or before the time: with keys at 0 and 0.5, time 0.5 gives the
            // second name. Before the first key the base name stays.
            auto next = std::upper_bound(track.Times.begin(), track.Times.end(), _time) - track.Times.begin();
            if (next > 0) _slots[track.Slot].Wanted = track.Names[static_cast<size_t>(next) - 1];
        }
    }
    if (!_mixFrom.empty()) {
        float ratio = _mixSeconds > 0 ? _mixed / _mixSeconds : 1;
        if (ratio >= 1) {
            _mixFrom.clear();
        } else {
            // Only bones mix; attachments, tints and the drawing order change at once.
            for (size_t i = 0; i < _pose.size(); ++i) {
                const BonePose& from = _mixFrom[i];
                BonePose& to = _pose[i];
                to.Position = Lerp(from.Position, to.Position, ratio);
                to.Turn = ShorterTurn(from.Turn, to.Turn, ratio);
                to.Scale = Lerp(from.Scale, to.Scale, ratio);
                to.Shear = Lerp(from.Shear, to.Shear, ratio);
            }
        }
    }
    Affine root = Affine::Scaling({_data->Scale, _data->Scale});
    // One pass is enough only because a parent stands before its children in the data.
    for (size_t i = 0; i < bones.size(); ++i)
        _places[i] = (bones[i].Parent < 0 ? root : _places[static_cast<size_t>(bones[i].Parent)]) * _pose[i].Local();

    PoseSlots();
    if (deforms) {
        for (const BoneTrack& track : animation->Tracks)
            if (track.Type == BoneTrack::Kind::Deform) Deform(track);
    }
}

void SkeletonPlayer::PoseSlots() {
    uint32_t changes = _skin ? _skin->Changes() : 0;
    // The skin's own count of changes shows that it was altered while worn; then even slots with
    // an unchanged name are looked up again.
    bool dressedAnew = changes != _skinChanges;
    _skinChanges = changes;
    const Skin* common = _data->Skins.empty() ? nullptr : _data->Skins.front().get();
    for (size_t i = 0; i < _slots.size(); ++i) {
        SlotState& slot = _slots[i];
        if (slot.Wanted == slot.Shown && !dressedAnew) continue;
        slot.Shown = slot.Wanted;
        slot.Attachment = nullptr;
        if (slot.Shown.empty()) continue;
        if (_skin) slot.Attachment = _skin->Get(static_cast<int>(i), slot.Shown);
        // The data's first skin fills in for what the worn one lacks.
        if (!slot.Attachment && common) slot.Attachment = common->Get(static_cast<int>(i), slot.Shown);
    }

    const std::vector<uint16_t>* order = nullptr;
    if (_now.Animation) {
        // The last key reached counts. Before the first, slots are drawn in the order of the data.
        for (const OrderKey& key : _now.Animation->Orders)
            if (key.Time <= _time) order = &key.Slots;
    }
    if (order) {
        _order = *order;
    } else {
        for (size_t i = 0; i < _order.size(); ++i) _order[i] = static_cast<uint16_t>(i);
    }
}

void SkeletonPlayer::Deform(const BoneTrack& track) {
    SlotState& slot = _slots[track.Target];
    const Attachment* shown = slot.Attachment.get();
    if (!shown) return;
    // An attachment may borrow the movement of another, so the track must match that one in name
    // and number of points.
    const Attachment* source = shown->MovesLike ? shown->MovesLike.get() : shown;
    size_t points = track.Stride / 2;
    if (source->Name != track.Attachment || source->Points.size() != points || shown->Vertices().size() < points)
        return;
    KeyTrack::Span span = track.At(_time);
    // Keys lie one after another, each with x and y for every point: at a stride of 8, key 2
    // begins at 16 and holds four points.
    const float* from = &track.Values[span.From * track.Stride];
    const float* to = &track.Values[span.To * track.Stride];
    slot.Deformed = shown->Vertices();
    for (size_t i = 0; i < points; ++i) {
        slot.Deformed[i].Position +=
            {Lerp(from[i * 2], to[i * 2], span.Ratio), Lerp(from[i * 2 + 1], to[i * 2 + 1], span.Ratio)};
    }
}

void SkeletonPlayer::SetSkin(std::shared_ptr<const Skin> skin) {
    _skin = std::move(skin);
    for (SlotState& slot : _slots) slot.Shown = "\n";  // no attachment is called so: all are looked up again
    // Two skins may have the same count of changes, so the count can't reveal the swap; the
    // impossible name does.
    _skinChanges = _skin ? _skin->Changes() : 0;
}

bool SkeletonPlayer::SetSkin(std::string_view name) {
    std::shared_ptr<Skin> skin = _data ? _data->FindSkin(name) : nullptr;
    if (!skin) return false;
    SetSkin(std::move(skin));
    return true;
}

bool SkeletonPlayer::SetAttachment(std::string_view slot, std::string attachment) {
    int index = _data ? _data->FindSlot(slot) : -1;
    if (index < 0) return false;
    // The wanted name may still view the old text. Pose points it at the base again before
    // PoseSlots reads it.
    _slots[static_cast<size_t>(index)].Base = std::move(attachment);
    return true;
}

void SkeletonPlayer::SetSlotsToSetup() {
    for (size_t i = 0; i < _slots.size(); ++i) {
        _slots[i].Base = _data->Slots[i].Attachment;
        _slots[i].BaseTint = _data->Slots[i].Tint;
    }
}

AttachmentRef SkeletonPlayer::ShownIn(int slot) const {
    bool exists = slot >= 0 && static_cast<size_t>(slot) < _slots.size();
    return exists ? _slots[static_cast<size_t>(slot)].Attachment : nullptr;
}

// The mirror is applied outside the stored places, so it turns the whole skeleton over without a
// new Pose. An unknown bone gives a default Affine.
Affine SkeletonPlayer::BonePlace(int bone) const {
    bool exists = bone >= 0 && static_cast<size_t>(bone) < _places.size();
    return exists ? Affine::Scaling(_mirror) * _places[static_cast<size_t>(bone)] : Affine{};
}

Rect SkeletonPlayer::Bounds() const {
    Rect all;
    for (size_t i = 0; i < _slots.size(); ++i) {
        const SlotState& slot = _slots[i];
        if (slot.Attachment && !slot.Attachment->Bounds().Empty())
            all = all.Union(BonePlace(_data->Slots[i].Bone).Bounds(slot.Attachment->Bounds()));
    }
    return all;
}

void SkeletonPlayer::Draw(DrawList& list, const Affine& place, Color tint, const StageRenderer* materials) const {
    Affine mirrored = place * Affine::Scaling(_mirror);
    for (uint16_t index : _order) {
        const SlotState& slot = _slots[index];
        const Attachment* shown = slot.Attachment.get();
        if (!shown || shown->Vertices().empty()) continue;
        Color color = slot.Tint * tint;
        if (color.A <= 0) continue;
        const SkeletonData::Slot& setup = _data->Slots[index];
        const std::shared_ptr<Material>& material = MaterialOf(*shown, setup, *_data);
        list.Triangles(shown->Picture ? shown->Picture->Picture.get() : nullptr,
                       materials ? materials->MaterialFor(material) : material.get(),
                       mirrored * _places[static_cast<size_t>(setup.Bone)],
                       slot.Deformed.empty() ? shown->Vertices() : slot.Deformed, shown->Indices(), color);
    }
}

std::vector<std::shared_ptr<Material>> SkeletonPlayer::Materials() const {
    std::vector<std::shared_ptr<Material>> materials;
    for (size_t i = 0; i < _slots.size(); ++i) {
        if (!_slots[i].Attachment) continue;
        const auto& material = MaterialOf(*_slots[i].Attachment, _data->Slots[i], *_data);
        // Slots mostly share a few materials, and each is to be listed once, in the order first
        // met.
        if (!std::ranges::count(materials, material)) materials.push_back(material);
    }
    return materials;
}

}  // namespace Engine
