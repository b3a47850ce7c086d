#pragma once

#include "audio/testing/TestAudio.h"
#include "engine/content/AssetBundle.h"
#include "play/chart/FumenData.h"
#include "scenes/playfield/PlayFieldFlow.h"

namespace Zentile::Testing {

/// The play field's scene in a test application, with the bundles, charts and songs that the build has
/// packed.
class PackedPlayField {
public:
    PackedPlayField();

    /// The first song, with a short tone in place of its audio.
    PlayFieldRequest Sample(PlayDifficulty difficulty = PlayDifficulty::Basic);
    /// The same with another chart.
    PlayFieldRequest With(const FumenData& chart);
    std::shared_ptr<const IMarkerAsset> Skin(int identifier);

    /// Runs frames until the song has just started. Gives the real time at which it did.
    double Start(PlayFieldRequest request);
    /// Runs frames, the last a shorter one, until the song stands at that position in ms.
    void PlayTo(std::int64_t position, double frame = Engine::Testing::TestApplication::kFrame);

    Engine::Testing::TestApplication app;
    Tonwel::Testing::TestAudio audio{app};
    Engine::Ref<PlayFieldFlow> flow;
    Engine::Ref<SessionPlayer> session;

private:
    Engine::AssetBundle& Mount(const std::string& bundle);

    std::vector<std::unique_ptr<Engine::AssetBundle>> _bundles;
};

}  // namespace Zentile::Testing
