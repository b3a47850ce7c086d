#include "engine/canvas/Atlas.h"

#include <algorithm>
#include <cmath>

#include "engine/lifetime/Services.h"

namespace Engine {
namespace {

/// Heights are rounded up to this, so that the glyphs of one size share their shelves.
constexpr int kShelfStep = 16;

/// The picture with its outermost pixels repeated all round. Filtering then finds at its edge what it would
/// find at that of a texture of its own, and never a neighbour.
Bitmap Hemmed(const Bitmap& picture) {
    Bitmap hemmed(picture.width + 2, picture.height + 2);
    for (int row = 0; row < hemmed.height; ++row) {
        const Pixel* source = &picture.At(0, std::clamp(row - 1, 0, picture.height - 1));
        hemmed.At(0, row) = source[0];
        std::copy_n(source, picture.width, &hemmed.At(1, row));
        hemmed.At(hemmed.width - 1, row) = source[picture.width - 1];
    }
    return hemmed;
}

Vector2 UvOf(int column, int row) {
    return Vector2{static_cast<float>(column), static_cast<float>(row)} / Atlas::kPageSize;
}

}  // namespace

Atlas& Atlas::Current() {
    return Services::State<Atlas>();
}

std::shared_ptr<const Patch> Atlas::Add(const Bitmap& premultiplied, Renderer& renderer) {
    const Bitmap hemmed = Hemmed(premultiplied);
    Shelf& shelf =
        ShelfFor(hemmed.width, (hemmed.height + kShelfStep - 1) / kShelfStep * kShelfStep, renderer);
    Page& page = _pages.back();
    page.texture->Write(shelf.used, shelf.top, hemmed);
    const Vector2 topLeft = UvOf(shelf.used + 1, shelf.top + 1);
    shelf.used += hemmed.width;
    const Box uv{topLeft, topLeft + UvOf(premultiplied.width, premultiplied.height)};
    return page.patches.emplace_back(new Patch{page.texture, uv});
}

std::shared_ptr<const Patch> Atlas::AddFor(std::weak_ptr<const void> owner, const Bitmap& premultiplied,
                                           Renderer& renderer) {
    const auto vacant = std::ranges::find_if(_leases, [&](const Lease& lease) {
        return lease.width == premultiplied.width && lease.height == premultiplied.height &&
               lease.owner.expired() && !lease.patch.expired();
    });
    if (vacant == _leases.end()) {
        const std::shared_ptr<const Patch> patch = Add(premultiplied, renderer);
        _leases.push_back({std::move(owner), patch, premultiplied.width, premultiplied.height});
        return patch;
    }
    vacant->owner = std::move(owner);
    const std::shared_ptr<const Patch> patch = vacant->patch.lock();
    const Vector2 corner = patch->uv.min * kPageSize;
    patch->texture->Write(std::lround(corner.x) - 1, std::lround(corner.y) - 1, Hemmed(premultiplied));
    return patch;
}

Atlas::Shelf& Atlas::ShelfFor(int width, int height, Renderer& renderer) {
    for (Shelf& shelf : _shelves) {
        if (shelf.height == height && shelf.used + width <= kPageSize) return shelf;
    }
    const auto top = [this] { return _shelves.empty() ? 0 : _shelves.back().top + _shelves.back().height; };
    if (_pages.empty() || top() + height > kPageSize) StartPage(renderer);
    return _shelves.emplace_back(Shelf{top(), height});
}

void Atlas::StartPage(Renderer& renderer) {
    std::shared_ptr<Texture> texture = _pages.size() == kMostPages ? ForgetOldestPage() : nullptr;
    if (!texture) texture = renderer.MakeTexture(kPageSize, kPageSize);
    _pages.push_back({std::move(texture)});
    _shelves.clear();
}

/// Gives its texture to be written over, unless the picture that is being made still shows some of it.
std::shared_ptr<Texture> Atlas::ForgetOldestPage() {
    const std::shared_ptr<Texture> texture = _pages.front().texture;
    _pages.erase(_pages.begin());
    std::erase_if(_leases, [](const Lease& lease) { return lease.patch.expired(); });
    return texture.use_count() == 1 ? texture : nullptr;
}

}  // namespace Engine
