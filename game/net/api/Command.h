#pragma once

#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/util/Parser.h"
#include "net/api/Reply.h"

/// The one form of all commands, for the modules alone: a name, its parameters, and a reader.
///
/// A reader takes a `Parser` over the reply's "result" and gives the contents. Where the data may be lacking
/// it gives them in an optional. It runs when the reply has come, so it must own what it captures.
namespace Zentile::GameRequest {

/// Sends a command whose reply is not read; the functions below send theirs through it. One that pays for
/// something, gives something or makes something must be named in `Acts.h`. Otherwise it counts twice when
/// the player tries again for lack of an answer.
Reply<> Send(std::string_view name, Engine::JsonObject params = {});

/// Whether the same act was sent before and got no answer, so that `Send` would repeat that one.
bool IsUnanswered(std::string_view name, Engine::JsonObject params);

/// The response as `read` finds its data in `result`; `failure` takes the place of data that is refused or
/// lacking.
template <class T, class Read>
Net::Response<T> Convert(const Net::Response<>& response, Parser result, Read read, T failure = {}) {
    if (result) {
        // Whether `read` gives the contents or an optional of them, this makes it one optional.
        if (auto contents = std::optional(read(result))) return {std::move(*contents), response};
    }
    return Net::Response<T>::WithoutData(std::move(failure), response);
}

/// Sends a command and has `read` make the contents of its data. `name` is not used after the wait begins.
template <class T, class Read>
Reply<T> Ask(std::string_view name, Engine::JsonObject params, Read read, T failure = {}) {
    const Net::Response<> response = co_await Send(name, std::move(params));
    co_return Convert(response, response.Data(), std::move(read), std::move(failure));
}

// A server may leave out what says nothing: a list without elements, a zero, and a "result" that would hold
// only such. It may also send null in its place. The functions below read that as nothing, and so as a
// success. What nobody can be without, such as the songs, is read with `Ask` and `RequiredListIn`.

/// The object under a key, or an empty one when nothing stands there; none when something else does. An empty
/// array is an empty object, which some servers cannot tell from one.
Parser ObjectIn(Parser parent, std::string_view key);

/// Sends a command as `Ask` does, for data of which there may be none.
template <class T, class Read>
Reply<T> AskIfAny(std::string_view name, Engine::JsonObject params, Read read) {
    const Net::Response<> response = co_await Send(name, std::move(params));
    const Parser result = response.IsSuccess() ? ObjectIn(*response.Contents, "result") : Parser();
    co_return Convert<T>(response, result, std::move(read));
}

/// Whether a list stands under the key, or nothing.
bool MayBeList(Parser parent, std::string_view key);

/// What `read` makes of each object of an array, or the empty list when nothing stands there; none when
/// something else does.
template <class Read>
auto ListIn(Parser parent, std::string_view key, Read read) {
    return MayBeList(parent, key) ? std::optional(parent.Objects(key, read)) : std::nullopt;
}

/// Does the same with every element, where one that is no object is read like an empty one.
template <class Read>
auto WholeListIn(Parser parent, std::string_view key, Read read) {
    return MayBeList(parent, key) ? std::optional(parent.Elements(key, read)) : std::nullopt;
}

/// What `read` makes of each object of an array; none when there is no such array.
template <class Read>
auto RequiredListIn(Parser parent, std::string_view key, Read read) {
    return parent.HasArray(key) ? std::optional(parent.Objects(key, read)) : std::nullopt;
}

/// The readers of a list of objects that stands directly in "result". `key` must be a literal, as below.
template <class Read>
auto List(std::string_view key, Read read) {
    return [=](Parser result) { return ListIn(result, key, read); };
}
template <class Read>
auto RequiredList(std::string_view key, Read read) {
    return [=](Parser result) { return RequiredListIn(result, key, read); };
}

/// The readers of a single key.
inline auto Int(std::string_view key) {
    return [key](Parser result) { return result.Int(key); };
}
inline auto Text(std::string_view key) {
    return [key](Parser result) { return result.Text(key); };
}
inline auto Guid(std::string_view key) {
    return [key](Parser result) { return result.Guid(key); };
}

/// Sends a command whose data is one list of objects, which may be empty.
template <class Read, class Items = std::vector<std::invoke_result_t<Read&, Parser>>>
Reply<Items> AskList(std::string_view name, Engine::JsonObject params, std::string_view key, Read read) {
    return AskIfAny<Items>(name, std::move(params), List(key, read));
}

/// Sends a command for a list without which the caller keeps what it has. `read` makes the list of "result";
/// the contents are none when nothing stands under the key.
template <class Read, class Items = std::invoke_result_t<Read&, Parser>>
Reply<std::optional<Items>> AskListIfGiven(std::string_view name, std::string_view key, Read read) {
    return AskIfAny<std::optional<Items>>(name, {}, [=](Parser result) {
        std::optional<std::optional<Items>> contents;
        if (MayBeList(result, key)) contents.emplace();
        if (result.HasArray(key)) contents->emplace(read(result));
        return contents;
    });
}

/// A parameter that is an array of what `write` makes of each item.
template <class Items, class Write>
Engine::JsonArray ArrayOf(const Items& items, Write write) {
    Engine::JsonArray array;
    for (const auto& item : items) array.emplace_back(write(item));
    return array;
}

/// Ids are sent as objects of one key: `[{"id": 1}, {"id": 2}]`.
Engine::JsonArray IdList(const std::string& key, std::span<const int> identifiers);

/// The parameters that describe this device.
Engine::Json PlatformParam();
Engine::Json OsVersionParam();

}  // namespace Zentile::GameRequest
