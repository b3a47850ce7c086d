#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>

#include "engine/base/Box.h"
#include "engine/base/Color.h"
#include "engine/platform/Bitmap.h"

namespace Engine {

/// A picture in the renderer's memory, with premultiplied alpha. It may outlive its renderer, and is then
/// empty.
class Texture {
public:
    virtual ~Texture() = default;

    /// Replaces the part whose top-left pixel is given.
    virtual void Write(int column, int row, const Bitmap& premultiplied) = 0;
};

struct Vertex {
    /// The position in pixels of the target, from its bottom-left corner.
    Vector2 position;
    /// Multiplies the texture. Premultiplied, so a colour with no alpha adds light.
    Pixel color;
    /// (0, 0) is the top-left corner of the texture, (1, 1) the bottom-right one.
    Vector2 uv;
};

/// Draws blended triangles, on the screen or on a texture.
class Renderer {
public:
    virtual ~Renderer() = default;

    /// The drawing system in use, for device reports.
    virtual std::string Name() const = 0;

    /// Makes a texture whose pixels are undefined until they are written. Throws an `Error` when the device
    /// cannot hold it, as does `MakeTarget`.
    virtual std::unique_ptr<Texture> MakeTexture(int width, int height) = 0;
    /// A texture that can be drawn on.
    virtual std::unique_ptr<Texture> MakeTarget(int width, int height) = 0;
    /// Sends what follows to `target`, or to the screen when there is none. Gives the former target.
    virtual Texture* SetTarget(Texture* target) = 0;

    virtual void Clear(Color color) = 0;
    /// Draws triangles of three indices each. Without a texture the colours alone are drawn; nothing is
    /// outside `clip`.
    virtual void Draw(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                      std::optional<Box> clip) = 0;
    /// What the target shows now. For the screen, ask before `Present`.
    virtual Bitmap ReadPixels() = 0;
    /// Shows the screen's picture. It does not wait for the display.
    virtual void Present() = 0;
};

}  // namespace Engine
