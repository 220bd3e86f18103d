/*
 * Tests the player list and the sale screen by pressing their buttons and comparing texts, usable
 * buttons and the last request sent. Some tests put a small squad of their own into the reply to
 * the list, with players made to meet one rule each; the others use the squad of the sandbox.
 * Replies to later requests are set before the press that sends them. The sale screen is opened
 * from the list for players, and directly through saleOfWears for wears, where a callback tells
 * the test of the reply.
 */
#include "model/open/Players.h"
#include "engine/ui/Pointer.h"

#include "api/Club.h"
#include "api/Player.h"
#include "common/RecordJson.h"
#include "engine/ui/Probe.h"
#include "framework/Localize.h"
#include "model/ClWearData.h"
#include "model/Context.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;

namespace {

// A squad of its own; `more` is what the reply says besides.
void openList(const std::string& players, const std::string& more = "") {
    // The text in more follows the closing bracket of the squad, so it has to begin with a comma.
    // The reply is set before the screen opens, because opening it sends the request.
    answer("TeamPlayerList",
        R"({"storage_name": "A", "player_slot_max": 30, "item_list": [], "player_detail_list": [)" + players + "]" + more + "}");
    open(New<PlayerList::Builder>());
}

// What the game says to an entry of a player's menu.
std::string said(const std::string& player, const std::string& entry) {
    // Reads the message and then confirms it, so a call is more than a look: after a question, OK
    // carries the action out or leads on to the sale screen.
    press(player);
    press(entry);
    std::string message = shown("mMessageTxt");
    press("OK");
    return message;
}

TEST(PlayerList, movesPlayersToAnotherListAndFindsThemThere) {
    open(New<PlayerList::Builder>());
    EXPECT_EQ(shown("mWinTitleTxt"), "選手一覧 40/100");

    press("mBtnMoveStorage");
    press("mCellBtn", 1);
    EXPECT_TRUE(usable("mBtnCancel") && !usable("mBtnConfirm")) << "nobody is chosen";
    // With nobody chosen yet, this takes all who may go, here 15 of 40. That is why the list
    // counts 25 afterwards and the storage 15.
    press("mMoveAllClearBtn");
    EXPECT_TRUE(usable("mBtnConfirm") && !usable("mBtnCancel"));
    // The number stands between tags of rich text; with the brackets, 115 or 150 wouldn't match.
    EXPECT_NE(shown("mStorageNum").find(">15<"), std::string::npos);

    press("mBtnConfirm");
    press("OK");
    // Only the start is compared, as the uids depend on the squad. The second cell stands for type
    // 2, not 1.
    EXPECT_TRUE(lastSent().starts_with(
        "TeamPlayerMove.do filter=1 filter_pos_idx=0 sort=1 src_available_type=0 dst_available_type=2 uids="));
    EXPECT_EQ(shown("mWinTitleTxt"), "選手一覧 25/100");

    press("mBtnStorage");
    press("mCellBtn", 1);
    EXPECT_TRUE(shown("mWinTitleTxt").ends_with("倉庫1 選手一覧 15/50"));

    press("mBtnStorage");
    type("倉庫1", "控えの選手たち!");
    press("mMessageTitleTxt");
    press("OK");
    EXPECT_EQ(lastSent(), "TeamPlayerStorageNameSet.do available_type=2 name=控えの選手たち!");
    press("back");
    EXPECT_NE(shown("mStorageNameText").find("控えの選手たち!"), std::string::npos);
}

TEST(PlayerList, stillMovesWhomOneHasLookedAtMeanwhile) {
    auto list = New<PlayerList::Builder>();
    open(list);
    press("mBtnMoveStorage");
    press("mCellBtn", 1);
    press("mMoveAllClearBtn");
    auto chosen = list->mMovePlayers.copy();
    auto* card = engine::Probe::find("佐伯");
    // Held down instead of tapped: this opens the player's page, where a short press would change
    // the choice.
    engine::Probe::press(*card);
    settle(60);
    engine::Probe::release();
    settle(60);
    ASSERT_EQ(current(), "AthleteDevelopmentTop2pt2");

    // Without its model the screen has to fetch the players anew, so the choice may consist of
    // other objects afterwards. That's why the uids are compared below, and the size before them,
    // so that the loop can't read past a shorter array.
    list->mModel = nullptr;  // as after a change
    press("back");
    settle(60);
    EXPECT_TRUE(usable("mBtnConfirm"));
    ASSERT_EQ(list->mMovePlayers.size(), chosen.size());

    for (int i = 0; i < chosen.size(); ++i) EXPECT_EQ(list->mMovePlayers[i]->uniq_id, chosen[i]->uniq_id);
    press("back");
    EXPECT_TRUE(usable("mBtnMoveStorage"));
}

TEST(PlayerList, leavesTheStorageWindowThoughARenameIsAnsweredMeanwhile) {
    open(New<PlayerList::Builder>());
    press("mBtnStorage");
    press("mEditNameBtn", 1);
    Input::type("x");
    // Short enough for the next press to come while the rename is still on its way. What is in
    // front then isn't fixed, so the dialog and the other screen are closed only if they are
    // there.
    settle(1);
    press("mCellBtn", 2);
    if (current() == "Dialog") press("OK");
    if (current() != "PlayerList") press("back");
    EXPECT_EQ(current(), "PlayerList");
    EXPECT_TRUE(usable("mBtnStorage"));
}

TEST(PlayerList, movesOnePlayerOrNobody) {
    openList(R"({"uniq_id": 7, "s_name": "P7"}, {"uniq_id": 8, "s_name": "P8"})");
    std::string storages =
        R"({"list": [{"available_type": 0, "name": "A"}, {"available_type": 2, "name": "B", "cur_num": 29, "max_num": 30},
        {"available_type": 3, "name": "C", "cur_num": 30, "max_num": 30}]})";
    // The storages are asked for at each move, so the reply is set anew each time. The argument
    // counts cells: 1 is B with 29 of 30, 2 is C, which is full.
    auto moveTo = [&](int list) {
        answer("TeamPlayerStorageList", storages);
        press("P7");
        press("移動する");
        press("mCellBtn", list);
    };
    moveTo(2);
    EXPECT_EQ(shown("mMessageTxt"), "移動先がいっぱいです。");

    press("OK");
    EXPECT_TRUE(usable("mBtnMoveStorage"));
    // B has one place left, 29 + 1 = 30, so a single player gets as far as the confirmation.
    moveTo(1);
    EXPECT_EQ(current(), "PlayerList.MoveConfirm");

    press("mNoBtn");
    EXPECT_TRUE(usable("mBtnMoveStorage")) << "it's as if nothing had been";
    moveTo(1);
    // Leads back to the choice with P7 still in it; P8 would make it 31 of 30.
    press("back");
    press("P8");
    EXPECT_EQ(current(), "Dialog") << "one player fills it";

    press("OK");
    press("back");
    EXPECT_EQ(current(), "PlayerList") << "the first way back ends the move";
    EXPECT_TRUE(usable("mBtnMoveStorage"));
}

