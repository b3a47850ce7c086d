/*
 * Copies the play options out of `PlayConfigProperty` and back, and undoes the change when saving
 * fails.
 */
#include "scenes/settings/PlaySettings.h"

#include "records/RefreshLater.h"
#include "ui/failure/FailureOf.h"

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
    // Must be taken before `Store` overwrites the property, as it is the way back after a failure.
    const PlaySettings former = Stored();
    Store(options);
    const Engine::Task<bool> saving = PlayConfigProperty::Save(/*sync=*/true);
    // An exception and a result of false both lead on to the rollback.
    if (!co_await FailureOf(saving) && saving.Result()) co_return true;
    Store(former);
    // The server may have taken some of the options, or all.
    co_await RefreshNowOrLater({PlayConfigProperty::Reset});
    // After a result of false the refreshed values decide: if they equal the options, the server
    // has them, and that counts as saved.
    co_return saving.Result() || Stored() == options;
}

}  // namespace Zentile
