/*
 * Lets a clip of one timeline drive another player. From start to stop the child is marked as
 * following, and the parent moves it through Reached instead of leaving it to its own clock. A
 * seek places it directly.
 */
#include "engine/motion/timeline/ControlClip.h"

#include "engine/content/Registration.h"
#include "engine/motion/timeline/TimelinePlayer.h"

namespace Engine {

class ControlClipBehaviour final : public ClipBehaviour {
public:
    ControlClipBehaviour(const TimelinePlayer& parent, Ref<TimelinePlayer> child)
        : _parent(parent), _child(std::move(child)) {}

    void Placed(double time) override { _child->SetTime(time); }

    void Started(const ClipTime& time) override {
        _child->_isFollowing = true;
        // Going on after a pause is no seek: that would notify a marker at this very time once more.
        if (_child->Time() != time.current) _child->SetTime(time.current);
        _child->Play();
    }

    void Reached(double time) override {
        // A child that has paused or stopped itself is left where it is.
        if (_child->IsPlaying()) _child->PlayTo(time);
    }

    void Stopped(const ClipTime& time) override {
        _child->_isFollowing = false;
        const bool isInside = 0 <= time.current && time.current < time.duration;
        // Times count from the clip's start, and its end is already outside. The parent's status
        // must be set before this call, as it alone tells a pause from a stop.
        const bool willGoOn = isInside && _parent._status == TimelinePlayer::Status::Paused;
        if (willGoOn) {
            _child->Pause();
        } else {
            _child->Stop();
        }
    }

private:
    const TimelinePlayer& _parent;
    Ref<TimelinePlayer> _child;
};

namespace {
const Registration<ControlClip> registration;
}

void ControlClip::Describe(Fields& fields) {
    fields.Required("source", _source);
}

std::unique_ptr<ClipBehaviour> ControlClip::CreateBehaviour(TimelinePlayer& player) const {
    const Ref<TimelinePlayer> child = player.Resolve<TimelinePlayer>(_source);
    if (child == player) _source.where.Fail("a timeline cannot control itself");
    return std::make_unique<ControlClipBehaviour>(player, child);
}

}  // namespace Engine
