/*
 * Any check along a command's way can end it by throwing one of these values. Require does the
 * throwing, and the request that runs the command catches the value and copies its code, message
 * and, if there is one, error code into the reply. The constants in Refusals are built from string
 * literals, so their views stay valid however far a thrown copy travels.
 */
#pragma once

#include <string_view>

namespace Server {

/// Why a command is not carried out. It is thrown; whatever the command had changed is then forgotten.
struct Refusal {
    // Travels in the reply as "resultCode", where a command that succeeds has 200.
    int resultCode;
    /// The text that the player is shown.
    std::string_view message;
    /// The code of a condition that sends the game back to its title; empty for any other refusal.
    std::string_view errorCode = {};
};

// Throws a copy of `otherwise` unless the condition holds, so the lines after a call may rely on
// it, for example dereference an iterator just compared with end().
inline void Require(bool condition, const Refusal& otherwise) {
    if (!condition) throw otherwise;
}

namespace Refusals {

// Many refusals share one of these codes, so the message alone tells such refusals apart.
inline constexpr int kUserError = 801;
inline constexpr int kDataError = 803;
inline constexpr int kDataWarning = 1001;

inline constexpr Refusal kMalformed{400, "リクエストが正しくありません。"};
inline constexpr Refusal kNoSession{401, "セッションが切れました。タイトルに戻ります。"};
inline constexpr Refusal kUnknownAccount{
    403,
    "このアカウントではサインインできません。\nほかの端末に引き継がれた可能性があります。\n"
    "タイトルの「引き継ぎ」で、この端末に戻せます。"};
inline constexpr Refusal kUnknownCommand{404, "この機能には対応していません。"};
// Also the reply to any standard exception that escapes a handler; its own text goes to the log,
// not to the player.
inline constexpr Refusal kBroken{500, "サーバーでエラーが発生しました。"};
inline constexpr Refusal kMaintenance{503, "ただいまメンテナンス中です。", "MNT-101"};
// Has the same result code as kOutdatedAssets; the error code makes the difference.
inline constexpr Refusal kOutdatedVersion{426, "アプリを更新してください。", "VER-101"};
inline constexpr Refusal kOutdatedAssets{426, "最新のデータがあります。", "BND-101"};

inline constexpr Refusal kNotFound{kDataError, "データが見つかりません。"};
inline constexpr Refusal kNoSuchPlayer{kDataError, "プレーヤーが見つかりません。"};
inline constexpr Refusal kBadCode{kDataError, "認証の期限が切れました。もう一度ログインしてください。"};
inline constexpr Refusal kNotLinked{kDataError, "このIDに連携されたアカウントはありません。"};

inline constexpr Refusal kBadName{kUserError, "名前は1文字から10文字で入力してください。"};
inline constexpr Refusal kBadChart{kUserError, "譜面、譜面名、コメントのいずれかが\n正しくありません。"};
inline constexpr Refusal kNotYours{kUserError, "ほかのプレーヤーのデータは変更できません。"};
inline constexpr Refusal kNotQuotable{kUserError, "この譜面は引用できません。"};
inline constexpr Refusal kLocked{kUserError, "この譜面はまだ解禁されていません。"};
inline constexpr Refusal kNoOpenPlay{kUserError, "このプレーはすでに終了しています。"};
inline constexpr Refusal kShortOfStamina{kUserError, "スタミナが足りません。"};
inline constexpr Refusal kShortOfItems{kUserError, "必要な数を所持していません。"};
inline constexpr Refusal kUnusable{kUserError, "このアイテムはここでは使えません。"};
inline constexpr Refusal kLimitReached{kUserError, "上限に達しています。"};
inline constexpr Refusal kAlreadyOwned{kUserError, "すでに所持しています。"};
inline constexpr Refusal kPriceChanged{kUserError, "価格が変更されました。"};
inline constexpr Refusal kNothingToReceive{kUserError, "受け取れるものがありません。"};
inline constexpr Refusal kNotOffered{kUserError, "現在はご利用いただけません。"};
inline constexpr Refusal kRoomClosed{kUserError, "このルームには参加できません。"};

inline constexpr Refusal kAlreadyAcquainted{kDataWarning, "すでにフレンドか、申請中のプレーヤーです。"};
inline constexpr Refusal kNotAcquainted{kDataWarning, "フレンドまたは申請が見つかりません。"};
inline constexpr Refusal kTooManyFriends{kDataWarning, "フレンドまたは申請の数が上限に達しています。"};

}  // namespace Refusals
}  // namespace Server
