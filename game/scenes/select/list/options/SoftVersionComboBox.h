#pragma once

#include <array>

#include "engine/controls/Toggle.h"

namespace Zentile {

/// The editions of the arcade release.
enum class SoftwareVersion {
    First,
    Wendrel,
    WendrelAppend,
    Brisl,
    BrislAppend,
    Gastrel,
    GastrelAppend,
    Dworm,
    DwormFulfill,
    Quibb,
    Yessan,
    Frusk,
    Nolvi,
};

/// One toggle for each edition. No filter rule reads it.
class SoftVersionComboBox final : public Engine::Component {
public:
    /// A number that is no edition sets nothing, and reads as off.
    bool Get(SoftwareVersion version) const { return ToggleOf(version)->IsOn(); }
    void Set(SoftwareVersion version, bool isOn) { ToggleOf(version)->SetOn(isOn); }
    void CheckOn(SoftwareVersion version) { Set(version, true); }
    void CheckOff(SoftwareVersion version) { Set(version, false); }

    /// From the first edition on.
    std::vector<std::pair<SoftwareVersion, bool>> VersionStatus() const;

    void Describe(Engine::Fields& fields) override;

private:
    static constexpr std::array kFields{
        "first", "wendrel",      "wendrelAppend", "brisl",  "brislAppend", "gastrel", "gastrelAppend",
        "dworm", "dwormFulfill", "quibb",         "yessan", "frusk",       "nolvi"};

    Engine::Ref<Engine::Toggle> ToggleOf(SoftwareVersion version) const;

    /// By edition.
    std::array<Engine::Ref<Engine::Toggle>, kFields.size()> _toggles;
};

}  // namespace Zentile
