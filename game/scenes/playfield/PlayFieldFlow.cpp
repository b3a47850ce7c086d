/*
 * Runs one play as a set of stages: loading, getting ready, playing, paused, showing the result or
 * failed. Begin checks the request and gives the session its asset, and Update moves on when the
 * countdown or the song is over. Buttons, keys, lost focus and a lost audio device all end in the
 * same few methods, which decide by the current stage whether they apply. Enter sets the stage and
 * fits the session and the popups to it.
 */
#include "scenes/playfield/PlayFieldFlow.h"

#include "audio/playback/TonwelEngine.h"
#include "engine/app/Application.h"
#include "engine/content/Registration.h"
#include "engine/input/Keys.h"
#include "engine/time/Time.h"
#include "play/chart/FumenData.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PlayFieldFlow> registration;

using Song = std::shared_ptr<Tonwel::ITonwelWaveform>;

// Turns both a null song and a thrown exception into a Failure, so Begin has one kind of error to
// handle. The function is taken by value, so that it lives on while the coroutine waits.
Task<Result<Song>> TryLoadSong(std::function<Task<Song>()> load) {
    try {
        if (Song song = co_await load()) co_return song;
        co_return Failure{"the audio cannot be decoded"};
    } catch (const std::exception& error) {
        co_return Failure{error.what()};
    }
}

}  // namespace

void PlayFieldFlow::Messages::Describe(Fields& fields) {
    fields.Required("paused", paused);
    fields.Required("brokenChart", brokenChart);
    fields.Required("emptyChart", emptyChart);
    fields.Required("brokenSong", brokenSong);
    fields.Required("missingSkin", missingSkin);
    fields.Required("lostDevice", lostDevice);
}

void PlayFieldFlow::Describe(Fields& fields) {
    fields.Required("session", _session);
    fields.Required("status", _status);
    fields.Required("result", _result);
    fields.Optional("title", _title);
    fields.Optional("artist", _artist);
    fields.Optional("difficultyMarks", _difficultyMarks);
    fields.Optional("autoMark", _autoMark);
    fields.Optional("loadingMark", _loadingMark);
    fields.Optional("readyMark", _readyMark);
    fields.Optional("comboArea", _comboArea);
    fields.Beside("sounds", _sounds);
    fields.Required("pausePopup", _pausePopup);
    fields.Required("resultPopup", _resultPopup);
    fields.Required("failurePopup", _failurePopup);
    fields.Optional("pauseReason", _pauseReason);
    fields.Required("failureMessage", _failureMessage);
    fields.Optional("failureDetail", _failureDetail);
    fields.Required("messages", _messages);
    fields.Optional("pauseButton", _pauseButton);
    fields.Required("resumeButton", _resumeButton);
    fields.Optional("restartButtons", _restartButtons);
    fields.Optional("leaveButtons", _leaveButtons);
    fields.Optional("readySeconds", _readySeconds);
}

// All the subscriptions are bound to this component. None of them checks the stage here, as the
// methods they call do that.
void PlayFieldFlow::Wake() {
    _pauseButton->OnClick().Subscribe(*this, [this] { Pause(_messages.paused); });
    _resumeButton->OnClick().Subscribe(*this, [this] { GoOn(); });
    for (const Ref<Button>& button : _restartButtons)
        button->OnClick().Subscribe(*this, [this] { Restart(); });
    for (const Ref<Button>& button : _leaveButtons) {
        button->OnClick().Subscribe(*this, [this] { _onLeave.Emit(); });
    }

    Keys::OnBack().Subscribe(*this, [this] { GoBack(); });
    Keys::OnPress().Subscribe(*this, [this](const KeyPress& press) {
        if (press.key == KeyEvent::Key::Enter) GoOn();
    });
    Application::Current().OnFocus().Subscribe(*this, [this](bool hasFocus) {
        if (!hasFocus) Pause(_messages.paused);
    });
    Tonwel::TonwelEngine::OnChangeAudioDevice().Subscribe(*this, [this](bool isPresent) {
        if (!isPresent) Pause(_messages.lostDevice);
    });
    // The session reports its highest combo only as it changes, so it is kept here for the result.
    _session->OnChangeMaxCombo().Subscribe(
        *this, [this](std::int64_t combo) { _maxCombo = static_cast<int>(combo); });
}

void PlayFieldFlow::Update() {
    // With a start at 10 s and 2 s to get ready, the song starts in the first frame at or after 12
    // s. The stage changes first, so judging is on before the song moves.
    if (_stage == Stage::Ready && Time::HasPassed(_readySince + _readySeconds, Time::Game())) {
        Enter(Stage::Playing);
        _session->Play();
    }
    if (_stage == Stage::Playing && _session->IsOnEndPosition()) ShowResult();
}

