/*
 * Fills the panels of a result screen from the match model, and lays them out. ResultStage::Show
 * drives the upper part: title, difficulty and score first, then the outcome as a large word with
 * its jingle, if the caller wants it announced. The jingle's channel is the one piece of state
 * kept between calls: PlayJingle sets it, OnFrame clears it, and OnDestroy stops what is still
 * playing. The best player and the list of events are filled by calls of their own.
 */
#include "scenes/match/ResultPanels.h"

#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MatchModel.h"
#include "api/MatchTeam.h"
#include "engine/Format.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Palette.h"
#include "engine/ui/Table.h"
#include "framework/sound/SE.h"
#include "model/ext/Lookups.h"
#include "model/features/MatchModels.h"
#include "scenes/match/ResultFlow.h"
#include "shell/match/MatchUtil.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "ui/Moves.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::MatchResult {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

constexpr int kHome = 1, kAway = 2;  // sides, as the server tells them

// Works in two steps. The nickname is set first and is all that an unrated player gets; the full
// name, emblem, position and rating follow once a score has been found.
void ManOftheMatch::Set(const MatchResultModel& match) {
    auto& best = match.momPlayer;
    SetActive(bool(best));
    if (!best) return;
    bool isHome = best->team_side == kHome;
    bool isNational = ShowsFlags(match.sceneMode);
    auto& scores = isHome ? match.playerScoreListHome : match.playerScoreListAway;
    // A player is identified by position and by index within that position, and searched for only
    // in the list of the player's own side.
    auto* score = scores.find([&](auto& one) { return one->pos_id == best->pos_id && one->pos_idx == best->pos_idx; });
    auto nickname = GetNickname(best->synonym_id);
    mNameTxt->SetText(nickname ? nickname->name : String(""));

    // More is known only of those who have been rated.
    mEmblemPi->SetActive(bool(score));
    mPosIconPi->SetActive(bool(score));
    mEvalPtTxt->SetActive(bool(score));
    if (!score) return;

    auto& team = isHome ? match.teamInfoHome : match.teamInfoAway;
    mEmblemPi->SetInfo(team->emblem_country_id, isNational, team->is_emblem_outline == 1);
    mNameTxt->SetText(nickname ? (*score)->name + " " + nickname->name : (*score)->name);
    mPosIconPi->SetPosDetail((*score)->pos_id);
    mEvalPtTxt->SetText(Format::text("{0:f1}", float((*score)->score) / 10));  // 65 is a rating of 6.5
}

void ResultHistoryCell::SetHistory(const SSvMatchResultHistory& event) {
    constexpr int kNoSign = 0;
    bool isHome = event.team_side == kHome;
    bool isAway = event.team_side == kAway;
    mTimeTxt->SetText(T("league_result_time", event.time));
    const String blank = " ";  // unlike "", it is as high as a line
    mHomeTxt->SetText(isHome ? event.name : blank);
    mAwayTxt->SetText(isAway ? event.name : blank);
    // The side that has no part in the event gets a blank name and no sign, so both halves of the
    // row are always written.
    mHomeSp->Set(isHome ? event.type : kNoSign);
    mAwaySp->Set(isAway ? event.type : kNoSign);

    // Without a sign, the other side has a white square. It is made invisible, and still keeps the columns in line.
    auto& unused = isHome ? mAwaySp : mHomeSp;
    unused->SetColor(palette::kNothing);
}

void ResultHistory::Show(const Array<Ref<SSvMatchResultHistory>>& history, const Callback<>& onGoal) {
    mNoItemWarningGo->SetActive(history.empty());
    for (auto& event : history) {
        ResultHistoryCell* row = mPrefabGo.Clone();
        row->SetHistory(*event);
        // Only goals react to a tap, and only if the caller has passed a callback. Other rows
        // don't have their image set to catch touches.
        if (event->type != GameDef::MATCH_PLAYHISTORY_TYPE_GOAL || !onGoal) continue;
        row->node().GetComponent<Image>()->SetCatchesRays(true);
        EventListener::Get(row->node()).mOnClick = onGoal;
    }
}

// ---- How it has ended

