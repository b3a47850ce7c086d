#pragma once

#include <array>
#include <string>

#include "engine/lifetime/Services.h"

namespace Engine {

/// The user's keyboard; a service.
class Keyboard {
public:
    using GridLabels = std::array<std::string, 16>;

    static Keyboard& Current() { return Services::State<Keyboard>(); }
    /// The labels for a program that opens no `Platform`, such as one that only prints its help.
    static GridLabels LabelsWithoutPlatform();

    virtual ~Keyboard() = default;

    /// What is printed on the keys of `GridKeyEvent`, in UTF-8, row by row. Without a window they are those
    /// of a US keyboard.
    virtual GridLabels Labels() const;
};

}  // namespace Engine
