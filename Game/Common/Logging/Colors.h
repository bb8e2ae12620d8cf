// Colours by name, mostly the web's. For texts of people who write content there is ReadColor.
#pragma once

#include <cstdint>

#include "Engine/Core/Math.h"
#include "Game/Engine.h"

namespace Game::Colors {

// Takes a colour as 0xRRGGBB, the way the web writes it, so values can be copied digit for digit.
// The place of the digits matters: 0x80 alone is navy, since it fills the last two places, while
// maroon is 0x800000. No opacity is passed on, so the web's eight-digit form has no use here.
// Being constexpr, it can set up the constants below, and for that it must be defined before them.
constexpr Color Rgb(uint32_t rgb) {
    // Each shift brings one channel down to the lowest eight bits. Tomato, 0xff6347, gives 0xff =
    // 255 red, 0x63 = 99 green and 0x47 = 71 blue. Shifts bind tighter than &, so rgb >> 8 & 255
    // shifts first and then cuts red off the top. Red itself isn't cut, as nothing stands above it
    // in six digits; a longer number such as 0x01ff6347 would give 0x01ff = 511, more than a byte
    // holds.
    return Color::Bytes(static_cast<int>(rgb >> 16), static_cast<int>(rgb >> 8 & 255), static_cast<int>(rgb & 255));
}

// Inline lets the files that include this header share one object per name. The names are single
// lower-case words; White, the default in Logger, is another constant. Some are easily mistaken:
// gray (128 in each channel) is darker than darkgray (169), green has 128 where lime has 255, and
// aqua and cyan are the same value, so comparing colours can't tell them apart. The C maths
// library has a function tan, so write Colors::tan rather than open the whole namespace. The order
// of the list means nothing to the code.
inline constexpr Color maroon = Rgb(0x800000), darkred = Rgb(0x8b0000), redbrown = Rgb(0xa52a2a),
                       firebrick = Rgb(0xb22222), crimson = Rgb(0xdc143c), red = Rgb(0xff0000), tomato = Rgb(0xff6347),
                       coral = Rgb(0xff7f50), indianred = Rgb(0xcd5c5c), lightcoral = Rgb(0xf08080),
                       darksalmon = Rgb(0xe9967a), salmon = Rgb(0xfa8072), lightsalmon = Rgb(0xffa07a),
                       orangered = Rgb(0xff4500), darkorange = Rgb(0xff8c00), orange = Rgb(0xffa500),
                       gold = Rgb(0xffd700), darkgoldenrod = Rgb(0xb8860b), goldenrod = Rgb(0xdaa520),
                       palegoldenrod = Rgb(0xeee8aa), darkkhaki = Rgb(0xbdb76b), khaki = Rgb(0xf0e68c),
                       olive = Rgb(0x808000), yellow = Rgb(0xffff00), yellowgreen = Rgb(0x9acd32),
                       darkolivegreen = Rgb(0x556b2f), olivedrab = Rgb(0x6b8e23), lawngreen = Rgb(0x7cfc00),
                       chartreuse = Rgb(0x7fff00), greenyellow = Rgb(0xadff2f), darkgreen = Rgb(0x006400),
                       green = Rgb(0x008000), forestgreen = Rgb(0x228b22), lime = Rgb(0x00ff00),
                       limegreen = Rgb(0x32cd32), lightgreen = Rgb(0x90ee90), palegreen = Rgb(0x98fb98),
                       darkseagreen = Rgb(0x8fbc8f), mediumspringgreen = Rgb(0x00fa9a), springgreen = Rgb(0x00ff7f),
                       seagreen = Rgb(0x2e8b57), mediumaquamarine = Rgb(0x66cdaa), mediumseagreen = Rgb(0x3cb371),
                       lightseagreen = Rgb(0x20b2aa), darkslategray = Rgb(0x2f4f4f), teal = Rgb(0x008080),
                       darkcyan = Rgb(0x008b8b), aqua = Rgb(0x00ffff), cyan = Rgb(0x00ffff), lightcyan = Rgb(0xe0ffff),
                       darkturquoise = Rgb(0x00ced1), turquoise = Rgb(0x40e0d0), mediumturquoise = Rgb(0x48d1cc),
                       paleturquoise = Rgb(0xafeeee), aquamarine = Rgb(0x7fffd4), powderblue = Rgb(0xb0e0e6),
                       cadetblue = Rgb(0x5f9ea0), steelblue = Rgb(0x4682b4), cornflowerblue = Rgb(0x6495ed),
                       deepskyblue = Rgb(0x00bfff), dodgerblue = Rgb(0x1e90ff), lightblue = Rgb(0xadd8e6),
                       skyblue = Rgb(0x87ceeb), lightskyblue = Rgb(0x87cefa), midnightblue = Rgb(0x191970),
                       navy = Rgb(0x000080), darkblue = Rgb(0x00008b), mediumblue = Rgb(0x0000cd), blue = Rgb(0x0000ff),
                       royalblue = Rgb(0x4169e1), blueviolet = Rgb(0x8a2be2), indigo = Rgb(0x4b0082),
                       darkslateblue = Rgb(0x483d8b), slateblue = Rgb(0x6a5acd), mediumslateblue = Rgb(0x7b68ee),
                       mediumpurple = Rgb(0x9370db), darkmagenta = Rgb(0x8b008b), darkviolet = Rgb(0x9400d3),
                       darkorchid = Rgb(0x9932cc), mediumorchid = Rgb(0xba55d3), purple = Rgb(0x800080),
                       thistle = Rgb(0xd8bfd8), plum = Rgb(0xdda0dd), violet = Rgb(0xee82ee),
                       magentafuchsia = Rgb(0xff00ff), orchid = Rgb(0xda70d6), mediumvioletred = Rgb(0xc71585),
                       palevioletred = Rgb(0xdb7093), deeppink = Rgb(0xff1493), hotpink = Rgb(0xff69b4),
                       lightpink = Rgb(0xffb6c1), pink = Rgb(0xffc0cb), antiquewhite = Rgb(0xfaebd7),
                       beige = Rgb(0xf5f5dc), bisque = Rgb(0xffe4c4), blanchedalmond = Rgb(0xffebcd),
                       wheat = Rgb(0xf5deb3), cornsilk = Rgb(0xfff8dc), lemonchiffon = Rgb(0xfffacd),
                       lightgoldenrod = Rgb(0xfafad2), lightyellow = Rgb(0xffffe0), saddlebrown = Rgb(0x8b4513),
                       sienna = Rgb(0xa0522d), chocolate = Rgb(0xd2691e), peru = Rgb(0xcd853f),
                       sandybrown = Rgb(0xf4a460), burlywood = Rgb(0xdeb887), tan = Rgb(0xd2b48c),
                       rosybrown = Rgb(0xbc8f8f), moccasin = Rgb(0xffe4b5), navajowhite = Rgb(0xffdead),
                       peachpuff = Rgb(0xffdab9), mistyrose = Rgb(0xffe4e1), lavenderblush = Rgb(0xfff0f5),
                       linen = Rgb(0xfaf0e6), oldlace = Rgb(0xfdf5e6), papayawhip = Rgb(0xffefd5),
                       seashell = Rgb(0xfff5ee), mintcream = Rgb(0xf5fffa), slategray = Rgb(0x708090),
                       lightslategray = Rgb(0x778899), lightsteelblue = Rgb(0xb0c4de), lavender = Rgb(0xe6e6fa),
                       floralwhite = Rgb(0xfffaf0), aliceblue = Rgb(0xf0f8ff), ghostwhite = Rgb(0xf8f8ff),
                       honeydew = Rgb(0xf0fff0), ivory = Rgb(0xfffff0), azure = Rgb(0xf0ffff), snow = Rgb(0xfffafa),
                       black = Rgb(0x000000), dimgray = Rgb(0x696969), gray = Rgb(0x808080), darkgray = Rgb(0xa9a9a9),
                       silver = Rgb(0xc0c0c0), lightgray = Rgb(0xd3d3d3), gainsboro = Rgb(0xdcdcdc),
                       whitesmoke = Rgb(0xf5f5f5), white = Rgb(0xffffff);

}  // namespace Game::Colors
