/*
 * Gives the request layer its host, the installed one or else a built-in default, and supplies
 * that default's Japanese texts for the player.
 */
#include "net/UserImplementsClass.h"

#include "engine/lifetime/Services.h"

using Engine::Services;

namespace Net {

std::string UserImplementsClassDefault::GetWord(Word word) const {
    switch (word) {
        case Word::TitleConnectionFailed: return "接続失敗";
        case Word::TitleAppUpdate: return "アプリを更新してください";
        case Word::TitleDownloadNotice: return "最新のデータがあります。";
        case Word::TitleConnectionFailedAccounBanned: return "アカウント停止中";
        case Word::MessageConnectionError:
            return "申し訳ありません。通信に失敗しました。しばらくしてからもう一度お試しください。";
        case Word::MessageConnectionTimeout:
            return "申し訳ありません。通信がタイムアウトしました。しばらくしてからもう一度お試しください。";
        case Word::MessageWaitCommunication: return "通信中";
        case Word::ButtonRetry: return "リトライ";
    }
    // Reached only by a value outside the listed words, which gives an empty text.
    return {};
}

IUserImplementsClass& UserImplementsClass::Instance() {
    // Looked up on each call, so a host installed later serves from the next call on, while a
    // reference kept from before may still mean the default.
    auto* installed = Services::Find<IUserImplementsClass>();
    return installed ? *installed : Services::State<UserImplementsClassDefault>();
}

void UserImplementsClass::SetInstance(std::shared_ptr<IUserImplementsClass> host) {
    Services::Provide<IUserImplementsClass>(std::move(host));
}

}  // namespace Net
