/*
 * Fills the overlay of a gacha's stage with the facts about one person, and fades it in and out.
 * The stage calls Setup() once, then Play() and SetContent() for each person, and Change() when he
 * has to go. OnFrame() does the fading and, when nothing is to be seen any more, runs the callback
 * given to Change(), by which the stage brings the next person. The base class holds what players
 * and managers have in common, and the derived classes add their own panels and extend Dress().
 */
#include "scenes/gacha/Banner2D.h"

#include "api/ColorDef.h"
#include "api/Gacha.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/Clock.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/Context2.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"
#include "scenes/gacha/DetailWidgets.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::Gacha {

using namespace HttpRequest;
using namespace engine::kit;

void Banner_2D_Base::Setup(int count, const Callback<>& detailCb) {
    // One mark for each person on stage. SetPerson() later moves the cursor among them by the same
    // index.
    mIndicator->CreateCursor(count);
    mDetailBtnPi->onClick = bind(this, [this, detailCb] {
        if (mIsIn) detailCb();  // not while one person gives way to the next
    });
}

// Up to five stars are gold and still. With six, all of them are pink and they sparkle. A manager
// without data comes through here as well, with no name and no stars.
void Banner_2D_Base::SetPerson(const String& name, int rarity, int country, int idx) {
    constexpr int kRarest = 6;
    constexpr Color kPink = kRarities[4];  // the last of them, for what is rarest
    mNameTxt->SetText(name);
    mRarity->Set("star", {rarity, rarity >= kRarest ? kPink : kGold});
    mRarity->SetSparkle(rarity >= kRarest);
    mNationalFlag->SetFlag(country);
    mIndicator->SetCursor(idx);
}

// The fade goes on from wherever mShown is, so there is no jump if the overlay is still partly
// visible.
void Banner_2D_Base::Play() {
    mIsIn = true;
    SetActive(true);
}

// From here until `gone` runs, IsChanging() is true, and the stage refuses another change. Without
// that test a second call would replace the first callback.
void Banner_2D_Base::Change(const Callback<>& gone) {
    mIsIn = false;
    mExitCb = gone;
}

void Banner_2D_Base::OnFrame() {
    constexpr float kFade = .3f;
    // A whole fade takes .3 seconds at any frame rate: a frame of .03 seconds moves the value by
    // .1, so ten of them are needed. The clamp makes it end at exactly 0, which the test below
    // relies on.
    mShown = std::clamp(mShown + (mIsIn ? 1 : -1) * Clock::deltaTime() / kFade, 0.f, 1.f);
    node().GetComponent<GroupAlpha>()->SetAlpha(mShown);
    if (mShown > 0) return;

    // Emptied first, so that IsChanging() is over when the next person comes.
    auto gone = std::exchange(mExitCb, {});
    gone();
}

// ---- Players

void Gacha3DBanner_2D::SetContent(const SSvGacha& gacha, int idx) {
    // The index fits because the stage has already taken the entries without a player out of this
    // very list.
    auto& info = *gacha.disp_player_list[idx];
    auto& player = info.player;
    SetPerson(player->name, player->rarity, player->country, idx);
    // 0 stands for no emblem: either club teams are switched off or the player has no club.
    int emblem = Context2::IsEnableClubTeam() && player->club ? GetClubTeamEmblem(player->club) : 0;
    mClubTeamEmblem->SetActive(emblem > 0);
    if (emblem > 0) mClubTeamEmblem->SetInfo(emblem);
    mIconPos->SetPosDetail(player->pd_id);
    mTacticIcon->UpdateIcon(player->tact_attr);
    mPosDiagram->Set(player);
    mEvalRader->SetupGachaPlayer(player_evaluation(player), player->pl_gr_sc);
    SetPlayStyle(*player);
    SetSkill(info.view_skill_id);
    // The panel goes away as a whole without a bonus. Otherwise each bonus gets a logo from the
    // two slots.
    mBonusGo->SetActive(!player->bonus.empty());
    FillSlots(mBonusEmblems, player->bonus, [](RawImage& logo, SSvBonusRate& bonus) { LoadAsync(logo, bonus.img + ".png"); });
}

