#pragma once

#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "engine/canvas/Image.h"
#include "engine/task/Task.h"
#include "engine/text/Text.h"
#include "ui/mark/DifficultyIcon.h"
#include "ui/mark/PlayLevelLabel.h"

namespace Zentile {

/// The song and the chart that are played ("Play/Song.template").
class PlayMusicInformation final : public Engine::Component {
public:
    /// Shows the song and the chart. The task ends when the jacket is shown or known to be missing.
    Engine::Task<> Reset(Record<Zentile::Music> music, Record<FumenSpecification> fumen);

    /// The song and the chart that `Reset` was given last; before that, the default song and no chart.
    const Record<Zentile::Music>& Music() const { return _music; }
    const Record<FumenSpecification>& Fumen() const { return _fumen; }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Text> _artistLabel;
    Engine::Ref<PlayLevelLabel> _levelLabel;
    Engine::Ref<DifficultyIcon> _difficultyMark;
    Record<Zentile::Music> _music = Zentile::Music::Default();
    Record<FumenSpecification> _fumen;
};

}  // namespace Zentile
