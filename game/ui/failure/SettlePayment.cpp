#include "ui/failure/SettlePayment.h"

#include "core/util/TaskExtend.h"

namespace Zentile {

using namespace Engine;

Task<> RefreshAfterPayment(std::vector<CacheReset> caches, std::function<Task<>()> tell) {
    for (const CacheReset reset : caches) {
        if (tell) {
            co_await TaskExtend::PromiseSucceessful(reset, tell);
        } else {
            co_await reset();
        }
    }
}

Task<> RefreshAfterDoubt(std::vector<CacheReset> caches) {
    for (const CacheReset reset : caches) {
        const Task<bool> refresh = reset();
        // When one cannot be had, the others would only keep the player waiting.
        if (co_await FailureOf(refresh) || !refresh.Result()) co_return;
    }
}

}  // namespace Zentile
