/*
 * Fills and lays out the head of the development hub from a ShowBuilder. PopulateData hands the
 * player to the card, the diagram and the radar, then to four helpers for origin, tactics, growth
 * and buttons. It runs again after a lock, a switch or a return to the hub, so the helpers set
 * both the shown and the hidden state instead of relying on what was there. The figure goes its
 * own way: ChangePlayer walks the old one off, and ShowFigure then puts the next one at the
 * starting place.
 */
#include "scenes/development/BasicInfoSection.h"

#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "chara3d/Sim3DChara.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Kit.h"
#include "model/Context2.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"
#include "model/features/RorizIrodiModel.h"
#include "scenes/players/PlayerStage.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

using namespace HttpRequest;
using namespace engine::kit;

constexpr float kChangeSeconds = .5f;

// Holds until the next PopulateData, which sets the gauge anew.
void BasicInfoSection::ShowExperience(float share) { mExpGauge->SetValue(share); }

// The parent is the Stars row made in Dress, so the captions and the limit break stars vanish
// along with the awakening stars. PopulateData doesn't bring the row back.
void BasicInfoSection::HideStars() { mAwakeStars->node().parent()->SetActive(false); }
void BasicInfoSection::TakeSpareHeight() { room(node(), {.growX = 1, .growY = .5f}); }

void BasicInfoSection::PopulateData(const ShowBuilder& shown) {
    auto& hub = *shown.mSceneBuilder;
    auto& player = shown.mPlayer;

    // A player who belongs to nobody came as mPlayerDetailDisp. He has no place in a squad to show.
    if (hub.mPlayerDetail) {
        mIcon->PopulateData(player);
        constexpr int kFormationOfHisSquad = 0;
        // Whoever has just come from the star challenge has no place in the squad yet.
        bool hidesWhereHePlays = bool(hub.mStarChallengeFinalInfo);
        mPostionsDiagram->Set(player, kFormationOfHisSquad, hidesWhereHePlays);
    } else {
        mIcon->PopulateData(hub.mPlayerDetailDisp);
        mPostionsDiagram->Set(hub.mPlayerDetailDisp);
    }

    mIcon->SetTouchable(false);
    if (auto& photo = hub.mRorizIrodiModel; photo && photo->IconTex) mIcon->SetRorizIrodiPlayerTex(photo->IconTex);

    mRader->SetupPlayer(player);
    mRader->mOnClick = shown.mADev_StatusDetailCb;

    showOrigin(*player);
    showTactics(player);
    showGrowth(shown);
    showButtons(shown);
}

// While clubs are enabled, there are three cases. Club 0 gives the dash and the text for no club;
// a club with an emblem gives that emblem and its name; a club without a known emblem gives
// neither emblem nor dash, only the name line. With clubs disabled, all of these are hidden.
void BasicInfoSection::showOrigin(const SSvPlayerDetail& player) {
    mFlag->SetFlag(player.country);
    mNameTxt->SetText(player.name);
    mCountryNameTxt->SetText(GetCountryName(player.country));

    bool hasClubs = Context2::IsEnableClubTeam();
    int emblem = player.club ? GetClubTeamEmblem(player.club) : 0;  // 0 for an unknown club, too
    String noClub = T("player_detail_club_team_info_none");
    mClubTeamEmblem->SetActive(hasClubs && emblem > 0);
    if (hasClubs && emblem > 0) mClubTeamEmblem->SetInfo(emblem);
    mNoEmblemTxt->SetActive(hasClubs && !player.club);  // a dash; an unknown club leaves the place empty
    mClubNameTxt->SetActive(hasClubs);
    mClubNameTxt->SetText(player.club ? GetClubTeamName(player.club, noClub) : noClub);

    mCareerValTxt->SetActive(PlayerDetailShield::IsShowCareer(player.d_type, player.is_disp_career == 1, player.career));
    mCareerValTxt->SetText(player.career);
}

