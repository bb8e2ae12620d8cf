#include "Engine/Platform/SdlInput.h"

#include <optional>
#include <utility>

namespace Engine {
namespace {

std::optional<Key> KeyOf(const SDL_Keysym& pressed) {
    if (pressed.mod & (KMOD_CTRL | KMOD_GUI)) {
        switch (pressed.sym) {
            case SDLK_a: return Key::SelectAll;
            case SDLK_c: return Key::Copy;
            case SDLK_x: return Key::Cut;
            case SDLK_v: return Key::Paste;
            default: return std::nullopt;
        }
    }
    switch (pressed.sym) {
        case SDLK_AC_BACK:
        case SDLK_ESCAPE: return Key::Back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_TAB: return Key::Tab;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_F1: return Key::DeveloperPanel;
        default: return std::nullopt;
    }
}

std::string Clipboard() {
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

}  // namespace

void SdlInput::Take(const SDL_Event& event, double time, RawInput& input) {
    auto finger = [&](TouchPhase phase) {
        const SDL_TouchFingerEvent& e = event.tfinger;
        if (e.touchId != SDL_MOUSE_TOUCHID) Change(e.touchId, e.fingerId, phase, Vec2{e.x, e.y} * _pixels, time, input);
    };
    auto mouse = [&](TouchPhase phase, Uint32 which, int x, int y) {
        if (which != SDL_TOUCH_MOUSEID) Change(SDL_MOUSE_TOUCHID, 0, phase, InPixels(x, y), time, input);
    };
    if (event.type == SDL_FINGERDOWN || event.type == SDL_MOUSEBUTTONDOWN) FinishComposing(input);
    switch (event.type) {
        case SDL_FINGERDOWN: finger(TouchPhase::Down); break;
        case SDL_FINGERMOTION: finger(TouchPhase::Moved); break;
        case SDL_FINGERUP: finger(TouchPhase::Up); break;
        case SDL_MOUSEMOTION: mouse(TouchPhase::Moved, event.motion.which, event.motion.x, event.motion.y); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                mouse(event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Down : TouchPhase::Up, event.button.which,
                      event.button.x, event.button.y);
            break;
        case SDL_MOUSEWHEEL:
            input.Wheel.push_back(
                {InPixels(event.wheel.mouseX, event.wheel.mouseY), {event.wheel.preciseX, -event.wheel.preciseY}});
            break;
        case SDL_TEXTEDITING: Compose(event.edit.text, input); break;
        case SDL_TEXTINPUT:
            if (std::exchange(_finished, {}) == event.text.text) break;
            _composed.clear();
            input.Keys.push_back({Key::Text, event.text.text});
            break;
        case SDL_KEYDOWN:
            _finished.clear();
            if (auto key = KeyOf(event.key.keysym))
                input.Keys.push_back({*key, *key == Key::Paste ? Clipboard() : "", event.key.repeat != 0});
            break;
        default: break;
    }
}

void SdlInput::Compose(std::string text, RawInput& input) {
    if (text == _composed) return;
    if (!text.empty()) _finished.clear();
    _composed = std::move(text);
    input.Keys.push_back({Key::Composed, _composed});
}

void SdlInput::FinishComposing(RawInput& input) {
    if (!SDL_IsTextInputActive()) _composed.clear();  // nobody writes any more
    if (_composed.empty()) return;
    input.Keys.push_back({Key::Text, _composed});
    _finished = std::exchange(_composed, {});  // some input methods send it themselves when they are stopped
    SDL_StopTextInput();
    SDL_StartTextInput();
}

void SdlInput::Change(SDL_TouchID device, SDL_FingerID id, TouchPhase phase, Vec2 position, double time,
                      RawInput& input) {
    auto finger = std::ranges::find_if(
        _fingers, [&](const Finger& each) { return each.Down && each.Device == device && each.Id == id; });
    if (phase == TouchPhase::Down) {
        if (finger != _fingers.end()) return;
        finger = std::ranges::find(_fingers, false, &Finger::Down);
        if (finger == _fingers.end()) finger = _fingers.insert(finger, Finger{});
        *finger = {true, device, id, position};
    } else if (finger == _fingers.end()) {
        return;  // a mouse that moves without its button, or the rest of a cancelled touch
    }
    finger->Position = position;
    finger->Down = phase == TouchPhase::Down || phase == TouchPhase::Moved;
    input.Touches.push_back({static_cast<int>(finger - _fingers.begin()), phase, position, time});
}

void SdlInput::CancelTouches(double time, RawInput& input) {
    for (size_t i = 0; i < _fingers.size(); ++i) {
        if (!_fingers[i].Down) continue;
        _fingers[i].Down = false;
        input.Touches.push_back({static_cast<int>(i), TouchPhase::Cancelled, _fingers[i].Position, time});
    }
}

}  // namespace Engine
