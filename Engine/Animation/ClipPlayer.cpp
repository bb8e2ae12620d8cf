#include "Engine/Animation/ClipPlayer.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Numbers.h"

namespace Engine {

REGISTER_CLASS(ClipPlayer);

namespace {

// Short names for what many components have under one of these names.
struct Common {
    std::string_view Name;
    std::string_view Fields[2];
};
constexpr Common CommonFields[] = {{"sprite", {"Sprite", "Picture"}},
                                   {"color", {"Tint", "Color"}},
                                   {"alpha", {"Tint", "Alpha"}},
                                   {"fill", {"Fill", "FillAmount"}}};

}  // namespace

Clip* ClipPlayer::Find(std::string_view name) {
    for (Clip& clip : Clips)
        if (clip.Name == name) return &clip;
    return nullptr;
}

float ClipPlayer::Length(std::string_view name) const {
    const Clip* clip = Find(name);
    if (!clip) return 0;
    float last = clip->Seconds;
    for (const ClipTrack& track : clip->Tracks) {
        if (clip->Seconds > 0) break;
        for (std::string_view key : SplitAt(track.Keys, ' '))
            last = std::max(last, ReadFloat(key.substr(0, key.find(':'))).value_or(0));
    }
    return last;
}

void ClipPlayer::SetSpeed(float speed) {
    for (Clip& clip : Clips) clip.Speed = speed;
}

bool ClipPlayer::Play(std::string_view name) {
    if (name.empty()) name = Default;
    const Clip* clip = name.empty() && !Clips.empty() ? &Clips[0] : Find(name);
    if (!clip) return false;
    _name = clip->Name;
    _time = 0;
    _length = Length(_name);
    _playing = true;
    _outputs.clear();
    for (const ClipTrack& track : clip->Tracks) {
        Output output;
        if (Bind(track, output)) _outputs.push_back(std::move(output));
    }
    Show();
    return true;
}

void ClipPlayer::Stop() {
    _playing = false;
}

void ClipPlayer::Rewind() {
    SetTime(0);
}

void ClipPlayer::SetTime(float seconds) {
    if (_name.empty() && !Play()) return;
    _time = std::clamp(seconds, 0.0f, _length);
    Show();
}

void ClipPlayer::OnEnable() {
    StartMoving();
    if (PlayOnStart && !Clips.empty()) Play();
}

void ClipPlayer::Move(float seconds) {
    const Clip* clip = _playing ? Find(_name) : nullptr;
    if (!clip) return;
    _time += seconds * clip->Speed;
    if (_time >= _length) {
        if (clip->Loop && _length > 0) {
            _time = std::fmod(_time, _length);
        } else {
            _time = _length;
            _playing = false;
        }
    }
    Show();
}

bool ClipPlayer::Bind(const ClipTrack& track, Output& output) {
    size_t colon = track.Of.find(':');
    std::string_view path = std::string_view(track.Of).substr(0, colon);
    std::string_view property = colon == std::string::npos ? "" : std::string_view(track.Of).substr(colon + 1);
    auto problem = [&](const std::string& sentence) {
        Log::Warn("The clip " + _name + " of " + Name() + " can't move " + track.Of + ": " + sentence, "Animation");
        return false;
    };
    output.Object = path.empty() || path == "." ? Owner() : GetObject().Find(path);
    if (!output.Object) return problem("there is no such object");
    output.Sprites = track.Sprites;

    using Kind = Output::Kind;
    bool isColor = false;
    if (property == "position" || property == "rotation" || property == "scale") {
        output.Type = property[0] == 'p' ? Kind::Position : property[0] == 'r' ? Kind::Rotation : Kind::Scale;
        output.Stride = output.Type == Kind::Rotation ? 1 : 2;
    } else if (property == "active") {
        output.Type = Kind::Active;
    } else if (!BindField(property, output)) {
        return problem("no component there has this field, or it can't be animated");
    } else {
        isColor = output.Type == Kind::Floats && output.Stride == 4;
    }
    for (std::string_view key : SplitAt(track.Keys, ' ')) {
        if (key.empty()) continue;
        std::string wrong = output.Add(key, isColor && key.find(',') == std::string_view::npos);
        if (!wrong.empty()) return problem(wrong);
    }
    return !output.Times.empty() || problem("it has no keys");
}

bool ClipPlayer::BindField(std::string_view property, Output& output) {
    std::vector<std::string_view> names;
    std::string_view className;
    size_t dot = property.find('.');
    if (dot != std::string_view::npos) {
        className = property.substr(0, dot);
        names.push_back(property.substr(dot + 1));
    } else {
        for (const Common& common : CommonFields)
            if (common.Name == property) names.assign(std::begin(common.Fields), std::end(common.Fields));
    }
    for (Component* component : output.Object->Components()) {
        if (!className.empty() && component->ClassName() != className) continue;
        for (std::string_view name : names) {
            const Field* field = component->GetType().FindField(name);
            if (!field) continue;
            const Type& type = field->GetType();
            output.Owner = component;
            output.Address = field->In(component->Self());
            output.Stride = 1;
            switch (type.TypeKind) {
                case Type::Kind::Float: output.Type = Output::Kind::Floats; return true;
                case Type::Kind::Int32: output.Type = Output::Kind::Int; return true;
                case Type::Kind::Bool: output.Type = Output::Kind::Bool; return true;
                case Type::Kind::Floats:
                    output.Type = property == "alpha" ? Output::Kind::Alpha : Output::Kind::Floats;
                    if (property != "alpha")
                        output.Stride = static_cast<uint16_t>(static_cast<const FloatsType&>(type).Count);
                    return true;
                case Type::Kind::Asset:
                    if (*type.Cpp != typeid(std::shared_ptr<Sprite>)) break;
                    output.Type = Output::Kind::Sprite;
                    return true;
                default: break;
            }
        }
    }
    return false;
}

void ClipPlayer::Show() {
    using Kind = Output::Kind;
    LifeId self(*this);
    for (size_t i = 0; i < _outputs.size(); ++i) {
        Output& output = _outputs[i];
        if (!output.Object || (output.Address && !output.Owner)) continue;
        float value[4];
        output.Read(_time, value);
        SceneObject& object = *output.Object;
        switch (output.Type) {
            case Kind::Position: object.SetLocalPosition({value[0], value[1], object.LocalPosition().Z}); break;
            case Kind::Rotation:
                object.SetLocalRotation({object.LocalRotation().X, object.LocalRotation().Y, value[0]});
                break;
            case Kind::Scale: object.SetLocalScale({value[0], value[1], object.LocalScale().Z}); break;
            case Kind::Active:
                object.SetActive(value[0] >= 0.5f);
                if (!self.IsAlive()) return;
                break;
            case Kind::Alpha: static_cast<Color*>(output.Address)->A = value[0]; break;
            case Kind::Bool: *static_cast<bool*>(output.Address) = value[0] >= 0.5f; break;
            case Kind::Int: *static_cast<int32_t*>(output.Address) = static_cast<int32_t>(std::lround(value[0])); break;
            case Kind::Floats: std::copy(value, value + output.Stride, static_cast<float*>(output.Address)); break;
            case Kind::Sprite: {
                auto index = static_cast<size_t>(std::max(value[0], 0.0f));
                if (index < output.Sprites.size())
                    *static_cast<std::shared_ptr<Engine::Sprite>*>(output.Address) = output.Sprites[index];
                break;
            }
        }
    }
}

}  // namespace Engine
