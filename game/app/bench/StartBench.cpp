#include "app/ChildProcess.h"
#include "app/tour/EntryVisit.h"
#include "engine/base/FolderLock.h"
#include "engine/setup/Installation.h"
#include "engine/testing/Measurement.h"
#include "engine/testing/TemporaryFolder.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;

/// Runs the program, which starts its local service, until its tour logs that line.
double SecondsUntil(std::string_view wanted, const TemporaryFolder& data) {
    std::unique_ptr<ChildProcess> game;
    const double seconds = SecondsOnce([&] {
        game = *ChildProcess::Start(
            {Installation::Programs() / "zentile", "--off-screen", "--data", data.Path(), "--pictures", ""},
            ChildProcess::Errors::WithOutput);
        while (game->ReadLine().value() != wanted) {
        }
    });
    game->Kill();
    // The next start is to find no service, not one that is about to end.
    FolderLock::WaitFor(data / "service");
    return seconds;
}

/// Without a window the frames of the logos follow each other at once, so only their work counts. The
/// renderer is opened all the same.
double StartMs() {
    const TemporaryFolder data;
    SecondsUntil("Entered AlbumMusicSelect", data);
    return 1000 * MedianOf(5, [&] { return SecondsUntil(Tour::kTitleTookTap, data); });
}

const Measurement start{"game.start", "ms", StartMs};

}  // namespace
}  // namespace Zentile
