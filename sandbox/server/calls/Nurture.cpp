// The star challenge: its companions, its board, its points and its end.
#include "sandbox/server/rules/Nurture.h"

#include "api/Skit.h"
#include "api/Team.h"
#include "evaluation/Player.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/AutoPlay.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Growth.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox {

using namespace nurture;

constexpr int kCompanionGuide = 452, kBoardGuide = 453;  // the ids of guides
constexpr int kPointSetting = 1;                         // the only price list for better parameters, in NurtureNeedPoint

// Tells a client that has just started where to go on: `dest` is the step that is due.
static void answer(World& world, const EventNurtureGetResumeDestRequest&, EventNurtureGetResumeDestResponse& reply) {
    reply.header_info = headerOf(world);
    reply.nurture_dest_type = saved(world).dest;
    reply.uniform = world.career().uniform;
    if (reply.nurture_dest_type == GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_NURTURE_PT_MENU)
        reply.skit = story(world, "nurture_farewell");
}

static void answer(World& world, const EventNurtureTopRequest&, EventNurtureTopResponse& reply) {
    reply.banner = New<SSvBanner>();
    reply.banner->disp_type = GameDef::BANNER_DISP_TYPE_EVENT_NURTURE;
    reply.banner->image = "banner_star_challenge";
    reply.player_detail = traineeOf(world);
    reply.uniform = world.career().uniform;
    reply.guide = guideOf(world, kTopGuide, "guide_nurture_top");
    reply.bg_img = kBackground;
}

// ---- Companions

static Array<int64_t>& companionsToChange(World& world) {
    if (saved(world).run) refuse("NURTURE_RESUME_WRONG_SEQ", "今はこの操作はできません。");
    return saved(world).companions;
}

static void answer(World& world, const EventNurtureIntroPlayerListRequest&, EventNurtureIntroPlayerListResponse& reply) {
    reply.player_detail_list = candidatesOf(world);
    reply.uniform = world.career().uniform;
    reply.player_slot_max = kMostPlayers;
    reply.event_player_gid = traineeOf(world)->g_id;
    reply.event_info_url = "nurture/players.html";
    reply.bg_img = kBackground;

    // During a run, the page shows who has come along. Before it, the user chooses them here.
    if (saved(world).run) {
        reply.pl_remain_match_list = runOf(world).playable;
    } else {
        saved(world).dest = GameDef::EVENT_NURTURE_DEST_TYPE_INTRO_PLAYER_LIST;
        reply.new_player_u_ids = world.career().new_players;
        reply.deck_player_uids = deckOf(world.career(), kActiveDeck)->player_uid_list;
        reply.guide = guideOf(world, kCompanionGuide, "guide_nurture_companions");
    }
    reply.join_player_list = slotsOf(world);
}

static void answer(World& world, const EventNurtureIntroPlayerSetRequest& request, EventNurtureIntroPlayerSetResponse& reply) {
    auto& companions = companionsToChange(world);
    for (int64_t uid : request.uids) {
        if (!canJoin(world, *world.player(uid))) refuse("NURTURE_JOIN_PLAYER_DISABLE_STATE", "この選手は同行できません。");
        companions.add(uid);
    }
    reply.join_player_list = slotsOf(world);
}

static void answer(
    World& world, const EventNurtureIntroPlayerResetRequest& request, EventNurtureIntroPlayerResetResponse& reply) {
    for (int64_t uid : request.uids) companionsToChange(world).remove(uid);
    reply.join_player_list = slotsOf(world);
}

static void answer(
    World& world, const EventNurtureIntroPlayerAutoSetRequest& request, EventNurtureIntroPlayerAutoSetResponse& reply) {
    constexpr int kDeckFirst = 2;
    auto& companions = companionsToChange(world);
    if (request.is_reset_selected) companions = Array<int64_t>(0);

    Array<int64_t> preferred(0);
    if (request.auto_type == kDeckFirst) preferred = deckOf(world.career(), kActiveDeck)->player_uid_list;
    chooseCompanions(world, preferred);

    reply.join_player_list = slotsOf(world);
}

static void answer(World& world, const EventNurtureBeginRequest&, EventNurtureBeginResponse& reply) {
    beginRun(world);
    reply.event_player_uid = runOf(world).trainee;
    reply.deck_msg = "育成する選手は、いつも先発で出場します。";
}

// ---- The decks of the companions

