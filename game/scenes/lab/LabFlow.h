#pragma once

#include "core/scene/TransitionCommand.h"
#include "scenes/lab/browse/EditorHome.h"
#include "scenes/lab/browse/LabEditFumenPopup.h"
#include "scenes/lab/browse/LabRanking.h"
#include "scenes/lab/browse/LabSearch.h"
#include "scenes/lab/home/LabHome.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/popup/wait/DownloadProgressPopup.h"

namespace Zentile {

/// The controller of the scene `Lab`. The pages work largely by themselves; it does what reaches beyond one
/// of them: the three roads into the editor, the rankings' requests, and the deletion of a published chart.
class LabFlow final : public Engine::Component {
public:
    int StartOrder() const override { return Engine::kFlowStartOrder; }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Listen();
    Engine::Task<> Begin();
    Engine::Task<> Prepare();

    Engine::Task<> BeginChart(Record<Music> song);
    Engine::Task<> ContinueDraft(Record<IncompleteEditFumen> draft);
    Engine::Task<> Quote(Record<FumenSpecification> chart);
    /// Whether another draft may be begun. When the device holds as many as it may, a message says so.
    Engine::Task<bool> HasRoomForDraft();
    /// Leaves for the editor with that command. It does nothing while the scene is locked.
    Engine::Task<> EnterEditor(Record<Music> song, Request::EditCommand command);
    /// Downloads the song's audio if that is needed. True when it is on the device, or nothing needs
    /// downloading.
    Engine::Task<bool> DownloadMusic(Record<Music> song);

    Engine::Task<> LoadRanking(RankingOption option);
    Engine::Task<> Delete(Record<FumenSpecification> chart);
    /// Brings the pages up to date after a chart was deleted. False when the game had to reboot instead.
    Engine::Task<bool> RefreshAfterDeletion();

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<LabEditFumenPopup> _fumenPopup;
    Engine::Ref<LabHome> _homeView;
    Engine::Ref<LabSearch> _searchView;
    Engine::Ref<LabRanking> _rankingView;
    Engine::Ref<EditorHome> _authorView;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<MessagePopup> _messagePopup;
    Engine::Ref<MessageDialogue> _downloadConfirmPopup;
    Engine::Ref<DownloadProgressPopup> _downloadPopup;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    /// The question before a chart's deletion and the notice after it. Both carry their own wording.
    Engine::Ref<MessageDialogue> _confirmDeleteFumenPopup;
    Engine::Ref<MessagePopup> _notifyDeleteFumenPopup;
    /// The pattern of the message before a download: {0} is the size in megabytes.
    std::shared_ptr<const SimpleMessage> _downloadConfirmMessage;
    std::shared_ptr<const SimpleMessage> _shortageStorageMessage;
    std::shared_ptr<const SimpleMessage> _failedDownloadMessage;
    std::shared_ptr<const SimpleMessage> _invalidMusicMessage;
    std::shared_ptr<const SimpleMessage> _exceedLimitTemporaryMessage;
    std::shared_ptr<const SimpleMessage> _failedGetRankingMessage;
};

}  // namespace Zentile