TEST(PlayerList, sellsWhomItMay) {
    // Photo is locked as well, which shows that the refusal for photo players comes before the one
    // for locked ones. Finalist has no s_name, so the message falls back on his name. Preset is
    // only part of a preset, which brings a question and no refusal.
    openList(R"({"uniq_id": 1, "s_name": "Photo", "d_type": 2, "f_lock": 1}, {"uniq_id": 2, "s_name": "Locked", "f_lock": 1},
        {"uniq_id": 3, "s_name": "Abroad", "is_loan": 1}, {"uniq_id": 4, "s_name": "Lent"}, {"uniq_id": 5, "s_name": "Member"},
        {"uniq_id": 6, "s_name": "Preset", "rarity": 1, "lv": 1}, {"uniq_id": 7, "name": "Finalist"})",
        R"(, "rental_list": [4], "preset_player_uid_list": [6], "player_uid_list_in_trovex": [7], "deck_player_info_list": [{"deck_idx": 1, "player_uid_list": [5]}, {"deck_idx": 3, "player_uid_list": [5]}])");
    const char* refusals[][2] = {{"Photo", "フォト選手はここでは売却できません。"},
        {"Locked", "ロック中の選手は売却できません。"}, {"Abroad", "留学中の選手は売却できません。"},
        {"Lent", "レンタル中の選手は売却できません。"}, {"Member", "編成中の選手は売却できません。\n編成1\n編成3"},
        {"Finalist", "編成中の選手は売却できません。\nFinalist"}};
    // The OK within said closes each refusal and leaves the list ready for the next player.
    for (auto& [player, why] : refusals) EXPECT_EQ(said(player, "売却"), why);
    EXPECT_EQ(said("Preset", "売却"), "プリセットで使っている選手が含まれています。\n売却しますか？");
    EXPECT_EQ(current(), "SellConfirm");

    answer("TeamPlayerRetire", R"({"resource": {"coin": 777}, "kld_coin": 777, "item_list": []})");
    press("mOkBtn");
    EXPECT_EQ(lastSent(), "TeamPlayerRetire.do uids=6 available_type=0") << "he is no loss";
    EXPECT_EQ(shown("mCoinTxt").find("777"), std::string::npos) << "not before it has been read";

    press("OK");
    // Gives the list time to show the new sum. One of seven players has gone, which leaves 6.
    settle(120);
    EXPECT_NE(shown("mCoinTxt").find("777"), std::string::npos);
    EXPECT_EQ(shown("mWinTitleTxt"), "選手一覧 6/30");
}

