/*
 * Runs the settings scene, where an edit is tried out at once on a sample session or the mixer and
 * is stored only by saving. `Start` wires the pages before it opens the first one, so the events
 * of that opening are already handled. The preview is loaded meanwhile, and the page that appears
 * decides whether the sample or the main theme is heard. The play options of a page are merged
 * into a copy of the stored ones and go through `Save`, which holds the scene's lock; the volumes
 * are stored apart from that.
 */
#include "scenes/settings/SettingFlow.h"

#include "assets/AssetLoader.h"
#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/sound/SoundVolumeProperty.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/app/Application.h"
#include "engine/content/Registration.h"
#include "engine/task/Workers.h"
#include "net/NetworkResponseException.h"
#include "records/RefreshLater.h"
#include "scenes/settings/OptionBanner.h"
#include "ui/ChangeScene.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {
namespace {

using namespace Engine;
using IdentifiableExtend::IsValid;

const Registration<SettingFlow> registration;

// Level 7 gives 0.7, and levels outside 0 to 10 are clamped. The cast comes before the division,
// which would otherwise drop the fraction.
float VolumeOf(int level) {
    return std::clamp(static_cast<float>(level) / 10, 0.0f, 1.0f);
}

}  // namespace

void SettingFlow::Content::Describe(Fields& fields) {
    fields.Required("identifier", Identifier);
    fields.Required("label", Label);
    fields.Required("index", Index);
    // A page without the preview can leave this out.
    fields.Optional("showPanel", showPanel);
}

void SettingFlow::Describe(Fields& fields) {
    fields.Optional("sessionPlayer", _sessionPlayer);
    fields.Optional("panelArea", _panelArea);
    fields.Optional("volumeConverter", _volumeConverter);
    fields.Optional("banners", _banners);
    fields.Required("contentPages", _contentPages);
    fields.Optional("contents", _contents);
    fields.Optional("sampleAudio", _sampleAudio);
    fields.Required("sampleFumen", _sampleFumen);
    fields.Optional("markerCache", _markerCache);
    fields.Required("judgeAdjusterView", _judgeAdjusterView);
    fields.Required("touchSettingView", _touchSettingView);
    fields.Required("visibilitySettingView", _visibilitySettingView);
    fields.Required("soundSettingView", _soundSettingView);
    fields.Required("markerSettingView", _markerSettingView);
    fields.Required("mutex", _mutex);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("failedSaveMessage", _failedSaveMessage);
    _download.Describe(fields);
}

int SettingFlow::StartOrder() const {
    return kFlowStartOrder;
}

// `LoadSample` comes first because the skin preview needs the chart and the waveform task.
// `OpenFirstPage` comes last and is not awaited, so the pages can be used while the preview loads.
void SettingFlow::Start() {
    LoadSample();
    WireCarousel();
    WireJudgePage();
    WireTouchPage();
    WireDisplayPage();
    WireVolumePage();
    WireMarkerPage();
    if (IsOverdue(PlayConfigProperty::Reset)) {
        // A save has failed, and what the service has taken of it is not known yet.
        _touchSettingView->DoubtDefaults();
        _visibilitySettingView->DoubtDefaults();
    }
    ResumePreviewOnFocus();
    OpenFirstPage();
}

// Loops the sample: at its end the session is set back to 0, and plays on only if the selected
// page shows the preview.
void SettingFlow::Update() {
    if (!_sessionPlayer->IsOnEndPosition()) return;
    _sessionPlayer->Seek(0);
    // The page may have been turned just as the song ended.
    ResumePreview();
}

// The property may be gone before this scene is, hence the check.
void SettingFlow::Destroyed() {
    // This takes back the volumes that were only tried.
    if (SoundVolumeProperty::IsAlive()) SoundVolumeProperty::Reset();
}

// Pages

SettingFlow::Content SettingFlow::ContentAt(int position) const {
    // A position outside the table, such as -1 or the row count, gives a blank row. Its
    // `showPanel` is false, so callers get "no preview" without a check of their own.
    return position >= 0 && position < std::ssize(_contents) ? _contents[position] : Content{};
}

void SettingFlow::WireCarousel() {
    // The direction is handed on so that the page turns the same way as the banner.
    _banners->OnChangeItem().Subscribe(*this, [this](const ScatterScroll::Change& change) {
        _contentPages->Focus(ContentAt(change.index).Index, change.direction);
    });
    _banners->OnCreateItem().Subscribe(*this, [this](const ScatterScroll::Item& item) {
        if (const Ref<OptionBanner> banner = item.instance->Get<OptionBanner>())
            banner->SetText(ContentAt(item.index).Label);
    });
    // Set after both subscriptions, so that banners created by it get their labels.
    _banners->SetCount(static_cast<int>(_contents.size()));

    // Panel and sound follow the page that appears, not the banner, so they also fit when a page
    // is focused directly.
    _contentPages->OnAppearPage().Subscribe(*this, [this](const PageScroll::Page& page) {
        CanvasGroupExtension::SetVisible(_panelArea, ContentAt(page.index).showPanel);
        PlayWhatBelongsTo(ContentAt(page.index));
    });
}

