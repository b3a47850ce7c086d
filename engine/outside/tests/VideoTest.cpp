/*
 * Encodes tiny Theora movies in memory and plays them, through the player and through the decoder
 * alone. The fixture writes one movie to disk beside a false one, and its tests step the
 * application and look at the screen or at the player's state. The tests of `TheoraMovie` need no
 * application: they hand it damaged or shortened bytes directly.
 */
#include <gtest/gtest.h>
#include <theora/theoraenc.h>

#include <set>

#include "engine/base/Files.h"
#include "engine/base/Owned.h"
#include "engine/net/testing/TestHttpServer.h"
#include "engine/outside/video/TheoraMovie.h"
#include "engine/outside/video/VideoPlayer.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

using Sample = std::array<unsigned char, 3>;
// Samples are in the order Y, Cb, Cr, one for each plane.
constexpr Sample kRed{81, 90, 240};
constexpr Sample kBlue{41, 240, 110};
constexpr Sample kWhite{235, 128, 128};
constexpr int kSide = 64;

/// Two frames a second, 48 by 32 out of a coded 64 by 64: white above, and below one of these colours.
/// `damage` may change a frame's data before it goes into a page, whose checksum is therefore right.
Bytes MakeMovie(std::initializer_list<Sample> colours, const std::function<void(ogg_packet&)>& damage = {}) {
    th_info info;
    th_info_init(&info);
    info.frame_width = info.frame_height = kSide;
    info.pic_width = 48;
    info.pic_height = 32;
    // 16 + 32 + 16 = 64, so the picture sits in the middle of the coded frame, and the border
    // between the colours, at coded row 32, halves it.
    info.pic_y = 16;
    info.fps_numerator = 2;
    info.fps_denominator = 1;
    info.pixel_fmt = TH_PF_420;
    info.quality = 63;
    const Owned<th_enc_ctx, th_encode_free> encoder(th_encode_alloc(&info));

    Bytes file;
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);
    ogg_packet packet;
    const auto write = [&] {
        ogg_stream_packetin(&stream, &packet);
        // Flushing after each packet gives every frame pages of its own instead of gathering
        // several on one.
        for (ogg_page page; ogg_stream_flush(&stream, &page);) {
            file.insert(file.end(), page.header, page.header + page.header_len);
            file.insert(file.end(), page.body, page.body + page.body_len);
        }
    };
    th_comment comment;
    th_comment_init(&comment);
    while (th_encode_flushheader(encoder.get(), &comment, &packet) > 0) write();
    for (const Sample& colour : colours) {
        Bytes samples[3];
        th_ycbcr_buffer planes;
        for (int plane = 0; plane < 3; ++plane) {
            // In 4:2:0 the two colour planes have half the width and half the height.
            const int side = plane == 0 ? kSide : kSide / 2;
            // The first `resize` fills the upper half with white, and the second adds only the
            // rest in the colour: for the first plane 2048 samples, then up to 4096.
            samples[plane].resize(side * side / 2, kWhite[plane]);
            samples[plane].resize(side * side, colour[plane]);
            planes[plane] = {side, side, side, samples[plane].data()};
        }
        th_encode_ycbcr_in(encoder.get(), planes);
        while (th_encode_packetout(encoder.get(), 0, &packet) > 0) {
            if (damage) damage(packet);
            write();
        }
    }
    ogg_stream_clear(&stream);
    return file;
}

class VideoTest : public testing::Test {
protected:
    VideoTest() {
        app.Inject(ResizeEvent{{108, 192}});
        app.LoadScene("[{name: Canvas, Canvas: , VideoScreen: }]");
        Files::Write(folder.Path() / "advert.ogv", MakeMovie({kRed, kBlue})).OrThrow();
        // Named like a movie but without any movie data, to be refused.
        Files::Write(folder.Path() / "page.ogv", AsBytes("<html>")).OrThrow();
    }

