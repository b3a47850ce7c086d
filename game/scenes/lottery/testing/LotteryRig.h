#pragma once

#include "scenes/lottery/rules/AlbumProgress.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// The rig with both scenes of the lottery real, and a player who has seen its tips.
class LotteryRig : public SceneRig {
public:
    /// Albums and items of the service's data. A new player has none of the journey's 21 charts, and lacks 3
    /// of the festival's 6, all of song 5.
    static constexpr int kFestival = 2;
    static constexpr int kJourney = 3;
    static constexpr int kWorkshop = 4;
    static constexpr int kCoin = 4;
    static constexpr int kTicketOfOne = 7;
    static constexpr int kTicketOfTen = 8;
    static constexpr int kPickupTicket = 9;

    explicit LotteryRig(std::map<int, int> items = {{kCoin, 5000}});

    void OpenAlbum(int album);
    /// Opens the result scene as a draw of that album would, with the cube at rest.
    void OpenResult(int album, GachaType type, std::vector<Lottery::Chart> won);
    /// The charts with which the result scene was entered.
    std::vector<Lottery::Chart> Won() const { return Arrival<Request::JukeboxGetCommand>().Acquisitions; }
};

}  // namespace Zentile::Testing
