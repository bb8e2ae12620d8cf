// Draws smooth shapes as triangles, so that characters need no pictures. Edges fade out over a pixel and a half, which
// keeps them soft without any help of the device. Used when skeletons are built, not while they play.
#pragma once

#include <vector>

#include "Engine/Animation/SkeletonData.h"

namespace Engine {

class TextLine;

struct Paint {
    Color Top, Bottom;  // runs from one to the other over the shape's height
    Color Outline;
    float OutlineWidth = 0;
};

using Outline = std::vector<Vec2>;
Outline EllipseOutline(Vec2 center, Vec2 size, float turn = 0);
Outline BoxOutline(Vec2 center, Vec2 size, float radius, float turn = 0);
Outline BlobOutline(const std::vector<Vec2>& points);  // a smooth closed line through the points
Outline LineOutline(const std::vector<Vec2>& points, float startWidth, float endWidth);  // smooth, with round ends

// The outline as people write it: ellipse, box, blob or line. It stays empty after a mistake, which the line reports.
struct WrittenShape {
    Outline Around;
    std::vector<Vec2> Points;  // of blob and line
    Vec2 Width;                // of a line, at its start and end
};
WrittenShape ReadShape(const TextLine& line);

// Adds the filled shape to a mesh, over what is there already. The outline may bend inwards but not cross itself.
void Fill(Attachment& mesh, Outline outline, const Paint& paint);
// The same for the outline of a line, which may bend more tightly than it is wide.
void FillLine(Attachment& mesh, const std::vector<Vec2>& points, float startWidth, float endWidth, const Paint& paint);
void DrawRing(Attachment& mesh, Outline outline, float width, Color color);  // just the line around it

const std::shared_ptr<Material>& AdditiveMaterial();  // for what shines

}  // namespace Engine
