#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/platform/Renderer.h"

namespace Engine {

/// The triangles of one picture, back to front. Neighbours with the same texture and clip go to the renderer
/// together. It keeps its textures alive, so their owners may drop them at any moment.
class DrawList {
public:
    /// Gives `vertexCount` vertices to be filled in at once; `indices` count from the first of them.
    std::span<Vertex> Add(const std::shared_ptr<Texture>& texture, Box clip, std::size_t vertexCount,
                          std::span<const int> indices);

    /// Draws everything on the renderer's target and empties the list, keeping its memory for the next
    /// picture.
    void Submit(Renderer& renderer);

private:
    struct Batch {
        std::shared_ptr<Texture> texture;
        Box clip;
        std::size_t firstVertex = 0;
        std::size_t firstIndex = 0;
        std::size_t vertexCount = 0;
        std::size_t indexCount = 0;
    };

    std::vector<Batch> _batches;
    std::vector<Vertex> _vertices;
    std::vector<int> _indices;
};

}  // namespace Engine
