#pragma once

#include <string>
#include <typeinfo>

namespace Engine {

/// A class's name without its namespaces, for messages.
std::string TypeName(const std::type_info& type);

}  // namespace Engine
