/*
 * Holds one of SDL's textures and takes pixels with premultiplied alpha. Where the renderer
 * refuses to blend those, the constructor falls back to SDL's usual blending and `Write` converts
 * the pixels first. The renderer is held weakly, so a texture may outlive it; writing then does
 * nothing, and the destructor leaves the handle alone.
 */
#include "engine/platform/sdl/SdlTexture.h"

#include <algorithm>

namespace Engine {

SdlTexture::SdlTexture(const std::shared_ptr<SDL_Renderer>& renderer, int access, int width, int height)
    : _renderer(renderer),
      _texture(Sdl::Required(SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_RGBA32, access, width, height),
                             "No texture")),
      _width(width),
      _height(height) {
    SDL_SetTextureScaleMode(_texture, SDL_ScaleModeLinear);
    _wantsStraightAlpha = SDL_SetTextureBlendMode(_texture, PremultipliedBlending()) != 0;
    if (_wantsStraightAlpha) SDL_SetTextureBlendMode(_texture, SDL_BLENDMODE_BLEND);
}

SdlTexture::~SdlTexture() {
    if (Handle()) SDL_DestroyTexture(_texture);
}

void SdlTexture::Write(int column, int row, const Bitmap& premultiplied) {
    if (!Handle()) return;
    const SDL_Rect area{column, row, premultiplied.width, premultiplied.height};
    std::vector<Pixel> straight;
    if (_wantsStraightAlpha)
        std::ranges::transform(premultiplied.pixels, std::back_inserter(straight), Straight);
    const auto& pixels = _wantsStraightAlpha ? straight : premultiplied.pixels;
    SDL_UpdateTexture(_texture, &area, pixels.data(), area.w * sizeof(Pixel));
}

SDL_BlendMode SdlTexture::PremultipliedBlending() {
    // The source is added to what the destination keeps: half-covering red (0.5, 0, 0, 0.5) on
    // opaque white gives (1, 0.5, 0.5, 1). A colour with alpha 0 is purely added, as light.
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                      SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                      SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

}  // namespace Engine
