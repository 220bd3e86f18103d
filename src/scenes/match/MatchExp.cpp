// What the players have learned in a match.
#include "api/ByMode.h"
#include "api/ColorDef.h"
#include "api/Deck.h"
#include "api/EventNurture.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "model/ext/Assistant.h"
#include "model/features/MatchModels.h"
#include "model/open/Development.h"
#include "model/open/Dialog.h"
#include "model/open/Match.h"
#include "model/open/Organization.h"
#include "scenes/match/ResultFlow.h"
#include "shell/Guide.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchUtil.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/MatchBg.h"
#include "ui/Sound.h"
#include "ui/TextScroll.h"
#include "ui/Waits.h"
#include "widgets/EvalRader.h"
#include "widgets/NpcArenaDifficultView.h"
#include "widgets/SmallControls.h"
#include "widgets/pitch/Field.h"

namespace Palvo::Scenes::MatchExp {
namespace {

using namespace HttpRequest;
using AutoScheduling::AutoStatus;
using Organization::FieldPlayerIcon;

constexpr const char* kSounds = "se_star_challenge";
constexpr int kMatchesLeftCue = 6;
constexpr float kGaugesStay = 1;     // seconds until each gauge gives way to how many matches the player can still play
constexpr float kNumbersChange = 2;  // seconds for which these numbers of matches are seen to change

struct TeamValue : Component, OwnLook {
    ELEMENT(Organization::EvalRader, mEvalRaderPi);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWinTitleTxt, text("league_result_exp_scene_title"));
    ELEMENT(Scenes::NpcArena::NpcArenaDifficultView, mDifficultLbl, top);
    ELEMENT(Palvo::Base::UI::TextScroll, mMatchTtlTxt, top);
    ELEMENT(Shared::ModeSpriteSelect, mFeverTimeIcon, top, span(.08f), tall(48));
    ELEMENT(Tag, mExpPointTxt, text("league_exp_point"), top, span(.18f));
    ELEMENT(Tag, mFeverTxt, top, span(.7f));  // how much more experience the match has brought than usual
    ELEMENT(Tag, mCampaignBonusGo, text("league_exp_campaign"), top);
    ELEMENT(Organization::Field, mField);
    ELEMENT(TeamValue, mTeamValue, bottom);
    ELEMENT(Button, mSkipBtn, text("drama_skip"), bottom, span(.4f));
    ELEMENT(Button, mNextBtn, text("common_next"), bottom, span(.6f), filled);
};

class Scene : public Screen<Builder, View> {
    MatchResultModel& model() const { return *mBuilder->mModel; }
    bool isStar() const { return model().gameEvent == GameEvent::Star; }

    void Load() override {
        SetSceneBG(AbName::Match::Bg(model().sceneMode, model().gameEvent, model().bgName));
        if (!isStar()) return;
        AddJobLoadSe(kSounds);
        AddJobLoadBgmNPlay("bgm_star_challenge");
    }

    void Options(Palvo::Scene::ScreenSettings& settings) override { MatchResult::SetHeader(settings, model().gameEvent); }

    void Show() override {
        MatchResult::ShowDifficulty(*mView->mDifficultLbl, model());
        engine::kit::plate(*mView->mMatchTtlTxt->node().parent());
        mView->mMatchTtlTxt->SetColor(palette::kWhite);
        mView->mMatchTtlTxt->SetText(Shared::MatchUtil::GetMatchName(model()));
        mView->mCampaignBonusGo->SetActive(model().isCampaignBonus);
        mView->mCampaignBonusGo->SetColor(ColorDef::TextColor_White);
        mView->mFeverTxt->SetColor(ColorDef::TextColor_White);

        ShowBonus();
        ShowField();
        mView->mTeamValue->mEvalRaderPi->SetupTeam(
            team_evaluation(model().deck), model().deck->team_grade_score, model().deck->flag_graph_change);
        mView->mTeamValue->mEvalRaderPi->mOnClick = bind(this, &Scene::EvalClick);

        mView->mSkipBtn->onClick = bind(this, [this] {
            mDialogBlock = true;
            MatchResult::Skip(*this, mBuilder->mModel);
        });
        mView->mNextBtn->onClick = bind(this, [this] { Shared::MatchUtil::ChangeNextScene(*this, mBuilder->mModel); });

        // Only the star challenge has a playable_list. There the user can go on when TellGrowth() has told him all.
        mView->mNextBtn->SetInteractable(!model().playable_list);
        mView->StartRoutine(TellGrowth());

        // While the league goes on by itself, it doesn't stop for a guide.
        auto guide = model().GetGameGuilde(Builder::kSceneId);
        if (!guide || AutoScheduling::GetAutoStatus() == AutoStatus::KLD_LEAGUE) return;
        model().ClearGameGuilde(Builder::kSceneId);
        mView->StartRoutine(PlayGuide(guide));
    }

    // The experience is raised by a fever in a tower or, in the second career, by players on loan from the main career.
    void ShowBonus() {
        bool isMain = GameMode::isMainCareer();
        int bonus = isMain ? model().TE_FeverExp : model().zIzavKldExpUp;
        bool hasBonus = isMain ? bonus > 0 : bonus >= 0;  // -1 when nobody on loan has played
        mView->mFeverTxt->SetActive(hasBonus);
        mView->mFeverTimeIcon->SetActive(hasBonus);
        mView->mFeverTimeIcon->Set(isMain ? Shared::ModeSpriteSelect::Event : Shared::ModeSpriteSelect::KLD);
        mView->mExpPointTxt->SetActive(!isMain && hasBonus);  // the main career's text names the experience itself
        mView->mExpPointTxt->SetColor(ColorDef::TextColor_White);
        mView->mFeverTxt->SetText(T(isMain ? "event_tower_exp_bonus" : "league_exp_zizav_bonus", bonus));
    }

