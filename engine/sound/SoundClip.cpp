#include "engine/sound/SoundClip.h"

#include "engine/content/AssetFormat.h"
#include "engine/sound/pcm/Vorbis.h"

namespace Engine {
namespace {

/// A file of this size holds about a second of sound, and takes a millisecond to decode.
constexpr std::size_t kMostBytesOfShortFile = 20'000;

Pcm PcmOf(const AssetFile& file) {
    Result<Pcm> pcm = DecodeVorbis(file.bytes);
    if (!pcm) file.Fail(pcm.Why().message);
    return *std::move(pcm);
}

std::shared_ptr<Asset> Decode(AssetFile& file) {
    if (file.bytes.size() <= kMostBytesOfShortFile) return std::make_shared<SoundClip>(PcmOf(file));
    // As an argument the file ends with its decoding. A capture would last as long as the clip.
    const auto decode = [](AssetFile taken) { return std::make_shared<const Pcm>(PcmOf(taken)); };
    return std::make_shared<SoundClip>(std::async(std::launch::async, decode, std::move(file)));
}

const AssetFormat format{".ogg", Decode};

SoundClip::Decoding Decoded(Pcm pcm) {
    std::promise<std::shared_ptr<const Pcm>> decoding;
    decoding.set_value(std::make_shared<const Pcm>(std::move(pcm)));
    return decoding.get_future();
}

}  // namespace

SoundClip::SoundClip(Pcm pcm) : _decoding(Decoded(std::move(pcm))) {}

/// Dropping a decoding that is still under way waits for its thread, so none outlives its clip.
void SoundClip::Released() {
    _decoding = Decoded({});
}

}  // namespace Engine
