/*
 * Checks the notice page: paging, tabs, opening an article, and the unread mark on its row. The
 * mark depends on the service accepting that the article was browsed, so tests let that command or
 * the reload of the list fail and then compare the mark with what was opened.
 */
#include <gmock/gmock.h>

#include "scenes/menu/testing/MenuRig.h"
#include "startup/testing/Outage.h"
#include "ui/button/ElementView.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

constexpr const char* kImportant = "メンテナンスについて";

// Throws when no row has the title, so that an expectation of "not unread" cannot pass just
// because the row is not on the page.
bool IsUnread(std::string_view title) {
    for (const Ref<ElementView>& row : Screen::FindAll<ElementView>()) {
        if (row->Label() == title) return row->UnreadState();
    }
    throw Error("no row has that title");
}

TEST(NotificationPresenterTest, AnArticleIsFoundOpenedAndStaysRead) {
    MenuRig rig;
    rig.OpenPage(MenuType::Notice);
    EXPECT_FALSE(rig.Shows("Zentileへようこそ"));
    rig.Tap("Canvas/Pages/Notice/List/Pager/Next");
    EXPECT_TRUE(rig.Shows("Zentileへようこそ") && rig.Shows("2025/12/02 0:00"));
    rig.Shoot("notices-second-page");

    rig.TapLabel("重要");
    EXPECT_TRUE(IsUnread(kImportant));
    rig.TapLabel(kImportant);
    EXPECT_TRUE(rig.Shows("ゲームを始められません"));
    rig.Shoot("notice-article");
    rig.PressBack();
    EXPECT_FALSE(IsUnread(kImportant));
    EXPECT_TRUE(IsFree(rig));

    // A new start shows that the read state outlives the running game.
    rig.Restart();
    rig.OpenPage(MenuType::Notice);
    rig.TapLabel("重要");
    EXPECT_FALSE(IsUnread(kImportant));
    rig.Shoot("notices-important");
}

TEST(NotificationPresenterTest, AnArticleThatCannotBeMarkedStillOpens) {
    MenuRig rig;
    rig.OpenPage(MenuType::Notice);
    // The refusal must cost only the mark: the article opens, but its row stays unread.
    rig.service.script.Refuse("news.BrowsedNews");
    rig.TapLabel("重要");
    rig.TapLabel(kImportant);
    EXPECT_TRUE(rig.Shows("ゲームを始められません"));
    EXPECT_TRUE(IsUnread(kImportant));
}

TEST(NotificationPresenterTest, AnArticleThatWasMarkedWhileTheLineWentIsReadOnceItIsBack) {
    MenuRig rig;
    rig.OpenPage(MenuType::Notice);
    rig.TapLabel("重要");
    // Only the reload of the list goes unanswered, so the article is marked on the service while
    // the page does not know it yet.
    During(rig, Outage::NoAnswer, "news.GetNewsInfo", [&] { rig.TapLabel(kImportant); });
    rig.Wait(12);
    rig.OpenPage(MenuType::Notice);
    rig.TapLabel("重要");
    EXPECT_FALSE(IsUnread(kImportant));
}

TEST(NotificationPresenterTest, AnEmptyTabSaysSo) {
    MenuRig rig;
    // The scripted list has to be loaded by the refresh before the page opens.
    rig.service.script.Answer("news.GetNewsInfo", R"({"news_info_list": []})");
    rig.RefreshRecords();
    rig.OpenPage(MenuType::Notice);
    EXPECT_TRUE(rig.Shows("お知らせはありません"));
    rig.Shoot("notices-empty");
}

}  // namespace

}  // namespace Zentile::Testing
