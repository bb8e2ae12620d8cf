/*
 * Turns a tree of UIBlocks into bytes and back, and looks up or changes the attributes of a block.
 * Writer walks the tree depth first, gathers each distinct text once and puts that table before
 * the blocks, which name texts by number. Reader checks the header and the digest, loads the table
 * and then rebuilds the tree in the same order, so WriteOne and ReadInto must change together. The
 * lookups return the caller's fallback when a key is absent.
 */
#include "Engine/Toolkit/UIBlock.h"

#include <cmath>
#include <cstring>
#include <map>

namespace Engine {

namespace {

// "GUI", the format's version, a digest of all that follows, the texts, the blocks. An attribute is its key, the kind
// of its value and the value: a text by number, or one to four floats of which trailing zeros are left out.
constexpr std::string_view Mark = "GUI\x01";
// Shares its byte with the float counts 0 to 4, so it must stay above 4.
constexpr uint8_t TextKind = 5;
constexpr int MaxDepth = 64;

// The 32-bit FNV-1a hash. The bytes are taken as unsigned, else those from 0x80 up would be
// sign-extended and change the result.
uint32_t Digest(std::string_view bytes) {
    uint32_t digest = 2166136261u;
    for (unsigned char byte : bytes) digest = (digest ^ byte) * 16777619u;
    return digest;
}

// Seven bits per byte, lowest first; a set high bit says that more follow. 300 becomes AC 02: its
// low seven bits are 2C, plus the high bit, then 300 >> 7 = 2.
void PutNumber(std::string& bytes, uint32_t number) {
    for (; number >= 0x80; number >>= 7) bytes += static_cast<char>(number | 0x80);
    bytes += static_cast<char>(number);
}

// Good for one tree: the table and the block bytes pile up in the members and are not cleared.
class Writer {
public:
    std::string Write(const UIBlock& root) {
        // Comes first although the blocks stand last, since this walk fills the text table.
        WriteOne(root);
        std::string texts;
        PutNumber(texts, static_cast<uint32_t>(_order.size()));
        for (const std::string* text : _order) {
            PutNumber(texts, static_cast<uint32_t>(text->size()));
            texts += *text;
        }
        std::string content = texts + _blocks;
        uint32_t digest = Digest(content);
        std::string bytes(Mark);
        // Lowest byte first by shifting, as Read puts it together again, whatever the machine's
        // byte order.
        for (int i = 0; i < 4; ++i) bytes += static_cast<char>(digest >> (8 * i));
        return bytes + content;
    }

private:
    void PutText(const std::string& text) {
        // The size is taken before the insertion, so new texts get 0, 1, 2 and so on, matching
        // their places in _order.
        auto [found, isNew] = _numbers.try_emplace(text, static_cast<uint32_t>(_numbers.size()));
        // Pointers to the keys hold because a std::map doesn't move its entries when it grows.
        if (isNew) _order.push_back(&found->first);
        PutNumber(_blocks, found->second);
    }
    void WriteOne(const UIBlock& block) {
        _blocks += static_cast<char>(block.Tag);
        PutText(block.Name);
        PutNumber(_blocks, static_cast<uint32_t>(block.Attributes.size()));
        for (const UIAttribute& attribute : block.Attributes) {
            _blocks += static_cast<char>(attribute.Key);
            // A text wins over numbers. An empty text is written as numbers, and reads back as an
            // empty text.
            if (!attribute.Text.empty()) {
                _blocks += static_cast<char>(TextKind);
                PutText(attribute.Text);
                continue;
            }
            float values[] = {attribute.Numbers.X, attribute.Numbers.Y, attribute.Numbers.Z, attribute.Numbers.W};
            // {5, 0, 0, 0} keeps one float and {0, 0, 3, 0} keeps three; all zeros leave just the
            // count 0.
            uint8_t count = 4;
            while (count > 0 && values[count - 1] == 0) --count;
            _blocks += static_cast<char>(count);
            _blocks.append(reinterpret_cast<const char*>(values), count * sizeof(float));
        }
        PutNumber(_blocks, static_cast<uint32_t>(block.Children.size()));
        for (const UIBlock& child : block.Children) WriteOne(child);
    }

