#pragma once

#include "engine/content/FieldValue.h"

namespace Engine {

/// Handed to `Describe`, where a component, asset or record names each field that content files may set:
///
///     void Describe(Fields& fields) override {
///         fields.Required("lane", _lane);
///         fields.Optional("highlight", _highlight);
///     }
///
/// A field's default is what the member held before. A key that no field asks for is an error.
class Fields {
public:
    /// Each layer is a map of values. Where several set a field (a template and its uses) the last holds.
    explicit Fields(std::span<const FieldValue> layers) : _layers(layers) {}

    template <class T>
    void Optional(std::string_view name, T& field) {
        if (const auto value = Find(name)) value->Into(field);
    }

    /// A reference that stays unset remembers its name, for the error of whoever awaits it.
    template <class T>
    void Optional(std::string_view name, Ref<T>& field) {
        if (const auto value = Find(name)) value->Into(field);
        if (!field) field = Ref<T>(Unset(name, typeid(T)));
    }

    template <class T>
    void Required(std::string_view name, T& field) {
        const auto value = Find(name);
        if (!value || value->node.IsEmpty()) Fail(name, "is required");
        value->Into(field);
    }

    /// An optional reference that defaults to the component of that class on the same object, if there is
    /// one.
    template <class T>
    void Beside(std::string_view name, Ref<T>& field) {
        if (const Object* self = _layers.back().scope.self) field = self->Get<T>();
        Optional(name, field);
    }

    /// The value of a field that is read by hand; none when it is not set.
    std::optional<FieldValue> Find(std::string_view name);

    /// Refuses a field that breaks a rule beyond its type. The error names the field's line, or the record's
    /// when the field is not set.
    [[noreturn]] void Fail(std::string_view name, std::string_view problem);

    /// Lets `record` read its fields, then fails at any key that it did not ask for.
    template <class Record>
    void Read(Record& record) {
        record.Describe(*this);
        RefuseUnknown();
    }

private:
    void RefuseUnknown() const;
    Absence Unset(std::string_view name, const std::type_info& type) const;

    std::span<const FieldValue> _layers;
    std::vector<const Node*> _known;
};

/// A nested record: anything with a `Describe`.
template <class Record>
    requires requires(Record& record, Fields& fields) { record.Describe(fields); }
void ReadField(const FieldValue& value, Record& record) {
    Fields({&value, 1}).Read(record);
}

}  // namespace Engine
