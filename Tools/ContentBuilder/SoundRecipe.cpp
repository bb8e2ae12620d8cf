// Many sounds in one text: "sound ClickButton …" is the clip "ClickButton.wav" beside it, however its bytes are
// packed. Its lines sound together:
//
//     sound Combo1 room=0.2                     # volume=1 is as loud as sounds get; a longer clip with loops=3
//         tone marimba C5 E5 G5 every=0.07      # one after the other; without every= they are a chord
//         noise 4000 to=800 seconds=0.1 volume=0.3
//         noise 2500 times=20 every=0.04 scatter=1 vary=3     # a crackle: irregular, 3 semitones up and down
//     sound Combo2 like=Combo1 pitch=1.12       # also speed=
//
// Tones are notes or Hertz and may slide to=another. An instrument is one of Synthesizer.cpp, "string", or "voice" with
// vowels=ao. Further: at=, seconds=, volume=, attack=, vibrato=, width= of a noise in octaves, step= semitones and
// fade= of the volume from each to the next.
//
//     music Town1 tempo=104 swing=0.1 room=0.3
//         melody flute E5 G5:2 - A5 …           # a half beat each; :2 is twice as long, - is silence
//         chords string C Am F G from=G3 pattern=x..x.xx.      # eight half beats a chord, or every=4
//         chords bass C Am F G from=E2 pattern=r...f...        # root and fifth; digits pick single notes
//         drum kick x...x...
//
// The longest melody decides how long a round lasts; everything shorter begins again. With rounds=4 the piece goes on
// after the first one: in=2,4 tells in which rounds a part is heard, turns=clarinet,clarinet,flute+12,clarinet who plays a
// melody in each of them and how many semitones higher.

#include <algorithm>
#include <charconv>
#include <map>
#include <set>

#include "Engine/Data/Format.h"
#include "Engine/Data/TextTree.h"
#include "Tools/ContentBuilder/Recipe.h"
#include "Tools/ContentBuilder/SoundFile.h"
#include "Tools/ContentBuilder/Synthesizer.h"

using namespace Engine;