    std::map<std::string, uint32_t> _numbers;
    std::vector<const std::string*> _order;
    std::string _blocks;
};

// _at is the one cursor, and each read checks what is left before moving it. The bytes are only
// viewed and must outlive the Reader; the texts are copied.
class Reader {
public:
    explicit Reader(std::string_view bytes) : _bytes(bytes) {}

    UIBlock Read() {
        // Compared through substr, which copes with input shorter than the mark; the size is
        // checked next, before single header bytes are indexed.
        if (_bytes.substr(0, 3) != Mark.substr(0, 3)) Fail("is no package description");
        if (_bytes.size() < 8) Fail("ends too early");
        if (_bytes[3] != Mark[3]) Fail("has a version that this program does not know; build the content again");
        uint32_t digest = 0;
        for (int i = 0; i < 4; ++i) digest |= uint32_t{static_cast<unsigned char>(_bytes[4 + i])} << (8 * i);
        if (digest != Digest(_bytes.substr(8))) Fail("is damaged: its digest does not match");
        _at = 8;
        // Each text takes at least its length byte, which bounds the reserve below.
        uint32_t count = Count(1);
        _texts.reserve(count);
        for (uint32_t i = 0; i < count; ++i) {
            // Here the things counted are the text's own bytes, so the substr lies wholly inside.
            uint32_t size = Count(1);
            _texts.emplace_back(_bytes.substr(_at, size));
            _at += size;
        }
        UIBlock root;
        ReadInto(root, 0);
        if (_at != _bytes.size()) Fail("has bytes after its end");
        return root;
    }

private:
    [[noreturn]] void Fail(const char* what) const {
        throw UIBlockError(std::string(what) + " (at byte " + std::to_string(_at) + ")");
    }
    uint8_t Byte() {
        if (_at >= _bytes.size()) Fail("ends too early");
        return static_cast<uint8_t>(_bytes[_at++]);
    }
    uint32_t Number() {
        uint32_t number = 0;
        // Five bytes at most, with shifts 0 to 28, are enough for 32 bits. AC 02 gives 0x2C + (2
        // << 7) = 300.
        for (int shift = 0; shift < 35; shift += 7) {
            uint8_t byte = Byte();
            number |= static_cast<uint32_t>(byte & 0x7f) << shift;
            if (byte < 0x80) return number;
        }
        Fail("has an endless number");
    }
    // A number of things of at least so many bytes each; more of them than bytes are left cannot be.
    uint32_t Count(size_t bytesEach) {
        uint32_t count = Number();
        // Divides instead of multiplying, so a huge count can't overflow. With 10 bytes left and 4
        // for each, 2 pass and 3 fail.
        if (count > (_bytes.size() - _at) / bytesEach) Fail("promises more than it holds");
        return count;
    }
    const std::string& TextByNumber() {
        uint32_t number = Number();
        if (number >= _texts.size()) Fail("names a text that it does not have");
        return _texts[number];
    }
    void ReadInto(UIBlock& block, int depth) {
        // Bounds the recursion; the root has depth 0.
        if (depth > MaxDepth) Fail("is nested too deeply");
        uint8_t tag = Byte();
        if (tag >= static_cast<uint8_t>(UITag::Count)) Fail("has an unknown kind of block");
        block.Tag = static_cast<UITag>(tag);
        block.Name = TextByNumber();
        // An attribute is at least its key and its kind, even when all its floats were left out.
        block.Attributes.resize(Count(2));
        for (UIAttribute& attribute : block.Attributes) {
            uint8_t key = Byte(), kind = Byte();
            if (key >= static_cast<uint8_t>(UIKey::Count)) Fail("has an unknown attribute");
            attribute.Key = static_cast<UIKey>(key);
            if (kind == TextKind) {
                attribute.Text = TextByNumber();
                continue;
            }
            // The limit of 4 also keeps the copy below inside values.
            if (kind > 4 || _bytes.size() - _at < kind * sizeof(float)) Fail("has a value that is none");
            // Starts at zero to restore the trailing zeros that the writer left out.
            float values[4] = {};
            // Copied bytewise because a float may start at any offset in the file.
            std::memcpy(values, _bytes.data() + _at, kind * sizeof(float));
            _at += kind * sizeof(float);
            for (float value : values)
                if (!std::isfinite(value)) Fail("has a number that is none");
            attribute.Numbers = {values[0], values[1], values[2], values[3]};
        }
        // The smallest block has four bytes: tag, name number and two counts.
        block.Children.resize(Count(4));
        for (UIBlock& child : block.Children) ReadInto(child, depth + 1);
    }

