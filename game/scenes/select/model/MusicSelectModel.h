#pragma once

#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "core/model/store/GachaSpecification.h"
#include "engine/content/Fields.h"
#include "engine/object/Component.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// What is chosen in the album scene. Its views read and write the selection only here. Every setter
/// publishes, also when the value is the old one.
///
/// A new song or difficulty resets the chart, is published, and is followed by the chart as it then stands,
/// since a listener may have picked one. So `OnChangeFumen` tells of a reset first and of the settled chart
/// last.
class MusicSelectModel final : public Engine::Component {
public:
    /// Which of the two charts `Fumen` stands for. It is a setting of the scene.
    enum class Mode { Standard = 0, Edit = 1 };

    /// The chosen song. It is never null: the default record stands for no song.
    Record<Zentile::Music> Music() const { return _selectedMusic; }
    void SetMusic(Record<Zentile::Music> music);

    /// The chosen chart. It is never null: the default record stands for no chart.
    Record<FumenSpecification> Fumen() const { return _mode == Mode::Edit ? _editFumen : _standardFumen; }
    void SetFumen(Record<FumenSpecification> fumen);

    PlayDifficulty Difficulty() const { return _difficulty; }
    void SetDifficulty(PlayDifficulty difficulty);

    /// The album whose songs are open; null for none.
    Record<Zentile::GachaSpecification> GachaSpecification() const { return _gachaSpecification; }
    void SetGachaSpecification(Record<Zentile::GachaSpecification> album);

    Engine::Stream<Record<Zentile::Music>> OnChangeMusic() const { return _onChangeMusic.AsStream(); }
    Engine::Stream<Record<FumenSpecification>> OnChangeFumen() const { return _onChangeFumen.AsStream(); }
    Engine::Stream<PlayDifficulty> OnChangeDifficulty() const { return _onChangeDifficulty.AsStream(); }
    Engine::Stream<Record<Zentile::GachaSpecification>> OnChangeGachaSpecification() const {
        return _onChangeGachaSpecification.AsStream();
    }

    void Describe(Engine::Fields& fields) override;

private:
    Mode _mode = Mode::Standard;
    Record<Zentile::Music> _selectedMusic = Zentile::Music::Default();
    Record<FumenSpecification> _standardFumen = FumenSpecification::Default();
    Record<FumenSpecification> _editFumen = FumenSpecification::Default();
    PlayDifficulty _difficulty = PlayDifficulty::Basic;
    Record<Zentile::GachaSpecification> _gachaSpecification;

    Engine::Subject<Record<FumenSpecification>> _onChangeFumen{*this};
    Engine::Subject<Record<Zentile::Music>> _onChangeMusic{*this};
    Engine::Subject<Record<Zentile::GachaSpecification>> _onChangeGachaSpecification{*this};
    Engine::Subject<PlayDifficulty> _onChangeDifficulty{*this};
};

std::span<const Engine::EnumName<MusicSelectModel::Mode>> NamesOf(MusicSelectModel::Mode);

}  // namespace Zentile
