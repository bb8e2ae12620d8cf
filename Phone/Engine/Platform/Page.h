// What the page's script offers to the game, and how texts travel. Phone/Page/Game.js is the other side.
#pragma once

#include <cstdint>
#include <cstdlib>
#include <string>
#include <string_view>

#define FROM_PAGE(name) extern "C" __attribute__((import_module("page"), import_name(#name)))
#define FOR_PAGE(name) extern "C" __attribute__((export_name(#name)))

namespace Engine {

// A text or bytes that the page wrote into memory of ours; they end with this.
class FromPage {
public:
    FromPage(char* bytes, int size) : _bytes(bytes), _size(static_cast<size_t>(size)) {}
    ~FromPage() { std::free(_bytes); }
    FromPage(const FromPage&) = delete;
    FromPage& operator=(const FromPage&) = delete;
    operator std::string_view() const { return {_bytes, _size}; }
    std::string Text() const { return {_bytes, _size}; }

private:
    char* _bytes;
    size_t _size;
};

}  // namespace Engine
