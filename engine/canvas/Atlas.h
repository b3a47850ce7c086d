#pragma once

#include <memory>
#include <vector>

#include "engine/platform/Renderer.h"

namespace Engine {

/// Where a picture lies in the renderer's memory.
struct Patch {
    std::shared_ptr<Texture> texture;
    /// The picture's texture coordinates, from its top-left corner to its bottom-right one.
    Box uv{{0, 0}, {1, 1}};
};

/// Packs glyphs and small sprites into a few large textures, so that neighbours in a picture go to the
/// renderer together: a change of texture costs far more than a quad. When the pages are full it forgets
/// what the oldest holds and fills that anew, so its memory is bounded however much passes over the screen.
class Atlas {
public:
    static constexpr int kPageSize = 2048;
    /// The pages take 64 MB when all are in use.
    static constexpr int kMostPages = 4;
    /// The greatest width and height of a picture that may be added, in pixels.
    static constexpr int kLongestSide = kPageSize / 2;

    static Atlas& Current();

    /// Copies a bitmap, which must not be empty, onto a page. Keep only a weak pointer, and add the picture
    /// again once that has expired.
    std::shared_ptr<const Patch> Add(const Bitmap& premultiplied, Renderer& renderer);
    /// The same, but once `owner` has ended the room goes to the next such picture of the same size. So a
    /// scene whose bundle is loaded anew takes no more room than before.
    std::shared_ptr<const Patch> AddFor(std::weak_ptr<const void> owner, const Bitmap& premultiplied,
                                        Renderer& renderer);

private:
    /// A strip across the page, filled from the left with pictures of about its height.
    struct Shelf {
        int top = 0;
        int height = 0;
        int used = 0;
    };

    /// The room of a picture that has an owner, in pixels.
    struct Lease {
        std::weak_ptr<const void> owner;
        std::weak_ptr<const Patch> patch;
        int width = 0;
        int height = 0;
    };

    struct Page {
        std::shared_ptr<Texture> texture;
        std::vector<std::shared_ptr<const Patch>> patches;
    };

    Shelf& ShelfFor(int width, int height, Renderer& renderer);
    void StartPage(Renderer& renderer);
    std::shared_ptr<Texture> ForgetOldestPage();

    /// The oldest comes first. The last is being filled, and the shelves are its own.
    std::vector<Page> _pages;
    std::vector<Shelf> _shelves;
    std::vector<Lease> _leases;
};

}  // namespace Engine
