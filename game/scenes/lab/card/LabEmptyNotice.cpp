#include "engine/content/Registration.h"
#include "engine/object/Object.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Keeps the object `notice` active exactly while a list's `content` has no rows.
class LabEmptyNotice final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Required("content", _content);
        fields.Required("notice", _notice);
    }

private:
    void EndOfFrame() override { _notice->SetActive(_content->Children().empty()); }

    Ref<Object> _content;
    Ref<Object> _notice;
};

const Registration<LabEmptyNotice> registration;

}  // namespace

}  // namespace Zentile
