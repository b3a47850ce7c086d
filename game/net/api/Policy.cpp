/*
 * Tells the server which policy revisions are on record for this user, and gives back the policies
 * that it still needs, each with a revision. Both directions use two parallel arrays, one of kinds
 * and one of revisions, matched by position.
 */
#include "net/api/Policy.h"

#include "net/UserImplementsClass.h"
#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::Policy {
namespace {

using Revisions = OrderedMap<Net::Policy, int>;

int IntOf(const Json& element) {
    return static_cast<int>(Parser::ParseElement<std::int64_t>(element));
}

// Pairs the arrays by index: kinds [1, 2] with revisions [3, 5] give 1 with 3 and 2 with 5. If one
// array is longer, its surplus is ignored. A kind that comes twice throws, since it would leave
// two revisions for one policy.
std::optional<Revisions> ReadNeeded(Parser result) {
    const Parser policy = ObjectIn(result, "policy");
    if (!MayBeList(policy, "need_kind") || !MayBeList(policy, "need_rev")) return std::nullopt;
    const auto kinds = policy.Array("need_kind");
    const auto revisions = policy.Array("need_rev");
    Revisions needed;
    for (std::size_t i = 0; i < kinds.size() && i < revisions.size(); ++i) {
        if (!needed.TryAdd(Net::Policy{IntOf(kinds[i])}, IntOf(revisions[i]))) {
            throw ArgumentError("\"need_kind\" names a policy twice");
        }
    }
    return needed;
}

}  // namespace

Reply<Revisions> CheckUsePolicy() {
    JsonArray kinds;
    JsonArray agreed;
    // The loop counts from the first enumerator to the last, both included, so it relies on the
    // values between them having no gaps. Both arrays grow in the same pass, which keeps their
    // positions matched.
    for (int kind = static_cast<int>(Net::Policy::Contents);
         kind <= static_cast<int>(Net::Policy::ShareService); ++kind) {
        kinds.emplace_back(kind);
        agreed.emplace_back(Net::UserImplementsClass::Instance().GetPolicyRevision(Net::Policy{kind}));
    }
    return AskIfAny<Revisions>(
        "policy.CheckUsePolicy",
        {{"check_kind", kinds}, {"check_rev", agreed}, {"check_platform", PlatformParam()}}, ReadNeeded);
}

}  // namespace Zentile::GameRequest::Policy