void ResultEffect::Announce(int outcome) {
    // In the order of Outcome, as are the labels in mWords. Index 0 stands for Won, so an outcome
    // of 2 (Lost) shows mWords[1] and hides the other two.
    constexpr const char* kWords[] = {"league_result_win", "league_result_lose", "league_result_draw"};
    constexpr float kDelay = .2f;
    // Without a known outcome there is no fade, and the panel stays hidden as ResultStage::Show
    // has left it.
    if (outcome < Won || outcome > Drawn) return;
    for (int i = 0; i < mWords.size(); ++i) {
        mWords[i]->SetText(T(kWords[i]));
        mWords[i]->SetActive(i + Won == outcome);
    }
    DaskExtensions::AlphaIn(node(), kDelay);
}

void ResultStage::Show(const MatchResultModel& match, bool announcesOutcome) {
    ShowDifficulty(*mDifficultLbl, match);
    mMatchTtlTxt->SetText(Shared::MatchUtil::GetMatchName(match));

    mMatchScore->Show(match);

    // Hidden first, so that a result shown without an announcement has no word over its score.
    mResultEffect->SetActive(false);
    if (!announcesOutcome) return;
    mResultEffect->Announce(match.matchResult);
    PlayJingle(match.matchResult);
}

void ResultStage::PlayJingle(int outcome) {
    // The outcome itself is the number of the jingle, so the values of Outcome can't be changed
    // without the sounds. An unknown outcome plays nothing and leaves the channel as it was.
    if (outcome >= Won && outcome <= Drawn) mJingleChannel = Sound::PalvoSound::Play(AbName::SE::MatchResult, outcome);
}

// After the jingle, its channel belongs to other sounds.
void ResultStage::OnFrame() {
    if (Sound::PalvoSound::GetStat(mJingleChannel) == SoundSource::Status::PlayEnd) mJingleChannel = -1;
}

void ResultStage::OnDestroy() {
    // Runs only for a jingle that OnFrame hasn't yet seen end. Channel 0 counts as a real one.
    if (mJingleChannel >= 0) RORUR::Sound::SE::Player::Stop(mJingleChannel);
}

// ---- Looks

constexpr float kSign = 36, kTime = 84, kColumnGap = 8;

void ResultHistoryTitles::Dress() {
    using namespace engine::kit;
    // 84 + 2 * (36 + 8) = 172, which is as wide as sign, gap, time, gap and sign in the rows
    // below. The headings stay above their columns only while both use these constants.
    constexpr float kThreeColumns = kTime + 2 * (kSign + kColumnGap);  // the time, with a sign at each side
    tableRow(node(),
        {{.element = mHomeLblTxt, .align = kLeft}, {mTimeLblTxt, kThreeColumns}, {.element = mAwayLblTxt, .align = kRight}},
        kHeadings);
}

void ResultHistoryCell::Dress() {
    using namespace engine::kit;
    // The names have no fixed width: they share what the signs and the time leave over, in equal
    // parts, which keeps the time in the middle.
    tableRow(node(), {{.element = mHomeTxt, .align = kLeft}, {mHomeSp, kSign}, {mTimeTxt, kTime}, {mAwaySp, kSign},
                         {.element = mAwayTxt, .align = kRight}});
    sized(mHomeSp, kSign, kSign);
    sized(mAwaySp, kSign, kSign);

    // A long name takes two lines, and its row is as high as they are.
    for (Node* name : {mHomeTxt.node(), mAwayTxt.node()}) room(*name, {.width = 0, .growX = 1});
}

void ResultEffect::Dress() {
    using namespace engine::kit;
    // One colour for each label, in the order won, lost, drawn.
    const Color colors[] = {kGold, kAccent, kSoft};
    column(node());
    for (int i = 0; i < mWords.size(); ++i) {
        shout(mWords[i], 104, colors[i]);
        room(*mWords[i].node(), {.height = 124, .minHeight = 124, .growX = 1});
    }
}

void ResultStage::Dress() {
    using namespace engine::kit;
    column(plate(node()), {.top = 12, .bottom = 16}, 2);
    put(row(box(node())), mDifficultLbl, mMatchTtlTxt);
    put(column(box(node()), {}, 2), mResultEffect, mMatchScore);
    mMatchTtlTxt->SetStyle(text(26, kSoft, kCenter, kBold));
    mMatchScore->Enlarge(kSoft);
}

}  // namespace Palvo::Scenes::MatchResult
