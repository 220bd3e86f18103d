/*
 * Shows players in four ways: plates for names and skills that follow a model on the pitch, and
 * panels for events and substitutions at the lower edge. For the plates, Show() only stores
 * camera, target and height through Follow(); OnLateFrame() then projects the point in each frame
 * and pushes overlapping plates apart. The event panel is filled in two steps, first the player by
 * SetPlayerInfo(), then what happened by one of the SetInfo calls. The substitution panel hands
 * out its prepared rows one after another, counted by m_data_cnt, until they are cleared.
 */
#include "match/hud/Players.h"

#include "engine/Format.h"
#include "engine/space/Camera.h"
#include "engine/ui/Kit.h"
#include "matchcore/TeamData.h"
#include "ui/Tint.h"
#include "widgets/Emblem.h"

WIDGET(MatchUINamePlate)
WIDGET(MatchUIPlayerEventScene)
WIDGET(MatchUISkillPopup)
WIDGET(MatchUISubstitutionPanel)

using namespace engine::kit;

// ---- Over a head

static constexpr float kNameHeight = 1.8f, kSkillHeight = 1.4f;  // metres above the player's feet

// Where the two would overlap, the upper one goes further up.
static void makeRoom(Node& lower, Node& upper) {
    constexpr float kGap = 4;
    // Both plates have their pivot in the middle of the lower edge, so this runs from the foot of
    // one to the foot of the other.
    Vec2 way = upper.anchoredPosition() - lower.anchoredPosition();
    // Only the height of the lower plate matters: if it is 40 high, 44 are needed, and an upper
    // plate that is 10 above it moves up by 34.
    float needed = lower.rect().height + kGap;  // between their lower edges
    // Sideways the middles are compared: plates 100 and 60 wide can overlap only while these are
    // less than 80 apart.
    bool overlap = std::abs(way.y) < needed && std::abs(way.x) < (lower.rect().width + upper.rect().width) / 2;
    if (overlap) upper.SetAnchoredPosition(upper.anchoredPosition() + Vec2{0, needed - way.y});
}

void MatchUIFollower::Follow(Camera* cam, Node* tgt, float height) {
    m_cam = cam;
    m_tgt = tgt;
    mHeight = height;
}

void MatchUIFollower::SetCamera(Camera* cam) { m_cam = cam; }
// Works one way: the other isn't told about this one. OnLateFrame may move the other plate too,
// and that lasts only if the other has already placed itself in this frame.
void MatchUIFollower::KeepClearOf(MatchUIFollower& other) { mOthers.push_back(&other); }

void MatchUIFollower::OnLateFrame() {
    // Without a camera or a target the plate stays where it was last put.
    if (!m_cam || !m_tgt) return;
    Vec3 seen = m_cam->WorldToViewport(m_tgt->position() + Vec3{0, mHeight, 0});
    // The viewport counts from 0 to 1, so it is scaled by the parent's size: .5 across a parent
    // 1920 wide gives 960.
    Rect all = node().parent()->rect();
    Node& plate = *node().child(0);  // m_plate, which holds all that is seen
    // A point behind the camera would still be projected to some place on the screen. Only the
    // child is switched; the node itself stays active, so the plate can come back once z is
    // positive again.
    if (HidesBehindCamera()) plate.SetActive(seen.z >= 0);
    plate.SetAnchoredPosition(Vec2{seen.x * all.width, seen.y * all.height});

    // As many rounds as there are others: a plate that makes room for one of them may get in the way of another.
    for (size_t i = 0; i < mOthers.size(); ++i)
        for (auto& other : mOthers) {
            if (!other->node().activeInHierarchy()) continue;
            Node& theirs = *other->node().child(0);
            // Unless this kind claims the upper place, the plate that is already higher goes up;
            // at equal height the other one does.
            bool isUpper = GoesOverOthers() || plate.anchoredPosition().y > theirs.anchoredPosition().y;
            if (isUpper) makeRoom(theirs, plate);
            else makeRoom(plate, theirs);
        }
}

void MatchUINamePlate::Show(Camera* cam, Node* model, const PLAYER_DATA* player, Color color) {
    // Without a player the plate is hidden and keeps its old target, name and colour until the
    // next Show().
    SetActive(player);
    if (!player) return;
    Follow(cam, model, kNameHeight);
    m_txt_name->SetText(player->short_name);
    m_img_name_bg->SetColor(color);
    m_gauge_hp->SetInfo(player->hp_current, player->hp_max);
}

