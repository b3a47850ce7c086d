/*
 * Looks fields up by name across the layers and remembers each entry that was asked for.
 * RefuseUnknown relies on that record, so it must run after the record's Describe.
 */
#include "engine/content/Fields.h"

#include "engine/base/TypeName.h"

#include <algorithm>

namespace Engine {

std::optional<FieldValue> Fields::Find(std::string_view name) {
    std::optional<FieldValue> last;
    for (const FieldValue& layer : _layers) {
        if (const Node* node = layer.node.Find(name)) {
            // Overridden layers are noted too, or a template's value would count as unknown once a
            // use replaces it.
            _known.push_back(node);
            last.emplace(layer.Inner(*node));
        }
    }
    return last;
}

void Fields::Fail(std::string_view name, std::string_view problem) {
    if (const auto value = Find(name)) value->node.Fail(problem);
    _layers.back().node.Fail(fmt::format("'{}' {}", name, problem));
}

Absence Fields::Unset(std::string_view name, const std::type_info& type) const {
    const Object* self = _layers.empty() ? nullptr : _layers.back().scope.self;
    return {fmt::format("the optional {} '{}' of '{}'", TypeName(type), name, self ? self->Name() : ""),
            true};
}

void Fields::RefuseUnknown() const {
    for (const FieldValue& layer : _layers) {
        for (const Node& entry : layer.node.Entries()) {
            // Compares addresses, not keys, so each layer's entry must have been found itself.
            if (std::ranges::find(_known, &entry) == _known.end()) entry.Fail("unknown field");
        }
    }
}

}  // namespace Engine