// Shows his tactics, named by his first ability, which a tap explains.
void BasicInfoSection::showTactics(const Player& player) {
    // Each lookup depends on the one before, so row is set only if tactics and a first ability
    // exist. The name falls back in steps: that of the ability, else that of the tactics, else a
    // dash.
    auto tactics = ExtGetTacticsBase(player);
    auto ability = tactics ? player->abis.get(0) : nullptr;
    auto row = ability ? GetAbilityBase(ability) : nullptr;
    mTacticIcon->UpdateIcon(tactics ? tactics->tactics_id : TacticIcon::None);
    String name = tactics ? tactics->name : String("-");
    if (row) name = row->name;
    mTacticTxt->SetText(name);

    auto& finger = EventListener::Get(*mTacticTxt.node());
    // Both taps are cleared before the early return; otherwise a player without an ability would
    // still open the window of the one shown before him.
    finger.mOnClick = {};
    mTacticIcon->mOnClick = {};
    if (!row) return;

    auto window = New<AthleteDevAbilityDetails::Builder>();
    window->mAbilityId = ability->ability_id();
    window->mIsUnlock = ability->is_unlock() == 1;
    window->mNeedAwakeLevel = ability->need_awake_level();
    mTacticIcon->mOnClick = unbound([window] { window->AddScene(); });
    finger.mOnClick = mTacticIcon->mOnClick;
}

void BasicInfoSection::showGrowth(const ShowBuilder& shown) {
    constexpr int kUsualLimitBreaks = 5;
    auto& hub = *shown.mSceneBuilder;
    auto& player = *shown.mPlayer;
    mIconPos->SetPosDetail(player.pd_id);
    // With rarity 5 after 2 evolutions, 3 stars are gold and 2 get the bonus colour.
    int firstStars = player.rarity - player.evol_cnt;  // each evolution has added one
    mRarityStars->Set("star", {firstStars, kGold}, {player.evol_cnt, kBonus});
    mLvTxt->SetText(T("player_detail_lv", player.lv, player.lv_max));
    mLvTxt->SetColor(hub.isStarChallenge() ? kGold : kWhite);
    mExpGauge->SetActive(hub.mPlayerDetail || hub.isStarChallenge());
    mExpGauge->SetValue(hub.isStarChallenge() ? 1 : PlayerStage::ExperienceShare(player));
    mAwakeStars->Init(player.aw_lv, player.aw_lv_max);

    bool showsBreaks = player.can_lb == 1 || hub.mStarChallengeFinalInfo || shown.mAlwaysShowsLimitBreaks;
    mLimitBreakStars->SetActive(showsBreaks);
    mLimitBreakNoneTxt->SetActive(!showsBreaks);

    // Some screens show stars even of a player who can't break limits: all of them are empty.
    if (player.can_lb == 1) mLimitBreakStars->Init(player.lb_cnt, player.lb_max);
    else mLimitBreakStars->Init(0, kUsualLimitBreaks);
}

void BasicInfoSection::showButtons(const ShowBuilder& shown) {
    EventListener::Get(*m3dModelViewport.node()).mOnClick = shown.m3dModelView;  // shows him alone
    // An empty callback is how the hub says that an action isn't on offer, so the button
    // disappears. The lock has a state in between: with a callback but a uniq_id of 0 it stays in
    // view, disabled.
    mBtnLocked->SetActive(bool(shown.mLockBtnCb));
    bool isOwned = shown.mPlayer->uniq_id != 0;
    mBtnLocked->SetInteractable(isOwned);
    mBtnLocked->SetText(T(shown.mPlayer->f_lock == 1 ? "player_detail_lock_on" : "player_detail_lock_off"));
    mBtnLocked->onClick = shown.mLockBtnCb;
    mNextButton->SetActive(bool(shown.mNextCb));
    mPrevButton->SetActive(bool(shown.mPrevCb));
    mNextButton->onClick = shown.mNextCb;
    mPrevButton->onClick = shown.mPrevCb;
}

constexpr float kStandsAt = .2f;  // metres beside the middle, since there are more panels on one side

void BasicInfoSection::ShowFigure(const Ref<Base::Sim3D::MdlSetting>& figure) {
    m3dModelViewport->Clear();
    // ChangePlayer leaves this transform far off to the side, so it is set back before the next
    // figure appears on it.
    m3dModelViewport->m_AttachTransform()->SetLocalPosition({kStandsAt, 0, 0});
    Present(*m3dModelViewport, figure, kChangeSeconds);
}

Routine BasicInfoSection::ChangePlayer(int direction) {
    constexpr float kWay = 2.4f;  // metres
    // The square makes him start slowly: when share is .5, he has gone 2.4 * .25 = .6 metres and
    // stands at .8 for direction 1, or at -.4 for -1. The steps follow the frame time, so the
    // duration hardly depends on the frame rate. The last position drawn falls a little short of
    // the full way.
    for (float share = 0; share < 1; share += Clock::deltaTime() / kChangeSeconds) {
        float way = float(direction) * kWay * share * share;  // he gets faster and faster
        m3dModelViewport->m_AttachTransform()->SetLocalPosition({kStandsAt + way, 0, 0});
        co_await nextFrame();
    }
}

