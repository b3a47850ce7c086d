/*
 * Adds the tempo and the audio preview to what the base panel shows. The base calls `ShowMusic`
 * with valid songs only, so the record is read here without a check.
 */
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "scenes/select/panels/InformationPanel.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile {
namespace {

using namespace Engine;

/// The list scene's panel of the chosen song and chart ("Select/Panels/MusicInformation.template"). It also
/// tells the song's tempo, and has its preview played.
class MusicInformation final : public InformationPanel {
public:
    void Describe(Fields& fields) override {
        InformationPanel::Describe(fields);
        // The selector and the two labels are members of the base, which leaves it to the derived
        // panel to bind them to fields.
        fields.Optional("selectorSystem", _source.selector);
        fields.Optional("titleLabel", _title);
        fields.Optional("artistLabel", _artist);
        fields.Optional("bpmRange", _bpmRange);
        fields.Optional("previewPlayer", _previewPlayer);
    }

private:
    void ShowMusic(const Record<Music>& music) override {
        if (_previewPlayer) _previewPlayer->Request(music);
        _bpmRange->SetText(TempoText(music->Bpm));
        InformationPanel::ShowMusic(music);
    }

    static std::string TempoText(RangeValue bpm) {
        // F0 leaves no decimals: 120 to 180 reads "120-180", and a steady 150 reads "150", taken
        // from the minimum.
        return bpm.HasRange() ? Formatter::Format("{0:F0}-{1:F0}", bpm.Min, bpm.Max)
                              : Formatter::Format("{0:F0}", bpm.Min);
    }

    Ref<Text> _bpmRange;
    Ref<PreviewClipPlayer> _previewPlayer;
};

const Registration<MusicInformation> registration;

}  // namespace
}  // namespace Zentile
