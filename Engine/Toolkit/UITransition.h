// Authored motion of a component: "Show", "Hide", "Shine". Its lines move children and the component itself along one
// timeline. Places are offsets from where an object rests, so that a transition fits every screen.
//
// A completion is called once, when the last round ends by itself, or it is dropped: by Stop, by playing again, and
// with the component. Whoever awaits the end goes on in every case.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIObject.h"

namespace Engine {

class UITransition final : public Object {
public:
    enum class Kind : uint8_t {
        Offset,  // x, y from the resting place
        Size,
        Scale,
        Rotation,
        Alpha,
        Tint,
        Fill,
        Visible,  // x: 1 or 0
        Text,
        Icon,
        Page,   // Text: "controller=page"
        Sound,  // Text: its name
        Play,   // Text: a transition of the target
        Shake,  // x: strength
        Label
    };
    // One value on its way, or one thing that happens at a moment when Duration is 0.
    struct Line {
        Kind What = Kind::Label;
        std::string Target;  // a path from the component; empty: the component itself
        float Start = 0, Duration = 0;
        Vec4 From, To;
        bool FromCurrent = false;  // begins at the value that it finds
        Ease Way = DefaultEase;
        int Rounds = 1;  // -1: the line, and with it the transition, never ends
        bool Yoyo = false;
        std::string Text;
        std::string Label;  // names the line for SetValue, SetDuration, OnLabel and TimeOf
    };

    UITransition(UIComponent* owner, std::string name, std::vector<Line> lines);
    ~UITransition() override;
    static UITransition& None();  // stands for a missing one

    const std::string& Name() const { return _name; }
    bool IsEmpty() const { return _lines.empty(); }

    // The first values show inside the call, unless there is a delay. -1 times: until it is stopped.
    void Play(std::function<void()> done = {}, int times = 1, float delay = 0);
    void PlayReverse(std::function<void()> done = {}, int times = 1, float delay = 0);
    // Sets the end values, or leaves everything as it is. The completion runs only when asked for.
    void Stop(bool jumpToEnd = true, bool runDone = false);
    // Puts back what it has moved since the last time. It must have come to its end.
    void Undo();
    bool IsPlaying() const { return _playing; }
    void SetPaused(bool paused);
    Task<> WaitForEnd() const;  // ended already when it is not playing
    // Plays once and waits: co_await window->Transition("Show").PlayToEnd();
    Task<> PlayToEnd() {
        Play();
        return WaitForEnd();
    }

    float Duration() const;                                            // of one round; lines without end count once
    float TimeOf(std::string_view label) const;                        // -1 when there is no such label
    void OnLabel(std::string_view label, std::function<void()> call);  // each time it is reached
    // Where a labelled line goes, from its next start on. `from` changes where it begins.
    void SetValue(std::string_view label, Vec4 value, bool from = false);
    void SetDuration(std::string_view label, float seconds);
    void SetUnscaled(bool unscaled) { _unscaled = unscaled; }  // also moves while the game's time stands still

private:
    struct Running;  // what a line knows while it plays
    struct Places;   // by how much objects are away from their rest; shared by a component's transitions
    void Start(std::function<void()> done, int times, float delay, bool reverse);
    void BeginRound();
    void MoveTo(float seconds);
    void Apply(size_t index, float time);
    void Happen(const Line& line);
    void End(bool runDone);
    UIObject* TargetOf(size_t index);
    Vec4 Read(const Line& line, UIObject& target) const;
    void Write(Kind what, UIObject& target, Vec4 value);

    UIComponent* _owner;
    std::string _name;
    std::vector<Line> _lines;
    std::vector<Running> _running;
    std::shared_ptr<Places> _places;
    std::vector<std::pair<std::string, std::function<void()>>> _labelCalls;
    std::function<void()> _done;
    std::unique_ptr<TaskSource<>> _end;
    Tween _tween;
    float _time = 0;
    int _roundsLeft = 0;
    uint32_t _run = 0;  // tells a callback that the transition was started anew meanwhile
    bool _hasMoved = false;
    bool _playing = false, _reverse = false, _unscaled = false;
};

}  // namespace Engine
