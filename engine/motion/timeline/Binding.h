#pragma once

#include "engine/content/FieldValue.h"

namespace Engine {

/// A field of a timeline that names an object by a key of the player's table `bindings`.
struct Binding {
    /// The key in the table; empty when the field is not set.
    std::string key;
    Location where;
};

inline void ReadField(const FieldValue& value, Binding& binding) {
    binding = {value.node.Text(), value.node.Where()};
}

}  // namespace Engine
