/*
 * Brings a device to a playable state through the game's own network and asset calls. `SignIn`
 * comes first when the device may have no account, `FetchBundles` then gets the catalogue and the
 * files it lists, and `PlaceSongs` needs the records filled, since it walks the playable songs.
 * Failed responses pass through `DataOf`, which turns them into exceptions.
 */
#include "startup/testing/DeviceSetUp.h"

#include "assets/AssetLoader.h"
#include "audio/songs/Obfuscated.h"
#include "engine/app/Application.h"
#include "engine/setup/Installation.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "net/api/Account.h"
#include "records/songs/MusicRecords.h"

namespace Zentile::Testing::DeviceSetUp {
namespace {

using namespace Engine;
using Baskel::AssetLoader;
using Baskel::BundlePathCategory;
namespace Account = GameRequest::Account;

template <class T>
T DataOf(const Net::Response<T>& response) {
    if (!response.HasData) throw Error("the device cannot be set up: " + response.Message);
    return response.Contents;
}

std::vector<Baskel::BundlePath> PackedBundles() {
    std::vector<Baskel::BundlePath> bundles;
    for (const std::string& name : BundleNames()) bundles.emplace_back(name, BundlePathCategory::BundleName);
    return bundles;
}

}  // namespace

Task<Credentials> Register() {
    const SerializableGuid device = DataOf(co_await Account::IssueDeviceID());
    const GameRequest::AccountData account = DataOf(co_await Account::Regist("", "", "", ""));
    co_return Credentials{account.Identifier, account.Token, device.ToString()};
}

Task<> SignIn() {
    // The new account is written to the file before the sign-in below, which is handed no
    // credentials of its own.
    if (Net::AccountFile::IsEmpty()) {
        const Credentials own = co_await Register();
        Net::AccountFile::Reset(own.player, own.token, own.device).OrThrow();
    }
    DataOf(co_await Account::SignIn({}));
}

std::vector<std::string> BundleNames() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(Installation::Content() / "served/ab")) {
        const std::string name = file.path().stem();
        // The stem drops the extension, so "track_5.bundle" is tested as "track_5" and left out.
        if (file.path().extension() == ".bundle" && !name.starts_with("track_")) names.push_back(name);
    }
    return names;
}

Task<> FetchBundles() {
    if (!co_await AssetLoader::ReloadAsync(NetworkService::Service().ExternalContentServer))
        throw Error("the catalogue of bundles cannot be fetched");
    const auto work = co_await AssetLoader::PublishRenewalDownload(PackedBundles());
    if (!co_await work->Run()) throw Error("the bundles cannot be fetched");
}

// The name is taken by value because the coroutine still needs it after it has been suspended,
// when a caller's temporary may be gone.
Task<> KeepLoaded(std::string bundle) {
    auto loaded = co_await AssetLoader::ReserveAsync({bundle, BundlePathCategory::BundleName});
    if (loaded.Count() == 0) throw Error("the bundle '" + bundle + "' cannot be loaded");
    Process().Keep(Subscription::Holding(std::move(loaded)));
}

void PlaceSongs() {
    const std::filesystem::path folder = Application::Current().PersistentFolder() / "Sounds";
    std::filesystem::create_directories(folder);
    for (const Record<Music>& song : MusicRecords::PlayableMusics()) {
        for (const std::string_view kind : {"bgm", "preview"}) {
            const std::string name = fmt::format("{}_{}.encrypt", song->Identifier, kind);
            // Passing an error code keeps the call from throwing when a restart on the same folder
            // finds the link in place. For song 12 the target is "12_bgm.encrypt", while the
            // link's name is derived from that.
            std::error_code isThereAlready;
            std::filesystem::create_symlink(Installation::Content() / "served/playables/origin" / name,
                                            folder / *Obfuscated{name}.Content(), isThereAlready);
        }
    }
}

}  // namespace Zentile::Testing::DeviceSetUp
