/*
 * Holds the labels and marks of the result window, which one call to Show sets together, so no
 * figure of an earlier play is left standing.
 */
#pragma once

#include <span>

#include "core/chart/JudgedPlayPoint.h"
#include "core/chart/PlayResult.h"
#include "engine/text/Text.h"

namespace Zentile {

/// The figures of a finished play.
class PlayFieldResult final : public Engine::Component {
public:
    // The judgement counts are tallied from points, so the span must hold the whole play.
    void Show(const PlayResult& result, int maxCombo, std::span<const JudgedPlayPoint> points);

    void Describe(Engine::Fields& fields) override;

private:
    using Label = Engine::Ref<Engine::Text>;

    Label _rank;
    Label _score;
    Label _bonus;
    Label _maxCombo;
    Label _perfect;
    Label _great;
    Label _good;
    Label _bad;
    Label _miss;
    /// Of these three, one is shown.
    Engine::Ref<Engine::Object> _fullCombo;
    Engine::Ref<Engine::Object> _cleared;
    Engine::Ref<Engine::Object> _failed;
};

}  // namespace Zentile
