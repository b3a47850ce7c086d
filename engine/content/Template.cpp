/*
 * Makes instances of a template under a given parent or as a root of the top scene. The task home
 * of the destination is in scope while ObjectBuilder works, and the instance is attached only once
 * it is built. InstantiateResource takes the second way.
 */
#include "engine/content/Template.h"

#include "engine/content/ObjectBuilder.h"
#include "engine/content/Resources.h"
#include "engine/object/Scenes.h"

namespace Engine {
namespace {

const AssetFormat format{".template", [](AssetFile& file) { return std::make_shared<Template>(file); }};

}  // namespace

Object& Template::Instantiate(Object& parent) const {
    // The bundle may have gone with the parent's scene, while a task of that scene runs on.
    if (parent.HasEnded()) return StandIn::For<Object>();
    const Home::Scope scope(parent.TaskHome());
    Object& instance = ObjectBuilder::BuildInstance(*this);
    instance.SetParent(parent);
    return instance;
}

Object& Template::Instantiate() const {
    const Home::Scope scope(Scenes::Top().TaskHome());
    Object& instance = ObjectBuilder::BuildInstance(*this);
    Scenes::Top().Adopt({&instance});
    return instance;
}

Object& Template::InstantiateResource(std::string_view path) {
    const auto source = Resources::Get<Template>(path);
    // Null also when the path exists but holds no template.
    if (!source) throw FileLoadError(fmt::format("the template '{}' is missing", path));
    return source->Instantiate();
}

}  // namespace Engine