void MatchUINamePlate::SetKeyman(bool isKeyman, bool isDefKeyman) {
    m_keyman_image->SetActive(isKeyman);
    m_def_keyman_image->SetActive(isDefKeyman);
}

void MatchUISkillPopup::Show(
    Camera* cam, Node* model, const String& skill, Color color, const String& chainedFrom, bool is1stChain) {
    // The mark stands both for a skill that may begin a chain and for one that continues it; only
    // the latter also has a name in chainedFrom.
    m_chain_mark->SetActive(is1stChain || !chainedFrom.empty());
    SetActive(true);
    Follow(cam, model, kSkillHeight);
    m_txt_name->SetText(skill);
    m_txt_chained_from->SetText(chainedFrom);
    constexpr float kBrightest = 1;
    // Replaces the whole shape, so the radius given in Dress() has to be repeated here.
    m_plate->GetComponent<Image>()->SetShape({.radius = 10, .border = 3, .borderColor = Tint(color, kBrightest)});
}

// ---- At the lower edge

void MatchUIPlayerEventScene::SetPlayerInfo(const PLAYER_DATA& player, int posi_detail, int emblem_id, bool national_flag,
    const MatchTeamColors& colors, bool is_pk_mode) {
    m_ui_player_info->SetInfo(&player, posi_detail);
    constexpr int kNoNickname = 0;
    // Comes after SetInfo, which clears the nickname.
    m_ui_player_info->SetSecondName(is_pk_mode ? kNoNickname : player.synonym_id);
    // SetInfo has just shown the cards and injury that the player already has. They are cleared so
    // that the panel shows only what this event brings, which is why SetInfoCard and SetInfoInjury
    // must be called later.
    m_ui_player_info->SetMarks({});
    m_emblem->SetInfo(emblem_id, national_flag);
    m_color->SetColor(colors, player.team_side);
    // Otherwise the goal count of an earlier event would still stand here.
    m_txt_todays_goal->SetText("");
    m_btn_skip->SetActive(is_pk_mode);  // elsewhere, a tap anywhere skips
}

void MatchUIPlayerEventScene::SetInfoGoal(int todays_goal) {
    m_txt_todays_goal->SetText(
        T("match_common_ui_event_scene_txt_todays_goal").replace("[num]", Format::number(int64_t(todays_goal))));
}

void MatchUIPlayerEventScene::SetInfoCard(int card_yellow, int card_red) {
    // With both a yellow and a red card, SetMarks shows just the red one.
    m_ui_player_info->SetMarks({.card_yellow = card_yellow, .card_red = card_red});
}
void MatchUIPlayerEventScene::SetInfoInjury() { m_ui_player_info->SetMarks({.is_injury = true}); }

void MatchUIPlayerEventScene::ShowFor(float seconds) {
    // Takes down a panel that may still be up from the event before, so that each one starts from
    // the hidden state.
    HideAtOnce();
    MatchUIBehaviour::ShowFor(seconds);
}

// ---- Changes

void MatchUISubstitutionPanel::ClearSubstitutionInfo() {
    for (auto& item : m_item_list) item->SetActive(false);
    // The rows are kept and filled anew, beginning with the first.
    m_data_cnt = 0;
}

void MatchUISubstitutionPanel::AddSubstitutionInfo(
    int emblem_id, bool national_flag, const PLAYER_DATA& pl_out, int posi_out, const PLAYER_DATA& pl_in, int posi_in) {
    // Once all rows are in use, further changes are dropped rather than written past the end of
    // the list.
    if (m_data_cnt == m_item_list.size()) return;
    Item& item = *m_item_list[m_data_cnt++];
    item.SetActive(true);
    // The side is taken from the player who goes out; that of the one who comes in isn't looked
    // at.
    item.m_color->SetColor(mColors, pl_out.team_side);
    item.m_emblem->SetInfo(emblem_id, national_flag);
    item.m_ui_player_out->SetInfo(&pl_out, posi_out);
    item.m_ui_player_in->SetInfo(&pl_in, posi_in);
}

