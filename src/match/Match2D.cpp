#include "match/Match2D.h"

#include "api/MasterPlayer.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/space/Particles.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "match/effects/MatchEffect.h"
#include "matchcore/Colors.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/Pitch.h"
#include "model/ext/Abilities.h"
#include "model/ext/Lookups.h"
#include "ui/LoadAsync.h"

#include <bit>

WIDGET(MatchPitch2D)
WIDGET(MatchPlayer2D)

using namespace engine::kit;
using namespace Pitch;

namespace {

constexpr Vec2 kPicture = {36.7f, 56.7f};  // metres that a pitch's picture shows
constexpr float kMarkerSize = 38;
constexpr float kCombinationShown = 1.6f, kCombinationPops = .3f;  // seconds

using engine::Emission;
constexpr Emission kGlow = {.burst = 1,
    .rate = 3,
    .duration = 1.2f,
    .life = {.7f, .7f},
    .size = {kMarkerSize, kMarkerSize},
    .growth = 4.5f,
    .fadeIn = 0,
    .fadeOut = 1,
    .colors = {kGold, kGold, kGold}};
constexpr Emission kRays = {.burst = 24,
    .rate = 50,
    .duration = 1.3f,
    .facing = Emission::Along,
    .life = {.35f, .6f},
    .scatter = 420,
    .drag = 2,
    .size = {2.5f, 4},
    .stretch = 9,
    .colors = {kGold, kWhite, kGold}};

// Around the marker of a highlight's player. It destroys its node when it is over.
class HighlightSparks : public engine::Visual {
public:
    void OnFrame() override {
        for (auto& stream : mStreams) stream.advance(Clock::deltaTime());
        if (std::ranges::none_of(mStreams, &engine::ParticleStream::playing)) node().Destroy();
    }
    void Draw(engine::DrawList& list) const override {
        for (auto& stream : mStreams) stream.drawFlat(list);
    }

private:
    engine::ParticleStream mStreams[2] = {engine::ParticleStream(kGlow), engine::ParticleStream(kRays)};
};

// A part of the pitch that lights up.
struct PitchFlash : MatchUIPopBase {
    void Dress() override {}  // looks like the template that it is cloned from
};

}  // namespace

// ---- A player

void MatchPlayer2D::Setup(int number, Color color) {
    if (m_no == number) return;
    m_no = number;
    m_no_text->SetText(Format::number(int64_t(number)));
    m_img_team_color->SetColor(color);
}

void MatchPlayer2D::SetKeyman(int type, bool isKeyman) {
    constexpr int kDefence = 2;
    mIsKeyman[type - 1] = isKeyman;
    (type == kDefence ? *m_def_keyman_image : *m_keyman_image).SetActive(isKeyman);

    // Who is a key man of both is coloured as one of the attack.
    auto& [isOfAttack, isOfDefence] = mIsKeyman;
    m_no_text->SetColor(isOfAttack ? kKeyman[0] : isOfDefence ? kKeyman[1] : kWhite);
}

void MatchPlayer2D::SetDebuffEffect(int level) {
    constexpr int kBytes = 3;  // of one triangle
    m_debuff->SetText(std::string("▼▼▼").substr(0, size_t(kBytes * std::min(level, 3))));
}

void MatchPlayer2D::SetZevori() {
    constexpr Vec2 kMiddle = {.5f, .5f}, kNoOffset = {}, kSize = {kMarkerSize, kMarkerSize};
    Node& sparks = dock(box(node(), "Highlight"), kMiddle, kNoOffset, kSize);
    sparks.SetSiblingIndex(0);
    sparks.AddComponent<HighlightSparks>();
}

void MatchPlayer2D::SetCombinationAbiEffect() {
    StopRoutine("ExecCombinationAbiEffect");
    StartRoutine("ExecCombinationAbiEffect", ExecCombinationAbiEffect());
}

// A badge pops up over him, and fades.
Routine MatchPlayer2D::ExecCombinationAbiEffect() {
    mCombinationAbiObj->SetActive(true);
    for (float time = 0; time < kCombinationShown; time += Clock::deltaTime()) {
        float toCome = 1 - std::min(time / kCombinationPops, 1.f);  // from 1 to 0 while it pops up
        float size = 1 + 1.5f * toCome * toCome;                    // begins large, and shrinks to its own size
        mCombinationAbiObj->node().SetLocalScale({size, size, 1});
        float going = (kCombinationShown - time) / kCombinationPops;  // below 1 while it fades
        mCombinationAbiObj->node().GetOrAddComponent<GroupAlpha>()->SetAlpha(std::min(1 - toCome, going));
        co_await nextFrame();
    }
    mCombinationAbiObj->SetActive(false);
}

