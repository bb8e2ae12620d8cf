// One character's pose and what it plays: an animation and a queue behind it. Scenes use it through the Skeleton
// component, windows can hold one directly. Time passes only through Advance, so lengths never depend on drawing.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Animation/SkeletonData.h"
#include "Engine/Core/Event.h"

namespace Engine {

class StageRenderer;

class SkeletonPlayer {
public:
    SkeletonPlayer();
    explicit SkeletonPlayer(std::shared_ptr<const SkeletonData> data);
    SkeletonPlayer(SkeletonPlayer&&) noexcept;
    SkeletonPlayer& operator=(SkeletonPlayer&&) noexcept;
    ~SkeletonPlayer();

    // Starts anew with other data. Listeners stay.
    void SetData(std::shared_ptr<const SkeletonData> data);
    const std::shared_ptr<const SkeletonData>& Data() const { return _data; }

    // Replaces what plays and answers the length in seconds. An unknown name answers nothing and changes nothing.
    std::optional<float> Play(std::string_view animation, bool loop);
    // Follows when what plays ends, or ends its present pass if it loops.
    std::optional<float> Queue(std::string_view animation, bool loop);
    void Stop();                         // no animation, no queue; the pose stays
    void Clear();                        // the same, and back to the setup pose
    const std::string& Playing() const;  // the animation's name, empty when none was played
    float Time() const;                  // seconds into the present pass
    void SetTime(float seconds);
    bool IsAtEnd() const;  // nothing plays, or a one-shot has ended

    void SetTimeScale(float scale) { _timeScale = scale; }
    float TimeScale() const { return _timeScale; }
    // Seconds in which a new animation takes over from the old pose; 0 unless somebody asks for it.
    void SetMix(float seconds) { _mixSeconds = seconds; }

    // The end of a one-shot, and of each pass of a loop; a replaced animation never completes. At most once an Advance,
    // also when that passes several ends. Listeners may play, clear, or destroy the skeleton.
    Event<>& Completed();
    Event<const SkeletonEvent&>& Triggered();

    // Moves time on and poses the bones, which nothing else does: Advance(0) shows a change in the same frame. The last
    // thing it does is to call listeners, who may have destroyed the skeleton when it returns.
    void Advance(float seconds);

    // Skins. A new one shows in the next frame, or after Advance(0).
    void SetSkin(std::shared_ptr<const Skin> skin);
    bool SetSkin(std::string_view name);  // false and nothing changed when there is none
    // What a slot shows unless the animation says otherwise; an empty name hides it.
    bool SetAttachment(std::string_view slot, std::string attachment);
    void SetSlotsToSetup();
    AttachmentRef ShownIn(int slot) const;

    void SetMirrored(bool x, bool y = false) { _mirror = {x ? -1.0f : 1.0f, y ? -1.0f : 1.0f}; }

    // Places in the skeleton's own space, in world units.
    Affine BonePlace(int bone) const;
    Rect Bounds() const;  // around all that is shown now
    // A renderer may bring private materials in place of the shared ones.
    void Draw(DrawList& list, const Affine& place, Color tint, const StageRenderer* materials = nullptr) const;
    std::vector<std::shared_ptr<Material>> Materials() const;  // the shared ones that are in use now

private:
    struct Signals;
    struct Entry {
        const SkeletonAnimation* Animation = nullptr;
        bool Loop = false;
    };
    struct SlotState {
        std::string Base;  // what it shows unless the animation says otherwise
        Color BaseTint;
        std::string_view Wanted;
        std::string Shown;
        AttachmentRef Attachment;
        Color Tint;
        std::vector<Vertex> Deformed;  // replaces the attachment's own vertices unless empty
    };
    void Begin(Entry entry);
    void Collect(float until);
    void Pose();
    void PoseSlots();
    void Deform(const BoneTrack& track);

    std::shared_ptr<const SkeletonData> _data;
    std::shared_ptr<const Skin> _skin;
    uint32_t _skinChanges = 0;
    std::shared_ptr<Signals> _signals;

    Entry _now;
    std::vector<Entry> _queue;
    float _time = 0;
    float _collected = -1;  // events up to this time have been told
    bool _ended = true;
    float _timeScale = 1;
    float _mixSeconds = 0, _mixed = 0;
    Vec2 _mirror{1, 1};

    std::vector<BonePose> _pose, _mixFrom;
    std::vector<Affine> _places;
    std::vector<SlotState> _slots;
    std::vector<uint16_t> _order;
};

}  // namespace Engine
