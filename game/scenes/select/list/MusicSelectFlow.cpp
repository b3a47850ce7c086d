/*
 * Runs the list scene: it wires the buttons and the selector, builds the song lists behind a
 * shutter, and then shows the choice that the command or the cache holds. The selector is the
 * single source of what is chosen; the buttons, the play modes and the cache follow its events.
 * The activity mode decides the play category, the entry in the cache and whether songs need a
 * download. Ways out of the scene respect one shared mutex, so that no two of them run at once.
 */
#include "scenes/select/list/MusicSelectFlow.h"

#include "audio/songs/SoundAssetPool.h"
#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/util/Debug.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/local/UserOptionContext.h"
#include "records/player/PlaySelectCache.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/select/model/Positions.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/preview/MenuPreview.h"

namespace Zentile {

using namespace Engine;
using CanvasGroupExtension::SetVisible;
using IdentifiableExtend::IsValid;

namespace {

const Registration<MusicSelectFlow> registration;

// The validity check comes first, so a null record is simply not listed.
bool IsListed(const Record<Music>& music) {
    return IsValid(music) && music->Disable == Visibility::Visible;
}

RecordList<Music> ListedSongs() {
    RecordList<Music> songs = MusicRecords::Musics();
    // Filters a copy of its own; the list in the records keeps its hidden songs.
    std::erase_if(songs, std::not_fn(IsListed));
    return songs;
}

bool HasDraftOfListedSong() {
    const auto& drafts = FumenRecords::Temporaries();
    const auto first = std::ranges::find_if(
        drafts, [](const auto& draft) { return IsListed(MusicRecords::Get(draft->Music)); });
    return first != drafts.end() && IsValid(*first);
}

// A streamed song needs no file, a downloaded one needs it on the device, and a song of another
// kind has nothing to play.
bool HasAudioToPlay(const Record<Music>& music) {
    if (!IsValid(music)) return false;
    if (music->SoundSourceMethod == SoundSourceKind::Streaming) return true;
    return music->SoundSourceMethod == SoundSourceKind::Download && SoundAssetPool::IsDownloaded(music);
}

/// Keeps the button from taking taps until the returned subscription ends.
Subscription Suspend(const Ref<Button>& button) {
    button->SetInteractable(false);
    // Holds its own reference to the button, so it can outlive the caller's.
    return Subscription([button] { button->SetInteractable(true); });
}

}  // namespace

void MusicSelectFlow::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Required("modeHolder", _modeHolder);
    fields.Required("selector", _selector);
    fields.Required("playEntry", _playEntry);
    fields.Required("songAudio", _songAudio);
    fields.Optional("previewPlayer", _previewPlayer);
    fields.Optional("musicList", _musicList);
    fields.Required("plusModeTutorial", _plusModeTutorial);
    fields.Optional("matchingSelectView", _matchingSelectView);

    fields.Required("playButton", _playButton);
    fields.Optional("downloadButton", _downloadButton);
    fields.Optional("deactiveButton", _deactiveButton);
    fields.Optional("labButton", _labButton);
    fields.Optional("modeSelectButton", _modeSelectButton);
    fields.Optional("musicSelectInfoButton", _musicSelectInfoButton);
    fields.Optional("manageMusicButton", _manageMusicButton);
    fields.Optional("gachaLinkerButton", _gachaLinkerButton);
    fields.Optional("storeLinkerButton", _storeLinkerButton);

