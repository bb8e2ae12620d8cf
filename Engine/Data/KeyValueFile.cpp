/*
 * Keeps sorted keys with JSON texts in memory and turns them into one encrypted file and back.
 * Open reads a file and checks it step by step: size, checksum of the head, password, seal. Load,
 * MakeBackup and RestoreBackup build on it and also parse the text before they use it. Store goes
 * the other way, from ToText through encryption to the disk. The salt found by a successful Open
 * is kept for later stores, so the derived key can come from the cache that the whole process
 * shares.
 */
#include "Engine/Data/KeyValueFile.h"

#include <filesystem>
#include <memory>
#include <mutex>
#include <stdexcept>

#include "Engine/Core/Log.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Json.h"

namespace Engine {
namespace {

// The file: mark, salt, proof of the password, checksum of these three, nonce, encrypted text, seal.
constexpr std::string_view Mark = "KEYVALU1";
constexpr size_t SaltSize = 16, ProofSize = 16, CheckSize = 8, NonceSize = 12, KeySize = 32;
using Ciphers::SealSize;
// 8 + 16 + 16 + 8 = 48 bytes, so the nonce starts at 48 and the encrypted text at 60.
constexpr size_t HeadSize = Mark.size() + SaltSize + ProofSize + CheckSize;
constexpr int Rounds = 10000;

struct Secret {
    std::string Key, Proof;
};

// Deriving a key is slow on purpose, and a game has only one or two of them.
Secret SecretOf(const std::string& password, const std::string& salt) {
    static std::mutex lock;
    // Never freed, so a store during the program's exit still finds it.
    static auto& known = *new std::map<std::pair<std::string, std::string>, Secret>;
    std::lock_guard guard(lock);
    // An empty key marks an entry that was just made or whose derivation threw. It is derived now,
    // with the lock held, so two threads never do the same slow work twice.
    Secret& secret = known[{password, salt}];
    if (secret.Key.empty()) {
        std::string bytes = Ciphers::KeyFromPassword(password, salt, Rounds, KeySize + ProofSize);
        secret = {bytes.substr(0, KeySize), bytes.substr(KeySize)};
    }
    return secret;
}

// The checksum covers mark, salt and proof, so Open can tell a damaged head from a wrong password
// without deriving a key.
std::string Head(const std::string& salt, const std::string& proof) {
    std::string head = std::string(Mark) + salt + proof;
    return head + Sha256(head).substr(0, CheckSize);
}

}  // namespace

KeyValueFile::KeyValueFile(std::string path, std::string_view password) : _path(std::move(path)), _password(password) {}

const std::string* KeyValueFile::Find(std::string_view key) const {
    auto found = _values.find(key);
    return found == _values.end() ? nullptr : &found->second;
}
void KeyValueFile::Set(std::string_view key, std::string json) {
    // One bad text would make the whole file unreadable.
    if (!Json::IsValid(json)) throw std::invalid_argument("the value of " + std::string(key) + " is no JSON");
    auto found = _values.find(key);
    if (found == _values.end())
        _values.emplace(key, std::move(json));
    else
        found->second = std::move(json);
}
bool KeyValueFile::Remove(std::string_view key) {
    auto found = _values.find(key);
    if (found == _values.end()) return false;
    _values.erase(found);
    return true;
}
std::vector<std::string> KeyValueFile::Keys() const {
    std::vector<std::string> keys;
    for (const auto& [key, value] : _values) keys.push_back(key);
    return keys;
}

std::string KeyValueFile::ToText() const {
    std::string text = "{";
    // Eight more per entry cover two quotes, a colon, a comma and a line break, with three to
    // spare for escapes; a longer text merely grows.
    size_t size = 3;
    for (const auto& [key, value] : _values) size += key.size() + value.size() + 8;
    text.reserve(size);
    for (const auto& [key, value] : _values) {
        text += text.size() > 1 ? ",\n" : "\n";
        Json::AppendQuoted(text, key);
        text += ':';
        text += value;
    }
    return text + "\n}";
}
std::optional<KeyValueFile::Values> KeyValueFile::Read(std::string_view text) {
    try {
        Values values;
        // The values are views into text and are copied here; a repeated key keeps its last value.
        for (auto& [key, value] : Json::Split(text)) values[std::move(key)] = value;
        return values;
    } catch (const JsonError&) {
        return std::nullopt;
    }
}
bool KeyValueFile::SetText(std::string_view text) {
    auto values = Read(text);
    if (values) _values = std::move(*values);
    return values.has_value();
}

KeyValueFile::Result KeyValueFile::Open(const std::string& path, std::string& text, std::string& bytes) const {
    auto content = ReadFile(path);
    if (!content) {
        std::error_code ignored;
        return std::filesystem::exists(path, ignored) ? Result::CannotRead : Result::Absent;
    }
    bytes = std::move(*content);
    if (bytes.size() < HeadSize + NonceSize + SealSize) return Result::Damaged;
    std::string salt = bytes.substr(Mark.size(), SaltSize);
    std::string proof = bytes.substr(Mark.size() + SaltSize, ProofSize);
    std::string_view head = std::string_view(bytes).substr(0, HeadSize);
    if (head != Head(salt, proof)) return Result::Damaged;
    Secret secret = SecretOf(_password, salt);
    if (!Ciphers::AreEqual(proof, secret.Proof)) return Result::WrongPassword;

    std::string_view nonce = std::string_view(bytes).substr(HeadSize, NonceSize);
    std::string_view locked = std::string_view(bytes).substr(HeadSize + NonceSize);
    locked.remove_suffix(SealSize);
    std::string seal = bytes.substr(bytes.size() - SealSize);
    text.resize(locked.size());
    if (!Ciphers::Crypt(false, secret.Key, nonce, head, locked, text.data(), seal.data())) return Result::Damaged;
    // Only a file that opened gives its salt, so a failed try leaves the next Store with the salt
    // it had.
    _salt = salt;
    return Result::Done;
}

KeyValueFile::Result KeyValueFile::Load() {
    std::string text, bytes;
    Result result = Open(_path, text, bytes);
    return result == Result::Done && !SetText(text) ? Result::Damaged : result;
}

bool KeyValueFile::Store() {
    if (_salt.empty()) _salt = RandomBytes(SaltSize);
    Secret secret = SecretOf(_password, _salt);
    // The salt, and with it the key, stays the same from store to store, so each one needs a fresh
    // nonce.
    std::string text = ToText(), bytes = Head(_salt, secret.Proof) + RandomBytes(NonceSize);
    std::string_view head = std::string_view(bytes).substr(0, HeadSize);
    std::string locked(text.size() + SealSize, '\0');
    // At this point bytes ends with the nonce, so what follows the head is exactly that. The seal
    // is written behind the encrypted text.
    if (!Ciphers::Crypt(true, secret.Key, std::string_view(bytes).substr(HeadSize), head, text, locked.data(),
                        locked.data() + text.size())) {
        Log::Error("Cannot encrypt " + _path);
        return false;
    }
    return WriteFile(_path, bytes + locked);
}

bool KeyValueFile::MakeBackup() const {
    std::string text, bytes;
    // The bytes are copied as they are, so the backup opens with the same salt and password.
    return Open(_path, text, bytes) == Result::Done && Read(text) && WriteFile(BackupPath(), bytes);
}
KeyValueFile::Result KeyValueFile::RestoreBackup() {
    std::string text, bytes;
    Result result = Open(BackupPath(), text, bytes);
    if (result != Result::Done) return result;
    auto values = Read(text);
    if (!values) return Result::Damaged;
    // Memory follows only after the disk: a failed write, also answered with CannotRead, leaves
    // the values untouched.
    if (!WriteFile(_path, bytes)) return Result::CannotRead;
    _values = std::move(*values);
    return Result::Done;
}
bool KeyValueFile::SetAside() const {
    std::error_code failure;
    std::filesystem::rename(_path, _path + ".damaged-" + DateTime::UtcNow().ToText("yyyyMMddHHmmssfff"), failure);
    return !failure;
}

}  // namespace Engine
