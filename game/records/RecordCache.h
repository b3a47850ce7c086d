#pragma once

#include <algorithm>
#include <vector>

#include "core/model/Record.h"
#include "core/resident/SingletonMonoBehaviour.h"
#include "engine/stream/Subject.h"
#include "net/api/Reply.h"

/// The one form of all record caches.
///
/// A cache is a resident component, made before the first scene from the template that has its name, and is
/// used through its static members. Its `Reset` asks the server and gives true once the content has been
/// replaced and published. A refusal, a failed request and a reply without its data give false and change
/// nothing; a list that may be empty is so when the reply leaves it out. What the command throws fails the
/// task. A cache never tries again by itself, and a refresh runs to its end whatever becomes of the scene
/// that began it.
///
/// A list that is handed out by reference is the cache's own, which the next refresh replaces: copy it to
/// keep it across a wait. Look-ups give null for what is not there.
namespace Zentile {

/// The refresh of one cache, such as `PlayerProperty::Reset`.
using CacheReset = Engine::Task<bool> (*)();

/// One step of a `Reset`: hands the command's data to `take`, and tells whether there was any.
template <class T, class Take>
Engine::Task<bool> Refresh(GameRequest::Reply<T> command, Take take) {
    co_await Engine::InProcessHome();
    Net::Response<T> response = co_await command;
    if (!response.HasData) co_return false;
    take(std::move(response.Contents));
    co_return true;
}

/// A list with the stream that tells of each replacement.
template <class Item>
class PublishedList {
public:
    using List = std::vector<Item>;

    const List& Get() const { return _list; }
    /// Emits the list each time it is published. A new subscriber is not told the present one.
    Engine::Stream<List> OnChange() const { return _onChange.AsStream(); }

    /// Replacing and publishing are two steps, so that a cache of several lists has replaced all before
    /// anybody hears of one.
    void Replace(List list) { _list = std::move(list); }
    void Publish() const { _onChange.Emit(_list); }

private:
    List _list;
    Engine::Subject<List> _onChange;
};

/// Base of a cache that is one list of records from one command.
template <class Cache, class T>
class ListCache : public SingletonMonoBehaviour<Cache> {
protected:
    static PublishedList<Record<T>>& Held() { return static_cast<ListCache&>(*Cache::Instance())._held; }

    static Engine::Task<bool> ResetFrom(GameRequest::Reply<RecordList<T>> command) {
        return Refresh(std::move(command), [](RecordList<T> records) {
            Held().Replace(std::move(records));
            Held().Publish();
        });
    }

private:
    PublishedList<Record<T>> _held;
};

template <class T, class Predicate>
Record<T> FirstOf(const RecordList<T>& records, Predicate matches) {
    const auto found =
        std::ranges::find_if(records, [&](const Record<T>& record) { return matches(*record); });
    return found == records.end() ? nullptr : *found;
}

template <class T, class Identifier>
Record<T> FirstWithId(const RecordList<T>& records, const Identifier& id) {
    return FirstOf(records, [&](const T& record) { return record.Identifier == id; });
}

template <class T, class Predicate>
RecordList<T> AllOf(const RecordList<T>& records, Predicate matches) {
    RecordList<T> matching;
    for (const Record<T>& record : records) {
        if (matches(*record)) matching.push_back(record);
    }
    return matching;
}

}  // namespace Zentile
