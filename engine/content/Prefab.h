#pragma once

#include "engine/content/FieldValue.h"
#include "engine/content/Template.h"

namespace Engine {

/// A component's field for a template of which it makes instances: `fields.Required("row", _row)`.
///
/// Like a `Ref`, it may be none, and is then harmless: its instance is a stand-in. So a list that a late
/// reply fills after its scene has gone needs no care of its own.
class Prefab {
public:
    Prefab() = default;
    Prefab(std::shared_ptr<const Template> source) : _source(std::move(source)) {}

    explicit operator bool() const { return _source != nullptr; }

    /// Makes an instance as the last child of `parent`.
    Object& Instantiate(Object& parent) const {
        return _source ? _source->Instantiate(parent) : StandIn::For<Object>();
    }

    friend void ReadField(const FieldValue& value, Prefab& prefab) { value.Into(prefab._source); }

private:
    std::shared_ptr<const Template> _source;
};

}  // namespace Engine