TEST(PlayerList, sellsAllOnlyOfAFilteredList) {
    std::string players;
    // Numbers 1 to 8 have rarity 4 and pd_id 1, 9 has rarity 6, and 10 has pd_id 2, so the
    // goalkeeper filter leaves nine. Each piece ends with a comma because the last two players
    // follow.
    for (int i = 1; i <= 8; ++i) players += R"({"rarity": 4, "pd_id": 1, "uniq_id": )" + std::to_string(i) + "}, ";
    players += R"({"uniq_id": 9, "rarity": 6, "pd_id": 1}, {"uniq_id": 10, "rarity": 4, "pd_id": 2})";
    openList(players, R"(, "limit_player_retire_num_at_once": 6)");
    EXPECT_FALSE(usable("mBtnSellAll"));

    press("mSortBtn");
    press("絞り込み");
    press("ポジション");
    press("GK");
    press("決定");
    EXPECT_EQ(shown("mWinTitleTxt"), "選手一覧 9/30");

    // Of the nine shown, number 9 is left out for its rarity of 6. The limit takes the first 6 of
    // the remaining 8, so uids 1 to 6 are sent.
    press("mBtnSellAll");
    EXPECT_EQ(shown("mMessageTxt"), "一度に売却できるのは6人までです。\n6人を売却しますか？");
    press("OK");
    EXPECT_EQ(shown("m5StarWarningTxt"), "★5以上の選手は含まれません。");

    press("mOkBtn");
    // Rarity 4 may be sold in this way but still counts as rare, hence one more question.
    EXPECT_EQ(shown("mMessageTxt"), "レアな選手が含まれています。\n売却しますか？");
    answer("TeamPlayerRetire", R"({"resource": {}})");
    press("OK");
    EXPECT_EQ(lastSent(), "TeamPlayerRetire.do uids=1 uids=2 uids=3 uids=4 uids=5 uids=6 available_type=0");
}

TEST(PlayerList, healsForAllWeeksAndEndsLoans) {
    std::string players =
        R"({"uniq_id": 1, "s_name": "Hurt", "rarity": 3, "inj_week": 3}, {"uniq_id": 2, "s_name": "Guest", "d_type": 4})";
    openList(players, R"(, "resource": {"coin": 44999})");
    EXPECT_EQ(said("Hurt", "治療"), "資金を45,000使って治療します。\nよろしいですか？");
    // OK has been pressed in said, yet the last request is still the one for the list, so no
    // healing was asked for. The 15 characters are its name and the dot.
    EXPECT_EQ(lastSent().substr(0, 15), "TeamPlayerList.") << "a coin is missing";
    press("back");
    press("back");

    // Exactly the price this time, which is enough.
    openList(players, R"(, "resource": {"coin": 45000}, "preset_player_uid_list": [2])");
    // The healed player keeps his uid but gets another name, which shows that the list takes over
    // the record from the reply.
    answer("TeamPlayerInjuryRecovery", R"({"resource": {}, "player_detail": {"uniq_id": 1, "s_name": "Fit"}})");
    said("Hurt", "治療");
    EXPECT_EQ(lastSent(), "TeamPlayerInjuryRecovery.do uniq_id=1 team_top_type=1");
    press("OK");
    settle();  // the list fades in anew
    EXPECT_TRUE(usable("Fit"));

    Context::SetClubInfo(wire::fromJson<HttpRequest::SSvClubInfo>(R"({"club_name": "A"})"));
    EXPECT_EQ(said("Guest", "レンタル終了"), "プリセットで使っている選手です。\nレンタルを終了しますか？");
    answer("TeamPlayerSlotFromZIzavReset", R"({"resource": {}})");
    press("OK");
    EXPECT_EQ(lastSent(), "TeamPlayerSlotFromZIzavReset.do uid=2");
    press("OK");
    EXPECT_EQ(shown("mWinTitleTxt"), "選手一覧 1/30");
}

