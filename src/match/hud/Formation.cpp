/*
 * Shows combos and abilities that pop up at both sides of a match, and the line-up of a team on a
 * drawn pitch. PlayComboAnim() only queues a combo; OnFrame() turns queued ones into items while
 * their side has room, and the end of an item's animation frees its place. For the line-up,
 * SetFormationInfo() fills one item for each starter and anchors it to his place, then
 * InstInfoItems() lets the items appear one by one. That routine starts from SetFormationInfo() if
 * the panel is already running, and otherwise from Show().
 */
#include "match/hud/Formation.h"

#include "api/Deck.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "api/Replay.h"
#include "chara3d/ObjectTransformer.h"
#include "engine/ui/Kit.h"
#include "model/ext/Banners.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "widgets/Emblem.h"

WIDGET(MatchUIFormationComboItem)
WIDGET(MatchUIFormationComboPanel)
WIDGET(MatchUIFormationInfoPanel)

using namespace engine::kit;
using namespace Palvo::HttpRequest;

// ---- Combos and abilities

void MatchUIFormationComboItem::Set(const Info& info, Color color) {
    // For each Kind: its icon, and the name under which several players share a line, where there is one.
    constexpr struct {
        const char *icon, *nameForAll;
    } kKinds[] = {
        /* COMBO    */ {"sitemap", nullptr},
        /* CAP      */ {"user-circle-o", nullptr},
        /* LANE     */ {"arrows-v", nullptr},
        /* OFKM     */ {"star", nullptr},
        /* DFKM     */ {"shield", nullptr},
        /* BAND     */ {"flag", "common_bandiera"},
        /* COMBOABI */ {"link", "common_combination_ability"},
        /* POL      */ {"book", "common_policy"},
        /* AREA     */ {"th-large", "common_area_ability"},
    };
    // The kind is the index, so the table needs an entry for each Kind, in the order of the enum.
    auto [icon, nameForAll] = kKinds[info.kind];

    // The id of a combo belongs to another table than that of an ability, so each kind asks only
    // its own. A policy asks neither.
    auto ability = info.kind == COMBO || info.kind == POL ? nullptr : GetAbilityBaseFromId(info.id);
    auto combo = info.kind == COMBO ? ExtGetFormationComboBase(info.id) : nullptr;

    // A policy is shown without a name of its own.
    bool isForAll = info.kind == POL || (info.count > 1 && nameForAll);
    String ownName = ability ? ability->name : combo ? combo->name : String("");
    // A BAND with count 3 gets the common name, with count 1 its own. A LANE with count 3 keeps
    // its own name, since its entry has no common one.
    m_name_text->SetText(isForAll ? T(nameForAll) : ownName);

    m_activate_text->SetText(
        info.activate ? T("match_common_ui_formation_combo_txt_activate") : T("match_common_ui_formation_combo_txt_deactivate"));
    m_activate_text->SetColor(info.activate ? kGold : kSoft);
    mMultipleCount->SetText(info.count > 1 ? T("match_common_bandiera_x") + Format::number(int64_t(info.count)) : String(""));
    mCaptainSupportMark->SetActive(info.kind == CAP && info.activate && info.isSupport);
    m_img_color->SetColor(color);
    mKind->SetShape({.icon = icon, .iconShare = 1, .iconColor = kWhite});

    // A line that stands for several players has no single country or club, so it gets no emblem.
    // The test for the ability also protects its use below.
    bool isSingleBandiera = info.kind == BAND && info.count < 2 && ability;
    mBandieraEmblem->SetActive(isSingleBandiera);
    if (isSingleBandiera) {
        bool isCountry = ability->country > 0;  // else it is about a club, whose crest FeatureImage() finds
        int emblem = isCountry ? ability->country : FeatureImage(info.id);
        mBandieraEmblem->SetInfo(emblem, isCountry);
    }
}