    fields.Required("playModePopup", _playModePopup);
    fields.Optional("musicManagePopup", _musicManagePopup);
    fields.Required("musicSelectInfoPopup", _musicSelectInfoPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("shutterPopup", _shutterPopup);
    fields.Optional("loadingPopup", _loadingPopup);
    fields.Required("failedPlayPreviewMessage", _failedPlayPreviewMessage);
}

// The mode comes first, because the wiring reads it to show or hide buttons. `Begin` comes last,
// so that the handlers already listen when it makes the first selection. Its errors end in the
// error popup and a reboot.
void MusicSelectFlow::Start() {
    _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    _playEntry->Serve(*this);
    MenuPreview::SetUp(_previewPlayer, _errorMessagePopup, TextOf(_failedPlayPreviewMessage));
    WireSelection();
    WireWaysOut();
    WirePopupButtons();
    WireActions();
    RebootOnServerError(_errorMessagePopup, Begin());
}

// Whoever returns finds the preview of the chosen song again in place of the menu music.
void MusicSelectFlow::Enabled() {
    BackSoundEngine::Stop();
    _previewPlayer->Request(_selector->CurrentMusic());
}

void MusicSelectFlow::WireSelection() {
    const Stream<> difficulties = _selector->OnChangePlayDifficulty().WithoutValues();
    Merge(_selector->OnChangePlayMusic().WithoutValues(), difficulties).Subscribe(*this, [this] {
        ShowAction();
    });
    // The play modes are offered for a chart at a difficulty, so a change of either one renews
    // them.
    Merge(_selector->OnChangePlayFumen().WithoutValues(), difficulties).Subscribe(*this, [this] {
        _playEntry->OfferPlayModes(_selector->CurrentDifficulty(), _selector->IsFilterAccessibility());
    });
    // A finished download changes the right button without any change of the selection.
    _songAudio->OnChange().Subscribe(*this, [this] { ShowAction(); });
    // A preview that failed can be asked for again.
    _musicList->OnTapSelected().Subscribe(*this,
                                          [this] { _previewPlayer->Request(_selector->CurrentMusic()); });
}

void MusicSelectFlow::WireWaysOut() {
    // The filter drops taps while the mutex is held. The other ways out leave that check to
    // `ForwardIfUnlocked`.
    _modeSelectButton->OnClick().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        return SwitchToAlbums();
    });
    _gachaLinkerButton->OnClick().Subscribe(
        *this, [this] { return ForwardIfUnlocked(_mutex, Selection().ToLottery()); });
    _storeLinkerButton->OnClick().Subscribe(*this, [this] {
        using Request::StoreCommand;
        return ForwardIfUnlocked(_mutex, StoreCommand{StoreCommand::Fumen{_selector->CurrentFumen()}});
    });
    _labButton->OnActiveClick().Subscribe(
        *this, [this] { return ForwardIfUnlocked(_mutex, Request::LabCommand{}); });
    // Set once for the visit: the lab opens from here only if a draft belongs to a listed song.
    _labButton->SetState(HasDraftOfListedSong());
}

void MusicSelectFlow::WirePopupButtons() {
    _musicSelectInfoButton->OnClick().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        return ShowInformation();
    });
    _manageMusicButton->OnClick().Subscribe(*this, [this] { _musicManagePopup->Open(); });
    SetVisible(_manageMusicButton, IsPlus());
    SetVisible(_matchingSelectView, _modeHolder->CurrentMode() == ActivityMode::Normal);
}

void MusicSelectFlow::WireActions() {
    _playButton->OnClick().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        // The play button is shown without regard to how the song gets its sound, so that is
        // checked here before the popup opens.
        if (HasAudioToPlay(_selector->CurrentMusic())) _playModePopup->Open();
    });
    _downloadButton->OnClick().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        if (const Record<Music> music = _selector->CurrentMusic(); IsValid(music))
            _songAudio->Download({music});
    });
}

Task<> MusicSelectFlow::Begin() {
    BackSoundEngine::Stop();
    co_await Initialize();
    // The cache is written once by hand and followed only from here on. Had it been followed
    // earlier, the selections made while the lists are built would have overwritten the choice
    // that `ShowChoice` recalls.
    KeepChoice();
    _selector->OnChangePlayFumen().Subscribe(*this, [this] { KeepChoice(); });
    // The first rebuild was hidden by the shutter.
    _selector->OnBeginConstructMusicList().Subscribe(*this, [this] { _loadingPopup->Open(); });
    _selector->OnEndConstructMusicList().Subscribe(*this, [this] { _loadingPopup->Close(); });

    if (IsPlus() && SceneTutorialRecords::IsUnread(SceneTutorial::PlusMode)) {
        // Marked as read only after it has run to its end, so a tutorial that was broken off is
        // shown again.
        co_await _plusModeTutorial->Execute();
        SceneTutorialRecords::Read(SceneTutorial::PlusMode);
    }
    SystemContext::Reserve(ActivityScene::Play);
}

Task<> MusicSelectFlow::Initialize() {
    // The shutter stays down for as long as this local lives, and so also lifts when a step below
    // throws.
    const Subscription shutter = _shutterPopup->OpenWhileHeld();
    co_await _playEntry->CheckAdvertOffers();

    co_await Rebuilt([this] { _selector->SetCandidates(ListedSongs()); });

    // The category has to be set before the choice, which is looked up among the songs of the
    // current category.
    SetCategoryOfMode();
    co_await ShowChoice(SystemContext::CurrentCommand().Arguments<Request::MusicSelectCommand>());
    // What led here counts once. Who comes back finds what he left.
    SystemContext::Remember(Request::MusicSelectCommand{});
    // Only play in the `Arcade` category has two styles of selection to return to; `Unlimited`
    // leaves the remembered one alone.
    if (_selector->CurrentPlayCategory() == MusicPlayCategory::Arcade)
        UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle::ListSelect);
    _songAudio->RefreshLists();
}

