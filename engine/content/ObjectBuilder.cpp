/*
 * Builds objects in two passes over one builder. Build, Apply and ApplyEntry recurse through
 * children, templates and changes, and collect in `_layers` what each description says about a
 * component. Finish then reads those layers into the components, when every path has its target. A
 * template is applied before the description that uses it, so the user's values come later and
 * win.
 */
#include "engine/content/ObjectBuilder.h"

#include <algorithm>

#include "engine/base/TypeName.h"
#include "engine/content/Template.h"

namespace Engine {
namespace {

/// The switch that every component has, beside its own fields.
struct WithEnabled {
    Component& component;

    void Describe(Fields& fields) {
        // Asking through Find also marks the key as known, so RefuseUnknown accepts it.
        if (const auto enabled = fields.Find("enabled")) component.SetEnabled(enabled->As<bool>());
        component.Describe(fields);
    }
};

// Counts only components of exactly this class, not of derived ones. With components A, B, A and
// ordinal 1, the search for A returns the third.
Component* FindExactly(const Object& object, const std::type_info& type, int ordinal) {
    for (Component* component : object.Components()) {
        if (typeid(*component) == type && ordinal-- == 0) return component;
    }
    return nullptr;
}

}  // namespace

std::vector<Object*> ObjectBuilder::BuildScene(const Node& roots, AssetStore& store) {
    ObjectBuilder builder;
    // The scope points at the builder's own list, which is still growing here but complete when
    // Finish follows paths through it.
    const FieldScope scope{.store = &store, .sceneRoots = &builder._roots};
    for (const Node& root : roots.Items()) builder.Build(builder.AddRoot(), {root, scope});
    return builder.Finish();
}

Object& ObjectBuilder::BuildInstance(const Template& source) {
    ObjectBuilder builder;
    builder.ApplyTemplate(builder.AddRoot(), source);
    return *builder.Finish().front();
}

ObjectBuilder::~ObjectBuilder() {
    // Runs to effect only when building threw, since Finish leaves the list empty.
    for (Object* unfinished : _roots) unfinished->Destroy();
}

Object& ObjectBuilder::AddRoot() {
    return *_roots.emplace_back(&Object::Draft(""));
}

std::vector<Object*> ObjectBuilder::Finish() {
    // The roots stay in the list while fields are read: scene paths start from it, and the
    // destructor needs it if a field throws.
    for (Object* root : _roots) ReadFields(*root);
    return std::exchange(_roots, {});
}

void ObjectBuilder::ReadFields(Object& object) {
    // Iterates over a copy, because a `Describe` may add components to the object.
    for (Component* component : std::vector(object.Components())) {
        WithEnabled record{*component};
        // A component that a `Describe` has just added is in no file.
        if (const auto layers = _layers.find(component); layers != _layers.end()) {
            Fields(layers->second).Read(record);
        }
    }
    for (Object* child : object.Children()) ReadFields(*child);
}

void ObjectBuilder::Build(Object& object, const FieldValue& description) {
    Apply(object, description);
    // Checked after Apply, as the name may come from the template or from the description itself.
    if (object.Name().empty()) description.node.Fail("an object needs a name");
}

void ObjectBuilder::ApplyTemplate(Object& object, const Template& source) {
    // The list holds the templates being applied right now, so a loop through other templates is
    // caught too. Using one template twice side by side is fine, as it is taken off in between.
    if (std::ranges::count(_openTemplates, &source) > 0)
        source.Document().Fail("the template contains itself");
    _openTemplates.push_back(&source);
    // Names in the template refer to its own store and to this instance, whatever file uses it.
    Build(object, {source.Document(), {.store = &source.Store(), .templateRoot = &object}});
    _openTemplates.pop_back();
}

void ObjectBuilder::Apply(Object& object, const FieldValue& description) {
    FieldValue own = description;
    own.scope.self = &object;
    // Looked up ahead of the other entries, so the template comes first wherever its key stands.
    if (const Node* path = own.node.Find("template")) {
        const auto source = own.Inner(*path).As<std::shared_ptr<Template>>();
        // An empty value reads as null without an error, so it has to be refused here.
        if (!source) path->Fail("a path is missing");
        ApplyTemplate(object, *source);
    }
    for (const Node& entry : own.node.Entries()) {
        if (entry.Key() != "template") ApplyEntry(object, own.Inner(entry));
    }
}

void ObjectBuilder::ApplyEntry(Object& object, const FieldValue& entry) {
    const std::string& key = entry.node.Key();
    if (key == "name") return object.SetName(entry.As<std::string>());
    if (key == "active") return object.SetActive(entry.As<bool>());
    if (key == "layer") return object.SetLayer(entry.As<int>());
    if (key == "set") return ApplyToDescendants(object, entry);
    if (key != "children") return ApplyComponents(object, entry);
    for (const Node& child : entry.node.Items()) Build(object.CreateChild(""), entry.Inner(child));
}

void ObjectBuilder::ApplyToDescendants(Object& object, const FieldValue& changes) {
    for (const Node& change : changes.node.Entries()) {
        const Ref<Object> descendant = object.Find(change.Key());
        if (!descendant) change.Fail("there is no such object");
        // Apply adds to what the object already has, and its name may stay as it is. The paths in
        // the change keep the scope of the file that makes it.
        Apply(*descendant, changes.Inner(change));
    }
}

void ObjectBuilder::ApplyComponents(Object& object, const FieldValue& entry) {
    const RegisteredClass* registered = RegisteredClass::Find(entry.node.Key());
    if (!registered || !registered->makeComponent) entry.node.Fail("unknown component");
    if (!entry.node.IsList()) return ApplyComponent(object, *registered, 0, entry);
    if (registered->perObject == PerObject::One) entry.node.Fail("an object can have only one");
    // The items match the existing components by position: if the template has two and the list
    // three, the first two are changed and the third is added.
    for (int ordinal = 0; const Node& item : entry.node.Items()) {
        ApplyComponent(object, *registered, ordinal++, entry.Inner(item));
    }
}

void ObjectBuilder::ApplyComponent(Object& object, const RegisteredClass& registered, int ordinal,
                                   const FieldValue& fields) {
    // It may be there already: from the template, or because another component needs it.
    Component* component = FindExactly(object, registered.type, ordinal);
    if (!component) component = &object.Attach(registered.makeComponent());
    _layers[component].push_back(fields);
    // Attaching may have brought in other components. Each gets an empty layer, so that ReadFields
    // does not skip it and a missing required field is still reported, at the entry that caused
    // it.
    for (const Component* needed : object.Components()) {
        if (_layers.contains(needed)) continue;
        // FieldValue keeps only a reference to its node, so the nodes live in a list, where growth
        // does not move them.
        const Node& empty =
            _unwritten.emplace_back(Node::Empty(TypeName(typeid(*needed)), fields.node.Where()));
        _layers[needed].push_back(fields.Inner(empty));
    }
}

}  // namespace Engine