// ---- Looks

void MatchUINamePlate::Dress() {
    Node& all = dock(*m_plate.node(), {0, 0});
    // With the pivot in the middle of the lower edge, the plate stands on the projected point and
    // grows upwards from it. makeRoom() relies on this as well.
    all.SetPivot({.5f, 0});
    column(all, {}, 3);
    Node& name = plate(box(all, "Name"), kPlate, 8);
    row(name, {.left = 6, .right = 12, .y = 2}, 8);
    put(name, m_img_name_bg, m_txt_name, m_keyman_image, m_def_keyman_image);
    put(all, m_gauge_hp);

    // White is a placeholder: Show() puts the team's colour in, while the border stays.
    paint(*m_img_name_bg.node(), kWhite, {.radius = 2, .border = 1, .borderColor = kTeamEdge}).SetCatchesRays(false);
    sized(m_img_name_bg, 6, 26);
    say(m_txt_name, 22);
    for (Node* mark : {m_keyman_image.node(), m_def_keyman_image.node()}) {
        room(plate(*mark, kNothing), {.width = 22, .height = 22, .growY = 0});
        mark->SetActive(false);  // until SetKeyman()
    }
    m_keyman_image->SetShape({.icon = "star", .iconShare = 1, .iconColor = kKeyman[0]});
    m_def_keyman_image->SetShape({.icon = "shield", .iconShare = 1, .iconColor = kKeyman[1]});
}

void MatchUISkillPopup::Dress() {
    Node& all = dock(*m_plate.node(), {0, 0});
    all.SetPivot({.5f, 0});
    plate(all, kPlate, 10);
    column(all, {.x = 16, .y = 6}, 0);
    put(all, m_txt_chained_from);
    put(row(box(all, "Skill"), {}, 8), m_chain_mark, m_txt_name);
    room(plate(*m_chain_mark.node(), kNothing), {.width = 24, .height = 24, .growY = 0});
    m_chain_mark->SetShape({.icon = "link", .iconShare = 1, .iconColor = kGold});
    say(m_txt_chained_from, 20, kSoft);
    say(m_txt_name, 26, kGold);
}

void MatchUIPlayerEventScene::Dress() {
    Node& board = dock(*m_trans_panel.node(), {.5f, 0}, {0, 60}, {640, 0});
    plate(board, kDeep);
    row(board, {.right = 20}, 14);
    put(board, m_color, m_emblem);
    Node& texts = column(box(board, "Texts"), {.y = 12}, 2);
    room(texts, {.growX = 1, .growY = 0});
    put(texts, m_ui_player_info, m_txt_todays_goal);
    put(board, m_btn_skip);
    face(m_btn_skip, "forward", 64);
    room(*m_color.node(), {.width = 18, .height = 90, .growY = 1});
    crest(m_emblem, 72);
    say(m_txt_todays_goal, 24, kGold, kLeft);
}

void MatchUISubstitutionPanel::Item::Dress() {
    row(plate(node(), kDeep), {.right = 20}, 14);
    put(node(), m_color, m_emblem);
    room(*m_color.node(), {.width = 18, .height = 90, .growY = 1});
    crest(m_emblem, 64);

    Node& both = column(box(node(), "Both"), {.y = 8}, 0);
    room(both, {.growX = 1, .growY = 0});
    put(row(box(both, "Out"), {}, 10), m_out, m_ui_player_out);
    put(row(box(both, "In"), {}, 10), m_in, m_ui_player_in);

    // One loop dresses both arrows; comparing the address tells which of them it has at hand.
    for (auto* way : {&m_out, &m_in}) {
        bool isIn = way == &m_in;
        plate(*way->node(), kNothing);
        sized(*way, 26, 26);
        (*way)->SetShape(
            {.icon = isIn ? "arrow-up" : "arrow-down", .iconShare = 1, .iconColor = isIn ? kGoodOnDark : kBadOnDark});
    }
}

void MatchUISubstitutionPanel::Dress() {
    Node& list = dock(box(node(), "List"), {.5f, 0}, {0, 60}, {660, 0});
    column(list, {}, 10);
    for (auto& item : m_item_list) {
        put(list, item);
        // Rows start out hidden, and AddSubstitutionInfo turns on each one that it fills.
        hide(item);
    }
}
