#include "Engine/Animation/Keys.h"

#include "Engine/Data/Colors.h"
#include "Engine/Data/Numbers.h"

namespace Engine {

std::vector<std::string_view> SplitAt(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (true) {
        size_t end = text.find(separator);
        parts.push_back(text.substr(0, end));
        if (end == std::string_view::npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::string KeyTrack::Add(std::string_view key, bool isColor) {
    std::string quoted = "\"" + std::string(key) + "\"";
    std::vector<std::string_view> parts = SplitAt(key, ':');
    std::optional<float> time = ReadFloat(parts[0]);
    if (!time || *time < 0 || parts.size() < 2) return quoted + " is no key; write it as 0.5:30 or 0.5:30:SineOut";
    if (!Times.empty() && *time <= Times.back()) return quoted + " does not come after the key before it";

    std::vector<float> values;
    if (isColor) {
        std::optional<Color> color = ReadColor(parts[1]);
        if (!color) return quoted + " needs a colour such as #ff8800 or white";
        values = {color->R, color->G, color->B, color->A};
    } else {
        for (std::string_view part : SplitAt(parts[1], ',')) {
            std::optional<float> value = ReadFloat(part);
            if (!value) return quoted + " needs numbers after its time";
            values.push_back(*value);
        }
    }
    if (values.size() == 1) values.resize(Stride, values[0]);
    if (values.size() != Stride) return quoted + " needs " + std::to_string(Stride) + " numbers after its time";

    std::string_view way = parts.size() > 2 ? parts[2] : "SineInOut";
    std::optional<Ease> ease = EnumValue<Ease>(way);
    if (!ease && way != "Step") return quoted + " ends in no known way; there are Step, Linear, SineInOut, BackOut …";
    Times.push_back(*time);
    Eases.push_back(ease ? static_cast<uint8_t>(*ease) : Step);
    Values.insert(Values.end(), values.begin(), values.end());
    return {};
}

KeyTrack::Span KeyTrack::At(float seconds) const {
    auto next = static_cast<size_t>(std::upper_bound(Times.begin(), Times.end(), seconds) - Times.begin());
    if (next == 0) return {};
    size_t from = next - 1;
    if (next == Times.size() || Eases[from] == Step) return {from, from, 0};
    float ratio = (seconds - Times[from]) / (Times[next] - Times[from]);
    auto ease = static_cast<Ease>(Eases[from]);
    return {from, next, ease == Ease::Linear ? ratio : Apply(ease, ratio)};
}

void KeyTrack::Read(float seconds, float* values) const {
    Span span = At(seconds);
    const float* from = &Values[span.From * Stride];
    const float* to = &Values[span.To * Stride];
    for (size_t i = 0; i < Stride; ++i) values[i] = Lerp(from[i], to[i], span.Ratio);
}

}  // namespace Engine
