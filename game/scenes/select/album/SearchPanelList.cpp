#include "engine/canvas/Rect.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Marks where the results of a search are laid out. It does nothing itself.
class SearchPanelList final : public Component {
public:
    void Describe(Fields& fields) override { fields.Optional("content", _content); }

private:
    Ref<Rect> _content;
};

const Registration<SearchPanelList> registration;

}  // namespace
}  // namespace Zentile
