/*
 * Measures how the store scene's search and scrolling slow down as the store grows. LargeStore
 * scripts the service's answers with generated songs and packs and opens the scene on them.
 * LargeOverSmall times the same action at two sizes and reports the ratio, which depends far less
 * on the machine's speed than seconds would.
 */
#include <nlohmann/json.hpp>

#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/testing/Measurement.h"
#include "records/store/MusicPackRecords.h"
#include "scenes/store/packs/StorePackList.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using Zentile::Testing::SceneRig;
using Json = nlohmann::json;

constexpr int kSongsInAPack = 4;

/// The service's own first song and pack, repeated under other ids and names.
class LargeStore {
public:
    LargeStore() {
        const std::string session = rig.AddPlayer("見本").session;
        _song = rig.service.Command("music.GetMusicInfo", Json::object(),
                                    session)["music_info"]["music_info_list"][0];
        _pack = rig.service.Command("music.GetPackInfo", Json::object(),
                                    session)["pack_info"]["pack_info_list"][1];
    }

    // The answers must be scripted before the records are refreshed, and the records refreshed
    // before the scene opens, or the scene would show the previous size.
    void Open(int packCount, int songCount) {
        Json songs = Json::array();
        for (int id = 1; id <= songCount; ++id) songs.push_back(Song(id));
        Json packs = Json::array();
        for (int index = 0; index < packCount; ++index) packs.push_back(Pack(index, songCount));
        rig.service.script.Answer("music.GetMusicInfo",
                                  Json{{"music_info", {{"music_info_list", songs}}}}.dump());
        rig.service.script.Answer("music.GetPackInfo",
                                  Json{{"pack_info", {{"pack_info_list", packs}}}}.dump());
        rig.RefreshRecords();
        rig.Open(Request::StoreCommand{});
    }

    SceneRig rig;

private:
    Json Song(int id) const {
        Json song = _song;
        song.update({{"music_id", id}, {"title", fmt::format("夜の庭 第{}番", id)}});
        return song;
    }

    Json Pack(int index, int songCount) const {
        Json songs = Json::array();
        // Packs take four consecutive songs each and wrap round at the end, so that every id
        // exists. With 50 songs, pack 12 gets 49, 50, 1 and 2.
        for (int place = 0; place < kSongsInAPack; ++place)
            songs.push_back({{"music_id", (index * kSongsInAPack + place) % songCount + 1},
                             {"fumen_list", Json::array()}});
        Json pack = _pack;
        pack.update({{"pack_id", 100 + index},
                     {"pack_name", fmt::format("パック {}", index)},
                     {"music_list", songs}});
        return pack;
    }

    Json _song;
    Json _pack;
};

struct Size {
    int packs;
    int songs;
};

double LargeOverSmall(Size large, Size small, double (*seconds)(SceneRig&)) {
    LargeStore store;
    // Opens the store anew at the given size for each measurement. Only what the passed function
    // times enters the ratio, not the opening.
    const auto measure = [&](Size size) {
        store.Open(size.packs, size.songs);
        return seconds(store.rig);
    };
    return QuietestRatioOf([&] { return measure(large); }, [&] { return measure(small); }, 5);
}

/// Times a key in the search field. No pack has the typed name, so every song is looked at.
double SecondsOfKey(SceneRig& rig) {
    InputField& search = rig.Find<InputField>();
    return SecondsOf([&] {
        // Switches between two texts, so that each run really changes the field; setting the same
        // text again might start no search.
        search.SetText(search.GetText() == "第12番" ? "第13番" : "第12番");
        // The step is timed too, so that work left to the next frame is counted.
        rig.App().Step();
    });
}

/// Times the same flicks over the first twenty rows, down and up again.
double SecondsOfScrolling(SceneRig& rig) {
    return SecondsOf(
        [&] {
            // Two drags of 1000 one way are followed by two of 1000 the other way, so that
            // repeated runs cover the same rows.
            rig.App().Play(Hand()
                               .Drag(Vector2{540, 300}, Vector2{540, 1300})
                               .Drag(Vector2{540, 300}, Vector2{540, 1300}));
            rig.App().Play(Hand()
                               .Drag(Vector2{540, 1300}, Vector2{540, 300})
                               .Drag(Vector2{540, 1300}, Vector2{540, 300}));
        },
        9);
}

// Packs and songs both grow tenfold, and each song is in exactly one pack at either size. A search
// whose cost follows the size gives a ratio near 10.
const Measurement kSearch{"store.search", "ratio",
                          [] { return LargeOverSmall({500, 2000}, {50, 200}, SecondsOfKey); }};
// Rows grow a hundredfold while the songs stay at 80. If only the visible rows cost time, the
// ratio stays near 1; work on every row would push it towards 100.
const Measurement kScroll{"store.scroll", "ratio",
                          [] { return LargeOverSmall({2000, 80}, {20, 80}, SecondsOfScrolling); }};

}  // namespace
}  // namespace Zentile
