#pragma once

#include "content/FileSet.h"

namespace ContentTool {

/// Turns drawings into pictures, and each drawing only once from one run to the next.
class Rasterizer {
public:
    /// `earlier` is the `Cache` of an earlier run.
    explicit Rasterizer(FileSet earlier = {}) : _earlier(std::move(earlier)) {}

    /// The files with "x.png" in place of each "x.svg", as large as its `width` and `height` say. The root's
    /// `data-border="left bottom right top"` becomes the picture's text "border".
    FileSet Convert(FileSet files);

    /// The pictures of this run.
    const FileSet& Cache() const { return _current; }

private:
    const Engine::Bytes& PictureOf(Engine::ByteView drawing);

    FileSet _earlier;
    FileSet _current;
};

}  // namespace ContentTool
