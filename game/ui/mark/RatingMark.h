#pragma once

#include <array>

#include "core/chart/ScoreRank.h"
#include "engine/canvas/Image.h"

namespace Zentile {

/// The picture of a rank ("Ui/Marks/Rating.template"). Without a `target` it takes the image beside it, and
/// begins as unplayed.
class RatingMark final : public Engine::Component {
public:
    ScoreRank Rating() const { return _rating; }
    /// Shows the rank's picture. A number that is no rank leaves the picture as it is.
    void SetRating(ScoreRank rating);

    void Describe(Engine::Fields& fields) override;

private:
    static constexpr std::array kSpriteFields{"unplayed", "e", "d",  "c",   "b",
                                              "a",        "s", "sS", "sSS", "excelent"};

    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Image>(); }
    void Wake() override;

    /// The pictures, indexed by rank.
    std::array<std::shared_ptr<Engine::Sprite>, kSpriteFields.size()> _sprites;
    ScoreRank _rating = ScoreRank::None;
    Engine::Ref<Engine::Image> _target;
};

}  // namespace Zentile
