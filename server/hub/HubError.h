#pragma once

#include <string_view>

namespace Server {

/// Why the hub does not do what it is asked. It is thrown.
struct HubError {
    /// A status code of gRPC, or from 400 on one of the hub's own.
    int status;
    /// The text that the player is shown.
    std::string_view detail;
    /// Whether the call ends of it, or goes on after an error reply.
    bool endsCall = false;
};

inline void Require(bool condition, const HubError& otherwise) {
    if (!condition) throw otherwise;
}

namespace HubErrors {

inline constexpr HubError kUnreadable{3, "通信データが正しくありません。", true};
inline constexpr HubError kSilent{4, "応答がないため、ルームから退出しました。", true};
inline constexpr HubError kBroken{13, "サーバーでエラーが発生しました。", true};

inline constexpr HubError kOutOfTurn{9, "この操作は今は行えません。"};
inline constexpr HubError kUnknownMethod{12, "この機能には対応していません。"};
inline constexpr HubError kInvalidPlayer{400, "プレーヤーを確認できませんでした。"};
inline constexpr HubError kNoSeatLeft{410, "このルームは満員か、すでにプレーが始まっています。"};
inline constexpr HubError kAlreadySeated{410, "すでにルームに参加しています。"};
inline constexpr HubError kInvalidRoom{411, "このルームには参加できません。"};
inline constexpr HubError kCannotJoin{420, "ルームに参加できませんでした。"};

}  // namespace HubErrors
}  // namespace Server
