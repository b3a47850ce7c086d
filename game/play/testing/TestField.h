#pragma once

#include "audio/testing/TestAudio.h"
#include "engine/input/Hand.h"
#include "play/session/SessionPlayer.h"

namespace Zentile::Testing {

/// The real field, "Canvas/Field", in a test application, judged with the normal windows.
class TestField {
public:
    /// `above` is scene text for more children of the canvas, in flow style: "{name: Cover, Image: {}}".
    explicit TestField(std::string_view above = {});

    /// Sets the chart with a song and a plain skin.
    void Load(std::shared_ptr<const IFumenSequence> chart);
    /// Loads the chart and starts it. Gives the real time at which the song is at 0.
    double Start(std::shared_ptr<const IFumenSequence> chart);
    /// Runs frames, the last a shorter one, until the song stands at that position in ms or has stopped.
    void PlayTo(std::int64_t position);

    /// A spot on a lane's panel. `fraction` runs from (0, 0) at the panel's bottom left to (1, 1) at its top
    /// right.
    static Engine::Spot Panel(int lane, Engine::Vector2 fraction = {0.5f, 0.5f});
    /// The names of the markers on the field, back to front.
    static std::vector<std::string> Markers();

    Engine::Testing::TestApplication app;
    Tonwel::Testing::TestAudio audio{app};
    Engine::Ref<SessionPlayer> session;
    Engine::Ref<LaneInputConsole> console;
};

/// Runs frames of that length, the last a shorter one, until the song stands at a position in ms or has
/// stopped.
void PlayTo(Engine::Testing::TestApplication& app, const SessionPlayer& session, std::int64_t position,
            double frame = Engine::Testing::TestApplication::kFrame);

}  // namespace Zentile::Testing