static void answer(World& world, const EventNurtureTeamTopRequest& request, EventNurtureTeamTopResponse& reply) {
    constexpr int kScoreOfMeal = 20, kBestScore = 100;
    answerForSquad(world, request, reply);
    reply.new_player_u_ids = Array<int64_t>(0);  // new players are marked in the club's own team only
    reply.pl_remain_match_list = runOf(world).playable;
    for (auto& condition : reply.condition_list) {
        int sharedMeals = int(std::ranges::count(runOf(world).bonds, condition->uniq_id));  // `bonds` names him once for each
        condition->combi_score = std::min(condition->combi_score + sharedMeals * kScoreOfMeal, kBestScore);
    }
}

// Fills this deck with those who can still play, and returns the squad as a club.
static Ref<Career> lineUpTeam(
    World& world, int deck, int orderType = GameDef::TEAM_ORDER_SET_AUTO_TYPE_NONE, bool keepsBench = false) {
    SideSquad& squad = *runOf(world).squad;
    auto club = asClub(world, squad);  // has the squad's own decks, but copies of its cards
    fieldTeam(world, *deckOf(*club, deck), orderType, keepsBench);
    return asClub(world, squad);  // made anew, so that the cards tell their new places
}

static void answer(
    World& world, const EventNurtureTeamOrderAutoSetRequest& request, EventNurtureTeamOrderAutoSetResponse& reply) {
    bool keepsBench = request.target == GameDef::TEAM_ORDER_SET_AUTO_TARGET_EXCEPT_BENCH;
    auto team = lineUpTeam(world, request.deck_idx, request.order_type, keepsBench);
    reply.deck = withCoachedCards(*team, *deckOf(*team, request.deck_idx), world.master());
    reply.player_detail_list = team->players;
    reply.condition_list = conditionsOf(*team);
}

static void answer(
    World& world, const EventNurtureTeamOrderAutoSetPrematchRequest& request, EventNurtureTeamOrderAutoSetPrematchResponse&) {
    lineUpTeam(world, request.deck_idx);
}

static void answer(
    World& world, const EventNurtureTeamHeadcoachListRequest& request, EventNurtureTeamHeadcoachListResponse& reply) {
    bool hasSquad = bool(saved(world).run);  // before a run, the club's own managers are shown
    if (hasSquad) answerForSquad(world, request, reply);
    else answerAs<Team::TeamHeadcoachListRequest>(world, request, reply);
}

// ---- The board

// The place of the card that auto-progress chooses. The wishes of the user come first, then matches, then what helps the team,
// and then lessons, as auto-progress learns nothing there. Once the companions can't play many more matches, they play only on
// days that offer nothing else: without a team, the run would end there. Matches of the country need no companions.
static int autoCardOf(World& world, const Array<int>& wishes) {
    // The types of cards, as `cell_type` has them: four kinds of matches, three of lessons, and what helps the team.
    enum { Training = 1, Hard, National, Challenge, Ability, Skill, Buff, ToneUp, Recovery, Meal, Random };
    constexpr int kSavedFor = 5;                       // days that offer nothing but a match
    constexpr int kCompanionsInMatch = kStarters - 1;  // and the trainee, who can always play
    int matchesLeft = 0;                               // of all companions together
    for (auto& left : runOf(world).playable) matchesLeft += left->num;

    Array<int> order(0);
    order.addAll(wishes);
    order.add(National);
    if (matchesLeft > kSavedFor * kCompanionsInMatch) order.addAll(Array<int>{Training, Hard, Challenge});
    order.addAll(Array<int>{Recovery, Random, Meal, ToneUp, Ability, Skill, Buff, Training, Hard, Challenge});

    auto rows = rowsOf(world);
    if (rows.empty()) return 0;
    for (int type : order)
        for (auto& cell : rows[0]->cell_list)
            if (cell->cell_type == type && !cell->disable_match) return cell->pos_x;
    return 0;
}

static Ref<SSvEventNurtureResultInfo> summaryOf(const NurtureRun& run) {
    auto summary = New<SSvEventNurtureResultInfo>();
    summary->day_num = run.day;
    for (int type = 1; type <= kCellTypes; ++type) {
        auto cards = New<SSvEventNurtureResultCellInfo>();
        cards->cell_type = type;
        cards->num = run.played[type - 1];
        summary->cell_list.add(cards);
    }
    return summary;
}