void MatchUIFormationComboPanel::PlayComboAnim(MTC_TEAM_SIDE team, const MatchUIFormationComboItem::Info& info) {
    // The cast turns a negative side into a huge number, so one comparison keeps out both negative
    // sides and those from 2 on, which would miss the arrays.
    if (uint32_t(team) < 2) mWaiting[team].push_back(info);
}

// Each side has its own queue and its own count, so a crowded side doesn't hold up the other.
// Several items may start in the same frame.
void MatchUIFormationComboPanel::OnFrame() {
    constexpr int kMostNames = 14;  // for which there is room at a side
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        while (mPlaying[team] < kMostNames && !mWaiting[team].empty()) {
            auto* item = m_item_temp.Clone(team == MTC_TEAM_SIDE_HOME ? m_home_root : m_away_root);
            item->Set(mWaiting[team].front(), mColors.of(team));
            // Taken from the front, while PlayComboAnim() adds at the back, so combos appear in
            // the order in which they came.
            mWaiting[team].erase(mWaiting[team].begin());
            // Counted before the animation starts, so the callback below has something to take
            // back whenever it comes.
            ++mPlaying[team];
            item->StartAnim(bind(this, [this, team, ended = Handle<Component>(item)] {
                // The place becomes free here, and the next OnFrame() fills it if something is
                // waiting.
                --mPlaying[team];
                ended->node().Destroy();
            }));
        }
}

// ---- The line-up

Vec2 MatchUIFormationInfoPanel::GetPosFromTacticPos(int pos_x, int pos_y) { return {float(pos_x) / 20, 1 - float(pos_y) / 19}; }

// His place as the server says it, or else as his formation has it.
static Vec2 placeOf(const SMpTeamInfo& team, const Common::SSvFormationBase* formation, int pos_idx) {
    // GetPosFromTacticPos() makes this 10 / 20 = .5 and 1 - 19 / 19 = 0, the middle of the lower
    // edge. Rows count downwards in tactics but upwards on the screen.
    constexpr int kGoalX = 10, kGoalY = 19;  // the goalkeeper's place, which formations don't tell
    constexpr int kFirstInFormation = 2;     // pos_idx of the player with whom formations begin

    // If the server doesn't tell the places, all of them are 0.
    bool isPlaced = team.pos_list.find([](auto& cell) { return cell && (cell->x || cell->z); });
    // pos_idx counts from 1, the list from 0. Once any cell differs from 0, a cell of 0, 0 is
    // taken as a real place too.
    Ref<SMpFieldPos> cell = isPlaced ? team.pos_list.get(pos_idx - 1) : nullptr;
    if (cell) return MatchUIFormationInfoPanel::GetPosFromTacticPos(cell->x, cell->z);

    // pos_idx 2 reads entry 0 of the formation. With pos_idx 1 there is no entry to read, and the
    // goalkeeper's place is used.
    bool isInFormation = formation && pos_idx >= kFirstInFormation;
    auto detail = isInFormation ? formation->pos_xy_list.get(pos_idx - kFirstInFormation) : nullptr;
    auto xy = detail ? detail->pos_list.get(0) : nullptr;
    // Also catches a player whose formation or entry is missing: he is put at the goalkeeper's
    // place.
    return xy ? MatchUIFormationInfoPanel::GetPosFromTacticPos(xy->pos_x, xy->pos_y)
              : MatchUIFormationInfoPanel::GetPosFromTacticPos(kGoalX, kGoalY);
}

