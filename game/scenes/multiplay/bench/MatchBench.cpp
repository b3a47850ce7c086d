#include <sched.h>

#include <filesystem>
#include <thread>

#include "engine/testing/Measurement.h"
#include "matching/MatchingSystem.h"
#include "records/songs/FumenRecords.h"
#include "scenes/multiplay/testing/MatchRig.h"
#include "scenes/play/testing/PlayRig.h"
#include "shared/playing/PlayOptions.h"

namespace Zentile {
namespace {

using namespace Engine::Testing;
using namespace Zentile::Testing;

/// How long the song runs before the measurement, in seconds: past its opening bars, where notes are rare.
constexpr double kOpening = 12;
constexpr int kSpans = 15;
constexpr int kFramesPerSpan = 20;
/// A window's pace. In that time the messages of a note arrive, and the processor turns to other work, as it
/// does between the frames of a real match.
constexpr std::chrono::milliseconds kBetweenFrames{16};

Record<FumenSpecification> Chart() {
    return FumenRecords::GetOfficialFumen(MatchRig::kSong, PlayDifficulty::Extreme);
}

/// The median, over spans of the song, of what an undrawn frame takes. The others play as well as this
/// player: after each note that the player hits, each of them sends the same score and combo. That is not
/// timed.
double SecondsAFrame(SceneRig& rig, const SessionPlayer& session, std::list<HubPartner>& others) {
    for (HubPartner& other : others) other.StopListening();
    rig.Wait(kOpening);
    int combo = 0;
    return MedianOf(kSpans, [&] {
        double span = 0;
        for (int frame = 0; frame < kFramesPerSpan; ++frame) {
            const PlayResult own = session.PlayResult();
            if (std::exchange(combo, own.Combo) != own.Combo) {
                for (HubPartner& other : others) {
                    other.Hub().FireAndForget().SendScore(own.BasicScore);
                    other.Hub().FireAndForget().SendCombo(own.Combo);
                }
            }
            std::this_thread::sleep_for(kBetweenFrames);
            span += SecondsOnce([&] { rig.App().Step(); });
        }
        return span / kFramesPerSpan;
    });
}

/// Meanwhile four others play a match, so that the machine is as busy as in a match of this player.
double SecondsAlone() {
    PlayRig rig;
    PlayOptions::Current().isAuto = true;
    std::list<HubPartner> others;
    for (const char* name : {"あおい", "れん", "そら", "みなと"}) {
        HubPartner& other = others.emplace_back(rig.service, name);
        rig.Await(other.JoinRandomRoom(MatchRig::kSong));
    }
    for (HubPartner& other : others) rig.Await(other.GetReady());
    rig.Begin(rig.Admit(Chart()));
    const double seconds = SecondsAFrame(rig, rig.Session(), others);
    if (rig.service.CountHubEvents("OnChangeScore") == 0) throw Engine::Error("the others did not play");
    return seconds;
}

double SecondsInMatch() {
    MatchRig rig;
    PlayOptions::Current().isAuto = true;
    rig.Enter(rig.Admit(Chart()));
    for (const char* name : {"あおい", "れん", "そら"}) rig.AddPartner(name);
    rig.BeginSong();
    const double seconds = SecondsAFrame(rig, rig.Session(), rig.partners);
    if (MatchingSystem::TotalCombo() <= 2 * rig.Session().PlayResult().Combo)
        throw Engine::Error("the partners were not heard");
    return seconds;
}

/// Moves all threads to one core, and with each call to the next. Messages from other cores make a frame take
/// up to thrice as long, depending on what else those do, and a core may itself be slow for minutes.
void MoveToNextCore() {
    static const auto cores = static_cast<int>(std::thread::hardware_concurrency());
    static int calls = 0;
    cpu_set_t next;
    CPU_ZERO(&next);
    CPU_SET(calls++ % cores, &next);
    // A thread that starts later begins on the core of the one that starts it.
    for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task"))
        sched_setaffinity(std::stoi(thread.path().filename()), sizeof next, &next);
}

const Measurement kFrame{"match.frame", "ratio", [] {
                             return MedianOf(15, [] {
                                 MoveToNextCore();
                                 return SecondsInMatch() / SecondsAlone();
                             });
                         }};
const Measurement kFrameTime{"match.frame.time", "ms", [] { return 1000 * SecondsInMatch(); }};

}  // namespace
}  // namespace Zentile
