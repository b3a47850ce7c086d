#include "app/Shortcut.h"

#include "assets/AssetLoader.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Resources.h"
#include "engine/object/Scenes.h"
#include "engine/task/Waits.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "records/Records.h"
#include "records/songs/FumenRecords.h"
#include "scenes/entry/DeviceAccount.h"
#include "scenes/entry/RenewalList.h"
#include "scenes/playfield/PlayFieldOptions.h"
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

Task<> EnterChart() {
    co_await SignIn();
    co_await RenewBundles();
    const PlayDifficulty difficulty = PlayFieldOptions::Current().shortcut.value();
    co_await SystemContext::Forward(Request::PlayCommand{
        .Fumen = FumenRecords::GetOfficialFumen(PlayFieldOptions::kSampleSong, difficulty)});
}

}  // namespace

Task<> TakeShortcut() {
    Scenes::EndAllButResident();
    return ChangeScene(nullptr, EnterChart);
}

}  // namespace Zentile
