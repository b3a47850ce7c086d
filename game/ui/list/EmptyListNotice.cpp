#include "engine/canvas/Group.h"
#include "engine/content/Registration.h"
#include "engine/object/Object.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Shows the group beside it exactly while a list's `content` has no rows.
class EmptyListNotice final : public Component {
public:
    void Describe(Fields& fields) override { fields.Required("content", _content); }

private:
    void AddNeeded(Object& object) override { object.GetOrAdd<Group>(); }
    void EndOfFrame() override { GetObject().Get<Group>()->SetAlpha(_content->Children().empty() ? 1 : 0); }

    Ref<Object> _content;
};

const Registration<EmptyListNotice> registration;

}  // namespace
}  // namespace Zentile
