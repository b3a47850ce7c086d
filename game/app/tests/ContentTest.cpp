#include <fmt/format.h>
#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/data/Json.h"
#include "engine/input/DoubleTapGuard.h"
#include "startup/testing/DeviceSetUp.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;

constexpr const char* kResources = "resources";

/// The resources, and every bundle but the tracks, which hold only the composer's audio.
std::vector<std::string> Stores() {
    std::vector<std::string> names = Zentile::Testing::DeviceSetUp::BundleNames();
    names.push_back(kResources);
    return names;
}

/// The resources, and every bundle with a scene, after which it is named.
std::vector<std::string> StoresOfScenes() {
    std::vector<std::string> names = Stores();
    std::erase_if(names,
                  [](const std::string& name) { return name != kResources && !name.starts_with("scene_"); });
    return names;
}

/// The node as text again, without one entry of a map.
std::string TextWithout(const Node& node, const Node& omitted) {
    if (node.IsEmpty()) return " ";
    if (node.IsScalar()) return Json(node.Text()).ToText();
    std::vector<std::string> parts;
    for (const Node& child : node.IsList() ? node.Items() : node.Entries()) {
        if (&child == &omitted) continue;
        parts.push_back((node.IsMap() ? Json(child.Key()).ToText() + ": " : "") +
                        TextWithout(child, omitted));
    }
    return fmt::format(fmt::runtime(node.IsList() ? "[{}]" : "{{{}}}"), fmt::join(parts, ",\n"));
}

bool NamesObject(const Node& value, const Node& scene) {
    if (value.IsList()) return !value.Items().empty() && NamesObject(value.Items().front(), scene);
    if (!value.IsScalar()) return false;
    const std::string first = value.Text().substr(0, value.Text().find('/'));
    return first == "." || first == ".." || std::ranges::any_of(scene.Items(), [&](const Node& root) {
               return root.Find("name")->Text() == first;
           });
}

/// Adds the fields in which the components of these objects and their descendants refer to other objects.
void ListReferences(const Node& objects, const Node& scene, std::vector<const Node*>& references) {
    for (const Node& object : objects.Items()) {
        for (const Node& entry : object.Entries()) {
            if (entry.Key() == "children") ListReferences(entry, scene, references);
            if (!std::isupper(entry.Key().front())) continue;
            for (const Node& field : entry.Entries()) {
                if (NamesObject(field, scene)) references.push_back(&field);
            }
        }
    }
}

bool TakesPresses(const Object& object) {
    const Group* group = object.Peek<Group>();
    if (!object.IsActive() || (group && !(group->IsInteractable() && group->TakesTouches()))) return false;
    return !object.Parent() || TakesPresses(*object.Parent());
}

/// Each bundle is loaded alone, so that one which leans on another without saying so is found out.
class ShippedContent : public testing::TestWithParam<std::string>, public Zentile::Testing::SceneRig {
protected:
    AssetStore& Store() {
        if (GetParam() == kResources) return Resources::Current();
        Await(Zentile::Testing::DeviceSetUp::KeepLoaded(GetParam()));
        return *AssetStore::SearchOrder().front();
    }

    /// A template may leave a required field to whoever places it.
    void Build(const Template& source) {
        Object& canvas = Object::Create("Canvas");
        canvas.Add<Canvas>();
        try {
            source.Instantiate(canvas);
        } catch (const ContentError& error) {
            EXPECT_THAT(error.what(), testing::EndsWith("is required"));
        }
        canvas.Destroy();
    }

    void Run(const std::string& sceneText) {
        App().LoadScene(sceneText);
        App().StepFrames(2);
    }

    /// Leaves of the scene what can be seen and pressed, and nobody who would act on it.
    void SilenceGame() {
        for (const Ref<Rect>& rect : FindAll<Rect>()) {
            for (Component* part : std::vector(rect->GetObject().Components())) {
                const std::string_view type = typeid(*part).name();
                if (type.find("Zentile") != type.npos && !dynamic_cast<Control*>(part)) part->Destroy();
            }
        }
    }

    /// The scene runs without any one of its references, or says that it is required.
    void TryWithoutEachReference(const Node& scene) {
        std::vector<const Node*> references;
        ListReferences(scene, scene, references);
        for (const Node* reference : references) {
            SCOPED_TRACE(fmt::format("without '{}' of line {}", reference->Key(), reference->Where().line));
            try {
                Run(TextWithout(scene, *reference));
            } catch (const ContentError& error) {
                EXPECT_THAT(error.what(),
                            testing::EndsWith(fmt::format("'{}' is required", reference->Key())));
            }
            EXPECT_THAT(TakeErrors(), testing::IsEmpty());
        }
    }
};

TEST_P(ShippedContent, DecodesAndBuilds) {
    AssetStore& store = Store();
    const std::vector<std::string> names = store.Names();
    ASSERT_FALSE(names.empty());
    for (const std::string& name : names) {
        SCOPED_TRACE(name);
        ASSERT_TRUE(store.LoadAny(name));
        if (const auto source = store.Load<Template>(name)) Build(*source);
        if (!name.ends_with(".scene")) continue;
        const std::string text(AsText(*store.Read(name)));
        Run(text);
        TryWithoutEachReference(Node::Parse(text, name, Resources::Theme()));
    }
}

using ShippedScenes = ShippedContent;

TEST_P(ShippedScenes, WhatOpensTakesNoPressBeforeItCanBeRead) {
    AssetStore& store = Store();
    for (const std::string& name : store.Names()) {
        if (!name.ends_with(".scene")) continue;
        Run(std::string(AsText(*store.Read(name))));
        SilenceGame();
        App().StepFor(1);
        std::vector<Ref<Control>> opened = FindAll<Control>();
        std::erase_if(opened, [](const auto& control) { return TakesPresses(control->GetObject()); });
        for (const Ref<Animator>& animator : FindAll<Animator>()) {
            if (animator->Controller() && animator->Controller()->FindParameter("Play"))
                animator->SetBool("Play", true);
        }
        App().Step();
        for (const Ref<Control>& control : opened) {
            if (TakesPresses(control->GetObject()))
                EXPECT_TRUE(DoubleTapGuard::Covers(control->GetObject()))
                    << name << ": " << control->GetObject().Path();
        }
        // The popups miss the sounds that were silenced with the rest.
        TakeErrors();
    }
}

INSTANTIATE_TEST_SUITE_P(Each, ShippedContent, testing::ValuesIn(Stores()),
                         [](const auto& info) { return info.param; });
INSTANTIATE_TEST_SUITE_P(Each, ShippedScenes, testing::ValuesIn(StoresOfScenes()),
                         [](const auto& info) { return info.param; });

}  // namespace
}  // namespace Zentile
