// What the bars on top say.
#include "api/ByMode.h"
#include "api/Club.h"
#include "api/EventNurture.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "common/Time.h"
#include "engine/Clock.h"
#include "engine/ui/Kit.h"
#include "framework/scene/Manager.h"
#include "framework/sound/SE.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Cards.h"
#include "model/ext/Countdown.h"
#include "model/ext/Numbers.h"
#include "model/open/Details.h"
#include "model/open/Dialog.h"
#include "model/open/Players.h"
#include "shell/Header.h"
#include "shell/header/ClubEmblem.h"
#include "ui/Moves.h"
#include "ui/Sound.h"
#include "ui/Words.h"
#include "widgets/EvalRader.h"
#include "widgets/StaminaGauge.h"
#include "widgets/cards/PlayerDetailShield.h"

using namespace Palvo;

namespace {

constexpr float kCountTime = .8f;  // seconds in which an amount counts up or down

String withIcon(const char* icon, int amount) { return Format::text("[cus icon=icon_{0}] {1:N0}", icon, amount); }

// Asked anew at each use, since a pass can run out between drawing the button and tapping it.
Array<Ref<HttpRequest::SSvHeaderPremiumPass>> validPasses() {
    return Context::GetPremiumPass().where([](auto& pass) { return pass->premium_type > 0 && IsValid(pass); });
}

using Scenes::Organization::EvalRader;

// Makes room on a button for a player's card, his radar and its score.
void makeTraineeButton(Button& button) {
    using namespace engine::kit;
    constexpr float kWidth = 192, kHeight = 72;
    room(button.node(), {.width = kWidth, .height = kHeight, .minWidth = kWidth, .growX = 0});
    Node& trainee = stretched(button.node(), "Trainee");
    trainee.AddComponent<LayoutElement>()->SetIgnoreLayout(true);

    // The label stays empty. It is moved out of the button's layout, where it would still take up room.
    button.SetText("");
    button.label()->node().SetParent(&trainee);
    pin(button.label()->node(), {.5f, .5f}, {1, 1});

    pin(box(trainee, "PlayerIcon"), {.15f, .5f}, {54, 72}).AddComponent<PlayerDetailShield>();

    constexpr float kRadar = 124;  // with the empty rim around the chart
    Node& radar = pin(box(trainee, "EvalRader"), {.49f, .5f}, {kRadar, kRadar});
    radar.AddComponent<EvalRader>()->mHasScore = false;

    TextStyle score = text(24, kWhite, kLeft, kBold);
    // The score shrinks from 24 to no less than 18 to fit its box, and stays on one line.
    score.bestFit = true;
    score.minSize = 18;
    score.maxSize = score.size;
    score.wrap = false;
    pin(write(trainee, "Score", score), {.84f, .5f}, {60, 40});
}

// Puts the player of the star challenge on his button.
void showTrainee(Button& button, const Ref<HttpRequest::SSvPlayerDetail>& player) {
    // Needed because the button may be hidden at this time. Without it the search would find
    // nothing, and a second card, radar and score would be added.
    constexpr bool kAlsoInactive = true;
    Node& face = button.node();
    if (face.GetComponentsInChildren<EvalRader>(kAlsoInactive).empty()) makeTraineeButton(button);

    auto& shield = *face.GetComponentsInChildren<PlayerDetailShield>(kAlsoInactive)[0];
    shield.PopulateData(player, PlayerDetailShield::PlayerImg);
    shield.SetTouchable(false);

    auto& radar = *face.GetComponentsInChildren<EvalRader>(kAlsoInactive)[0];
    radar.SetupPlayer(player);
    // Read after SetupPlayer(), as the score is that of the player the radar now holds. The two
    // names must match the nodes that makeTraineeButton() creates.
    face.Find("Trainee")->Find("Score")->GetComponent<Label>()->SetText(LocalizedNumberFormat(radar.gradeScore()));
}

}  // namespace

void Header::UpdateClubInfo() {
    auto& club = Context::GetClubInfo();
    if (!club) return;
    // The date keeps its room when there is none.
    bool dated = mBars.top == EmblemWzHeader && GameMode::isMainCareer();
    mCalendarTxt->SetText(dated ? Common::UI::TextFinder::GetDateWeek(club->year, club->month, club->week) : String(""));
    mEmblemImg->Set(club->emblem_id, club->team_color1_id, club->team_color2_id, club->team_grade);
}

// Brings the passes, amounts and star challenge up to date from the contexts. Call it after those
// have changed; Count() does so itself.
void Header::UpdateView() {
    if (mBars.top == NoTop) return;  // the bar that is leaving keeps its texts

    bool showsAmounts = mBars.top != EmblemOnly;
    // Until the resource info is there, amounts() would give zeros, so the amounts stay hidden
    // rather than show 0.
    bool areAmountsKnown = showsAmounts && Context::GetResourceInfo();
    auto passes = validPasses();
    mPremiumPassBtn->SetActive(showsAmounts && GameMode::isMainCareer() && !passes.empty());
    // One icon for each valid pass, so two passes give two icons side by side.
    mPremiumPassBtn->SetText(String::join(" ", passes.map([](auto&) { return String("[cus icon=icon_pass]"); })));

    bool isSeen = mHeaderBaseGo->GetOrAddComponent<GroupAlpha>()->alpha() > 0;
    for (Component* amount : std::initializer_list<Component*>{mStaminaGauge.get(), mCoinTxt.get(), mCpPlusBtn.get()}) {
        DaskExtensions::FadeInOrOut(amount->node(), areAmountsKnown);
        if (areAmountsKnown || isSeen) continue;
        // While the header can't be seen, the amount goes at once: it would still be fading out when the header comes in.
        amount->node().GetComponent<GroupAlpha>()->SetAlpha(0);
        amount->node().SetActive(false);
    }

    SetStarChallengeHeadView();
    mLatest = amounts();
    // During a count only the target moves: OnFrame() goes on from mFrom towards the new mLatest,
    // and writing here would make the numbers jump.
    if (!isCounting()) Write(mLatest);
}

