#pragma once

#include <array>
#include <string>
#include <vector>

#include "audio/playback/TonwelWaveform.h"
#include "engine/base/EnumNames.h"
#include "engine/content/Asset.h"

namespace Tonwel {

enum class ContainerType { Unknow, Aiff, Ogg };
std::span<const Engine::EnumName<ContainerType>> NamesOf(ContainerType);

/// The source channel that feeds a device channel.
enum class TonwelWaveformSourceChannelLabel { None, Left, Right };
std::span<const Engine::EnumName<TonwelWaveformSourceChannelLabel>> NamesOf(TonwelWaveformSourceChannelLabel);

struct ChannelRelation {
    int DeviceChannel = 0;
    int SourceChannel = 0;

    bool operator==(const ChannelRelation&) const = default;
};

/// A data asset: encoded audio with a volume and a layout on the device's channels, decoded for as long as it
/// is loaded. Its field `source` names the audio file, which must load as plain bytes ("Tick.ogg.bytes"). No
/// scene places it yet.
class TonwelWaveformSource final : public Engine::Asset, public ITonwelWaveform {
public:
    using ChannelLabel = TonwelWaveformSourceChannelLabel;
    using Binds = std::array<ChannelLabel, 8>;

    float Volume() const { return _volume; }
    void SetVolume(float volume) { _volume = volume; }
    const std::string& Label() const { return _label; }
    void SetLabel(std::string label) { _label = std::move(label); }

    Engine::ByteView Source() const { return _source; }
    ContainerType Type() const { return _containerType; }
    /// The decoded audio; null while nothing is decoded.
    const std::shared_ptr<TonwelWaveform>& Waveform() const { return _waveform; }
    NativeWaveform Native() const override { return _waveform ? _waveform->Native() : nullptr; }

    /// The source channel that feeds each device channel, indexed by the device channel.
    const Binds& ChannelBinds() const { return _deviceChannels; }
    /// Sets the source channel that feeds a device channel. A device channel outside 0 to 7 is ignored.
    void SetChannelBind(int deviceChannel, ChannelLabel category);
    /// A pair of device channel and source channel for each device channel that has a source.
    std::vector<ChannelRelation> GetChannelRelations() const;

    /// Decodes the source, unless that has been done and `strictly` is false.
    void Reload(bool strictly);
    void Configure(Engine::Bytes source, ContainerType containerType);

    void Describe(Engine::Fields& fields) override;

private:
    void Loaded() override { Reload(false); }
    void Released() override { DisposeWaveform(); }
    void DisposeWaveform();

    ContainerType _containerType = ContainerType::Unknow;
    std::string _label;
    float _volume = 1;
    Binds _deviceChannels{ChannelLabel::Left, ChannelLabel::Right, ChannelLabel::Left, ChannelLabel::Right,
                          ChannelLabel::Left, ChannelLabel::Right, ChannelLabel::Left, ChannelLabel::Right};
    Engine::Bytes _source;
    std::shared_ptr<TonwelWaveform> _waveform;
};

}  // namespace Tonwel