void SettingFlow::WireJudgePage() {
    const JudgeAdjuster& page = *_judgeAdjusterView;
    page.OnChangeDrawOffsetLevel().Subscribe(*this, [this](int level) { PreviewDrawOffset(level); });
    page.OnChangeJudgeOffsetLevel().Subscribe(*this, [this](int level) { PreviewJudgeOffset(level); });
    WireButtons(page, [this] { return SaveTiming(); });
    ShowStoredTiming();
    // A slider that stood at the stored level already has raised no change. The same holds below.
    PreviewDrawOffset(page.DefaultDrawOffsetLevel());
    PreviewJudgeOffset(page.DefaultJudgeOffsetLevel());
}

void SettingFlow::WireTouchPage() {
    TouchSetting& page = *_touchSettingView;
    page.OnChangeTouchLevel().Subscribe(*this, [this](int level) { PreviewTouchRange(level); });
    WireButtons(page, [this] { return SaveTouchRange(); });
    page.SetDefaultTouchLevel(PlayConfigProperty::TouchRangeLevel());
    PreviewTouchRange(page.DefaultTouchLevel());
}

// Nothing on this page is tried out in the preview, so it needs only its buttons and the stored
// values.
void SettingFlow::WireDisplayPage() {
    WireButtons(*_visibilitySettingView, [this] { return SaveDisplay(); });
    ShowStoredDisplay();
}

void SettingFlow::WireVolumePage() {
    const SoundSetting& page = *_soundSettingView;
    page.OnChangeBackgroundVolume().Subscribe(*this, [this](int level) { PreviewBackgroundVolume(level); });
    page.OnChangeSoundEffectVolume().Subscribe(*this, [this](int level) { PreviewSoundEffectVolume(level); });
    WireButtons(page, [this] { return SaveVolumes(); });
    ShowStoredVolumes();
    // This level also sets the loudness of the sample song, so it is applied even when the slider
    // raised no change.
    PreviewBackgroundVolume(page.DefaultBackgroundVolumeLevel());
}

void SettingFlow::WireMarkerPage() {
    MarkerSetting& page = *_markerSettingView;
    page.OnChangeSelectedMarker().Subscribe(
        *this, [this](Record<MarkerData> marker) { return PreviewSkin(marker); });
    // The lock is held for the whole download, so the save and home buttons do nothing until it
    // ends.
    page.OnRequestDownloadMarker().Subscribe(*this, [this](Record<MarkerData> marker) {
        return RunUnderLock(_mutex, _download.errorMessagePopup,
                            [this, marker] { return DownloadMarker(marker); });
    });
    WireButtons(page, [this] { return SaveMarker(); });
    page.SetContents(MarkerAssets::Markers());
    page.SetCurrentRegisteredMarker(PlayConfigProperty::Marker());
}

// Presses that come while the lock is held are dropped, not queued. A second press during a save
// therefore starts neither another save nor a change of scene.
void SettingFlow::WireButtons(const SettingPage& page, std::function<Task<>()> save) {
    page.OnReqeustSave().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, std::move(save));
    page.OnRequestHome().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        return ChangeScene(_mutex, []() -> Task<> { return SystemContext::Back(); });
    });
}

Task<> SettingFlow::OpenFirstPage() {
    const TransitionCommand command = SystemContext::CurrentCommand();
    // The arguments are read as those of a `SettingCommand`, so any other command has to be turned
    // away first. It gets the first page, and no preview is prepared.
    if (command.Scene() != ActivityScene::Setting) co_return FocusPage(ContentAt(0).Index);

    const SettingType mode = command.Arguments<Request::SettingCommand>().Mode;
    const auto row = std::ranges::find(_contents, mode, &Content::Identifier);
    // The page is opened before the load is awaited. A mode that is not in the table opens page 0.
    FocusPage(row == _contents.end() ? 0 : row->Index);
    // Without a song or a skin the preview stays empty, and the pages can be used all the same.
    if (const auto failure = co_await FailureOf<MissingArgumentError>(PreparePreview()))
        Log::Warning("The settings have no preview: {}", failure->Message);
}

