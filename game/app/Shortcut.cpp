/*
 * Takes the game from its start into a play. `TakeShortcut` ends the scenes and hands `EnterChart`
 * to the scene change; `EnterChart` signs in, renews the bundles, looks up the song and opens
 * either a session or a match, whose command the next scene is entered with. The order matters,
 * since songs and charts are looked up in records that are refreshed after the sign-in. A step
 * that fails throws, so none of the later ones runs.
 */
#include "app/Shortcut.h"

#include "app/Options.h"
#include "assets/AssetLoader.h"
#include "audio/songs/SoundAssetPool.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Resources.h"
#include "engine/object/Scenes.h"
#include "engine/task/Waits.h"
#include "matching/MatchingSystem.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "net/api/Matching.h"
#include "net/api/Stage.h"
#include "records/Records.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/entry/DeviceAccount.h"
#include "scenes/entry/RenewalList.h"
#include "shared/playing/PlayOptions.h"
#include "ui/ChangeScene.h"

namespace Zentile {
namespace {

using namespace Engine;
using Baskel::AssetLoader;

// An empty account file means that there is no player yet, so one is registered before the
// sign-in. The file is looked at only once the network service is initialized.
Task<> SignIn() {
    co_await WaitUntil(NetworkService::IsInitialized);
    if (Net::AccountFile::IsEmpty())
        (co_await DeviceAccount::Register(std::make_shared<KeyChainProfile>())).OrThrow();
    co_await DeviceAccount::SignIn();
    if (!co_await Records::ResetAll()) throw Error("the records cannot be refreshed");
}

Task<> RenewBundles() {
    if (!co_await AssetLoader::ReloadAsync(NetworkService::Service().ExternalContentServer))
        throw Error("the catalogue of bundles cannot be fetched");
    const auto packet = Resources::Get<AssetBundlePacket>("Entry/FullBundles.asset");
    // Two awaits are needed: the first yields the work of the download, the second runs it and
    // tells whether it succeeded.
    const auto work = co_await AssetLoader::PublishRenewalDownload(RenewalList(*packet));
    if (!co_await work->Run()) throw Error("the bundles cannot be fetched");
}

Record<FumenSpecification> ChartOf(const Record<Music>& song, PlayDifficulty difficulty) {
    const auto fumen = FumenRecords::GetOfficialFumen(song->Identifier, difficulty);
    if (!fumen) throw Error("the service has no such chart of that song");
    return fumen;
}

Task<MultiplayRoom> TakeSeat(Record<Music> song) {
    const auto offer = co_await GameRequest::Matching::JoinRandomRoom(song->Identifier);
    if (!offer.IsSuccess() || !offer.Contents) throw Error("no room is offered: " + offer.Message);
    // The offer stays in the coroutine's frame, so this reference holds across the awaits below.
    // The caller gets a copy of the room.
    const MultiplayRoom& room = *offer.Contents;
    if (!co_await MatchingSystem::Connect(room.ContainerEntryPoint, room.SecureConnection,
                                          room.ServerEntryPoint))
        throw Error("the hub cannot be reached");
    co_await MatchingSystem::Reserve(PlayerProperty::Account(), room.Identifier);
    co_return room;
}

Task<> EnterChart() {
    co_await SignIn();
    co_await RenewBundles();
    // Without a song for a match, the sample song is played in a session.
    const std::optional<int> matchSong = Options::Current().matchSong;
    const Record<Music> song = MusicRecords::Get(matchSong.value_or(PlayOptions::kSampleSong));
    if (!song) throw Error("the service has no such song");
    const PlayDifficulty difficulty = PlayOptions::Current().shortcut.value();
    if (matchSong) {
        co_await SystemContext::Forward(co_await OpenMatch(song, difficulty));
    } else {
        co_await SystemContext::Forward(co_await OpenSession(song, difficulty));
    }
}

}  // namespace

Task<Request::PlayCommand> OpenSession(Record<Music> song, PlayDifficulty difficulty) {
    // Looked up first, so a song without this chart fails before anything is downloaded or a play
    // is opened at the service.
    const auto fumen = ChartOf(song, difficulty);
    if (!SoundAssetPool::IsDownloaded(song)) co_await SoundAssetPool::Download(song);
    const auto started = co_await GameRequest::Stage::StartStage(song->Identifier, fumen->Identifier,
                                                                 GameRequest::PlayEntryMode::Free);
    if (!started.IsSuccess()) throw Error(started.Message);
    co_return Request::PlayCommand{
        .Fumen = fumen, .Session = started.Contents, .PlayCategory = MusicPlayCategory::Unlimited};
}

Task<Request::MultiPlayCommand> OpenMatch(Record<Music> song, PlayDifficulty difficulty) {
    const auto fumen = ChartOf(song, difficulty);
    // The seat comes before the start, whose request names the room.
    const MultiplayRoom room = co_await TakeSeat(song);
    const auto started = co_await GameRequest::Stage::StartMultiStage(
        song->Identifier, fumen->Identifier, room.Identifier, GameRequest::PlayEntryMode::Action);
    if (!started.IsSuccess()) throw Error(started.Message);
    co_return Request::MultiPlayCommand{fumen, started.Contents, MusicPlayCategory::Arcade, room};
}

// This is no coroutine: the scenes end during the call itself, not when the returned task is
// awaited.
Task<> TakeShortcut() {
    Scenes::EndAllButResident();
    return ChangeScene(nullptr, EnterChart);
}

}  // namespace Zentile