static void advise(World& world, EventNurtureMapViewResponse& view) {
    constexpr int kManyPoints = 200;
    NurtureRun& run = runOf(world);
    view.tips = New<SSvEventNurtureTips>();
    view.tips->is_active = run.points >= kManyPoints && run.day % 2 == 1;  // only every other day
    view.tips->tips_title = "ヒント";
    view.tips->tips_text = "育成ポイントで能力を上げましょう。";

    int lastDay = lastDayOf(world);
    if (!canFieldTeam(run) && run.day < lastDay) view.info_text = "出場できる選手が足りません。";
    if (!run.is_welcomed && lastDay > kDaysOfShortRun)
        view.info_text = "今回は100日まで育てられます。30日が過ぎれば、いつ終えても育成は成功です。";

    if (!run.is_welcomed) view.skit = story(world, "nurture_first_day");
    run.is_welcomed = 1;

    // A story would hold auto-progress up until somebody taps.
    if (run.day == lastDay - 1 && !run.is_auto) view.skit_no_bgimg = skit(world, "guide_nurture_last_day");

    // The guide plays by itself, once. A button tells its story again.
    view.skit_guide_map = skit(world, "guide_nurture_board");
    view.guide_map = guideOf(world, kBoardGuide, "guide_nurture_board");
}

// Whoever asks for the board gives up what the last card still offered.
static void answer(World& world, const EventNurtureMapViewRequest& request, EventNurtureMapViewResponse& reply) {
    constexpr int kRowsInSight = 5;
    NurtureRun& run = runOf(world);
    int& dest = saved(world).dest;
    if (dest == GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_NURTURE_PT_MENU ||
        dest == GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_RESULT_VIEW)
        refuse("NURTURE_ALREADY_FIN", "この育成は終了しています。");
    backToBoard(world);
    if (run.day >= lastDayOf(world)) dest = GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_MAP_END_EXEC;

    passMilestone(world, reply);
    advise(world, reply);
    reply.resource = world.resource();
    reply.sche_en_recovery_info = energyOffer(world);
    reply.header_info = headerOf(world);
    reply.uniform = world.career().uniform;

    reply.map_cell_length = std::min(kRowsInSight, lastDayOf(world) - run.day);
    reply.map_cell_tbl = rowsOf(world);
    reply.result_info = summaryOf(run);
    reply.reach_day = run.day;

    reply.auto_card_index = autoCardOf(world, request.auto_card_setting);
    reply.is_lock_auto = ownMatchesLeft(world, kNurtureCategory) > 0;  // the user chooses the first cards himself
}

static void answer(
    World& world, const EventNurtureGetAutoCardIndexRequest& request, EventNurtureGetAutoCardIndexResponse& reply) {
    reply.auto_card_index = autoCardOf(world, request.auto_card_setting);
}

static void answer(World& world, const EventNurtureMapMoveExecRequest& request, EventNurtureMapMoveExecResponse& reply) {
    NurtureRun& run = runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_MAP_VIEW);
    auto today = rowsOf(world).get(0);
    if (!today || today->total_idx != request.total_idx) refuse("NURTURE_MOVE_DISABLE_POS_Y", "このカードは選べません。");

    auto* found = today->cell_list.find([&](auto& cell) { return cell->pos_x == request.pos_x && !cell->disable_match; });
    if (!found) refuse("NURTURE_MOVE_DISABLE_POS_X", "このカードは選べません。");
    auto& cell = **found;

    payEnergy(world, cell.need_ap);
    world.give(cell.prize_list);
    run.pos_x = cell.pos_x;
    countOwnMatch(world, kNurtureCategory);  // here each card counts: after a few, the run can go on by itself
    arrive(world, cell.cell_type, request.is_auto);

    copySameFields(request, reply);
    reply.cell_type = cell.cell_type;
    reply.nurture_dest_type = saved(world).dest;

    reply.resource = world.resource();
    if (cell.cell_type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_INTERNATIONAL)
        reply.skit = story(world, "nurture_called_up");
}

// ---- Points

// Fills the reply to the menu of points or to a change in it, which have the same fields.
static void showPoints(World& world, wire::Record& reply) {
    NurtureRun& run = runOf(world);
    EventNurturePlayerNurturePtMenuResponse menu;
    menu.nurture_pt = run.points;
    menu.setting_id = kPointSetting;

    // A copy of his card, which also tells where he plays now.
    menu.player_detail = shallowCopy(traineeOf(world));
    auto team = asClub(world, *run.squad);
    auto cards = withCoachedCards(*team, *deckOf(*team, kActiveDeck), world.master())->player_detail_list;
    if (auto* card = cards.find([&](auto& one) { return one->uniq_id == run.trainee; })) {
        menu.player_detail->pos_idx = (*card)->pos_idx;
        menu.player_detail->form_pd = (*card)->form_pd;
    }

    menu.uniform = world.career().uniform;
    for (int type = 1; type <= kParameters; ++type) {
        auto parameter = New<SSvEventNurturePtParam>();
        parameter->param_type = type;
        parameter->param_add = run.added[type - 1];
        parameter->param_base = menu.player_detail->pms[type - 1]->init_m1000() / 1000 - parameter->param_add;
        menu.param_list.add(parameter);
    }
    copySameFields(menu, reply);
}

