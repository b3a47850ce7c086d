#pragma once

#include <memory>
#include <vector>

#include "engine/base/Box.h"
#include "engine/base/Bytes.h"
#include "engine/base/Result.h"
#include "engine/content/Asset.h"
#include "engine/platform/Bitmap.h"

namespace Engine {

class Renderer;
struct Patch;

/// A picture: a ".png" file, whose text chunk "border" ("left bottom right top", in pixels) makes it
/// nine-slice. It is unpacked when it is first drawn. Once released it keeps its size and draws nothing.
class Sprite final : public Asset, public std::enable_shared_from_this<Sprite> {
public:
    static Result<std::shared_ptr<Sprite>> FromPng(Bytes file);
    /// Makes a sprite from pixels with straight alpha.
    explicit Sprite(Bitmap pixels, Insets border = {});
    ~Sprite() override;

    /// The picture's width and height in pixels.
    Vector2 Size() const { return _size; }
    /// The rim that keeps its size when an image stretches the sprite.
    Insets Border() const { return _border; }

    /// The picture with straight alpha; empty once the sprite is released.
    Bitmap Pixels() const;

    /// The patch from which to draw the sprite at `scale` screen pixels to one of its own. Below a half that
    /// is a smaller copy, since filtering would skip pixels. Null once released.
    std::shared_ptr<const Patch> PatchAt(float scale, Renderer& renderer) const;

private:
    void Released() override;
    std::shared_ptr<const Patch> Upload(const Bitmap& premultiplied, Renderer& renderer) const;

    Vector2 _size;
    Insets _border;
    /// The picture is kept either as its file or as pixels.
    Bytes _file;
    Bitmap _pixels;
    /// The uploaded copies, indexed by how often the picture was halved.
    mutable std::vector<std::weak_ptr<const Patch>> _patches;
    /// Keeps alive those patches that the atlas does not own.
    mutable std::vector<std::shared_ptr<const Patch>> _ownPatches;
};

}  // namespace Engine
