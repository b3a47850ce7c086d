#pragma once

#include <optional>
#include <string>
#include <tuple>
#include <vector>

#include "core/util/SerializableGuid.h"
#include "engine/base/Errors.h"
#include "engine/time/DateTime.h"
#include "matching/wire/MessagePackReader.h"
#include "matching/wire/MessagePackWriter.h"

namespace MatchingPlay {

/// How a type travels: a specialisation has `Serialize(writer, value)` and `Deserialize(reader)`, which
/// throws `Engine::FormatError`. The compiler finds it, so a type without one cannot be sent by mistake.
template <class T>
struct Formatter;

template <class T>
void Serialize(MessagePackWriter& writer, const T& value) {
    Formatter<T>::Serialize(writer, value);
}

template <class T>
T Deserialize(MessagePackReader& reader) {
    return Formatter<T>::Deserialize(reader);
}

/// The value of a request without arguments, and of a reply without a result.
struct Nil {};

template <>
struct Formatter<Nil> {
    static void Serialize(MessagePackWriter& writer, const Nil& value);
    static Nil Deserialize(MessagePackReader& reader);
};

template <>
struct Formatter<bool> {
    static void Serialize(MessagePackWriter& writer, bool value);
    static bool Deserialize(MessagePackReader& reader);
};

template <>
struct Formatter<int> {
    static void Serialize(MessagePackWriter& writer, int value);
    static int Deserialize(MessagePackReader& reader);
};

template <>
struct Formatter<float> {
    static void Serialize(MessagePackWriter& writer, float value);
    static float Deserialize(MessagePackReader& reader);
};

/// A text travels as a string. Nil reads as the empty text.
template <>
struct Formatter<std::string> {
    static void Serialize(MessagePackWriter& writer, const std::string& value);
    static std::string Deserialize(MessagePackReader& reader);
};

/// A GUID travels as a text of 32 digits with four hyphens. One without hyphens is read too.
template <>
struct Formatter<Zentile::SerializableGuid> {
    static void Serialize(MessagePackWriter& writer, const Zentile::SerializableGuid& value);
    static Zentile::SerializableGuid Deserialize(MessagePackReader& reader);
};

/// A date travels as two values: the local clock's reading as a timestamp, and the offset from UTC in
/// minutes.
template <>
struct Formatter<Engine::DateTime> {
    static void Serialize(MessagePackWriter& writer, const Engine::DateTime& value);
    static Engine::DateTime Deserialize(MessagePackReader& reader);
};

/// An enumeration travels as its number. Any number is read, whether it is a member or not.
template <class Enum>
    requires std::is_enum_v<Enum>
struct Formatter<Enum> {
    static void Serialize(MessagePackWriter& writer, Enum value) {
        writer.WriteInteger(static_cast<int>(value));
    }
    static Enum Deserialize(MessagePackReader& reader) {
        return static_cast<Enum>(Formatter<int>::Deserialize(reader));
    }
};

template <class T>
struct Formatter<std::optional<T>> {
    static void Serialize(MessagePackWriter& writer, const std::optional<T>& value) {
        if (value) {
            Formatter<T>::Serialize(writer, *value);
        } else {
            writer.WriteNil();
        }
    }

    static std::optional<T> Deserialize(MessagePackReader& reader) {
        if (reader.TryReadNil()) return std::nullopt;
        return Formatter<T>::Deserialize(reader);
    }
};

/// A list travels as an array. Nil reads as the empty list.
template <class T>
struct Formatter<std::vector<T>> {
    static void Serialize(MessagePackWriter& writer, const std::vector<T>& list) {
        writer.WriteArrayHeader(list.size());
        for (const T& element : list) Formatter<T>::Serialize(writer, element);
    }

    static std::vector<T> Deserialize(MessagePackReader& reader) {
        std::vector<T> list;
        if (reader.TryReadNil()) return list;
        for (std::size_t left = reader.ReadArrayHeader(); left > 0; --left)
            list.push_back(Formatter<T>::Deserialize(reader));
        return list;
    }
};

/// Reads an array whose elements go by their index, and which a peer of another version may make shorter or
/// longer.
class IndexedReader {
public:
    explicit IndexedReader(MessagePackReader& reader) : _reader(reader), _left(reader.ReadArrayHeader()) {}

    /// Reads the next element. Past the array's end it gives a default T.
    template <class T>
    T Next() {
        if (_left == 0) return T{};
        --_left;
        return Deserialize<T>(_reader);
    }

    void SkipNext();
    void SkipRest();

private:
    MessagePackReader& _reader;
    std::size_t _left;
};

/// A tuple travels as an array. It holds the arguments of a method that has several.
template <class... Elements>
struct Formatter<std::tuple<Elements...>> {
    static void Serialize(MessagePackWriter& writer, const std::tuple<Elements...>& values) {
        writer.WriteArrayHeader(sizeof...(Elements));
        std::apply([&](const Elements&... each) { (Formatter<Elements>::Serialize(writer, each), ...); },
                   values);
    }

    static std::tuple<Elements...> Deserialize(MessagePackReader& reader) {
        IndexedReader elements(reader);
        std::tuple<Elements...> values{elements.Next<Elements>()...};
        elements.SkipRest();
        return values;
    }
};

/// A record as an array of its `fields`, which are pointers to members; `nullptr` is an index without a
/// field. Nil reads as the empty record.
template <class Record, auto... fields>
struct RecordFormatter {
    static void Serialize(MessagePackWriter& writer, const Record& record) {
        writer.WriteArrayHeader(sizeof...(fields));
        (WriteField(writer, record, fields), ...);
    }

    static Record Deserialize(MessagePackReader& reader) {
        Record record;
        if (reader.TryReadNil()) return record;
        IndexedReader elements(reader);
        (ReadField(elements, record, fields), ...);
        elements.SkipRest();
        return record;
    }

private:
    template <class T>
    static void WriteField(MessagePackWriter& writer, const Record& record, T Record::* field) {
        Formatter<T>::Serialize(writer, record.*field);
    }
    static void WriteField(MessagePackWriter& writer, const Record&, std::nullptr_t) { writer.WriteNil(); }

    template <class T>
    static void ReadField(IndexedReader& elements, Record& record, T Record::* field) {
        record.*field = elements.Next<T>();
    }
    static void ReadField(IndexedReader& elements, Record&, std::nullptr_t) { elements.SkipNext(); }
};

}  // namespace MatchingPlay
