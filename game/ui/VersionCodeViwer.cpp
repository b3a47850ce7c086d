#include "engine/content/Registration.h"

namespace Zentile {
namespace {

/// Marks the place of a version code in a scene file. The shipped game shows none. No scene places it yet.
class VersionCodeViwer final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override { fields.Optional("visible", _visible); }

private:
    bool _visible = true;
};

const Engine::Registration<VersionCodeViwer> registration;

}  // namespace
}  // namespace Zentile
