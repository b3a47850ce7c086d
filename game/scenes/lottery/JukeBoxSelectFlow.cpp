/*
 * Carries the player from the album list through an open album to a paid draw. `Start` wires the
 * streams before `Enter` fills the list, so an album named by the scene's command opens with its
 * handlers in place. A pick from the list and that command both end in `OpenAlbum`, which also
 * remembers the album as the scene's command until the panel ends. A draw asked for in the panel
 * passes through `Draw`, whose steps may each stop it, and a result leads on to the next scene.
 */
#include "scenes/lottery/JukeBoxSelectFlow.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/local/UserOptionContext.h"
#include "records/songs/AlbumGroupRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"
#include "ui/ChangeScene.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/preview/MenuPreview.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<JukeBoxSelectFlow> registration;

using Request::JukeboxCommand;

// Looks the album up again by its identifier instead of using the record that the command carries.
// `Content` is dereferenced, so the caller must have checked it first.
Record<GachaSpecification> AlbumOf(const JukeboxCommand::Gacha& argument) {
    return GachaRecords::Get(argument.Content->Identifier);
}

// Serves the chart and song alternatives, while overload resolution prefers the plain function
// above for an album. The search may give no valid record, which the caller has to check.
Record<GachaSpecification> AlbumOf(const auto& chartOrSong) {
    return GachaRecords::Search(chartOrSong.Content);
}

}  // namespace

void JukeBoxSelectFlow::JukeboxTestResult::Describe(Fields& fields) {
    fields.Required("Music", Music);
    fields.Optional("Difficulty", Difficulty);
}

void JukeBoxSelectFlow::Describe(Fields& fields) {
    LotteryFlow::Describe(fields);
    fields.Required("modeHolder", _modeHolder);
    fields.Required("albumList", _albumList);
    fields.Required("panel", _panel);
    fields.Required("musicList", _musicList);
    fields.Required("policyPopup", _policyPopup);
    fields.Required("shutterPopup", _shutterPopup);
    fields.Required("jukeboxTutorial", _jukeboxTutorial);
    fields.Optional("backButton", _backButton);
    fields.Required("termsButton", _termsButton);
    fields.Optional("moveMusicSelectButton", _moveMusicSelectButton);
    fields.Optional("movePurcahseButton", _movePurcahseButton);
    fields.Optional("convertPopup", _convertPopup);
    fields.Optional("alertPopup", _alertPopup);
    fields.Optional("informationPopup", _informationPopup);
    fields.Optional("menuBar", _menuBar);
    fields.Optional("showDebug", _showDebug);
    fields.Optional("isDebug", _isDebug);
    fields.Optional("dispTest", _dispTest);
    fields.Optional("testTargetInfo", _testTargetInfo);
}

void JukeBoxSelectFlow::Start() {
    _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    MenuPreview::SetUp(_previewPlayer, _errorMessagePopup, TextOf(_failedPlayPreviewMessage));
    WireAlbums();
    WireButtons();
    RebootOnServerError(_errorMessagePopup, Enter());
}

// Without the check on the panel, coming back to the bare album list would ask for a preview
// though no album is open.
void JukeBoxSelectFlow::Enabled() {
    if (_panel->IsOpen()) MenuPreview::Play(_previewPlayer, _musicList->Selected());
}

void JukeBoxSelectFlow::WireAlbums() {
    _albumList->OnSelect().Subscribe(
        *this, [this](const JukeBoxAlbumList::Pick& pick) { OpenAlbum(pick.spec, pick.progress); });
    // A draw whose reply was lost leaves the player here, with what it won.
    AlbumGroupRecords::OnChangeAlbumGroups().Subscribe(
        *this, [this] { _albumList->SetItems(GachaRecords::Products()); });
    // The list reports a tap on the song already selected as well, so such a tap starts the
    // preview again.
    _musicList->OnSelect().Subscribe(
        *this, [this](const Record<Music>& song) { MenuPreview::Play(_previewPlayer, song); });
    // The request is captured by value because the draw goes on in a task after this handler has
    // returned.
    _panel->OnSelect().Subscribe(*this, [this](const GachaPopup::DrawRequest& request) {
        return RunDraw([this, request] { return Draw({request.spec, request.type}); });
    });
    // Remembering an empty command makes `SetUp` stop at its first check, so the player who
    // returns to the scene after closing an album sees the list and not that album.
    _panel->OnEnd().Subscribe(*this, [this] {
        MenuPreview::Stop(_previewPlayer);
        ShowBackButton(false);
        SystemContext::Remember(JukeboxCommand{});
    });
}

