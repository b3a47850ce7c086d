#include "engine/sound/SoundClip.h"

#include "engine/content/AssetFormat.h"
#include "engine/sound/pcm/Vorbis.h"

namespace Engine {
namespace {

std::shared_ptr<Asset> Decode(AssetFile& file) {
    Result<Pcm> pcm = DecodeVorbis(file.bytes);
    if (!pcm) file.Fail(pcm.Why().message);
    return std::make_shared<SoundClip>(*std::move(pcm));
}

const AssetFormat format{".ogg", Decode};

}  // namespace
}  // namespace Engine
