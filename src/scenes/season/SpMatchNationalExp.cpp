// What a match has brought the national team.
#include "api/MasterMatch.h"
#include "api/MatchSpNational.h"
#include "api/MatchTeam.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchUtil.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "ui/Sound.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::SpMatchNationalExp {
namespace {

using namespace HttpRequest::MatchSpNational;

// How much of this level the team has done, from 0 to 1. The highest level counts as done.
float CalcUserLevelAmount(int level, int exp) {
    auto row = BaseData::MatchSpNationalExp().get(level);
    if (!row) return 0;
    return row->add_next < 1 ? 1 : float(exp - row->total_now) / float(row->add_next);
}

constexpr float kSignSeconds = 1.6f;  // how long the sign of a new level is seen

struct LvUpGauge : Component, OwnLook {
    ELEMENT(Shared::Emblem, mNationalFlagPi);
    ELEMENT(Label, mNationName);
    ELEMENT(Label, mNowLevelText);
    ELEMENT(Label, mLvUpGo, say(""));
    ELEMENT(Slider, mExpGauge, gauge);
    ELEMENT(Label, mExpText);

    void Dress() override;

    // The gauge eases out, and runs faster through the levels that it only passes. It counts frames, not seconds.
    Routine Fill(Ref<SSvMatchSpResultNationalExp> gain) {
        constexpr float kPassing = .08f, kArriving = .01f;  // the most that is filled in a frame, as a share of the gauge
        int level = gain->cur_level;
        float amount = CalcUserLevelAmount(level, gain->cur_exp);
        float target = CalcUserLevelAmount(gain->new_level, gain->new_exp);
        mNowLevelText->SetText(T("sp_national_exp_level", level));

        while (level < gain->new_level || amount < target) {
            mExpGauge->SetValue(amount);
            co_await nextFrame();

            float fastest = level < gain->new_level ? kPassing : kArriving;
            float remaining = float(gain->new_level - level) + target - amount;  // counted in levels
            amount += fastest * std::clamp(remaining / 2, .5f, 1.f);             // the last two levels slow it down to half

            bool isLevelDone = level < gain->new_level && amount >= 1;
            if (!isLevelDone) continue;
            amount = 0;
            ++level;
            ShowLevelUp(gain->cur_level, level);
        }

        mExpGauge->SetValue(target);
        mExpText->SetText(T("sp_national_exp_exp", gain->new_exp - gain->cur_exp));
    }

    void ShowLevelUp(int before, int now) {
        StopRoutine("Sign");
        StartRoutine("Sign", ShowSign());
        mNowLevelText->SetText(T("sp_national_exp_level", before) + " → " + T("sp_national_exp_level", now));
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_LEVEL_UP);
    }

    Routine ShowSign() {
        mLvUpGo->SetText(T("sp_national_exp_level_up"));
        mLvUpGo->node().GetComponent<Animator>()->Play("Pop");
        co_await seconds(kSignSeconds);
        mLvUpGo->SetText("");
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("sp_national_exp_title"));
    ELEMENT(LvUpGauge, mLvUpGauge, top);
    ELEMENT(Label, mDetailTitle, text("sp_national_exp_detail_title"), heading);
    ELEMENT(Node, mDetailRoot);
    ELEMENT(Template<CellParts2Steps>, mDetailPrefab, in(mDetailRoot));
    ELEMENT(CellParts2Steps, mTotalTexts);
    ELEMENT(Label, mAwakableText, heading);
    ELEMENT(Node, mInformation);
    ELEMENT(Label, mInformationTitle, text("sp_national_exp_info_title"), heading, in(mInformation));
    ELEMENT(Label, mInformationText, in(mInformation));
    ELEMENT(Button, mNextButtonPi, text("common_next"), filled);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        const MatchResultModel& match = *mBuilder->mModel;
        auto gain = match.nationalExpInfo ? match.nationalExpInfo : New<SSvMatchSpResultNationalExp>();
        auto& team = match.teamInfoHome->is_own == 1 ? match.teamInfoHome : match.teamInfoAway;
        mView->mNextButtonPi->onClick = bind(this, &Scene::Close);

        mView->mLvUpGauge->mNationalFlagPi->SetFlag(team->emblem_country_id);
        mView->mLvUpGauge->mNationName->SetText(team->name);

        int total = 0;
        for (auto& cause : gain->gain_detail_list) {
            mView->mDetailPrefab.Clone()->UpdateView(cause->msg_cause, T("sp_national_exp_exp", cause->add_exp));
            total += cause->add_exp;
        }
        mView->mTotalTexts->UpdateView(T("sp_national_exp_total"), T("sp_national_exp_exp", total));

        auto& messages = gain->level_up_result_list;
        mView->mInformationText->SetText(messages.empty() ? T("sp_national_exp_no_info") : String::join("\n", messages));

        int awakening = gain->flag_enable_awake;  // 1 or 2: the team can now be awakened for the first or the second time
        const char* awakable = awakening == 1 ? "sp_national_exp_awakable" : "sp_national_exp_sp_awakable";
        mView->mAwakableText->SetText(awakening > 0 ? T(awakable) : String(""));

        mView->StartRoutine(Report(gain));
    }

    // What the new level brings is seen only when the gauge has stopped. Its texts have their place before, so nothing moves.
    Routine Report(Ref<SSvMatchSpResultNationalExp> gain) {
        Label* news[] = {mView->mAwakableText, mView->mInformationText};
        for (Label* text : news) text->node().GetOrAddComponent<GroupAlpha>()->SetAlpha(0);
        co_await mView->mLvUpGauge->Fill(gain);
        for (Label* text : news) text->node().GetComponent<GroupAlpha>()->SetAlpha(1);
    }

    void OnBack2PreviousScene() override { Shared::MatchUtil::ChangeNextScene(*this, mBuilder->mModel); }

    Routine CoAutoScheduling() override {
        // Only the run through the calendar has matches of the national team.
        if (AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::KLD_LEAGUE)
            co_await AutoScheduling::Tap(mView->mNextButtonPi);
    }
};

// ---- Looks

void LvUpGauge::Dress() {
    using namespace engine::kit;
    plate(column(node(), {.top = 24, .bottom = 20, .x = 28}, 12), kDusk);

    Node& nation = row(box(node()), {}, 20);
    put(nation, mNationalFlagPi, mNationName);
    sized(mNationalFlagPi, 180, 120);
    say(mNationName, 44);

    put(column(box(node())), mLvUpGo, mNowLevelText, mExpGauge, mExpText);
    shout(mLvUpGo, 48);
    popsUp(*mLvUpGo.node(), kSignSeconds);
    say(mNowLevelText, 46);
    say(mExpText, 28, kGold, kRight);
    room(*mLvUpGo.node(), {.width = 500, .height = 64, .growX = 1});
    room(*mExpGauge.node(), {.width = 500, .height = 40, .growX = 1});
    mExpGauge.node()->GetComponent<Image>()->SetColor(kTroughOnDark);
    room(*mExpText.node(), {.width = 500, .height = 40, .growX = 1});
}

SCREEN("Prefabs/SpecialMatch/specialmatch_level_report", .footer = false, .canTopUp = false, .backButton = false)

}  // namespace
}  // namespace Palvo::Scenes::SpMatchNationalExp
