#include "app/tour/Partner.h"

#include "app/Options.h"
#include "engine/setup/Installation.h"
#include "engine/task/Combinators.h"
#include "engine/task/Workers.h"

namespace Zentile::Tour {
namespace {

using namespace Engine;

/// How long to wait for a line of the partner, whose first start fetches every bundle.
constexpr double kPatienceSeconds = 400;

std::unique_ptr<ChildProcess> StartGame(int song) {
    const Options& own = Options::Current();
    return *ChildProcess::Start({Installation::Programs() / "zentile", "--player", own.player + "partner",
                                 "--auto", "--match", std::to_string(song), "--off-screen", "--pictures", "",
                                 "--data", own.DataFolder(), "--config", own.configurationFile},
                                ChildProcess::Errors::WithOutput);
}

std::string ReadUpTo(const ChildProcess& process, std::string_view beginning) {
    std::string log;
    while (const std::optional<std::string> line = process.ReadLine()) {
        if (line->starts_with(beginning)) return *line;
        log += "\n  " + *line;
    }
    throw Error(fmt::format("the tour's partner ended before it said '{}':{}", beginning, log));
}

}  // namespace

Partner::Partner(int song) : _process(StartGame(song)) {}

Task<std::string> Partner::Says(std::string beginning) const {
    // While a worker is busy, the off-screen clock does not race ahead of the other process.
    const Task<std::string> line =
        Workers::Run([process = _process, beginning] { return ReadUpTo(*process, beginning); });
    co_await EndsWithin(line, kPatienceSeconds);
    co_return line.Result();
}

}  // namespace Zentile::Tour
