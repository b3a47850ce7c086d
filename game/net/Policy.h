#pragma once

namespace Net {

/// The terms that a player agrees to, each in revisions of its own.
enum class Policy {
    Contents = 1,
    Stone = 2,  ///< The terms of the premium currency.
    Privacy = 3,
    SpecifiedCommercialTransaction = 4,
    FundSettlement = 5,
    Advertise = 6,
    License = 7,
    Forbidden = 8,
    ShareService = 9,  ///< The terms of the Lab.
};

}  // namespace Net
