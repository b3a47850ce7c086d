/*
 * Pairs players with score views by position: the member at index i is shown by the view at index
 * i. SetMembers stores the list and resets the views, and the lookups by id and the effect calls
 * then rely on that shared order. Either list may be the longer one.
 */
#include "shared/results/match/MultiScoreBoard.h"

#include <algorithm>

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;
using MatchingPlay::NetworkPlayer;

const Registration<MultiScoreBoard> registration;

}  // namespace

void MultiScoreBoard::Describe(Fields& fields) {
    fields.Optional("scoreViews", _scoreViews);
}

void MultiScoreBoard::SetMembers(std::vector<NetworkPlayer> members, std::string_view own) {
    _displayed = std::move(members);
    for (std::size_t index = 0; index < _scoreViews.size(); ++index) {
        const Ref<PlayProgressView>& view = _scoreViews[index];
        CanvasGroupExtension::SetVisible(view, index < _displayed.size());
        // A view without a player is hidden and otherwise left as it was.
        if (index >= _displayed.size()) continue;
        view->SetPlayer(_displayed[index].Name);
        view->SetOwn(_displayed[index].PlayerIdentifier == own);
        view->SetScore(0);
        view->SetCombo(0);
    }
}

bool MultiScoreBoard::Exists(std::string_view playerIdentifier) const {
    return IndexOf(playerIdentifier) < _displayed.size();
}

IPlayProgress* MultiScoreBoard::operator[](std::string_view playerIdentifier) const {
    const std::size_t index = IndexOf(playerIdentifier);
    // An empty id finds no view, even if a member carries one. With four views, a fifth member
    // exists but gets null.
    return !playerIdentifier.empty() && index < ViewsInUse().size() ? _scoreViews[index].Get() : nullptr;
}

void MultiScoreBoard::PlayEffects() {
    for (const auto& view : ViewsInUse()) view->Play();
}

void MultiScoreBoard::PauseEffects() {
    for (const auto& view : ViewsInUse()) view->Pause();
}

void MultiScoreBoard::StopEffects() {
    for (const auto& view : ViewsInUse()) view->Stop();
}

std::size_t MultiScoreBoard::IndexOf(std::string_view playerIdentifier) const {
    // For an unknown id this is the size of `_displayed`, which the callers read as not found.
    return std::ranges::find(_displayed, playerIdentifier, &NetworkPlayer::PlayerIdentifier) -
           _displayed.begin();
}

std::span<const Ref<PlayProgressView>> MultiScoreBoard::ViewsInUse() const {
    return std::span(_scoreViews).first(std::min(_scoreViews.size(), _displayed.size()));
}

}  // namespace Zentile
