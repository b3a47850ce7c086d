#pragma once

#include <vector>

#include "engine/platform/Renderer.h"
#include "engine/platform/sdl/Sdl.h"

namespace Engine {

class SdlTexture;

class SdlRenderer final : public Renderer {
public:
    explicit SdlRenderer(SDL_Window* window);

    /// From now on "the screen" is a texture of this size.
    void KeepScreenInMemory(Vector2 size);
    SDL_Point TargetSize() const;

    std::string Name() const override;
    std::unique_ptr<Texture> MakeTexture(int width, int height) override;
    std::unique_ptr<Texture> MakeTarget(int width, int height) override;
    Texture* SetTarget(Texture* target) override;

    void Clear(Color color) override;
    void Draw(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
              std::optional<Box> clip) override;
    Bitmap ReadPixels() override;
    void Present() override;

private:
    SDL_Renderer* Handle() const { return _renderer.get(); }
    const SdlTexture* ActualTarget() const;

    std::shared_ptr<SDL_Renderer> _renderer;
    bool _isSoftware = false;
    std::unique_ptr<Texture> _screenInMemory;
    Texture* _target = nullptr;
    std::vector<SDL_Vertex> _vertices;
};

/// A box whose `y` grows upwards, as SDL's rectangle in a picture of that height, where it grows downwards.
SDL_Rect TopDown(Box box, float height);

}  // namespace Engine
