/*
 * Plays authored lines along one timeline for a component and its children. Start numbers the run,
 * and BeginRound starts a linear tween whose value is the time in seconds. Its steps go to MoveTo,
 * which blends values through Apply and Write and switches things through Happen. The last round
 * and Stop lead to End, which frees those who wait. Outside code can run in the middle of a step
 * and replay, stop or destroy the transition; that is why a Handle and the number _run are checked
 * before going on.
 */
#include "Engine/Toolkit/UITransition.h"

#include <limits>
#include <unordered_map>

#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIRoot.h"

namespace Engine {

namespace {

// True for kinds that switch something at one moment. Happen handles them; Read and Write know no
// value for them.
bool IsMoment(const UITransition::Line& line) {
    using Kind = UITransition::Kind;
    switch (line.What) {
        case Kind::Visible:
        case Kind::Text:
        case Kind::Icon:
        case Kind::Page:
        case Kind::Sound:
        case Kind::Play:
        case Kind::Label: return true;
        default: return false;
    }
}

Vec4 Mix(Vec4 from, Vec4 to, float ratio) {
    return {Lerp(from.X, to.X, ratio), Lerp(from.Y, to.Y, ratio), Lerp(from.Z, to.Z, ratio), Lerp(from.W, to.W, ratio)};
}

}  // namespace

// One per line, under the same index as in _lines. BeginRound replaces them all, so targets and
// start values are found anew in each round.
struct UITransition::Running {
    Handle<UIObject> Target;
    Vec4 From;
    bool Begun = false;     // its start value is known
    bool Happened = false;  // of this round
};

struct UITransition::Places {
    struct Away {
        Vec2 Offset;
        Vec2 Left;  // where that offset put the object; elsewhere now: somebody placed it anew, and that is its rest
        Vec2 Room;  // of its parent; when that grows, the layout moves the object as it is, offset and all
        bool HoldsFor(const UIObject& target) const { return Left == target.Position() || Room != RoomOf(target); }
    };
    static Vec2 RoomOf(const UIObject& target) { return target.Parent() ? target.Parent()->Size() : Vec2{}; }
    std::unordered_map<LifeId, Away> Of;
};

UITransition::UITransition(UIComponent* owner, std::string name, std::vector<Line> lines)
    : _owner(owner), _name(std::move(name)), _lines(std::move(lines)) {
    // What one transition has moved another may move on, so both need the same record of offsets.
    // The first one must be in the owner's list before another is constructed.
    if (owner && !owner->Transitions().empty()) _places = owner->Transitions().front()->_places;
    if (!_places) _places = std::make_shared<Places>();
    auto isEarlier = [](const Line& a, const Line& b) { return a.Start < b.Start; };
    // An insertion sort that keeps lines of equal Start in the order given. When playing forwards,
    // the later of two lines for the same value writes last and wins.
    for (auto line = _lines.begin(); line != _lines.end(); ++line)
        std::rotate(std::upper_bound(_lines.begin(), line, *line, isEarlier), line, line + 1);
}

UITransition::~UITransition() {
    _tween.Kill();
    EndLife();
}

UITransition& UITransition::None() {
    // Without owner and lines, Play on it calls the completion at once, and it never counts as
    // playing.
    static UITransition none(nullptr, "", {});
    return none;
}

void UITransition::Play(std::function<void()> done, int times, float delay) {
    Start(std::move(done), times, delay, false);
}

void UITransition::PlayReverse(std::function<void()> done, int times, float delay) {
    Start(std::move(done), times, delay, true);
}

void UITransition::Start(std::function<void()> done, int times, float delay, bool reverse) {
    // Nothing can move, so the completion runs inside the call and whoever relies on it goes on.
    // With a disposed owner it is dropped.
    if (_lines.empty() || !_owner || _owner->IsDisposed()) {
        if (done && !(_owner && _owner->IsDisposed())) done();
        return;
    }
    // Drops the completion of the former run and frees those who wait for it. Values stay where
    // they are, so lines with FromCurrent go on from there.
    Stop(false, false);
    if (times == 0) times = 1;
    uint32_t run = ++_run;
    _done = std::move(done);
    _reverse = reverse;
    _roundsLeft = times;
    _playing = _hasMoved = true;
    if (delay <= 0) {
        BeginRound();
        return;
    }
    _tween = Tween::Delay(delay, [self = Handle<UITransition>(this), run] {
        if (self && self->_run == run) self->BeginRound();
    });
    if (_unscaled) _tween.SetUnscaled();
}

void UITransition::BeginRound() {
    uint32_t run = _run;
    float duration = Duration();
    _running.assign(_lines.size(), {});
    _time = _reverse ? duration : 0;
    Handle<UITransition> self = this;
    // Children take the values that lines of later moments begin with, so that nothing flashes in its old place first.
    if (!_reverse) {
        for (size_t i = 0; i < _lines.size(); ++i) {
            // Only the first line of a kind and target is applied early. With Alpha lines from 0
            // at 0.3 seconds and from 1 at 0.8, the target waits at 0; applying the second as well
            // would leave it at 1.
            bool isFirst = true;
            for (size_t earlier = 0; earlier < i && isFirst; ++earlier)
                isFirst = _lines[earlier].What != _lines[i].What || _lines[earlier].Target != _lines[i].Target;
            if (isFirst && _lines[i].Start > 0 && !_lines[i].FromCurrent && !IsMoment(_lines[i])) Apply(i, 0);
        }
    }
    MoveTo(_time);
    if (!self || _run != run || !_playing) return;

    bool endless = false;
    for (const Line& line : _lines) endless |= line.Rounds < 0 && line.Duration > 0;
    // No line reaches past time 0, so the one step above was the whole round. Without a delay the
    // completion thus runs inside Play, and 3 rounds also end after this one.
    if (duration <= 0 && !endless) {
        if (_roundsLeft < 0) return;  // nothing to repeat: it rests at its end until it is stopped
        End(true);
        return;
    }
    // The tween lasts as many seconds as the span it covers, so its value is the time itself. An
    // endless line gets a million seconds, about 11.5 days.
    float length = endless ? 1e6f : duration;
    float from = _reverse ? length : 0;
    _tween = Tween::FromTo<float>({}, from, length - from, length, [self, run](float time) {
        if (self && self->_run == run) self->MoveTo(time);
    });
    _tween.SetEase(Ease::Linear);
    if (_unscaled) _tween.SetUnscaled();
    _tween.OnComplete([self, run] {
        if (!self || self->_run != run) return;
        // With 3 rounds the count goes 2, 1, 0 and then ends. A negative count fails the first
        // test, so round follows round.
        if (self->_roundsLeft > 0 && --self->_roundsLeft == 0)
            self->End(true);
        else
            self->BeginRound();
    });
}

void UITransition::MoveTo(float seconds) {
    Handle<UITransition> self = this;
    uint32_t run = _run;
    _time = seconds;
    for (size_t step = 0; step < _lines.size(); ++step) {
        size_t index = _reverse ? _lines.size() - 1 - step : step;
        const Line& line = _lines[index];
        // A line from 1 to 1.2 seconds is reached at 1 going forwards, and at 1.2 in reverse. A
        // long frame that jumps over a line still makes it happen and sets its final value.
        bool isReached = _reverse ? seconds <= line.Start + line.Duration : seconds >= line.Start;
        if (!isReached) continue;
        if (!_running[index].Happened) {
            // Set before the call, because Happen can lead to a new round or to End, which replace
            // or empty _running.
            _running[index].Happened = true;
            Happen(line);
            if (!self || _run != run || !_playing) return;
        }
        if (!IsMoment(line)) Apply(index, seconds - line.Start);
        if (!self || _run != run || !_playing) return;
    }
}

void UITransition::Apply(size_t index, float time) {
    const Line& line = _lines[index];
    UIObject* target = TargetOf(index);
    if (!target) return;
    Running& running = _running[index];
    // The start value is taken once a round. Reading it at each step would blend from a value that
    // the line itself has already moved.
    if (!running.Begun) {
        running.Begun = true;
        running.From = line.FromCurrent ? Read(line, *target) : line.From;
    }
    float ratio = 1;
    if (line.Duration > 0) {
        // Duration 2, Rounds 3: at 3.5 seconds rounds is 1.75, so whole is 1 and ratio 0.75, which
        // Yoyo turns into 0.25. From 6 seconds on the line stays at the end of its last round,
        // with whole 2 and ratio 1. Times before its start count as 0.
        float rounds = std::max(0.0f, time / line.Duration);
        float whole = std::floor(rounds);
        if (line.Rounds >= 0 && rounds >= static_cast<float>(line.Rounds)) {
            whole = static_cast<float>(line.Rounds) - 1;
            ratio = 1;
        } else {
            ratio = rounds - whole;
        }
        if (line.Yoyo && std::fmod(whole, 2.0f) == 1) ratio = 1 - ratio;
    }
    if (line.What == Kind::Shake) {
        // A wave that dies down; the same every time, so that a replay looks the same.
        float strength = line.To.X * (1 - ratio);
        Write(Kind::Offset, *target,
              {std::sin(time * 67) * strength, std::cos(time * 53) * strength * (1 - ratio), 0, 0});
        return;
    }
    Write(line.What, *target, Mix(running.From, line.To, Engine::Apply(line.Way, ratio)));
}

UIObject* UITransition::TargetOf(size_t index) {
    const Line& line = _lines[index];
    if (line.Target.empty()) return _owner;
    Handle<UIObject>& target = _running[index].Target;
    // Looked up when first needed in a round, and again if the found object is gone. Apply skips
    // the line when there is none.
    if (!target) target = _owner->Find(line.Target);
    return target.Get();
}

Vec4 UITransition::Read(const Line& line, UIObject& target) const {
    switch (line.What) {
        case Kind::Offset: {
            auto away = _places->Of.find(target);
            if (away == _places->Of.end() || !away->second.HoldsFor(target)) return {};
            return {away->second.Offset.X, away->second.Offset.Y, 0, 0};
        }
        case Kind::Size: return {target.Width(), target.Height(), 0, 0};
        case Kind::Scale: return {target.Scale().X, target.Scale().Y, 0, 0};
        case Kind::Rotation: return {target.Rotation(), 0, 0, 0};
        case Kind::Alpha: return {target.Alpha(), 0, 0, 0};
        case Kind::Tint: {
            Color tint = target.Tint();
            return {tint.R, tint.G, tint.B, tint.A};
        }
        case Kind::Fill:
            if (auto* image = dynamic_cast<UIImage*>(&target)) return {image->FillAmount(), 0, 0, 0};
            if (auto* loader = dynamic_cast<UILoader*>(&target)) return {loader->FillAmount(), 0, 0, 0};
            return {};
        default: return {};
    }
}

void UITransition::Write(Kind what, UIObject& target, Vec4 value) {
    switch (what) {
        case Kind::Offset: {
            Vec2 offset{value.X, value.Y};
            auto [away, isNew] = _places->Of.try_emplace(target);
            // An object resting at X 100 with offset 20 stands at 120. For a new offset of 5 its
            // rest is 120 - 20 = 100, so it goes to 105. Had it been placed at 300 meanwhile, in a
            // parent of the same size, 300 would be its rest and it would go to 305.
            Vec2 rest = target.Position();
            if (!isNew && away->second.HoldsFor(target)) rest = rest - away->second.Offset;
            target.SetPosition(rest + offset);
            if (offset == Vec2{})
                _places->Of.erase(away);
            else
                away->second = {offset, target.Position(), Places::RoomOf(target)};
            return;
        }
        case Kind::Size: return target.SetSize({value.X, value.Y});
        case Kind::Scale: return target.SetScale(Vec2{value.X, value.Y});
        case Kind::Rotation: return target.SetRotation(value.X);
        case Kind::Alpha: return target.SetAlpha(value.X);
        case Kind::Tint: return target.SetTint({value.X, value.Y, value.Z, value.W});
        case Kind::Fill:
            if (auto* image = dynamic_cast<UIImage*>(&target)) image->SetFillAmount(value.X);
            if (auto* loader = dynamic_cast<UILoader*>(&target)) loader->SetFillAmount(value.X);
            return;
        default: return;
    }
}

void UITransition::Happen(const Line& line) {
    Handle<UIObject> target = line.Target.empty() ? Handle<UIObject>(_owner) : _owner->Find(line.Target);
    if (target) {
        switch (line.What) {
            case Kind::Visible: target->SetVisible(line.To.X != 0); break;
            case Kind::Text: target->SetText(line.Text); break;
            case Kind::Icon: target->SetIcon(line.Text); break;
            case Kind::Page:
                if (auto component = target.As<UIComponent>()) {
                    // Without "=" the whole text names the controller, and the page is empty.
                    size_t equals = line.Text.find('=');
                    if (auto controller = component->Controller(line.Text.substr(0, equals)); controller)
                        controller->Select(equals == std::string::npos ? "" : line.Text.substr(equals + 1));
                }
                break;
            case Kind::Sound:
                if (UIRoot::OnButtonSound) UIRoot::OnButtonSound(line.Text);
                break;
            case Kind::Play:
                // Rounds serves here as the number of plays, so -1 runs until that transition is
                // stopped.
                if (auto component = target.As<UIComponent>()) component->Transition(line.Text).Play({}, line.Rounds);
                break;
            default: break;
        }
    }
    // Labels are reported even when the target was not found.
    if (line.Label.empty()) return;
    // Copies, because a call may change the list through OnLabel or destroy the transition
    // together with its lines.
    auto calls = _labelCalls;
    Handle<UITransition> self = this;
    std::string label = line.Label;
    for (const auto& [name, call] : calls) {
        if (name == label) call();
        if (!self) return;
    }
}

void UITransition::Stop(bool jumpToEnd, bool runDone) {
    if (!_playing) return;
    Handle<UITransition> self = this;
    // Makes callbacks of the old run stale at once, before anything below can call outside code.
    uint32_t run = ++_run;
    _tween.Kill();
    if (jumpToEnd && _owner && !_owner->IsDisposed()) {
        if (_running.size() != _lines.size()) _running.assign(_lines.size(), {});  // stopped while it was delayed
        for (size_t step = 0; step < _lines.size(); ++step) {
            size_t index = _reverse ? _lines.size() - 1 - step : step;
            const Line& line = _lines[index];
            if (IsMoment(line)) {
                // What an interrupted round would still have switched is switched; sounds and labels stay silent.
                bool isState = line.What != Kind::Sound && line.What != Kind::Play && line.What != Kind::Label;
                if (isState && !_running[index].Happened) {
                    Line quiet = line;
                    quiet.Label.clear();
                    Happen(quiet);
                }
            } else {
                // Forwards, Duration 0.5 with Rounds 3 gives time 1.5, the end of the last round.
                // In reverse the end is time 0.
                Apply(index, _reverse ? 0 : line.Duration * static_cast<float>(std::max(line.Rounds, 1)));
            }
            // A new Play from within has already ended the old run; calling End now would cut off
            // the new one.
            if (!self || _run != run) return;
        }
    }
    End(runDone);
}

void UITransition::Undo() {
    if (!std::exchange(_hasMoved, false) || _playing || !_owner || _owner->IsDisposed()) return;
    // Backwards, so that the earliest line of a kind and target writes last and its From remains.
    for (size_t index = _lines.size(); index-- > 0;) {
        const Line& line = _lines[index];
        // What a FromCurrent line found at its start was kept in _running, which End has emptied,
        // so there is nothing to go back to.
        if (IsMoment(line) || line.FromCurrent || line.What == Kind::Shake) continue;
        Handle<UIObject> target = line.Target.empty() ? Handle<UIObject>(_owner) : _owner->Find(line.Target);
        if (target) Write(line.What, *target, line.From);
    }
}

void UITransition::End(bool runDone) {
    ++_run;
    _playing = false;
    _running.clear();
    // Both are moved into locals before outside code runs. The completion may play the transition
    // again, whose new _done and _end must stay untouched, or destroy it, so no member is used
    // from here on.
    auto done = std::exchange(_done, {});
    auto end = std::move(_end);
    if (runDone && done) done();
    if (end) end->Set();
}

// Acts on the tween alone: a paused transition still counts as playing, and those who wait go on
// waiting.
void UITransition::SetPaused(bool paused) {
    if (paused)
        _tween.Pause();
    else
        _tween.Play();
}

Task<> UITransition::WaitForEnd() const {
    if (!_playing) return {};
    auto& end = const_cast<UITransition*>(this)->_end;
    // One source serves all who wait for this run. End takes it away, so the next run gets its
    // own.
    if (!end) end = std::make_unique<TaskSource<>>();
    return end->GetTask();
}

float UITransition::Duration() const {
    // Start 0.2, Duration 0.5, Rounds 2 gives 1.2 seconds; with Rounds -1 it is 0.7.
    float duration = 0;
    for (const Line& line : _lines)
        duration = std::max(duration, line.Start + line.Duration * static_cast<float>(std::max(line.Rounds, 1)));
    return duration;
}

float UITransition::TimeOf(std::string_view label) const {
    // Lines are sorted by Start, so the earliest one with this label counts.
    for (const Line& line : _lines)
        if (line.Label == label) return line.Start;
    return -1;
}

void UITransition::OnLabel(std::string_view label, std::function<void()> call) {
    // A label has one call: a new one replaces the old.
    std::erase_if(_labelCalls, [&](const auto& each) { return each.first == label; });
    _labelCalls.emplace_back(label, std::move(call));
}

void UITransition::SetValue(std::string_view label, Vec4 value, bool from) {
    // A line that has begun keeps its old From for this round, since Apply holds a copy in
    // _running.
    for (Line& line : _lines) {
        if (line.Label != label) continue;
        (from ? line.From : line.To) = value;
        // Otherwise Apply would take the value it finds and pass over the new one.
        if (from) line.FromCurrent = false;
    }
}

void UITransition::SetDuration(std::string_view label, float seconds) {
    // Only Start decides the order, so no new sorting is needed. A round under way keeps the
    // length that BeginRound gave its tween.
    for (Line& line : _lines)
        if (line.Label == label) line.Duration = std::max(0.0f, seconds);
}

}  // namespace Engine
