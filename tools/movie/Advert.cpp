/*
 * Draws one frame of a short film with cairo from the time alone, so frames can be drawn in any
 * order. Draw paints the background, the board of sixteen tiles, the emblem and the captions, each
 * over the ones before. The pieces turn the clock into a progress from 0 to 1, which sets their
 * size, place and opacity. Shapes are traced around the origin, so whoever draws one first moves
 * the pen there with a Placed, which undoes the move at the end of its scope.
 */
#include "movie/Advert.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <iterator>
#include <numbers>
#include <utility>

namespace Movie::Advert {
namespace {

constexpr double kTurn = 2 * std::numbers::pi;

// The colours of Theme.yaml.
constexpr std::uint32_t kNight = 0x0D1321;
constexpr std::uint32_t kSurface = 0x1B253D;
constexpr std::uint32_t kLine = 0x3A4968;
constexpr std::uint32_t kPaper = 0xF4F1E8;
constexpr std::uint32_t kMist = 0xA3AEC6;
constexpr std::uint32_t kJade = 0x5FDDB9;
constexpr std::uint32_t kGold = 0xF2C464;

// Tiles of 108 at a pitch of 118 leave gaps of 10, and the board is 3 * 118 + 108 = 462 wide.
constexpr double kTile = 108;
constexpr double kPitch = 118;
constexpr double kBoardY = 450;

// The script, in seconds.
constexpr double kFirstBeat = 1.8;
constexpr double kBeat = 0.4;
// Longer than a beat, so the markers of the next beat already close in while the present one is
// struck.
constexpr double kApproach = 0.7;
constexpr double kAfterglow = 0.6;
// The last of the sixteen beats falls at 1.8 + 15 * 0.4 = 7.8, and its afterglow ends at 8.4, just
// as the board starts to leave. A change to the beat, the phrase or the afterglow moves that end.
constexpr double kBoardLeaves = 8.4;
constexpr double kEmblemComes = 9;

/// The tiles that are struck on each beat: a bit for each, a hexadecimal digit for each row, the top one
/// last.
constexpr std::uint16_t kPhrase[] = {0x1000, 0x0200, 0x0040, 0x0008, 0x8000, 0x0400, 0x0020, 0x0001,
                                     0x0090, 0x0900, 0x6000, 0x0006, 0x0660, 0x9009, 0x0000, 0xFFFF};

/// From 0 at `start` to 1 after `length`, at an even pace.
double Progress(double now, double start, double length) {
    return std::clamp((now - start) / length, 0.0, 1.0);
}

// Fast at first, then slowing: half of the time gives 1 - 0.125 = 0.875 of the way.
double EaseOut(double progress) {
    return 1 - std::pow(1 - progress, 3);
}

/// Draws about a point, and leaves the pen as it found it.
class Placed {
public:
    Placed(cairo_t* pen, double x, double y) : _pen(pen) {
        cairo_save(pen);
        cairo_translate(pen, x, y);
    }
    // A copy would restore the pen twice for one save.
    Placed(const Placed&) = delete;
    ~Placed() { cairo_restore(_pen); }

private:
    cairo_t* _pen;
};

void Dip(cairo_t* pen, std::uint32_t color, double alpha) {
    // Takes a byte out of 0xRRGGBB: 0x5FDDB9 gives 95, 221 and 185, each divided by 255.
    const auto part = [color](int shift) { return (color >> shift & 0xFF) / 255.0; };
    cairo_set_source_rgba(pen, part(16), part(8), part(0), alpha);
}

void Fill(cairo_t* pen, std::uint32_t color, double alpha) {
    Dip(pen, color, alpha);
    cairo_fill(pen);
}

void Stroke(cairo_t* pen, std::uint32_t color, double alpha, double width) {
    Dip(pen, color, alpha);
    cairo_set_line_width(pen, width);
    cairo_stroke(pen);
}

void TraceCircle(cairo_t* pen, double radius) {
    // Without a new path, the arc would be joined by a line to whatever point the pen was at.
    cairo_new_path(pen);
    cairo_arc(pen, 0, 0, radius, 0, kTurn);
}

void TraceTile(cairo_t* pen, double side) {
    const double corner = side * 0.16;
    // The corner arcs are centred on the diagonals. For a side of 108 the corner is 17.28, so a
    // centre lies 54 - 17.28 = 36.72 from both axes, which is 36.72 * sqrt(2) along the diagonal.
    // Cairo joins the four arcs with the straight sides.
    const double reach = (side / 2 - corner) * std::numbers::sqrt2;
    cairo_new_path(pen);
    for (int quarter = 0; quarter < 4; ++quarter) {
        const double middle = (quarter + 0.5) * kTurn / 4;
        cairo_arc(pen, reach * std::cos(middle), reach * std::sin(middle), corner, middle - kTurn / 8,
                  middle + kTurn / 8);
    }
    cairo_close_path(pen);
}

struct Caption {
    const char* text;
    double y;
    double size;
    std::uint32_t color;
    double comes;
    // A caption that names no time to leave stays to the end, since its fade would only begin
    // there.
    double leaves = kSeconds;
};

constexpr Caption kCaptions[] = {
    {"16枚のタイルに、", 140, 44, kPaper, 0.3, 4.2},
    {"音が、咲く。", 140, 52, kJade, 4.8, kBoardLeaves},
    {"Zentile", 560, 84, kPaper, kEmblemComes + 0.5},
    {"今日も、もう一曲。", 630, 30, kMist, kEmblemComes + 1},
};

void DrawCaption(cairo_t* pen, const Caption& caption, double now) {
    const double risen = EaseOut(Progress(now, caption.comes, 0.7));
    cairo_select_font_face(pen, "MigMix 1P", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
    cairo_set_font_size(pen, caption.size);
    cairo_text_extents_t extents;
    cairo_text_extents(pen, caption.text, &extents);
    // Centres the ink and not the advance: the bearing is the gap between the pen and the first
    // ink. The text rises by 20 as it fades in.
    cairo_move_to(pen, (kWidth - extents.width) / 2 - extents.x_bearing, caption.y + 20 * (1 - risen));
    cairo_text_path(pen, caption.text);
    Fill(pen, caption.color, risen * (1 - Progress(now, caption.leaves, 0.5)));
}

void DrawGarden(cairo_t* pen) {
    Dip(pen, kNight, 1);
    cairo_paint(pen);
    // Rings about a point near the top right and one near the bottom left. Opacity falls from
    // 0.445 for the innermost to 0.06 for the eighth; a ninth would be almost invisible and a
    // tenth negative.
    for (const auto& [x, y] : {std::pair{kWidth - 30, 20}, std::pair{20, kHeight - 10}}) {
        const Placed stone(pen, x, y);
        for (int ring = 1; ring <= 8; ++ring) {
            TraceCircle(pen, 38.0 * ring);
            Stroke(pen, kLine, 0.5 - 0.055 * ring, 2);
        }
    }
}

/// A ring closes on a still one, and meets it on the beat.
void DrawMarker(cairo_t* pen, double progress) {
    TraceCircle(pen, 18);
    Stroke(pen, kPaper, progress, 3);
    // The moving ring shrinks from 48 to the still ring's 18. Its opacity is full at half the
    // approach, when the radius is 33.
    TraceCircle(pen, std::lerp(48, 18, progress));
    Stroke(pen, kJade, std::min(1.0, 2 * progress), 5);
}

void DrawStrike(cairo_t* pen, double progress) {
    const double left = 1 - progress;
    TraceTile(pen, kTile);
    // The square makes the flash fade faster than the ring: halfway its opacity is 0.9 * 0.25 =
    // 0.225, while the ring still has 0.5.
    Fill(pen, kJade, 0.9 * left * left);
    // Starts at 18, where the marker has just closed, so one seems to burst out of the other.
    TraceCircle(pen, std::lerp(18, 50, EaseOut(progress)));
    Stroke(pen, kGold, left, 2 + 6 * left);
}

void DrawNotes(cairo_t* pen, int tile, double now) {
    for (int beat = 0; beat < std::ssize(kPhrase); ++beat) {
        // The bit's number is the tile's number: 0x1000 is bit 12, in column 0 of row 3, the
        // bottom left.
        if (!(kPhrase[beat] >> tile & 1)) continue;
        // Negative before the beat. For the first beat at 1.45 seconds it is -0.35, so the marker
        // is at 1 - 0.35 / 0.7 = 0.5.
        const double late = now - (kFirstBeat + beat * kBeat);
        if (late >= -kApproach && late < 0) DrawMarker(pen, 1 + late / kApproach);
        if (late >= 0 && late < kAfterglow) DrawStrike(pen, late / kAfterglow);
    }
}

/// The tiles come and go in a wave from the top left.
void DrawTile(cairo_t* pen, int tile, double now) {
    const int column = tile % 4;
    const int row = tile / 4;
    // From 0 at the top left to 0.42 at the bottom right, used for coming and leaving alike.
    const double lag = 0.07 * (column + row);
    const double presence =
        EaseOut(Progress(now, lag, 0.6)) * (1 - EaseOut(Progress(now, kBoardLeaves + lag, 0.4)));
    // The columns lie at -177, -59, 59 and 177 from the centre, and the rows likewise.
    const Placed placed(pen, kWidth / 2.0 + (column - 1.5) * kPitch, kBoardY + (row - 1.5) * kPitch);
    const double side = kTile * std::lerp(0.6, 1, presence);
    TraceTile(pen, side);
    Fill(pen, kSurface, presence);
    // Filling used up the path, so the outline is traced again.
    TraceTile(pen, side);
    Stroke(pen, kLine, presence, 2);
    DrawNotes(pen, tile, now);
    // Turns the small square into a diamond. It comes after the notes, since the turn would tilt
    // the flash of a strike as well.
    cairo_rotate(pen, kTurn / 8);
    TraceTile(pen, 10);
    Fill(pen, kLine, presence);
}

void DrawRipples(cairo_t* pen, double now) {
    for (int ripple = 0; ripple < 3; ++ripple) {
        const double progress = Progress(now, kEmblemComes + 0.4 + 0.4 * ripple, 1.6);
        TraceCircle(pen, std::lerp(140, 400, EaseOut(progress)));
        // Zero at both ends, so a ripple neither pops up nor breaks off; the peak comes early, at
        // a ninth of its course.
        Stroke(pen, kJade, 0.6 * std::min(8 * progress, 1 - progress), 3);
    }
}

/// Four tiles turn onto their corners, and the topmost is lit.
void DrawEmblem(cairo_t* pen, double now) {
    const double arrived = EaseOut(Progress(now, kEmblemComes, 1));
    const Placed centre(pen, kWidth / 2.0, 310);
    DrawRipples(pen, now);
    // The turn applies to all that follows. After an eighth of a turn, the tile at (-50, -50)
    // stands at about (0, -71), which makes tile 0 the topmost.
    cairo_rotate(pen, arrived * kTurn / 8);
    const double apart = std::lerp(110, 50, arrived);
    for (int tile = 0; tile < 4; ++tile) {
        const Placed placed(pen, tile % 2 ? apart : -apart, tile / 2 ? apart : -apart);
        TraceTile(pen, 82);
        Stroke(pen, tile == 0 ? kJade : kPaper, arrived, 8);
    }
    // The same place as tile 0, within the turned frame, so the light follows that tile as it
    // moves.
    const Placed lit(pen, -apart, -apart);
    TraceTile(pen, 82);
    Fill(pen, kJade, arrived);
    TraceCircle(pen, 20);
    Stroke(pen, kNight, arrived, 8);
}

}  // namespace

void Draw(cairo_t* pen, double seconds) {
    DrawGarden(pen);
    for (int tile = 0; tile < 16; ++tile) DrawTile(pen, tile, seconds);
    DrawEmblem(pen, seconds);
    for (const Caption& caption : kCaptions) DrawCaption(pen, caption, seconds);
}

}  // namespace Movie::Advert