// The pages are turned before the banners, so a change raised by the banners asks for the page
// that is already in focus.
void SettingFlow::FocusPage(int index) {
    _contentPages->Focus(index, Direction::Forward);
    _banners->Focus(index);
}

// Preview

void SettingFlow::LoadSample() {
    _chart = std::make_shared<FumenData>(_sampleFumen->Text());
    // Without audio `_waveform` stays the finished task that gives null, so it can be awaited in
    // either case.
    if (!_sampleAudio) return;
    const ByteView vorbis = _sampleAudio->Content();
    // The worker gets its own copy of the bytes, so the decoding does not depend on how long the
    // asset lives.
    _waveform = Workers::Run([vorbis = Bytes(vorbis.begin(), vorbis.end())] {
        return Tonwel::TonwelWaveform::CreateFromVorbis(vorbis);
    });
}

Task<> SettingFlow::PreparePreview() {
    _sessionPlayer->SetVisibleJudgeError(true);
    const auto skin = co_await _markerCache->LoadAsync(MarkerAssets::GetMarker(PlayConfigProperty::Marker()));
    const auto waveform = co_await _waveform;
    // The player may have chosen a skin, or turned the page, during the load.
    if (!_sessionPlayer->Asset()) _sessionPlayer->SetAsset(PlayAsset(waveform, _chart, skin));
    // Volume and page are read after the load, and from the views rather than the stored values,
    // because the player may have changed both in the meantime.
    _sessionPlayer->SetVolume(VolumeOf(_soundSettingView->CurrentBackgroundVolumeLevel()));
    PlayWhatBelongsTo(ContentAt(_contentPages->Selected()));
}

// The sample and the main theme must not sound together, so one is silenced before the other
// starts. The session is paused and not rewound, so it goes on from the same place when its page
// returns.
void SettingFlow::PlayWhatBelongsTo(const Content& page) {
    if (page.showPanel) {
        BackSoundEngine::Stop();
        _sessionPlayer->Play();
    } else {
        _sessionPlayer->Pause();
        BackSoundEngine::Play(BackgroundSound::MainTheme);
    }
}

void SettingFlow::ResumePreviewOnFocus() {
    Application::Current().OnFocus().Subscribe(*this, [this](bool hasFocus) {
        if (hasFocus) ResumePreview();
    });
}

// Unlike `PlayWhatBelongsTo`, this leaves the main theme alone, so it changes nothing on a page
// without the preview.
void SettingFlow::ResumePreview() {
    if (ContentAt(_contentPages->Selected()).showPanel) _sessionPlayer->Play();
}

// Like the previews below, this changes the session and not the property; the level is stored only
// by saving.
void SettingFlow::PreviewDrawOffset(int level) {
    _sessionPlayer->DrawOffset = TimeLevelConverter::Convert(level);
}

void SettingFlow::PreviewJudgeOffset(int level) {
    _sessionPlayer->SetJudgeOffset(TimeLevelConverter::Convert(level));
}

void SettingFlow::PreviewTouchRange(int level) {
    _sessionPlayer->SetPanelColliderPadding(PlayConfigProperty::ConvertTouchLevel(level));
}

// Both outputs get the same fraction, so level 5 sets the sample and the background channel to
// 0.5. `Destroyed` takes the mixer's part back if it was not saved.
void SettingFlow::PreviewBackgroundVolume(int level) {
    _sessionPlayer->SetVolume(VolumeOf(level));
    if (_volumeConverter) _volumeConverter->SetBackgroundVolume(VolumeOf(level));
}

void SettingFlow::PreviewSoundEffectVolume(int level) {
    if (_volumeConverter) _volumeConverter->SetSoundEffectVolume(VolumeOf(level));
}

Task<> SettingFlow::PreviewSkin(Record<MarkerData> marker) {
    if (!_markerCache || !_sessionPlayer) co_return;
    const auto skin = co_await _markerCache->LoadAsync(marker);
    const auto waveform = co_await _waveform;
    // The selection is read again after both loads. If the player picks one marker and then
    // another, and the first skin arrives late, its identifier no longer matches and it is
    // dropped.
    const Record<MarkerData> selected = _markerSettingView->CurrentSelectedMarker();
    if (!skin || !waveform || !selected || selected->Identifier != marker->Identifier) co_return;

    _sessionPlayer->SetAsset(PlayAsset(waveform, _chart, skin));
    ResumePreview();
}

// Saving

Task<> SettingFlow::SaveTiming() {
    // Starting from the stored options keeps unsaved edits of the other pages out of this save.
    PlaySettings options = PlaySettings::Stored();
    options.drawOffsetLevel = _judgeAdjusterView->CurrentDrawOffsetLevel();
    options.judgeOffsetLevel = _judgeAdjusterView->CurrentJudgeOffsetLevel();
    // After a failure the page's defaults stay as they were, so they never show a level that was
    // not stored.
    if (co_await Save(options)) ShowStoredTiming();
}

