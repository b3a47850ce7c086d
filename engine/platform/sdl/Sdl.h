#pragma once

#include <SDL.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#endif

#include <fmt/core.h>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/base/Result.h"

/// What every file of this folder needs of SDL. The build lets no other folder include that library: a port
/// to another system starts, and should end, here.
namespace Engine::Sdl {

/// Why SDL's last call failed; `what` tells what that leaves us without.
inline Failure LastFailure(std::string_view what) {
    return {fmt::format("{}: {}", what, SDL_GetError())};
}

/// Passes on what SDL has made. Throws an `Error` when that is null.
template <class T>
T* Required(T* made, std::string_view what) {
    if (!made) throw Error(LastFailure(what).message);
    return made;
}

/// Keeps one of SDL's parts started.
class Subsystem {
public:
    explicit Subsystem(Uint32 flag) : _flag(SDL_InitSubSystem(flag) == 0 ? flag : 0) {}
    Subsystem(const Subsystem&) = delete;
    ~Subsystem() { SDL_QuitSubSystem(_flag); }

    /// False when the part could not be started.
    explicit operator bool() const { return _flag != 0; }

private:
    Uint32 _flag;
};

/// Graphics drivers keep some memory from their start and are unloaded without freeing it. The leak checker
/// overlooks what is allocated while one of these exists.
#if __has_feature(address_sanitizer)
using DriverStart = __lsan::ScopedDisabler;
#else
struct DriverStart {};
#endif

}  // namespace Engine::Sdl
