/*
 * Trims the pictures, finds equal ones, gives the rest a place on a page and then copies their
 * pixels there. AtlasPacker collects pictures in Add and does all the work in Pack; PageSpace
 * knows only the rectangles of one page and no pixels. Places are decided first and pixels copied
 * last, because a page's height is known only when its last picture has been placed. Pack empties
 * the list of pictures, so numbers from Add begin at 0 again afterwards.
 */
#include "Engine/Graphics/AtlasPacker.h"

#include <string_view>
#include <unordered_map>

namespace Engine {
namespace {

struct Edges {
    int Left, Top, Right, Bottom;
    int Width() const { return Right - Left; }
    int Height() const { return Bottom - Top; }
};

// The part of the image that is not transparent; one pixel when all of it is.
Edges Visible(const Image& image) {
    // Begins inside out, so that the first visible pixel sets all four edges. Right and Bottom lie
    // one behind the last visible pixel.
    Edges edges{image.Width, image.Height, 0, 0};
    for (int y = 0; y < image.Height; ++y) {
        for (int x = 0; x < image.Width; ++x) {
            if (image.At(x, y)[3] == 0) continue;
            edges = {std::min(edges.Left, x), std::min(edges.Top, y), std::max(edges.Right, x + 1), y + 1};
        }
    }
    return edges.Right > 0 ? edges : Edges{0, 0, 1, 1};
}

// For each picture the first one that looks the same, which mostly is itself.
std::vector<size_t> FirstAlike(const std::vector<Image>& images, const std::vector<Edges>& parts) {
    // One row of the visible part as bytes, four to a pixel, so that it can be hashed and compared
    // in one go.
    const auto row = [&](size_t i, int y) {
        const uint8_t* pixels = images[i].At(parts[i].Left, parts[i].Top + y);
        return std::string_view(reinterpret_cast<const char*>(pixels), static_cast<size_t>(parts[i].Width()) * 4);
    };
    const auto isAlike = [&](size_t a, size_t b) {
        if (parts[a].Width() != parts[b].Width() || parts[a].Height() != parts[b].Height()) return false;
        for (int y = 0; y < parts[a].Height(); ++y)
            if (row(a, y) != row(b, y)) return false;
        return true;
    };
    std::unordered_multimap<size_t, size_t> byLook;
    std::vector<size_t> first(images.size());
    for (size_t i = 0; i < images.size(); ++i) {
        // The hash only narrows the search; isAlike decides by size and pixels. Pictures that have
        // an equal before them are not entered, so the result always names a first one, never
        // another copy.
        size_t look = 0;
        for (int y = 0; y < parts[i].Height(); ++y) look = look * 31 + std::hash<std::string_view>{}(row(i, y));
        const auto [begin, end] = byLook.equal_range(look);
        const auto found = std::find_if(begin, end, [&](const auto& other) { return isAlike(other.second, i); });
        first[i] = found == end ? i : found->second;
        if (first[i] == i) byLook.emplace(look, i);
    }
    return first;
}

}  // namespace

// The steps cover the whole width without gaps, from left to right. At the beginning there is one,
// at the top of the page.
PageSpace::PageSpace(int width, int height) : _width(width), _height(height), _steps{{0, 0, width}} {}

bool PageSpace::Place(int width, int height, int& x, int& y) {
    // As low as possible, then where the least width is lost.
    int best = -1, bestY = _height, bestWidth = _width + 1;
    // A rectangle begins at the left end of a step. Because the steps fill the width, this check
    // also keeps the inner loop from running past the last of them.
    for (size_t i = 0; i < _steps.size() && _steps[i].X + width <= _width; ++i) {
        int top = 0, covered = 0;
        for (size_t j = i; covered < width; ++j) {
            // It rests on the farthest of the steps that it spans; what is free above it there is
            // lost.
            top = std::max(top, _steps[j].Y);
            covered += _steps[j].Width;
        }
        if (top + height > _height) continue;
        if (best >= 0 && (top > bestY || (top == bestY && _steps[i].Width >= bestWidth))) continue;
        best = static_cast<int>(i);
        bestY = top;
        bestWidth = _steps[i].Width;
    }
    if (best < 0) return false;
    auto at = _steps.begin() + best;
    x = at->X;
    y = bestY;
    // The new step goes in front, and those beneath it lose the same width. On an empty page 10
    // wide, a rectangle of 4 by 3 leaves the steps {0, 3, 4} and {4, 0, 6}.
    at = _steps.insert(at, {x, y + height, width}) + 1;
    for (int hidden = width; hidden > 0;) {
        if (at->Width > hidden) {
            at->X += hidden;
            at->Width -= hidden;
            break;
        }
        hidden -= at->Width;
        at = _steps.erase(at);
    }
    // Neighbours that end at the same height become one step, so that its width tells how long the
    // level edge really is when places are compared.
    for (size_t i = 1; i < _steps.size();) {
        if (_steps[i].Y != _steps[i - 1].Y) {
            ++i;
            continue;
        }
        _steps[i - 1].Width += _steps[i].Width;
        _steps.erase(_steps.begin() + static_cast<std::ptrdiff_t>(i));
    }
    return true;
}

int PageSpace::UsedHeight() const {
    int height = 0;
    for (const Step& step : _steps) height = std::max(height, step.Y);
    return height;
}

AtlasPacker::AtlasPacker() : AtlasPacker(Settings{}) {}
AtlasPacker::AtlasPacker(const Settings& settings) : _settings(settings) {}

int AtlasPacker::Add(Image image) {
    // An empty picture still needs a number and a pixel from which its padding can be filled.
    if (image.IsEmpty()) image = Image::Blank(1, 1);
    _images.push_back(std::move(image));
    return static_cast<int>(_images.size()) - 1;
}

void AtlasPacker::Pack() {
    const int padding = std::max(_settings.Padding, 0);
    const int pageWidth = _settings.PageSize, pageHeight = _settings.PageHeight ? _settings.PageHeight : pageWidth;
    std::vector<Edges> parts;
    for (const Image& image : _images)
        parts.push_back(_settings.TrimEdges ? Visible(image) : Edges{0, 0, image.Width, image.Height});
    const std::vector<size_t> first = FirstAlike(_images, parts);
    const auto width = [&](size_t i) { return parts[i].Width() + 2 * padding; };
    const auto height = [&](size_t i) { return parts[i].Height() + 2 * padding; };

    _pages.clear();
    _places.assign(_images.size(), {});
    const auto put = [&](size_t i, PageSpace& space) {
        int x = 0, y = 0;
        if (!space.Place(width(i), height(i), x, y)) return false;
        // The page is added to _pages only after its pictures have been placed, so its number is
        // the present count. Calling put after push_back would name the wrong page.
        _places[i].Page = static_cast<int>(_pages.size());
        _places[i].Region = {static_cast<float>(x + padding), static_cast<float>(y + padding),
                             static_cast<float>(parts[i].Width()), static_cast<float>(parts[i].Height())};
        return true;
    };
    std::vector<size_t> waiting;
    for (size_t i = 0; i < _images.size(); ++i) {
        if (first[i] != i) continue;
        const bool isAlone = _settings.AloneFrom > 0 && parts[i].Width() * parts[i].Height() >= _settings.AloneFrom;
        // Whatever waits fits an empty page by width and height. The loop below relies on it to
        // place at least one picture in each round.
        if (!isAlone && width(i) <= pageWidth && height(i) <= pageHeight) {
            waiting.push_back(i);
            continue;
        }
        PageSpace space(width(i), height(i));
        put(i, space);
        _pages.push_back(Image::Blank(width(i), height(i)));
    }
    while (!waiting.empty()) {
        // Takes pictures in the order of Add until their areas, padding included, exceed the page.
        // With a page of 100 by 100 and pictures of 40 by 100, room falls to 6000, 2000 and -2000,
        // so two are tried.
        int room = pageWidth * pageHeight;
        const auto end = std::ranges::find_if(waiting, [&](size_t i) { return (room -= width(i) * height(i)) < 0; });
        // Tall ones first leave more even steps. The number comes last, so that equal sizes have a
        // fixed order.
        std::sort(waiting.begin(), end, [&](size_t a, size_t b) {
            return std::tuple(-height(a), -width(a), a) < std::tuple(-height(b), -width(b), b);
        });
        PageSpace space(pageWidth, pageHeight);
        // What found no place stays at the front of the list and is tried again with the next
        // page.
        waiting.erase(std::remove_if(waiting.begin(), end, [&](size_t i) { return put(i, space); }), end);
        _pages.push_back(Image::Blank(pageWidth, space.UsedHeight()));
    }

    for (size_t i = 0; i < _images.size(); ++i) {
        const Edges& part = parts[i];
        // The first of equal pictures has a lower number or is this one, so its place is known.
        // Size and offset are then set anew, since equal visible parts may come from pictures
        // trimmed differently.
        _places[i] = _places[first[i]];
        _places[i].UntrimmedSize = {static_cast<float>(_images[i].Width), static_cast<float>(_images[i].Height)};
        _places[i].TrimOffset = {static_cast<float>(part.Left), static_cast<float>(part.Top)};
        if (first[i] != i) continue;
        Image& page = _pages[static_cast<size_t>(_places[i].Page)];
        const int left = static_cast<int>(_places[i].Region.X), top = static_cast<int>(_places[i].Region.Y);
        // The loop runs into the padding, where clamping repeats the nearest edge pixel. With a
        // width of 10 and padding of 2, x goes from -2 to 11: -2 and -1 read column 0, 10 and 11
        // read column 9.
        for (int y = -padding; y < part.Height() + padding; ++y) {
            for (int x = -padding; x < part.Width() + padding; ++x) {
                const uint8_t* from = _images[i].At(part.Left + std::clamp(x, 0, part.Width() - 1),
                                                    part.Top + std::clamp(y, 0, part.Height() - 1));
                std::memcpy(page.At(left + x, top + y), from, 4);
            }
        }
    }
    _images.clear();
}

}  // namespace Engine