// Writes straight to the emblem and stores nothing, so the next UpdateClubInfo() with a known club
// puts the player's own emblem back.
void Header::SetOpponentEmblem(int emblemId, int teamColor1Id, int teamColor2Id, int teamGrade, bool isNationalFlag) {
    mEmblemImg->Set(emblemId, teamColor1Id, teamColor2Id, teamGrade, isNationalFlag);
}

void Header::SetStarChallengeHeadView() {
    auto& star = Context2::GetStarChallengeHeaderInfo();
    if (!star) return;
    mDaysTxt->SetText(star->day_num_msg);
    mPlayerListBtn->SetText(star->player_num_msg);
    // The texts above are set under any bar, but the card and radar are built only once the star
    // challenge's bar is on top.
    if (star->player_detail && mBars.top == StarChallenge) showTrainee(*mPlayerBtn, star->player_detail);
}

void Header::OpenStarPlayer() {
    auto window = New<Scenes::PlayerDetail::Parameter::Builder>();
    window->mDetail = Context2::GetStarChallengeHeaderInfo()->player_detail;
    if (window->mDetail) window->AddScene();
}

void Header::OpenPremiumPass() {
    auto lines = validPasses().map([](auto& pass) {
        // Both times are in seconds, widened to 64 bits before the subtraction.
        int64_t left = int64_t(pass->limit_ts) - RORUR::Common::Time::Manager::clientUnixTime();
        String time = TimeSpanExtentions::ToDisplayFormat(left, TimeSpanExtentions::REMAIN_TIME_ONLY);
        return T("header_PremiumPass_name", pass->product_name) + "\n" + T("header_PremiumPass_term", time);
    });
    // validPasses() is empty now, so UpdateView() also takes the button away.
    if (lines.empty()) return UpdateView();  // the last one has run out meanwhile
    Scenes::Dialog::ArgumentType13(String::join("\n\n", lines))->AddScene();
}

// ---- Amounts

Header::Amounts Header::amounts() {
    // A context that hasn't been filled yet counts as zero.
    auto& info = Context::GetResourceInfo();
    auto& star = Context2::GetStarChallengeHeaderInfo();
    return {info ? info->coin : 0, info ? info->cp : 0, star ? star->nurture_pt : 0};
}

// Only sets texts and leaves mLatest alone, so that a count can pass its values in between through
// here.
void Header::Write(const Amounts& amounts) {
    mCoinTxt->SetText(withIcon(GameMode::isMainCareer() ? "coin" : "z_money", amounts.coin));
    mCpPlusBtn->SetText(withIcon("cp", amounts.cp) + " " + Scenes::Shared::PlusSign(isCpSold()));
    mPointTxt->SetText(T("event_starchallenge_header_point", amounts.point));
}

// Runs `change`, then lets the amounts move from their old values to the new ones, and calls
// `done` at the end. The order matters: a count still running is finished first, with its own
// `done`, and mFrom is taken before `change` touches the contexts.
void Header::Count(const Callback<>& change, const Callback<>& done) {
    EndCount();
    mFrom = mLatest;
    change();
    UpdateView();  // puts the new amounts into mLatest
    mCountDone = done;
    // From here a count is running. It is set after UpdateView(), which has therefore written the
    // final amounts already; Write(mFrom) below puts the old ones back before counting begins.
    mCounted = 0;
    // Under NoTop, UpdateView() returns before it refreshes mLatest. No sound has been started
    // yet, so this ending is silent.
    if (mFrom == mLatest || mBars.top == NoTop) return EndCount();  // nothing to count or to see: only calls `done`
    Write(mFrom);
    mCountSound = Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_COIN_DECREASE);
}

void Header::OnFrame() {
    FitBackButton();
    if (!isCounting()) return;
    mCounted += Clock::deltaTime();
    // Capped at exactly 1, which is why the comparison with 1 below can be relied on to end the
    // count.
    float share = std::min(mCounted / kCountTime, 1.f);
    // From 1000 to 400 after .2 of the .8 seconds, share is .25 and the result 1000 - 150 = 850. A
    // double holds each int exactly, so a share of 1 lands on `to`.
    auto between = [share](int from, int to) { return from + int(double(to - from) * share); };
    Write({between(mFrom.coin, mLatest.coin), between(mFrom.cp, mLatest.cp), between(mFrom.point, mLatest.point)});
    if (share == 1) EndCount();
}

// Also cuts a count short, so it writes the final amounts itself. Without a running count it does
// nothing, and `done` is not called twice.
void Header::EndCount() {
    if (!isCounting()) return;
    // Marks the count as over before `done` runs; a Count() begun from there would otherwise try
    // to end this one again.
    mCounted = -1;
    Write(mLatest);
    if (mCountSound >= 0) {
        // The exchange forgets the sound as it is stopped, so a later count that ends in silence
        // doesn't stop it again.
        RORUR::Sound::SE::Player::Stop(std::exchange(mCountSound, -1));
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_COIN_DECISION);
    }

    auto done = std::exchange(mCountDone, {});  // forgotten first, since it may begin the next count
    done();
}
