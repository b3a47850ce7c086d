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
    {"Resume", "Cancel"},
};

bool InvitesTap() {
    const Ref<Group> area = At<Group>("Canvas/Title/Area");
    return area && area->IsInteractable();
}

bool ShowsFailure() {
    return IsOpen("Overlays/Error") || IsOpen("Maintenance");
}

/// The path of the button that the title waits to have tapped; empty while the title is busy.
std::string AwaitedButton() {
    for (const auto& [popup, button] : kAnswers) {
        if (IsOpen(popup)) return fmt::format("{}/Window/Buttons/{}", popup, button);
    }
    return InvitesTap() ? "Canvas/Title/Area/Next" : "";
}

}  // namespace

Task<> PassTitle(Tourist& tourist) {
    const Ref<EntryFlow> title = Scenes::FindActive<EntryFlow>();
    co_await tourist.Until(InvitesTap, "the logos to end");
    co_await tourist.Settle();
    tourist.Shoot("title");

    while (true) {
        co_await tourist.Until([&] { return !title || ShowsFailure() || !AwaitedButton().empty(); },
                               "the title to go on");
        if (!title) co_return;
        if (ShowsFailure()) tourist.Shoot("failure");
        Expect(!ShowsFailure(), "the game to start");
        co_await tourist.Tap(AwaitedButton());
    }
}

}  // namespace Zentile::Tour
