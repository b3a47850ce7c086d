#include "app/Shortcut.h"

#include "assets/AssetLoader.h"
#include "audio/songs/SoundAssetPool.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Resources.h"
#include "engine/object/Scenes.h"
#include "engine/task/Waits.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "net/api/Stage.h"
#include "records/Records.h"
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
    const auto work = co_await AssetLoader::PublishRenewalDownload(RenewalList(*packet));
    if (!co_await work->Run()) throw Error("the bundles cannot be fetched");
}

/// In the `Unlimited` category, which costs no stamina and lets the chart be played again at once.
Task<Request::PlayCommand> OpenSession(Record<Music> song, PlayDifficulty difficulty) {
    if (!SoundAssetPool::IsDownloaded(song)) co_await SoundAssetPool::Download(song);
    const auto fumen = FumenRecords::GetOfficialFumen(song->Identifier, difficulty);
    const auto started = co_await GameRequest::Stage::StartStage(song->Identifier, fumen->Identifier,
                                                                 GameRequest::PlayEntryMode::Free);
    if (!started.IsSuccess()) throw Error(started.Message);
    co_return Request::PlayCommand{
        .Fumen = fumen, .Session = started.Contents, .PlayCategory = MusicPlayCategory::Unlimited};
}

Task<> EnterChart() {
    co_await SignIn();
    co_await RenewBundles();
    const Record<Music> song = MusicRecords::Get(PlayOptions::kSampleSong);
    if (!song) throw Error("the service has no sample song");
    co_await SystemContext::Forward(co_await OpenSession(song, PlayOptions::Current().shortcut.value()));
}

}  // namespace

Task<> TakeShortcut() {
    Scenes::EndAllButResident();
    return ChangeScene(nullptr, EnterChart);
}

}  // namespace Zentile
