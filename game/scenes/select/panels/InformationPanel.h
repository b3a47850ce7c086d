#pragma once

#include "core/model/player/PlayResultAchievement.h"
#include "engine/text/Text.h"
#include "play/views/SequenceGraphView.h"
#include "scenes/select/model/SelectionSource.h"
#include "ui/gauge/NumberSpriteCounter.h"
#include "ui/graphic/DefaultImage.h"
#include "ui/mark/RatingMark.h"
#include "ui/mark/SwitchMarks.h"

namespace Zentile {

/// What `FumenInformation` and `MusicInformation` share: the chosen song with its jacket, and the chosen
/// chart with its level, the player's best and a graph of that play. When no song is chosen any more it goes
/// on showing the last. Any of its elements may be missing.
class InformationPanel : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

protected:
    /// Shows the song. It is called for each valid song that is chosen.
    virtual void ShowMusic(const Record<Music>& music);

    SelectionSource _source;
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _artist;

private:
    void Start() override;

    void ShowFumen(const Record<FumenSpecification>& fumen);
    void ShowLevel(Fraction level) const;
    void ShowAchievement(const PlayResultAchievement& best) const;
    Engine::Task<> ShowGraph(Record<FumenSpecification> fumen, std::optional<PlayResultAchievement> best);

    Engine::Ref<SequenceGraphView> _graphView;
    Engine::Ref<DefaultImage> _jacket;
    Engine::Ref<NumberSpriteCounter> _level;
    Engine::Ref<NumberSpriteInteger> _score;
    Engine::Ref<RatingMark> _ratingMark;
    Engine::Ref<FullComboMark> _fcMark;
    Engine::Ref<HoldMarkerIcon> _holdIcon;
};

}  // namespace Zentile
