/*
 * Puts together a play request from the packed server files. Read tries the names, the chart and
 * the skin in separate guarded steps, and hands over LoadSong uncalled, so the audio is read only
 * when the scene asks for it. LoadSkin finds its bundle through the asset catalog and returns a
 * pointer that keeps this bundle loaded.
 */
#include "scenes/playfield/SamplePlay.h"

#include "assets/catalog/AssetBundleCryptoStream.h"
#include "assets/catalog/AssetPathResolver.h"
#include "audio/playback/TonwelWaveform.h"
#include "core/model/MarkerData.h"
#include "core/storage/StorageCipher.h"
#include "core/util/Parser.h"
#include "engine/app/Installation.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/content/AssetBundle.h"
#include "engine/task/Workers.h"

using namespace Engine;

namespace Zentile::SamplePlay {
namespace {

constexpr int kSong = 1;
constexpr int kSkin = 48;

std::filesystem::path Served() {
    return Installation::Content() / "served";
}

std::string ReadText(const std::filesystem::path& path) {
    const Bytes file = *Files::Read(path);
    return {file.begin(), file.end()};
}

void ReadNames(PlayFieldRequest& request) {
    const Json list = Json::Parse(ReadText(Served() / "songs/songs.json")).value_or(Json());
    for (const Json& entry : Parser::ParseElement<JsonArray>(list)) {
        const Parser song(entry);
        // The loop does not stop at a match: if the id came twice the later entry would win, and
        // without a match both names stay empty.
        if (song.Int("id") != kSong) continue;
        request.title = song.Text("title");
        request.artist = song.Text("artist");
    }
}

std::string ReadChart(PlayDifficulty difficulty) {
    return ReadText(Served() / fmt::format("songs/{}/{}.txt", kSong, ToLower(NameOf(difficulty).value_or(""))));
}

Task<std::shared_ptr<Tonwel::ITonwelWaveform>> LoadSong() {
    // The path, "playables/origin/1_bgm.encrypt" for song 1, and the cipher are settled on the
    // calling thread and captured by value. Reading, deciphering and decoding, the slow steps, run
    // on a worker.
    return Workers::Run([path = Served() / fmt::format("playables/origin/{}_bgm.encrypt", kSong),
                         cipher = StorageCipher::Configured()]() -> std::shared_ptr<Tonwel::ITonwelWaveform> {
        return Tonwel::TonwelWaveform::CreateFromVorbis(*cipher.Decipher(*Files::Read(path)));
    });
}

// The catalog translates an asset path into the bundles that hold it, and the first one is taken.
// A catalog that did not load and a path it does not list end in the same error.
std::shared_ptr<AssetBundle> OpenBundleOf(const std::string& assetPath) {
    Baskel::AssetPathResolver catalog(Served() / "ab");
    const bool hasCatalog = catalog.Reload(Served() / "ab" / Baskel::kCatalogFileName);
    const std::vector<Baskel::CatalogEntry> entries = catalog.Resolve(assetPath);
    if (!hasCatalog || entries.empty()) throw FileLoadError(assetPath + " is in no packed bundle");
    Bytes file = *Files::Read(catalog.ResolveRuntimePath(*entries[0]));
    // The bundle's name goes in with its bytes, so the name must be that of the very entry the
    // file was read for.
    return std::make_shared<AssetBundle>(
        *BundleArchive::Read(Baskel::AssetBundleCryptoStream::CipherFile(entries[0]->bundleName, std::move(file))));
}

}  // namespace

PlayFieldRequest Read(PlayDifficulty difficulty, bool isAuto) {
    PlayFieldRequest request{.difficulty = difficulty, .loadSong = LoadSong, .isAuto = isAuto};
    // Each read has a guard of its own, so a song list that cannot be read does not keep the skin
    // from being tried.
    Log::Guarded("Reading the song list", [&] { ReadNames(request); });
    Log::Guarded("Reading the chart", [&] { request.chartText = ReadChart(difficulty); });
    Log::Guarded("Reading the marker skin", [&] { request.skin = LoadSkin(kSkin); });
    return request;
}

std::shared_ptr<const IMarkerAsset> LoadSkin(int identifier) {
    const std::string path = MarkerData{.Identifier = identifier}.MarkerPath();
    const std::shared_ptr<AssetBundle> bundle = OpenBundleOf(path);
    const auto packet = bundle->Load<MarkerAssetPacket>(path);
    // This must be checked before the return: a pointer made from the bundle and a null packet
    // would own something and yet point to nothing.
    if (!packet) throw FileLoadError(path + " is no marker skin");
    // The bundle owns the packet, and the pointer owns the bundle.
    return {bundle, packet.get()};
}

}  // namespace Zentile::SamplePlay
