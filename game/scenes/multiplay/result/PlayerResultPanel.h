#pragma once

#include "engine/text/Text.h"

namespace Zentile {

/// One player's row in the result of a match. Each of its parts may be missing.
class PlayerResultPanel final : public Engine::Component {
public:
    std::string Name() const { return _nameLabel->GetText(); }
    void SetName(std::string name) { _nameLabel->SetText(std::move(name)); }
    /// The score on the label; 0 when none is shown.
    int Score() const;
    void SetScore(int score) { _scoreLabel->SetText(std::to_string(score)); }

    /// Whether the row is marked as that of this device's player.
    void SetOwn(bool isOwn) { _ownMark->SetActive(isOwn); }

    bool IsTopScoreMarkVisible() const { return _topScoreMark && _topScoreMark->GetObject().IsActive(); }
    void SetTopScoreMarkVisible(bool isVisible) { _topScoreMark->GetObject().SetActive(isVisible); }
    bool IsTopComboMarkVisible() const { return _topComboMark && _topComboMark->GetObject().IsActive(); }
    void SetTopComboMarkVisible(bool isVisible) { _topComboMark->GetObject().SetActive(isVisible); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _nameLabel;
    Engine::Ref<Engine::Text> _scoreLabel;
    Engine::Ref<Engine::Object> _ownMark;
    Engine::Ref<Engine::Graphic> _topScoreMark;
    Engine::Ref<Engine::Graphic> _topComboMark;
};

}  // namespace Zentile
