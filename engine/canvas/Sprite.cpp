/*
 * Keeps a picture packed until it is drawn and hands out uploaded copies of it, halved to suit the
 * scale. `FromPng` reads only the header, for the size and the border. `PatchAt` looks for a
 * living copy with the right number of halvings, and failing that unpacks, premultiplies, shrinks
 * and uploads one. The sprite remembers copies weakly; the atlas or `_ownPatches` keeps them
 * alive.
 */
#include "engine/canvas/Sprite.h"

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Atlas.h"
#include "engine/content/AssetFormat.h"
#include "engine/platform/Png.h"

namespace Engine {
namespace {

// This also ends the loop in `PatchAt` for a scale of 0, which doubling never raises. Five
// halvings leave 1/32 of each side.
constexpr std::size_t kMostHalvings = 5;
/// The longest side, in pixels, of a sprite that goes into the atlas: that of a panel of the play field.
constexpr int kLongestSideInAtlas = 256;

const AssetFormat format{".png", [](AssetFile& file) {
                             const auto sprite = Sprite::FromPng(std::move(file.bytes));
                             if (!sprite) file.Fail(sprite.Why().message);
                             return *sprite;
                         }};

std::optional<Insets> ParseBorder(std::string_view text, Vector2 size) {
    std::vector<float> sides;
    for (const std::string_view word : Split(text, ' ')) {
        const auto side = ParseNumber<unsigned>(word);
        if (!side) return std::nullopt;
        sides.push_back(static_cast<float>(*side));
    }
    if (sides.size() != 4) return std::nullopt;
    const Insets border{sides[0], sides[1], sides[2], sides[3]};
    // Opposite sides may meet but not overlap: 10 on every side fits a picture of 20 by 20, but
    // not one of 16 by 16.
    return border.Total().x <= size.x && border.Total().y <= size.y ? std::optional(border) : std::nullopt;
}

}  // namespace

Result<std::shared_ptr<Sprite>> Sprite::FromPng(Bytes file) {
    const auto header = Png::Inspect(file);
    if (!header) return header.Why();
    auto sprite = std::make_shared<Sprite>(Bitmap());
    sprite->_size = {static_cast<float>(header->width), static_cast<float>(header->height)};
    sprite->_file = std::move(file);
    if (const auto text = header->texts.find("border"); text != header->texts.end()) {
        const auto border = ParseBorder(text->second, sprite->_size);
        if (!border)
            return Failure{"the border '" + text->second + "' is not four widths that fit the picture"};
        sprite->_border = *border;
    }
    return sprite;
}

// `_size` is declared before `_pixels`, so it is read from the argument before the bitmap is moved
// away.
Sprite::Sprite(Bitmap pixels, Insets border)
    : _size{static_cast<float>(pixels.width), static_cast<float>(pixels.height)},
      _border(border),
      _pixels(std::move(pixels)) {}

Sprite::~Sprite() = default;

// A sprite with a file is unpacked anew on each call. If that fails, a bitmap of one pixel stands
// in, so that callers still have something to upload.
Bitmap Sprite::Pixels() const {
    if (_file.empty()) return _pixels;
    auto decoded = Png::Decode(_file);
    if (decoded) return *std::move(decoded);
    Log::Error("The picture '{}' cannot be unpacked: {}", Name(), decoded.Why().message);
    return Bitmap(1, 1);
}

std::shared_ptr<const Patch> Sprite::PatchAt(float scale, Renderer& renderer) const {
    if (_file.empty() && _pixels.pixels.empty()) return nullptr;
    std::size_t halvings = 0;
    // A scale of 0.2 doubles to 0.4 and then 0.8, which makes two halvings; exactly 0.5 makes one.
    for (; scale <= 0.5f && halvings < kMostHalvings; scale *= 2) ++halvings;
    if (_patches.size() <= halvings) _patches.resize(halvings + 1);
    if (auto known = _patches[halvings].lock()) return known;

    Bitmap bitmap = Pixels();
    // Premultiplying comes before halving, or the colour of transparent pixels would bleed into
    // their neighbours.
    for (Pixel& pixel : bitmap.pixels) pixel = Premultiplied(pixel);
    for (std::size_t i = 0; i < halvings; ++i) bitmap = bitmap.Halved();
    const auto patch = Upload(bitmap, renderer);
    _patches[halvings] = patch;
    return patch;
}

/// Sprites without a file, the frames of a video for one, come and go too fast for the atlas.
std::shared_ptr<const Patch> Sprite::Upload(const Bitmap& premultiplied, Renderer& renderer) const {
    // The halved size counts here, so a picture 1024 wide enters the atlas after two halvings.
    if (!_file.empty() && std::max(premultiplied.width, premultiplied.height) <= kLongestSideInAtlas)
        return Atlas::Current().AddFor(weak_from_this(), premultiplied, renderer);
    const std::shared_ptr texture = renderer.MakeTexture(premultiplied.width, premultiplied.height);
    texture->Write(0, 0, premultiplied);
    return _ownPatches.emplace_back(new Patch{texture});
}

// With both sources empty, `PatchAt` returns null from now on. A patch that a caller still holds
// outlives this.
void Sprite::Released() {
    _file = Bytes();
    _pixels = {};
    _patches.clear();
    _ownPatches.clear();
}

}  // namespace Engine
