/*
 * Turns the compiler's name for a type into a short readable one, or keeps the raw name when it
 * cannot be demangled.
 */
#include "engine/base/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace Engine {

std::string TypeName(const std::type_info& type) {
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    const std::string name = readable ? readable.get() : type.name();
    // Searches backwards from the first '<', so colons within template arguments do not count:
    // `A::B<C::D>` becomes `B<C::D>`.
    const std::size_t colon = name.rfind(':', name.find('<'));
    return colon == name.npos ? name : name.substr(colon + 1);
}

}  // namespace Engine
