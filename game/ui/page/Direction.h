#pragma once

namespace Zentile {

/// The way in which a pager or a carousel turns. A page's animator gets the number as its "Direction".
enum class Direction { Back = 1, Forward = 2 };

}  // namespace Zentile