Task<> SettingFlow::SaveTouchRange() {
    PlaySettings options = PlaySettings::Stored();
    options.touchRangeLevel = _touchSettingView->CurrentTouchLevel();
    if (co_await Save(options))
        _touchSettingView->SetDefaultTouchLevel(PlayConfigProperty::TouchRangeLevel());
}

Task<> SettingFlow::SaveDisplay() {
    PlaySettings options = PlaySettings::Stored();
    options.judgeErrors = _visibilitySettingView->CurrentJudgeErrorVisibility();
    options.combo = _visibilitySettingView->CurrentComboVisibility();
    if (co_await Save(options)) ShowStoredDisplay();
}

Task<> SettingFlow::SaveMarker() {
    const Record<MarkerData> marker = _markerSettingView->CurrentSelectedMarker();
    // Without a valid selection there is nothing to save, and the player gets no message.
    if (!IsValid(marker)) co_return;
    PlaySettings options = PlaySettings::Stored();
    options.marker = marker->Identifier;
    if (co_await Save(options)) _markerSettingView->SetCurrentRegisteredMarker(PlayConfigProperty::Marker());
}

Task<> SettingFlow::SaveVolumes() {
    // The volumes are no part of `PlaySettings`, so neither the lock nor the loading popup is used
    // here. With levels `Reset` stores them; without, as in `Destroyed`, it drops those that were
    // only tried.
    if (SoundVolumeProperty::Reset(_soundSettingView->CurrentBackgroundVolumeLevel(),
                                   _soundSettingView->CurrentSoundEffectVolumeLevel(),
                                   _soundSettingView->CurrentMusicPlayerVolumeLevel()))
        co_return ShowStoredVolumes();
    // The page can still save what holds only until the game ends.
    co_await ShowFailure(_download.errorMessagePopup, TextOf(_failedSaveMessage));
}

/// Saves under the scene's lock, and tells the player of a failure. Not even maintenance ends the scene.
Task<bool> SettingFlow::Save(PlaySettings options) {
    // Held until the coroutine ends, the failure message included, so no other save can start
    // behind the message.
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    const Task<bool> saving = _loadingPopup->During(PlaySettings::Save(options));
    // Awaits the save, so its result is read only once it is there. A network failure brings its
    // own message, while a plain false gets the general one.
    const auto failure = co_await FailureOf<Net::NetworkResponseException>(saving);
    if (!failure && saving.Result()) co_return true;
    co_await ShowFailure(_download.errorMessagePopup,
                         failure ? failure->Message : TextOf(_failedSaveMessage));
    co_return false;
}

// Used at the start and after a save, so the defaults come from the property and not from where
// the sliders stand.
void SettingFlow::ShowStoredTiming() {
    _judgeAdjusterView->SetDefaultDrawOffsetLevel(PlayConfigProperty::DisplayDrawOffsetLevel());
    _judgeAdjusterView->SetDefaultJudgeOffsetLevel(PlayConfigProperty::DisplayJudgeOffsetLevel());
}

void SettingFlow::ShowStoredDisplay() {
    _visibilitySettingView->SetDefaultComboVisibility(PlayConfigProperty::ComboVisibility());
    _visibilitySettingView->SetDefaultJudgeErrorVisibility(PlayConfigProperty::JudgeErrorsVisibility());
}

void SettingFlow::ShowStoredVolumes() {
    _soundSettingView->SetDefaultBackgroundVolumeLevel(SoundVolumeProperty::BackgroundVolumeLevel());
    _soundSettingView->SetDefaultSoundEffectVolumeLevel(SoundVolumeProperty::SoundEffectVolumeLevel());
    _soundSettingView->SetDefaultMusicPlayerVolumeLevel(SoundVolumeProperty::MusicPlayerVolumeLevel());
}

Task<> SettingFlow::DownloadMarker(Record<MarkerData> marker) {
    if (!marker) co_return;
    const auto work = Baskel::AssetLoader::PublishForcedDownload({marker->MarkerPath()});
    // With nothing to fetch the player is not asked at all.
    if (work->Size() < 1) co_return;
    // Any outcome but success, such as a refusal, leaves the page and the preview as they are.
    if (co_await _download.Run(work) != ConfirmedDownload::Outcome::Succeeded) co_return;
    _markerSettingView->Rebuild();
    // Started and not awaited, so the lock taken for the download is not held while the skin
    // loads. If another marker has been selected by then, the skin is not used.
    PreviewSkin(marker);
}

}  // namespace Zentile
