#include "engine/controls/ScrollView.h"
#include "engine/testing/Measurement.h"
#include "records/songs/MusicRecords.h"
#include "scenes/select/model/MusicSelector.h"
#include "scenes/select/testing/LargeLibrary.h"
#include "ui/list/ScrollViewSupport.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using Engine::Testing::LongestUntil;
using Engine::Testing::Measurement;
using Engine::Testing::MedianOf;
using Engine::Testing::SecondsOf;
using Engine::Testing::SecondsOnce;

constexpr int kSongs = 2000;
constexpr int kPlays = 3000;

/// The list scene over a large library, sorted by artist, with every rule of the filter at work.
class ListScene {
public:
    ListScene() {
        StockLibrary(_rig, kSongs, kPlays);
        _rig.Open(Request::MusicSelectCommand{.Music = MusicRecords::Get(1)});
        _rig.Find<MusicSorter>().Reset(SortMethod::Artist, SortOrder::Ascending);
        _rig.Find<MusicFilter>().Reset(
            {{9}, {GenreCategory::Toho}, {ScoreRank::E}, {Accessibility::Lock}, {FestivalStatus::Join}});
        _rig.Settle();
    }

    void Offer(int songs) {
        const RecordList<Music>& all = MusicRecords::Musics();
        Selector().SetCandidates({all.begin(), all.begin() + songs});
        _rig.Settle();
    }

    /// Times a scroll down and up again over the first rows, which a short list has too.
    double SecondsOfSweep() {
        return SecondsOf(
            [&] {
                for (int frame = -24; frame < 24; ++frame) {
                    ReactiveView::ScrollViewSupport::SetScrollPosition(
                        _rig.Find<ScrollView>("Canvas/Songs/List"), ReactiveView::Direction::Vertical,
                        64.f * std::abs(frame));
                    _rig.App().Step();
                }
            },
            3);
    }

    double SecondsOnWorker() {
        const ListSnapshot snapshot = Selector().TakeSnapshot();
        return SecondsOnce([&] { snapshot.Build(); });
    }

    /// Times the call that asks for a rebuild, and the whole frame in which its new rows are made.
    double SecondsOnMainThread() {
        const Task<Unit> rebuilt = Selector().OnEndConstructMusicList().First();
        const double asking = SecondsOnce([&] { TurnOrder(); });
        const double frame = LongestUntil([&] { return !rebuilt.IsPending(); }, [&] { _rig.App().Step(); });
        _rig.Settle();
        return asking + frame;
    }

private:
    MusicSelector& Selector() { return _rig.Find<MusicSelector>(); }

    void TurnOrder() {
        MusicSorter& sorter = _rig.Find<MusicSorter>();
        const bool ascends = sorter.CurrentSortOrder() == SortOrder::Ascending;
        sorter.Reset(sorter.CurrentSortTarget(), ascends ? SortOrder::Descending : SortOrder::Ascending);
    }

    SceneRig _rig;
};

// The two sides of each ratio take turns, so that both meet the same machine.

double Scroll() {
    ListScene scene;
    return MedianOf(11, [&] {
        scene.Offer(20);
        const double few = scene.SecondsOfSweep();
        scene.Offer(kSongs);
        return scene.SecondsOfSweep() / few;
    });
}

double Rebuild() {
    ListScene scene;
    const auto secondsWith = [&](int songs) {
        scene.Offer(songs);
        return scene.SecondsOnMainThread() + scene.SecondsOnWorker();
    };
    return MedianOf(11, [&] { return secondsWith(kSongs) / secondsWith(kSongs / 10); });
}

double MainThreadShare() {
    ListScene scene;
    return MedianOf(21, [&] { return scene.SecondsOnMainThread() / scene.SecondsOnWorker(); });
}

const Measurement scroll{"select.scroll", "ratio", Scroll};
const Measurement rebuild{"select.rebuild", "ratio", Rebuild};
const Measurement share{"select.rebuild.main", "ratio", MainThreadShare};

}  // namespace
}  // namespace Zentile::Testing
