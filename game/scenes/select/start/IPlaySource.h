#pragma once

#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "core/scene/TransitionCommand.h"

namespace Zentile {

/// What a play is started with. It is taken once, at the press.
struct PlaySelection {
    Record<Music> music;
    Record<FumenSpecification> fumen;
    MusicPlayCategory category = MusicPlayCategory::Arcade;

    bool IsValid() const { return IdentifiableExtend::IsValid(music) && IdentifiableExtend::IsValid(fumen); }

    /// The way to the lottery that unlocks the chart, or else the song.
    Request::JukeboxCommand ToLottery() const {
        using Request::JukeboxCommand;
        if (IdentifiableExtend::IsValid(fumen)) return {JukeboxCommand::Fumen{fumen}};
        return {JukeboxCommand::MusicInfo{music}};
    }
};

/// Why an advert was watched: for the stamina of one of three operations, or for a bonus play.
enum class AdvertOccasion { PlayStart, LevelMatching, SkipPlay, BonusPlay };

/// What the `PlayEntry` asks of the flow of a selection scene.
class IPlaySource {
public:
    virtual PlaySelection Selection() const = 0;

    /// The song whose preview plays when an advert has ended; none for the menu music. A song that is not
    /// valid leaves silence. `taken` is the song with which the operation began.
    virtual std::optional<Record<Music>> SongAfterAdvert(AdvertOccasion occasion,
                                                         const Record<Music>& taken) const = 0;

protected:
    ~IPlaySource() = default;
};

}  // namespace Zentile
