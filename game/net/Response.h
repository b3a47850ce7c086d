#pragma once

#include <optional>
#include <string>
#include <utility>

#include "engine/data/Json.h"
#include "net/StatusCode.h"

namespace Net {

template <class T = void>
struct Response;

/// `Response<>`: how one command ended, with the reply as it came.
template <>
struct Response<void> {
    /// 200 for success; else the server's "resultCode", an HTTP status or a code of the client's.
    StatusCode Result = StatusCode::OK;
    /// The text for the player; may be empty.
    std::string Message;
    /// The whole reply object. None when the request failed before a reply was decoded.
    std::optional<Engine::JsonObject> Contents;
    /// What `MorvantiRequest::Forget` takes, for an act that got no answer; else empty.
    std::string UnansweredId;

    bool IsSuccess() const { return Result == StatusCode::OK; }
    bool IsAccepted() const { return IsSuccess(); }
    /// Whether the server has said what became of the command. Without that it may have been carried out, or
    /// never have arrived.
    bool IsAnswered() const {
        return Contents && Result != StatusCode::NotImplemented && Result != StatusCode::ParseCacheError;
    }

    /// The command's data, the object under "result". Null when the command failed or the reply has none.
    const Engine::JsonObject* Data() const {
        const Engine::Json* data = IsSuccess() && Contents ? Contents->Find("result") : nullptr;
        return data ? data->As<Engine::JsonObject>() : nullptr;
    }
};

/// Whether contents say something, which a null pointer, an empty optional, an invalid id and an empty text
/// do not. An empty list does.
template <class T>
bool IsGiven(const T& contents) {
    if constexpr (std::is_same_v<T, std::string>) return !contents.empty();
    if constexpr (requires { contents.IsValid(); }) return contents.IsValid();
    if constexpr (requires { *contents; }) return static_cast<bool>(contents);
    return true;
}

/// How one command ended, with its data as model objects.
template <class T>
struct Response {
    /// A response whose `contents` were read from `response`.
    Response(T contents, const Response<>& response)
        : Result(response.Result),
          Message(response.Message),
          Contents(std::move(contents)),
          HasData(true),
          UnansweredId(response.UnansweredId) {}

    /// A response for a command that failed, or whose reply lacks the data: the contents are a default `T`.
    Response(const Response<>& response) : Response(WithoutData(T{}, response)) {}

    /// A response without data whose `contents` are a failure value other than the default `T`.
    static Response WithoutData(T contents, const Response<>& response) {
        Response failed(std::move(contents), response);
        failed.HasData = false;
        return failed;
    }

    /// Whether the server did what was asked and sent the data that was asked for. A success without its
    /// session or reward is of no use, and counts as a failure.
    bool IsSuccess() const { return IsAccepted() && HasData && IsGiven(Contents); }
    /// Whether the server did what was asked, even if the data are lacking. This is for a command that is
    /// sent for its effect, which must not be taken back or repeated.
    bool IsAccepted() const { return Result == StatusCode::OK; }

    StatusCode Result;
    std::string Message;
    T Contents;
    /// False when `Contents` is only the command's failure value. That happens under result 200 too, and
    /// whoever would replace something by the contents must not take it for an empty list.
    bool HasData;
    std::string UnansweredId;
};

}  // namespace Net
