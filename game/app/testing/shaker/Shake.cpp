/*
 * Runs one seeded random session against the whole game and turns the first thing that goes wrong
 * into a report. `Run` owns the rig, the mischief, the player and their rivals. Each round of
 * `Play` changes the weather and takes a turn: the player acts on `_view`, the log is checked,
 * visits are noted, the view is renewed, and at rest the game's copies are compared with the
 * service's. Checks report by throwing, and `Play` makes the exception the finding. Several steps
 * share `_outageEndsAtTurn`: while it is set, expected errors pass, and audits and rivals hold
 * off.
 */
#include "app/testing/shaker/Shake.h"

#include <fmt/ranges.h>

#include "app/testing/shaker/Audit.h"
#include "app/testing/shaker/Browser.h"
#include "app/testing/shaker/DeadEndWatch.h"
#include "app/testing/shaker/RandomPlayer.h"
#include "app/testing/shaker/Rivals.h"
#include "app/testing/shaker/Veteran.h"
#include "engine/setup/Installation.h"
#include "engine/testing/Picture.h"
#include "engine/time/Time.h"
#include "net/MorvantiRequest.h"
#include "server/testing/Terse.h"

namespace Zentile::Shaker {
namespace {

using namespace Engine;
using Testing::Start;

/// The shares of the commands that meet mischief; each spell has one of them.
constexpr double kMischiefRates[] = {0, 0, 0.02, 0.05, 0.2};
/// The title needs some forty commands in a row to succeed.
constexpr double kHighestRateAtTheTitle = 0.005;
constexpr int kTurnsInASpell = 150;
constexpr int kMostTurnsToGetHome = 3000;

/// What the game rightly logs when a file cannot be fetched.
constexpr std::string_view kErrorsOfAnOutage[] = {"[Tonwel WebRequest Error]", "The song file"};

bool IsHome(const View& view) {
    return (view.scene == ActivityScene::Home || view.scene == ActivityScene::HomePlus) && view.IsFree();
}

/// In the other scenes the game is amid its sign-in or a play, and catches up when that is over.
bool IsAtRest(const View& view) {
    using enum ActivityScene;
    // Left out are the sign-in, the tutorial, both kinds of play and the jukebox's draw; an audit
    // there would meet copies that are not yet due to agree.
    const bool isMenu = view.scene != Entry && view.scene != Tutorial && view.scene != Play &&
                        view.scene != MultiPlay && view.scene != JukeboxGet;
    return isMenu && view.IsFree();
}

bool IsAsking() {
    return Net::MorvantiRequest::Instance().IsBusy();
}

class Run {
public:
    explicit Run(unsigned seed);
    /// The service could not stop while it holds a command back.
    ~Run() { _mischief.Cease(); }

    Report Play(int actions);

private:
    Testing::RigOptions RigOptions();
    void StartAtTitle();
    void StayAway();
    void TakeTurn();
    void NoteEntry(ActivityScene scene);
    void ChangeWeather();
    void BeginOutage();
    void EndOutage();
    void Finish();
    void GoHome();

    void CheckLog();
    void CheckCopies();
    std::size_t StoredPlays();
    std::string Describe(std::string_view finding);

    const unsigned _seed;
    // Seed 12 gives a new player, a service that is not terse, a background when unfocused and no
    // hurry at the start; seed 7 gives the opposite of all four.
    const bool _isNewPlayer = _seed % 3 == 0;
    const bool _isServiceTerse = _seed / 2 % 2 == 1;
    Journal _journal{Installation::Programs().parent_path() / fmt::format("pictures/shaker/{}.log", _seed)};
    Dice _dice{_seed};
    // The complement of the seed gives the mischief a sequence of its own, apart from that of
    // `_dice`, yet still fixed by the seed.
    Mischief _mischief{_rig.service, _journal, ~_seed};
    // `RigOptions` runs while the rig is being built and hands out `_mischief`, `_journal` and
    // `_dice`, so all of them must be declared above it. They also outlive the rig, whose service
    // calls back into them.
    Testing::SceneRig _rig{RigOptions()};
    Pace _pace{_rig, _mischief};
    RandomPlayer _player{_rig, _pace, _journal, _dice};
    Rivals _rivals{_rig, _pace, _journal, _dice};
    DeadEndWatch _deadEnds;