static int costOfLevel(World& world, int parameter, int level) {
    for (auto& row : world.master().c3->NurtureNeedPoint) {
        bool applies = row->setting_id == kPointSetting && row->param_type == GetParamRoughType(parameter);
        if (applies && level <= row->point_threshold && row->need_rarity <= traineeOf(world)->rarity)
            return row->need_nurture_point;
    }
    refuse("NURTURE_ADD_POINT_EDIT_RARITY_OVER", "これ以上は上げられません。");
}

static void answer(World& world, const EventNurturePlayerNurturePtMenuRequest&, EventNurturePlayerNurturePtMenuResponse& reply) {
    showPoints(world, reply);
}

static void answer(
    World& world, const EventNurturePlayerNurturePtUseExecRequest& request, EventNurturePlayerNurturePtUseExecResponse& reply) {
    NurtureRun& run = runOf(world);
    SSvPlayerDetail& player = *traineeOf(world);
    constexpr int kInitial = 0;  // the place of init_m1000 among the values of a parameter
    for (int type = 1; type <= kParameters; ++type) {
        int& added = run.added[type - 1];
        int wanted = request.req_param.get(type - 1);
        if (wanted < added) refuse("NURTURE_ADD_POINT_EDIT_FRAUD", "今はこの操作はできません。");

        player.pms[type - 1]->vals[kInitial] += (wanted - added) * 1000;
        while (added < wanted) {
            ++added;
            run.points -= costOfLevel(world, type, added);
        }
    }

    if (run.points < 0) refuse("NURTURE_POINT_NOT_ENOUGH", "育成ポイントが足りません。");

    evaluate(player, world.master());
    if (saved(world).dest == GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_NURTURE_PT_MENU)
        saved(world).dest = GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_RESULT_VIEW;
    showPoints(world, reply);
}

// ---- The end

// The run is over: its last day has passed, or the user ends it on the board. A trainee who has lasted as long as a short run
// gets a better form of his play style.
static void answer(World& world, const EventNurtureOutroMapEndExecRequest&, EventNurtureOutroMapEndExecResponse& reply) {
    bool isOver = saved(world).dest == GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_MAP_END_EXEC;
    NurtureRun& run = isOver ? runOf(world) : runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_MAP_VIEW);

    // Whoever still has a team can't stop before the first milestone. Otherwise he could get good players for nothing.
    if (!isOver && !run.rewarded_day && canFieldTeam(run))
        refuse("NURTURE_RESUME_WRONG_SEQ", "育成は、10日目まで続けてください。");

    run.is_new_playstyle = run.day >= kDaysOfShortRun;
    if (run.is_new_playstyle) ++traineeOf(world)->ps_id;  // the better one has the next id
    completeStars(*traineeOf(world));                     // an older version may have begun this run
    saved(world).dest = GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_NURTURE_PT_MENU;
    reply.nurture_pt = run.points;
    reply.skit = story(world, "nurture_farewell");
}

static void answer(
    World& world, const EventNurtureOutroNurtureResultViewRequest&, EventNurtureOutroNurtureResultViewResponse& reply) {
    reply.is_new_playstyle = runOf(world).is_new_playstyle;
    reply.player_detail = traineeOf(world);
    reply.uniform = world.career().uniform;
    reply.is_player_full = world.career().players.size() >= kMostPlayers;
}

static void answer(World& world, const EventNurtureEndRequest& request, EventNurtureEndResponse&) {
    runAt(world, GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_RESULT_VIEW);  // refuses at any other step
    Player player = traineeOf(world);
    player->d_type = GameDef::PLAYER_DATA_TYPE_NORMAL;  // no longer a trainee
    if (!request.cancel) sign(world, player);           // otherwise the user doesn't want to keep him

    SavedNurture& event = saved(world);
    event.run = nullptr;
    event.companions = Array<int64_t>(0);
    event.dest = GameDef::EVENT_NURTURE_DEST_TYPE_INTRO_TOP;
    ++event.runs;
}

ANSWERS(EventNurtureCalls)

}  // namespace sandbox
