#pragma once

#include <map>

#include "engine/content/Prefab.h"
#include "net/api/PlayReward.h"
#include "shared/results/missions/MissionResult.h"

namespace Zentile {

/// Shows the missions that a play has advanced, one row after the other, beside whatever else goes on
/// ("Results/Missions.template"). A row stays for `waitSec` seconds or until it is tapped, and the next comes
/// in while it leaves.
class MissionResultPopup final : public Engine::Component {
public:
    using Mission = GameRequest::Stage::MissionResultSpecification;

    /// Replaces the rows that are there, and makes the popup touchable.
    void Open(RecordList<Mission> missions);

    /// Whether a tap on a row counts.
    bool IsTouchable() const { return _isTouchable; }
    void SetTouchable(bool isTouchable) { _isTouchable = isTouchable; }

    /// Emits true when the last row is gone.
    Engine::Stream<bool> OnEnd() const { return _onEnd.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    /// The name that the player sees for one category of missions.
    struct TypeText {
        MissionTagType type{};
        std::string text;

        void Describe(Engine::Fields& fields);
    };

    void ShowRow(std::size_t index);
    void Fill(MissionResult& row, const Mission& mission) const;
    Engine::Task<> StayThenMoveOn(Engine::Ref<MissionResult> row, std::size_t index);
    void EndRow(std::size_t index);

    Engine::Prefab _missionPrefab;
    float _waitSec = 0;
    /// The rows' parent; unless it is set, the popup's own object.
    Engine::Ref<Engine::Object> _target;
    std::vector<TypeText> _typeTexts;
    /// The rows on the screen, by their mission's place in `_missionBuffers`.
    std::map<std::size_t, Engine::Ref<MissionResult>> _missionObjects;
    RecordList<Mission> _missionBuffers;
    bool _isTouchable = false;
    Engine::Subject<bool> _onEnd{*this};
};

}  // namespace Zentile