void Gacha3DBanner_2D::SetPlayStyle(const SSvPlayerDetailDisplay& player) {
    auto style = ExtGetPlayStyle(player.ps_id);
    mPlayStylePanelGo->SetActive(bool(style));
    // The texts of the person before may still be in the hidden panel, which does no harm as long
    // as it stays hidden.
    if (!style) return;
    mPlaystyleIcon->UpdateContents(player.ps_id, player.ps_m_lv);
    bool wasLimitBreak = player.lb_cnt > 0;  // which gives his style another name
    mPlaystyleTypeName->SetText(PlayStyleName(style, wasLimitBreak));
    // The strip beside the icon and the name of the style share the colour of the position that
    // the style belongs to.
    Color ofPosition = ColorDef::GetPosColor(GetBase3_Posid(player.ps_id));
    mPlaystyleTypeName->SetColor(ofPosition);
    mPlayStyleColor->SetColor(ofPosition);
    mPlaystyleName->SetText(T("player_detail_skill_line", style->group_name));
}

void Gacha3DBanner_2D::SetSkill(int skillId) {
    auto skill = GetSkill(skillId);
    mSkillPanelGo->SetActive(bool(skill));
    if (!skill) return;
    mSkillNameTxt->SetText(skill->name);
    // The description runs past in a single line, so its line breaks become spaces.
    mSkillDescTxtScroll->Set(skill->info.replace("\n", " "));
    // Has to come after the text is set and the panel switched on, since both are measured. When
    // the text fits, the result is 0 and the old duration stays as it is.
    float duration = SkillScrollDuration();
    if (duration > 0) mSkillDescTxtScroll->duration = duration;
}

float Gacha3DBanner_2D::SkillScrollDuration() const {
    constexpr float kUnitsPerSecond = 150, kLeast = 4;
    float width = mSkillDescTxtScroll->preferredWidth();
    // The panel is tested first, because a hidden one may still hold the long text of somebody
    // before.
    bool scrolls = mSkillPanelGo->active() && width > mSkillDescTxtScroll.node()->rect().width;
    // A text 900 wide takes 900 / 150 = 6 seconds. One of 450 would take 3 and is slowed down to
    // 4.
    return scrolls ? std::max(width / kUnitsPerSecond, kLeast) : 0;
}

float Gacha3DBanner_2D::SkillScrollLoopSec() const {
    float duration = SkillScrollDuration();
    // The delay counts twice, before and after the run. With 6 seconds of running and a delay of
    // 1, the loop takes 8.
    return duration > 0 ? duration + 2 * mSkillDescTxtScroll->delay : 0;
}

// ---- Managers

void ManagerBanner_2D::SetContent(const SSvGacha& gacha, int idx) {
    auto row = ExtGetBase(gacha.disp_headcoach_list[idx]);
    mManagerAbilityList->SetActive(bool(row));
    constexpr int kNoStars = 0, kNoCountry = -1;
    // Clears the facts of the person before, but still moves the cursor to this index.
    if (!row) return SetPerson("", kNoStars, kNoCountry, idx);
    SetPerson(row->name, row->rarity, row->country, idx);
    mManagerAbilityList->SetContent(*row);
}

// ---- Looks

void Banner_2D_Base::Dress() {
    // Matches mShown, which starts at 0. OnFrame() looks for this component in each frame, so it
    // has to be added here.
    node().AddComponent<GroupAlpha>()->SetAlpha(0);
    dock(*mRarity.node(), {0, 1}, {4, -144}, {200, 36});
    dock(*mNameTxt.node(), {0, 1}, {4, -32}, {540, 56});  // between the floodlights and the head
    say(mNameTxt, 40, kWhite, kLeft);
    mNameTxt->SetMargin({16, 2});
    mNameTxt->SetRadius(kRound);

    Node& icons = row(*mIconRow.node(), {}, 8, kLeft);
    dock(icons, {0, 1}, {4, -92}, {290, 48});
    put(icons, mNationalFlag);
    sized(mNationalFlag, 63, 42);

    dock(*mDetailBtnPi.node(), {1, 1}, {0, -4}, {150, 64});
    Detail::Darken(*mDetailBtnPi);
    dock(*mIndicator.node(), {.5f, 0}, {}, {200, 24});
}

