#include "Engine/Graphics/AtlasPacker.h"

#include <numeric>

namespace Engine {
namespace {

struct Edges {
    int Left, Top, Right, Bottom;
};

// The part of the image that is not transparent; one pixel when all of it is.
Edges Visible(const Image& image) {
    Edges edges{image.Width, image.Height, 0, 0};
    for (int y = 0; y < image.Height; ++y) {
        for (int x = 0; x < image.Width; ++x) {
            if (image.At(x, y)[3] == 0) continue;
            edges = {std::min(edges.Left, x), std::min(edges.Top, y), std::max(edges.Right, x + 1), y + 1};
        }
    }
    return edges.Right > 0 ? edges : Edges{0, 0, 1, 1};
}

}  // namespace

PageSpace::PageSpace(int width, int height) : _width(width), _height(height), _steps{{0, 0, width}} {}

bool PageSpace::Place(int width, int height, int& x, int& y) {
    // As low as possible, then where the least width is lost.
    int best = -1, bestY = _height, bestWidth = _width + 1;
    for (size_t i = 0; i < _steps.size() && _steps[i].X + width <= _width; ++i) {
        int top = 0, covered = 0;
        for (size_t j = i; covered < width; ++j) {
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
    if (image.IsEmpty()) image = Image::Blank(1, 1);
    _images.push_back(std::move(image));
    return static_cast<int>(_images.size()) - 1;
}

void AtlasPacker::Pack() {
    const int padding = std::max(_settings.Padding, 0), size = _settings.PageSize;
    std::vector<Edges> parts;
    for (const Image& image : _images)
        parts.push_back(_settings.TrimEdges ? Visible(image) : Edges{0, 0, image.Width, image.Height});

    std::vector<size_t> order(_images.size());
    std::iota(order.begin(), order.end(), size_t{0});
    std::sort(order.begin(), order.end(), [&](size_t a, size_t b) {
        const auto key = [&](size_t i) {
            return std::tuple(parts[i].Top - parts[i].Bottom, parts[i].Left - parts[i].Right, i);
        };
        return key(a) < key(b);  // high ones first, then wide ones
    });

    struct Page {
        PageSpace Space;
        int Width;
    };
    std::vector<Page> pages;
    _places.assign(_images.size(), {});
    for (size_t i : order) {
        const Edges& part = parts[i];
        const int width = part.Right - part.Left, height = part.Bottom - part.Top;
        const int fullWidth = width + 2 * padding, fullHeight = height + 2 * padding;
        int x = 0, y = 0;
        size_t page = 0;
        while (page < pages.size() && !pages[page].Space.Place(fullWidth, fullHeight, x, y)) ++page;
        if (page == pages.size()) {
            const int pageWidth = std::max(size, fullWidth), pageHeight = std::max(size, fullHeight);
            pages.push_back({PageSpace(pageWidth, pageHeight), pageWidth});
            pages.back().Space.Place(fullWidth, fullHeight, x, y);
        }
        _places[i] = {static_cast<int>(page),
                      {static_cast<float>(x + padding), static_cast<float>(y + padding), static_cast<float>(width),
                       static_cast<float>(height)},
                      {static_cast<float>(_images[i].Width), static_cast<float>(_images[i].Height)},
                      {static_cast<float>(part.Left), static_cast<float>(part.Top)}};
    }

    _pages.clear();
    for (const Page& page : pages) _pages.push_back(Image::Blank(page.Width, page.Space.UsedHeight()));
    for (size_t i = 0; i < _images.size(); ++i) {
        const Edges& part = parts[i];
        Image& page = _pages[static_cast<size_t>(_places[i].Page)];
        const int left = static_cast<int>(_places[i].Region.X), top = static_cast<int>(_places[i].Region.Y);
        const int width = part.Right - part.Left, height = part.Bottom - part.Top;
        for (int y = -padding; y < height + padding; ++y) {
            for (int x = -padding; x < width + padding; ++x) {
                const uint8_t* from = _images[i].At(part.Left + std::clamp(x, 0, width - 1),
                                                    part.Top + std::clamp(y, 0, height - 1));
                std::memcpy(page.At(left + x, top + y), from, 4);
            }
        }
    }
    _images.clear();
}

}  // namespace Engine
