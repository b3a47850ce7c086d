#include "engine/controls/InputField.h"
#include "engine/testing/Measurement.h"
#include "scenes/select/album/testing/AlbumRig.h"
#include "scenes/select/testing/LargeLibrary.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

using namespace Engine::Testing;

/// Times one letter more or less in the field, with the rows that it makes. Every song is compared to its
/// end; the text matches ten of them.
double SecondsOfKeystroke(AlbumRig& rig, int songs) {
    StockLibrary(rig, songs, 0);
    OfferOneAlbum(rig);
    InputField& field = rig.Find<InputField>();
    bool isLonger = false;
    return SecondsOf(
        [&] {
            isLonger = !isLonger;
            field.SetText(isLonger ? "た夢 001" : "夢 001");
        },
        51);
}

/// The two catalogues take turns under the same 3,000 plays.
double ManySongsOverFew() {
    AlbumRig rig;
    StockLibrary(rig, 2000, 3000);
    rig.Enter();
    rig.TapLabel("検索");
    return QuietestRatioOf([&] { return SecondsOfKeystroke(rig, 2000); },
                           [&] { return SecondsOfKeystroke(rig, 200); }, 3);
}

const Measurement kSearch{"select.search", "ratio", ManySongsOverFew};

}  // namespace

}  // namespace Zentile::Testing