void Gacha3DBanner_2D::Dress() {
    constexpr float kPanel = 84, kFoot = 30;
    constexpr float kAbovePanels = kFoot + kPanel + kGap;
    // Comes first, as it makes a row of mIconRow and puts the flag in it. The icons added next
    // follow the flag: 63 + 48 + 76 + 48 and three gaps of 8 make 259 of the 290 available.
    Banner_2D_Base::Dress();
    put(*mIconRow.node(), mClubTeamEmblem, mIconPos, mTacticIcon);
    sized(mClubTeamEmblem, 48, 48);
    sized(mIconPos, 76, 40);
    sized(mTacticIcon, 48, 48);
    dock(*mPosDiagram.node(), {0, 0}, {0, kAbovePanels}, {130, 170});

    Node& chart = card(box(node()));
    column(chart, {.x = 6, .y = 6}, 0);
    dock(chart, {1, 0}, {0, kAbovePanels}, {212, 260});
    put(chart, mEvalRader, mMaxTxt);
    // The card would otherwise catch swipes that are meant for the stage beneath it.
    chart.GetComponent<Image>()->SetCatchesRays(false);
    sized(mEvalRader, 200, 212);
    say(mMaxTxt, 20, kFaint);

    Node& panels = row(box(node()), {}, 8);
    // Both panels fit side by side: 320 + 8 + 380 = 708.
    dock(panels, {.5f, 0}, {0, kFoot}, {710, kPanel});
    put(panels, mPlayStylePanelGo, mSkillPanelGo);

    Node& playStyle = row(plate(*mPlayStylePanelGo.node()), {.x = 10, .y = 6}, 8, kLeft);
    room(playStyle, {.width = 320, .height = kPanel, .growX = 1});
    put(playStyle, mPlayStyleColor, mPlaystyleIcon);
    sized(mPlayStyleColor, 6, 64);
    mPlayStyleColor->SetShape({.radius = 3});
    sized(mPlaystyleIcon, 64, 64);
    Node& names = column(box(playStyle), {}, 0, kLeft);
    room(names, {.width = 100, .growX = 1});
    put(names, mPlaystyleTypeName, mPlaystyleName);
    say(mPlaystyleTypeName, 26, kWhite, kLeft);
    say(mPlaystyleName, 20, kSoft, kLeft, kRegular);

    Node& skill = column(plate(*mSkillPanelGo.node()), {.x = 14, .y = 6}, 0, kLeft);
    room(skill, {.width = 380, .height = kPanel, .growX = 1});
    put(skill, mSkillNameTxt, mSkillDescTxtScroll);
    say(mSkillNameTxt, 26, kGold, kLeft);
    mSkillDescTxtScroll->SetStyle(text(20, kWhite, kLeft));

    Node& bonus = row(plate(*mBonusGo.node(), kBonus), {.x = 10, .y = 4}, 6);
    dock(bonus, {1, 1}, {0, -100}, {0, 52});
    put(bonus, mBonusTxt, mBonusEmblems[0], mBonusEmblems[1]);
    say(mBonusTxt, 20);
    for (int i = 0; i < 2; ++i) sized(mBonusEmblems[i], 44, 44);
}

void ManagerBanner_2D::Dress() {
    Banner_2D_Base::Dress();
    // Stands at the same height and is as wide as the row of panels that a player has.
    dock(*mManagerAbilityList.node(), {.5f, 0}, {0, 30}, {710, 0});
}

}  // namespace Palvo::Scenes::Gacha
