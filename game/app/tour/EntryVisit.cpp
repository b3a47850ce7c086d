#include "app/tour/EntryVisit.h"

#include "scenes/entry/EntryFlow.h"

namespace Zentile::Tour {
namespace {

using namespace Engine;

struct Answer {
    std::string_view popup;
    std::string_view button;
};

constexpr Answer kAnswers[] = {
    {"Consent", "Accept"}, {"Overlays/Question", "Accept"},
    {"Personal", "Close"}, {"DownloadNotice", "Accept"},
    {"Resume", "Cancel"},  {"LostAccount", "Accept"},
};

bool InvitesTap() {
    const Ref<Group> area = At<Group>("Canvas/Title/Area");
    return area && area->IsInteractable();
}

bool ShowsFailure() {
    return IsOpen("Overlays/Error") || IsOpen("Maintenance");
}

/// The path of the button that answers the title's open popup; empty when there is none.
std::string AwaitedButton() {
    for (const auto& [popup, button] : kAnswers) {
        if (IsOpen(popup)) return fmt::format("{}/Window/Buttons/{}", popup, button);
    }
    return "";
}

Task<> TapToStart(Tourist& tourist) {
    // The title takes a tap from the first, but has started only when the service has answered.
    co_await tourist.Settle();
    if (ShowsFailure() || !AwaitedButton().empty()) co_return;
    tourist.Shoot("title");
    co_await Hand().Tap("Canvas/Title/Area/Next").Done();
    if (!InvitesTap()) Log::Info("{}", kTitleTookTap);
}

}  // namespace

Task<> PassTitle(Tourist& tourist) {
    const Ref<EntryFlow> title = Scenes::FindActive<EntryFlow>();
    while (true) {
        co_await tourist.Until(
            [&] { return !title || ShowsFailure() || !AwaitedButton().empty() || InvitesTap(); },
            "the title to go on");
        if (!title) co_return;
        Expect(!ShowsFailure(), "the game to start");
        if (IsOpen("Consent")) tourist.Shoot("consent");
        co_await (AwaitedButton().empty() ? TapToStart(tourist) : tourist.Tap(AwaitedButton()));
    }
}

}  // namespace Zentile::Tour
