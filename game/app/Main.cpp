#include <csignal>
#include <vector>

#include "app/DesktopEntry.h"
#include "app/Game.h"
#include "app/tour/Tour.h"
#include "engine/platform/Keyboard.h"
#include "ui/text/LocalKeyText.h"

namespace {

using namespace Engine;
using namespace Zentile;

/// Takes a signal without doing anything. A browser that the game starts would inherit SIG_IGN.
void Disregard(int) {}

/// Takes the end of the terminal as a request to close the window, as the platform takes SIGTERM.
void OnHangUp(int) {
    // The shell and the system may each tell of the same end.
    std::signal(SIGHUP, Disregard);
    std::raise(SIGTERM);
}

/// Lets the game ask about unsaved changes when its terminal, or who reads its log, has gone.
void OutliveTerminal() {
    // Under nohup SIGHUP is ignored, and stays so.
    if (std::signal(SIGHUP, SIG_IGN) != SIG_IGN) std::signal(SIGHUP, OnHangUp);
    std::signal(SIGPIPE, Disregard);
}

void Play(Options options) {
    if (Game::HandOverLaunchUrl(options)) return Log::Info("The running game has the address.");

    options.isOffScreen = options.isOffScreen || !HasDisplay();
    if (!options.isOffScreen) {
        OutliveTerminal();
        // The judge never logs in, and the entry's program looks in the usual data folder only.
        if (!options.play.isAuto && options.namedDataFolder.empty()) DesktopEntry::Register();
        return Game(options, ZENTILE_VERSION).Run();
    }
    if (options.opensMatchingTest) throw Error("the matching test screen needs a window");

    Game game(options, ZENTILE_VERSION);
    if (!options.pictureFolder.empty())
        Log::Info("Running off-screen. The pictures go to {}", options.pictureFolder.string());
    game.RunUntil(Tour::Take(options.pictureFolder));
}

}  // namespace

int main(int argc, char** argv) {
    const Result<Options> options = Options::Parse(std::vector<std::string_view>(argv + 1, argv + argc));
    if (!options) {
        fmt::print(stderr, "{}\n\n{}", options.Why().message, Options::kUsage);
        return 2;
    }
    if (options->wantsHelp) {
        fmt::print("{}\nThe keys {} press the panels, and Escape is the back key.\n", Options::kUsage,
                   LocalKeyText::Translate("1234 QWER ASDF ZXCV", Keyboard::LabelsWithoutPlatform()));
        return 0;
    }
    try {
        Play(*options);
    } catch (const std::exception& error) {
        Log::Error("{}", error.what());
        return 1;
    }
}
