#pragma once

#include "audio/playback/TonwelWaveform.h"
#include "core/scene/ContextMutex.h"
#include "core/scene/TransitionCommand.h"
#include "core/sound/VolumeConverter.h"
#include "engine/content/BytesAsset.h"
#include "play/chart/FumenData.h"
#include "play/session/SessionPlayer.h"
#include "records/songs/MarkerAssetCache.h"
#include "scenes/settings/PlaySettings.h"
#include "scenes/settings/pages/DisplaySetting.h"
#include "scenes/settings/pages/JudgeAdjuster.h"
#include "scenes/settings/pages/MarkerSetting.h"
#include "scenes/settings/pages/SoundSetting.h"
#include "scenes/settings/pages/TouchSetting.h"
#include "ui/ConfirmedDownload.h"
#include "ui/page/PageScroll.h"
#include "ui/page/ScatterScroll.h"
#include "ui/popup/NowLoadingPopup.h"

namespace Zentile {

/// The scene `Setting`: five pages under a carousel, and a field on which a sample chart loops. What a page
/// edits is tried out at once, on that field and on the mixer, and leaves no trace unless it is saved.
class SettingFlow final : public Engine::Component {
public:
    /// A row of the page table. The rows stand in page order, so `Index` is also the row's position.
    struct Content {
        void Describe(Engine::Fields& fields);

        SettingType Identifier{};
        std::string Label;
        int Index = 0;
        /// Whether the preview is shown, and plays, with this page.
        bool showPanel = false;
    };

    void Describe(Engine::Fields& fields) override;

private:
    int StartOrder() const override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

    // Pages
    Content ContentAt(int position) const;
    void WireCarousel();
    void WireJudgePage();
    void WireTouchPage();
    void WireDisplayPage();
    void WireVolumePage();
    void WireMarkerPage();
    void WireButtons(const SettingPage& page, std::function<Engine::Task<>()> save);
    Engine::Task<> OpenFirstPage();
    void FocusPage(int index);

    // Preview
    void LoadSample();
    Engine::Task<> PreparePreview();
    void PlayWhatBelongsTo(const Content& page);
    void ResumePreviewOnFocus();
    void ResumePreview();
    void PreviewDrawOffset(int level);
    void PreviewJudgeOffset(int level);
    void PreviewTouchRange(int level);
    void PreviewBackgroundVolume(int level);
    void PreviewSoundEffectVolume(int level);
    Engine::Task<> PreviewSkin(Record<MarkerData> marker);

    // Saving
    Engine::Task<> SaveTiming();
    Engine::Task<> SaveTouchRange();
    Engine::Task<> SaveDisplay();
    Engine::Task<> SaveMarker();
    Engine::Task<> SaveVolumes();
    Engine::Task<bool> Save(PlaySettings options);
    void ShowStoredTiming();
    void ShowStoredDisplay();
    void ShowStoredVolumes();
    Engine::Task<> DownloadMarker(Record<MarkerData> marker);

    Engine::Ref<SessionPlayer> _sessionPlayer;
    Engine::Ref<Engine::Group> _panelArea;
    std::shared_ptr<VolumeConverter> _volumeConverter;
    Engine::Ref<ScatterScroll> _banners;
    Engine::Ref<PageScroll> _contentPages;
    std::vector<Content> _contents;
    std::shared_ptr<Engine::BytesAsset> _sampleAudio;
    std::shared_ptr<Engine::BytesAsset> _sampleFumen;
    Engine::Ref<MarkerAssetCache> _markerCache;
    Engine::Ref<JudgeAdjuster> _judgeAdjusterView;
    Engine::Ref<TouchSetting> _touchSettingView;
    Engine::Ref<DisplaySetting> _visibilitySettingView;
    Engine::Ref<SoundSetting> _soundSettingView;
    Engine::Ref<MarkerSetting> _markerSettingView;
    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    ConfirmedDownload _download;
    std::shared_ptr<SimpleMessage> _failedSaveMessage;

    /// The sample song, which a worker decodes; null when there is none.
    Engine::Task<std::shared_ptr<Tonwel::TonwelWaveform>> _waveform =
        Engine::Done<std::shared_ptr<Tonwel::TonwelWaveform>>(nullptr);
    std::shared_ptr<const FumenData> _chart;
};

}  // namespace Zentile
