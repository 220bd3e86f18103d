// The season's fixtures by month, and the way to the next one: by hand, or by itself until something stops it.
#include "api/ByMode.h"
#include "api/Club.h"
#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/League.h"
#include "api/Match.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/User.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Palette.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/HomeResponse.h"
#include "model/ext/Numbers.h"
#include "model/open/Dialog.h"
#include "model/open/Home.h"
#include "model/open/Match.h"
#include "model/open/Skit.h"
#include "scenes/home/Fixtures.h"
#include "scenes/home/NextGame.h"
#include "shell/StaminaRecovery.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/Tween.h"
#include "ui/Waits.h"
#include "ui/Words.h"
#include "widgets/Emblem.h"
#include "widgets/Icon.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::ScheduleProgressCalendar {
namespace {

using namespace HttpRequest;
using namespace AutoScheduling;
using PALVO::Server::Define::GameDef;

constexpr int kWeeks = 4;           // in a month
constexpr float kRestAfterTap = 2;  // seconds for which the button to the next game does nothing more
constexpr Color kThisWeek = palette::kCream, kOtherWeek = palette::kWhite;  // the ground of a week
constexpr Color kBlack = Color::hex(0x000000);
// By the result of a week, which counts from 1.
constexpr struct {
    const char* word;
    Color color;
} kResults[] = {
    {"league_result_win", palette::kGood}, {"league_result_lose", palette::kBad}, {"league_result_draw", palette::kFaint}};

struct CalendarWeekCell : Component, OwnLook {
    ELEMENT(Palvo::Common::UI::Icon, mLogo);
    ELEMENT(Label, mScheduleIndexText);
    ELEMENT(Node, mOpponent);
    ELEMENT(Label, mVSGo, text("league_top_versus"));
    ELEMENT(Label, mLftQuestionGo, say("?"));  // in place of an emblem while the opponent isn't known
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Label, mNpcTeamName);
    ELEMENT(Tag, mResultMark);
    ELEMENT(Label, mResultTxt);

    void Dress() override;
    void Show(const SSvCalendarWeek& week, bool isNow);

private:
    void Note(const String& text, Color color = kBlack) {
        mResultTxt->SetActive(!text.empty());
        mResultTxt->SetText(text);
        mResultTxt->SetColor(color);
    }
    void ShowName(const String& name);
    void ShowOpponent(const SSvCalendarWeek& week);
    void ShowResult(const SSvCalendarWeek& week);
};

// The month that is shown, between the ways to its neighbours.
struct MonthLine : Component, OwnLook {
    ELEMENT(Button, mPrevBtn, text("calendar_prev"));
    ELEMENT(Label, mMonthNumTxt);
    ELEMENT(Label, mMonthTxt);
    ELEMENT(Button, mNextBtn, text("calendar_next"));
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(MonthLine, mMonth, top);
    ELEMENT(Button, mResetButton, text("calendar_reset"), top);
    ELEMENT(CalendarWeekCell[kWeeks], mCalendarEvents);
    ELEMENT(Button, mNextAutoGameBtn, bottom);
    ELEMENT(Button, mNationalTeamEdit, text("home_btn_label_sp_national_org"), bottom);
    ELEMENT(Button, mNextGameBtn, bottom, filled);
    ELEMENT(Label, mNeedAutoWeekText, bottom, note);
    ELEMENT(Label, mLockText, bottom, note);  // why auto-progress can't be started yet
    ELEMENT(Button, mAutoConfigBtn, text("home_auto_config"), bottom);
    ELEMENT(Button, mCancelBtn, text("dialog_cancel"), bottom, wayOut);
};

// ---- A week

// A week without an opponent shows the name of what happens in it, such as payday.
void CalendarWeekCell::ShowName(const String& name) {
    mOpponent->SetActive(true);
    mVSGo->SetActive(false);
    mLftQuestionGo->SetActive(false);
    mEmblem->SetActive(false);
    mNpcTeamName->SetText(name);
}