void MatchUIFormationInfoPanel::SetFormationInfo(
    const SMpTeamInfo& team, const MatchTeamColors& colors, MTC_TEAM_SIDE side, bool national_flag) {
    auto formation = ExtGetFormationBase(team.formation_id, kStarters);
    m_txt_formation_name->SetText(formation ? formation->name : String(""));
    m_txt_team_name->SetText(team.team_edit ? team.team_edit->name : String(""));
    m_emblem->SetInfo(team.team_edit ? team.team_edit->emblem_id : -1, national_flag);

    // The items are reused from team to team, so a place that the new team leaves empty must not
    // keep its former player.
    for (auto& item : m_items) {
        item->SetActive(false);
        item->mIsTaken = false;
    }

    for (auto& player : team.player_list) {
        // Items exist only for places 1 to kStarters; any other player in the list is passed over.
        if (!player || player->pos_idx < 1 || player->pos_idx > kStarters) continue;
        Item& item = *m_items[player->pos_idx - 1];
        if (std::exchange(item.mIsTaken, true)) continue;  // the first one has the place
        item.m_txt_player_name->SetText(player->edit_info ? player->edit_info->short_name : String(""));
        item.m_img_color->SetColor(colors.of(side));
        item.m_img_color_sub->SetColor(colors.subOf(side));
        Vec2 place = placeOf(team, formation.get(), player->pos_idx);
        // Both anchors lie on the same point, so the item keeps its own size and its place stays a
        // share of the parent, whatever the size of the pitch.
        item.node().SetAnchorMin(place);
        item.node().SetAnchorMax(place);
    }

    // A run that is still under way would go on through items that now hold other players, so it
    // is stopped before a new one begins.
    StopRoutine("InstInfoItems");
    if (running()) StartRoutine("InstInfoItems", InstInfoItems());  // otherwise Show() does so
}

Routine MatchUIFormationInfoPanel::InstInfoItems() {
    for (auto& item : m_items) {
        if (!item->mIsTaken) continue;
        item->SetActive(true);
        item->RunUp();
        co_await seconds(.12f);
    }
}

void MatchUIFormationInfoPanel::Show(bool isActive, bool isAnim) {
    m_btn_skip->Hide();  // whoever shows this panel shows the button next, and tells it what to skip
    MatchUIBehaviour::Show(isActive, isAnim);
    if (isActive) StartRoutine("InstInfoItems", InstInfoItems());
}

void MatchUIFormationInfoPanel::Item::RunUp() {
    auto& way = *node().GetOrAddComponent<ObjectTransformer>();
    // Puts him on his anchor first, because the next line takes the present position as the
    // target. If an earlier run was cut short, he would otherwise end too low.
    node().SetAnchoredPosition({});
    way.m_trans_target = node().localPosition();
    way.m_trans_default = way.m_trans_target - Vec3(0, 36, 0);  // he comes from a little below
    way.m_estimate_time = .3f;                                  // seconds
    // Jumps to the start below, then moves up from there.
    way.SetPosToDefault_cb();
    way.TransformToTarget_cb();
}

// ---- Looks

void MatchUIFormationComboItem::Dress() {
    constexpr float kShown = 2.2f;  // seconds
    constexpr bool kWidens = true;
    popsUp(node(), kShown, kWidens);
    row(plate(node(), kPlate, 8), {.right = 14}, 8, kLeft);
    room(node(), {.width = 350, .height = 48, .growY = 0});
    put(node(), m_img_color, mKind, mBandieraEmblem, mCaptainSupportMark, m_name_text, mMultipleCount, m_activate_text);

    paint(*m_img_color.node(), kWhite, {.radius = 3, .border = 1, .borderColor = kTeamEdge}).SetCatchesRays(false);
    room(*m_img_color.node(), {.width = 8, .height = 48, .growY = 1});
    plate(*mKind.node(), kNothing);
    sized(mKind, 24, 24);
    sized(mBandieraEmblem, 36, 36);
    plate(*mCaptainSupportMark.node(), kNothing);
    sized(mCaptainSupportMark, 22, 22);
    mCaptainSupportMark->SetShape({.icon = "plus-circle", .iconShare = 1, .iconColor = kGoodOnDark});

    say(m_name_text, 22, kWhite, kLeft);
    // The name alone grows, so it takes the width that the other parts of the line leave.
    room(*m_name_text.node(), {.height = 40, .minWidth = 40, .minHeight = 40, .growX = 1, .growY = 0});
    say(mMultipleCount, 22, kGold);
    say(m_activate_text, 20);
}

