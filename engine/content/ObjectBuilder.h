#pragma once

#include <list>
#include <unordered_map>

#include "engine/content/Registration.h"

namespace Engine {

class Template;

/// Turns the text of a scene or template into draft objects: first all objects and components, then all
/// fields, so that references may point forwards. When it throws, nothing of what it built remains.
class ObjectBuilder {
public:
    static std::vector<Object*> BuildScene(const Node& roots, AssetStore& store);
    static Object& BuildInstance(const Template& source);

private:
    /// What the files say about one component, the innermost template first.
    using Layers = std::vector<FieldValue>;

    ObjectBuilder() = default;
    ~ObjectBuilder();

    Object& AddRoot();
    std::vector<Object*> Finish();
    void ReadFields(Object& object);

    void Build(Object& object, const FieldValue& description);
    void ApplyTemplate(Object& object, const Template& source);
    void Apply(Object& object, const FieldValue& description);
    void ApplyEntry(Object& object, const FieldValue& entry);
    void ApplyToDescendants(Object& object, const FieldValue& changes);
    void ApplyComponents(Object& object, const FieldValue& entry);
    void ApplyComponent(Object& object, const RegisteredClass& registered, int ordinal,
                        const FieldValue& fields);

    std::vector<Object*> _roots;
    std::unordered_map<const Component*, Layers> _layers;
    /// Empty descriptions for the components that are there only because another needs them.
    std::list<Node> _unwritten;
    std::vector<const Template*> _openTemplates;
};

}  // namespace Engine
