#pragma once

#include <memory>

#include "engine/content/Asset.h"

namespace Engine {
class AnimatorController;
}

namespace Zentile {

/// A marker skin: how a marker closes in on its panel, and how a judgement answers.
class IMarkerAsset {
public:
    using Controller = std::shared_ptr<Engine::AnimatorController>;

    virtual ~IMarkerAsset() = default;

    /// The marker's animation, which has the states that a `MarkerView` shows.
    virtual Controller Marker() const = 0;
    /// The judge effect's animation, which has the states that a `JudgeEffectView` plays.
    virtual Controller JudgeEffect() const = 0;
};

/// A skin put together in code.
class MarkerAsset final : public IMarkerAsset {
public:
    MarkerAsset(Controller marker, Controller judgeEffect)
        : _marker(std::move(marker)), _judgeEffect(std::move(judgeEffect)) {}

    Controller Marker() const override { return _marker; }
    Controller JudgeEffect() const override { return _judgeEffect; }

private:
    Controller _marker;
    Controller _judgeEffect;
};

/// A skin as it lies in its bundle, at `MarkerData::MarkerPath`. Keep the bundle loaded while it is played.
class MarkerAssetPacket final : public Engine::Asset, public IMarkerAsset {
public:
    Controller Marker() const override { return _marker; }
    Controller JudgeEffect() const override { return _effect; }

    void Describe(Engine::Fields& fields) override;

private:
    Controller _marker;
    Controller _effect;
};

}  // namespace Zentile