void CalendarWeekCell::ShowOpponent(const SSvCalendarWeek& week) {
    bool isNation = week.compe_category >= GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY &&
                    week.compe_category <= GameDef::MATCH_CATEGORY_SP_NATIONAL_FINAL_CUP;
    int id = week.npc_emblem_country_id;
    mOpponent->SetActive(true);
    mVSGo->SetActive(true);
    mLftQuestionGo->SetActive(id == 0);
    mEmblem->SetActive(id != 0);
    if (id) mEmblem->SetInfo(id, isNation, week.npc_is_emblem_outline == 1);

    // A league tells whether the club plays at home. The Challenge Cup does so once the match has been played.
    bool isLeague = week.compe_category == GameDef::MATCH_CATEGORY_SCHE_LEAGUE ||
                    week.compe_category == GameDef::MATCH_CATEGORY_ZIZAV_SCHE_LEAGUE;
    bool isPlayedLoserLeague = week.compe_category == GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE &&
                               week.cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH_RESULT;
    String place =
        isLeague || isPlayedLoserLeague ? T(week.is_own_home == 1 ? "calendar_home" : "calendar_away") + " " : String("");
    mNpcTeamName->SetText(place + week.npc_team_name);
}

void CalendarWeekCell::ShowResult(const SSvCalendarWeek& week) {
    Note(ScoreOf(week));
    if (week.result < 1 || week.result > int(std::size(kResults))) return;
    mResultMark->SetActive(true);
    mResultMark->SetText(T(kResults[week.result - 1].word));
    mResultMark->SetPlate(kResults[week.result - 1].color);
}

void CalendarWeekCell::Show(const SSvCalendarWeek& week, bool isNow) {
    node().GetComponent<Image>()->SetColor(isNow ? kThisWeek : kOtherWeek);
    mScheduleIndexText->SetText(T("calendar_week", week.week) + "  " + TitleOf(week));

    mNpcTeamName->SetText("");
    mOpponent->SetActive(false);
    mResultMark->SetActive(false);
    mLogo->SetActive(!LogoOf(week).empty());
    mLogo->Load(LogoOf(week));
    Note("");

    switch (week.cell_type) {
        case GameDef::CALENDAR_CELL_VIEW_TYPE_NONE: return ShowName(week.npc_team_name);
        case GameDef::CALENDAR_CELL_VIEW_TYPE_EMPTY: return Note(T("calendar_no_plan"), ColorDef::TextColor_Gray);
        case GameDef::CALENDAR_CELL_VIEW_TYPE_NO_MATCH: return Note(T("calendar_no_match"), ColorDef::TextColor_Gray);
        case GameDef::CALENDAR_CELL_VIEW_TYPE_NO_MATCH_SEED:
            return Note(T("calendar_no_match_for_seeded_team"), ColorDef::TextColor_Gray);
        case GameDef::CALENDAR_CELL_VIEW_TYPE_LEAGUE_SELECT: return Note(T("calendar_league_select"));
        case GameDef::CALENDAR_CELL_VIEW_TYPE_COMPE_RESULT: return Note(PlacingOf(week));
        case GameDef::CALENDAR_CELL_VIEW_TYPE_COMPE_INFO:
            // Only a cup shows that its opponent isn't known yet. The others have just their names.
            if (week.compe_category == GameDef::MATCH_CATEGORY_SCHE_CUP) ShowOpponent(week);
            return;
        case GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH:
            // Only the main league shows a score before the match: the dash without goals.
            if (week.compe_category == GameDef::MATCH_CATEGORY_SCHE_LEAGUE)
                Note(T("league_result_game_score", "", ""), palette::kOff);
            return ShowOpponent(week);
        case GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH_RESULT: ShowResult(week); return ShowOpponent(week);
    }
}

// ---- The screen

