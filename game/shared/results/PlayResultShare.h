#pragma once

#include <filesystem>

#include "core/chart/PlayResult.h"
#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "engine/canvas/Card.h"
#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "play/chart/FumenData.h"
#include "play/views/SequenceGraphView.h"
#include "ui/mark/DifficultyIcon.h"
#include "ui/mark/RatingMark.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// Draws a play on a card that is never on the screen, and hands the picture to the share sheet
/// ("Results/ShareCard.template").
class PlayResultShare final : public Engine::Component {
public:
    /// Writes "Sharing/share.png" in the persistent folder, in place of the last one. When that cannot be
    /// done it fails, and nothing is shared. `marker` is the banner of the marker skin, and may be null.
    Engine::Task<> Share(Record<Music> music, Record<FumenSpecification> fumen,
                         std::shared_ptr<const FumenData> sequence, std::shared_ptr<Engine::Sprite> marker,
                         std::optional<PlayResult> result, std::vector<JudgedPlayPoint> judgements);

    void Describe(Engine::Fields& fields) override;

private:
    void ShowChart(const Music& music, const FumenSpecification& fumen);
    void ShowGraph(const FumenData& sequence, std::span<const JudgedPlayPoint> judgements);
    void ShowResult(const PlayResult& result);
    std::filesystem::path WritePicture() const;

    Engine::Ref<Engine::Card> _renderTexture;
    Engine::Ref<Engine::Text> _musicTitleLabel;
    Engine::Ref<Engine::Text> _artistLabel;
    Engine::Ref<Engine::Text> _levelLabel;
    Engine::Ref<Engine::Text> _scoreLabel;
    Engine::Ref<DifficultyIcon> _difficultyIcon;
    Engine::Ref<RatingMark> _ratingMark;
    Engine::Ref<FullComboMark> _fcMark;
    Engine::Ref<SequenceGraphView> _graphView;
    Engine::Ref<Engine::Image> _markerBanner;
    /// The message's pattern: {0} is the song's name, {1} the score and {2} the game's page in the store.
    std::shared_ptr<SimpleMessage> _submissionMessage;
};

}  // namespace Zentile
