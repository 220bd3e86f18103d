/*
 * Checks the window that sorts and filters lists: what it offers, what it saves and what it tells
 * its caller. A test calls ask to open the window for a list, presses choices by their label, then
 * compares answer with the close callback's result and SortSetting::Load with what was stored.
 * Settings outlast a window, so a later ask in the same test starts from what the earlier one
 * applied. FilterPages, which works out the choices for a list and a setting, is also called
 * directly, with no window open.
 */
#include "model/open/Sort.h"

#include "api/Common.h"
#include "api/Player.h"
#include "common/RecordJson.h"
#include "engine/ui/Probe.h"
#include "framework/Localize.h"
#include "model/Context2.h"
#include "model/SceneMode.h"
#include "model/sort/GetSortList.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "widgets/sort/Choices.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;

namespace {

// Within the tests this name means the fixture, so the window itself has to be written as
// Scenes::SortWindow.
struct SortWindow : testing::Test {
    // What the caller is told: "none" until the user applies it.
    void ask(SortedList list, const Array<Ref<HttpRequest::SSvPlayerDetail>>& players = {}) {
        auto builder = New<Scenes::SortWindow::Builder>();
        builder->mList = list;
        builder->mPlayerList = players;
        // Static, so that the callback can reach it without a capture. It is pointed at the
        // current fixture on each call, because every test has a fixture of its own.
        static std::string* told;
        told = &answer;
        answer = "none";
        // Joins the term, the hidden mark and the search text. With no text a space remains at the
        // end, as in "1 " or "1 hidden "; with text it reads "0 A7".
        builder->mCloseCb = [](const Scenes::SortWindow::CloseBuilder& closed) {
            *told = std::to_string(closed.mSortTerm) + (closed.mIsHidden ? " hidden " : " ") + std::string(closed.mSearchTxt);
        };
        Context2::OnLogin(*wire::fromJson<HttpRequest::Common::LoginAppResponse>(R"({"enable_club_team": 1})"));
        open(builder);
    }
    std::string answer;
};

TEST_F(SortWindow, savesWhatIsAppliedAndNothingElse) {
    using enum SortFilter::Filter;
    auto mode = SortFilter::Mode::PlayerList;
    // First the choices are cancelled: the callback stays silent, and both the order and the
    // filters are as before. Then much the same choices are applied, so the difference comes from
    // the last button.
    ask(mode);
    press("レアリティ");
    press("降順");
    press("絞り込み");
    press("ゴールド");
    press("ポジション");
    press("GK");
    press("CF");
    press("キャンセル");
    EXPECT_EQ(answer, "none");
    EXPECT_EQ(SortSetting::Load(mode).term, int(SortFilter::SortTerm::ObtainedTime));
    EXPECT_FALSE(WasSetFilter(mode));

    ask(mode);
    press("レアリティ");
    press("降順");
    press("絞り込み");
    press("ゴールド");
    press("ポジション");
    press("GK");
    press("CF");
    press("国籍");
    press("日本");
    press("決定");

    EXPECT_EQ(answer, "1 ");
    auto saved = SortSetting::Load(mode);
    EXPECT_TRUE(saved.term == int(SortFilter::SortTerm::Rarity) && saved.dir == SortDir::DESC);
    // The labels pressed above as they are stored: gold is 5, GK is 1, CF is 11 and Japan is 1.
    EXPECT_TRUE(saved[Rarity].contains(5) && saved[Pos].contains(1) && saved[Pos].contains(11) && saved[Country].contains(1));

    ask(mode);
    press("絞り込み");
    press("ポジション");
    // This reset clears the open page only, so the rarity from the page before must survive. The
    // one pressed further down clears every page.
    press("リセット");
    press("決定");
    saved = SortSetting::Load(mode);
    EXPECT_TRUE(saved[Pos].empty() && !saved[Rarity].empty()) << "only the page that is seen";
    ask(mode);
    press("絞り込み");
    press("すべてリセット");
    press("決定");
    EXPECT_FALSE(WasSetFilter(mode));
}

TEST_F(SortWindow, offersWhatThePlayersOfTheListHave) {
    auto player = wire::fromJson<HttpRequest::SSvPlayerDetail>(R"({"country": 24, "club": 1101, "abis": [{"vals": [131]}]})");
    auto before = SortSetting::Load(SortFilter::Mode::KLDJinji);
    // Saved before the window opens, as a choice from an earlier visit. The only player is from
    // country 24, so 51 can be offered only because it was chosen once.
    before[SortFilter::Filter::Country] = {51};
    before.Save(SortFilter::Mode::KLDJinji);
    ask(SortFilter::Mode::KLDJinji, {player});
    press("名前");
    press("絞り込み");
    press("攻撃のキーマン");
    press("国籍");
    EXPECT_TRUE(usable("イングランド") && usable("ブラジル")) << "one that was chosen can be given up";
    EXPECT_FALSE(usable("日本"));

    press("クラブ");
    EXPECT_TRUE(usable("リヴァーゲート・シティ"));
    press("決定");
    // The term told and the term saved differ here. The ability filter makes the caller hear 10
    // although the name was pressed, while the saved order stays at rarity.
    EXPECT_EQ(answer, "10 ") << "cards show abilities now";
    EXPECT_EQ(SortSetting::Load(SortFilter::Mode::KLDJinji).term, int(SortFilter::SortTerm::Rarity))
        << "not by a name that isn't known yet";
}

TEST_F(SortWindow, keepsItsTabsUnderTheFinger) {
    ask(SortFilter::Mode::PlayerList);
    // Looks the button up anew each time, so it measures the one now on the screen even if a
    // change of page has rebuilt it.
    auto heightOf = [](const char* button) { return engine::Probe::find(button)->position().y; };
    float tab = heightOf("絞り込み");
    float apply = heightOf("決定");

    for (const char* next : {"絞り込み", "ポジション", "国籍", "並び替え"}) {
        press(next);
        EXPECT_FLOAT_EQ(heightOf("絞り込み"), tab) << next;
        EXPECT_FLOAT_EQ(heightOf("決定"), apply) << next;
    }
}

TEST_F(SortWindow, opensEachPageAtItsTop) {
    auto topOf = [](const char* heading) { return engine::Probe::find(heading)->corners()[1].y; };
    ask(SortFilter::Mode::PlayerList);
    press("絞り込み");
    press("国籍");
    float top = topOf("アジア");

    // Going to the far end of another page means that a scroll position carried over between pages
    // would show as a different height of the heading.
    press("状態");
    press("空中戦");  // the last choice there
    press("国籍");
    EXPECT_FLOAT_EQ(topOf("アジア"), top);
}

TEST_F(SortWindow, countsNothingThatItDoesNotOffer) {
    auto skills = SortSetting::Load(SortFilterSkill::Mode::PlayerList);
    // A rank saved earlier that the window doesn't offer. Applying without a touch must drop it
    // and leave all eight ranks checked, or the list would be narrowed by something the user can't
    // see.
    skills[SortFilterSkill::Filter::Rank] = {8};
    skills.Save(SortFilterSkill::Mode::PlayerList);
    ask(SortFilterSkill::Mode::PlayerList);
    press("決定");
    EXPECT_EQ(SortSetting::Load(SortFilterSkill::Mode::PlayerList)[SortFilterSkill::Filter::RankChecked].size(), 8)
        << "a rank that can't be seen leaves nothing out";

    Scenes::SortWindow::Builder list;
    list.mList = SortFilterSkill::Mode::PlayerList;
    EXPECT_FALSE(FilterPages(list, skills)[0].isSet()) << "no skill of the list has that rank";

    list.mList = Shared::Match::SceneMode::Normal;
    list.mPlayerList = {wire::fromJson<HttpRequest::SSvPlayerDetail>(R"({"country": 11})")};
    auto candidates = SortSetting::Load(list.mList);
    // These candidates are never saved by the test, so finding just 11 in the loaded setting shows
    // that FilterPages itself stores what it has trimmed. Country 51 goes because no player of the
    // list has it.
    candidates[SortFilter::Filter::Country] = {11, 51};
    FilterPages(list, candidates);
    auto kept = SortSetting::Load(list.mList)[SortFilter::Filter::Country];
    EXPECT_TRUE(kept.size() == 1 && kept[0] == 11);

    list.mList = SortFilter::Mode::Org_Reserve;
    auto reserves = SortSetting::Load(list.mList);
    reserves[SortFilter::Filter::Children] = {1};
    reserves[SortFilter::Filter::Ability] = {4};
    auto status = FilterPages(list, reserves)[0];
    EXPECT_TRUE(reserves[SortFilter::Filter::Children].empty()) << "there is no assistant";
    // The groups refer to the setting that was passed in and hold no copy: clearing them empties
    // reserves, which must therefore outlive status. Children is checked before this, since the
    // loop would empty it as well.
    for (auto& group : status.groups) group.chosen.clear();
    EXPECT_TRUE(reserves[SortFilter::Filter::Ability].empty()) << "nobody has it, but it can be reset";
}

TEST_F(SortWindow, leavesAHiddenRecordHidden) {
    auto window = New<Palvo::Scenes::SortWindow::Builder>();
    window->mList = SortFilterFriend::Mode::FriendFollowList;
    window->mIsHidden = true;
    // Starts as the opposite of what is expected, so only the callback can make it true. It is
    // captured by reference, so the window has to close before the test ends.
    bool isHidden = false;
    window->mCloseCb = unbound([&](const Palvo::Scenes::SortWindow::CloseBuilder& result) {
        auto& [term, hidden, code] = result;
        isHidden = hidden;
    });
    open(window);
    press("決定");
    EXPECT_TRUE(isHidden);
}

TEST_F(SortWindow, asksForMoreThanTheOrder) {
    ask(SortFilterFriend::Mode::FriendFollowList);
    press("隠す");
    press("ログイン");
    press("絞り込み");
    // The two choices exclude each other: pressing the second takes the first away, and one
    // remains.
    press("フレンド");
    press("フォロー中のみ");
    press("決定");
    EXPECT_EQ(answer, "1 hidden ");
    EXPECT_EQ(SortSetting::Load(SortFilterFriend::Mode::FriendFollowList)[SortFilterFriend::Filter::Friend].size(), 1)
        << "one or the other";

    ask(SortFilterRoomMatch::Mode::RoomTop);
    EXPECT_FALSE(usable("検索"));
    // The search can't be used while the field is empty. Spaces around the text are cut off before
    // the caller gets it.
    type("mInputField", " A7 ");
    press("検索");
    EXPECT_EQ(answer, "0 A7");

    ask(SortFilter::Mode::Org_Reserve);
    press("絞り込み");
    press("なし");
    EXPECT_EQ(current(), "Dialog") << "there is no assistant coach";
}

TEST_F(SortWindow, isCleanForEveryListInEveryLanguage) {
    const SortedList lists[] = {SortFilter::Mode::PlayerList, SortFilter::Mode::SkillInheritance,
        SortFilterManager::Mode::PlayerList, SortFilterSkill::Mode::PlayerList, SortFilterWear::Mode::WearList,
        SortFilterFriend::Mode::FriendFollowList, SortFilterRoomMatch::Mode::RoomTop};
    ask(lists[0]);
    press("back");
    openBundles();

    for (int language : Base::Localize::kLanguages) {
        Base::Localize::Manager::SetLanguage(language);
        for (auto list : lists) {
            ask(list);
            // Kind, mode and language together keep the pictures of different windows from
            // overwriting each other; the pages add their own number.
            std::string name =
                "sort-" + std::to_string(list.kind) + "-" + std::to_string(list.mode) + "-" + std::to_string(language);
            EXPECT_EQ(flaws(), "") << name;
            picture(name);

            press("mBtns", 1);
            // The filter's pages start at index 2, after the two main tabs. Lists have different
            // numbers of them, so the loop ends at the first one without a label, or after index
            // 5.
            for (int page = 2; page < 6 && !shown("mBtns", page).empty(); ++page) {
                press("mBtns", page);
                EXPECT_EQ(flaws(), "") << name << " " << page;
                picture(name + "-" + std::to_string(page));
            }
            // Leaves without applying, so that no list's setting is changed for the next language.
            press("back");
        }
    }
}

}  // namespace
