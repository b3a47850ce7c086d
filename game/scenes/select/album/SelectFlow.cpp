/*
 * Runs the album scene from its opening to the ways out of it. Start wires the buttons, the song
 * popup and the model, and only then lets Begin restore the choice behind a shutter. From there
 * the model drives the scene: its changes are written to the cache of the present mode, from which
 * ShowChoice reads at the next opening. The song being previewed is kept apart in _selectMusic,
 * which decides between preview and menu music when the scene is enabled again.
 */
#include "scenes/select/album/SelectFlow.h"

#include "audio/songs/SoundDownloadWork.h"
#include "core/scene/LockGuard.h"
#include "core/sound/BackSoundEngine.h"
#include "engine/content/Registration.h"
#include "records/local/UserOptionContext.h"
#include "records/player/PlaySelectCache.h"
#include "records/songs/AlbumGroupRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/popup/wait/DownloadSize.h"
#include "ui/preview/MenuPreview.h"

namespace Zentile {

using namespace Engine;

using IdentifiableExtend::IsValid;
using Request::JukeboxCommand;

namespace {

const Registration<SelectFlow> registration;

}  // namespace

void SelectFlow::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Optional("modeHolder", _modeHolder);
    fields.Required("model", _model);
    fields.Optional("albumList", _albumList);
    fields.Optional("gachaButton", _gachaButton);
    fields.Optional("modeSelectButton", _modeSelectButton);
    fields.Optional("helpButton", _helpButton);
    fields.Required("albumSelectTutorial", _albumSelectTutorial);
    fields.Required("musicSelectTutorial", _musicSelectTutorial);
    fields.Required("playEntry", _playEntry);
    fields.Optional("previewPlayer", _previewPlayer);

    fields.Required("shutterPopup", _shutterPopup);
    fields.Required("musicListPopup", _musicListPopup);
    fields.Required("helpPopup", _helpPopup);
    fields.Required("messagePopup", _messagePopup);
    fields.Required("playModePopup", _playModePopup);
    fields.Required("downloadPopup", _downloadPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);

    fields.Required("downloadConfirmMessage", _downloadConfirmMessage);
    fields.Required("shortageStorageMessage", _shortageStorageMessage);
    fields.Required("failedDownloadMessage", _failedDownloadMessage);
    fields.Required("failedPlayPreviewMessage", _failedPlayPreviewMessage);
}

void SelectFlow::Start() {
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    // The mode must be set before Begin, since ShowChoice and KeepChoice use it to find the
    // remembered choice.
    _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    MenuPreview::SetUp(_previewPlayer, _errorMessagePopup, TextOf(_failedPlayPreviewMessage));
    WireButtons();
    WireSongPopup();
    WireModel();
    _playEntry->Serve(*this);
    // Begin comes after the wiring, so that what ShowChoice sets in the model already reaches the
    // handlers.
    RebootOnServerError(_errorMessagePopup, Begin());
}

void SelectFlow::WireButtons() {
    _helpButton->OnClick().Subscribe(*this, [this] { return _helpPopup->Open(); });
    LeaveOn(_modeSelectButton->OnClick(), [this] {
        return Request::MusicSelectCommand{_model->Fumen(), _model->Music(), _model->Difficulty()};
    });
    LeaveOn(_gachaButton->OnClick(),
            [this] { return JukeboxCommand{JukeboxCommand::Gacha{_model->GachaSpecification()}}; });
}

void SelectFlow::LeaveOn(const Stream<>& presses, std::function<TransitionCommand()> command) {
    // The command is a function and is called at the press, so it carries the song, chart or album
    // chosen at that moment and not those at the start.
    presses.Subscribe(*this, [this, command] { return ForwardIfUnlocked(_mutex, command()); });
}

