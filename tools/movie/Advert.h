#pragma once

#include <cairo.h>

/// The game's own advert: sixteen tiles rise in the night garden, play a phrase by themselves, and make way
/// for the emblem.
namespace Movie::Advert {

/// The picture's width and height in pixels.
inline constexpr int kWidth = 576;
inline constexpr int kHeight = 768;
inline constexpr int kSeconds = 12;

/// Paints the whole picture of that moment.
void Draw(cairo_t* pen, double seconds);

}  // namespace Movie::Advert
