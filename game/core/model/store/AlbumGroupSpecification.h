#pragma once

#include <string>
#include <vector>

#include "core/model/Record.h"

namespace Zentile {

/// A headline over several lottery albums. The home scene shows the first recommended one.
struct AlbumGroupSpecification {
    int Identifier = 0;
    std::string Name;
    std::vector<int> Albums;  ///< Ids of `GachaSpecification` records.
    bool IsRecommend = false;

    static Record<AlbumGroupSpecification> Default() { return DefaultRecord<AlbumGroupSpecification>(); }
};

}  // namespace Zentile
