#include "engine/content/Registration.h"
#include "scenes/select/panels/InformationPanel.h"

namespace Zentile {
namespace {

using namespace Engine;

/// The album scene's panel of the chosen song and chart ("Select/Panels/FumenInformation.template").
class FumenInformation final : public InformationPanel {
public:
    void Describe(Fields& fields) override {
        InformationPanel::Describe(fields);
        fields.Optional("model", _source.model);
        fields.Optional("title", _title);
        fields.Optional("artist", _artist);
    }
};

const Registration<FumenInformation> registration;

}  // namespace
}  // namespace Zentile
