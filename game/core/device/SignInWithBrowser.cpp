/*
 * Runs one sign-in through the browser as a coroutine. It subscribes to the signs of giving up,
 * opens the page, then checks repeatedly until there is a code or a reason to stop. The
 * subscriptions live in the coroutine's frame and end with it.
 */
#include "core/device/SignInWithBrowser.h"

#include "core/device/Intent.h"
#include "engine/app/Application.h"
#include "engine/input/Keys.h"
#include "engine/outside/UrlOpener.h"
#include "engine/platform/Platform.h"
#include "engine/stream/TimeOperators.h"
#include "engine/task/Waits.h"

namespace Zentile {

using namespace Engine;

namespace {

/// How many frames the launch address may arrive later than the focus.
constexpr int kFramesOfGrace = 10;

// The code is everything after `code=`, to the end of the address. This only looks; the address is
// cleared after the wait.
std::optional<std::string> CodeInLaunchAddress() {
    constexpr std::string_view kKey = "code=";
    const std::string redirect = Intent::GetRedirect();
    const std::size_t at = redirect.find(kKey);
    return at == redirect.npos ? std::nullopt : std::optional(redirect.substr(at + kKey.size()));
}

}  // namespace

Task<std::optional<std::string>> SignInWithBrowser(std::string url) {
    const Subscription expecting = LaunchUrl::Current().Await();
    // Declared before the subscriptions that write to it, so it outlives them.
    bool hasGivenUp = false;
    const auto giveUp = [&] { hasGivenUp = true; };
    const Stream<bool> returns = Application::Current().OnFocus().Filter(std::identity());
    const Subscription focus = DelayFrames(returns, kFramesOfGrace).Subscribe(giveUp);
    const Subscription backKey = Keys::OnBack().Subscribe(giveUp);

    const Task<bool> opening = UrlOpener::Current().Open(std::move(url));
    std::optional<std::string> code;
    co_await WaitUntil([&] {
        // A result is read only once the opening has ended; until then the browser may still
        // appear.
        const bool hasNoBrowser = !opening.IsPending() && !opening.Result();
        code = CodeInLaunchAddress();
        // A code found in the same check as a back key press still counts, as it is returned
        // either way.
        return code || hasGivenUp || hasNoBrowser;
    });
    Intent::Reset();
    // What comes next would stay hidden behind the browser.
    if (code) Services::Get<Platform>().CallForAttention();
    co_return code;
}

}  // namespace Zentile
