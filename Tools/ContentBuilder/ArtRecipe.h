// Pictures with body and light, in the game's own manner: Content/DRAWING.md tells how they should look.
#pragma once

#include <initializer_list>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Data/TextTree.h"
#include "Tools/ContentBuilder/Recipe.h"

// What stands in an .art text, or in one of a kind of its own that is drawn the same way, with the shapes that it takes
// over from others.
class Drawings {
public:
    using Words = std::vector<Engine::TextLine::Pair>;
    using ShapesByName = std::map<std::string, Engine::TextLine>;
    struct Cut {
        Engine::Image Picture;
        Engine::Vec2 Middle;  // where the picture's middle lies among the shapes
    };

    // The folder is where the text lies, for the others that it names; the source's own when it is empty.
    Drawings(Cooking& cooking, std::string_view text, const std::string& name, const std::string& folder = {},
             std::initializer_list<std::string_view> kinds = {"picture", "icon"});

    Engine::Image Draw(const Engine::TextLine& picture, float scale) const;
    // At its own size. What reaches the border by mistake would end in a straight line there, so it is reported.
    Engine::Image DrawWhole(const Engine::TextLine& picture) const;
    // Its bones and drawings, with 0, 0 in the middle.
    Engine::Image DrawRoom(const Engine::TextLine& room) const;
    // Lines of shapes, and the line whose words they use.
    struct Layer {
        const Drawings* Of;
        const Engine::TextLine* Shapes;
        const Engine::TextLine* Words;
    };
    // One picture of all layers, just as large as they are, or with that longer side.
    static Cut CutOut(const std::vector<Layer>& layers, float longerSide = 0);
    void TakeErrors(Cooking& cooking) const;

    ShapesByName Shapes;
    std::vector<Engine::TextLine> Pictures;  // the lines of the kinds, a series written out

private:
    void Take(Drawings other);
    std::vector<Engine::TextTree> Trees;  // its own comes last
};

// "Bun_{1..3}" and "{#a,#b,#c}" stand for three lines.
std::vector<Engine::TextLine> WrittenOut(const Engine::TextLine& line);

// The bytes of a picture that another source names: a file, or a drawing as large as it is needed. "emoji/🪙@70" is our
// own picture of that thing, 70 pixels on its longer side, and "Textures/Food.art/Bun_1@300" one of that text. Nothing
// when there is none.
std::optional<std::string> ReadPicture(Cooking& cooking, const std::string& path);
