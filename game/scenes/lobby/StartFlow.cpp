/*
 * Takes the game from launch to its first real scene. Connecting decides the path: online, the
 * player is signed in, the records are refreshed and the content is downloaded, in that order;
 * offline, it is enough that the home scene can be reserved. Each failed step throws an error
 * whose text is shown to the player, and a single handler catches them all and offers a reboot.
 * The steps share one gauge, of which each fills its own stretch.
 */
#include "scenes/lobby/StartFlow.h"

#include "assets/AssetLoader.h"
#include "audio/songs/SoundAssetPool.h"
#include "audio/songs/SoundDownloadWork.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "engine/task/Waits.h"
#include "net/NetworkService.h"
#include "records/Records.h"
#include "records/community/FestivalRecords.h"
#include "records/player/MissionRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lobby/SignIn.h"
#include "scenes/playfield/PlayFieldOptions.h"

namespace Zentile {
namespace {

using namespace Engine;
using Baskel::AssetLoader;

const Registration<StartFlow> registration;

RecordList<Music> SongsNotOnTheDevice() {
    RecordList<Music> songs = MusicRecords::PlayableMusics();
    std::erase_if(songs, SoundAssetPool::IsDownloaded);
    return songs;
}

TransitionCommand Destination() {
    // Taking the shortcut also clears it, so it works for one start only and a later reboot leads
    // to `Home`.
    const std::optional<PlayDifficulty> shortcut =
        std::exchange(PlayFieldOptions::Current().shortcut, std::nullopt);
    if (!shortcut) return Request::HomeCommand{};
    return Request::PlayCommand{.Fumen =
                                    FumenRecords::GetOfficialFumen(PlayFieldOptions::kSampleSong, *shortcut)};
}

}  // namespace

void StartFlow::Texts::Describe(Fields& fields) {
    fields.Required("connecting", connecting);
    fields.Required("refreshing", refreshing);
    fields.Required("downloading", downloading);
    fields.Required("noConnection", noConnection);
    fields.Required("failedRecords", failedRecords);
    fields.Required("failedDownload", failedDownload);
    fields.Required("damagedData", damagedData);
}

void StartFlow::Describe(Fields& fields) {
    fields.Optional("status", _status);
    fields.Optional("gauge", _gauge);
    fields.Required("failurePopup", _failurePopup);
    fields.Optional("failureText", _failureText);
    fields.Required("retryButton", _retryButton);
    fields.Required("bundles", _bundles);
    fields.Required("texts", _texts);
}

Task<> StartFlow::Run() {
    BackSoundEngine::Play(BackgroundSound::Title);
    try {
        co_await Prepare();
        co_await Enter(Destination());
        co_return;
    } catch (const std::exception& error) {
        Log::Warning("The game cannot start: {}", error.what());
        _failureText->SetText(error.what());
    }
    // This stands after the handler because `co_await` is not allowed inside a catch block;
    // success has already returned above.
    _failurePopup->Open();
    co_await _retryButton->OnClick().First();
    co_await SystemContext::Reboot();
}

Task<> StartFlow::Prepare() {
    // A false result means offline without a refusal, since a refusal by the service is thrown
    // from inside `Connect`.
    if (co_await Connect()) {
        co_await SignIn();
        co_await RefreshRecords();
        co_await RenewContent();
    } else if (!co_await SystemContext::Reserve(ActivityScene::Home)) {
        throw Error(_texts.noConnection);
    }
}

/// A change that fails halfway would leave the loading popup over the button that tries again.
Task<> StartFlow::Enter(TransitionCommand destination) {
    if (!co_await SystemContext::Reserve(destination.Scene())) throw Error(_texts.damagedData);
    co_await SystemContext::Forward(std::move(destination));
}

Task<bool> StartFlow::Connect() {
    BeginStep(_texts.connecting, 0, 0.1f);
    co_await WaitUntil(NetworkService::IsInitialized);
    // Only a reboot resets the network, and only after it has been initialized; a first start uses
    // the state it already has.
    if (SystemContext::CurrentCommand().Arguments<Request::EntryCommand>().IsReboot)
        co_await NetworkService::Reset();
    if (const auto refusal = NetworkService::ServiceException()) std::rethrow_exception(refusal);
    co_return NetworkService::IsOnline();
}

Task<> StartFlow::RefreshRecords() {
    BeginStep(_texts.refreshing, 0.1f, 0.3f);
    // The refreshes run one after another, and the first that fails ends the start, so those after
    // it are not begun.
    for (Task<bool> (*refresh)() : std::initializer_list<Task<bool> (*)()>{
             Records::ResetAll, FestivalRecords::Reset, MissionRecords::Reset}) {
        if (!co_await refresh()) throw Error(_texts.failedRecords);
    }
}

Task<> StartFlow::RenewContent() {
    const std::string server = NetworkService::Service().ExternalContentServer;
    // The content list is reloaded before the bundles to download are worked out. The stretches of
    // the gauge join up: 0.3 to 0.4 here, then 0.4 to 0.6 for bundles and 0.6 to 1 for songs.
    if (!co_await AssetLoader::ReloadAsync(server, BeginStep(_texts.refreshing, 0.3f, 0.4f))) {
        throw Error(_texts.failedRecords);
    }
    co_await Download(co_await AssetLoader::PublishRenewalDownload(_bundles->AssetBundles()), 0.4f, 0.6f);
    co_await Download(std::make_shared<SoundDownloadWork>(SongsNotOnTheDevice()), 0.6f, 1);
    // A download with nothing to fetch never touches the gauge, so it is filled here in any case.
    _gauge->SetValue(1);
}

Task<> StartFlow::Download(std::shared_ptr<Baskel::IDownloadWork> work, float from, float to) {
    if (work->Count() == 0) co_return;
    // The size is divided down to megabytes: 2,500,000 bytes become 2.5.
    const std::string text = Formatter::Format(_texts.downloading, work->Count(), work->Size() / 1e6);
    if (!co_await work->Run(BeginStep(text, from, to))) throw Error(_texts.failedDownload);
}

ProgressSink StartFlow::BeginStep(std::string text, float from, float to) {
    _status->SetText(std::move(text));
    _gauge->SetValue(from);
    // The sink maps a step's own progress onto its stretch: halfway through a step from 0.4 to 0.6
    // the gauge stands at 0.5. It holds the gauge itself and not `this`.
    return [gauge = _gauge, from, to](float done) { gauge->SetValue(std::lerp(from, to, done)); };
}

}  // namespace Zentile
