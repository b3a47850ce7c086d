/*
 * Holds what a song's row shows. Title, artist and jacket are handed out as views for the caller
 * to fill, while the levels go through setters that keep the number beside its label.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"

namespace Zentile {

/// A song's row on a pack's page, with the levels of its three charts.
class StoreMusicCard final : public Engine::Component {
public:
    const Engine::Ref<Engine::Text>& Title() const { return _title; }
    const Engine::Ref<Engine::Text>& Artist() const { return _artist; }
    const Engine::Ref<Engine::Image>& Jacket() const { return _jacket; }

    // Reads the stored number and not the label, so it isn't rounded to the text. It is 0 until a
    // level is set.
    float BasicLevel() const { return _basicLevel.value; }
    void SetBasicLevel(float level) { _basicLevel.Set(level); }
    float AdvancedLevel() const { return _advancedLevel.value; }
    void SetAdvancedLevel(float level) { _advancedLevel.Set(level); }
    float ExtremeLevel() const { return _extremeLevel.value; }
    void SetExtremeLevel(float level) { _extremeLevel.Set(level); }

    void Describe(Engine::Fields& fields) override;

private:
    // Pairs a label with its number, so that the three difficulties share one way of setting both.
    struct Level {
        Engine::Ref<Engine::Text> label;
        float value = 0;

        void Set(float level);
    };

    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _artist;
    Engine::Ref<Engine::Image> _jacket;
    Level _basicLevel;
    Level _advancedLevel;
    Level _extremeLevel;
};

}  // namespace Zentile
