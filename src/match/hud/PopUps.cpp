#include "match/hud/PopUps.h"

#include "api/MasterTeam.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "ui/Tint.h"
#include "widgets/Emblem.h"

WIDGET(MatchUICameraChangeAnim)
WIDGET(MatchUIGamePlan)
WIDGET(MatchUIInterlude)
WIDGET(MatchUITeamShades)
WIDGET(MatchUITextAnim)

using namespace engine::kit;

static constexpr bool kWidens = true;  // for popsUp(): what comes begins narrow

void MatchUITeamShades::SetColor(Color color) {
    constexpr float kBrightness[] = {0, .33f, .67f, 1};
    for (int i = 0; i < 4; ++i) m_shades[i]->SetColor(Tint(color, kBrightness[i]));
}

// ---- Words

namespace {

// Where the words stand: in a band across the whole screen.
struct Band {
    float share;       // of the screen's height, from below
    float offset = 0;  // upwards from there
    float height;
};

void placeBand(Node& node, const Band& band) {
    node.SetAnchorMin({0, band.share});
    node.SetAnchorMax({1, band.share});
    node.SetAnchoredPosition({0, band.offset});
    node.SetSizeDelta({0, band.height});
}

}  // namespace

void MatchUITextAnim::Play(MATCH_UI_TEXT_ANIM_SPRITE spr_type, const Callback<>& on_finish) {
    constexpr const char* words[] = {
        "KICK OFF", "HALF TIME", "FULL TIME", "FOUL", "GOAL!", "OFFSIDE", "SUPER GOAL!!", "EXTRA TIME"};
    bool isGoal = spr_type == GOAL || spr_type == EXCELLENT_GOAL;
    bool showsScorer = isGoal && !m_is_match_2d;
    bool isOneOfManyFouls = spr_type == FOUL && !m_is_match_2d;  // a match from above announces only grave ones
    m_txt->SetText(words[spr_type]);

    // The match waits for these words. Most of them come often and are read at a glance; a goal and the end may be savoured.
    constexpr float kGlance = 1;       // seconds
    constexpr float kSavoured = 1.8f;  // seconds
    popsUp(node(), isGoal || spr_type == TIME_UP ? kSavoured : kGlance);
    constexpr float kFaster = 1.4f;
    node().GetComponent<Animator>()->SetSpeed(isGoal && m_is_match_2d ? kFaster : 1);

    // The words come in large and shrink towards this point: over a scorer, they come down from above.
    node().SetPivot({.5f, showsScorer ? 0 : .5f});

    if (isOneOfManyFouls) {  // the word is small, and leaves the pitch in sight
        placeBand(*m_img_band.node(), {.share = .8f, .height = 76});
        say(m_txt, 48);
    } else if (showsScorer) {  // below the scorer's feet, and above his name
        placeBand(*m_img_band.node(), {.share = 0, .offset = 222, .height = 120});
        say(m_txt, 88, kGold);
    } else {
        placeBand(*m_img_band.node(), {.share = .5f, .height = 170});
        float size = spr_type == EXCELLENT_GOAL ? 88 : 104;  // larger, the longest words would leave the screen as they come in
        say(m_txt, size, isGoal ? kGold : kWhite);
    }
    StartAnim(on_finish);
}

void MatchUICameraChangeAnim::Play(CAMERA_SPRITE cam_spr) {
    constexpr const char* words[] = {"NORMAL", "MIDDLE", "DYNAMIC", "SPIDER"};
    m_txt->SetText(words[cam_spr]);
    StartAnim();
}

void MatchUIGamePlan::Play(int game_plan_type, Color color, const Callback<>& on_finish) {
    auto plan = Palvo::HttpRequest::GetTeamGamePlan(game_plan_type);
    m_txt_game_plan_name->SetText(plan ? plan->name : String(""));
    m_color->SetColor(color);
    StartAnim(on_finish);
}

// ---- Between two places

void MatchUIInterlude::SetTeamInfo(Color color, int emblem_id, bool national_flag) {
    m_color->SetColor(color);
    m_emblem->SetInfo(emblem_id, national_flag);
}

bool MatchUIInterlude::hasCovered() const {
    constexpr float kMiddle = .5f;  // of the animation, when it covers everything
    return !isPlaying() || node().GetComponent<Animator>()->state().normalizedTime >= kMiddle;
}

// ---- Looks

void MatchUITeamShades::Dress() {
    for (int i = 0; i < 4; ++i) {
        Node& shade = plate(*m_shades[i].node(), kWhite, 0);
        shade.Fill();
        shade.SetAnchorMin({float(i) / 4, 0});
        shade.SetAnchorMax({float(i + 1) / 4, 1});
    }
}

void MatchUITextAnim::Dress() {
    put(plate(*m_img_band.node(), kPlate, 0), m_txt);
    m_txt.node()->Fill(8);
}

void MatchUICameraChangeAnim::Dress() {
    constexpr float kSeconds = 1.2f;
    popsUp(node(), kSeconds, kWidens);
    Node& board = dock(box(node(), "Board"), {1, 1}, {-16, -104});
    plate(board, kPlate, 10);
    row(board, {.x = 18, .y = 6});
    put(board, m_txt);
    say(m_txt, 26);
}

void MatchUIGamePlan::Dress() {
    constexpr float kSeconds = 1.8f;
    popsUp(node(), kSeconds, kWidens);
    Node& board = dock(box(node(), "Board"), {.5f, .5f}, {0, 120}, {640, 0});
    plate(board, kDeep);
    row(board, {.right = 24}, 20);
    put(board, m_color);
    Node& texts = column(box(board, "Texts"), {.y = 14}, 0);
    room(texts, {.growX = 1, .growY = 0});
    put(texts, m_txt_title, m_txt_game_plan_name);
    room(*m_color.node(), {.width = 24, .height = 100, .growY = 1});
    say(m_txt_title, 22, kSoft, kLeft, kRegular);
    say(m_txt_game_plan_name, 38, kWhite, kLeft);
}

void MatchUIInterlude::Dress() {
    constexpr float kSeconds = 1;
    auto controller = popUpAnimation(kSeconds);

    // This covers the screen and uncovers it again, in place of the usual coming and going.
    controller->states.first()->pose = unbound([](Node& node, float share) {
        // Comes and goes in a quarter of the time each, and covers everything for three tenths in the middle.
        float covered = std::clamp(1.6f - std::abs(share - .5f) * 4, 0.f, 1.f);
        node.GetComponent<GroupAlpha>()->SetAlpha(covered);
        float size = .6f + share * .8f;
        Node& emblem = *node.child(1);  // m_emblem, the second element
        emblem.SetLocalScale({size, size, 1});
    });
    node().GetOrAddComponent<GroupAlpha>();
    node().GetOrAddComponent<Animator>()->SetController(controller);
    m_color.node()->Fill();
    crest(m_emblem, 260);
    dock(*m_emblem.node(), {.5f, .5f}, {}, {260, 260});
}
