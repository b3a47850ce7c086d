/*
 * Collects triangles in common vertex and index arrays, divided into batches by texture and clip,
 * until Submit draws them in the order in which they were added.
 */
#include "engine/canvas/DrawList.h"

namespace Engine {

std::span<Vertex> DrawList::Add(const std::shared_ptr<Texture>& texture, Box clip, std::size_t vertexCount,
                                std::span<const int> indices) {
    // Only the last batch may be joined; joining an earlier one would break the back-to-front
    // order.
    if (_batches.empty() || _batches.back().texture != texture || _batches.back().clip != clip) {
        _batches.push_back({texture, clip, _vertices.size(), _indices.size()});
    }
    Batch& batch = _batches.back();
    // Indices count from the batch's first vertex: a second quad's 0, 1, 3 become 4, 5, 7. So this
    // must come before vertexCount grows.
    for (const int index : indices) _indices.push_back(static_cast<int>(batch.vertexCount) + index);
    batch.vertexCount += vertexCount;
    batch.indexCount += indices.size();
    _vertices.resize(_vertices.size() + vertexCount);
    // The next Add may move the vertices, so the span must be filled before it.
    return std::span(_vertices).last(vertexCount);
}

void DrawList::Submit(Renderer& renderer) {
    for (const Batch& batch : _batches) {
        renderer.Draw(batch.texture.get(), std::span(_vertices).subspan(batch.firstVertex, batch.vertexCount),
                      std::span(_indices).subspan(batch.firstIndex, batch.indexCount), batch.clip);
    }
    _batches.clear();
    _vertices.clear();
    _indices.clear();
}

}  // namespace Engine
