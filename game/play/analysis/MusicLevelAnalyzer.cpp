/*
 * Rates a chart from its moments, which serve two separate measures. Two `Hand` objects follow the
 * moments in time order and add up how far and how hurriedly they move, while `TouchPoint` weighs
 * the size and shape of each chord. `Analyze` scales these into `Points`, `LevelPoint` turns their
 * sum per length into a level on a continuous scale, and `LevelOf` cuts that to a whole number
 * from 1 to 10.
 */
#include "play/analysis/MusicLevelAnalyzer.h"

#include <algorithm>
#include <cmath>

#include "core/util/Debug.h"
#include "engine/base/Vector2.h"

namespace Zentile::MusicLevelAnalyzer {
namespace {

using Engine::Vector2;

/// The fourth roots of the score that come to levels 2 and 10.
constexpr float MinLevelPoint = 4.25f;
constexpr float MaxLevelPoint = 6.69f;

constexpr float TouchCoefficient = 1.5f;
constexpr float MoveCoefficient = 1.0f;
constexpr float SpeedCoefficient = 0.001f;
constexpr float LengthCoefficient = 0.01f;

/// A hand that has this long for a move, in ms, is in no hurry.
constexpr std::int64_t kRestTime = 1000;

enum TouchType { LineSymmetry, PointSymmerty, ASymmetry };

/// The weight of each shape of a chord, in the order of `TouchType`.
constexpr std::array<float, 3> kShapeWeights = {1.0f, 1.1f, 1.2f};

// Looks for a left-right mirror image first, then for a half turn; a top-bottom mirror image is
// not looked for. A single panel is always asymmetric, because the grid has an even number of
// columns and so no middle one.
TouchType ShapeOf(std::span<const Lane> lanes) {
    std::array<bool, kLaneCount> pressed{};
    for (const Lane lane : lanes) pressed[LaneEnumExtend::Index(lane)] = true;
    const auto isMirrored = [&](auto mirror) {
        return std::ranges::all_of(
            lanes, [&](Lane lane) { return pressed[mirror(LaneEnumExtend::Position(lane))]; });
    };
    constexpr int kLast = kGridSize - 1;
    if (isMirrored([](PanelCoordinate at) { return at.y * kGridSize + kLast - at.x; })) return LineSymmetry;
    if (isMirrored([](PanelCoordinate at) { return (kLast - at.y) * kGridSize + kLast - at.x; }))
        return PointSymmerty;
    return ASymmetry;
}

/// A hand looks after two columns, and rests in their middle until it is first needed.
class Hand {
public:
    struct Effort {
        float move = 0;
        std::int64_t moveScore = 0;
    };

    // Side 0 starts at column 0.5 and side 1 at column 2.5, both at row 1.5.
    explicit Hand(int side) : _side(side), _position{2.0f * static_cast<float>(side) + 0.5f, 1.5f} {}

    Effort Play(const Moment& moment) {
        const std::optional<Vector2> target = MiddleOfOwn(moment.lanes);
        // A hand without a panel in this moment keeps its place and its time, so its next move is
        // measured from the last panel it played.
        if (!target) return {};
        const std::int64_t time = moment.timing.MillisecondTime();
        const Vector2 way = *target - _position;
        const float move = std::sqrt(way.x * way.x + way.y * way.y);
        // A move of 2 panels, 400 ms after the hand's last one, has a hurry of 600 and scores
        // 1200. From 1000 ms on it scores nothing. A hand's first move is timed from 0.
        const std::int64_t hurry = std::max<std::int64_t>(kRestTime - (time - _time), 0);
        _position = *target;
        _time = time;
        return {move, static_cast<std::int64_t>(move * static_cast<float>(hurry))};
    }

private:
    std::optional<Vector2> MiddleOfOwn(std::span<const Lane> lanes) const {
        Vector2 sum;
        float count = 0;
        for (const Lane lane : lanes) {
            const auto [column, row] = LaneEnumExtend::Position(lane);
            // Columns 0 and 1 belong to side 0, columns 2 and 3 to side 1.
            if (column / 2 != _side) continue;
            sum += {static_cast<float>(column), static_cast<float>(row)};
            ++count;
        }
        return count == 0 ? std::nullopt : std::optional(sum / count);
    }

    int _side;
    Vector2 _position;
    std::int64_t _time = 0;
};

// Terms are single precision and their sums double: a level that the server has stored must come out the
// same.

float TouchPoint(std::span<const Moment> moments) {
    double chords = 0;
    std::array<float, kShapeWeights.size()> shapes{};
    for (const Moment& moment : moments) {
        // Three panels add 0.1, a single one nothing. A moment holds at least one lane, so the
        // unsigned subtraction cannot wrap.
        chords += static_cast<float>(moment.lanes.size() - 1) / 20;
        ++shapes[ShapeOf(moment.lanes)];
    }
    float point = static_cast<float>(chords);
    for (const TouchType type : {LineSymmetry, PointSymmerty, ASymmetry})
        point += shapes[type] * kShapeWeights[type];
    return point * TouchCoefficient;
}

int LevelOf(const Points& points) {
    const double level = points.LevelPoint();
    Debug::Log("touchPoint: {}\nmovePoint: {}\nspeedPoint: {}\nlengthPoint: {}\nlevelPoint: {}", points.touch,
               points.move, points.speed, points.length, level);
    // A chart without length divides by zero and gets level 1. Clamping comes before the cast,
    // which drops the fraction: 4.46 becomes 4.
    return std::isfinite(level) ? static_cast<int>(std::clamp(level, 1.0, 10.0)) : 1;
}

}  // namespace

double Points::LevelPoint() const {
    // A quotient of 625 has the fourth root 5, which gives 0.75 * 8 / 2.44 + 2, or about 4.46.
    const double root = std::pow(static_cast<double>((touch + move + speed) / length), 0.25);
    return (root - MinLevelPoint) * 8 / (MaxLevelPoint - MinLevelPoint) + 2;
}

Points Analyze(const IFumenSequence& sequence, HeldPanels held) {
    const std::vector<Moment> moments = MomentsOf(sequence, held);
    Hand leftHand(0);
    Hand rightHand(1);
    double moves = 0;
    std::int64_t moveScores = 0;
    // Each hand remembers where and when it last played, so the moments must come in time order.
    for (const Moment& moment : moments) {
        const Hand::Effort left = leftHand.Play(moment);
        const Hand::Effort right = rightHand.Play(moment);
        moves += left.move + right.move;
        moveScores += left.moveScore + right.moveScore;
    }
    return {.touch = TouchPoint(moments),
            .move = static_cast<float>(moves) * 0.5f * MoveCoefficient,
            .speed = SpeedCoefficient * static_cast<float>(moveScores),
            .length = sequence.Duration().Time() * LengthCoefficient};
}

int CalculateLevel(const IFumenSequence& sequence) {
    return LevelOf(Analyze(sequence, HeldPanels::Counted));
}

int EstimateLevel(const IFumenSequence& sequence) {
    return LevelOf(Analyze(sequence, HeldPanels::Ignored));
}

}  // namespace Zentile::MusicLevelAnalyzer
