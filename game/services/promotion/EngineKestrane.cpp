/*
 * Refreshes adverts and opens their lists by asking the plug-in questions, whose answers arrive in
 * `Receive` as named messages. A refresh runs from `BeginRefresh`, the first time by way of
 * `InitializeResult`, to `RefreshAll`, which fills a queue. `RefreshNext` then takes one advert at
 * a time, and the last answer for each calls it again until the queue is empty. The steps of
 * refreshes and openings go through `Report`, which sets the busy flag and tells the listeners.
 * Nearly all state is shared and outlives the worker, which itself holds only the advert being
 * opened.
 */
#include "services/promotion/EngineKestrane.h"

#include <algorithm>
#include <deque>

#include "engine/base/Strings.h"

namespace Zentile {

using namespace Engine;
namespace Plugin = EngineKestranePlugin;

namespace {

using Ad = EngineKestrane::Ad;
using State = EngineKestrane::State;

// Kept by `Services` and not in the worker, so adverts, settings and listeners remain when
// `Unload` destroys it.
struct SharedState {
    /// The adverts, in the order in which their names were first added.
    std::vector<std::shared_ptr<Ad>> ad;
    std::string adName;
    // The adverts that the running refresh has still to ask about.
    std::deque<std::shared_ptr<Ad>> adQueue;
    // The advert that the current questions are about. `RefreshNext` clears it when the queue is
    // empty, and `Receive` then drops late answers.
    std::shared_ptr<Ad> updateAd;
    Ref<EngineKestrane> instance;
    std::string appliId = "89999";
    Plugin::Env env = Plugin::Env::SANDBOX;
    int verbose = 2;
    bool isBusy = false;
    bool isEnabled = true;
    // Set when initialisation is first asked for, whereas `isInitializeFinished` is set only when
    // it succeeds.
    bool isInitialized = false;
    bool isInitializeFinished = false;
    std::string userId;
    State currentState = State::Idle;
    std::string error;
    std::vector<EngineKestrane::Listener*> stateListener;
};

SharedState& Shared() {
    return Services::State<SharedState>();
}

// `Opened` keeps the flag that `Open` set, so an open list stays busy until it closes. The
// finished, closed and error states clear it.
bool IsBusyAfter(State state) {
    switch (state) {
        case State::LoadStarted:
        case State::Open: return true;
        case State::Opened:
        case State::Added:
        case State::Removed: return Shared().isBusy;
        default: return false;
    }
}

void Report(State state, const std::string adName = {}) {
    SharedState& shared = Shared();
    // Flag and state are set before the listeners are called, so one that hears `LoadFinished` can
    // start the next refresh without being refused as busy.
    shared.isBusy = IsBusyAfter(state);
    shared.currentState = state;
    // A listener may add or remove others, so a copy is walked and those who have left are passed over.
    for (EngineKestrane::Listener* listener : std::vector(shared.stateListener)) {
        if (std::ranges::count(shared.stateListener, listener) > 0) listener->OnState(state, adName);
    }
}

// The error is stored before the report, so that a listener can read it through `Error()` while it
// is being told.
void FailRefresh(std::string_view error) {
    Shared().error = error;
    Report(State::LoadFinishedWithError);
}

void CloseWithError(const Ad& ad, std::string_view error) {
    Shared().error = error;
    Report(State::ClosedWithError, ad.name);
}

/// Stores the answer as the advert's display flag. When it is no such flag, it is kept as the advert's error
/// and the result is false.
bool TakeDisplayFlag(Ad& ad, std::string_view result) {
    if (result != "on" && result != "off" && result != "1020") {
        ad.error = result;
        return false;
    }
    // Of the three accepted answers only "on" shows the advert; "off" and "1020" both hide it, and
    // neither counts as an error.
    ad.isVisible = result == "on";
    return true;
}

// Reads the number behind the prefix: "success=3" gives 3. An answer without the prefix gives
// none, and the caller then keeps it as an error.
std::optional<int> UnreadCountIn(std::string_view result) {
    constexpr std::string_view kPrefix = "success=";
    return result.starts_with(kPrefix) ? ParseNumber<int>(result.substr(kPrefix.size())) : std::nullopt;
}

template <class Kind>
bool Is(const Ad& ad) {
    return dynamic_cast<const Kind*>(&ad) != nullptr;
}

}  // namespace

std::span<const EnumName<State>> NamesOf(State) {
    using enum State;
    // Static, because the returned span only points at the table.
    static constexpr EnumName<State> kNames[] = {{Idle, "Idle"},
                                                 {LoadStarted, "LoadStarted"},
                                                 {LoadFinished, "LoadFinished"},
                                                 {LoadFinishedWithError, "LoadFinishedWithError"},
                                                 {Open, "Open"},
                                                 {Opened, "Opened"},
                                                 {Closed, "Closed"},
                                                 {ClosedWithError, "ClosedWithError"},
                                                 {Added, "Added"},
                                                 {Removed, "Removed"}};
    return kNames;
}

EngineKestrane& EngineKestrane::Instance() {
    Ref<EngineKestrane>& instance = Shared().instance;
    if (!instance) {
        Object& worker = Object::Create("EngineKestraneWorker");
        worker.MakeResident();
        instance = &worker.Add<EngineKestrane>();
    }
    return *instance;
}

void EngineKestrane::Unload() {
    // The shared reference is emptied before the worker is destroyed, so the next `Instance()`
    // makes a new one.
    if (const Ref<EngineKestrane> worker = std::exchange(Shared().instance, nullptr))
        worker->GetObject().Destroy();
}

void EngineKestrane::Store(std::shared_ptr<Ad> ad) {
    auto& ads = Shared().ad;
    // A namesake is replaced in its place, which keeps the order of refreshing. The new advert
    // starts without the old one's findings, and a running refresh still holds the old one.
    const auto namesake = std::ranges::find(ads, ad->name, &Ad::name);
    if (namesake == ads.end()) {
        ads.push_back(std::move(ad));
    } else {
        *namesake = std::move(ad);
    }
}

std::shared_ptr<Ad> EngineKestrane::Named(std::string_view name) {
    const auto& ads = Shared().ad;
    const auto found = std::ranges::find(ads, name, &Ad::name);
    return found == ads.end() ? nullptr : *found;
}

std::string EngineKestrane::AppliId() {
    return Shared().appliId;
}

void EngineKestrane::SetAppliId(std::string appliId) {
    Shared().appliId = std::move(appliId);
}

Plugin::Env EngineKestrane::Env() {
    return Shared().env;
}

void EngineKestrane::SetEnv(Plugin::Env env) {
    Shared().env = env;
}

int EngineKestrane::Verbose() {
    return Shared().verbose;
}

void EngineKestrane::SetVerbose(int level) {
    // Also kept, because the first refresh sends the level again just before it initialises the
    // plug-in.
    Shared().verbose = level;
    Plugin::SetVerbose(level);
}

bool EngineKestrane::IsEnabled() {
    return Shared().isEnabled;
}

void EngineKestrane::SetEnabled(bool enabled) {
    Shared().isEnabled = enabled;
}

bool EngineKestrane::IsBusy() {
    return Shared().isBusy;
}

State EngineKestrane::CurrentState() {
    return Shared().currentState;
}

std::string EngineKestrane::Error() {
    return Shared().error;
}

void EngineKestrane::UpdateState() {
    Instance().BeginRefresh();
}

void EngineKestrane::Open(std::shared_ptr<const Ad> targetAd) {
    // Thrown before anything is reported, so the listeners hear nothing of such a call.
    if (!targetAd) throw MissingArgumentError("there is no advert to open");
    Instance().OpenList(std::move(targetAd));
}

void EngineKestrane::Resume() {
    Plugin::Resume();
}

void EngineKestrane::SetUserId(std::string userId) {
    Shared().userId = std::move(userId);
    if (Shared().isInitializeFinished) Plugin::SetUserId(Shared().userId);
}

void EngineKestrane::AddListener(Listener& listener, const std::string& adName) {
    Shared().adName = adName;
    Shared().stateListener.push_back(&listener);
    listener.OnState(State::Added, adName);
}

void EngineKestrane::RemoveListener(Listener& listener, const std::string& adName) {
    listener.OnState(State::Removed, adName);
    // Erases every entry of this listener, so one that was added twice is gone after a single
    // call.
    std::erase(Shared().stateListener, &listener);
}

// Finds the handler by the message's name. The result is false only for an unknown name; a known
// answer that nothing waits for is dropped and still gives true. The handlers dereference
// `updateAd` or `_openAd` without a check, so each new one needs a fitting `isExpected`.
bool EngineKestrane::Receive(std::string_view method, std::string_view argument) {
    struct Answer {
        std::string_view method;
        void (EngineKestrane::*take)(std::string_view);
        /// Whether there is anything that this message could be the answer to.
        bool isExpected;
    };
    const bool isRefreshing = Shared().updateAd != nullptr;
    const Answer answers[] = {
        {"InitializeResult", &EngineKestrane::InitializeResult, true},
        {"UpdateRecommendDisplayFlagResult", &EngineKestrane::UpdateRecommendDisplayFlagResult, isRefreshing},
        {"UpdateRecommendUnreadCountResult", &EngineKestrane::UpdateRecommendUnreadCountResult, isRefreshing},
        {"UpdateRewardDisplayFlagResult", &EngineKestrane::UpdateRewardDisplayFlagResult, isRefreshing},
        {"UpdateRewardInstallableFlagResult", &EngineKestrane::UpdateRewardInstallableFlagResult,
         isRefreshing},
        {"OpenRecommendListResult", &EngineKestrane::OpenListResult, _openAd != nullptr},
        {"OpenRewardListResult", &EngineKestrane::OpenListResult, _openAd != nullptr},
    };
    const auto answer = std::ranges::find(answers, method, &Answer::method);
    if (answer == std::end(answers)) return false;
    if (answer->isExpected) (this->*answer->take)(argument);
    return true;
}

// The method name must stand in the table of `Receive`, or the answer finds no handler.
Plugin::Recipient EngineKestrane::AnswerTo(std::string method) const {
    return {GetObject().Name(), std::move(method)};
}

void EngineKestrane::BeginRefresh() {
    SharedState& shared = Shared();
    // Read before the report, since `LoadStarted` itself sets the flag. A refused request thus
    // still gives listeners a start and an end.
    const bool wasBusy = shared.isBusy;
    Report(State::LoadStarted);
    if (wasBusy) return FailRefresh("isBusy");
    // Tests the old value and sets the flag in one step. This comes after the busy check, so a
    // refused first request does not use up the initialisation.
    if (std::exchange(shared.isInitialized, true)) return RefreshAll();
    Plugin::SetVerbose(shared.verbose);
    Plugin::Initialize(shared.appliId, shared.env, AnswerTo("InitializeResult"));
}

void EngineKestrane::InitializeResult(std::string_view result) {
    if (result != "success") return FailRefresh(result);
    Shared().isInitializeFinished = true;
    if (!Shared().userId.empty()) Plugin::SetUserId(Shared().userId);
    RefreshAll();
}

void EngineKestrane::RefreshAll() {
    SharedState& shared = Shared();
    // Copies the list and discards what an earlier refresh left queued. Adverts added from now on
    // wait for the next refresh.
    shared.adQueue.assign(shared.ad.begin(), shared.ad.end());
    RefreshNext();
}

void EngineKestrane::RefreshNext() {
    SharedState& shared = Shared();
    shared.updateAd = nullptr;
    // With no adverts at all, a refresh gets here directly and finishes successfully.
    if (shared.adQueue.empty()) return Report(State::LoadFinished);
    shared.updateAd = std::move(shared.adQueue.front());
    // Only the error is reset; the other findings keep their old values until a new answer
    // replaces them.
    shared.updateAd->error.reset();
    shared.adQueue.pop_front();
    if (Is<Recommend>(*shared.updateAd)) return AskRecommendDisplayFlag();
    if (Is<Reward>(*shared.updateAd)) return AskRewardDisplayFlag();
    // An advert of neither kind ends the whole refresh, and those queued behind it are not asked
    // about.
    FailRefresh("Unknown Ad Type.");
}

void EngineKestrane::AskRecommendDisplayFlag() {
    // Takes the same path as a real answer of "off", so the advert is hidden and the chain goes on
    // without waiting.
    if (!CrossPromotion::Current().IsReachable()) return UpdateRecommendDisplayFlagResult("off");
    Plugin::IsEnableRecommendBanner(Shared().updateAd->adModel, AnswerTo("UpdateRecommendDisplayFlagResult"));
}

void EngineKestrane::UpdateRecommendDisplayFlagResult(std::string_view result) {
    Ad& ad = *Shared().updateAd;
    // The count is asked for whenever the flag was understood and the name matches, even if the
    // advert is hidden.
    if (!TakeDisplayFlag(ad, result) || ad.name != Shared().adName) return RefreshNext();
    Plugin::GetRecommendUnreadCount(ad.adModel, ad.adLocation, AnswerTo("UpdateRecommendUnreadCountResult"));
}

void EngineKestrane::UpdateRecommendUnreadCountResult(std::string_view result) {
    Ad& ad = *Shared().updateAd;
    if (const std::optional<int> count = UnreadCountIn(result)) {
        ad.unreadCount = *count;
    } else {
        // The former count stays. An advert's own error does not stop the refresh, which can still
        // end in `LoadFinished`.
        ad.error = result;
    }
    RefreshNext();
}

void EngineKestrane::AskRewardDisplayFlag() {
    if (!CrossPromotion::Current().IsReachable()) return UpdateRewardDisplayFlagResult("off");
    Plugin::IsEnableRewardBanner(AnswerTo("UpdateRewardDisplayFlagResult"));
}

void EngineKestrane::UpdateRewardDisplayFlagResult(std::string_view result) {
    // Unlike for `Recommend`, no name is compared: each understood flag, also "off", leads to the
    // second question.
    if (!TakeDisplayFlag(*Shared().updateAd, result)) return RefreshNext();
    Plugin::GetRewardInstallableFlag(AnswerTo("UpdateRewardInstallableFlagResult"));
}

void EngineKestrane::UpdateRewardInstallableFlagResult(std::string_view result) {
    Ad& ad = *Shared().updateAd;
    if (result == "yes" || result == "no") {
        ad.isInstallable = result == "yes";
    } else {
        ad.error = result;
    }
    RefreshNext();
}

void EngineKestrane::OpenList(std::shared_ptr<const Ad> targetAd) {
    const Ad& ad = *targetAd;
    // Worked out before `Report`, because `Open` sets the busy flag and would make every opening
    // look refused.
    const bool mayOpen = !IsBusy() && Shared().isEnabled;
    Report(State::Open, ad.name);
    if (!mayOpen) return CloseWithError(ad, "isBusy or Disabled");
    // Stored before the plug-in is called, since `Receive` passes on list answers only while this
    // is set.
    _openAd = targetAd;
    if (Is<Recommend>(ad))
        return Plugin::OpenRecommendList(ad.adModel, ad.adLocation, AnswerTo("OpenRecommendListResult"));
    if (Is<Reward>(ad)) return Plugin::OpenRewardList(ad.adLocation, AnswerTo("OpenRewardListResult"));
    CloseWithError(ad, "Unknown Ad Type!");
}

void EngineKestrane::OpenListResult(std::string_view result) {
    // Both words report `Opened`, so listeners may hear it twice for one list. Any answer other
    // than these and "closed" is taken as the error's text.
    if (result == "created" || result == "opened") return Report(State::Opened, _openAd->name);
    if (result == "closed") return Report(State::Closed, _openAd->name);
    CloseWithError(*_openAd, result);
}

}  // namespace Zentile
