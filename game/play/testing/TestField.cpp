/*
 * Builds the scene that play tests run in and moves its time forward. The constructor loads the
 * field and finds its session; Load gives that session a chart, song and skin, Start also plays
 * it, and PlayTo steps frames up to a position.
 */
#include "play/testing/TestField.h"

#include "engine/content/Resources.h"

using namespace Engine;

namespace Zentile::Testing {

TestField::TestField(std::string_view above) {
    LaneInputConsole::Initialize();
    app.AddResource("Test/Marker.animator", R"(
states:
  Wait: {}
  Marker: {animate: {Group.alpha: 1, Wave/Rect.size: {0: 200, 1: 0}}}
)");
    // Doubled braces are fmt's escapes; the last {} takes `above`. When it is empty, a trailing
    // comma remains, which YAML allows in a flow list.
    app.LoadScene(fmt::format(
        "- {{name: Canvas, Canvas: {{}}, children: [{{name: Field, template: Play/Field.template}}, {}]}}",
        above));
    session = app.Find<SessionPlayer>("Canvas/Field");
    console = app.Find<LaneInputConsole>("Canvas/Field");
    session->SetThresholdMode(JudgeThresholdMode::Normal);
    app.Step();
}

void TestField::Load(std::shared_ptr<const IFumenSequence> chart) {
    const auto skin = std::make_shared<MarkerAsset>(Resources::Get<AnimatorController>("Test/Marker"),
                                                    Resources::Get<AnimatorController>("Play/JudgeEffect"));
    session->SetAsset(PlayAsset(Tonwel::Testing::TestAudio::Waveform(0.1), std::move(chart), skin));
}

double TestField::Start(std::shared_ptr<const IFumenSequence> chart) {
    Load(std::move(chart));
    session->Play();
    // Read right after Play with no frame between, so a touch at this time plus 1.95 meets the
    // song at 1950 ms.
    return app.clock.RealSeconds();
}

void TestField::PlayTo(std::int64_t position) {
    Testing::PlayTo(app, *session, position);
}

Spot TestField::Panel(int lane, Vector2 fraction) {
    return {fmt::format("Canvas/Field/Panels/Lane{}", lane), fraction};
}

std::vector<std::string> TestField::Markers() {
    std::vector<std::string> names;
    for (const Object* marker : Scenes::FindObject("Canvas/Field/Markers")->Children())
        names.push_back(marker->Name());
    return names;
}

void PlayTo(Engine::Testing::TestApplication& app, const SessionPlayer& session, std::int64_t position,
            double frame) {
    // Also ends when the play stops, or a position beyond the chart's end would loop forever.
    while (session.CurrentPosition() < position && session.IsPlaying()) {
        app.Step(std::min(frame, static_cast<double>(position - session.CurrentPosition()) / 1000));
    }
}

}  // namespace Zentile::Testing