// ---- The pitch

void MatchPitch2D::Draw(engine::DrawList& list) const {
    if (texture()) return RawImage::Draw(list);
    Rect all = node().rect();
    float metre = all.width / kPicture.x;  // in canvas units
    // From metres around the middle of the pitch, where the node has its zero.
    auto area = [&](float x0, float z0, float x1, float z1) {
        return Rect{x0 * metre, z0 * metre, (x1 - x0) * metre, (z1 - z0) * metre};
    };

    constexpr Color line = {1, 1, 1, .75f};
    auto drawFrame = [&](const Rect& part, float radius = 0) {
        constexpr float kLineWidth = 3;
        list.border(part, line, radius, kLineWidth);
    };

    list.fill(all, kGrassStripe);
    constexpr int kStripes = 12;  // of mown grass, every other one lighter
    float stripe = all.height / kStripes;
    for (int i = 0; i < kStripes; i += 2) list.fill({all.x, all.y + stripe * float(i), all.width, stripe}, {1, 1, 1, .06f});

    // The touch lines and goal lines, the halfway line, and the centre circle.
    drawFrame(area(-PALVO_PITCH_X, -PALVO_PITCH_Z, PALVO_PITCH_X, PALVO_PITCH_Z));
    list.fill(area(-PALVO_PITCH_X, -.1f, PALVO_PITCH_X, .1f), line);
    drawFrame(area(-kCircleRadius, -kCircleRadius, kCircleRadius, kCircleRadius), kCircleRadius * metre);

    // Both penalty areas and goal areas.
    for (float side : {-1.f, 1.f}) {
        float goal = side * PALVO_PITCH_Z;
        float penalty = side * PALVO_PENALTY_AREA_Z;
        float keeper = side * PALVO_GOAL_AREA_Z;
        drawFrame(area(-PALVO_PENALTY_AREA_X, std::min(goal, penalty), PALVO_PENALTY_AREA_X, std::max(goal, penalty)));
        drawFrame(area(-PALVO_GOAL_AREA_X, std::min(goal, keeper), PALVO_GOAL_AREA_X, std::max(goal, keeper)));
    }
}

Match2DController* Match2DController::Create(Node& hud) {
    auto* made = CreateFromTemplate<Match2DController>("Prefabs/FootballMatch2D/pitch", Look::Panel, &hud);
    made->node().GetComponent<Canvas>()->SetSortingOrder(-1);
    return made;
}

void Match2DController::Load(MatchManager_Core& match, const MatchTeamColors& colors, const String& pitchPicture) {
    m_match_manager_2d = &match;
    mColors = colors;
    LoadAsync(*m_pitch, pitchPicture);
    for (auto& team : m_player)
        for (auto& player : team) player = m_player_template.Clone(m_2d_parent);

    // Last, so that they lie over the players.
    m_black.node()->SetParent(m_2d_parent);
    m_ball.node()->SetParent(m_2d_parent);
    fit();
}

// Fits the pitch into the screen. On a wide screen it lies on its side.
void Match2DController::fit() {
    constexpr float kMargins = 20;  // left and right together
    Vec2 room = {node().rect().width - kMargins, node().rect().height};
    mIsWide = room.x > room.y;
    float above = 104;                  // for the score
    float below = mIsWide ? 176 : 320;  // for the commentary
    room.y -= above + below;

    Vec2 picture = mIsWide ? Vec2{kPicture.y, kPicture.x} : kPicture;
    m_pitch_rate = std::min(room.x / picture.x, room.y / picture.y);

    Vec2 middle = {0, (below - above) / 2};  // of the room between score and commentary
    m_2d_parent->SetAnchoredPosition(middle);
    m_pitch->node().SetSizeDelta(kPicture * m_pitch_rate);
    m_pitch->node().SetAnchoredPosition(middle);
    m_pitch->node().SetLocalEulerAngles({0, 0, mIsWide ? -90.f : 0});
}

Vec2 Match2DController::placeOf(Vec3 at) const { return (mIsWide ? Vec2{at.z, -at.x} : Vec2{at.x, at.z}) * m_pitch_rate; }

