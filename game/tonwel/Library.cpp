#include "tonwel/Library.h"

#include "engine/sound/Sound.h"

using namespace Engine;

namespace TonwelPlugin {
namespace {

// The entry points take no context, so the library is the one thing here that has to be global.
std::atomic<std::shared_ptr<Library>> current;

}  // namespace

std::shared_ptr<Library> Library::Current() {
    return current;
}

std::shared_ptr<Library> Library::Start() {
    if (auto library = Current()) return library;
    auto library = std::make_shared<Library>(Sound::Output());
    current = library;
    library->_output.SetListener(library.get());
    return library;
}

void Library::End() {
    const auto library = Current();
    if (!library) return;
    // This comes first, since a callback under way may still ask for the library.
    library->_output.SetListener(nullptr);
    current = std::shared_ptr<Library>();
    library->_mixer->Disconnect();
}

Library::Library(SoundOutput& output) : _output(output), _mixer(std::make_shared<Mixer>(output)) {}

bool Library::Open(SoundFormat format, bool forced) {
    if (!forced && _output.HasDevice() && _output.Format() == format) return true;
    return static_cast<bool>(_output.Open(format));
}

void Library::OnInterrupted() {
    if (const auto callback = interrupted.load()) callback();
}

void Library::OnRouteChanged(bool devicePresent) {
    if (const auto callback = routeChanged.load()) callback(devicePresent ? 1 : 0);
}

}  // namespace TonwelPlugin
