#include "core/device/SignInCode.h"

#include "core/device/Intent.h"
#include "engine/app/Application.h"
#include "engine/stream/TimeOperators.h"
#include "engine/task/Waits.h"

namespace Zentile {

using namespace Engine;

namespace {

/// How many frames the launch address may arrive later than the focus.
constexpr int kFramesOfGrace = 10;

/// Takes the code from the launch address. The address is forgotten, or a code that the server rejects would
/// be found again for ever.
std::optional<std::string> TakeCode() {
    constexpr std::string_view kKey = "code=";
    const std::string redirect = Intent::GetRedirect();
    const std::size_t at = redirect.find(kKey);
    if (at == redirect.npos) return std::nullopt;
    Intent::Reset();
    return redirect.substr(at + kKey.size());
}

}  // namespace

Task<std::optional<std::string>> AwaitSignInCode() {
    const Stream<bool> returns = Application::Current().OnFocus().Filter(std::identity());
    bool isUserCanceled = false;
    const Subscription watch = DelayFrames(returns, kFramesOfGrace).Subscribe([&] { isUserCanceled = true; });
    std::optional<std::string> code;
    co_await WaitUntil([&] {
        code = TakeCode();
        return code || isUserCanceled;
    });
    co_return code;
}

}  // namespace Zentile