MatchPlayer2D* Match2DController::playerAt(MTC_TEAM_SIDE team, int ridx) const {
    return uint32_t(team) < 2 && uint32_t(ridx) < TEAM_DATA::kRegulars ? m_player[team][ridx].get() : nullptr;
}

void Match2DController::DrawUpdate() {
    fit();  // the window may have another size

    // Markers and ball are smaller on a small pitch.
    constexpr float kFullSizeRate = 16;  // canvas units for a metre
    float size = std::min(m_pitch_rate / kFullSizeRate, 1.f);
    Vec3 scale = {size, size, 1};
    m_ball->node().SetLocalScale(scale);
    m_ball->node().SetAnchoredPosition(placeOf(m_match_manager_2d->getWorkBall().position));

    for (MTC_TEAM_SIDE side : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY}) {
        const TEAM_DATA& team = *m_match_manager_2d->GetTeamData(side);
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            MatchPlayer2D& player = *m_player[side][ridx];
            bool isInPitch = team.isInPitch(ridx);
            player.SetActive(isInPitch);
            if (!isInPitch) continue;
            player.Setup(team.GetRegularPlayerData(ridx)->uni_num, mColors.of(side));
            player.node().SetAnchoredPosition(placeOf(m_match_manager_2d->getWorkPlayer(side, ridx)->position));
            player.node().SetLocalScale(scale);
            for (int type : {1, 2}) player.SetKeyman(type, team.key_player_ridx[size_t(type - 1)] == ridx);
        }
    }
}

void Match2DController::Disable2DDraw() { m_2d_parent->SetActive(false); }

// ---- Effects

void Match2DController::SetZevoriPlayer(MTC_TEAM_SIDE team, int ridx) {
    MatchPlayer2D* player = playerAt(team, ridx);
    if (!player) return;
    m_black->SetActive(true);

    // In this order they go to the front: the ball and he lie over the dark.
    for (Node* node : {m_black.node(), m_ball.node(), &player->node()}) node->SetSiblingIndex(m_2d_parent->childCount() - 1);
    player->SetZevori();
}

void Match2DController::EndZevoriPlayer() { m_black->SetActive(false); }

void Match2DController::SetSkillPlayer(MTC_TEAM_SIDE team, int ridx, int skill_id) {
    MatchPlayer2D* player = playerAt(team, ridx);
    auto skill = Palvo::HttpRequest::GetSkill(skill_id);
    if (!player || !skill) return;
    int effect = skill->eff_own;  // the one that is seen at the player himself
    if (effect <= 0) return;
    mExecSkillEffectCbList.push_back(bind(player, [player, effect] {
        Node* marker = &player->node();
        MatchEffect::SetEffect({.id = effect, .category = MatchEffect::MAIN_EFF, .target = marker, .parent = marker});
    }));
}

void Match2DController::ExecSkillEffectCb() {
    for (auto& start : std::exchange(mExecSkillEffectCbList, {})) start();
}

void Match2DController::PlayCombinationAbilityEffect(MTC_TEAM_SIDE team, int ridx) {
    if (MatchPlayer2D* player = playerAt(team, ridx)) player->SetCombinationAbiEffect();
}

void Match2DController::PlayDebuffEffect(MTC_TEAM_SIDE team, const Array<int>& weakenedBy) {
    for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
        int abilities = std::popcount(uint32_t(weakenedBy.get(ridx)));
        if (MatchPlayer2D* player = playerAt(team, ridx)) player->SetDebuffEffect(abilities);
    }
}

void Match2DController::PlayLaneEffect(MTC_TEAM_SIDE team, int abilityId) {
    // The left edge of each lane, as a share of the pitch's width. Lanes count from 1: centre, left, right.
    constexpr float lefts[] = {0, 1 / 3.f, 0, 2 / 3.f};
    int lane = Palvo::HttpRequest::GetLaneTypeFromId(abilityId);
    if (lane > 0 && lane < 4) light(team, {lefts[lane], 0, 1 / 3.f, 1});
}

void Match2DController::PlayAreaEffect(MTC_TEAM_SIDE team, int area) {
    if (area > 0 && area < 4) light(team, {0, float(area - 1) / 3, 1, 1 / 3.f});
}

