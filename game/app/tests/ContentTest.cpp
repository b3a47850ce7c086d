#include <gmock/gmock.h>

#include <regex>

#include "app/testing/TestGame.h"
#include "assets/AssetLoader.h"
#include "engine/canvas/Canvas.h"
#include "engine/content/Resources.h"
#include "engine/content/SceneLoader.h"
#include "engine/content/Template.h"
#include "engine/object/Scenes.h"
#include "engine/task/Waits.h"

namespace Zentile {
namespace {

using namespace Engine;

/// The game with what its first start downloads, and with no scene or bundle loaded.
class ShippedContent : public testing::Test, public Zentile::Testing::TestGame {
protected:
    ShippedContent() {
        LaunchIntoHome();
        Launch({"--no-service"});
        Scenes::EndAllButResident();
    }

    using Visit = std::function<void(AssetStore&, const std::string& name)>;

    /// Each bundle is loaded alone, so that one which leans on another without saying so is found out.
    void ForEachFile(const Visit& visit) {
        VisitFiles(Resources::Current(), visit);
        for (const Baskel::BundlePath& bundle : Baskel::AssetLoader::DownloadAssets()) {
            const auto reserved = Baskel::AssetLoader::ReserveAsync(bundle);
            RunUntil(reserved);
            VisitFiles(*AssetStore::SearchOrder().front(), visit);
        }
    }

    static void VisitFiles(AssetStore& store, const Visit& visit) {
        for (const std::string& name : store.Names()) {
            SCOPED_TRACE(name);
            visit(store, name);
        }
    }

    /// Loads a scene from its text and runs it for a moment.
    void Try(const std::string& text) {
        const std::string name = fmt::format("Trial{}", ++_trials);
        Resources::Current().Add(name + ".scene", ToBytes(text));
        SceneLoader::LoadNow(name);
        RunUntil(WaitFrames(2));
        Scenes::EndAllButResident();
    }

private:
    int _trials = 0;
};

TEST_F(ShippedContent, EveryFileDecodesAndEveryTemplateAndSceneBuilds) {
    int templates = 0;
    int scenes = 0;
    ForEachFile([&](AssetStore& store, const std::string& name) {
        ASSERT_TRUE(store.LoadAny(name));
        if (const auto source = store.Load<Template>(name)) {
            Object& canvas = Object::Create("Canvas");
            canvas.Add<Canvas>();
            source->Instantiate(canvas);
            RunUntil(NextFrame());
            canvas.Destroy();
            ++templates;
        } else if (name.ends_with(".scene")) {
            Try(std::string(AsText(*store.Read(name))));
            ++scenes;
        }
    });
    EXPECT_GE(templates, 40);
    EXPECT_GE(scenes, 4);
}

TEST_F(ShippedContent, ASceneRunsWithoutAnyOneOfItsReferencesOrSaysThatItIsRequired) {
    const std::regex reference(R"(\n +(\w+): \[?(Canvas/|\./)[^\n]*)");
    int optional = 0;
    ForEachFile([&](AssetStore& store, const std::string& name) {
        if (!name.ends_with(".scene")) return;
        const std::string text(AsText(*store.Read(name)));
        for (std::sregex_iterator line(text.begin(), text.end(), reference), end; line != end; ++line) {
            try {
                Try(std::string(text).erase(line->position(), line->length()));
                ++optional;
            } catch (const ContentError& error) {
                EXPECT_THAT(error.what(), testing::EndsWith(fmt::format("'{}' is required", line->str(1))));
            }
        }
    });
    EXPECT_GE(optional, 20);
}

}  // namespace
}  // namespace Zentile
