#include "engine/controls/InputField.h"
#include "engine/testing/Measurement.h"
#include "scenes/select/album/testing/AlbumRig.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

using namespace Engine::Testing;

/// One letter more or less in the field, with the rows that it makes. Every song is compared to its end; the
/// text matches ten of them.
double SecondsOfKeystroke(AlbumRig& rig, int songs) {
    rig.OfferOneAlbum(songs, "かざぐるま Tramline");
    InputField& field = rig.Find<InputField>();
    bool isLonger = false;
    return SecondsOf(
        [&] {
            isLonger = !isLonger;
            field.SetText(isLonger ? "ne 001" : "e 001");
        },
        51);
}

/// The two catalogues take turns, and the quietest turn of each counts.
double ManySongsOverFew() {
    AlbumRig rig;
    rig.Enter();
    rig.TapLabel("検索");
    double many = INFINITY;
    double few = INFINITY;
    for (int turn = 0; turn < 3; ++turn) {
        many = std::min(many, SecondsOfKeystroke(rig, 2000));
        few = std::min(few, SecondsOfKeystroke(rig, 200));
    }
    return many / few;
}

const Measurement kSearch{"select.search", "ratio", ManySongsOverFew};

}  // namespace

}  // namespace Zentile::Testing