    // ---- The pitch. When the user comes back from a player's page, the gauges don't rise again.

    void ShowField() {
        // The whole pitch must be seen. In a wide window, or below lines about a bonus, it asks for less height than usual.
        constexpr float kLessHeight = 580;
        Vec2 screen = Canvas::screen();
        bool isWide = screen.x > screen.y;
        bool hasBonus = mView->mFeverTxt.node()->active() || model().isCampaignBonus;
        if (isWide || hasBonus) engine::kit::room(*mView->mField.node(), {.height = kLessHeight, .growX = 1, .growY = 1});

        auto& deck = model().deck;
        Organization::Field::Look look = {.isNoReactWhenEmpty = true, .kits = model().uniformSettingGroup};
        // SetEnemy shows any team as the server has it, also the user's own.
        mView->mField->SetEnemy(deck->player_detail_list, deck->pos_list.get(Organization::Field::PlanOf(deck)), look);
        mView->mField->mBenchMoveBtnDel = bind(this, [this] {
            // The bench has turned to its other page, where a mark would be on somebody else.
            for (auto& icon : mView->mField->GetIcons()) icon->SetCursor(false);

            // Shows the new levels on this page, and the gauges if they haven't given way yet.
            constexpr bool kIsFilled = true;
            mView->mField->ShowExp(model().playerExpList, kIsFilled);
            if (mShowsMatchesLeft) mView->mField->HideExp();
        });
        mView->mField->mIconLongPress = bind(this, [this](FieldPlayerIcon& icon) {
            if (icon.IsEmpty()) return;
            mBuilder->isReturnFromOtherScene = true;
            auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
            hub->mPlayerDetail = icon.GetDetailData();
            mBuilder->mLastSelectPlayer = hub->mPlayerDetail->uniq_id;
            hub->mUniformSettingGroup = model().uniformSettingGroup;
            hub->ChangeScene();
        });

        mView->mField->ShowExp(model().playerExpList, mBuilder->isReturnFromOtherScene);

        // The player whose page was open is marked.
        int64_t last = std::exchange(mBuilder->mLastSelectPlayer, 0);
        if (!last) return;
        auto* player = model().deck->player_detail_list.find([last](auto& one) { return one->uniq_id == last; });
        auto* icon = player ? mView->mField->SelectPlayer(*player) : nullptr;
        if (icon) icon->SetCursor(true);
    }

    // ---- In the star challenge: who can play on, and what the referee has decided

    // Shows how many matches each player can still play, in place of the gauges.
    void ShowMatchesLeft(bool showsChange) {
        mShowsMatchesLeft = true;
        mView->mField->HideExp();
        for (auto& playable : model().playable_list) {
            int before = showsChange ? playable->cur_num : playable->new_num;
            mView->mField->ShowPlayable(playable->uid, before, playable->new_num);
        }
    }

    // The gauges rise. In the star challenge, the numbers of matches follow, and then the penalties.
    Routine TellGrowth() {
        bool isRising = true;
        while (isRising) {
            co_await nextFrame();
            isRising = mView->mField->ExucuteLvUp();
        }

        if (!model().playable_list) co_return;
        constexpr bool kShowsChange = true;
        if (!mBuilder->isReturnFromOtherScene) {
            co_await seconds(kGaugesStay);
            ShowMatchesLeft(kShowsChange);
            Sound::PalvoSound::Play(kSounds, kMatchesLeftCue);
            co_await seconds(kNumbersChange);
        }
        ShowMatchesLeft(!kShowsChange);  // from now on, only the new numbers

        co_await TellPenalties();
        mView->mNextBtn->SetInteractable(true);
    }

    Routine TellPenalties() {
        // By penalty_info, which counts from 1; 0 is no penalty.
        constexpr const char* kTexts[] = {"event_starchallenge_dialog_result_yellow", "event_starchallenge_dialog_result_red",
            "event_starchallenge_dialog_result_injury"};

        // The builder counts, so that nothing is told again when the user comes back from a player's page.
        for (int& i = mBuilder->mPenaltiesTold; i < model().playable_list.size(); ++i) {
            if (mDialogBlock) co_return;
            auto& penalty = model().playable_list[i];
            auto* player = model().all_player_detail_list.find([&](auto& one) { return one->uniq_id == penalty->uid; });
            if (penalty->penalty_info < 1 || penalty->penalty_info > int(std::size(kTexts)) || !player) continue;
            String news = T(kTexts[penalty->penalty_info - 1], (*player)->s_name, penalty->penalty_num);
            co_await DaskExtensions::Answered([&](const Callback<>& told) { QuickDialog(news, told); });
        }
    }

    void EvalClick() {
        auto& radar = *mView->mTeamValue->mEvalRaderPi;
        Organization::OpenEvaluation(
            model().deck, model().all_player_detail_list, radar.evalGraph(), radar.gradeScore(), radar.graphType());
    }

    Routine CoAutoScheduling() override {
        if (AutoScheduling::GetAutoStatus() == AutoStatus::KLD_LEAGUE) co_await AutoScheduling::Tap(mView->mNextBtn);
    }

    bool mDialogBlock = false;       // whether the user has skipped the rest, so that no more windows open
    bool mShowsMatchesLeft = false;  // whether the gauges have given way to the numbers of matches
};

// ---- Looks

void TeamValue::Dress() {
    using namespace engine::kit;
    card(node());
    column(node(), {.x = 4, .y = 4});
    put(node(), mEvalRaderPi);
    room(*mEvalRaderPi.node(), {.height = 200, .minHeight = 160, .growX = 1});
}

SCREEN("Prefabs/Match/experience_level_acquisition", .footer = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchExp
