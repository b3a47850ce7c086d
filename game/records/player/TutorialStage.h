#pragma once

#include <string>

#include "core/util/SerializableGuid.h"

namespace Zentile {

/// The kind of a tutorial step, by the server's numbers.
enum class StagePropertyCategory { None = 0, PlayResult = 1, End = 255 };

/// One completed step of the tutorial.
class ITutorialStage {
public:
    virtual ~ITutorialStage() = default;

    /// The step's number. Later steps have higher ones.
    virtual int Stage() const = 0;
    virtual StagePropertyCategory Category() const = 0;
    /// The text that the server keeps with the step.
    virtual std::string Values() const = 0;
};

/// A step with nothing to remember but its number.
class TutorialStage final : public ITutorialStage {
public:
    explicit TutorialStage(int stage) : _stage(stage) {}

    int Stage() const override { return _stage; }
    StagePropertyCategory Category() const override { return StagePropertyCategory::None; }
    std::string Values() const override { return {}; }

private:
    int _stage;
};

/// The tutorial's play, with the id of its session.
class TutorialPlayStage final : public ITutorialStage {
public:
    TutorialPlayStage(int stage, SerializableGuid playResult)
        : _stage(stage), _playResult(std::move(playResult)) {}

    int Stage() const override { return _stage; }
    StagePropertyCategory Category() const override { return StagePropertyCategory::PlayResult; }
    std::string Values() const override { return _playResult.ToString(); }
    const SerializableGuid& PlayResult() const { return _playResult; }

private:
    int _stage;
    SerializableGuid _playResult;
};

/// The step that ends the tutorial.
class TutorialEndStage final : public ITutorialStage {
public:
    explicit TutorialEndStage(int stage) : _stage(stage) {}

    int Stage() const override { return _stage; }
    StagePropertyCategory Category() const override { return StagePropertyCategory::End; }
    std::string Values() const override { return {}; }

private:
    int _stage;
};

}  // namespace Zentile
