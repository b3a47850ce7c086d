#include "engine/motion/solid/Cube.h"

#include <algorithm>

#include "engine/canvas/Painter.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Cube> registration;

/// The turns, in degrees, that bring the front face to each of the six.
constexpr Vector3 kFaces[] = {{0, 0, 0}, {0, 90, 0}, {0, 180, 0}, {0, 270, 0}, {90, 0, 0}, {-90, 0, 0}};

/// Triangles are textured without perspective, which would bend the picture along a face's diagonal. In a
/// grid this fine the bend is too small to see.
constexpr int kCells = 8;
constexpr int kPointsInARow = kCells + 1;

constexpr auto kGrid = [] {
    std::array<int, kCells * kCells * 6> indices{};
    auto next = indices.begin();
    for (int cell = 0; cell < kCells * kCells; ++cell) {
        const int corner = cell / kCells * kPointsInARow + cell % kCells;
        for (const int step : {0, 1, kPointsInARow, 1, kPointsInARow + 1, kPointsInARow})
            *next++ = corner + step;
    }
    return indices;
}();

/// The light stands above the camera's left shoulder.
Color Shade(Vector3 normal, const Camera& camera) {
    const Vector3 toLight = (camera.Up() * 0.7f - camera.Right() * 0.4f - camera.Forward()).Normalized();
    const float light = 0.45f + 0.55f * std::max(0.f, Dot(normal, toLight));
    return {light, light, light};
}

}  // namespace

void Cube::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Optional("sprite", _sprite);
    fields.Optional("camera", _camera);
}

void Cube::Paint(Painter& painter) {
    const Vector2 size = painter.Bounds().Size();
    const float edge = std::min(size.x, size.y) / 2;
    painter.UseSprite(_sprite.get(), _sprite ? edge / _sprite->Size().x : 1);
    for (const Vector3 face : kFaces) PaintFace(painter, _rotation * Rotation::FromDegrees(face), edge);
}

void Cube::PaintFace(Painter& painter, Rotation face, float edge) const {
    const Vector3 normal = face * Vector3{0, 0, -1};
    // The faces of a cube that look at the camera never overlap, so they need no order.
    if (Dot(normal, _camera.Position() - normal / 2) <= 0) return;

    const Color shade = Shade(normal, _camera);
    const Vector2 centre = painter.Bounds().At({0.5f, 0.5f});
    std::array<Painter::Point, kPointsInARow * kPointsInARow> points;
    for (int index = 0; index < std::ssize(points); ++index) {
        const int column = index % kPointsInARow, row = index / kPointsInARow;
        const Vector2 uv = Vector2{static_cast<float>(column), static_cast<float>(row)} / kCells;
        const Vector3 point = face * Vector3{uv.x - 0.5f, 0.5f - uv.y, -0.5f};
        points[index] = {centre + _camera.Project(point) * edge, uv, shade};
    }
    painter.Triangles(points, kGrid);
}

}  // namespace Engine