    View _view;
    Report _report;
    int _turns = 0;
    double _mischiefRate = 0;
    /// The turn at which the stopped service comes back; none while it runs.
    std::optional<int> _outageEndsAtTurn;
    bool _isFinishing = false;
    int _commandsAudited = 0;
    /// How many plays the players had before this run.
    std::size_t _formerPlays = 0;
};

Run::Run(unsigned seed) : _seed(seed) {
    // Comes before the players are learnt and the plays are counted, so that the friends made here
    // can be found and their invented histories are not taken for plays of this run.
    if (!_isNewPlayer) MakeVeteran(_rig);
    for (const Server::Player& player : _rig.service.State().players) {
        const bool canBeFound = !player.matchingSettings.empty();
        if (canBeFound) _player.Learn(player.id);
    }
    _formerPlays = StoredPlays();
    StartAtTitle();
}

Testing::RigOptions Run::RigOptions() {
    return {.start = _isNewPlayer ? Start::AtTitle : Start::SignedIn,
            .service =
                [this](Server::ServiceSettings& settings) {
                    settings.intercept = std::bind_front(&Mischief::Intercept, &_mischief);
                    if (_isServiceTerse) settings.revise = Server::Testing::Terse;
                },
            .settings =
                [this](ApplicationSettings& settings) {
                    settings.background = _seed % 2 ? Background::WhenHidden : Background::WhenUnfocused;
                },
            .beforeStartUp =
                [this] { Services::Provide<UrlOpener>(std::make_shared<Browser>(_journal, _dice)); }};
}

// A turn may count several actions, so the run can end somewhat above `actions`. After a finding
// neither `Finish` nor its last audit takes place.
Report Run::Play(int actions) {
    try {
        while (_report.actions < actions) {
            ChangeWeather();
            TakeTurn();
        }
        Finish();
    } catch (const std::exception& finding) {
        _report.finding = Describe(finding.what());
    }
    return _report;
}

void Run::StartAtTitle() {
    _journal.Note("start the game");
    _mischief.Cease();
    _pace.SetDateStandsStill(false);
    // Collects what the game logged before the restart, while an outage that still lasts can
    // excuse it.
    CheckLog();
    if (!_outageEndsAtTurn) StayAway();
    _rig.Restart(Start::AtTitle);
    for (const auto& scene : StringValuesOf(ActivityScene{})) _rig.MakeReal(scene.value);
    _mischief.ForgetCommands();
    ++_report.entries[ActivityScene::Entry];
    // The old view's targets belong to the game before the restart, so the next turn needs a new
    // one.
    _view = View::Now();
}

/// Between two starts a day may pass, and the stamina may be spent on another device.
void Run::StayAway() {
    if (_dice.Chance(0.3)) _rig.SkipTime(Server::kDay);
    if (_dice.Chance(0.5)) return;
    // Only the time is set; the rest of the stamina keeps its defaults.
    const Server::Stamina spent{.updatedAt = Time::UtcNow().UnixSeconds()};
    _rig.service.Change([&](Server::World& world) {
        for (Server::Player& player : world.players) player.stamina = spent;
    });
}

void Run::TakeTurn() {
    ++_turns;
    _deadEnds.See(_view);
    _player.SetHomeward(_deadEnds.IsLingering() || (_isFinishing && _view.scene != ActivityScene::Entry));
    // `_turns` has already been raised, so the hurry at the start covers turns 1 to 149, except
    // with every fourth seed.
    _player.SetHurried(_isFinishing || (_turns < kTurnsInASpell && _seed % 4 != 0));
    _report.actions += _player.Act(_view);
    CheckLog();
    if (Application::Current().IsQuitting()) {
        _player.RegretQuitting();
        // `StartAtTitle` has renewed the view, so the rest of the turn, which compares it with the
        // former one, is skipped.
        return StartAtTitle();
    }
    for (const ActivityScene scene : _rig.TakeVisits()) NoteEntry(scene);

    const View before = std::exchange(_view, View::Now());
    if (_view.Situation() != before.Situation()) _journal.Note("== {}", _view.Situation());
    const bool isCutOff = _outageEndsAtTurn || _mischief.IsLineDead();
    // Without new commands since the last audit there is nothing new to compare. While the service
    // is out of reach, stale copies are no finding.
    if (IsAtRest(_view) && !isCutOff && !IsAsking() && _mischief.Commands() != _commandsAudited)
        CheckCopies();
}

void Run::NoteEntry(ActivityScene scene) {
    ++_report.entries[scene];
    if (_outageEndsAtTurn) return;
    if (scene == ActivityScene::MultiPlay && _dice.Chance(0.6)) _rivals.Join();
    if (scene == ActivityScene::Home && _dice.Chance(0.6)) _rivals.OpenRoom();
}

// Comes before each turn of the main part, beginning with turn 0, so the first spell has its rate
// from the start. `GoHome` takes its turns without it.
void Run::ChangeWeather() {
    if (_turns % kTurnsInASpell == 0) {
        _mischiefRate = _dice.OneOf(kMischiefRates);
        _pace.SetDateStandsStill(_dice.Chance(0.2));
    }
    const bool isAtTitle = _view.scene == ActivityScene::Entry;
    // A spell's rate of 0.2 would let forty commands in a row through about once in 7500 tries
    // (0.8^40); at 0.005 some 82 of 100 tries succeed.
    _mischief.SetRate(isAtTitle ? std::min(_mischiefRate, kHighestRateAtTheTitle) : _mischiefRate);

    // An empty optional equals no turn, so this is false while the service runs.
    if (_outageEndsAtTurn == _turns) EndOutage();
    if (_outageEndsAtTurn) return;
    if (_dice.Chance(0.001)) BeginOutage();
    // A new start would be a way out of any dead end.
    if (_dice.Chance(0.0004) && !_deadEnds.IsLingering()) StartAtTitle();
}

void Run::BeginOutage() {
    _journal.Note("    the service stops");
    _mischief.Cease();
    _rig.service.Stop();
    // The 1 matters: this turn's check for the end has already gone by, so an end at the present
    // turn would never be met, and the outage would last until `Finish`.
    _outageEndsAtTurn = _turns + 1 + _dice.Below(25);
}

void Run::EndOutage() {
    _journal.Note("    the service is back");
    _rig.service.Restart();
    _pace.Wait(0.3);
    // The outage is still on record here, so errors that came in late during the wait are excused.
    // Clearing it first would make them findings.
    CheckLog();
    _mischief.ForgetCommands();
    _outageEndsAtTurn.reset();
}

void Run::Finish() {
    _journal.Note("    the service behaves from now on");
    if (_outageEndsAtTurn) EndOutage();
    _mischief.SetRate(0);
    // Set before `GoHome`, since it steers the player homeward and keeps `CheckCopies` from
    // leaving early.
    _isFinishing = true;
    GoHome();
    CheckCopies();
    _report.finishedPlays = StoredPlays() - _formerPlays;
}

void Run::GoHome() {
    // The limit counts from here: entered at turn 5000, the loop throws once turn 8001 is reached.
    // It also goes on at home until no request is under way.
    for (const int limit = _turns + kMostTurnsToGetHome; !IsHome(_view) || IsAsking(); TakeTurn()) {
        if (_turns > limit) throw Error("no way leads home");
    }
}

void Run::CheckLog() {
    // Taking the errors removes them, so each is judged once, by the state of the outage at this
    // moment.
    std::vector<std::string> errors = _rig.TakeErrors();
    if (_outageEndsAtTurn) {
        for (const std::string_view expected : kErrorsOfAnOutage)
            std::erase_if(errors, [&](const std::string& error) { return error.starts_with(expected); });
    }
    if (!errors.empty()) throw Error(fmt::format("the game logged: {}", fmt::join(errors, "\n")));
    if (const std::string complaint = _mischief.Complaint(); !complaint.empty()) throw Error(complaint);
}

void Run::CheckCopies() {
    // What could not be refreshed is refreshed within some ten seconds once the service behaves.
    constexpr double kGraceSeconds = 12;
    _mischief.Cease();
    const double begin = Time::Real();
    for (auto found = Audit(_rig.StoredPlayer()); !found.empty(); found = Audit(_rig.StoredPlayer())) {
        if (Time::HasPassed(begin + kGraceSeconds, Time::Real()))
            throw Error(fmt::format("{}", fmt::join(found, "\n")));
        _pace.Wait(0.1);
        _view = View::Now();
        // The game left its rest during the wait. `_commandsAudited` stays as it was, so a later
        // turn at rest tries again.
        if (!IsAtRest(_view) && !_isFinishing) return;
    }
    // Read after the loop, so that commands sent while the copies caught up do not call for
    // another audit.
    _commandsAudited = _mischief.Commands();
    ++_report.audits;
}

std::size_t Run::StoredPlays() {
    std::size_t plays = 0;
    // Counts the plays of all players on the service, not just those of the rig's player.
    for (const Server::Player& player : _rig.service.State().players) plays += player.plays.size();
    return plays;
}

std::string Run::Describe(std::string_view finding) {
    // Taken before the run is torn down, so the picture and the situation show the game as the
    // finding left it.
    const auto picture = Engine::Testing::Picture::Take().Save(fmt::format("shaker/{}", _seed));
    return fmt::format("{}\n\nSeed {}, after {} actions, in {}: {}\nSee {}", _journal.Tail(), _seed,
                       _report.actions, View::Now().Situation(), finding, picture.string());
}

}  // namespace

Report Shake(unsigned seed, int actions) {
    return Run(seed).Play(actions);
}

}  // namespace Zentile::Shaker
