/*
 * Keeps the waiting members with their prepared marks in `_displayed` and draws them on the
 * panels, where member and panel share the same index. `SetMembers` replaces the list and redraws
 * all panels, while `SetPrepared` changes one mark and redraws one panel. The kind of room is
 * shown separately, through `SetMatching`.
 */
#include "scenes/multiplay/room/MatchingPlayerList.h"

#include <algorithm>

#include "core/util/Debug.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "scenes/multiplay/room/MemberProfileView.h"

namespace Zentile {
namespace {

using namespace Engine;
using MatchingPlay::MatchingMethod;
using MatchingPlay::NetworkPlayer;

const Registration<MatchingPlayerList> registration;

}  // namespace

void MatchingPlayerList::Describe(Fields& fields) {
    fields.Optional("injectContainer", _injectContainer);
    fields.Optional("memberPanels", _memberPanels);
    fields.Optional("friendMatchingPhrase", _friendMatchingPhrase);
    fields.Optional("randomMatchingPhrase", _randomMatchingPhrase);
    fields.Optional("friendMatchingEffect", _friendMatchingEffect);
    fields.Optional("randomMatchingEffect", _randomMatchingEffect);
    fields.Optional("counter", _counter);
}

std::vector<NetworkPlayer> MatchingPlayerList::Members() const {
    std::vector<NetworkPlayer> members;
    for (const Element& member : _displayed) members.push_back(member.Player);
    return members;
}

void MatchingPlayerList::SetMembers(const std::vector<NetworkPlayer>& members) {
    // Built aside because `IsPrepared` still reads the old list. If A was prepared and B was not,
    // a new list of B, C, A keeps A's mark and starts C without one.
    std::vector<Element> displayed;
    for (const NetworkPlayer& player : members)
        displayed.push_back({player, IsPrepared(player.PlayerIdentifier)});
    _displayed = std::move(displayed);
    // Runs over the panels rather than the members, so that those no longer taken are hidden.
    for (std::size_t index = 0; index < _memberPanels.size(); ++index) ShowPanel(index);
}

bool MatchingPlayerList::IsPrepared(std::string_view playerIdentifier) const {
    const std::size_t index = IndexOf(playerIdentifier);
    return index < _displayed.size() && _displayed[index].Status;
}

void MatchingPlayerList::SetPrepared(std::string_view playerIdentifier, bool isPrepared) {
    const std::size_t index = IndexOf(playerIdentifier);
    // An unknown player has the index `_displayed.size()`. The second check guards `ShowPanel`,
    // which indexes the panels unchecked: with four panels, a fifth member at index 4 is passed
    // over.
    if (index >= _displayed.size() || index >= _memberPanels.size()) return;
    _displayed[index].Status = isPrepared;
    ShowPanel(index);
}

void MatchingPlayerList::SetMatching(MatchingMethod method) {
    // Leaves the phrase, the effects and `_matchingMethod` as they were.
    if (method != MatchingMethod::Random && method != MatchingMethod::Friend)
        return Debug::LogWarning("[Marching Play List] {} is not supported", static_cast<int>(method));
    const bool isRandom = method == MatchingMethod::Random;
    _injectContainer->Set("matching", isRandom ? _randomMatchingPhrase : _friendMatchingPhrase);
    // Both animators are set each time, so that the effect of the former kind is switched off.
    _randomMatchingEffect->SetBool("Play", isRandom);
    _friendMatchingEffect->SetBool("Play", !isRandom);
    _matchingMethod = method;
}

// Gives `_displayed.size()` when nobody matches, so callers must compare the index before using
// it.
std::size_t MatchingPlayerList::IndexOf(std::string_view playerIdentifier) const {
    const auto isMeant = [&](const Element& member) {
        return member.Player.PlayerIdentifier == playerIdentifier;
    };
    return std::ranges::find_if(_displayed, isMeant) - _displayed.begin();
}

void MatchingPlayerList::ShowPanel(std::size_t index) const {
    const bool isTaken = index < _displayed.size();
    const auto view = _memberPanels[index]->Get<MemberProfileView>();
    if (!view) return CanvasGroupExtension::SetVisible(_memberPanels[index], isTaken);
    view->SetVisible(isTaken);
    // Beyond this point `_displayed[index]` is read, which exists only for a taken panel.
    if (!isTaken) return;
    view->SetName(_displayed[index].Player.Name);
    view->SetLevel(_displayed[index].Player.Level);
    view->SetPreparedMarkVisible(_displayed[index].Status);
}

}  // namespace Zentile
