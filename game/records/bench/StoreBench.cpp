#include "engine/testing/Measurement.h"
#include "records/player/PlayResultFile.h"
#include "records/player/PlayResultRecords.h"
#include "records/testing/SampleReplies.h"
#include "records/testing/TestRecords.h"

namespace Zentile::Testing {
namespace {

using Engine::Testing::Measurement;
using Engine::Testing::SecondsOf;

/// What 3,000 stored plays of 800 judged points add to a start: from no application to the end of its first
/// frame, with the files in the system's cache.
const Measurement start{
    "store.start", "ms", [] {
        constexpr int kPlays = 3000;
        TestRecords device;
        const double empty = SecondsOf([&] { device.Restart(); });

        for (int session = 1; session <= kPlays; ++session)
            PlayResultFile::Save(SamplePlay(session, session % 50, 800'000, 800));
        const double full = SecondsOf([&] { device.Restart(); });

        const Record<PlayStageRecord> latest = PlayResultRecords::LatestResult();
        if (!latest || latest->Session.ToString() != SampleGuid(kPlays) || latest->Judgements.size() != 800)
            throw Engine::Error("the stored plays were not read");
        return 1000 * (full - empty);
    }};

}  // namespace
}  // namespace Zentile::Testing
