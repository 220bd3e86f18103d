/*
 * Checks the client's working decks against the rules of the sandbox server: who stands where, who
 * is captain and what a team is worth. A squad is signed by the server rules,
 * OrganizationTempDeckData makes working decks from it, and places are changed in a TempDeck
 * without touching the signed cards. OrganizationModel sits on top: it takes in the replies of
 * several screens, passes its own decks on to the shared OrganizationTempDeckData::Instance() and
 * tells its observers. The master data has to be loaded before a squad is signed.
 */
#include "sandbox/server/rules/Squad.h"
#include "api/Career.h"
#include "api/Deck.h"
#include "api/Kit.h"
#include "api/MasterTeam.h"
#include "api/MatchSpNational.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/PvPArena.h"
#include "api/Tournament.h"
#include "api/Views.h"
#include "common/RecordJson.h"
#include "engine/Format.h"
#include "model/Context2.h"
#include "model/squad/OrganizationCondition.h"
#include "model/squad/OrganizationModel.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "model/squad/TempDeck.h"
#include "sandbox/master/Master.h"
#include "sandbox/server/rules/Decks.h"
#include "tests/model/GameData.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;
using Scenes::OrganizationTop::DisplayMode;
using wire::fromJson;

namespace {

// The squad of a new account: 40 players, four decks of 20.
struct Squad : testing::Test {
    Squad() {
        useWholeMaster();
        career->is_own = 1;
        sandbox::signSquad(*career, sandbox::Master());
        // Gives the cards a known buff of 4000, so that a loss in the wrong position can be
        // measured. It is set before the working decks are made from these cards.
        for (auto& card : career->players) card->pms[0]->buffs = {fromJson<SSvParamaterBuff>(R"({"vals": [1, 4000, 0]})")};
        decks = New<OrganizationTempDeckData>(career->decks, career->players);
        deck = decks->GetTempDeck(1);
    }
    // Places count from 1 to 20, while the list counts from 0.
    TempDeck::Card at(int posIdx) { return deck->GetPlayerDetailList()[posIdx - 1]; }
    // The first card outside the deck. It must exist, since the result is used unchecked: there
    // are 40 cards for 20 places. Until the deck changes, repeated calls give the same card.
    TempDeck::Card reserve() {
        return *career->players.find([&](auto& card) { return !deck->GetPlayerDetail(card->uniq_id); });
    }

