#pragma once

#include "engine/platform/Renderer.h"
#include "engine/platform/sdl/Sdl.h"

namespace Engine {

class SdlTexture final : public Texture {
public:
    /// `access` is SDL's word for whether the texture can be drawn on.
    SdlTexture(const std::shared_ptr<SDL_Renderer>& renderer, int access, int width, int height);
    ~SdlTexture() override;

    void Write(int column, int row, const Bitmap& premultiplied) override;

    /// Null once the renderer has gone, since that takes its textures with it.
    SDL_Texture* Handle() const { return _renderer.expired() ? nullptr : _texture; }
    SDL_Point Size() const { return {_width, _height}; }

    static SDL_BlendMode PremultipliedBlending();

private:
    std::weak_ptr<SDL_Renderer> _renderer;
    SDL_Texture* _texture;
    int _width;
    int _height;
    bool _wantsStraightAlpha = false;
};

}  // namespace Engine
