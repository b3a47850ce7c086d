/*
 * Holds the nine policy revisions in the service state and mirrors them to one enciphered file.
 * The first access builds `Current`, which loads the file or saves the defaults. `Get` then
 * answers from memory, while `Reset` changes memory first and the file after it.
 */
#include "net/account/PolicyAgreeFile.h"

#include "core/util/Debug.h"
#include "engine/app/Application.h"
#include "engine/data/RecordJson.h"
#include "engine/lifetime/Services.h"

using namespace Engine;
namespace Debug = Zentile::Debug;

namespace Net {
namespace {

// The order must follow `Policy`: `Get` finds a revision by its offset from `Policy::Contents`,
// and the file pairs that same position with a name from here. Swapping two names would exchange
// their revisions when an existing file is read.
constexpr std::array kFieldNames = {
    "contentsPolicy",       "stonePolicy",     "privacyPolicy", "specifiedCommercialTransactionPolicy",
    "fundSettlementPolicy", "advertisePolicy", "licensePolicy", "forbiddenPolicy",
    "shareService",
};
static_assert(kFieldNames.size() == std::tuple_size_v<PolicyAgreeFile::Revisions>);

}  // namespace

struct PolicyAgreeFile::Current {
    Current() {
        if (file.Load(Path())) return;
        Debug::Log("利用規約同意済みバージョンファイルを新規作成します");
        // The result can be dropped because `Save` logs a failure itself and the defaults hold in
        // memory.
        std::ignore = file.Save(Path());
    }

    PolicyAgreeFile file;
};

const PolicyAgreeFile& PolicyAgreeFile::Instance() {
    return Services::State<Current>().file;
}

int PolicyAgreeFile::Get(Policy policy) {
    // Keeps the index below within 0 to 8.
    if (policy < Policy::Contents || policy > Policy::ShareService) return kNeverAgreed;
    return Instance()._revisions[static_cast<int>(policy) - static_cast<int>(Policy::Contents)];
}

Result<> PolicyAgreeFile::Reset(const Revisions& revisions) {
    PolicyAgreeFile& file = Services::State<Current>().file;
    file._revisions = revisions;
    return file.Save(Path());
}

std::filesystem::path PolicyAgreeFile::Path() {
    return Application::Current().PersistentFolder() / "policyagree";
}

Json PolicyAgreeFile::WriteFields() const {
    JsonObject fields;
    for (std::size_t index = 0; index < kFieldNames.size(); ++index)
        fields.Put(kFieldNames[index], _revisions[index]);
    return fields;
}

void PolicyAgreeFile::ReadFields(const Json& object) {
    // The cast gives an object here, since `LoadFromJson` checks for one before it calls this.
    RecordJson::Reader fields{*object.As<JsonObject>()};
    for (std::size_t index = 0; index < kFieldNames.size(); ++index)
        fields.Optional(kFieldNames[index], _revisions[index]);
}

}  // namespace Net