    static bool Shows(Color below) {
        // Heights count from the bottom. Scaled to the width of 108, the 48 by 32 picture is 72
        // high and, when centred, spans 60 to 132: 115 is in its white half, 75 in the coloured
        // one, and 140 in the black above it.
        const auto picture = Testing::Picture::Take();
        return picture.Shows({54, 115}, {1, 1, 1}, 8) && picture.Shows({54, 75}, below, 8) &&
               picture.Shows({54, 140}, {0, 0, 0});
    }

    Testing::TemporaryFolder folder;
    Testing::TestApplication app;
    VideoPlayer& player = VideoPlayer::Current();
};

TEST_F(VideoTest, PlaysEachFrameForItsTimeAndThenIsFinished) {
    ASSERT_TRUE(player.Open(folder.Path() / "advert.ogv"));
    EXPECT_TRUE(player.CanPlay());
    // A frame lasts half a second. The checks fall at 0.45, within the first; at 0.95, within the
    // second; and at 1.05, past the end.
    app.StepFor(0.45);
    EXPECT_TRUE(Shows({1, 0, 0}));
    app.StepFor(0.5);
    EXPECT_TRUE(Shows({0, 0, 1}));
    EXPECT_FALSE(player.IsFinished());
    app.StepFor(0.1);
    EXPECT_TRUE(player.IsFinished());
}

TEST_F(VideoTest, PlaysFromTheWebUntilItIsStopped) {
    const Testing::TestHttpServer server(Testing::TestHttpServer::Serving(folder.Path()));
    ASSERT_TRUE(player.Open(server.Url("/advert.ogv")));
    EXPECT_FALSE(player.CanPlay());
    app.StepUntil([&] { return player.CanPlay(); });
    // One more step, so that the first picture reaches the screen before the stop.
    app.Step();
    player.Stop();
    // Twice the length of the movie: without the stop it would have gone on to blue and finished.
    app.StepFor(2);
    EXPECT_TRUE(Shows({1, 0, 0}));
    EXPECT_FALSE(player.IsFinished());
}

TEST_F(VideoTest, RefusesWhatItCannotOpen) {
    const std::string inFolder = folder.Path().string() + '/';
    // No movie, no file, a folder, a device that never ends and so must not be read whole, and an
    // empty location.
    for (const std::string& location :
         {inFolder + "page.ogv", inFolder + "missing.ogv", inFolder, {"/dev/zero"}, {""}}) {
        EXPECT_FALSE(player.Open(location)) << location;
        EXPECT_FALSE(player.CanPlay());
    }
}

TEST(TheoraMovie, IsBlackUntilAFrameCanBeDecoded) {
    const auto isBlack = [](const TheoraMovie& movie) {
        return std::ranges::count(movie.Picture().pixels, Pixel{0, 0, 0, 255}) == 48 * 32;
    };
    // The highest bit tells a frame from a header.
    const auto damageFirst = [frame = 0](ogg_packet& packet) mutable {
        // The counter lives in the lambda, so only the first frame is damaged.
        if (frame++ == 0) packet.packet[0] ^= 0x80;
    };
    auto movie = TheoraMovie::Open(MakeMovie({kRed, kBlue}, damageFirst));
    EXPECT_TRUE(isBlack(*movie));
    // The damaged frame still counts as a step, but leaves the picture as it was.
    ASSERT_TRUE(movie->Advance());
    EXPECT_TRUE(isBlack(*movie));
}

TEST(TheoraMovie, AFileCutOffAnywhereIsRefusedOrEndsEarly) {
    const Bytes whole = MakeMovie({kRed, kBlue, kRed});
    std::set<int> frameCounts;
    // Steps of 7 bytes put the cuts at many places, in headers as well as in frames.
    for (std::size_t size = whole.size(); size > 7; size -= 7) {
        auto movie = TheoraMovie::Open({whole.begin(), whole.begin() + size});
        // -1 stands for a refused file, to tell it from one that opens but has no whole frame.
        int frames = movie ? 0 : -1;
        while (movie && movie->Advance()) ++frames;
        frameCounts.insert(frames);
    }
    // The set must match exactly: each outcome from refusal to all three frames occurs, and no
    // other.
    EXPECT_EQ(frameCounts, (std::set{-1, 0, 1, 2, 3}));
}

}  // namespace
}  // namespace Engine
