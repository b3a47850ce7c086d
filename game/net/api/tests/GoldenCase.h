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

/// How a key of a reply departs from the usual. Usually its value shows in the contents; absent or of another
/// type it reads as 0, "", false, [] or {}; and an array skips the elements that are of another type.
enum Rule {
    Usual = 0,
    Ignored = 1 << 0,           ///< The value makes no difference.
    NoDataIfUnusable = 1 << 1,  ///< When it is absent or of another type, the response has no data,
    FailsIfUnusable = 1 << 2,   ///< or the task fails.
    FailsIfAbsent = 1 << 3,     ///< When it is absent, the task fails with a `MissingKeyError`.
    KeepsStrays = 1 << 4,       ///< An element of another type reads as an empty one,
    FailsAtStrays = 1 << 5,     ///< or fails the task.
    TrueIfOne = 1 << 6,         ///< A number that is a flag: only 1 sets it,
    TrueUnlessZero = 1 << 7,    ///< or all but 0,
    TrueIfPositive = 1 << 8,    ///< or all above 0.
    MayBeLeftOut = 1 << 9,      ///< Absent or null it is empty, whatever the above says of another type,
    NullIfLeftOut = 1 << 10,    ///< or makes the contents null.
};

/// By the name of the key, at any depth of the reply.
using Rules = std::map<std::string, int>;

/// The reply with one stretch of its text replaced, and what becomes of the contents:
///
///     Replacing(R"("rest_num": 4)", R"("rest_num": 0)").Changes(R"("Count": 4)", R"("Count": 0)")
struct Replacing {
    Replacing(std::string stretch, std::string by) : inReply(std::move(stretch)), becomes(std::move(by)) {}

    /// The contents differ in one stretch, too.
    Replacing Changes(std::string stretch, std::string by) const;
    Replacing ChangesNothing() const { return *this; }
    /// The task fails.
    Replacing Fails() const;

    std::string inReply, becomes;
    std::string inContents, thenBecomes;
    bool fails = false;
};

/// One command: how it is sent, and what its caller gets. All texts are JSON, in which the order of keys does
/// not count.
///
/// Within a reply no two keys have the same value where that can be helped, so that a mix-up shows. The test
/// also damages each key of the reply by itself, and expects what `rules` says.
struct Case {
    std::string command;
    Call call;
    std::string params = "{}";
    /// The "result" of a full reply. Empty for a command that hands the bare response on.
    std::string reply;
    /// The response's contents as `Show` gives them. Empty for a command that never has data.
    std::string contents;
    /// The contents of a response without data.
    std::string failure = "null";
    /// Whether a success without a "result" has data all the same, as one with `{}` does.
    bool mayHaveNothing = false;
    Rules rules;
    std::vector<Replacing> variants;
    /// The response's message, for the command that takes it from the data.
    std::string message;
};

// The commands of each group are in the file of its name.
std::vector<Case> AccountCases();
std::vector<Case> HomeCases();
std::vector<Case> LabCases();
std::vector<Case> MusicCases();
std::vector<Case> StageCases();
std::vector<Case> StoreCases();
std::vector<Case> UserCases();

}  // namespace Zentile::GameRequest::Golden
