#include "engine/sound/SoundClip.h"

#include "engine/content/AssetFormat.h"
#include "engine/sound/pcm/Vorbis.h"

namespace Engine {
namespace {

/// About a second of sound, and a millisecond of decoding.
constexpr std::size_t kMostBytesOfShortFile = 20'000;

Pcm PcmOf(const AssetFile& file) {
    Result<Pcm> pcm = DecodeVorbis(file.bytes);
    if (!pcm) file.Fail(pcm.Why().message);
    return *std::move(pcm);
}

std::shared_ptr<Asset> Decode(AssetFile& file) {
    if (file.bytes.size() <= kMostBytesOfShortFile) return std::make_shared<SoundClip>(PcmOf(file));
    auto decode = [file = std::move(file)] { return std::make_shared<const Pcm>(PcmOf(file)); };
    return std::make_shared<SoundClip>(std::async(std::launch::async, std::move(decode)));
}

const AssetFormat format{".ogg", Decode};

SoundClip::Decoding Decoded(Pcm pcm) {
    std::promise<std::shared_ptr<const Pcm>> decoding;
    decoding.set_value(std::make_shared<const Pcm>(std::move(pcm)));
    return decoding.get_future();
}

}  // namespace

SoundClip::SoundClip(Pcm pcm) : _decoding(Decoded(std::move(pcm))) {}

void SoundClip::Released() {
    _decoding = Decoded({});
}

}  // namespace Engine
