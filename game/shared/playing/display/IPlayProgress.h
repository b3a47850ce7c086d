#pragma once

#include <optional>
#include <string>

namespace Zentile {

/// The display of how far one player has come.
class IPlayProgress {
public:
    virtual int Combo() const = 0;
    virtual void SetCombo(int combo) = 0;
    /// The score that the display counts towards.
    virtual int Score() const = 0;
    virtual void SetScore(int score) = 0;
    /// The score that the display shows now. Setting it ends the count.
    virtual int DisplayedScore() const = 0;
    virtual void SetDisplayedScore(int score) = 0;
    /// The player's name; none when the display has no place for it.
    virtual std::optional<std::string> Player() const = 0;
    virtual void SetPlayer(std::string name) = 0;

protected:
    ~IPlayProgress() = default;
};

}  // namespace Zentile
