#include "Engine/Text/TextLayout.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"

namespace Engine {
namespace {

TEST(Demo, Sheet) {
    const std::string fonts = "/usr/share/fonts/";
    Font::Register("Display", Font::Open("Quicksand", fonts + "truetype/quicksand/Quicksand-Bold.ttf"));
    Font::Register("Comfortaa", Font::Open("Comfortaa", fonts + "truetype/comfortaa/Comfortaa-Bold.ttf"));
    Font::Register("Noto", Font::Open("Noto", fonts + "truetype/noto/NotoSans-Regular.ttf"));
    Font::Register("Noto Bold", Font::Open("NotoB", fonts + "truetype/noto/NotoSans-Bold.ttf"));
    Font::AddFallback(Font::Open("Noto", fonts + "truetype/noto/NotoSans-Regular.ttf"));
    Font::AddFallback(Font::Open("CJK", fonts + "opentype/noto/NotoSansCJK-Regular.ttc", 2));
    Font::AddFallback(Font::Open("Emoji", fonts + "truetype/noto/NotoColorEmoji.ttf"));
    OffscreenDevice device(1600, 1200);
    Renderer::Clear(Color::Bytes(244, 222, 190));
    DrawList list;
    float y = 10;
    std::vector<TextLayout> layouts;
    const auto put = [&](const char* text, TextStyle style, Vec2 box = {1580, 0}) {
        auto t0 = std::chrono::steady_clock::now();
        TextLayout& layout = layouts.emplace_back();
        layout.Set(text, style, box, true);
        auto t1 = std::chrono::steady_clock::now();
        layout.Draw(list, Affine::Translation({10, y}), White);
        auto t2 = std::chrono::steady_clock::now();
        printf("%.3f ms set, %.3f ms draw, %zu letters\n", std::chrono::duration<double, std::milli>(t1 - t0).count(),
               std::chrono::duration<double, std::milli>(t2 - t1).count(), layout.Glyphs().size());
        y += layout.Size().Y + 4;
    };
    TextStyle style{.Font = "Display", .Size = 36, .Tint = Color::Bytes(90, 50, 20)};
    put("Quicksand: Serve 12 dishes before the time is up! ÄÖÜ éè 🍔🍕 ❤️", style);
    style.Font = "Comfortaa";
    put("Comfortaa: Serve 12 dishes before the time is up! Подача", style);
    style.Font = "Noto";
    put("Noto Sans: Serve 12 dishes [b]before the time[/b] [i]is up[/i]! [u]underlined[/u] AVATAR", style);
    style.Size = 18;
    put("Small 18: The quick brown fox jumps over the lazy dog. Быстрая лиса. 快速的棕色狐狸跳过懒狗。", style);
    style.Size = 13;
    put("Small 13: The quick brown fox jumps over the lazy dog. Быстрая лиса. 快速的棕色狐狸跳过懒狗。", style);
    TextStyle big{.Font = "Display", .Size = 150, .Tint = Color::Bytes(255, 250, 120),
                  .BottomTint = Color::Bytes(255, 140, 20), .OutlineWidth = 12, .OutlineTint = Color::Bytes(110, 40, 10),
                  .ShadowOffset = {0, 10}, .ShadowTint = Color{0.2f, 0, 0, 0.5f}};
    put("Perfect! 100%", big);
    big.Size = 60;
    big.OutlineWidth = 5;
    big.ShadowOffset = {0, 4};
    put("Level 12 complete 料理の達人 요리사 🎉", big);
    TextStyle plain{.Font = "Display", .Size = 300, .Tint = Color::Bytes(60, 120, 200)};
    put("Rag 国", plain);
    OffscreenDevice::Save(Renderer::ReadWindow(), "before");
    Renderer::Draw(list, {{800, 600}, {1600, 1200}, true});
    OffscreenDevice::Save(Renderer::ReadWindow(), "text");
    printf("calls %d\n", Renderer::ThisFrame().DrawCalls);
}

}  // namespace
}  // namespace Engine
