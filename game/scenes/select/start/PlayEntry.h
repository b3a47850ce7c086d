#pragma once

#include "scenes/select/start/MatchingSelectView.h"
#include "scenes/select/start/PlayEntryParts.h"

namespace Zentile {

/// Every way from a chosen chart into a play, for both selection scenes: a single play, a match, a bonus play
/// after an advert, a skip play, and the recovery of stamina on the way. One runs at a time, under the
/// scene's lock, and a press under that lock is dropped.
///
/// A scene depends on the bundle "select_start" and places, after its own popups and in place of
/// "Ui/Overlays.template", which it extends:
///
///     - name: Overlays
///       template: Select/Start/Overlays.template
///       PlayEntry:
///         model: Flow                            # or the list scene's `selector`
///         matchingSelectView: Canvas/Matching    # a "Select/Start/Matching.template"
///
/// Its flow calls `Serve` and `CheckAdvertOffers` at its start and `OfferPlayModes` whenever the chart
/// changes, and opens "Overlays/PlayMode". The scene's preview player is "Overlays/Preview".
class PlayEntry final : public Engine::Component {
public:
    /// Begins to act on the play-mode popup and the matching view, and fills them with the skip tickets and
    /// the level bands. `source` lives as long as the scene.
    void Serve(const IPlaySource& source);

    /// Asks the server which bonuses an advert may earn. When that fails there are none.
    Engine::Task<> CheckAdvertOffers();

    /// Shows in the play-mode popup how the source's chart may be played, and what that costs. `passesFilter`
    /// is that of the `PlayOffer`.
    void OfferPlayModes(PlayDifficulty difficulty, bool passesFilter) const;

    void Describe(Engine::Fields& fields) override;

private:
    void Destroyed() override { _parts.source = nullptr; }

    void ServePlayModes();
    void ServeMatchingView();
    Engine::Task<> RunWithSelection(std::function<Engine::Task<>(PlaySelection)> operation);
    Engine::Task<> Run(std::function<Engine::Task<>()> operation);

    PlayEntryParts _parts;
    Engine::Ref<MatchingSelectView> _matchingSelectView;
};

}  // namespace Zentile
