#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "net/api/Reply.h"
#include "net/api/tests/Show.h"

namespace Zentile::GameRequest::Golden {

/// What a caller sees of a response. A bare one shows its "result" as the contents.
template <class T>
Engine::Task<Json> Observe(Reply<T> reply) {
    const Net::Response<T> response = co_await reply;
    Engine::JsonObject seen{{"result", response.Result}, {"message", response.Message}};
    if constexpr (std::is_void_v<T>) {
        seen.Put("hasData", response.Data() != nullptr);
        seen.Put("contents", response.Data() ? Json(*response.Data()) : Json());
    } else {
        seen.Put("hasData", response.HasData);
        seen.Put("contents", Show(response.Contents));
    }
    co_return seen;
}

/// Sends one command, whatever its type of contents.
struct Call : std::function<Engine::Task<Json>()> {
    template <class Send>
    Call(Send send) : function([send] { return Observe(send()); }) {}
};

/// How a key of a reply departs from the usual, which is: absent or mistyped it reads as its kind's 0, "",
/// false, [] or {}; that differs from the full reply; and an array skips an element of another kind.
enum Rule {
    Usual = 0,
    Unread = 1 << 0,    ///< It makes no difference.
    Needed = 1 << 1,    ///< Absent or mistyped, the response has no data.
    Strict = 1 << 2,    ///< Absent, the task fails with a `MissingKeyError`.
    Vital = 1 << 3,     ///< Absent or mistyped, the task fails.
    Whole = 1 << 4,     ///< An element of another kind reads as an empty one.
    Pure = 1 << 5,      ///< An element of another kind fails the task.
    IsOne = 1 << 6,     ///< A flag that only 1 sets,
    NotZero = 1 << 7,   ///< that all but 0 set,
    Positive = 1 << 8,  ///< or that all above 0 set.
};

/// The reply with one stretch of its text replaced gives the contents with one stretch replaced.
struct Variant {
    std::string inReply, becomes;
    std::string inContents, thenBecomes;
};

/// As `thenBecomes`: the task fails.
inline const std::string kFails = "fails";

/// One command. The texts are JSON with bare keys and single quotes, and the order of keys does not count.
struct Case {
    std::string command;
    Call call;
    std::string params = "{}";
    /// The "result" of a full reply. Empty for a command that hands the bare response on.
    std::string reply;
    /// What `Show` gives for it. Empty for a command that never has data.
    std::string contents;
    /// What `Show` gives without data.
    std::string failure = "null";
    /// By the name of the key, at any depth.
    std::map<std::string, int> rules;
    std::vector<Variant> variants;
    /// For the command that takes its message from the data.
    std::string message;
};

/// Every command of the game server.
const std::vector<Case>& Cases();

}  // namespace Zentile::GameRequest::Golden
