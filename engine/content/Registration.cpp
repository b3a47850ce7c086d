/*
 * Keeps one table of registered classes by type name for the whole process, filled by Add and read
 * by Find and Names.
 */
#include "engine/content/Registration.h"

#include <ranges>

#include "engine/base/TypeName.h"

namespace Engine {
namespace {

std::map<std::string, RegisteredClass, std::less<>>& Classes() {
    // Made on first use, so Add works even while other static objects are still being initialised.
    static std::map<std::string, RegisteredClass, std::less<>> classes;
    return classes;
}

}  // namespace

const RegisteredClass* RegisteredClass::Find(std::string_view name) {
    const auto found = Classes().find(name);
    // The pointer stays valid when more classes are added, since map entries do not move.
    return found == Classes().end() ? nullptr : &found->second;
}

std::vector<std::string> RegisteredClass::Names() {
    const auto names = std::views::keys(Classes());
    return {names.begin(), names.end()};
}

void RegisteredClass::Add(const RegisteredClass& registered) {
    const std::string name = TypeName(registered.type);
    if (!Classes().emplace(name, registered).second)
        throw InvalidOperationError("two classes are named " + name);
}

}  // namespace Engine
