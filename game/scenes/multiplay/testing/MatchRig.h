#pragma once

#include <list>

#include "matching/testing/HubPartner.h"
#include "play/chart/FumenData.h"
#include "play/session/SessionPlayer.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// The scene `MultiPlay` on the rig, with partners on the service's hub. Every match is on the first song.
class MatchRig : public SceneRig {
public:
    static constexpr int kSong = 1;

    explicit MatchRig(RigOptions options = {});

    /// The song's basic chart, for which the service now gives these notes.
    Record<FumenSpecification> Official(const FumenData& notes);
    /// As `Official`, with six seconds of taps for notes.
    Record<FumenSpecification> ShortOfficial();
    /// Takes a seat in a random room and opens a play there, as the music selection does.
    Request::MultiPlayCommand Admit(Record<FumenSpecification> fumen,
                                    MusicPlayCategory category = MusicPlayCategory::Arcade);
    Request::MultiPlayCommand AdmitTo(const MultiplayRoom& room, Record<FumenSpecification> fumen,
                                      MusicPlayCategory category = MusicPlayCategory::Arcade);

    /// Enters the scene and runs it until the room is shown.
    void Enter(const Request::MultiPlayCommand& command);
    /// Adds a partner, who joins the random room.
    HubPartner& AddPartner(const std::string& name);
    /// Has everybody say that they are ready, and runs until the song has started.
    void BeginSong();
    /// Runs frames until something has come over the network and shows. The clock goes no faster than the
    /// real one meanwhile: the hub's limits must not run out, but what is heard late must still fade in.
    void UntilHeard(const std::function<bool()>& condition);
    /// Lets time pass until the object is shown.
    void UntilShown(const std::string& path);

    static SessionPlayer& Session() { return Find<SessionPlayer>(); }

    std::list<HubPartner> partners;
};

}  // namespace Zentile::Testing
