#include "engine/canvas/Card.h"
#include "engine/canvas/Drawing.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/layout/LinearLayout.h"
#include "engine/content/Resources.h"
#include "engine/content/SceneLoader.h"
#include "engine/testing/Measurement.h"
#include "engine/testing/TestApplication.h"
#include "engine/text/Text.h"

namespace Engine::Testing {
namespace {

/// Rows of ten objects: a layout with pictures and labels in it.
void AddRestingObjects(Object& canvas, int count) {
    for (int row = 0; row < count / 10; ++row) {
        Object& line = canvas.CreateChild("Row");
        line.Add<HorizontalLayout>();
        for (int i = 0; i < 6; ++i) line.CreateChild("Picture").Add<Image>();
        for (int i = 0; i < 3; ++i) line.CreateChild("Label").Add<Text>().SetText("楽曲");
    }
}

double SecondsOfRestingFrames(int objects) {
    TestApplication app;
    app.LoadScene("- {name: Canvas, Canvas: {}}");
    AddRestingObjects(*Scenes::FindObject("Canvas"), objects);
    return SecondsOf([&] { app.StepFrames(1000); });
}

/// The specimen with 300 turned, blended sprites over it, of two kinds that take turns.
double SecondsOfBusyPicture() {
    TestApplication app;
    SceneLoader::LoadNow("Specimen");
    for (int i = 0; i < 300; ++i) {
        Image& spark = Scenes::FindObject("Canvas")->CreateChild("Spark").Add<Image>();
        spark.SetSprite(Resources::Get<Sprite>(i % 2 ? "Ui/Ring" : "Ui/Glow"));
        spark.SetColor({1, 1, 1, 0.5f});
        Rect& rect = spark.GetRect();
        const Vector2 place{(i % 15 + 0.5f) / 15, (i / 15 + 0.5f) / 20};
        rect.SetAnchors(place, place);
        rect.SetSize({96, 96});
        rect.SetRotation(static_cast<float>(i));
    }
    app.Step();
    const Card& empty = Object::Create("Empty").Add<Card>();
    return SecondsOf([&] {
        Drawing::Present();
        // Reading a pixel that is drawn later makes the renderer finish its work.
        Drawing::TakePicture(empty, 1, 1);
    });
}

const Measurement idle{"engine.idle", "ratio",
                       [] { return SecondsOfRestingFrames(2000) / SecondsOfRestingFrames(0); }};
const Measurement draw{"engine.draw", "ms", [] { return 1000 * SecondsOfBusyPicture(); }};

}  // namespace
}  // namespace Engine::Testing