namespace {

// In semitones above C0, by letter, sharp or flat and octave. None when the text is no note.
std::optional<int> ReadKey(std::string_view& text) {
    constexpr std::string_view letters = "C D EF G A B";
    size_t key = text.empty() || text[0] == ' ' ? std::string_view::npos : letters.find(text[0]);
    if (key == std::string_view::npos) return std::nullopt;
    text.remove_prefix(1);
    int semitones = static_cast<int>(key);
    if (text.starts_with('#')) ++semitones;
    if (text.starts_with('b')) --semitones;
    if (text.starts_with('#') || text.starts_with('b')) text.remove_prefix(1);
    return semitones;
}
double ToHertz(double semitones) {
    return 16.3516 * std::exp2(semitones / 12);
}
std::optional<double> ReadNumber(std::string_view text) {
    double number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
std::optional<int> ReadNote(std::string_view text) {
    std::optional<int> key = ReadKey(text);
    std::optional<double> octave = ReadNumber(text);
    return key && octave ? std::optional(*key + 12 * static_cast<int>(*octave)) : std::nullopt;
}
double ReadPitch(const TextLine& line, std::string_view text) {
    if (auto note = ReadNote(text)) return ToHertz(*note);
    if (auto hertz = ReadNumber(text); hertz && *hertz >= 20) return *hertz;
    line.Report("\"" + std::string(text) + "\" is neither a note such as F#4 nor a number of Hertz");
    return 440;
}

constexpr double LongestSound = 600;  // seconds

bool HasInstrument(const TextLine& line) {
    if (Synthesizer::HasInstrument(line.Word(1))) return true;
    line.Report("there is no instrument \"" + line.Word(1) + "\"; Synthesizer.cpp has those there are");
    return false;
}

// One line of a sound.
void PlayLayer(Synthesizer& out, const TextLine& line, double pitch, double speed) {
    bool isTone = line.Is("tone");
    if (!isTone && !line.Is("noise")) return line.Report("a sound consists of tones and noises");
    if (isTone && !HasInstrument(line)) return;
    std::vector<double> tones;
    for (size_t i = isTone ? 2 : 1; i < line.Words.size(); ++i) tones.push_back(pitch * ReadPitch(line, line.Words[i]));
    if (tones.empty()) return line.Report("a pitch is missing");

    Synthesizer::Strike strike;
    strike.Seconds = line["seconds"].AsDouble(0.3) / speed;
    strike.Attack = line["attack"].AsDouble(0) / speed;
    strike.Vibrato = line["vibrato"].AsDouble(0);
    strike.Width = line["width"].AsDouble(1);
    strike.Vowels = line["vowels"].AsText("");
    std::string to = line["to"].AsText("");
    double slide = to.empty() ? 1 : pitch * ReadPitch(line, to) / tones[0];
    double at = line["at"].AsDouble(0) / speed, every = line["every"].AsDouble(0) / speed;
    double volume = line["volume"].AsDouble(1), fade = line["fade"].AsDouble(1), step = line["step"].AsDouble(0);
    float scatter = line["scatter"].AsFloat(0), vary = line["vary"].AsFloat(0);
    int count = line["times"].AsInt(1) * static_cast<int>(tones.size());
    line.ReportUnused();
    if (!(strike.Seconds > 0 && at >= 0 && every >= 0 && at + every * count + strike.Seconds < LongestSound))
        return line.Report("a sound ends after a while: its seconds, at and every don't fit");

    for (int i = 0; i < count; ++i) {
        double bend = std::exp2((i * step + out.Dice.Range(-vary, vary)) / 12);
        strike.At = std::max(0.0, at + every * (i + scatter * out.Dice.Range(-0.5f, 0.5f)));
        strike.From = bend * tones[static_cast<size_t>(i) % tones.size()];
        strike.To = strike.From * slide;
        strike.Volume = volume * std::pow(fade, i) * (1 - 0.7 * scatter * out.Dice.Ratio());
        if (isTone)
            out.Play(line.Word(1), strike);
        else
            out.Noise(strike);
    }
}

std::string CookSound(const TextLine& line, const std::map<std::string, const TextLine*>& known) {
    const TextLine* source = &line;
    double pitch = line["pitch"].AsDouble(1), speed = line["speed"].AsDouble(1);
    if (line.Has("like")) {
        auto like = known.find(line["like"].AsText());
        if (like == known.end()) {
            line.Report("there is no sound " + line["like"].AsText() + " above this one");
            return "";
        }
        source = like->second;
    }
    auto both = [&](const char* key, double other) { return line[key].AsDouble((*source)[key].AsDouble(other)); };
    double room = both("room", 0), volume = both("volume", 0.7);
    Synthesizer out(std::hash<std::string>()(line.Word(1)), both("loops", 0) / speed);
    for (const TextLine& layer : source->Children) PlayLayer(out, layer, pitch, speed);
    if (source != &line)
        for (const TextLine& layer : line.Children) PlayLayer(out, layer, 1, 1);
    line.ReportUnused();
    out.AddRoom(room);
    return WriteSound(out.Finish(volume), Synthesizer::Rate);
}

// The notes of a chord such as Am, G7 or Fmaj7, as semitones above its root.
std::vector<int> ReadChord(const TextLine& line, std::string_view name, int& root) {
    std::string_view kind = name;
    std::optional<int> key = ReadKey(kind);
    static const std::map<std::string_view, std::vector<int>> kinds{
        {"", {0, 4, 7}},     {"m", {0, 3, 7}},   {"7", {0, 4, 7, 10}}, {"maj7", {0, 4, 7, 11}}, {"m7", {0, 3, 7, 10}},
        {"sus4", {0, 5, 7}}, {"dim", {0, 3, 6}}, {"6", {0, 4, 7, 9}},  {"add9", {0, 2, 4, 7}}};
    auto notes = kinds.find(kind);
    if (!key || notes == kinds.end()) {
        line.Report("\"" + std::string(name) + "\" is no chord such as C, Am, G7 or Fmaj7");
        return {};
    }
    root = *key;
    return notes->second;
}

class Piece {
public:
    explicit Piece(const TextLine& line)
        : _line(line),
          _step(30 / line["tempo"].AsDouble(100)),
          _swing(line["swing"].AsDouble(0)),
          _rounds(std::max(1, line["rounds"].AsInt(1))) {
        for (const TextLine& part : line.Children)
            if (part.Is("melody")) _steps = std::max(_steps, StepsOf(part));
        if (_steps == 0) line.Report("a piece needs a melody; it decides how long the piece lasts");
        if (_step > 0 && _steps * _rounds * _step < LongestSound) return;
        line.Report("a piece is over after ten minutes; its tempo is half beats of so many a minute");
        _steps = 0;
    }

    std::string Cook() {
        double room = _line["room"].AsDouble(0.25), volume = _line["volume"].AsDouble(0.5);
        _line.ReportUnused();
        if (_steps == 0) return "";
        Synthesizer out(std::hash<std::string>()(_line.Word(1)), _steps * _rounds * _step);
        for (const TextLine& part : _line.Children) {
            if (part.Is("melody")) CheckLongNotes(part);
            if (!part.Is("drum") && !part.Is("melody") && !part.Is("chords"))
                part.Report("a piece consists of melody, chords and drum lines");
            else if (part.Is("drum") || HasInstrument(part))
                for (_round = 0; _round < _rounds; ++_round) Play(out, part);
            part.ReportUnused();
        }
        out.AddRoom(room);
        return WriteSound(out.FinishMusic(volume), Synthesizer::Rate);
    }

private:
    struct Token {
        std::string_view Note;
        int Steps;
    };
    static std::vector<Token> TokensOf(const TextLine& part) {
        std::vector<Token> tokens;
        for (size_t i = 2; i < part.Words.size(); ++i) {
            std::string_view word = part.Words[i];
            size_t colon = word.find(':');
            auto steps = colon == std::string_view::npos ? std::optional(1.0) : ReadNumber(word.substr(colon + 1));
            if (!steps || *steps < 1) part.Report("\"" + part.Words[i] + "\" needs a whole number of half beats");
            tokens.push_back({word.substr(0, colon), static_cast<int>(std::max(steps.value_or(1), 1.0))});
        }
        return tokens;
    }
    static int StepsOf(const TextLine& part) {
        int steps = 0;
        for (const Token& token : TokensOf(part)) steps += token.Steps;
        return steps;
    }

    void Play(Synthesizer& out, const TextLine& part) {
        const std::vector<int> heard = part["in"].AsInts();
        if (!heard.empty() && std::ranges::count(heard, _round + 1) == 0) return;
        if (part.Is("drum")) return PlayDrum(out, part);
        const std::vector<std::string> turns = part["turns"].AsTexts();
        _player = {part.Word(1), 0};
        if (!turns.empty()) {
            const std::string& turn = turns[static_cast<size_t>(_round) % turns.size()];
            const size_t sign = std::min(turn.find_first_of("+-"), turn.size());
            _player = {turn.substr(0, sign), sign == turn.size() ? 0 : ReadNumber(turn.substr(sign + (turn[sign] == '+'))).value_or(0)};
            if (!Synthesizer::HasInstrument(_player.Instrument))
                return part.Report("there is no instrument \"" + _player.Instrument + "\" to take its turn");
        }
        part.Is("melody") ? PlayMelody(out, part) : PlayChords(out, part);
    }

    // What one hears for long must fit the chord below it, or at least the notes that the piece is made of.
    void CheckLongNotes(const TextLine& melody) const {
        constexpr int Long = 3;
        const TextLine* chords = _line.Child("chords");
        if (!chords || chords->Words.size() < 3) return;
        std::set<int> scale;
        std::vector<std::set<int>> bars;
        for (size_t i = 2; i < chords->Words.size(); ++i) {
            int root = 0;
            std::set<int> bar;
            for (int note : ReadChord(*chords, chords->Words[i], root)) bar.insert((root + note + 12) % 12);
            scale.insert(bar.begin(), bar.end());
            bars.push_back(std::move(bar));
        }
        const int every = std::max(1, (*chords)["every"].AsInt(8));
        int step = 0;
        for (const Token& token : TokensOf(melody)) {
            const size_t bar = static_cast<size_t>(step / every) % bars.size();
            std::string_view name = token.Note;
            if (auto key = ReadKey(name); key && token.Steps >= Long && !bars[bar].contains((*key + 12) % 12) &&
                                          !scale.contains((*key + 12) % 12))
                melody.Report(Format("{0} is held for {1} half beats over {2} and fits neither it nor the piece's other chords",
                                     std::string(token.Note), token.Steps, chords->Words[bar + 2]));
            step += token.Steps;
        }
    }

    double TimeOf(int step) const { return (_round * _steps + step + (step % 2 ? _swing : 0)) * _step; }
    // Early or late by a little: nobody plays like a machine.
    void Strike(Synthesizer& out, const TextLine& part, int semitones, double at, int steps, double volume) const {
        bool rings = !Synthesizer::IsBlown(_player.Instrument);
        double seconds = steps * _step * part["ring"].AsDouble(rings ? 2 : 0.95);
        out.Play(_player.Instrument, {.At = at + out.Dice.Range(0.0f, 0.008f),
                                .Seconds = rings ? std::max(seconds, 0.5) : seconds,
                                .From = ToHertz(semitones + _player.Higher),
                                .To = ToHertz(semitones + _player.Higher),
                                .Volume = volume * part["volume"].AsDouble(1) * out.Dice.Range(0.85f, 1.0f),
                                .Vibrato = part["vibrato"].AsDouble(0)});
    }

    void PlayMelody(Synthesizer& out, const TextLine& part) const {
        std::vector<Token> tokens = TokensOf(part);
        for (int step = 0; step < _steps && !tokens.empty();) {
            for (const Token& token : tokens) {
                if (step >= _steps) break;
                if (token.Note != "-") {
                    auto note = ReadNote(token.Note);
                    if (!note) return part.Report("\"" + std::string(token.Note) + "\" is no note such as F#4");
                    Strike(out, part, *note, TimeOf(step), token.Steps, 1);
                }
                step += token.Steps;
            }
        }
    }

    void PlayChords(Synthesizer& out, const TextLine& part) const {
        int every = part["every"].AsInt(8), lowest = ReadNote(part["from"].AsText("G3")).value_or(43);
        std::string pattern = part["pattern"].AsText("x.......");
        size_t count = part.Words.size() - 2;
        if (part.Words.size() < 3 || every < 1 || pattern.empty()) return part.Report("chords are missing");
        for (int step = 0; step < _steps; ++step) {
            char what = pattern[static_cast<size_t>(step) % pattern.size()];
            if (what == '.') continue;
            int root = 0;
            std::vector<int> notes = ReadChord(part, part.Words[2 + static_cast<size_t>(step / every) % count], root);
            if (notes.empty()) return;
            // All of them lie within one octave, so that they move little from chord to chord.
            auto placed = [&](int note) { return lowest + ((root + note - lowest) % 12 + 12) % 12; };
            if (what == 'r' || what == 'f') {
                Strike(out, part, placed(what == 'r' ? 0 : notes[2]), TimeOf(step), 2, 1);
                continue;
            }
            for (int& note : notes) note = placed(note);
            std::ranges::sort(notes);
            for (size_t i = 0; i < notes.size(); ++i) {
                if (what != 'x' && static_cast<size_t>(what - '0') % notes.size() != i) continue;
                double spread = what == 'x' ? 0.012 * static_cast<double>(i) : 0;
                Strike(out, part, notes[i], TimeOf(step) + spread, 2, what == 'x' ? 0.6 : 1);
            }
        }
    }

    void PlayDrum(Synthesizer& out, const TextLine& part) const {
        const std::string& pattern = part.Word(2);
        if (!Synthesizer::HasDrum(part.Word(1)) || pattern.empty())
            return part.Report("a drum line names one of Synthesizer.cpp's drums and a pattern such as x...x.x.");
        double volume = part["volume"].AsDouble(1);
        for (int step = 0; step < _steps; ++step) {
            char what = pattern[static_cast<size_t>(step) % pattern.size()];
            if (what != '.')
                out.Drum(part.Word(1), TimeOf(step), volume * (what == 'x' ? 1 : 0.5) * out.Dice.Range(0.8f, 1.0f));
        }
    }

    const TextLine& _line;
    struct Player {
        std::string Instrument;
        double Higher = 0;  // semitones
    };
    double _step, _swing;
    int _steps = 0, _rounds, _round = 0;
    Player _player;
};

const Recipe g_sounds(".sounds", [](Cooking& cooking) {
    TextTree tree = TextTree::Parse(cooking.Source(), cooking.ErrorName());
    std::map<std::string, const TextLine*> known;
    for (const TextLine& line : tree.Lines()) {
        std::string bytes;
        if (line.Is("sound"))
            bytes = CookSound(line, known);
        else if (line.Is("music"))
            bytes = Piece(line).Cook();
        else
            line.Report("a line begins with sound or music");
        known[line.Word(1)] = &line;
        cooking.Add({.Address = cooking.Folder() + line.Word(1) + ".wav", .Bytes = std::move(bytes)});
    }
    for (const std::string& error : tree.Errors()) cooking.Fail(error);
});

}  // namespace
