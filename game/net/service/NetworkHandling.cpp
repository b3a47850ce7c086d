/*
 * Answers the request layer's questions for the game: three words are set here and the others come
 * from the base class, the version comes from the running application and policy revisions from
 * PolicyAgreeFile.
 */
#include "net/service/NetworkHandling.h"

#include "engine/app/Application.h"
#include "net/account/PolicyAgreeFile.h"

namespace Zentile {

std::string NetworkHandling::GetWord(Net::Word word) const {
    switch (word) {
        case Net::Word::TitleDownloadNotice: return "最新のデータがあります";
        case Net::Word::MessageConnectionError: return "申し訳ありません。通信に失敗しました。";
        case Net::Word::MessageConnectionTimeout: return "申し訳ありません。通信に失敗しました";
        default: return UserImplementsClassDefault::GetWord(word);
    }
}

std::string NetworkHandling::GetApplicationVersion() const {
    return Engine::Application::Current().Version();
}

int NetworkHandling::GetPolicyRevision(Net::Policy policy) const {
    return Net::PolicyAgreeFile::Get(policy);
}

}  // namespace Zentile
