#include <vector>

#include "app/Game.h"
#include "app/Tour.h"

namespace {

using namespace Engine;
using namespace Zentile;

void Play(const Options& options) {
    Tour tour(options.pictureFolder);
    Game game(options, ZENTILE_VERSION);
    if (game.HasWindow()) return game.Run();

    Log::Info("Running off-screen. The pictures go to {}", options.pictureFolder.string());
    game.RunUntil(tour.Take());
}

}  // namespace

int main(int argc, char** argv) {
    const Result<Options> options = Options::Parse(std::vector<std::string_view>(argv + 1, argv + argc));
    if (!options) return fmt::print(stderr, "{}\n\n{}", options.Why().message, Options::kUsage), 2;
    if (options->wantsHelp) return fmt::print("{}", Options::kUsage), 0;
    try {
        Play(*options);
    } catch (const std::exception& error) {
        Log::Error("{}", error.what());
        return 1;
    }
}
