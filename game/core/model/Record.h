#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <vector>

#include "core/util/SerializableGuid.h"

namespace Zentile {

/// What the server said of one song, chart, item and so on: made once, never changed, and shared by caches
/// and scenes. Null is a missing record, and `==` asks for the very same one.
template <class T>
using Record = std::shared_ptr<const T>;

template <class T>
using RecordList = std::vector<Record<T>>;

/// Makes a record of its fields: `MakeRecord<Music>({.Identifier = 7, .Name = "Seven"})`.
template <class T>
Record<T> MakeRecord(T fields) {
    return std::make_shared<const T>(std::move(fields));
}

/// The one shared record with nothing set, behind each `T::Default()`. It stands in for a missing record and
/// is told from a real one by `IsValid`.
template <class T>
Record<T> DefaultRecord() {
    static const Record<T> kDefault = MakeRecord(T{});
    return kDefault;
}

template <class T>
concept IIdentifiable = requires(const T& record) { record.Identifier; };

/// A record that groups songs or tracks: a lottery album, or an album of the music player.
template <class T>
concept IMusicAlbum = requires(const T& album) {
    { album.Identifier } -> std::same_as<const int&>;
    { album.MusicList } -> std::same_as<const std::vector<int>&>;
};

namespace IdentifiableExtend {

/// Whether a record is a real one: false for a missing record, an id of 0, and an empty text or GUID. Any
/// other kind of id is always valid.
template <IIdentifiable T>
bool IsValid(const T& record) {
    using Identifier = decltype(T::Identifier);
    if constexpr (std::same_as<Identifier, int>) return record.Identifier != 0;
    if constexpr (std::same_as<Identifier, std::string>) return !record.Identifier.empty();
    if constexpr (std::same_as<Identifier, SerializableGuid>) return record.Identifier.IsValid();
    return true;
}
template <IIdentifiable T>
bool IsValid(const std::shared_ptr<T>& record) {
    return record && IsValid(*record);
}

/// Whether both exist and have one id. A record without its text id equals none.
template <IIdentifiable A, IIdentifiable B>
bool IsEqual(const std::shared_ptr<A>& lhs, const std::shared_ptr<B>& rhs) {
    if constexpr (std::same_as<decltype(A::Identifier), std::string>) {
        if (!IsValid(lhs)) return false;
    }
    return lhs && rhs && lhs->Identifier == rhs->Identifier;
}

}  // namespace IdentifiableExtend
}  // namespace Zentile