// ---- Looks

void BasicInfoSection::Dress() {
    constexpr float kCrest = 48;
    column(plate(node()), {.x = 12, .y = 10}, 8);

    Node& names = row(box(node(), "Names"), {}, 10, kLeft);
    room(names, {.height = 56, .growX = 1, .growY = 0});
    put(names, mFlag, mNameTxt, mCareerValTxt, mClubTeamEmblem, mNoEmblemTxt);

    Node& origin = column(box(names, "Origin"), {}, 0, kLeft);
    put(origin, mCountryNameTxt, mClubNameTxt);
    // Two lines of 27 without a gap make 54, which fits the height of 56.
    room(origin, {.width = 180, .height = 56, .growX = 0});
    crest(mFlag, 52);
    crest(mClubTeamEmblem, kCrest);
    say(mNoEmblemTxt, 28, kSoft);
    sized(mNoEmblemTxt, kCrest, kCrest);

    say(mNameTxt, 36, kWhite, kLeft);
    room(*mNameTxt.node(), {.width = 200, .height = 56, .growX = 1});
    say(mCareerValTxt, 20, kGold);
    sized(mCareerValTxt, 70, 30);
    for (auto* line : {&mCountryNameTxt, &mClubNameTxt}) {
        say(*line, 20, kSoft, kLeft, kRegular);
        sized(*line, 180, 27);
    }

    dressStage(box(node(), "Stage"));

    Node& level = row(box(node(), "Level"), {}, 12, kLeft);
    put(level, mIconPos, mRarityStars, mLvTxt, mExpGauge);
    room(level, {.height = 36, .growX = 1, .growY = 0});
    sized(mRarityStars, 190, 30);
    say(mLvTxt, 26);
    sized(mLvTxt, 150, 36);
    room(*mExpGauge.node(), {.width = 150, .height = 24, .growX = 1});
    mExpGauge.node()->GetComponent<Image>()->SetColor(kTroughOnDark);

    Node& stars = row(box(node(), "Stars"), {}, 8, kLeft);
    put(stars, mAwakeTxt, mAwakeStars, mLimitBreakTxt, mLimitBreakStars, mLimitBreakNoneTxt);
    room(stars, {.height = 34, .growX = 1, .growY = 0});
    for (auto* caption : {&mAwakeTxt, &mLimitBreakTxt, &mLimitBreakNoneTxt}) {
        say(*caption, 22, kSoft, kLeft);
        sized(*caption, 135, 32);
    }
    room(*mAwakeStars.node(), {.width = 170, .height = 30, .growX = 1});
    sized(mLimitBreakStars, 170, 30);
}

void BasicInfoSection::dressStage(Node& stage) {
    constexpr float kInset = 10;
    PlayerStage::Place(stage, m3dModelViewport, mIcon, mPostionsDiagram, mRader);
    // The rows above and below have growY 0, so spare height goes to the stage.
    stage.GetComponent<LayoutElement>()->SetFlexible({1, 1});
    put(stage, mBtnLocked, mPrevButton, mNextButton);

    // The 82 is the inset of the lock button (10) plus its height (64) plus a gap of 8, so the
    // plate sits just above that button. These numbers have to change together.
    Node& tactics = plate(dock(box(stage, "Tactics"), {1, 0}, {-kInset, 82}, {230, 64}));
    row(tactics, {.x = 6, .y = 6}, 8, kLeft);
    put(tactics, mTacticIcon, mTacticTxt);
    sized(mTacticIcon, 52, 52);
    say(mTacticTxt, 22, kWhite, kLeft);
    sized(mTacticTxt, 156, 52);
    mTacticTxt->SetCatchesRays(true);  // a tap on it explains the ability
    dock(*mBtnLocked.node(), {1, 0}, {-kInset, kInset}, {230, 64});

    face(mPrevButton, "chevron-left", 64);
    face(mNextButton, "chevron-right", 64);
    dock(*mPrevButton.node(), {0, 0}, {158, kInset}, {64, 64});
    // The 250 clears the lock button, which takes 10 + 230 from the right edge, and leaves a gap
    // of 10.
    dock(*mNextButton.node(), {1, 0}, {-250, kInset}, {64, 64});
}

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
