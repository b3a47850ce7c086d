#include "records/RefreshLater.h"

#include "core/scene/SystemContext.h"
#include "engine/lifetime/Services.h"
#include "engine/task/Combinators.h"
#include "net/MorvantiRequest.h"

namespace Zentile {
namespace {

using namespace Engine;
using Net::MorvantiRequest;

constexpr double kSecondsBetweenTries = 10;

struct Overdue {
    std::vector<CacheReset> caches;
    bool isCatchingUp = false;
};

Overdue& TheOverdue() {
    return Services::State<Overdue>();
}

/// A player who pays again in another scene, and sees there what the last try has cost, means it.
void ForgetActsThatWereSeen() {
    if (TheOverdue().caches.empty()) MorvantiRequest::Instance().ForgetLeftBehind();
}

void FollowScene(SceneChange change) {
    if (change.next == ActivityScene::Entry) TheOverdue().caches.clear();
    MorvantiRequest::Instance().LeaveUnansweredBehind();
    ForgetActsThatWereSeen();
}

/// Waits for the refresh of a cache, and tells whether it succeeded.
Task<bool> Succeeds(CacheReset cache, Task<bool> refresh) {
    try {
        if (!co_await refresh) co_return false;
    } catch (const std::exception&) {
        // Whatever it is, the player's own commands meet it too, and their scenes tell of it.
        co_return false;
    }
    std::erase(TheOverdue().caches, cache);
    co_return true;
}

Task<> CatchUp() {
    co_await InProcessHome();
    Overdue& overdue = TheOverdue();
    overdue.isCatchingUp = true;
    MorvantiRequest& requests = MorvantiRequest::Instance();
    while (!overdue.caches.empty()) {
        co_await Any({requests.OnReply().First(), WaitRealSeconds(kSecondsBetweenTries)});
        // Whoever got the reply may refresh the same at once.
        co_await WaitUntil([&] { return !requests.IsBusy(); });
        bool isOnline = true;
        while (isOnline && !overdue.caches.empty()) {
            const CacheReset next = overdue.caches.front();
            isOnline = co_await Succeeds(next, requests.InBackground(next));
            // One that the server always refuses must not keep the others waiting.
            if (!isOnline && std::erase(overdue.caches, next) > 0) overdue.caches.push_back(next);
        }
    }
    overdue.isCatchingUp = false;
    ForgetActsThatWereSeen();
}

}  // namespace

void StartRefreshingLater() {
    SystemContext::OnEndLoadScene().Subscribe(Process(), FollowScene);
}

bool IsOverdue(CacheReset cache) {
    return std::ranges::find(TheOverdue().caches, cache) != TheOverdue().caches.end();
}

Task<> RefreshNowOrLater(std::vector<CacheReset> caches) {
    co_await InProcessHome();
    auto next = caches.begin();
    if (!MorvantiRequest::Instance().IsLineGone()) {
        while (next != caches.end() && co_await Succeeds(*next, (*next)())) ++next;
    }
    Overdue& overdue = TheOverdue();
    std::copy_if(next, caches.end(), std::back_inserter(overdue.caches), std::not_fn(IsOverdue));
    if (!overdue.isCatchingUp && !overdue.caches.empty()) CatchUp();
}

}  // namespace Zentile
