/*
 * Holds encoded audio as an asset and decodes it on demand. `Describe` fills in the bytes, the
 * container type and the layout, loading then decodes through `Reload`, and release disposes the
 * result. A channel reads the layout as pairs from `GetChannelRelations`.
 */
#include "audio/playback/TonwelWaveformSource.h"

#include "engine/content/BytesAsset.h"
#include "engine/content/Registration.h"

using namespace Engine;

namespace Tonwel {
namespace {

const Registration<TonwelWaveformSource> registration;

}  // namespace

std::span<const EnumName<ContainerType>> NamesOf(ContainerType) {
    using enum ContainerType;
    static constexpr EnumName<ContainerType> kNames[] = {{Unknow, "Unknow"}, {Aiff, "Aiff"}, {Ogg, "Ogg"}};
    return kNames;
}

std::span<const EnumName<TonwelWaveformSourceChannelLabel>> NamesOf(TonwelWaveformSourceChannelLabel) {
    using enum TonwelWaveformSourceChannelLabel;
    static constexpr EnumName<TonwelWaveformSourceChannelLabel> kNames[] = {
        {None, "None"}, {Left, "Left"}, {Right, "Right"}};
    return kNames;
}

void TonwelWaveformSource::SetChannelBind(int deviceChannel, ChannelLabel category) {
    if (deviceChannel >= 0 && deviceChannel < std::ssize(_deviceChannels)) {
        _deviceChannels[deviceChannel] = category;
    }
}

std::vector<ChannelRelation> TonwelWaveformSource::GetChannelRelations() const {
    std::vector<ChannelRelation> relations;
    for (int device = 0; device < std::ssize(_deviceChannels); ++device) {
        const ChannelLabel label = _deviceChannels[device];
        // Left is source channel 0 and Right is 1, so the default layout gives the pairs 0-0, 1-1,
        // 2-0, 3-1 and so on up to 7-1.
        if (label != ChannelLabel::None) relations.push_back({device, label == ChannelLabel::Left ? 0 : 1});
    }
    return relations;
}

void TonwelWaveformSource::Reload(bool strictly) {
    // Loading passes false and keeps what is decoded; `Configure` passes true, because its bytes
    // are new.
    if (_waveform && !strictly) return;
    // The old waveform goes first, so after a failed decoding or with the type `Unknow` there is
    // none.
    DisposeWaveform();
    if (_containerType == ContainerType::Ogg) _waveform = TonwelWaveform::CreateFromVorbis(_source);
    if (_containerType == ContainerType::Aiff) _waveform = TonwelWaveform::CreateFromAiff(_source);
}

void TonwelWaveformSource::Configure(Bytes source, ContainerType containerType) {
    _source = std::move(source);
    _containerType = containerType;
    Reload(true);
}

void TonwelWaveformSource::Describe(Fields& fields) {
    fields.Optional("containerType", _containerType);
    fields.Optional("label", _label);
    fields.Optional("volume", _volume);
    for (int device = 0; device < std::ssize(_deviceChannels); ++device) {
        fields.Optional(fmt::format("deviceChannel{}", device), _deviceChannels[device]);
    }
    std::shared_ptr<BytesAsset> file;
    fields.Optional("source", file);
    // The bytes are copied, so the asset does not depend on the file afterwards. Without a file
    // the present bytes stay.
    if (file) _source.assign(file->Content().begin(), file->Content().end());
}

void TonwelWaveformSource::DisposeWaveform() {
    // The member is emptied before the data is let go for all who share the waveform.
    if (const auto waveform = std::exchange(_waveform, nullptr)) waveform->Dispose();
}

}  // namespace Tonwel
