/*
 * Draws triangles through SDL's renderer, with premultiplied colours where it can blend them and
 * straight ones where it cannot; the constructor finds out which, and `Draw` converts to suit.
 * Drawing and reading go to `ActualTarget`: the target that was set, or else the screen in memory,
 * or else the window. Callers count `y` upwards and SDL counts it downwards, so `Draw` turns both
 * vertices and clip over by the target's height.
 */
#include "engine/platform/sdl/SdlRenderer.h"

#include <algorithm>
#include <cmath>

#include "engine/platform/sdl/SdlTexture.h"

namespace Engine {
namespace {

SDL_Renderer* Open(SDL_Window* window) {
    // No vertical sync: while a frame waited for it, nobody would be stamping touches.
    SDL_Renderer* renderer =
        SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE);
    // Asking for acceleration above keeps SDL from choosing software by itself; only when this
    // second try fails too is an `Error` thrown.
    return renderer ? renderer
                    : Sdl::Required(SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE), "No renderer");
}

SDL_Texture* HandleOf(const Texture* texture) {
    return texture ? static_cast<const SdlTexture*>(texture)->Handle() : nullptr;
}

/// The vertex on whole pixels, or it would leave seams between neighbours, and with straight alpha. Added
/// light has no straight form; a veil of its colour comes nearest.
Vertex ForSoftware(Vertex vertex) {
    // Added light of (0.5, 0, 0) with alpha 0 gets alpha 0.5 here, since no channel may exceed
    // alpha in a premultiplied colour.
    auto [position, color, uv] = vertex;
    color.a = std::max({color.r, color.g, color.b, color.a});
    return {{std::round(position.x), std::round(position.y)}, Straight(color), uv};
}

}  // namespace

SdlRenderer::SdlRenderer(SDL_Window* window) : _renderer(Open(window), SDL_DestroyRenderer) {
    // The software fall-back cannot blend premultiplied colours.
    _isSoftware = SDL_SetRenderDrawBlendMode(Handle(), SdlTexture::PremultipliedBlending()) != 0;
    if (_isSoftware) SDL_SetRenderDrawBlendMode(Handle(), SDL_BLENDMODE_BLEND);
    // A driver finishes starting at its first draw.
    SDL_RenderFillRect(Handle(), nullptr);
    // SDL gathers draws into batches, so without this the rectangle would wait for a later call.
    SDL_RenderFlush(Handle());
}

void SdlRenderer::KeepScreenInMemory(Vector2 size) {
    _screenInMemory = MakeTarget(static_cast<int>(size.x), static_cast<int>(size.y));
    // The former screen texture, which SDL may have been drawing on, is gone by now. A target that
    // the caller has set stays in force.
    SetTarget(_target);
}

SDL_Point SdlRenderer::TargetSize() const {
    if (const SdlTexture* target = ActualTarget()) return target->Size();
    SDL_Point size{};
    SDL_GetRendererOutputSize(Handle(), &size.x, &size.y);
    return size;
}

std::string SdlRenderer::Name() const {
    SDL_RendererInfo info{};
    return SDL_GetRendererInfo(Handle(), &info) == 0 ? info.name : "";
}

std::unique_ptr<Texture> SdlRenderer::MakeTexture(int width, int height) {
    return std::make_unique<SdlTexture>(_renderer, SDL_TEXTUREACCESS_STATIC, width, height);
}

std::unique_ptr<Texture> SdlRenderer::MakeTarget(int width, int height) {
    return std::make_unique<SdlTexture>(_renderer, SDL_TEXTUREACCESS_TARGET, width, height);
}

Texture* SdlRenderer::SetTarget(Texture* target) {
    Texture* former = std::exchange(_target, target);
    // A null handle makes SDL draw in the window again.
    SDL_SetRenderTarget(Handle(), HandleOf(ActualTarget()));
    return former;
}

void SdlRenderer::Clear(Color color) {
    const Pixel pixel = Premultiplied(color);
    SDL_SetRenderDrawColor(Handle(), pixel.r, pixel.g, pixel.b, pixel.a);
    SDL_RenderClear(Handle());
}

void SdlRenderer::Draw(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                       std::optional<Box> clip) {
    const auto height = static_cast<float>(TargetSize().y);
    const SDL_Rect area = clip ? TopDown(*clip, height) : SDL_Rect{};
    // An empty clip hides everything, whereas no clip at all lets the whole target be drawn on.
    if (clip && SDL_RectEmpty(&area)) return;
    SDL_RenderSetClipRect(Handle(), clip ? &area : nullptr);

    // Clearing keeps the memory, so later draws rarely have to allocate.
    _vertices.clear();
    for (const Vertex& vertex : vertices) {
        const auto [position, color, uv] = _isSoftware ? ForSoftware(vertex) : vertex;
        _vertices.push_back(
            {{position.x, height - position.y}, {color.r, color.g, color.b, color.a}, {uv.x, uv.y}});
    }
    SDL_RenderGeometry(Handle(), HandleOf(texture), _vertices.data(), static_cast<int>(_vertices.size()),
                       indices.data(), static_cast<int>(indices.size()));
}

Bitmap SdlRenderer::ReadPixels() {
    const SDL_Point size = TargetSize();
    Bitmap picture(size.x, size.y);
    if (SDL_RenderReadPixels(Handle(), nullptr, SDL_PIXELFORMAT_RGBA32, picture.pixels.data(),
                             size.x * sizeof(Pixel)) != 0) {
        throw Error(Sdl::LastFailure("The picture cannot be read").message);
    }
    return picture;
}

void SdlRenderer::Present() {
    // A screen in memory is never shown; its picture stays in the texture for `ReadPixels`.
    if (!_screenInMemory) SDL_RenderPresent(Handle());
}

const SdlTexture* SdlRenderer::ActualTarget() const {
    // The cast is unchecked: a target must be a texture that `MakeTarget` has made.
    return static_cast<const SdlTexture*>(_target ? _target : _screenInMemory.get());
}

SDL_Rect TopDown(Box box, float height) {
    const auto whole = [](float value) {
        // The limits keep even an endless box, and the difference of two edges, within an `int`.
        return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f)));
    };
    // Edges are rounded, not sizes, so boxes that touch leave no gap. At height 100, a box with
    // `y` from 10.4 to 20.6 has its top at 79 and its bottom at 90, which makes it 11 high.
    const int left = whole(box.min.x);
    const int top = whole(height - box.max.y);
    return {left, top, whole(box.max.x) - left, whole(height - box.min.y) - top};
}

}  // namespace Engine