void SelectFlow::WireSongPopup() {
    _musicListPopup->OnEnd().Subscribe(*this, [this] { ReturnToAlbums(); });
    _musicListPopup->OnAppear().Subscribe(
        *this, [this] { return TeachOnce(SceneTutorial::MusicSelect, _musicSelectTutorial); });
    _musicListPopup->OnDownload().Subscribe(*this, [this] {
        return RunUnderLock(_mutex, _errorMessagePopup, [this] { return DownloadSong(); });
    });
    // Presses that come while the mutex is locked are dropped, not kept for later.
    _musicListPopup->OnPlay().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        _playModePopup->Open();
    });
    _musicListPopup->OnPreview().Subscribe(*this, [this](const Record<Music>& song) {
        MenuPreview::Play(_previewPlayer, song);
        // Kept so that Enabled and SongAfterAdvert can bring this preview back.
        _selectMusic = song;
    });
}

void SelectFlow::WireModel() {
    // The two streams carry different types, so their values are dropped before the merge.
    // FollowChart reads what it needs from the model.
    Merge(_model->OnChangeFumen().WithoutValues(), _model->OnChangeDifficulty().WithoutValues())
        .Subscribe(*this, [this] { FollowChart(); });
    _model->OnChangeGachaSpecification().Subscribe(*this, [this] { KeepChoice(); });
}

Task<> SelectFlow::Begin() {
    co_await PrepareBehindShutter();
    // ShowChoice may have opened an album already. Then the tip about albums would not fit, and
    // OnAppear brings the one about songs instead.
    if (!_musicListPopup->IsOpened()) co_await TeachOnce(SceneTutorial::AlbumSelect, _albumSelectTutorial);
    if (!HasEnded()) co_await SystemContext::Reserve(ActivityScene::Play);
}

Task<> SelectFlow::PrepareBehindShutter() {
    // The shutter is tied to this local, so it is released on each way out, the early return below
    // included.
    const Subscription shutter = _shutterPopup->OpenWhileHeld();
    co_await _playEntry->CheckAdvertOffers();
    // The scene may have ended during the wait, and then its parts must not be filled any more.
    if (HasEnded()) co_return;

    _albumList->SetItems(AlbumGroupRecords::AlbumGroups());
    ShowChoice(SystemContext::CurrentCommand().Arguments<Request::AlbumSelectCommand>());
    // What led here counts once. Who comes back finds what he left.
    SystemContext::Remember(Request::AlbumSelectCommand{});
    UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::CasualSelect);
}

void SelectFlow::ShowChoice(const Request::AlbumSelectCommand& request) {
    // A copy, since the memory follows the model.
    PlaySelectCache::Choice choice = PlaySelectCache::Recall(_modeHolder->CurrentMode());
    // Choose puts the request into the copy and tells whether it asked for a song. If so, the
    // album is searched by that song, with the remembered album as a hint; if not, the remembered
    // album is taken by its id.
    const bool isSongAskedFor = choice.Choose(request.Fumen, request.Music, request.Difficulty);
    const Record<Music> song = MusicRecords::Get(choice.CurrentMusicId);
    const Record<GachaSpecification> album = isSongAskedFor ? GachaRecords::Search(song, choice.CurrentAlbum)
                                                            : GachaRecords::Get(choice.CurrentAlbum);

    _model->SetDifficulty(choice.CurrentDifficulty);
    // An album that is opened by itself chooses no song.
    if (IsValid(request.Gacha)) return _model->SetGachaSpecification(request.Gacha);
    // A choice that was kept without a song brings back the album alone.
    if (choice.IsForList) return _model->SetGachaSpecification(album);
    // The song is set before the album, because the change of album opens the popup, which looks
    // for the row of the model's song.
    _model->SetMusic(song);
    _model->SetGachaSpecification(album);
    // The chart comes last. The song and the difficulty reset it, and its list can scroll to it only once the
    // album's songs have taken their room.
    if (IsValid(choice.CurrentFumen)) _model->SetFumen(choice.CurrentFumen);
}

