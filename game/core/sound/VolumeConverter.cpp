/*
 * Converts between volumes and decibels on a logarithmic scale, and reads or writes mixer buses by
 * name through that conversion. The scale is cut off at 0 dB above and at `AttenuationCapacity`
 * below.
 */
#include "core/sound/VolumeConverter.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Registration.h"
#include "engine/lifetime/Services.h"
#include "engine/sound/SoundMixer.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<VolumeConverter> registration;

}  // namespace

float VolumeConverter::Convert(float normalized) const {
    // A volume of 0.5 gives -20 dB and 0.25 gives -40. Zero gives minus infinity, which the
    // comparison below turns into the capacity.
    const auto decibels = static_cast<float>(20 * std::log2(double{normalized}));
    // Asked this way round, the logarithm of a negative volume is silence too.
    return decibels > AttenuationCapacity ? std::min(decibels, 0.0f) : AttenuationCapacity;
}

float VolumeConverter::Revert(float attenation) const {
    if (attenation >= 0) return 1;
    // -40 dB gives 2^-2 = 0.25. Without the cut-off, -80 dB would come back as 0.0625 instead of
    // 0.
    return attenation <= AttenuationCapacity ? 0 : std::exp2(attenation / 20);
}

void VolumeConverter::Describe(Fields& fields) {
    fields.Optional("attenuationCapacity", AttenuationCapacity);
    fields.Optional("backgoundLabel", _backgoundLabel);
    fields.Optional("soundEffectLabel", _soundEffectLabel);
}

float VolumeConverter::Read(const std::string& bus) const {
    const auto decibels = Services::Get<SoundMixer>().Decibels(bus);
    return decibels ? Revert(*decibels) : 0;
}

void VolumeConverter::Write(const std::string& bus, float volume) const {
    Services::Get<SoundMixer>().SetDecibels(bus, Convert(volume));
}

}  // namespace Zentile
