#pragma once

#include <map>
#include <optional>
#include <span>

#include "engine/base/Color.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Strings.h"
#include "engine/base/Vector2.h"
#include "engine/content/Asset.h"
#include "engine/data/Node.h"
#include "engine/object/Object.h"

namespace Engine {

class AssetStore;

/// What the names in a file refer to.
struct FieldScope {
    AssetStore* store = nullptr;
    /// The object whose component is being read; null in an asset.
    Object* self = nullptr;
    /// The roots of a scene file, or else the root of a template's instance.
    const std::vector<Object*>* sceneRoots = nullptr;
    Object* templateRoot = nullptr;
};

/// What a content file says for one field. Every mistake throws `ContentError` with file, line and name.
///
/// A new kind of field is an overload `void ReadField(const Engine::FieldValue&, Kind&)` beside that kind.
struct FieldValue {
    const Node& node;
    FieldScope scope;

    template <class T>
    void Into(T& target) const {
        ReadField(*this, target);
    }

    template <class T>
    T As() const {
        T value{};
        Into(value);
        return value;
    }

    /// A node inside this one.
    FieldValue Inner(const Node& inner) const { return {inner, scope}; }

    /// The object at a path from the top of the file ("Canvas/Title"; in a template from below its root,
    /// which itself is "/") or from the component's own object (".", "./Label", "../Icon").
    Object& ToObject() const;
    /// The asset at a path from the top of the content, with its ending.
    std::shared_ptr<Asset> ToAsset() const;

    [[noreturn]] void FailAsNo(std::string_view expected) const;
    [[noreturn]] void FailAsNo(const std::type_info& expected) const;
};

void ReadField(const FieldValue& value, bool& flag);
void ReadField(const FieldValue& value, std::string& text);
/// Reads a text of exactly one character.
void ReadField(const FieldValue& value, char32_t& character);
/// Reads `[x, y]`, or one number for both.
void ReadField(const FieldValue& value, Vector2& vector);
/// Reads `"#RRGGBB"`, `"#RRGGBBAA"`, or `[colour, alpha]`.
void ReadField(const FieldValue& value, Color& color);
/// Keeps the node unread, for what can only be understood later.
void ReadField(const FieldValue& value, Node& node);

template <class Number>
    requires std::is_arithmetic_v<Number>
void ReadField(const FieldValue& value, Number& number) {
    const std::optional<Number> parsed = ParseNumber<Number>(value.node.Text());
    if (!parsed) value.FailAsNo(std::is_integral_v<Number> ? "whole number in range" : "number");
    number = *parsed;
}

template <NamedEnum Enum>
void ReadField(const FieldValue& value, Enum& member) {
    const std::optional<Enum> parsed = ParseEnum<Enum>(value.node.Text());
    if (!parsed) value.FailAsNo(typeid(Enum));
    member = *parsed;
}

template <class T>
void ReadField(const FieldValue& value, std::optional<T>& optional) {
    if (value.node.IsEmpty()) return optional.reset();
    value.Into(optional.emplace());
}

template <class T>
void ReadField(const FieldValue& value, std::vector<T>& list) {
    list.clear();
    for (const Node& item : value.node.Items()) list.push_back(value.Inner(item).As<T>());
}

template <class T, class Order>
void ReadField(const FieldValue& value, std::map<std::string, T, Order>& table) {
    table.clear();
    for (const Node& entry : value.node.Entries()) value.Inner(entry).Into(table[entry.Key()]);
}

/// An object, or its first component that is a T, by path; `~` is none.
template <class T>
void ReadField(const FieldValue& value, Ref<T>& reference) {
    if (value.node.IsEmpty()) {
        reference = nullptr;
    } else if constexpr (std::is_same_v<T, Object>) {
        reference = value.ToObject();
    } else if (!(reference = value.ToObject().Get<T>())) {
        value.FailAsNo(typeid(T));
    }
}

/// An asset by path; `~` is none.
template <std::derived_from<Asset> T>
void ReadField(const FieldValue& value, std::shared_ptr<T>& asset) {
    if (value.node.IsEmpty()) return asset.reset();
    if (!(asset = std::dynamic_pointer_cast<T>(value.ToAsset()))) value.FailAsNo(typeid(T));
}

}  // namespace Engine
