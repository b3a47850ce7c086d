/*
 * Carries a play from its checks to its outcome by filling the shared PlayContext: Load puts in
 * the skin and the chart, and PlayToEnd the result. Load gives the session player its assets, so
 * it comes before Restore and PlayToEnd. A step that fails with a message goes through Refuse,
 * which hands the text to the overlays and answers false. The graph must already follow the
 * session when Load shows the chart, or it stays empty.
 */
#include "shared/playing/flow/PlayStage.h"

#include "audio/songs/SoundAssetPool.h"
#include "core/text/InternalErrorCode.h"
#include "engine/content/Fields.h"
#include "engine/task/Waits.h"
#include "records/local/PlaySessionCache.h"
#include "records/player/PlayConfigProperty.h"
#include "records/player/PlayResultRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/MarkerAssets.h"
#include "shared/playing/PlayOptions.h"
#include "shared/playing/display/PlayRehearsal.h"
#include "shared/playing/flow/ApplyPlaySettings.h"

namespace Zentile {
namespace {

using namespace Engine;
using Waveform = SoundAssetPool::Waveform;

/// Loads the song's audio. The result is null for a song that cannot be loaded, or not be played in that
/// category.
Task<Waveform> LoadSong(Record<Music> music, MusicPlayCategory category) {
    // Unlimited takes the download, whatever the song's own source is. Arcade takes the stream,
    // but only for a song whose source is Streaming. An Arcade song with another source, or a
    // further category, gets the null waveform, which Load refuses.
    const bool isDownloaded = category == MusicPlayCategory::Unlimited;
    const bool isStreamed =
        category == MusicPlayCategory::Arcade && music->SoundSourceMethod == SoundSourceKind::Streaming;
    if (!isDownloaded && !isStreamed) return Done(Waveform());
    Debug::Log("Open {} Channel ({})", isDownloaded ? "Donwload" : "Streaming", music->Name);
    return SoundAssetPool::LoadSource(music,
                                      isDownloaded ? SoundSourceKind::Download : SoundSourceKind::Streaming);
}

// Gives an empty task when there is no session player or it has no rehearsal. The skin is only
// borrowed, so its owner must keep it until the task has ended.
Task<> Rehearse(const Ref<SessionPlayer>& session, const IMarkerAsset& skin) {
    const Ref<PlayRehearsal> rehearsal = session ? session->GetObject().Get<PlayRehearsal>() : nullptr;
    return rehearsal ? rehearsal->Rehearse(skin) : Task<>();
}

}  // namespace

void PlayStage::Describe(Fields& fields) {
    fields.Required("sessionPlayer", _sessionPlayer);
    fields.Optional("graphView", _graphView);
    fields.Optional("fumenStatusView", _fumenStatusView);
    fields.Required("markerCache", _markerCache);
    fields.Required("sessionErrorMessage", _sessionErrorMessage);
    fields.Required("failedLoadMusic", _failedLoadMusic);
}

void PlayStage::Configure(Lifetime& flow) {
    ApplyPlaySettings(*_sessionPlayer, flow);
    _sessionPlayer->SetAuto(PlayOptions::Current().isAuto);
}

Task<bool> PlayStage::CheckSession() const {
    return _play.session.IsValid() ? Done(true) : Refuse(TextOf(_sessionErrorMessage));
}

Task<> PlayStage::ShowSong() const {
    if (_fumenStatusView) co_await _fumenStatusView->Reset(_play.music, _play.fumen);
}

Task<bool> PlayStage::Load() {
    _play.marker = MarkerAssets::GetMarker(PlayConfigProperty::Marker());
    _play.markerAsset = co_await _markerCache->LoadAsync(_play.marker);
    if (!_play.markerAsset) co_return co_await Refuse(TextOf(_failedLoadMusic));
    // Kept instead of awaited, so the chart and the song can load meanwhile. The skin it borrows
    // stays alive through the context.
    const Task<> rehearsal = Rehearse(_sessionPlayer, *_play.markerAsset);

    _play.sequence = co_await FumenDataRecords::Load(_play.fumen);
    if (!_play.sequence) {
        co_return co_await Refuse(
            *ErrorTableSupport::Convert(_overlays.internalErrorTable, InternalErrorCode::FailedLoadSequence));
    }
    // Shown before the song is loaded, since the graph needs the chart alone.
    _graph.Show(*_play.sequence);

    const Waveform song = co_await LoadSong(_play.music, _play.playMode);
    if (!song) co_return co_await Refuse(TextOf(_failedLoadMusic));
    if (!_sessionPlayer) co_return false;
    // The song goes into the player before any further wait, in which the pool may dispose it.
    _sessionPlayer->SetAsset(PlayAsset(song, _play.sequence, _play.markerAsset));
    // Awaited last, so a true answer means that the rehearsal is over as well as the loading.
    co_await rehearsal;
    co_return true;
}

Task<bool> PlayStage::Refuse(std::string message) const {
    // If another abort is already under way, this returns at once and the player sees only that
    // one's message.
    co_await _overlays.Abort(std::move(message));
    co_return false;
}

bool PlayStage::Restore(std::int64_t position, std::span<const JudgedPlayPoint> judgements) {
    // The seek comes first because RateAll reads the judged points from the session. When it
    // fails, the graph is left as it was.
    if (!_sessionPlayer->Seek(position, judgements)) return false;
    _graph.RateAll();
    return true;
}

void PlayStage::Store() const {
    // Position and judged points are the two things that Restore needs to take the play up again.
    PlaySessionCache::Save(_play.session, _play.music->Identifier, _play.fumen->Identifier,
                           _sessionPlayer->CurrentPosition(), _sessionPlayer->JudgedPlayPoints());
}

void PlayStage::StoreUnlessEnded() const {
    if (!_hasEnded) Store();
}

Task<> PlayStage::PlayToEnd() {
    co_await WaitUntil([session = _sessionPlayer] { return session->IsOnEndPosition(); });
    // Nothing from here on waits, so no other task can find the flag set and the outcome still
    // missing.
    _hasEnded = true;
    _play.playResult = _sessionPlayer->PlayResult();
    _play.judgements = _sessionPlayer->JudgedPlayPoints();
    // The best play and the level are read now, before this play is registered and rewarded. Read
    // later, they could already include it, and the result would be compared with itself.
    _play.bestResult = PlayResultRecords::Get(_play.fumen);
    _play.levelBefore = {PlayerProperty::Level(), PlayerProperty::Experience()};
}

}  // namespace Zentile
