#pragma once

#include "engine/motion/animator/Animator.h"
#include "matching/protocol/Messages.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// Who is in the room while it waits, and what kind of room it is. Members go by their `PlayerIdentifier`;
/// those beyond the panels are listed but not shown.
class MatchingPlayerList final : public Engine::Component {
public:
    std::vector<MatchingPlay::NetworkPlayer> Members() const;
    /// Shows the members in that order. One who was listed before keeps the prepared mark.
    void SetMembers(const std::vector<MatchingPlay::NetworkPlayer>& members);

    /// Whether a member is marked as prepared to start. Getter and setter ignore a player who has no panel.
    bool IsPrepared(std::string_view playerIdentifier) const;
    void SetPrepared(std::string_view playerIdentifier, bool isPrepared);

    MatchingPlay::MatchingMethod Matching() const { return _matchingMethod; }
    /// Shows that kind's phrase and effect. Anything but `Random` and `Friend` is ignored.
    void SetMatching(MatchingPlay::MatchingMethod method);

    bool IsVisibleCounter() const { return _counter && _counter->IsActiveInHierarchy(); }
    void SetVisibleCounter(bool isVisible) { _counter->SetActive(isVisible); }

    void Describe(Engine::Fields& fields) override;

private:
    struct Element {
        MatchingPlay::NetworkPlayer Player;
        /// Whether the member is prepared to start.
        bool Status = false;
    };

    std::size_t IndexOf(std::string_view playerIdentifier) const;
    void ShowPanel(std::size_t index) const;

    /// The label that tells the kind of room. Its key "matching" takes the phrase.
    Engine::Ref<TextInjectContainer> _injectContainer;
    /// The members' panels. Each has a `MemberProfileView`, or is shown and hidden as a whole.
    std::vector<Engine::Ref<Engine::Object>> _memberPanels;
    std::string _friendMatchingPhrase;
    std::string _randomMatchingPhrase;
    Engine::Ref<Engine::Animator> _friendMatchingEffect;
    Engine::Ref<Engine::Animator> _randomMatchingEffect;
    Engine::Ref<Engine::Object> _counter;

    MatchingPlay::MatchingMethod _matchingMethod = MatchingPlay::MatchingMethod::None;
    std::vector<Element> _displayed;
};

}  // namespace Zentile
