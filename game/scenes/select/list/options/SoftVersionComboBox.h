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

/// One toggle for each edition. No filter rule reads it. No scene places it yet.
class SoftVersionComboBox final : public Engine::Component {
public:
    /// Whether the edition's toggle is on. A number that is no edition reads as off, and `Set` ignores it.
    bool Get(SoftwareVersion version) const { return ToggleOf(version)->IsOn(); }
    void Set(SoftwareVersion version, bool isOn) { ToggleOf(version)->SetOn(isOn); }
    void CheckOn(SoftwareVersion version) { Set(version, true); }
    void CheckOff(SoftwareVersion version) { Set(version, false); }

    /// Each edition with the state of its toggle, from the first on.
    std::vector<std::pair<SoftwareVersion, bool>> VersionStatus() const;

    void Describe(Engine::Fields& fields) override;

private:
    static constexpr std::array kFields{
        "first", "wendrel",      "wendrelAppend", "brisl",  "brislAppend", "gastrel", "gastrelAppend",
        "dworm", "dwormFulfill", "quibb",         "yessan", "frusk",       "nolvi"};

    Engine::Ref<Engine::Toggle> ToggleOf(SoftwareVersion version) const;

    /// The toggles, indexed by `SoftwareVersion`.
    std::array<Engine::Ref<Engine::Toggle>, kFields.size()> _toggles;
};

}  // namespace Zentile