// Does nothing without a tutorial or when the tip has been read, so callers may ask each time the
// occasion comes.
Task<> SelectFlow::TeachOnce(SceneTutorial tip, Ref<AnimationSequenceController> tutorial) {
    if (!tutorial || SceneTutorialRecords::IsRead(tip)) co_return;
    co_await tutorial->Execute();
    // Marked as read only after the tutorial has run to its end, so one that is broken off is
    // shown again.
    SceneTutorialRecords::Read(tip);
}

void SelectFlow::FollowChart() {
    // This scene has no filter, and a song without a chart leads to the lottery unless it is unlocked.
    _playEntry->OfferPlayModes(_model->Difficulty(), /*passesFilter=*/false);
    KeepChoice();
}

// Recalls the mode's choice, changes it and stores it again, so that fields not touched here keep
// their values.
void SelectFlow::KeepChoice() const {
    const ActivityMode mode = _modeHolder->CurrentMode();
    const Record<GachaSpecification> album = _model->GachaSpecification();
    PlaySelectCache::Choice choice = PlaySelectCache::Recall(mode);
    // Follow takes over the chart, the song and the difficulty. When it answers false, the choice
    // is marked as one for the list, and ShowChoice later returns before it sets a song.
    choice.IsForList = !choice.Follow(_model->Fumen(), _model->Music(), _model->Difficulty());
    // An id of 0 stands for no album, as after the popup has ended.
    choice.CurrentAlbum = album ? album->Identifier : 0;
    PlaySelectCache::Keep(mode, std::move(choice));
}

void SelectFlow::Enabled() {
    // The chosen song has no preview while its album is closed.
    if (IsValid(_selectMusic)) {
        MenuPreview::Play(_previewPlayer, _selectMusic);
    } else {
        BackSoundEngine::Play(BackgroundSound::MainTheme);
    }
}

// Clearing the album makes a later tap on the same one a change again, so that its popup can
// reopen. It also reaches KeepChoice, which then remembers that no album is open.
void SelectFlow::ReturnToAlbums() {
    _model->SetGachaSpecification(nullptr);
    MenuPreview::Stop(_previewPlayer);
    // From now on Enabled plays the menu music, as no preview is left to resume.
    _selectMusic = nullptr;
    TeachOnce(SceneTutorial::AlbumSelect, _albumSelectTutorial);
}

/// Without a song the menu music comes back, so that the scene never stays silent.
std::optional<Record<Music>> SelectFlow::SongAfterAdvert(AdvertOccasion occasion,
                                                         const Record<Music>& taken) const {
    const bool hasSong = IsValid(_model->Music());
    // After BonusPlay the song taken is given, but only if the model has a song. After
    // LevelMatching it is the model's own song, and after other adverts the one previewed last, if
    // its popup is still open.
    if (occasion == AdvertOccasion::BonusPlay) return hasSong ? std::optional(taken) : std::nullopt;
    if (occasion == AdvertOccasion::LevelMatching)
        return hasSong ? std::optional(_model->Music()) : std::nullopt;
    return IsValid(_selectMusic) ? std::optional(_selectMusic) : std::nullopt;
}

/// Unlike a `ConfirmedDownload`, this cannot be declined, and a full device does not reboot the game.
Task<> SelectFlow::DownloadSong() {
    if (!IsValid(_model->Music())) co_return;
    // The work covers a list of exactly one song. It is shared because the size message, the check
    // of the free space and the download popup all use it.
    const auto work = std::make_shared<SoundDownloadWork>(RecordList<Music>(1, _model->Music()));
    co_await _messagePopup->Open(DownloadSize::Tell(_downloadConfirmMessage, *work));

    if (!DownloadSize::Fits(*work)) {
        co_await _errorMessagePopup->Open(TextOf(_shortageStorageMessage));
    } else if (co_await _downloadPopup->Open(work)) {
        // Only a finished download turns the button to play. If the space is short or the download
        // fails, the mode stays as it is and the player can try again.
        _musicListPopup->SetMode(MusicListPopup::ActiveMode::Play);
    } else {
        co_await _errorMessagePopup->Open(TextOf(_failedDownloadMessage));
    }
}

}  // namespace Zentile
