// How a stage of the championship stands, and what it pays.
#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "api/Views.h"
#include "model/features/Models.h"
#include "model/open/Details.h"
#include "scenes/championship/Bracket.h"
#include "scenes/championship/RankingListView.h"
#include "scenes/championship/Sections.h"
#include "scenes/match/RewardList.h"
#include "scenes/pvp/Modes.h"
#include "scenes/pvp/Panels.h"
#include "scenes/pvp/TimedScreen.h"
#include "ui/AbName.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::OverallInfo {
namespace {

using namespace HttpRequest::PvPChampionship;
using MatchOverallInfo::RewardCell;
using Row = MatchOverallInfo::Reward;
using Rows = Array<Ref<Row>>;
using Icon = Shared::MultiIcon2::Argument;
using PALVO::Server::Define::GameDef;

// ---- Rewards

Ref<Row> rowOf(const String& name, const Array<Icon>& prizes) {
    auto row = New<Row>();
    row->mRewordName = name;
    row->mPrizes = prizes;
    if (prizes.empty()) row->mNote = T("event_reward_nothing");
    return row;
}

// Players are shown only among the rewards of the final.
Ref<Row> qualifyingRow(const String& name, const Array<Icon>& prizes) {
    auto row = rowOf(name, prizes);
    row->mPrizes = prizes.where([](auto& icon) { return icon.mPrize->type != GameDef::PRIZE_TYPE_PLAYER; });
    return row;
}

// A band is a group of ranks that win the same.
Array<Icon> iconsOf(const SSvPvPCSFinPrize& band) {
    return band.prize_list.where([](auto& cell) { return bool(cell->prize); }).map([](auto& cell) {
        return Icon{cell->prize, cell->player, cell->headcoach};
    });
}

Rows finalRewards(const SSvTROVEX& stage) {
    return stage.fin_prize_info_list.map([](auto& band) {
        auto prizes = iconsOf(*band);
        String name = prizes.empty() ? String("") : band->rank_msg;  // ranks that win nothing aren't named
        return rowOf(name, prizes);
    });
}

Rows qualifyingRewards(const SSvTROVEX& stage) {
    Rows rows = stage.fin_prize_info_list.map([](auto& band) { return qualifyingRow(band->rank_msg, iconsOf(*band)); });
    if (stage.fight_money_prize_list.empty()) return rows;

    String title = T("pvp_event_match_reward_money") + "  ";
    for (auto& band : stage.fight_money_prize_list) rows.add(qualifyingRow(title + band->rank_msg, iconsOf(*band)));
    rows.last()->mNote = stage.note;  // the note about the money stands below all of it
    return rows;
}

Rows rankRewards(const Ref<SSvPvPCSQualifyLastPrizeRankInfo>& ranks) {
    Rows rows(0);
    if (!ranks) return rows;
    auto add = [&](const char* title, const Ref<SSvPvPCSQualifyLastPrizeRank>& band) {
        auto asIcon = [](auto& prize) { return Icon{prize}; };
        if (band) rows.add(qualifyingRow(T(title) + "  " + band->rank_info, band->prize_list.map(asIcon)));
    };
    add("event_grade_qualify_final_own_rank", ranks->own_cur_rank_prize);
    add("event_grade_qualify_final_next_rank", ranks->own_next_rank_prize);
    for (auto& band : ranks->all_rank_prize_list) add("event_grade_tab_rank_reward", band);
    return rows;
}

void fillReward(RewardCell& cell, Row& reward) {
    cell.Show(reward);
    for (int i = 0; i < std::min(reward.mPrizes.size(), cell.mMultiIconList.size()); ++i)
        if (auto player = reward.mPrizes[i].mPlayer)
            cell.mMultiIconList[i]->SetClickEvent(unbound([player] { Open::Detail(player); }));
}

// ---- The screen

struct NamedTab {
    Tab tab;
    const char* name;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(SectionTitle, mSection, top);
    ELEMENT(Shared::RadioBtn, mRadioBtn, top);
    ELEMENT(RankingListView, mRankingListView);
    ELEMENT(TournamentList64, mPlayoffTournamentList);
    ELEMENT(TournamentList64, mFinalTournamentList);
    ELEMENT(List<RewardCell>, mRewardListView, icon("gift"));
    ELEMENT(Button, mEntryBtn, text("event_grade_reentry_btn"));  // changes the team that plays the final
};

class Scene : public TimedScreen<Builder, View> {
    SSvTROVEX& stage() const { return *mBuilder->mModel->Data; }
    const SSvPvPCSInfo& info() const { return *stage().cs_info; }