    std::string_view _bytes;
    size_t _at = 0;
    std::vector<std::string> _texts;
};

}  // namespace

// The first match wins. The pointer holds only until Attributes changes.
const UIAttribute* UIBlock::Find(UIKey key) const {
    for (const UIAttribute& attribute : Attributes)
        if (attribute.Key == key) return &attribute;
    return nullptr;
}

// A stored zero counts as present and is returned instead of `other`.
float UIBlock::Number(UIKey key, float other) const {
    const UIAttribute* found = Find(key);
    return found ? found->Numbers.X : other;
}

int UIBlock::Whole(UIKey key, int other) const {
    const UIAttribute* found = Find(key);
    // Clamped first, as casting a float beyond the range of int is undefined. The cast cuts toward
    // zero: 3.9 gives 3.
    return found ? static_cast<int>(std::clamp(found->Numbers.X, -1e9f, 1e9f)) : other;
}

Vec2 UIBlock::Pair(UIKey key, Vec2 other) const {
    const UIAttribute* found = Find(key);
    return found ? Vec2{found->Numbers.X, found->Numbers.Y} : other;
}

Vec4 UIBlock::Four(UIKey key, Vec4 other) const {
    const UIAttribute* found = Find(key);
    return found ? found->Numbers : other;
}

Color UIBlock::Tint(UIKey key, Color other) const {
    const UIAttribute* found = Find(key);
    return found ? Color{found->Numbers.X, found->Numbers.Y, found->Numbers.Z, found->Numbers.W} : other;
}

const std::string& UIBlock::Text(UIKey key) const {
    // Static, because a reference to it leaves the function.
    static const std::string none;
    const UIAttribute* found = Find(key);
    return found ? found->Text : none;
}

void UIBlock::Set(UIKey key, Vec4 numbers) {
    for (UIAttribute& attribute : Attributes) {
        if (attribute.Key != key) continue;
        // Replaces the whole attribute in its place, so an earlier text goes too and can't hide
        // the new numbers from the writer.
        attribute = {key, numbers, {}};
        return;
    }
    Attributes.push_back({key, numbers, {}});
}

void UIBlock::Set(UIKey key, std::string text) {
    // Makes sure that the attribute exists, with zero numbers, so the loop below finds it.
    Set(key, Vec4{});
    for (UIAttribute& attribute : Attributes)
        if (attribute.Key == key) attribute.Text = std::move(text);
}

// The reference holds only until the next Add to the same block, which may move the children.
// Finish a child before adding its sibling.
UIBlock& UIBlock::Add(UITag tag, std::string name) {
    Children.push_back({tag, std::move(name), {}, {}});
    return Children.back();
}

std::string WriteBlock(const UIBlock& root) {
    return Writer().Write(root);
}

UIBlock ReadBlock(std::string_view bytes) {
    return Reader(bytes).Read();
}

}  // namespace Engine
