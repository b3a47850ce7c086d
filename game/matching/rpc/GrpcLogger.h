#pragma once

#include <string>

#include "engine/base/Log.h"
#include "engine/stream/Subject.h"

namespace MatchingPlay {

/// The log of the hub client. Warnings and errors are streams, so that a scene can act on them. Main thread
/// only.
class GrpcLogger {
public:
    Engine::Stream<std::string> OnError() const { return _onError.AsStream(); }
    Engine::Stream<std::string> OnWarning() const { return _onWarning.AsStream(); }

    void Debug(const std::string& message) const;
    void Info(const std::string& message) const;
    /// Emits on `OnWarning`, then writes to the engine's log.
    void Warning(const std::string& message) const;
    void Warning(const std::exception& exception, const std::string& message) const;
    /// Emits on `OnError` and writes nothing.
    void Error(const std::string& message) const;
    void Error(const std::exception& exception, const std::string& message) const;

    // These overloads take a format pattern and its arguments. The one of `Debug` drops its message.

    template <class First, class... Rest>
    void Debug(fmt::format_string<const First&, const Rest&...>, const First&, const Rest&...) const {}

    template <class First, class... Rest>
    void Info(fmt::format_string<const First&, const Rest&...> pattern, const First& first,
              const Rest&... rest) const {
        Info(fmt::format(pattern, first, rest...));
    }

    template <class First, class... Rest>
    void Warning(fmt::format_string<const First&, const Rest&...> pattern, const First& first,
                 const Rest&... rest) const {
        Warning(fmt::format(pattern, first, rest...));
    }

    template <class First, class... Rest>
    void Error(fmt::format_string<const First&, const Rest&...> pattern, const First& first,
               const Rest&... rest) const {
        Error(fmt::format(pattern, first, rest...));
    }

private:
    Engine::Subject<std::string> _onError;
    Engine::Subject<std::string> _onWarning;
};

}  // namespace MatchingPlay