void MatchUIFormationComboPanel::Dress() {
    // Fourteen items of 48 with 13 gaps of 6 make a column 750 high. Whoever changes these sizes
    // should look at kMostNames in OnFrame() as well.
    column(dock(*m_home_root.node(), {0, 1}, {16, -120}), {}, 6);
    column(dock(*m_away_root.node(), {1, 1}, {-16, -120}), {}, 6);
}

void MatchUIFormationInfoPanel::Item::Dress() {
    node().SetSizeDelta({128, 84});  // five stand side by side
    column(node(), {}, 2);
    put(row(box(node())), m_img_color_sub);
    put(node(), m_txt_player_name);

    // A ring in the second colour lies around the first one.
    constexpr float kRadius = 24, kRing = 9;
    sized(m_img_color_sub, 2 * kRadius, 2 * kRadius);
    m_img_color_sub->SetShape({.radius = kRadius, .border = 3, .borderColor = kWhite});
    m_img_color.node()->SetParent(m_img_color_sub.node());
    // The outer disc is 48 across, the inner one 48 - 2 * 9 = 30, which fits its radius of 15. Of
    // the ring of 9, the white border takes 3.
    m_img_color.node()->Fill(kRing);
    m_img_color->SetShape({.radius = kRadius - kRing});

    say(m_txt_player_name, 20);
    room(*m_txt_player_name.node(), {.minWidth = 40});
}

// Both halves, both penalty areas and the centre circle. Places are shares of the pitch, from the lower left corner.
static void drawLines(Node& pitch) {
    constexpr Color kLine = {1, 1, 1, .3f};
    auto outlineOf = [&](Vec2 from, Vec2 to, float radius) {
        Node& area = plate(box(pitch, "Line"), kNothing);
        area.SetAnchorMin(from);
        area.SetAnchorMax(to);
        area.SetSizeDelta({});
        area.GetComponent<Image>()->SetShape({.radius = radius, .border = 3, .borderColor = kLine});
    };

    // The centre circle spans .2 of 678 and .26 of 520, about 135 each way, so a radius of 67
    // rounds it off. Another size of the pitch needs other shares and another radius.
    constexpr float kSquare = 0, kRound = 67;  // radii of the corners
    outlineOf({.02f, .03f}, {.98f, .5f}, kSquare);
    outlineOf({.02f, .5f}, {.98f, .97f}, kSquare);
    outlineOf({.25f, .03f}, {.75f, .2f}, kSquare);
    outlineOf({.25f, .8f}, {.75f, .97f}, kSquare);
    outlineOf({.4f, .37f}, {.6f, .63f}, kRound);
}

void MatchUIFormationInfoPanel::SetOrientation(bool isWide) {
    // The sheet is found as the parent of the button, so the button must stay its direct child.
    Node& sheet = *m_btn_skip.node()->parent();
    placeBesideScene(sheet, isWide, {.5f, 0}, {0, 16});
}

void MatchUIFormationInfoPanel::Dress() {
    Node& sheet = makeSheetBelowScene();
    Node& head = row(box(sheet, "Head"), {}, 14);
    put(head, m_emblem, m_txt_team_name, m_txt_formation_name);
    crest(m_emblem, 64);
    say(m_txt_formation_name, 28, kGold, kRight);
    say(m_txt_team_name, 34, kWhite, kLeft);
    room(*m_txt_team_name.node(), {.height = 50, .growX = 1, .growY = 0});

    Node& pitch = plate(box(sheet, "Pitch"), kGrass, 10);
    room(pitch, {.width = 678, .height = 520, .growY = 0});
    drawLines(pitch);
    m_parent_formation.node()->SetParent(&pitch);
    constexpr float kHalfPlayer = 64;  // so far a player at the edge juts out
    // Half the width of an item, 128 / 2. The places therefore span 678 - 128 = 550 across, and an
    // item at x = 0 just touches the left edge of the pitch.
    m_parent_formation.node()->Fill(kHalfPlayer);

    // The items stay hidden until InstInfoItems() brings in those that are taken.
    for (auto& item : m_items) {
        put(*m_parent_formation.node(), item);
        hide(item);
    }
    put(sheet, m_btn_skip);
}
