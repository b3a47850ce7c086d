#pragma once

#include "engine/content/Fields.h"

namespace Engine {

enum class PerObject { One, Several };

/// A class that content files can name.
struct RegisteredClass {
    const std::type_info& type;
    PerObject perObject;
    /// Exactly one of the two makers is set.
    std::unique_ptr<Component> (*makeComponent)() = nullptr;
    std::shared_ptr<Asset> (*makeAsset)() = nullptr;

    /// The class that was registered under that name; null for an unknown one.
    static const RegisteredClass* Find(std::string_view name);
    /// The names of all registered classes, in alphabetical order.
    static std::vector<std::string> Names();
    static void Add(const RegisteredClass& registered);
};

/// Lets content files name a component or data asset by its class's name. Define it in the class's source
/// file:
///
///     const Registration<LanePanelView> registration;
template <class T>
struct Registration {
    explicit Registration(PerObject perObject = PerObject::One) {
        RegisteredClass registered{typeid(T), perObject};
        if constexpr (std::derived_from<T, Component>) {
            registered.makeComponent = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
        } else {
            registered.makeAsset = []() -> std::shared_ptr<Asset> { return std::make_shared<T>(); };
        }
        RegisteredClass::Add(registered);
    }
};

}  // namespace Engine