    // Without a model, mType names the stage that is asked for. With one, the server has named it, and mType follows. The server
    // calls stages sections, and numbers them in its own way.
    Ref<RORUR::Http::Request> PrepareRequest() {
        if (!mBuilder->mModel) return AskForTop(SectionOf(mBuilder->mType), mBuilder->mEventId);
        if (IsTournament(info()) && !mBuilder->mIsShowRankingViewForFinalT) {
            mBuilder->mType = GradeOf(info().section_type);
            return PvPCSFinalTournamentRequest::Create({.event_id = info().event_id});
        }

        // The qualifier whose ranking can be looked at now.
        int section = info().view_qualify_res_section_type;
        int eventId = info().view_qualify_res_event_id;
        if (section != QualifyPre && section != QualifyLast) return nullptr;  // the model has all there is
        mBuilder->mType = GradeOf(section);
        if (section == QualifyPre) return PvPCSQualifyPreRankingRequest::Create(eventId);
        return PvPCSQualifyLastRankingRequest::Create(eventId);
    }

    void Load() override {
        if (auto request = PrepareRequest())
            AddJob(request, [this](auto reply) {
                if (mBuilder->mModel) mBuilder->mModel->SetResponse(reply);
                else mBuilder->mModel = New<TROVEXModel>(reply);
            });

        // The stage is known only now that PrepareRequest() has set mType.
        AddJobLoadBgmNPlay(
            mBuilder->mType == Qualify_Normal || mBuilder->mIsTrovexExtend ? AbName::BGM::PvP : AbName::BGM::TROVEX);
    }

    void Show() override {
        if (!ValidateFirstReply(stage().home_flg)) return;

        // The ranking of the last qualifier may replace the brackets. Whoever didn't reach it sees that of the first one.
        bool replacesBrackets = mBuilder->mType >= PlayoffT && mBuilder->mIsShowRankingViewForFinalT;
        mGrade = replacesBrackets ? Qualify_Final : mBuilder->mType;
        if (mGrade == Qualify_Final && info().lose_section_type == QualifyPre) mGrade = Qualify_Normal;
        if (mGrade == Qualify_Normal) mView->mRankingListView->Init_QualifyNormal(&stage());
        if (mGrade == Qualify_Final) mView->mRankingListView->Init_QualifyFinal(&stage(), mBuilder->mIsTrovexExtend);

        // The tab that was open last may be missing by now. Then the first one opens.
        auto tabs = shownTabs();
        int lastOpen = tabs.map([](auto& one) { return one.tab; }).indexOf(keptTab());
        int current = std::max(lastOpen, 0);
        mView->mRadioBtn->SetActive(tabs.size() > 1);
        mView->mRadioBtn->SetBtns(tabs.map([](auto& one) { return T(one.name); }),
            bind(this, [this, tabs](int chosen) { UpdateView(tabs[chosen].tab); }), current);

        mView->mEntryBtn->SetActive(mGrade == FinalT && stage().deck_edit_flag);
        mView->mEntryBtn->SetInteractable(stage().is_tournament_team == 1);
        mView->mEntryBtn->onClick = unbound([eventId = info().event_id] { EditFinalDeck(eventId); });
        SetEventName();
        UpdateView(tabs[current].tab);
    }

    Routine Reload() override {
        auto model = New<TROVEXModel>(co_await Job(AskForTop(SectionOf(mGrade), info().event_id)));
        if (!ValidateHomeFlg(model->Data->home_flg)) co_return;
        mBuilder->mModel = model;
        SetEventName();
        UpdateView(keptTab());
    }

    void OnNextScene() override {
        if (mView && mBracket) KeepPlace(*mBracket, *mBuilder);
        Screen::OnNextScene();
    }

    void SetEventName() {
        if (mGrade >= PlayoffT) return mView->mSection->ShowCountDown(info(), RefreshCallback());
        bool isQualifyingOver = info().lose_section_type || mBuilder->mType >= PlayoffT;  // he is out, or brackets are played
        mView->mSection->Show(info(), isQualifyingOver ? info().last_cs_name : info().cs_name_short + info().section_name);
    }

    // ---- Tabs

    // The tab that is open. The builder keeps one for each kind of stage.
    Tab& keptTab() const {
        return mGrade == Qualify_Normal  ? mBuilder->mInitTabPre
               : mGrade == Qualify_Final ? mBuilder->mInitTabLast
                                         : mBuilder->mInitTabFinal;
    }

