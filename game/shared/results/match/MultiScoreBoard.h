#pragma once

#include "matching/protocol/Messages.h"
#include "shared/playing/display/PlayProgressView.h"

namespace Zentile {

/// The live scores and combos of a match, one view for each player. Players beyond the views are known to it
/// but not shown.
class MultiScoreBoard final : public Engine::Component {
public:
    const std::vector<MatchingPlay::NetworkPlayer>& Members() const { return _displayed; }
    /// Shows these players in the given order, each with score and combo at 0, and hides the views that are
    /// left over. The view of the player with the id `own` is marked.
    void SetMembers(std::vector<MatchingPlay::NetworkPlayer> members, std::string_view own = {});
    int Capacity() const { return static_cast<int>(_scoreViews.size()); }

    bool Exists(std::string_view playerIdentifier) const;
    /// The view of that player; null for a player who has none.
    IPlayProgress* operator[](std::string_view playerIdentifier) const;

    /// These steer the running effects of the views that show a player.
    void PlayEffects();
    void PauseEffects();
    void StopEffects();

    void Describe(Engine::Fields& fields) override;

private:
    std::size_t IndexOf(std::string_view playerIdentifier) const;
    std::span<const Engine::Ref<PlayProgressView>> ViewsInUse() const;

    std::vector<Engine::Ref<PlayProgressView>> _scoreViews;
    std::vector<MatchingPlay::NetworkPlayer> _displayed;
};

}  // namespace Zentile
