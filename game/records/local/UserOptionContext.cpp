/*
 * Holds one selection style in memory, `CasualSelect` until it is set, and chooses by it which
 * scene command carries the chart, song and difficulty onwards.
 */
#include "records/local/UserOptionContext.h"

#include "engine/base/Errors.h"

using namespace Engine;

namespace Zentile {
namespace {

struct Options {
    MusicSelectStyle style = MusicSelectStyle::CasualSelect;
};

}  // namespace

MusicSelectStyle UserOptionContext::FocusedMusicSelectStyle() {
    return Services::State<Options>().style;
}

void UserOptionContext::SetFocusedMusicSelectStyle(MusicSelectStyle style) {
    Services::State<Options>().style = style;
}

TransitionCommand UserOptionContext::Publish(ActivityMode mode, Record<FumenSpecification> fumen,
                                             Record<Music> music, PlayDifficulty difficulty) {
    // The mode is checked first, since any number other than `Plus` would go on to the style test
    // below and pass for `Normal`.
    if (mode != ActivityMode::Normal && mode != ActivityMode::Plus) throw OutOfRangeError("no such mode");
    if (mode == ActivityMode::Plus ||
        EnumExtend::ToActivity(FocusedMusicSelectStyle()) == ActivityScene::MusicSelect)
        return Request::MusicSelectCommand{std::move(fumen), std::move(music), difficulty};
    return Request::AlbumSelectCommand{std::move(fumen), std::move(music), difficulty};
}

}  // namespace Zentile