constexpr Vec3 kHiddenPos = {504, 0, 0};  // from where the calendar slides in

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mMonth->mPrevBtn->onClick = bind(this, [this] { TurnTo(mViewingIndex - 1); });
        mView->mMonth->mNextBtn->onClick = bind(this, [this] { TurnTo(mViewingIndex + 1); });
        mView->mResetButton->onClick = bind(this, [this] { TurnTo(CurrentMonth()); });
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        ShowMonth(CurrentMonth());
        ShowNextGame();
        TweenPos::Get(*mView->node().Find("scaller"), "Slide", kHiddenPos, {}).Play();
        if (home().guide_auto) ViewGuide();
    }

    HomeTop::HomeResponseBase& home() const { return *mBuilder->mHome; }
    const SSvClubInfo& club() const { return *home().club_info; }

    // ---- Months

    // The place of the present month in the calendar. If a season has it twice, the calendar opens at the later one.
    int CurrentMonth() const {
        auto& months = club().calendar_list;
        for (int i = months.size() - 1; i >= 0; --i)
            if (months[i]->month == club().month) return i;
        return mViewingIndex;
    }

    void TurnTo(int index) {
        DaskExtensions::DissolveScreen();
        ShowMonth(index);
    }

    void ShowMonth(int index) {
        auto& months = club().calendar_list;
        mViewingIndex = index;
        auto month = months.get(index);
        MonthLine& line = *mView->mMonth;
        line.mPrevBtn->SetActive(index > 0);
        line.mNextBtn->SetActive(index + 1 < months.size());
        line.mMonthNumTxt->SetText(month ? T("calendar_month", month->month) : String(""));
        line.mMonthTxt->SetText(month ? T(Format::text("home_month_english_{0}", month->month)) : String(""));

        bool isPresent = month && month->month == club().month;
        mView->mResetButton->SetCurrent(isPresent);  // this button leads back to the present month
        FillSlots(mView->mCalendarEvents, month ? month->week_list : nullptr,
            bind(this, [this, isPresent](CalendarWeekCell& cell, SSvCalendarWeek& week) {
                cell.Show(week, isPresent && week.week == club().week);
            }));
    }

    // ---- The next game

    String cost() const {
        auto& offer = home().sche_en_recovery_info;
        return "[cus icon=icon_stamina] " + LocalizedNumberFormat4Cost(offer ? offer->need_sche_en : 0);
    }

    void ShowNextGame() {
        int action = club().sche_action_type;
        bool isNational = IsSpNational(action);
        String title = T(action == GameDef::SCHEDULE_ACTION_TYPE_SPLOSER_ENTRY ? "home_choose_sp"
                         : isNational                                          ? "home_goto_next_short"
                                                                               : "home_goto_next");
        mView->mNextGameBtn->SetText(title + "   " + cost());
        mView->mNextGameBtn->onClick = bind(this, [this] {
            if (!StopForMission() && !StopForEnergy()) ToNext();
        });
        mView->mNationalTeamEdit->SetActive(isNational);
        mView->mNationalTeamEdit->onClick = unbound([action] { EditNationalTeam(action); });
        ShowAuto();
    }

    // These two return true when the schedule can't go on. They end auto-progress if it is on, and else tell the user why.
    bool StopForMission() {
        if (!home().flag_disable_step_sche) return false;
        if (GetAutoStatus() == AutoStatus::DISABLE) Dialog::ArgumentType4(home().msg_disable_step_sche)->AddScene();
        OnTerminateRequest(REASON::MISSION_BLOCK);
        return true;
    }

    bool StopForEnergy() {
        auto& offer = home().sche_en_recovery_info;
        if (!offer || Context::GetResourceInfo()->sche_en >= offer->need_sche_en) return false;
        if (GetAutoStatus() == AutoStatus::DISABLE) Shared::RecoverStamina(offer);
        OnTerminateRequest(REASON::STAMINA);
        return true;
    }

    void ToNext() {
        if (std::exchange(mClickDelay, true)) return;  // the button still rests
        DaskExtensions::After(*mView, seconds(kRestAfterTap), bind(this, [this] { mClickDelay = false; }));
        ToNextScene(*this, club().sche_action_type);
    }

    // ---- Auto-progress

    // Whether the club's special cup is due, and the user wants auto-progress to stop for it.
    bool GetWccStop() const {
        return home().auto_enable == GameDef::AUTO_BUTTON_STATUS_ENABLE && home().auto_wcc &&
               Get(AutoStatus::KLD_LEAGUE, Option::StopWcc);
    }

    void ShowAuto() {
        // Auto-progress that is locked is seen, and a tap tells how to unlock it. The server can also hide it altogether.
        bool isEnabled = home().auto_enable == GameDef::AUTO_BUTTON_STATUS_ENABLE;
        bool isLocked = home().auto_enable == GameDef::AUTO_BUTTON_STATUS_IN_LOCK;
        bool isHidden = home().is_lock_auto;
        for (Node* button : {&mView->mNextAutoGameBtn->node(), &mView->mAutoConfigBtn->node()}) button->SetActive(!isHidden);

        mView->mNextAutoGameBtn->SetText(T("home_goto_auto_next"));
        mView->mNeedAutoWeekText->SetActive(!isLocked && !isHidden);
        mView->mNeedAutoWeekText->SetText(T("home_auto_need_en_head") + "  " + cost());
        mView->mLockText->SetActive(isLocked && !isHidden);
        mView->mLockText->SetText(home().disable_button_msg);

        mView->mNextAutoGameBtn->FakeInteractable(isEnabled && !GetWccStop());  // if it looks switched off, a tap tells why
        mView->mNextAutoGameBtn->onClick = isLocked ? opens<HomeAutoLockDialog::Builder>() : bind(this, &Scene::StartAuto);
        mView->mAutoConfigBtn->SetInteractable(isEnabled);
        mView->mAutoConfigBtn->onClick = bind(this, &Scene::OpenAutoConfigWindow);
    }

    void StartAuto() {
        if (StopForMission()) return;
        if (home().auto_enable == GameDef::AUTO_BUTTON_STATUS_DISABLE)
            return Dialog::ArgumentType19(T("auto_start_stop_text"), AutoTextGet(CannotStart))->AddScene();
        if (GetWccStop()) return Dialog::ArgumentType19(T("auto_home_lock_wcc_title"), T("auto_home_lock_wcc"))->AddScene();
        if (StopForEnergy() || mClickDelay) return;
        Dialog::ArgumentType18(T("auto_start_head"), AutoTextGet(AskToStart), bind(this, [this](Dialog::Index index) {
            if (index != Dialog::Index::Ok) return;
            EnableAutoScheduling(AutoStatus::KLD_LEAGUE);
            ToNext();
        }))->AddScene();
    }

    void OpenAutoConfigWindow() {
        AddIndependentJob(Match::MatchCupListForAutoSettingRequest::Create(), [this](auto reply) {
            auto window = New<AutoSetting::Builder>();
            window->mCupInfoList = reply->cup_info_list;
            window->mButtonOk = bind(this, &Scene::ShowAuto);
            window->AddScene();
        });
    }

    Routine CoAutoScheduling() override { co_await Tap(mView->mNextGameBtn); }

    // ---- The first time, somebody explains it

    void ViewGuide() {
        auto guide = std::exchange(home().guide_auto, nullptr);
        auto story = New<Overlay_::Argument>();
        story->skit = guide->skit;
        story->doneCb = bind(this, [this, guide] {
            AddIndependentJob(User::UserGuideViewedSetRequest::Create(guide->guide_id), [] {}, {.stays = true});
        });
        story->AddScene();
    }

    int mViewingIndex = 0;
    bool mClickDelay = false;  // whether the button to the next game rests
};