    Ref<sandbox::Career> career = New<sandbox::Career>();
    Ref<OrganizationTempDeckData> decks;
    Ref<TempDeck> deck;
};

// Signs its own squad, because the fixture changes buffs after the server has already stored the
// scores. The server's numbers are then compared with what the client reckons from the same decks
// and cards.
TEST(Decks, areWorthTheSameToServerAndClient) {
    useWholeMaster();
    auto career = New<sandbox::Career>();
    career->is_own = 1;
    sandbox::signSquad(*career, sandbox::Master());
    auto shown = career->decks.map([&](auto& deck) { return sandbox::withCoachedCards(*career, *deck, sandbox::Master()); });
    auto decks = New<OrganizationTempDeckData>(shown, career->players);
    for (auto& deck : career->decks) {
        TeamGraph client = decks->GetTempDeck(deck->deck_idx)->CalcTeamEvalGraph();
        // Without this, two scores of 0 would pass as equal.
        EXPECT_GT(client.teamScore, 0);
        EXPECT_EQ(deck->team_grade_score, client.teamScore);
        EXPECT_EQ(deck->t_evals[0], client.graph.off);
    }
}

TEST_F(Squad, placesThatNobodyHasStayFree) {
    // A clone, so that cutting the list to 14 ids leaves the signed deck whole.
    auto record = clone(career->decks[0]);
    record->player_uid_list.resize(14);
    decks->UpdateDeck({record});
    // The update puts another deck in place, so the one fetched by the fixture must be fetched
    // again.
    deck = decks->GetTempDeck(1);
    auto uids = deck->GetUidList();
    ASSERT_EQ(uids.size(), 20);
    EXPECT_EQ(uids[13], record->player_uid_list[13]);
    EXPECT_EQ(uids[14], 0);
    // A free place still holds a card, marked as empty and with its own number, so callers need
    // not handle gaps: the list stays 20 long and the ids are 0.
    EXPECT_TRUE(at(20)->is_empty && at(20)->pos_idx == 20);
    // Neither call does anything: a player cannot change with an empty place, nor can two who are
    // both outside the deck.
    deck->ChangePlayer(at(5), at(15));
    deck->ChangePlayer(reserve(), reserve());
    EXPECT_FALSE(deck->IsChanged());
}

TEST_F(Squad, changesPlaces) {
    // The whole career as text, to prove later that the changes stayed inside the working deck.
    auto before = wire::toJson(*career);
    auto striker = at(11);
    auto back = at(2);
    auto bench = at(14);
    auto captain = at(6);
    auto outside = reserve();
    auto team = deck->CalcTeamEvalGraph();
    // Reckons what the team and the striker would be with him in the place of the back, and leaves
    // the deck alone. Both results must match the real change further down.
    auto trial = deck->TryPlayer(back, striker);
    EXPECT_FALSE(deck->IsChanged());
    EXPECT_EQ(deck->CalcTeamEvalGraph().teamScore, team.teamScore);

    deck->ChangePlayer(back, striker);
    EXPECT_EQ(at(2)->uniq_id, striker->uniq_id);
    // The position belongs to the place, not to the player, so the striker takes over that of the
    // back.
    EXPECT_EQ(at(2)->pos_id, back->pos_id);
    EXPECT_LT(at(2)->pms[0]->buffs[0]->buff_value_m1000(), 4000);  // he doesn't fit there
    EXPECT_EQ(trial.team.teamScore, deck->CalcTeamEvalGraph().teamScore);
    EXPECT_EQ(wire::toJson(*trial.player), wire::toJson(*at(2)));
    EXPECT_LT(trial.team.teamScore, team.teamScore);
    EXPECT_EQ(wire::toJson(*career), before);  // nobody else sees it

    // Changing back must bring the full buff back too. IsChanged compares with the saved deck, so
    // undoing a change by hand counts as no change.
    deck->ChangePlayer(at(2), at(11));
    EXPECT_FALSE(deck->IsChanged());
    EXPECT_EQ(deck->CalcTeamEvalGraph().teamScore, team.teamScore);  // to the last digit

    EXPECT_EQ(deck->ssvDeck->rolls[0], captain->uniq_id);
    // The captain leaves the first eleven, and his role goes to the one who takes over his place,
    // not along with him to the bench.
    deck->ChangePlayer(captain, bench);
    EXPECT_EQ(deck->ssvDeck->rolls[0], bench->uniq_id);
    deck->ChangePlayer(outside, bench);
    EXPECT_EQ(deck->GetUidList()[5], outside->uniq_id);
    // A player who was replaced from outside has place 0, and the cards of the reserve must say
    // the same in pos_idx.
    EXPECT_EQ(deck->GetPlayerPosIdx(bench->uniq_id), 0);
    for (auto& card : decks->GetAllPlayerDetailWithReserve(1)) EXPECT_EQ(card->pos_idx, deck->GetPlayerPosIdx(card->uniq_id));
}

TEST_F(Squad, namesTheCaptainWhomTheServerWillName) {
    auto saved = clone(career->decks[0]);
    int64_t captain = at(6)->uniq_id;
    ASSERT_EQ(saved->rolls[0], captain);

    // The captain goes to place 14, and his successor then moves on to place 7. The server sees
    // just the final list of ids, not the two steps, and must still name the same captain as the
    // client.
    deck->ChangePlayer(at(6), at(14));
    deck->ChangePlayer(at(6), at(7));
    sandbox::setMembers(*saved, deck->GetUidList());
    EXPECT_EQ(deck->ssvDeck->rolls[0], saved->rolls[0]);

    // Undoes both steps by another route: the old captain returns to 6, then the other two change
    // between 7 and 14. The role must return to him, and not stay where the last change left it.
    deck->ChangePlayer(at(6), at(14));
    deck->ChangePlayer(at(7), at(14));
    EXPECT_FALSE(deck->IsChanged());
    EXPECT_EQ(deck->ssvDeck->rolls[0], captain);
}

TEST_F(Squad, oneWhoGotBetterIsSoEverywhere) {
    // A clone stands for the newer card in a reply, so the better value gets into the deck through
    // UpdatePlayer and not through a shared record.
    auto card = clone(at(3));
    card->pms[0]->vals = {90000};
    card->f_lock = 1;
    decks->UpdatePlayer(card);
    EXPECT_EQ(at(3)->pms[0]->init_m1000(), 90000);
    // The list handed over at the start is shared, so the new card shows up there as well, in
    // place of the old one and not beside it.
    EXPECT_EQ(career->players.where([](auto& one) { return one->pms[0]->init_m1000() == 90000; }).size(), 1);
    card->f_lock = 0;
    decks->UpdatePlayerDetailKeyLock(card);
    EXPECT_EQ(at(3)->f_lock, 0);
}

Ref<Team::TeamTopResponse> topOf(const sandbox::Career& career) {
    auto reply = fromJson<Team::TeamTopResponse>(
        R"({"kld_coin": 5, "zizav_coin": 7, "guide_grow_skill": {"skit": {}}, "guide_tactics": {}, "new_player_u_ids": [3]})");
    // Decks are cloned and the list of players is copied, so what the model replaces or adds does
    // not reach the career of the fixture.
    reply->deck_list = career.decks.map([](auto& deck) { return clone(deck); });
    reply->all_player_detail_list = career.players.copy();
    reply->active_deck_idx = 2;
    return reply;
}

TEST_F(Squad, ofTheOrganisationScreen) {
    auto model = New<OrganizationModel>(topOf(*career), DisplayMode::OrgTop);
    int told = 0;
    // Added after the model was built, so what happens while it is built is not counted.
    model->Observers += unbound([&] { ++told; });
    EXPECT_EQ(model->ActiveDeck()->deck_idx, 2);
    // 40 players less the 20 of the active deck.
    EXPECT_EQ(model->ReserveCount(), 20);
    EXPECT_EQ(model->PosCoin(true), 7);
    EXPECT_TRUE(model->HasGameGuide("OrganizationTop"));
    // A guide that is there but has no skit, such as guide_tactics, does not count.
    EXPECT_FALSE(model->HasGameGuide("Tactics"));
    model->ClearGameGuide("OrganizationTop");
    EXPECT_FALSE(model->GetGameGuide("OrganizationTop"));
    EXPECT_TRUE(model->m_newUid_read_dict.contains(3));

    auto formation = New<Team::TeamFormationSetResponse>();
    formation->deck_data = clone(career->decks[1]);
    formation->deck_data->formation_id = 1;
    model->SetResponse(formation);
    // One reply has to reach both the model's own deck and the shared working deck, or the two
    // would show different formations.
    EXPECT_EQ(model->ActiveDeck()->formation_id, 1);
    EXPECT_EQ(OrganizationTempDeckData::Instance()->GetTempDeck(2)->GetFormation()->formation_type, 1);

    auto order = New<Team::TeamOrderAutoSetResponse>();
    order->deck = clone(career->decks[0]);
    // One card is known and one is new. The known one is replaced in place and the new one added,
    // 40 + 1 = 41, and cards that the reply does not mention stay.
    order->player_detail_list = {clone(career->players[0]), New<SSvPlayerDetail>()};
    order->player_detail_list[0]->number = 99;
    model->SetResponse(order);
    EXPECT_EQ(model->Data->all_player_detail_list.size(), 41);
    EXPECT_EQ(model->Data->all_player_detail_list[0]->number, 99);
    EXPECT_TRUE(model->GetDetailData(career->players[39]->uniq_id));
    EXPECT_FALSE(model->GetDetailData(-99));
    // Once for each of the two replies. Clearing the guide told nobody.
    EXPECT_EQ(told, 2);
    // With the shared decks gone, the next reply must build them again from what the model holds,
    // including the formation set above.
    OrganizationTempDeckData::Destroy();
    model->SetResponse(order);  // the user has left by a facility, and come back
    EXPECT_EQ(told, 3);
    EXPECT_EQ(model->WorkingDeck()->GetFormation()->formation_type, 1);
}

TEST_F(Squad, fromRepliesWithOneDeck) {
    auto national = New<MatchSpNational::MatchSpNationalTeamTopResponse>();
    national->deck_data = clone(career->decks[2]);
    national->all_player_detail_list = career->players;
    national->guide = New<SSvGameGuide>();
    auto ofClub = New<SSvTeamEditDispUniform>();
    Context2::SetClubUniform(ofClub);
    national->uniform = New<SSvTeamEditDispUniform>();
    auto model = New<OrganizationModel>(national, DisplayMode::SpNational);
    EXPECT_EQ(model->ActiveDeck()->deck_idx, 3);
    EXPECT_TRUE(model->GetGameGuide("OrganizationTop"));

    auto room = New<Tournament::PrivateTournamentRoomTeamInfoResponse>();
    room->deck = clone(career->decks[2]);
    // Player 1 is both in the deck and on the bench of this reply. He must be listed once, so 2 +
    // 2 cards give 3.
    room->deck->player_detail_list = {career->players[0], career->players[1]};
    room->bench_player_detail_list = {career->players[1], career->players[2]};
    room->uniform = New<SSvTeamEditDispUniform>();
    model->UpdateModel(room, DisplayMode::PvPRoomResult);
    EXPECT_EQ(model->Data->all_player_detail_list.size(), 3);
    // Neither reply may replace the uniform of the club with its own.
    EXPECT_EQ(Context2::GetClubUniform(), ofClub);

    auto opponent = New<PvPArena::PvPArenaOpponentTeamInfoResponse>();
    opponent->deck = clone(career->decks[3]);
    opponent->emblem_country_id = 8;
    // An opponent goes into EnemyData and leaves Data empty, so ActiveDeck gives nothing and the
    // other method has to be used. The shared working decks still hold the deck of the room.
    auto enemy = New<OrganizationModel>(opponent, DisplayMode::PvPEnemy);
    EXPECT_EQ(enemy->activeDeck_includingOpponentScenes()->deck_idx, 4);
    EXPECT_TRUE(enemy->EnemyData->emblem_country_id == 8 && !enemy->Data && !enemy->ActiveDeck());
    EXPECT_EQ(OrganizationTempDeckData::Instance()->GetTempDeck(3)->ssvDeck, room->deck);
}

// Both 1 and 2 come into question; 1 fails at its third player, whose mastery doesn't count.
TEST(FormationCombo, isTheBestThatHasItsPlayers) {
    // Combo 4 has a higher grade than 2 but needs other tactics. Combo 3 asks for nothing, has the
    // same grade as 2 and still loses to it. Nobody stands at place 9, which does not rule out
    // combo 2.
    useMaster(R"({"PlayerPlaystyle": [{"playstyle_id": 101, "group_id": 1}],
        "FormationCombo": [
            {"combo_id": 1, "grade": 9, "need_player_list": [{"pos_idx": 2, "ps_group_id": 1}, {"pos_idx": 3, "ps_group_id": 1}, {"pos_idx": 4, "country": 7}]},
            {"combo_id": 2, "grade": 3, "need_formation_type": 5, "need_player_list": [{"pos_idx": 4, "ps_group_id": 1}, {"pos_idx": 9, "ps_group_id": 8}]},
            {"combo_id": 3, "grade": 3}, {"combo_id": 4, "grade": 4, "need_tactics_id": 8}]})");

