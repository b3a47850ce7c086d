/*
 * Stores the selection of the album scene and publishes each change. The setters for song and
 * difficulty store their value first and reset the chart through `SetFumen`, so listeners to that
 * reset already see the new value.
 */
#include "scenes/select/model/MusicSelectModel.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MusicSelectModel> registration;
}

std::span<const EnumName<MusicSelectModel::Mode>> NamesOf(MusicSelectModel::Mode) {
    using enum MusicSelectModel::Mode;
    // Static, because the returned span points into it.
    static constexpr EnumName<MusicSelectModel::Mode> kNames[] = {{Standard, "Standard"}, {Edit, "Edit"}};
    return kNames;
}

void MusicSelectModel::Describe(Fields& fields) {
    fields.Optional("mode", _mode);
}

void MusicSelectModel::SetMusic(Record<Zentile::Music> music) {
    _selectedMusic = music ? std::move(music) : Zentile::Music::Default();
    SetFumen(FumenSpecification::Default());
    // Reads the stored song, since `music` may have been moved from.
    _onChangeMusic.Emit(Music());
    _onChangeFumen.Emit(Fumen());
}

void MusicSelectModel::SetFumen(Record<FumenSpecification> fumen) {
    // Only the chart of the current mode is replaced; the other slot keeps its value.
    Record<FumenSpecification>& slot = _mode == Mode::Edit ? _editFumen : _standardFumen;
    slot = fumen ? std::move(fumen) : FumenSpecification::Default();
    _onChangeFumen.Emit(Fumen());
}

void MusicSelectModel::SetDifficulty(PlayDifficulty difficulty) {
    _difficulty = difficulty;
    SetFumen(FumenSpecification::Default());
    _onChangeDifficulty.Emit(difficulty);
    _onChangeFumen.Emit(Fumen());
}

void MusicSelectModel::SetGachaSpecification(Record<Zentile::GachaSpecification> album) {
    // Null is stored and published as it is, not replaced by a default record.
    _gachaSpecification = album;
    _onChangeGachaSpecification.Emit(album);
}

}  // namespace Zentile