// ---- Looks

void CalendarWeekCell::Dress() {
    using namespace engine::kit;
    room(row(plate(node(), kPanel), {.x = kGap, .y = 8}, kGap), {.minHeight = 108, .growX = 1});
    sized(mLogo, 64, 64);

    Node& middle = put(column(box(node(), "Fixture"), {}, 4, kLeft), mScheduleIndexText, mOpponent);
    put(row(*mOpponent.node(), {}, 8, kLeft), mVSGo, mLftQuestionGo, mEmblem, mNpcTeamName);
    room(*mOpponent.node(), {.width = 0, .minWidth = 100, .minHeight = 44, .growX = 1});
    room(middle, {.width = 0, .minWidth = 200, .growX = 1});

    say(mScheduleIndexText, 22, kFaint, kLeft);
    say(mVSGo, 20, kFaint);
    say(mLftQuestionGo, 34, kFaint);
    sized(mLftQuestionGo, 44, 44);
    sized(mEmblem, 44, 44);
    say(mNpcTeamName, 24, kInk, kLeft);
    room(*mNpcTeamName.node(), {.width = 0, .height = 44, .growX = 1});

    Node& result = column(box(node(), "Result"), {}, 2, kCenter);
    put(row(box(result, "Mark")), mResultMark);
    put(result, mResultTxt);
    room(*mResultTxt.node(), {.width = 140, .minWidth = 140, .growX = 0});
    mResultMark->SetStyle(text(18, kWhite, kCenter, kBold));
    mResultTxt->SetStyle(text(26, kInk, kCenter, kBold));
}

// Each button has a place of its own, so that the month stays in the middle when one of them is gone.
void MonthLine::Dress() {
    using namespace engine::kit;
    constexpr float kWidth = 160;
    row(node());
    room(node(), {.growX = 1});
    Node& before = box(node(), "Before");
    Node& month = put(column(box(node(), "Month"), {}, 0), mMonthNumTxt, mMonthTxt);
    Node& after = box(node(), "After");

    for (Node* place : {&before, &after}) room(row(*place), {.width = kWidth, .height = kControl, .minWidth = kWidth});
    put(before, mPrevBtn);
    put(after, mNextBtn);
    sized(mPrevBtn, kWidth, kControl);
    sized(mNextBtn, kWidth, kControl);

    room(month, {.width = 0, .growX = 1});
    say(mMonthNumTxt, 40, kInk);
    say(mMonthTxt, 24, kFaint);
}

SCREEN("Prefabs/Home/win_schedule_progress_calendar")

}  // namespace
}  // namespace Palvo::Scenes::ScheduleProgressCalendar
