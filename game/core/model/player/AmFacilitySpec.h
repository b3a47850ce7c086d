/*
 * Holds an arcade's place and names; two values are equal when their ids match, even if other
 * fields differ.
 */
#pragma once

#include <string>

namespace Zentile {

/// An arcade.
struct AmFacilitySpec {
    float Longitude = 0;
    float Latitude = 0;
    int Identifier = 0;
    std::string Name;
    std::string NameKana;

    bool operator==(const AmFacilitySpec& other) const { return Identifier == other.Identifier; }
};

}  // namespace Zentile
