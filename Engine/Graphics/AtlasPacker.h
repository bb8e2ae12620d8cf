// Puts many pictures onto few pages. The content builder packs atlases with it, the game repacks skins at run time.
//
//     AtlasPacker packer({.PageSize = 1024});
//     for (const Image& image : images) packer.Add(image);
//     packer.Pack();
//     Use(packer.Pages()[packer.Places()[0].Page], packer.Places()[0].Region);
#pragma once

#include <vector>

#include "Engine/Graphics/Texture.h"

namespace Engine {

// Finds free places on one page as rectangles come, without moving those that were placed.
class PageSpace {
public:
    PageSpace(int width, int height);
    // False when it does not fit.
    bool Place(int width, int height, int& x, int& y);
    int UsedHeight() const;

private:
    struct Step {
        int X, Y, Width;
    };
    int _width, _height;
    std::vector<Step> _steps;  // the upper edge of what is free, from left to right
};

class AtlasPacker {
public:
    struct Settings {
        int PageSize = 2048;   // largest side; a picture that is larger than a page gets one of its own size
        int PageHeight = 0;    // of pages that are lower than wide
        int AloneFrom = 0;     // a picture of so many pixels gets a page of its own, which loads only when it is shown
        int Padding = 2;       // free pixels around each picture, filled with its edge so that nothing bleeds in
        bool TrimEdges = true;  // cuts off transparent edges
    };
    struct Place {
        int Page = 0;
        Rect Region;  // what Sprite wants: pixels from the page's top left
        Vec2 UntrimmedSize, TrimOffset;
    };
    AtlasPacker();
    explicit AtlasPacker(const Settings& settings);

    int Add(Image image);  // its number in Places()
    // Neighbours come onto the same page. Equal pictures share one place.
    void Pack();
    const std::vector<Place>& Places() const { return _places; }
    std::vector<Image>& Pages() { return _pages; }  // no higher than needed

private:
    Settings _settings;
    std::vector<Image> _images;
    std::vector<Place> _places;
    std::vector<Image> _pages;
};

}  // namespace Engine
