#include "scenes/settings/PlaySettings.h"

namespace Zentile {
namespace {

void Store(const PlaySettings& options) {
    PlayConfigProperty::SetDisplayDrawOffsetLevel(options.drawOffsetLevel);
    PlayConfigProperty::SetDisplayJudgeOffsetLevel(options.judgeOffsetLevel);
    PlayConfigProperty::SetTouchRangeLevel(options.touchRangeLevel);
    PlayConfigProperty::SetJudgeErrorsVisibility(options.judgeErrors);
    PlayConfigProperty::SetComboVisibility(options.combo);
    PlayConfigProperty::SetMarker(options.marker);
}

}  // namespace

PlaySettings PlaySettings::Stored() {
    return {
        .drawOffsetLevel = PlayConfigProperty::DisplayDrawOffsetLevel(),
        .judgeOffsetLevel = PlayConfigProperty::DisplayJudgeOffsetLevel(),
        .touchRangeLevel = PlayConfigProperty::TouchRangeLevel(),
        .judgeErrors = PlayConfigProperty::JudgeErrorsVisibility(),
        .combo = PlayConfigProperty::ComboVisibility(),
        .marker = PlayConfigProperty::Marker(),
    };
}

Engine::Task<bool> PlaySettings::Save(PlaySettings options) {
    const PlaySettings former = Stored();
    Store(options);
    try {
        if (co_await PlayConfigProperty::Save(true)) co_return true;
    } catch (...) {
        Store(former);
        throw;
    }
    Store(former);
    co_return false;
}

}  // namespace Zentile
