#include "engine/content/Registration.h"
#include "engine/motion/timeline/TimelinePlayer.h"
#include "engine/sound/SoundSource.h"

namespace Engine {
namespace {

/// Plays a sound on a source from the clip's start and cuts it off at the clip's end. A clip that is entered
/// in its middle stays silent: its sound would be late.
class PlaySound final : public TimelineClip {
public:
    void Describe(Fields& fields) override {
        fields.Required("source", _source);
        fields.Required("sound", _sound);
    }

    std::unique_ptr<ClipBehaviour> CreateBehaviour(TimelinePlayer& player) const override {
        return std::make_unique<Behaviour>(player.Resolve<SoundSource>(_source), _sound);
    }

private:
    struct Behaviour final : ClipBehaviour {
        Behaviour(Ref<SoundSource> source, std::shared_ptr<SoundClip> sound)
            : source(std::move(source)), sound(std::move(sound)) {}

        void PassedStart() override {
            if (!source) return;
            source->SetClip(sound);
            source->Play();
        }

        void Stopped(const ClipTime&) override {
            if (source && source->Clip() == sound) source->Stop();
        }

        Ref<SoundSource> source;
        std::shared_ptr<SoundClip> sound;
    };

    Binding _source;
    std::shared_ptr<SoundClip> _sound;
};

const Registration<PlaySound> registration;

}  // namespace
}  // namespace Engine