// The checks run from the chart to the skin to the song, and the first that fails decides the
// message. The song comes last because it is the only one that still has to be loaded.
Task<> PlayFieldFlow::Begin(PlayFieldRequest request) {
    ShowSong(request);
    Result<FumenData>& chart = request.chart;
    if (!chart) co_return Fail(_messages.brokenChart, chart.Why().message);
    if (!FumenDataExtend::IsValid(&*chart) || chart->Duration() <= Sector::Zero)
        co_return Fail(_messages.emptyChart);
    if (!request.skin) co_return Fail(_messages.missingSkin);
    const Result<Song> song = co_await TryLoadSong(request.loadSong);
    if (!song) co_return Fail(_messages.brokenSong, song.Why().message);
    // The scene may have been left while the song was loading, and then no play may begin.
    if (HasEnded()) co_return;

    _session->SetThresholdMode(JudgeThresholdMode::Normal);
    _session->SetAuto(request.isAuto);
    _session->SetVisibleJudgeError(!request.isAuto);
    // The chart is moved out of the request here, so it must not be read again after this line.
    _session->SetAsset(PlayAsset(*song, std::make_shared<const FumenData>(*std::move(chart)), request.skin));
    Restart();
}

// Comes before all the checks, so the title and the artist are shown even if the play then fails.
void PlayFieldFlow::ShowSong(const PlayFieldRequest& request) {
    _title->SetText(request.title);
    _artist->SetText(request.artist);
    for (const auto& [difficulty, mark] : _difficultyMarks.AsEnumerable())
        mark->SetActive(difficulty == request.difficulty);
    _autoMark->SetActive(request.isAuto);
}

void PlayFieldFlow::Restart() {
    // Setting the same asset again puts the session back to the beginning, so Begin must have set
    // one before.
    _session->SetAsset(_session->Asset());
    _session->ShowStartPositionSuggest();
    _status->Begin();
    _maxCombo = 0;
    GetReady();
}

// Serves both the start and the return from a pause, so the player gets the full countdown each
// time.
void PlayFieldFlow::GetReady() {
    _readySince = Time::Game();
    Enter(Stage::Ready);
}

void PlayFieldFlow::Pause(const std::string& reason) {
    // A pause that comes while the game is already paused keeps the first reason on the screen,
    // and the result and failure popups are not disturbed.
    if (_stage != Stage::Ready && _stage != Stage::Playing) return;
    _session->Pause();
    _pauseReason->SetText(reason);
    Enter(Stage::Paused);
}

void PlayFieldFlow::GoOn() {
    // GetReady changes the stage to Ready, so the second test cannot also hold in the same call.
    if (_stage == Stage::Paused) GetReady();
    if (_stage == Stage::Result) Restart();
}

// Going back pauses a running play and resumes a paused one. It leaves only from the stages in
// which no song is under way.
void PlayFieldFlow::GoBack() {
    switch (_stage) {
        case Stage::Ready:
        case Stage::Playing: return Pause(_messages.paused);
        case Stage::Paused: return GoOn();
        case Stage::Loading:
        case Stage::Result:
        case Stage::Failed: return _onLeave.Emit();
    }
}

// Update calls this when the song has ended. Changing the stage ends that check, so the result is
// shown and its sound played once.
void PlayFieldFlow::ShowResult() {
    _result->Show(_session->PlayResult(), _maxCombo, _session->JudgedPlayPoints());
    _sounds->PlayBy("Result");
    Enter(Stage::Result);
}

// The message is meant for the player and the detail names the cause. An empty detail clears the
// text that stood there.
void PlayFieldFlow::Fail(const std::string& message, std::string_view detail) {
    Log::Warning("The play field cannot begin: {} {}", message, detail);
    _failureMessage->SetText(message);
    _failureDetail->SetText(std::string(detail));
    Enter(Stage::Failed);
}

// Every mark and popup is set from the new stage alone. Whatever the previous stage had opened is
// closed again, and no stage needs cleaning up of its own.
void PlayFieldFlow::Enter(Stage stage) {
    _stage = stage;
    // A hold that was interrupted can be taken up again while the song stands, and no stray touch counts.
    _session->IsIgnoreJudge = stage != Stage::Playing;
    _loadingMark->SetActive(stage == Stage::Loading);
    _readyMark->SetActive(stage == Stage::Ready);
    _comboArea->SetActive(stage != Stage::Ready);
    _pausePopup->SetBool("Play", stage == Stage::Paused);
    _resultPopup->SetBool("Play", stage == Stage::Result);
    _failurePopup->SetBool("Play", stage == Stage::Failed);
}

}  // namespace Zentile
