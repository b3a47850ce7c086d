/*
 * Keeps one account in the application's service state and mirrors it to an enciphered file in the
 * private folder. The first call that needs the account builds `Current`, which loads the file or
 * else the copy in the persistent folder, and saves what it then holds. `Reset` later replaces the
 * account in memory and on disk, and tells the subscribers held in the same state.
 */
#include "net/account/AccountFile.h"

#include "core/util/Debug.h"
#include "engine/app/Application.h"
#include "engine/data/RecordJson.h"
#include "engine/lifetime/Services.h"
#include "net/transport/NetEnvironment.h"

using namespace Engine;
namespace Debug = Zentile::Debug;
namespace fs = std::filesystem;

namespace Net {
namespace {

std::string FileName() {
    return "account" + NetEnvironment::Instance().Connection.Name;
}

/// Where the damaged file of that number is kept, counted from 1.
fs::path Aside(const fs::path& path, int number) {
    return fmt::format("{}.damaged-{}", path.string(), number);
}

/// Moves a damaged file out of the way. True when nothing is left at `path`.
bool SetAside(const fs::path& path) {
    std::error_code error;
    if (!fs::exists(path, error)) return !error;
    fs::path aside;
    // Takes the first free number, so that earlier damaged files survive: with 1 and 2 present,
    // the file becomes `.damaged-3`.
    for (int number = 1; aside.empty() || fs::exists(aside, error); ++number) aside = Aside(path, number);
    fs::rename(path, aside, error);
    Log::Warning("{} cannot be read and is kept as {}", path.string(), (error ? path : aside).string());
    return !error;
}

}  // namespace

struct AccountFile::Current {
    Current() {
        if (file.Load(Path())) return;
        if (!file.Load(CachePath())) Debug::Log("アカウントファイルを作成します");
        // A missing file counts as set aside too. When the move fails nothing is saved, since that
        // would write over the unread file.
        if (SetAside(Path())) std::ignore = file.Save(Path());
    }

    AccountFile file;
    Subject<Change> onChange;
};

AccountFile::AccountFile() : _targetServer(NetEnvironment::Instance().Connection.Name) {}

const AccountFile& AccountFile::Instance() {
    return Services::State<Current>().file;
}

bool AccountFile::IsLost() {
    std::error_code error;
    // `IsEmpty` must come first: it triggers the load that may create the file looked for here.
    return IsEmpty() && fs::exists(Aside(Path(), 1), error);
}

Result<> AccountFile::Reset(std::string player, std::string token, std::string device) {
    Current& current = Services::State<Current>();
    // Starting from a new object gives the account the server name of the present connection.
    current.file = AccountFile();
    current.file._playerId = player;
    current.file._token = token;
    current.file._device = std::move(device);
    Result<> saved = current.file.Save(Path());
    // Comes after the fields are set, and also when saving failed, so a subscriber that asks
    // `AccountFile` gets the new account.
    current.onChange.Emit({std::move(player), std::move(token)});
    return saved;
}

Stream<AccountFile::Change> AccountFile::OnChange() {
    return Services::State<Current>().onChange.AsStream();
}

fs::path AccountFile::Path() {
    return Application::Current().PrivateFolder() / FileName();
}

fs::path AccountFile::CachePath() {
    return Application::Current().PersistentFolder() / FileName();
}

Json AccountFile::WriteFields() const {
    return RecordJson::Write(*this);
}

void AccountFile::ReadFields(const Json& object) {
    RecordJson::Read(object, *this);
}

}  // namespace Net