// `share` is measured as the team sees its half: from its left, and from its own goal line.
void Match2DController::light(MTC_TEAM_SIDE team, Rect share) {
    constexpr float kAlpha = .4f;  // the lines of the pitch can still be seen through two or three lights
    bool isLeft = m_match_manager_2d->getWorkMatch().getCurrentPositionSide(team) == MTC_POSITION_SIDE_LEFT;
    // From a share to the screen. The team on the left defends the goal at -z; for the other one, all is turned round.
    auto at = [&](float x, float y) {
        float across = std::lerp(-PALVO_PITCH_X, PALVO_PITCH_X, x);  // from one touch line to the other
        float along = std::lerp(-PALVO_PITCH_Z, 0.f, y);             // from the goal line to the halfway line
        Vec3 place = {across, 0, along};
        return placeOf(isLeft ? place : place * -1);
    };
    Vec2 a = at(share.x, share.y);
    Vec2 b = at(share.right(), share.top());

    Node* flash = m_effect_template->Clone(m_2d_parent);
    flash->SetSiblingIndex(0);
    flash->SetAnchoredPosition((a + b) * .5f);
    flash->SetSizeDelta({std::abs(a.x - b.x), std::abs(a.y - b.y)});
    flash->GetComponent<Image>()->SetColor(CopyColorWithAlpha(mColors.of(team), kAlpha));

    flash->AddComponent<PitchFlash>()->StartAnim(unbound([ended = Handle<Node>(flash)] {
        if (ended) ended->Destroy();
    }));
}

// ---- Looks

void MatchPlayer2D::Dress() {
    node().SetSizeDelta({kMarkerSize, kMarkerSize});
    m_img_team_color.node()->Fill();
    paint(*m_img_team_color.node(), kWhite, {.radius = kMarkerSize / 2, .border = 2.5f, .borderColor = kWhite})
        .SetCatchesRays(false);

    constexpr Vec2 kMiddle = {.5f, .5f}, kAbove = {0, kMarkerSize}, kSize = {kMarkerSize, kMarkerSize};
    dock(*mCombinationAbiObj.node(), kMiddle, kAbove, kSize);
    paint(*mCombinationAbiObj.node(), kGood,
        {.radius = kMarkerSize / 2, .border = 2, .borderColor = kWhite, .icon = "link", .iconShare = .6f, .iconColor = kWhite})
        .SetCatchesRays(false);
    hide(mCombinationAbiObj);

    m_no_text.node()->Fill(4);
    say(m_no_text, 22);
    outline(m_no_text);  // a white kit, or a key man's colour, would swallow it

    // A star at his upper right corner for a key man of the attack, a shield at the left one for one of the defence.
    constexpr Vec2 kSignSize = {22, 22};
    dock(*m_keyman_image.node(), {1, 1}, {12, 10}, kSignSize);
    dock(*m_def_keyman_image.node(), {0, 1}, {-12, 10}, kSignSize);
    paint(*m_keyman_image.node(), kNothing, {.icon = "star", .iconShare = 1, .iconColor = kKeyman[0]}).SetCatchesRays(false);
    paint(*m_def_keyman_image.node(), kNothing, {.icon = "shield", .iconShare = 1, .iconColor = kKeyman[1]})
        .SetCatchesRays(false);
    hide(m_keyman_image);
    hide(m_def_keyman_image);

    // The triangles that say how much he is weakened stand over his upper edge.
    constexpr Vec2 kUpperEdge = {.5f, 1}, kOver = {0, 22}, kThreeTriangles = {60, 22};
    dock(*m_debuff.node(), kUpperEdge, kOver, kThreeTriangles);
    say(m_debuff, 16, kBadOnDark);
}

void Match2DController::Dress() {
    plate(node(), kGrassEdge, 0);
    for (Node* centred : {m_pitch.node(), m_2d_parent.node()}) {
        centred->SetAnchorMin({.5f, .5f});
        centred->SetAnchorMax({.5f, .5f});
    }

    plate(*m_black.node(), {0, 0, 0, .55f}, 0);
    m_black.node()->SetSizeDelta({4000, 4000});  // larger than any screen
    m_ball.node()->SetSizeDelta({18, 18});
    m_ball->SetShape({.radius = 9, .border = 2, .borderColor = Color::hex(0x222222)});
    m_ball->SetColor(kWhite);

    plate(*m_effect_template.node(), kWhite, 10);
    constexpr float kFlash = 1.6f;  // seconds
    popsUp(*m_effect_template.node(), kFlash);
    hide(m_black);
    hide(m_effect_template);
}