    // Tab::FinalT has the bracket of the present stage, even if that is the play-off. Tab::PlayoffT has that of a past play-off.
    Array<NamedTab> shownTabs() const {
        constexpr NamedTab ranking = {Tab::Ranking, "league_info_ranking_tab"}, reward = {Tab::Reward, "league_info_reward_tab"},
                           finalReward = {Tab::Reward, "arena_top_reward_label"};
        if (mGrade == Qualify_Normal) return {ranking, reward};
        if (mGrade == Qualify_Final) return {ranking, {Tab::RankReward, "event_grade_tab_rank_reward"}, reward};
        if (mGrade == PlayoffT) return {{Tab::FinalT, "event_grade_playoff_tournament_title"}};
        if (mBuilder->mIsTrovexExtend) return {{Tab::FinalT, "league_info_tournament_label"}, finalReward};
        return {{Tab::PlayoffT, "event_grade_playoff_tournament_title"}, {Tab::FinalT, "event_grade_final_tournament_title"},
            finalReward};
    }

    Rows rewards() const {
        if (mGrade >= PlayoffT) return finalRewards(stage());

        // During the final, a reply that names no qualifying section holds the prizes of the final. The page of the first
        // qualifier then shows none.
        bool hasQualifying = info().view_qualify_res_event_id || info().view_qualify_res_section_type;
        bool areOfFinal = info().section_type == Final && !hasQualifying;
        return mGrade == Qualify_Normal && areOfFinal ? Rows(0) : qualifyingRewards(stage());
    }

    void UpdateView(Tab chosen) {
        if (mBracket) KeepPlace(*mBracket, *mBuilder);  // the other bracket opens at the same place when it is first seen
        keptTab() = chosen;
        mBracket = chosen == Tab::PlayoffT ? mView->mPlayoffTournamentList.get()
                   : chosen == Tab::FinalT ? mView->mFinalTournamentList.get()
                                           : nullptr;

        mView->mRankingListView->SetActive(chosen == Tab::Ranking);
        mView->mPlayoffTournamentList->SetActive(chosen == Tab::PlayoffT);
        mView->mFinalTournamentList->SetActive(chosen == Tab::FinalT);
        mView->mRewardListView->SetActive(chosen == Tab::Reward || chosen == Tab::RankReward);

        if (chosen == Tab::Reward) mView->mRewardListView.Show(rewards(), unbound(fillReward));
        if (chosen == Tab::RankReward) mView->mRewardListView.Show(rankRewards(stage().info_prize_rank), unbound(fillReward));
        if (mBracket) ShowTournament(chosen == Tab::PlayoffT);
    }

    // ---- Brackets

    void ShowTournament(bool isPastPlayoff) {
        TournamentList::Builder bracket{stage().join_team_list, stage().tournament_result_list};
        if (isPastPlayoff) bracket = {stage().playoff_join_team_list, stage().playoff_tournament_result_list};
        bracket.mIsPlayoff = isPastPlayoff;
        bracket.mPassFinalTNum = stage().playoff_pass_number;
        bracket.mOnClickWatch = bind(this, &Scene::OnClickWatch);
        bracket.mGetTeamBtnArg = unbound([deckInfo = stage().opponent_deck_info](const JoinTeam& team) {
            return TournamentList::TeamBtnArg{.mOnClick = unbound([team, deckInfo] {
                auto lineUp = EntrantOf(SceneMode::PvPCSWatch, *team);
                lineUp->mOpDeckInfo = deckInfo;
                lineUp->ChangeScene();
            })};
        });
        ShowBracket(*mBracket, bracket, *mBuilder);
    }

    void OnClickWatch(const TournamentList::NodeData& node) {
        auto mode = mGrade == PlayoffT ? SceneMode::PvPCSPlayoff : SceneMode::PvPCSWatch;
        auto match = MatchOf(node, mode, info().division_info, info().entered_group_idx);
        match->mDivisionId = info().entered_division_id;
        match->mIsPlayoffInFinalT = keptTab() == Tab::PlayoffT;
        match->mEventId = match->mIsPlayoffInFinalT ? stage().playoff_event_id : info().event_id;
        match->mFinalTournamentEventId = info().event_id;
        match->mIsTrovexExtend = mBuilder->mIsTrovexExtend;
        match->ChangeScene();
    }

    int mGrade = Qualify_Normal;  // the stage that is shown, one of GradeTypes; from PlayoffT on, stages are played in brackets
    Handle<TournamentList64> mBracket;  // the bracket that is shown; none on a tab without one
};

SCREEN("Prefabs/Match/match_former_information_PvP_trovex", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::OverallInfo
