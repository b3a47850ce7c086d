/*
 * Loads the packed game scene into a test application and drives its flow. The constructor mounts
 * the scene's bundle, loads the scene and finds the flow and session in it. Sample and With then
 * make requests, Start carries one through loading to the first playing frame, and PlayTo runs on
 * from there.
 */
#include "scenes/playfield/testing/PackedPlayField.h"

#include "assets/catalog/AssetBundleCryptoStream.h"
#include "core/model/MarkerData.h"
#include "engine/app/Installation.h"
#include "engine/base/Files.h"
#include "engine/content/SceneLoader.h"
#include "play/testing/TestField.h"
#include "scenes/playfield/PlayFieldEntrance.h"

using namespace Engine;

namespace Zentile::Testing {
namespace {

Bytes ReadServed(const std::string& path) {
    return *Files::Read(Installation::Content() / "served" / path);
}

// The play must not end with its audio: tests run it to 30 seconds over a tone this short.
Task<std::shared_ptr<Tonwel::ITonwelWaveform>> ShortSong() {
    co_return Tonwel::Testing::TestAudio::Waveform(0.1);
}

}  // namespace

PackedPlayField::PackedPlayField() {
    LaneInputConsole::Initialize();
    Mount("scene_game");
    // The scene's bundle has to be mounted by now, and the lookups below need the scene to be
    // loaded.
    SceneLoader::LoadNow("Game");
    // The tests hand the flow its request themselves.
    Scenes::FindActive<PlayFieldEntrance>()->Destroy();
    flow = Scenes::FindActive<PlayFieldFlow>();
    session = Scenes::FindActive<SessionPlayer>();
}

PlayFieldRequest PackedPlayField::Sample(PlayDifficulty difficulty) {
    const Bytes chart = ReadServed(fmt::format("songs/1/{}.txt", ToLower(*NameOf(difficulty))));
    return {.title = "夜の庭の試し弾き",
            .artist = "Zentile",
            .difficulty = difficulty,
            .chart = FumenData::Parse(AsText(chart)),
            .loadSong = ShortSong,
            .skin = Skin(48)};
}

PlayFieldRequest PackedPlayField::With(const FumenData& chart) {
    PlayFieldRequest request = Sample();
    request.chart = chart;
    return request;
}

// Identifier 48 mounts "marker_0048". The bundle stays in _bundles, so a skin should not be used
// after this field is gone.
std::shared_ptr<const IMarkerAsset> PackedPlayField::Skin(int identifier) {
    return Mount(fmt::format("marker_{:04}", identifier))
        .Load<MarkerAssetPacket>(MarkerData{.Identifier = identifier}.MarkerPath());
}

double PackedPlayField::Start(PlayFieldRequest request) {
    // A refused request ends in the Failed stage and never reaches Playing, so tests of failures
    // await Begin on the flow directly.
    app.Await(flow->Begin(std::move(request)));
    app.StepUntil([&] { return flow->CurrentStage() == PlayFieldFlow::Stage::Playing; }, 0.1);
    return app.clock.RealSeconds();
}

void PackedPlayField::PlayTo(std::int64_t position, double frame) {
    // Qualified, because the plain name would find this member and not the free function.
    Testing::PlayTo(app, *session, position, frame);
}

AssetBundle& PackedPlayField::Mount(const std::string& bundle) {
    Bytes plain = Baskel::AssetBundleCryptoStream::CipherFile(bundle, ReadServed("ab/" + bundle + ".bundle"));
    // Each bundle has its own allocation, so the returned reference stays valid when the vector
    // grows.
    return *_bundles.emplace_back(std::make_unique<AssetBundle>(*BundleArchive::Read(std::move(plain))));
}

}  // namespace Zentile::Testing