Task<> MusicSelectFlow::ShowChoice(Request::MusicSelectCommand request) {
    const ActivityMode mode = _modeHolder->CurrentMode();
    PlaySelectCache::Choice choice = PlaySelectCache::Recall(mode);
    // The command is laid over the recalled choice and kept at once, before the selector is
    // touched.
    choice.Choose(request.Fumen, request.Music, request.Difficulty);
    PlaySelectCache::Keep(mode, choice);

    // A function and not a value, because resetting the filter rebuilds the lists and the song
    // must then be looked up again.
    const auto listed = [&] {
        const RecordList<Music>& songs = _selector->CurrentCandidateMusics().Collections;
        return Positions::At(songs, Positions::Of(songs, choice.CurrentMusicId));
    };
    _selector->SetCurrentDifficulty(choice.CurrentDifficulty);
    // The filter must not hide what the player has just won.
    if (request.IsWon && !IsValid(listed()))
        co_await Rebuilt([this] { _selector->GetObject().Get<MusicFilter>()->Reset({}); });
    _selector->SetCurrentMusic(listed());
    // The chart is set last, so that the changes of difficulty and song before it cannot replace
    // it.
    _selector->SetCurrentFumen(choice.CurrentFumen);
}

/// Makes a change that has the lists rebuilt, and waits until they are.
Task<> MusicSelectFlow::Rebuilt(std::function<void()> change) {
    // Starts to listen before the change is made. An end that is announced during the change
    // itself would otherwise be missed, and the wait would not finish.
    const Task<Unit> end = _selector->OnEndConstructMusicList().First();
    change();
    co_await end;
}

void MusicSelectFlow::SetCategoryOfMode() const {
    const ActivityMode mode = _modeHolder->CurrentMode();
    if (mode == ActivityMode::Normal) return _selector->SetCurrentPlayCategory(MusicPlayCategory::Arcade);
    if (mode == ActivityMode::Plus) return _selector->SetCurrentPlayCategory(MusicPlayCategory::Unlimited);
    // An unknown mode is logged and leaves the category as it was.
    Debug::LogError("{0} is not supported!", static_cast<int>(mode));
}

// Exactly one of the three buttons shows. Without a valid song it is the deactive one; with a song
// that lacks its file in plus mode it is the download button; otherwise it is the play button.
void MusicSelectFlow::ShowAction() const {
    const Record<Music> music = _selector->CurrentMusic();
    const bool needsDownload = IsValid(music) && IsPlus() && !SoundAssetPool::IsDownloaded(music);
    SetVisible(_playButton, IsValid(music) && !needsDownload);
    SetVisible(_downloadButton, needsDownload);
    SetVisible(_deactiveButton, !IsValid(music));
}

void MusicSelectFlow::KeepChoice() const {
    const ActivityMode mode = _modeHolder->CurrentMode();
    // Starts from the stored choice of this mode, so that `Follow` can retain what the selector
    // does not show.
    PlaySelectCache::Choice choice = PlaySelectCache::Recall(mode);
    // A song that the filter hides stays chosen.
    choice.Follow(_selector->CurrentFumen(), _selector->CurrentMusic(), _selector->CurrentDifficulty());
    PlaySelectCache::Keep(mode, choice);
}

Task<> MusicSelectFlow::SwitchToAlbums() {
    // The button rests until the transition has ended or failed, since the subscription lives as
    // long as this task.
    const Subscription suspended = Suspend(_modeSelectButton);
    const Request::AlbumSelectCommand command{.Fumen = _selector->CurrentFumen(),
                                              .Music = _selector->CurrentMusic(),
                                              .Difficulty = _selector->CurrentDifficulty()};
    co_await ForwardIfUnlocked(_mutex, command);
}

Task<> MusicSelectFlow::ShowInformation() {
    // The lock and the suspended button both last until the popup's task is done, so no other
    // guarded action starts meanwhile.
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    const Subscription suspended = Suspend(_musicSelectInfoButton);
    co_await _musicSelectInfoPopup->Open();
}

PlaySelection MusicSelectFlow::Selection() const {
    return {_selector->CurrentMusic(), _selector->CurrentFumen(), _selector->CurrentPlayCategory()};
}

std::optional<Record<Music>> MusicSelectFlow::SongAfterAdvert(AdvertOccasion occasion,
                                                              const Record<Music>& taken) const {
    // On these two occasions the song is the one selected now, whatever was taken. On others it is
    // the taken song, or nothing when that is not valid.
    if (occasion == AdvertOccasion::PlayStart || occasion == AdvertOccasion::LevelMatching)
        return _selector->CurrentMusic();
    return IsValid(taken) ? std::optional(taken) : std::nullopt;
}

}  // namespace Zentile
