#include "Game/DressUp/SeatedSkin.h"

#include <algorithm>
#include <cmath>

#include "Engine/Animation/Skeleton.h"
#include "Game/Engine.h"

namespace Game {
namespace {

// 0 before a bend, then rising by 1 a pixel; round in between.
float Past(float way, float round) {
    return way <= -round ? 0 : way >= round ? way : (way + round) * (way + round) / (4 * round);
}

struct Place {
    Vec2 Point;
    Color Light;
};

// Where a point of the standing clothes lies when she sits, in pixels of her figure.
Place Seated(Vec2 point) {
    constexpr float Hip = 560, Knee = 300, RoundHip = 50, RoundKnee = 36;
    constexpr Vec2 Foreshortened{-0.46f, 0.6f};     // her thighs come forward and to the left
    constexpr float Thicker = 0.16f;                // what is nearer is larger
    constexpr float HalfLap = 84, Hanging = 0.55f;  // a wide skirt sinks round her knees
    constexpr Color Shade{0.55f, 0.34f, 0.46f};     // under them
    const float belowHip = Hip - point.Y, belowKnee = Knee - point.Y;
    const float thigh = Past(belowHip, RoundHip) - Past(belowKnee, RoundKnee);
    const float sits = Clamp01(0.5f + belowHip / (2 * RoundHip));
    const float onThigh = sits - Clamp01(0.5f + belowKnee / (2 * RoundKnee));
    const float aside = std::max(std::abs(point.X) - HalfLap, 0.0f) * (1 - Hanging) * sits;
    point.X = (point.X - std::copysign(aside, point.X)) * (1 + Thicker * onThigh);
    const float dark = 0.6f * Clamp01((belowKnee + 10) / 50) * Clamp01(1 - (belowKnee - 40) / 170);
    return {point + Foreshortened * thigh, Lerp(White, Shade, dark)};
}

// The picture on a grid that is fine enough to lie round a knee.
AttachmentRef Bent(const Attachment& piece, float boneHeight) {
    constexpr int Columns = 6;
    constexpr float RowHeight = 16;
    auto bent = piece.Copy();
    bent->Type = Attachment::Kind::Mesh;
    const Sprite& picture = *piece.Picture;
    const Vec2 whole = picture.FullSize(), corner = picture.TrimOffset,
               size{picture.Region.Width, picture.Region.Height};
    const int rows = std::max(static_cast<int>(size.Y / RowHeight), 1);
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= Columns; ++column) {
            const Vec2 share{static_cast<float>(column) / Columns, static_cast<float>(row) / static_cast<float>(rows)};
            const Vec2 at = corner + share * size;  // from the top left
            Vec2 point =
                piece.Place * Vec2{at.X - picture.Pivot.X * whole.X, whole.Y - at.Y - picture.Pivot.Y * whole.Y};
            const Place place = Seated({point.X, boneHeight + point.Y});
            bent->PicturePoints.push_back({at.X / whole.X, at.Y / whole.Y});
            bent->Points.push_back(place.Point - Vec2{0, boneHeight});
            bent->PointTints.push_back(place.Light.Packed());
            if (row == rows || column == Columns) continue;
            const int a = row * (Columns + 1) + column, c = a + Columns + 1;
            for (int i : {a, a + 1, c + 1, a, c + 1, c}) bent->Triangles.push_back(static_cast<uint16_t>(i));
        }
    }
    bent->Prepare();
    return bent;
}

}  // namespace

std::shared_ptr<Skin> SeatedSkin(const Skeleton& figure) {
    const SkeletonData& data = *figure.Data;
    auto seated = std::make_shared<Skin>("Seated");
    for (const std::shared_ptr<Skin>& worn : {data.Skins[0], figure.OwnSkin}) {
        if (!worn) continue;
        for (const auto& [key, piece] : worn->All()) {
            const SkeletonData::Bone& bone =
                data.Bones[static_cast<size_t>(data.Slots[static_cast<size_t>(key.Slot)].Bone)];
            const bool isCloth = piece->Type == Attachment::Kind::Region && piece->Picture;
            const bool lies = isCloth && (bone.Name == "legs" || bone.Name == "chest");
            seated->Set(key.Slot, key.Name, lies ? Bent(*piece, bone.Setup.Position.Y) : piece);
        }
    }
    return seated;
}

}  // namespace Game
