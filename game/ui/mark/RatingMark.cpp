#include "ui/mark/RatingMark.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<RatingMark> registration;
}  // namespace

void RatingMark::Describe(Fields& fields) {
    for (std::size_t rank = 0; rank < _sprites.size(); ++rank)
        fields.Optional(kSpriteFields[rank], _sprites[rank]);
    fields.Optional("rating", _rating);
    fields.Optional("target", _target);
}

void RatingMark::Wake() {
    if (_target) return;
    _target = GetObject().Get<Image>();
    _target->SetSprite(_sprites.front());
}

void RatingMark::SetRating(ScoreRank rating) {
    _rating = rating;
    const auto index = static_cast<std::size_t>(rating);
    if (index >= _sprites.size()) return Debug::LogAssertion("このレーティングは現在対応されてません");
    // A row may be filled before it is first shown, and its waking must not undo that.
    if (!_target) _target = GetObject().Get<Image>();
    _target->SetSprite(_sprites[index]);
}

}  // namespace Zentile