    auto card = [](int posIdx, int level) {
        auto made = New<SSvPlayerDetail>();
        made->pos_idx = posIdx;
        made->ps_id = 101;
        made->ps_m_lv = level;
        return made;
    };

    Array<Ref<SSvPlayerDetail>> cards = {card(2, 3), card(3, 4), card(4, 5)};
    // 99 is not in the master data and is passed over. With no ids at all there is no combo.
    auto valid = FormationComboUtil::GetValidFormationCombo(cards, 5, 10001, {1, 2, 3, 4, 99});
    ASSERT_TRUE(valid.combo);
    EXPECT_EQ(valid.combo->combo_id, 2);
    EXPECT_EQ(valid.level, 4);
    EXPECT_FALSE(FormationComboUtil::GetValidFormationCombo(cards, 5, 10001, {}).combo);
}

TEST(OrganizationCondition, saysHowWellTwoGoTogether) {
    useMaster(
        R"({"PlayerCombination": [{"group_id_1": 1, "group_id_2": 2, "combi_type": 2}, {"group_id_1": 3, "group_id_2": 1, "combi_type": 1}]})");
    Array<Ref<SSvPlayerDetail>> cards;
    Array<Ref<SSvPlayerCondition>> conditions;
    for (int id = 0; id < 4; ++id) {
        // Doubled braces come out as single ones, so id 1 gives {"uniq_id": 1, "g_id": 1}.
        cards.add(fromJson<SSvPlayerDetail>(std::string(Format::text("{{\"uniq_id\": {0}, \"g_id\": {0}}}", id))));
        conditions.add(
            fromJson<SSvPlayerCondition>(std::string(Format::text("{{\"uniq_id\": {0}, \"combi_score\": {1}}}", id, 10 + id))));
    }
    // Without conditions the score is 0, even for a pair that the master data knows.
    EXPECT_EQ(OrganizationCondition::GetConbinationScore(cards[1], cards[2]), 0);
    OrganizationCondition::Set(conditions);
    EXPECT_EQ(OrganizationCondition::GetConbinationScore(cards[1], cards[2]), -200000 + 11);
    // The table names this pair as 3 and 1, so the order of the groups does not matter. 11 is the
    // combi_score of card 1. A pair that is not in the table, such as 0 and 3, gets a middle
    // score.
    EXPECT_EQ(OrganizationCondition::GetConbinationScore(cards[1], cards[3]), 100000 + 20 * 11);
    EXPECT_EQ(OrganizationCondition::GetConbinationScore(cards[0], cards[3]), 10000 + 10 * 10);
}

}  // namespace