void JukeBoxSelectFlow::WireButtons() {
    // Clicks that arrive while the lock is held are dropped here. Without the filter they would go
    // on to `ShowTerms`, which asks for the same lock.
    _termsButton->OnClick().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        return ShowTerms();
    });
    // Only the button is hidden here. Stopping the preview and forgetting the album are left to
    // the `OnEnd` handler in `WireAlbums`, because the panel can also close on its own back input.
    _backButton->OnClick().Subscribe(*this, [this] {
        _panel->Close();
        ShowBackButton(false);
    });
    // The command is built at the click and not when wiring, so it reflects the style and the
    // album of that moment.
    _moveMusicSelectButton->OnClick().Subscribe(
        *this, [this] { return ForwardIfUnlocked(_mutex, SelectionCommand()); });
    _movePurcahseButton->OnClick().Subscribe(*this, [this] { return VisitExchange(); });
}

Task<> JukeBoxSelectFlow::Enter() {
    // The shutter's task is kept and awaited only after `Close`. Awaiting it right here would put
    // the wait ahead of the very call that closes the shutter, and `SetUp` would not run behind
    // it.
    const Task<> withdrawn = _shutterPopup->Open();
    SetUp();
    _shutterPopup->Close();
    co_await withdrawn;
    if (SceneTutorialRecords::IsUnread(SceneTutorial::Gacha)) {
        co_await _jukeboxTutorial->Execute();
        // Marked as read only after the tutorial has run to its end, so one that was broken off is
        // shown again on the next visit.
        SceneTutorialRecords::Read(SceneTutorial::Gacha);
    }
    co_await SystemContext::Reserve(ActivityScene::JukeboxGet);
}

// Fills the list, then opens an album if the command leads to one. With no contents, invalid
// contents or a song for which no album is found, the scene stays on the list.
void JukeBoxSelectFlow::SetUp() {
    _albumList->SetItems(GachaRecords::Products());
    const auto contents = SystemContext::CurrentCommand().Arguments<JukeboxCommand>().Contents;
    // This has to come before `AlbumOf`, which reads the identifier through `Content`.
    const auto isValid = [](const auto& argument) { return IdentifiableExtend::IsValid(argument.Content); };
    if (!contents || !std::visit(isValid, *contents)) return;
    if (std::holds_alternative<JukeboxCommand::Gacha>(*contents)) ShowBackButton(true);
    const auto album = std::visit([](const auto& argument) { return AlbumOf(argument); }, *contents);
    if (IdentifiableExtend::IsValid(album)) OpenAlbum(album, Lottery::AlbumProgress::Of(*album));
}

// The album is remembered before the panel opens, so a return to the scene finds it in the
// command. The task from `Open` is not awaited, since its answer is always false and the end of
// the panel arrives through `OnEnd`. `_currentSpecifiction` is not cleared at that end.
void JukeBoxSelectFlow::OpenAlbum(const Record<GachaSpecification>& album, Lottery::AlbumProgress progress) {
    ShowBackButton(true);
    _currentSpecifiction = album;
    SystemContext::Remember(JukeboxCommand{JukeboxCommand::Gacha{album}});
    _panel->Open(album, progress);
}

void JukeBoxSelectFlow::ShowBackButton(bool shown) {
    CanvasGroupExtension::SetVisible(_backButton, shown);
}

// Checks the cost, asks for confirmation and then pays, in that order. An empty answer from any
// step ends the draw without a change of scene. Test mode replaces only the payment, so the check
// and the confirmation still run. The order is taken by value because the coroutine outlives the
// call that started it.
Task<> JukeBoxSelectFlow::Draw(Order order) {
    const std::optional<GachaCheckCoin> check = co_await CheckCost(order);
    if (!check) co_return;
    const std::optional<Payment> payment = co_await Confirm(order, *check);
    if (!payment) co_return;
    std::optional<Request::JukeboxGetCommand> result;
    if (_isDebug && _dispTest) {
        _loadingPopup->Open();
        result = TestResult(order);
    } else {
        result = co_await Pay(order, *payment);
    }
    if (result) co_await ShowResult(*result, Entrance::Forward);
}

// The number of charts follows `_testTargetInfo` and not the type of draw: with its single default
// entry, even a draw of type `Ten` yields one chart. Entries whose song is not in the records are
// skipped, so the result may hold no charts at all.
Request::JukeboxGetCommand JukeBoxSelectFlow::TestResult(const Order& order) const {
    Request::JukeboxGetCommand result{.Jukebox = order.album, .Type = order.type};
    for (const JukeboxTestResult& target : _testTargetInfo) {
        const Record<Music> song = MusicRecords::Get(target.Music);
        if (IdentifiableExtend::IsValid(song)) result.Acquisitions.emplace_back(song, target.Difficulty);
    }
    return result;
}

Task<> JukeBoxSelectFlow::ShowTerms() {
    // The lock lives as long as the coroutine, so it is held until the popup's task has finished.
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    co_await _policyPopup->Open();
}

// The album goes along only when the style is not `ListSelect`. It is the one opened last, even if
// its panel has closed since, and null if none has been opened.
TransitionCommand JukeBoxSelectFlow::SelectionCommand() const {
    if (UserOptionContext::FocusedMusicSelectStyle() == MusicSelectStyle::ListSelect)
        return Request::MusicSelectCommand{};
    return Request::AlbumSelectCommand{.Gacha = _currentSpecifiction};
}

}  // namespace Zentile