TEST(PlayerList, explainsStoragesOnce) {
    openList(R"({"uniq_id": 1, "s_name": "P1"})", R"(, "guide_storage": {"guide_id": 12, "skit": {"body": ""}})");
    settle(90);
    EXPECT_EQ(lastSent(), "UserGuideViewedSet.do guide_id=12");
    EXPECT_TRUE(usable("P1"));
}

Ref<SellConfirm::Builder> saleOfWears(std::string& told) {
    // The callback captures nothing, so it reaches the test's text through a static pointer. Each
    // call points it elsewhere: only the text given last is written to, and it has to outlive the
    // sale.
    static std::string* answer;
    answer = &told;
    auto sale = New<SellConfirm::Builder>();
    sale->mSellType = SellConfirm::Accessory;
    sale->WearList = {New<ClWearData>(Array<int64_t>{501, 11, 2, 0}), New<ClWearData>(Array<int64_t>{502, 1, 0, 0})};
    sale->mOnSold = [](const Ref<wire::Record>& reply) { *answer = reply->GetTable().name; };
    return sale;
}

TEST(SellConfirm, asksTwiceForWearsThatWereWorked) {
    open(New<PlayerList::Builder>());
    std::string told;
    open(saleOfWears(told));
    EXPECT_EQ(shown("mConfirmTitleTxt"), "装備を売却しますか？");
    press("mOkBtn");
    EXPECT_EQ(shown("mMessageTxt"), "レアな装備が含まれています。\n売却しますか？");
    press("OK");
    EXPECT_EQ(shown("mMessageTxt"), "改良した装備が含まれています。\nよろしいですか？");
    // The request leaves only with the OK to the second question, so there is still time to set
    // its reply.
    answer("WearSell", R"({"resource": {}})");
    press("OK");
    EXPECT_EQ(lastSent(), "WearSell.do wear_id=501 wear_id=502");
    EXPECT_TRUE(told.ends_with("WearSellResponse"));
}

TEST(SellConfirm, staysAfterARefusalAndGoesWithAWarningThatIsHeeded) {
    open(New<PlayerList::Builder>());
    std::string told;
    open(saleOfWears(told));
    answer("WearSell", R"({"res_code": 5, "msg": "No."})");
    // The first press starts the sale, the next two answer its questions, and the last one closes
    // the refusal.
    for (auto* button : {"mOkBtn", "OK", "OK", "OK"}) press(button);
    EXPECT_EQ(current(), "SellConfirm");
    press("mOkBtn");
    // Turning back at the first question closes the sale as well. The text stays empty, as the
    // callback hears neither of a refusal nor of a sale that was given up.
    press("back");
    EXPECT_EQ(current(), "PlayerList");
    EXPECT_EQ(told, "");
}

TEST(PlayerLists, areCleanWhileSellingAndMoving) {
    std::string told;
    for (int language : Base::Localize::kLanguages) {
        Base::Localize::Manager::SetLanguage(language);
        // The number of the language goes into the picture's name, so that no language overwrites
        // the picture of another.
        auto check = [&](const char* name) {
            EXPECT_EQ(flaws(), "") << name << language;
            picture(std::string(name) + std::to_string(language));
        };

        open(New<PlayerList::Builder>());
        openBundles();
        press("mBtnSellSelected");
        check("selling");
        press("mBtnCancel");

        press("mBtnMoveStorage");
        press("mCellBtn", 2);
        press("mMoveAllClearBtn");
        check("moving");
        press("mBtnConfirm");
        check("move");
        // The move is only looked at and never confirmed, so the next language finds the same
        // squad.
        press("back");
        press("back");
        press("back");

        open(saleOfWears(told));
        check("sale");
        press("back");
    }
}

}  // namespace
